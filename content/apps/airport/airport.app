# Suitcases, planes and a tower.
like start/main
- MainMenu  menu
- Entrance  entrance
- Hall  hall
- Security  security
- WaitingRoom  waiting-room
- Cabin  cabin
- Cockpit  cockpit
- Tower  tower
- Washroom  washroom
- Runway  runway
- Lounge  lounge
