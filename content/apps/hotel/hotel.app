# Which key opens which door, and who jumps first?
like start/main
- MainMenu  menu
- Forecourt  forecourt
- Lobby  lobby
    Things/Lift/Elevator/TYCHotelElevator rCollider={target=Things/Lift/Elevator/Place/Cabin/Floor/EdgeCollider} drivable={target=Lobby/Things/Frames/Road/Cart/TYEDrivable}
        colliders2={target=Lobby/Things/Lift/Elevator/Place/Cabin/Floor/Zone/PolygonCollider}
        relevator1={target=Corridor/Things/Lift/Elevator/TYCHotelElevator} relevator2={target=Pool/Things/Lift/Elevator/TYCHotelElevator}
- Corridor  corridor
    Things/Lift/Elevator/TYCHotelElevator rCollider={target=Lobby/Things/Lift/Elevator/Place/Cabin/Floor/EdgeCollider} drivable={target=Lobby/Things/Frames/Road/Cart/TYEDrivable}
        colliders2={target=Lobby/Things/Lift/Elevator/Place/Cabin/Floor/Zone/PolygonCollider}
        relevator1={target=Pool/Things/Lift/Elevator/TYCHotelElevator} relevator2={target=Lobby/Things/Lift/Elevator/TYCHotelElevator}
- Suite  suite
- FamilyRoom  family-room
- Pool  pool
    Things/Lift/Elevator/TYCHotelElevator rCollider={target=Lobby/Things/Lift/Elevator/Place/Cabin/Floor/EdgeCollider} drivable={target=Lobby/Things/Frames/Road/Cart/TYEDrivable}
        colliders2={target=Lobby/Things/Lift/Elevator/Place/Cabin/Floor/Zone/PolygonCollider}
        relevator1={target=Corridor/Things/Lift/Elevator/TYCHotelElevator} relevator2={target=Lobby/Things/Lift/Elevator/TYCHotelElevator}
- GameRoom  game-room
- Restaurant  restaurant
# The luggage cart's ways. It also rides in the lift.
- Paths
    TYEDrivableManager paths=[{name=Luggage nodes=[
        {rgate={target=Forecourt/Things/ToLobby/TYRoomNavigator} rspawn={target=Lobby/Things/Frames/Road/Arrival}}
        {rgate={target=Lobby/Things/ToForecourt/TYRoomNavigator} rspawn={target=Forecourt/Things/Limousine/Road/Arrival}}]}]
