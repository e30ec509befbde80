# A rocket, a pharaoh, and a cave to draw on.
like start/main
- MainMenu  menu
- Square  square  at 62 0
- Foyer  foyer  at 146 0
- SpaceHall  space-hall  at 230 0
- Egypt  egypt  at 314 0
- StoneAge  stone-age  at 398 0
- Knights  knights  at 482 0
