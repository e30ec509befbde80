# Where one is examined, bandaged and born.
like start/main
- Game
    Camera/Interface/OverlayCanvas/TopCornerButtons/HomeButton/TYIdentifier
- MainMenu  menu
- Forecourt  forecourt  at -60 0
# The television shows its picture at a place in the world, and the X-ray head runs between two: these two rooms stay.
- Lobby  lobby  at 84 0
    Things/Lift/Shaft/Cabin/TYCRemoveElevatorBallon roomnames=[Lobby Ward Maternity]
        roomcolliders=[{target=Things/Walls/Line/TYPlacementCollider} {target=Ward/Things/Walls/Line/TYPlacementCollider}
            {target=Maternity/Things/Walls/Line/TYPlacementCollider}]
        elevatorButtons=[{target=Things/ToWard/TYRoomNavigator} {target=Things/ToMaternity/TYRoomNavigator}
            {target=Ward/Things/ToLobby/TYRoomNavigator} {target=Ward/Things/ToMaternity/TYRoomNavigator}
            {target=Maternity/Things/ToLobby/TYRoomNavigator} {target=Maternity/Things/ToWard/TYRoomNavigator}]
- XRay  x-ray  at 147.5 0
- Ward  ward  at 220 0
- Maternity  maternity  at 292 0
    Things/Birth/BirthCurtain/TYCHospitalPregnant
        rbutton={target=Game/Camera/Interface/OverlayCanvas/TopCornerButtons/HomeButton/TYInterfaceButton}
- Therapy  therapy  at 356 0
