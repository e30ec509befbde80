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
            managers=[managers/camera rooms managers/pool managers/saves managers/sounds managers/resources]
    - MainMenu  menu
    # The two sides of a door open together.
    - Street  street  at -60 0
        Things/ToLivingRoom/TYEClickObjectAnimation twins=[{target=LivingRoom/Things/ToStreet}]
    - LivingRoom  living-room  at -130 0
        Things/ToStreet/TYEClickObjectAnimation twins=[{target=Street/Things/ToLivingRoom}]
        Things/ToGarden/TYEClickObjectAnimation twins=[{target=Garden/Things/ToLivingRoom}]
        Things/ToMusicRoom/TYEClickObjectAnimation twins=[{target=MusicRoom/Things/ToLivingRoom}]
        Things/ToKitchen/TYEClickObjectAnimation twins=[{target=Kitchen/Things/ToLivingRoom}]
    - MusicRoom  music-room  at -190 0
        Things/ToLivingRoom/TYEClickObjectAnimation twins=[{target=LivingRoom/Things/ToMusicRoom}]
    - Kitchen  kitchen  at 120 0
        Things/ToLivingRoom/TYEClickObjectAnimation twins=[{target=LivingRoom/Things/ToKitchen}]
        Things/ToPantry/TYEClickObjectAnimation twins=[{target=Pantry/Things/ToKitchen}]
    - Pantry  pantry  at 180 0
        Things/ToKitchen/TYEClickObjectAnimation twins=[{target=Kitchen/Things/ToPantry}]
    - Garden  garden  at -300 0
        Things/ToLivingRoom/TYEClickObjectAnimation twins=[{target=LivingRoom/Things/ToGarden}]
        Things/ToPlayground/TYEClickObjectAnimation twins=[{target=Playground/Things/ToGarden}]
    - Playground  playground  at -248 0
        Things/ToGarden/TYEClickObjectAnimation twins=[{target=Garden/Things/ToPlayground}]
    - Landing  landing  at 230 0
        Things/ToBathroom/TYEClickObjectAnimation twins=[{target=Bathroom/Things/ToLanding}]
        Things/ToDressing/TYEClickObjectAnimation twins=[{target=Dressing/Things/ToLanding}]
        Things/ToParentsRoom/TYEClickObjectAnimation twins=[{target=ParentsRoom/Things/ToLanding}]
        Things/ToBedroom/TYEClickObjectAnimation twins=[{target=Bedroom/Things/ToLanding}]
        Things/ToPlayroom/TYEClickObjectAnimation twins=[{target=Playroom/Things/ToLanding}]
    - Bedroom  bedroom  at 50 0
        Things/ToLanding/TYEClickObjectAnimation twins=[{target=Landing/Things/ToBedroom}]
    - ParentsRoom  parents-room  at 290 0
        Things/ToLanding/TYEClickObjectAnimation twins=[{target=Landing/Things/ToParentsRoom}]
    - Dressing  dressing  at 350 0
        Things/ToLanding/TYEClickObjectAnimation twins=[{target=Landing/Things/ToDressing}]
    - Playroom  playroom  at 420 0
        Things/ToLanding/TYEClickObjectAnimation twins=[{target=Landing/Things/ToPlayroom}]
    - Bathroom  bathroom  at 490 0
        Things/ToLanding/TYEClickObjectAnimation twins=[{target=Landing/Things/ToBathroom}]
        Things/ToLaundry/TYEClickObjectAnimation twins=[{target=Laundry/Things/ToBathroom}]
    - Laundry  laundry  at 550 0
        Things/ToBathroom/TYEClickObjectAnimation twins=[{target=Bathroom/Things/ToLaundry}]
    - Drawer  house/drawer
