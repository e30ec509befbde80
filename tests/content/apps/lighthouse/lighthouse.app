title "Lighthouse"
package tillory.lighthouse
order 1013
like start/main
- MainMenu  menu
- Shore  shore
- Lantern  lantern
