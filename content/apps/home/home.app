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
    - Drawer  house/drawer
    - GPS  map/gps  at 900 0
# The taxi leads here, and devices with little memory pass through. Any further scene comes after it.
scene Ride
    - Onward
        PassingScene SceneToLoad=1
    - Ride  ride  at 0 2000
