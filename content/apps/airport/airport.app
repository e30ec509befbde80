# Suitcases, planes and a tower.
like start/main
- MainMenu  menu
- Entrance  entrance
- Hall  hall
- Security  security
- WaitingRoom  waiting-room
- Cabin  cabin
- Cockpit  cockpit
    Things/JumpCorner/Jump/TYCAirportParachuteSky topOfEntrance={target=Entrance/Landing}
- Tower  tower
- Washroom  washroom
- Runway  runway
- Lounge  lounge
