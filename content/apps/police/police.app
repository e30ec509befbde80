# Sirens, cells and dogs that dig.
like start/main
- MainMenu  menu
- Yard  yard
- Garage  garage
- GroundFloorRoom  ground-floor-room
- BasementRoom  basement-room
    Things/Ladder/ManholeLever/TYCPoliceManHole charRoomPos=Yard/Things/Manhole/Landing
        holeOutside=Yard/Things/Manhole/Manhole/Cover goToBasement={target=Yard/Things/Manhole/ToBasementRoom}
    Things/Ladder/Rope/TYCPoliceRope charRoomPos=GroundFloorRoom/Things/SecondCell/SecondCell/Inside/Floor/Arrival
- Office  office
- DogYard  dog-yard
