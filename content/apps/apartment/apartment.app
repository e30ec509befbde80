# A flat in town, and the garden on its roof.

scene Loading
    - Loading  start/loading
    - Permission  start/permission
scene Main
    - Game  start/game
        TYGameManager GameName=apartment loadObject=none
            managers=[managers/camera managers/gifts rooms managers/pool managers/saves managers/sounds managers/shifters
                TYECharacterDataHolder TYEPetDataHolder managers/resources]
        - Camera
            - Interface  interface/game
                DayRewards/Week/TYDayReward
                    items=[{target=LivingRoom/Things/Prizes/SnowGlobe} {target=Nursery/Things/Prizes/Rocket}]
                DayRewards/Week/Days/Day3/Prize/Image sprite=things/snow-globe
                DayRewards/Week/Days/Day7/Prize/Image sprite=things/rocket
    - MainMenu  menu
    # The two sides of a door open together. Who moves a room moves the walker's rail and the dragonfly's reed, too.
    - Pavement  pavement  at -60 0
    - Hall  hall  at -130 0
    - LivingRoom  living-room  at 150 0
    - Kitchen  kitchen  at 220 0
    - Bathroom  bathroom  at 285 0
    - Nursery  nursery  at 355 0
    - Roof  roof  at 80 0
    - Reports  start/reports
    - Drawer  house/drawer
    - GPS  map/gps  at 900 0
