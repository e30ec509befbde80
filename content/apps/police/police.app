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
- Reports
    FB_RoomsPoliceCarSiren parameterName={RoomName=Garage} parameterValue=siren
        sirenSocketReference={target=Garage/Things/Car/Bay/PoliceCar/SirenPlace}
    FB_RoomsPoliceCarousel parameterName={RoomName=DogYard} parameterValue=carousel
        clickableReference={target=DogYard/Things/Carousel/StartKnob}
    FB_RoomsPolicePhoto parameterName={RoomName=Office} parameterValue=mugshotstool
        photoSocketReference={target=Office/Things/Mugshots/MugshotStool/Seat}
    FB_RoomsPolicePrinter parameterName={RoomName=Office} parameterValue=printer
        policePrinterReference={target=Office/Things/Copies/Printer}
    FB_RoomsRobotCloset parameterName={RoomName=Office} parameterValue=aquarium
        robotClosetReference={target=Office/Things/Aquarium/Aquarium}
    FB_RoomsCarJack parameterName={RoomName=Garage} parameterValue=jack
        carJackReference={target=Garage/Things/Car/Bay/Jack}
    FB_RoomsDogsExercise parameterName={RoomName=DogYard} parameterValue=petcourse
        exerciseSocketReference={target=DogYard/Things/Course/PetCourse/Rider}
    FB_RoomsEscapeRoute parameterName={RoomName=GroundFloorRoom} parameterValue=escapewall
        policeBricksReference={target=GroundFloorRoom/Things/SecondCell/EscapeWall}
    FB_RoomsHiddenLever parameterName={RoomName=BasementRoom} parameterValue=manholelever
        hiddenLeverReference={target=BasementRoom/Things/Ladder/ManholeLever}
