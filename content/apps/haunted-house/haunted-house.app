# A house with ghosts, all of them friendly.
title "Haunted House"
package brightlane.haunted-house
order 3

scene Loading
    - Loading  start/loading
    - Permission  start/permission
scene Main
    - Game  start/game
        TYGameManager GameName=haunted-house loadObject=none
            managers=[managers/camera managers/gifts rooms managers/pool managers/saves managers/sounds managers/shifters
                TYECharacterDataHolder TYEPetDataHolder managers/resources]
        - Camera
            - Interface  interface/game
                DayRewards/Week/TYDayReward
                    items=[{target=Hall/Things/Prizes/CrystalBall} {target=Gate/Things/Prizes/GoldenPumpkin}]
                DayRewards/Week/Days/Day3/Prize/Image sprite=things/crystal-ball
                DayRewards/Week/Days/Day7/Prize/Image sprite=things/golden-pumpkin
    - MainMenu  menu
    # The two sides of a door open together. The Hall's stairs and the Bathroom's fishing count on these places.
    - Gate  gate  at -70 0
        Things/ToHall/TYEClickObjectAnimation twins=[{target=Hall/Things/ToGate/TYEClickObjectAnimation}]
    - Hall  hall  at -150 0
        Things/ToGate/TYEClickObjectAnimation twins=[{target=Gate/Things/ToHall/TYEClickObjectAnimation}]
        Things/ToKitchen/TYEClickObjectAnimation twins=[{target=Kitchen/Things/ToHall/TYEClickObjectAnimation}]
        Things/ToBathroom/TYEClickObjectAnimation twins=[{target=Bathroom/Things/ToHall/TYEClickObjectAnimation}]
        Things/ToAttic/TYEClickObjectAnimation twins=[{target=Attic/Things/ToHall/TYEClickObjectAnimation}]
    - Kitchen  kitchen  at 70 0
        Things/ToHall/TYEClickObjectAnimation twins=[{target=Hall/Things/ToKitchen/TYEClickObjectAnimation}]
    - Bathroom  bathroom  at 195 0
        Things/ToHall/TYEClickObjectAnimation twins=[{target=Hall/Things/ToBathroom/TYEClickObjectAnimation}]
    - Attic  attic  at 270 0
        Things/ToHall/TYEClickObjectAnimation twins=[{target=Hall/Things/ToAttic/TYEClickObjectAnimation}]
    - Reports  start/reports
    - Drawer  house/drawer
    - GPS  map/gps  at 900 0
