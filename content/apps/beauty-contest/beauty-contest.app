# And the winner is.
like start/main
- MainMenu  menu
- Square  square  at 60 0
- Hallway  hallway  at 130 0
- Salon  salon  at 200 0
- Studio  studio  at 270 0
- Stage  stage  at 340 0
    Things/Platforms/TYCBeautyContestStageContestManager playButton1={target=MainMenu/Play/TYRoomNavigator}
    Things/UpperLift/StageLift/TYCBeautyContestElevator elevatorProproom={target=Wardrobe/Things/LowerLift/WardrobeLift/Opening/Car}
        rElevatorPositionUpProp={target=Wardrobe/Things/LowerLift/WardrobeLift/Opening/Up/Transform}
        rElevatorPositionDownProp={target=Wardrobe/Things/LowerLift/WardrobeLift/Opening/Down/Transform}
        rElevatorContentsPlaceholderProp={target=Wardrobe/Things/LowerLift/WardrobeLift/Opening/Car/Place/Transform}
        rButtonProproom={target=Wardrobe/Things/LowerLift/WardrobeLift/LiftButton/TYClickableObject}
        goToStage={target=Wardrobe/Things/LowerLift/WardrobeLift/AfterTheLift}
- Wardrobe  wardrobe  at 410 0
- Reports
    FB_RoomsHairMachine parameterName={RoomName=Salon} parameterValue=hairmachine
        clickableReference={target=Salon/Things/Machine/HairMachine/Down}
        socketReference={target=Salon/Things/Machine/HairMachine/Chair/Seat}
