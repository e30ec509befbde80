# Sirens, cells and dogs that dig.
like start/main
- MainMenu  menu
- Yard  yard
- Garage  garage
- GroundFloorRoom  ground-floor-room
- BasementRoom  basement-room
- Office  office
- DogYard  dog-yard
