# A fire station, and where its crew is needed.
like start/main

- Game
    # It can't be pressed while a vehicle drives.
    Camera/Interface/OverlayCanvas/TopCornerButtons/HomeButton/TYIdentifier
- MainMenu  menu
- Exterior  exterior  at -65 0
    Things/GarageDoorCorner/GarageButton/TYCFireStationGarageDoorExterior
        InteriorDoor={target=Garage/Things/DoorCorner/DoorLever/TYCFireStationInteriorDoor}
# Beyond its right end 20 units are empty: vehicles drive out there.
- Garage  garage  at 130 0
    Things/DoorCorner/DoorLever/TYCFireStationInteriorDoor
        DoorExterior={target=Exterior/Things/GarageDoorCorner/GarageButton/TYCFireStationGarageDoorExterior}
- Hallway  hallway  at 60 0
- ControlRoom  control-room  at 205 0
    Things/MissionsCorner/Selector/TYCFireStationMissionChange
        GaragePanel={target=Garage/Things/ParkingCorner/Panel/Picture/SpriteRenderer}
    Things/MissionsCorner/MissionButton/TYCFireStationMissionButton
        ScreenChanger={target=Selector/TYCFireStationMissionChange}
        FireTruck={target=Garage/Things/ParkingCorner/GarageParking/FireTruck/TYCFireStationFireAmbulanceTruck}
        AmbulanceTruck={target=Garage/Things/ParkingCorner/OutsideParking/Ambulance/TYCFireStationFireAmbulanceTruck}
        fireTruckOutside={target=Exterior/Things/GarageDoorCorner/Opening/FireTruckInside}
        ambulanceOutside={target=Exterior/Things/GarageDoorCorner/Opening/AmbulanceInside}
        garageParking={target=Garage/Things/ParkingCorner/GarageParking}
        outsideParking={target=Garage/Things/ParkingCorner/OutsideParking}
        missionStartPos={target=Garage/Things/ParkingCorner/MissionStartPos}
        AllAlarmButton={target=MissionButton/TYCFireStationAllAlarmButton}
        StartButton={target=Garage/Things/ParkingCorner/StartPlate/StartButton/TYClickableObject}
        Lever={target=Garage/Things/DoorCorner/DoorLever/TYCFireStationInteriorDoor}
        BackButton={target=Mision/Things/RescueCorner/HomeSign/TYClickableObject}
        rbutton={target=Game/Camera/Interface/OverlayCanvas/TopCornerButtons/HomeButton/Button}
        houses=[{target=Mision/Things/HousesCorner/House1} {target=Mision/Things/HousesCorner/House2}
            {target=Mision/Things/HousesCorner/House3}]
        fires=[{target=Mision/Things/HousesCorner/Fire1/TYCMissionFire}
            {target=Mision/Things/HousesCorner/Fire2/TYCMissionFire}
            {target=Mision/Things/HousesCorner/Fire3/TYCMissionFire}
            {target=Mision/Things/HousesCorner/Fire4/TYCMissionFire}]
        petPositions=[{target=Mision/Things/TreeCorner/Branches/Branch1}
            {target=Mision/Things/TreeCorner/Branches/Branch2} {target=Mision/Things/TreeCorner/Branches/Branch3}]
        characterPosition={target=Mision/Things/RescueCorner/Stretcher} blanket={target=Mision/Things/RescueCorner/Blanket}
        equipment=[{target=Mision/Things/RescueCorner/Cushion} {target=Mision/Things/RescueCorner/Cones}
            {target=Mision/Things/RescueCorner/Floodlight} {target=Mision/Things/RescueCorner/Chest}]
        mudSpot={target=Mision/Things/RescueCorner/Mud}
        Speaker={target=ControlRoom/Things/AlarmCorner/Speaker/TYCFireStationSpeakerSound}
        Lamps={target=Exterior/Things/LampsCorner/TYCMissionLamps}
        Lace={target=ControlRoom/Things/LadderCorner/Ladder/TYCFireStationOpenLadder}
        helicopter={target=Helipad/Things/HelicopterCorner/Helicopter/TYCFireStationHelicopterMovement}
    Things/ToHelipad/TYIdentifier
    Things/LadderCorner/Ladder/TYCFireStationOpenLadder
        UpButton={target=ControlRoom/Things/ToHelipad/TYRoomNavigator}
        PoleSocket={target=ControlRoom/Things/PoleCorner/Slide/Place/TYSocket}
        opendoor={target=Helipad/Things/LadderCorner/HatchOpen} closedoor={target=Helipad/Things/LadderCorner/HatchShut}
    # The alarm is on the same object as the missions. It has a button in each of four rooms.
    Things/MissionsCorner/MissionButton/TYCFireStationAllAlarmButton
        alarmButton1={target=Dorm/Things/AlarmCorner/Alarm/TYClickableObject}
        alarmButton2={target=ControlRoom/Things/AlarmCorner/Alarm/TYClickableObject}
        alarmButton3={target=Hallway/Things/AlarmCorner/Alarm/TYClickableObject}
        alarmButton4={target=Garage/Things/AlarmCorner/Alarm/TYClickableObject}
        Beds=[{target=Dorm/Things/BedsCorner/Bed1/Place/TYSocket} {target=Dorm/Things/BedsCorner/Bed2/Place/TYSocket}
            {target=Dorm/Things/BedsCorner/Bed3/Place/TYSocket} {target=Dorm/Things/BedsCorner/Bed4/Place/TYSocket}]
        alarmAnims=[{target=Dorm/Things/AlarmCorner/Alarm/Siren/TYEClickObjectAnimation}
            {target=ControlRoom/Things/AlarmCorner/Alarm/Siren/TYEClickObjectAnimation}
            {target=Hallway/Things/AlarmCorner/Alarm/Siren/TYEClickObjectAnimation}
            {target=Garage/Things/AlarmCorner/Alarm/Siren/TYEClickObjectAnimation}]
        switchOn=[{target=Dorm/Things/AlarmCorner/Alarm/On} {target=ControlRoom/Things/AlarmCorner/Alarm/On}
            {target=Hallway/Things/AlarmCorner/Alarm/On} {target=Garage/Things/AlarmCorner/Alarm/On}]
        switchOff=[{target=Dorm/Things/AlarmCorner/Alarm/Off} {target=ControlRoom/Things/AlarmCorner/Alarm/Off}
            {target=Hallway/Things/AlarmCorner/Alarm/Off} {target=Garage/Things/AlarmCorner/Alarm/Off}]
        lightsOn=[{target=Dorm/Things/AlarmCorner/Alarm/Glow} {target=ControlRoom/Things/AlarmCorner/Alarm/Glow}
            {target=Hallway/Things/AlarmCorner/Alarm/Glow} {target=Garage/Things/AlarmCorner/Alarm/Glow}]
    Things/AlarmCorner/Speaker/TYCFireStationSpeakerSound
        alarmButton1={target=Dorm/Things/AlarmCorner/Alarm/TYClickableObject}
        alarmButton2={target=ControlRoom/Things/AlarmCorner/Alarm/TYClickableObject}
        alarmButton3={target=Hallway/Things/AlarmCorner/Alarm/TYClickableObject}
        alarmButton4={target=Garage/Things/AlarmCorner/Alarm/TYClickableObject}
- Dorm  dorm  at 270 0
- Bathroom  bathroom  at 330 0
- Gym  gym  at 395 0
- Kitchen  kitchen  at 460 0
# The helicopter crosses the sky from end to end, and waits beyond them.
- Helipad  helipad  at 540 0
# Beyond its left end 12 units are empty: vehicles arrive there.
- Mision  mision  at -150 0
- Reports
    FB_RoomsPoliceHelicopter parameterName={RoomName=Helipad} parameterValue=helicopter
        helicopterReference={target=Helipad/Things/HelicopterCorner/Helicopter}
