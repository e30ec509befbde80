# Suitcases, planes and a tower.
like start/main
- MainMenu  menu
- Entrance  entrance
- Hall  hall
    Things/CheckIn/Scale/TYCAirportWeightMachine arrowClickable=Things/ToSecurity socketSecurityRoom={target=Security/Things/Luggage/Belt/Track/TYSocket}
- Security  security
    Things/Luggage/Belt/TYCAirportLuggageCheck mainHallwayPos={target=Hall/Things/CheckIn/ClaimDesk/Claim/TYSocket}
    Things/CarCorner/LuggageCar/TYCAirportLuggageCar goToOutsideClickable=Things/ToRunway
        goToInsideClickable=Runway/Things/GateCorner/Gatefindthisplease/Way2/ToSecurity
        rArrowToDisable2={target=Security/Things/ToRunway}
        rArrowToDisable3={target=Runway/Things/GateCorner/Gatefindthisplease/Way2/ToSecurity}
- WaitingRoom  waiting-room
    Things/CarCorner/AirportCar/TYCAirportCar goToOutsideClickable=Things/ToRunway
        goToInsideClickable=Runway/Things/GateCorner/Gatefindthisplease/Way1/ToWaitingRoom
        rArrowToDisable1={target=Things/ToWashroom/BoxCollider} rArrowToDisable2={target=Things/ToRunway/BoxCollider}
        rArrowToDisable3={target=Things/ToCabin/BoxCollider}
- Cabin  cabin
- Cockpit  cockpit
    Things/JumpCorner/Jump/TYCAirportParachuteSky topOfEntrance={target=Entrance/Landing}
- Tower  tower
- Washroom  washroom
- Runway  runway
    Things/Paint/Console/GunSocket/PaintGun/StateMachine variables=[{name=side value={object=Plane/Side}}
        {name=body value={object=Plane/Body}} {name=wing value={object=Plane/Wing}}
        {name=skin value={object=Tower/Things/ScreenCorner/PlaneSkin}}
        {name=screenPlane value={object=Tower/Things/ScreenCorner/Screen/View/Plane}}
        {name=smallPlane value={object=Tower/Things/ScreenCorner/Screen/Dial/MiniPlane}}]
- Lounge  lounge
