# Who falls in bobs up again.
like start/main
- MainMenu  menu
- Promenade  promenade
- Shore  shore
- BeachStore  beach-store
- Underwater  underwater
- Island  island
