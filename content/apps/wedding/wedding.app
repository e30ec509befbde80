# Who has the rings?
like start/main
- MainMenu  menu
- Garden  garden  at 60 0
- Chapel  chapel  at 130 0
- Shop  shop  at 200 0
    Things/Cakes/CakeCounter/SendCake/TYCWeddingCakeTransport partySocket={target=Party/Things/CakeTable/CakeTable/PartyCakePlace}
    Things/Lift/Elevator/TYCWeddingElevator elevatorColliders={target=Things/Lift/Elevator/Opening/Place/Cabin}
        twin={target=Party/Things/LiftEnd/Elevator/TYCWeddingElevator}
- Kitchen  kitchen  at 340 0
- Party  party  at 270 0
    Things/LiftEnd/Elevator/TYCWeddingElevator elevatorColliders={target=Shop/Things/Lift/Elevator/Opening/Place/Cabin}
        twin={target=Shop/Things/Lift/Elevator/TYCWeddingElevator}
