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
- Reports
    FB_RoomsScale parameterName={RoomName=Maternity} parameterValue=babyscale
        scaleSocketReference={target=Maternity/Things/Scale/BabyScale/Pan}
    FB_RoomsXRayMachine parameterName={RoomName=XRay} parameterValue=xraymachine
        xrayMachineReference={target=XRay/Things/BedCorner/XrayMachine}
        xrayBedSocketReference={target=XRay/Things/BedCorner/XrayBed/Place}
    FB_RoomsXRayReading parameterName={RoomName=XRay} parameterValue=lightbox
        xrayDisplayReference={target=XRay/Things/FilmsCorner/LightBox}
    FB_RoomsBirthCurtain parameterName={RoomName=Maternity} parameterValue=birthcurtain
        birthCurtainReference={target=Maternity/Things/Birth/BirthCurtain}
    FB_RoomsCastBowl parameterName={RoomName=XRay} parameterValue=plaster
        fsmReference={target=XRay/Things/PlasterCorner/Plaster}
    FB_RoomsHeliumTank parameterName={RoomName=Lobby} parameterValue=heliumtank
        heliumTankReference={target=Lobby/Things/BalloonsCorner/HeliumTank}
    FB_RoomsIncubator parameterName={RoomName=Maternity} parameterValue=incubator
        clickableReference={target=Maternity/Things/IncubatorCorner/Incubator/Button}
        socketReference={target=Maternity/Things/IncubatorCorner/Incubator/Seat}
    FB_RoomsMRI parameterName={RoomName=XRay} parameterValue=scanner
        mriButtonReference={target=XRay/Things/ScannerCorner/Scanner/Front/Power}
        mriBedSocketReference={target=XRay/Things/ScannerCorner/Scanner/Bed}
    FB_RoomsInstruments parameterName={RoomName=Ward} parameterValue=probes
        draggableOneReference={target=Ward/Things/MonitorCorner/Monitor/Tray/HeartProbe}
        draggableTwoReference={target=Ward/Things/MonitorCorner/Monitor/Tray/LensProbe}
        draggableThreeReference={target=Ward/Things/MonitorCorner/Monitor/Tray/BellyProbe}
    FB_RoomsOxygenMask parameterName={RoomName=Ward} parameterValue=mask
        oxygenMaskReference={target=Ward/Things/MaskBedCorner/MaskBed/Oxygen/Hook/Mask}
