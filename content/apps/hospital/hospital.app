# Where one is examined, bandaged and born.
like start/main
- Game
    Camera/Interface/OverlayCanvas/TopCornerButtons/HomeButton/TYIdentifier
- MainMenu  menu
- Forecourt  forecourt  at -60 0
# The television shows its picture at a place in the world, and the X-ray head runs between two: these two rooms stay.
- Lobby  lobby  at 84 0
- XRay  x-ray  at 147.5 0
- Ward  ward  at 220 0
- Maternity  maternity  at 292 0
    Things/Birth/BirthCurtain/TYCHospitalPregnant
        rbutton={target=Game/Camera/Interface/OverlayCanvas/TopCornerButtons/HomeButton/TYInterfaceButton}
- Therapy  therapy  at 356 0
