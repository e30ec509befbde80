# Shops, an arcade and a food court.

scene Loading
    - Loading  start/loading
    - Permission  start/permission
scene Main
    - Game  start/game
        TYGameManager GameName=mall loadObject=none
            managers=[managers/camera managers/gifts rooms managers/pool managers/saves managers/sounds managers/shifters
                TYECharacterDataHolder TYEPetDataHolder managers/resources]
        - Camera
            - Interface  interface/game
                DayRewards/Week/TYDayReward
                    items=[{target=Forecourt/Things/Prizes/ToyRocket} {target=Hall/Things/Prizes/SnowGlobe}]
                DayRewards/Week/Days/Day3/Prize/Image sprite=keepsakes/rocket-1
                DayRewards/Week/Days/Day7/Prize/Image sprite=keepsakes/globe-2
    - MainMenu  menu
    # The two sides of a door open together.
    - Forecourt  forecourt  at -60 0
    - Hall  hall  at 60 0
        Things/EscalatorCorner/Escalator/TYCMallEscalator bottom={rNavigator={target=Things/ToArcade/TYRoomNavigator}}
            top={rNavigator={target=Arcade/Things/ToHall/TYRoomNavigator}}
    - FoodCourt  food-court  at -130 0
    - Arcade  arcade  at 130 0
    - ToyShop  toy-shop  at 200 0
    - BabyShop  baby-shop  at 265 0
    - Boutique  boutique  at 330 0
    - Reports  start/reports
    - Drawer  house/drawer
    - GPS  map/gps  at 900 0
