# Suitcases, planes and a tower.
like start/main
- MainMenu  menu
- Entrance  entrance
- Hall  hall
    Things/CheckIn/Scale/TYCAirportWeightMachine arrowClickable=Things/ToSecurity socketSecurityRoom={target=Security/Things/Luggage/Belt/Track/TYSocket}
- Security  security
    Things/Luggage/Belt/TYCAirportLuggageCheck mainHallwayPos={target=Hall/Things/CheckIn/ClaimDesk/Claim/TYSocket}
- WaitingRoom  waiting-room
- Cabin  cabin
- Cockpit  cockpit
    Things/JumpCorner/Jump/TYCAirportParachuteSky topOfEntrance={target=Entrance/Landing}
- Tower  tower
- Washroom  washroom
- Runway  runway
- Lounge  lounge
