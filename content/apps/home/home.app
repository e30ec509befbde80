# The family's house.
title "Home"
package brightlane.home
order 1

scene Loading
    - Loading  start/loading
    - Permission  start/permission
scene Main
    - Game  start/game
        # What is loaded lies behind the title.
        TYGameManager GameName=home loadObject=none
            managers=[managers/camera managers/gifts rooms managers/pool managers/saves managers/sounds managers/shifters TYECharacterDataHolder TYEPetDataHolder managers/resources]
        - Camera
            - Interface  interface/game
                DayRewards/Week/TYDayReward
                    items=[{target=Playroom/Things/Prizes/SpinningTop} {target=Bedroom/Things/Prizes/Castle}]
                DayRewards/Week/Days/Day3/Prize/Image sprite=toys/gifts/top-1
                DayRewards/Week/Days/Day7/Prize/Image sprite=gifts/castle-closed
    - MainMenu  menu
    # The two sides of a door open together.
    - Street  street  at -60 0
        Things/ToLivingRoom/TYEClickObjectAnimation twins=[{target=LivingRoom/Things/ToStreet/TYEClickObjectAnimation}]
    - LivingRoom  living-room  at -130 0
        Things/ToStreet/TYEClickObjectAnimation twins=[{target=Street/Things/ToLivingRoom/TYEClickObjectAnimation}]
        Things/ToGarden/TYEClickObjectAnimation twins=[{target=Garden/Things/ToLivingRoom/TYEClickObjectAnimation}]
        Things/ToMusicRoom/TYEClickObjectAnimation
            twins=[{target=MusicRoom/Things/ToLivingRoom/TYEClickObjectAnimation}]
        Things/ToKitchen/TYEClickObjectAnimation twins=[{target=Kitchen/Things/ToLivingRoom/TYEClickObjectAnimation}]
    - Aquarium  aquarium  at 660 0
    - MusicRoom  music-room  at -190 0
        Things/ToLivingRoom/TYEClickObjectAnimation
            twins=[{target=LivingRoom/Things/ToMusicRoom/TYEClickObjectAnimation}]
    - Kitchen  kitchen  at 120 0
        Things/ToLivingRoom/TYEClickObjectAnimation twins=[{target=LivingRoom/Things/ToKitchen/TYEClickObjectAnimation}]
        Things/ToPantry/TYEClickObjectAnimation twins=[{target=Pantry/Things/ToKitchen/TYEClickObjectAnimation}]
    - Pantry  pantry  at 180 0
        Things/ToKitchen/TYEClickObjectAnimation twins=[{target=Kitchen/Things/ToPantry/TYEClickObjectAnimation}]
    - Garden  garden  at -300 0
        Things/ToLivingRoom/TYEClickObjectAnimation twins=[{target=LivingRoom/Things/ToGarden/TYEClickObjectAnimation}]
        Things/ToPlayground/TYEClickObjectAnimation twins=[{target=Playground/Things/ToGarden/TYEClickObjectAnimation}]
    - Playground  playground  at -248 0
        Things/ToGarden/TYEClickObjectAnimation twins=[{target=Garden/Things/ToPlayground/TYEClickObjectAnimation}]
    - Landing  landing  at 230 0
        Things/ToBathroom/TYEClickObjectAnimation twins=[{target=Bathroom/Things/ToLanding/TYEClickObjectAnimation}]
        Things/ToDressing/TYEClickObjectAnimation twins=[{target=Dressing/Things/ToLanding/TYEClickObjectAnimation}]
        Things/ToParentsRoom/TYEClickObjectAnimation
            twins=[{target=ParentsRoom/Things/ToLanding/TYEClickObjectAnimation}]
        Things/ToBedroom/TYEClickObjectAnimation twins=[{target=Bedroom/Things/ToLanding/TYEClickObjectAnimation}]
        Things/ToPlayroom/TYEClickObjectAnimation twins=[{target=Playroom/Things/ToLanding/TYEClickObjectAnimation}]
    - Bedroom  bedroom  at 50 0
        Things/ToLanding/TYEClickObjectAnimation twins=[{target=Landing/Things/ToBedroom/TYEClickObjectAnimation}]
        Things/ToShowerRoom/TYEClickObjectAnimation twins=[{target=ShowerRoom/Things/ToBedroom/TYEClickObjectAnimation}]
    - ShowerRoom  shower-room  at 610 0
        Things/ToBedroom/TYEClickObjectAnimation twins=[{target=Bedroom/Things/ToShowerRoom/TYEClickObjectAnimation}]
    - ParentsRoom  parents-room  at 290 0
        Things/ToLanding/TYEClickObjectAnimation twins=[{target=Landing/Things/ToParentsRoom/TYEClickObjectAnimation}]
    - Dressing  dressing  at 350 0
        Things/ToLanding/TYEClickObjectAnimation twins=[{target=Landing/Things/ToDressing/TYEClickObjectAnimation}]
    - Playroom  playroom  at 420 0
        Things/ToLanding/TYEClickObjectAnimation twins=[{target=Landing/Things/ToPlayroom/TYEClickObjectAnimation}]
    - Bathroom  bathroom  at 490 0
        Things/ToLanding/TYEClickObjectAnimation twins=[{target=Landing/Things/ToBathroom/TYEClickObjectAnimation}]
        Things/ToLaundry/TYEClickObjectAnimation twins=[{target=Laundry/Things/ToBathroom/TYEClickObjectAnimation}]
    - Laundry  laundry  at 550 0
        Things/ToBathroom/TYEClickObjectAnimation twins=[{target=Bathroom/Things/ToLaundry/TYEClickObjectAnimation}]
    - Paths
        TYEDrivableManager paths=[{name=Lawns nodes=[
            {rgate={target=Playground/Things/ToGarden/TYRoomNavigator} rspawn={target=Garden/Things/Road/Arrival}}
            {rgate={target=Garden/Things/ToPlayground/TYRoomNavigator}
                rspawn={target=Playground/Things/Cars/Road/Arrival}}]}]
    - Reports  start/reports
        HUD_Clickable_EventDispatcher rSceneObject={target=MainMenu/Play} parameterValue=play
        HUD_Reset_EventDispatcher parameterValue=reset
            rSceneObject={target=Game/Camera/Interface/OverlayCanvas/SettingsButton/Settings/ResetButton}
        HUD_InGameButtonEvent button=Game/Camera/Interface/OverlayCanvas/SideButtons/MapButton parameterName=InGameScreen
            parameterValue=map
        FB_RoomClickableEvent clickableReference={target=Bedroom/Things/Sleeping/Nightstand/Top/Lamp}
            parameterName={RoomName=Bedroom} parameterValue=lamp
        FB_RoomDraggableEvent draggableReference={target=Bedroom/Things/Sleeping/Bed/Top/Teddy}
            parameterName={RoomName=Bedroom} parameterValue=teddy
        FB_Character_Event characterReference={_shareItem=Street/Things/Taxi/Cab/DriverSeat/CH_Driver}
            parameterName=AdultMales parameterValue=Driver
        FB_Character_Event characterReference={_shareItem=LivingRoom/Things/CH_Grandma}
            parameterName=AdultFemales parameterValue=Grandma
        FB_Character_Event characterReference={_shareItem=LivingRoom/Things/CH_Brother}
            parameterName=KidMales parameterValue=Brother
        FB_Character_Event characterReference={_shareItem=LivingRoom/Things/CH_BigSister}
            parameterName=TeenagerFemales parameterValue=BigSister
        FB_Character_Event characterReference={_shareItem=Kitchen/Things/CH_Grandpa}
            parameterName=AdultMales parameterValue=Grandpa
        FB_Character_Event characterReference={_shareItem=Bedroom/Things/CH_Dad}
            parameterName=AdultMales parameterValue=Dad
        FB_Character_Event characterReference={_shareItem=Bedroom/Things/CH_Sister}
            parameterName=KidFemales parameterValue=Sister
        FB_Character_Event characterReference={_shareItem=Bedroom/Things/CH_BabyBoy}
            parameterName=Babies parameterValue=BabyBoy
        FB_Character_Event characterReference={_shareItem=ParentsRoom/Things/Baby/Cot/Place/CH_BabyGirl}
            parameterName=Babies parameterValue=BabyGirl
        FB_Character_Event characterReference={_shareItem=Dressing/Things/CH_Aunt}
            parameterName=AdultFemales parameterValue=Aunt
        FB_Character_Event characterReference={_shareItem=Bedroom/Things/CH_Uncle}
            parameterName=AdultMales parameterValue=Uncle
        FB_Character_Event characterReference={_shareItem=Bedroom/Things/CH_Friend1}
            parameterName=KidFemales parameterValue=Friend1
        FB_Character_Event characterReference={_shareItem=Playground/Things/CH_Friend2}
            parameterName=KidMales parameterValue=Friend2
        FB_Character_Event characterReference={_shareItem=Bedroom/Things/CH_BigBrother}
            parameterName=TeenagerMales parameterValue=BigBrother
        FB_Character_Event characterReference={_shareItem=Bedroom/Things/CH_Mum}
            parameterName=AdultFemales parameterValue=Mum
        FB_Pet_Event petReference={_shareItem=LivingRoom/Things/Prizes/Puppy} parameterValue=Puppy
        FB_Pet_Event petReference={_shareItem=LivingRoom/Things/Pets/Perch/Seat/Bird} parameterValue=Bird
        FB_Pet_Event petReference={_shareItem=LivingRoom/Things/Pets/HamsterHouse/Seat/Hamster} parameterValue=Hamster
        FB_Pet_Event petReference={_shareItem=LivingRoom/Things/Pets/Cushion/Seat/Cat} parameterValue=Cat
        FB_Pet_Event petReference={_shareItem=LivingRoom/Things/Pets/Dog} parameterValue=Dog
        FB_Pet_Event petReference={_shareItem=Kitchen/Things/Smoky} parameterValue=Smoky
        FB_Pet_Event petReference={_shareItem=Garden/Things/Lawn/Bunny} parameterValue=Bunny
        FB_Pet_Event petReference={_shareItem=Bedroom/Things/Dotty} parameterValue=Dotty
    - Drawer  house/drawer
    - GPS  map/gps  at 900 0
# The taxi leads here, and devices with little memory pass through. Any further scene comes after it.
scene Ride
    - Onward
        PassingScene SceneToLoad=1
    - Ride  ride  at 0 2000
