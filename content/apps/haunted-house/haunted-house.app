# A house with ghosts, all of them friendly.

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
    - Hall  hall  at -150 0
    - Kitchen  kitchen  at 70 0
    - Bathroom  bathroom  at 195 0
    - Attic  attic  at 270 0
    - Reports  start/reports
    - Drawer  house/drawer
    - GPS  map/gps  at 900 0
