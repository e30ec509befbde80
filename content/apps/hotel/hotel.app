# Which key opens which door, and who jumps first?
like start/main
- MainMenu  menu
- Forecourt  forecourt
- Lobby  lobby
    Things/Lift/Elevator/TYCHotelElevator rCollider={target=Things/Lift/Elevator/Place/Cabin/Floor/EdgeCollider}
        relevator1={target=Corridor/Things/Lift/Elevator/TYCHotelElevator} relevator2={target=Pool/Things/Lift/Elevator/TYCHotelElevator}
- Corridor  corridor
    Things/Lift/Elevator/TYCHotelElevator rCollider={target=Lobby/Things/Lift/Elevator/Place/Cabin/Floor/EdgeCollider}
        relevator1={target=Pool/Things/Lift/Elevator/TYCHotelElevator} relevator2={target=Lobby/Things/Lift/Elevator/TYCHotelElevator}
- Suite  suite
- FamilyRoom  family-room
- Pool  pool
    Things/Lift/Elevator/TYCHotelElevator rCollider={target=Lobby/Things/Lift/Elevator/Place/Cabin/Floor/EdgeCollider}
        relevator1={target=Corridor/Things/Lift/Elevator/TYCHotelElevator} relevator2={target=Lobby/Things/Lift/Elevator/TYCHotelElevator}
- GameRoom  game-room
- Restaurant  restaurant
