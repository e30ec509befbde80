# Shops, an arcade and a food court.
title "Mall"
package brightlane.mall
order 2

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
        Things/ToFoodCourt/TYEClickObjectAnimation twins=[{target=FoodCourt/Things/ToHall/TYEClickObjectAnimation}]
        Things/EscalatorCorner/Escalator/TYCMallEscalator bottom={rNavigator={target=Things/ToArcade/TYRoomNavigator}}
            top={rNavigator={target=Arcade/Things/ToHall/TYRoomNavigator}}
    - FoodCourt  food-court  at -130 0
        Things/ToHall/TYEClickObjectAnimation twins=[{target=Hall/Things/ToFoodCourt/TYEClickObjectAnimation}]
    - Arcade  arcade  at 130 0
        Things/ToToyShop/TYEClickObjectAnimation twins=[{target=ToyShop/Things/ToArcade/TYEClickObjectAnimation}]
        Things/ToBabyShop/TYEClickObjectAnimation twins=[{target=BabyShop/Things/ToArcade/TYEClickObjectAnimation}]
        Things/ToBoutique/TYEClickObjectAnimation twins=[{target=Boutique/Things/ToArcade/TYEClickObjectAnimation}]
    - ToyShop  toy-shop  at 200 0
        Things/ToArcade/TYEClickObjectAnimation twins=[{target=Arcade/Things/ToToyShop/TYEClickObjectAnimation}]
    - BabyShop  baby-shop  at 265 0
        Things/ToArcade/TYEClickObjectAnimation twins=[{target=Arcade/Things/ToBabyShop/TYEClickObjectAnimation}]
    - Boutique  boutique  at 330 0
        Things/ToArcade/TYEClickObjectAnimation twins=[{target=Arcade/Things/ToBoutique/TYEClickObjectAnimation}]
    - Reports  start/reports
        HUD_Clickable_EventDispatcher rSceneObject={target=MainMenu/Play} parameterValue=play
        HUD_Reset_EventDispatcher parameterValue=reset
            rSceneObject={target=Game/Camera/Interface/OverlayCanvas/SettingsButton/Settings/ResetButton}
        HUD_InGameButtonEvent button=Game/Camera/Interface/OverlayCanvas/SideButtons/MapButton parameterName=InGameScreen
            parameterValue=map
        FB_RoomClickableEvent clickableReference={target=Forecourt/Things/RidesCorner/Pinwheel}
            parameterName={RoomName=Forecourt} parameterValue=pinwheel
        FB_RoomDraggableEvent draggableReference={target=Forecourt/Things/Prizes/ToyRocket}
            parameterName={RoomName=Forecourt} parameterValue=rocket
        FB_Character_Event characterReference={_shareItem=Forecourt/Things/CH_MallGuard}
            parameterName=AdultMales parameterValue=MallGuard
        FB_Character_Event characterReference={_shareItem=Forecourt/Things/CH_MallBoy}
            parameterName=KidMales parameterValue=MallBoy
        FB_Character_Event characterReference={_shareItem=Hall/Things/CH_MallShopper}
            parameterName=AdultFemales parameterValue=MallShopper
        FB_Character_Event characterReference={_shareItem=Hall/Things/CH_MallGirl}
            parameterName=KidFemales parameterValue=MallGirl
        FB_Character_Event characterReference={_shareItem=FoodCourt/Things/CH_MallCook}
            parameterName=AdultFemales parameterValue=MallCook
        FB_Character_Event characterReference={_shareItem=FoodCourt/Things/CH_MallWaiter}
            parameterName=TeenagerMales parameterValue=MallWaiter
        FB_Character_Event characterReference={_shareItem=FoodCourt/Things/CH_MallGranny}
            parameterName=AdultFemales parameterValue=MallGranny
        FB_Character_Event characterReference={_shareItem=Arcade/Things/CH_MallGamer}
            parameterName=TeenagerMales parameterValue=MallGamer
        FB_Character_Event characterReference={_shareItem=Arcade/Things/CH_MallSkater}
            parameterName=TeenagerFemales parameterValue=MallSkater
        FB_Character_Event characterReference={_shareItem=ToyShop/Things/CH_MallToymaker}
            parameterName=AdultMales parameterValue=MallToymaker
        FB_Character_Event characterReference={_shareItem=BabyShop/Things/BabiesCorner/BallPit/PitSeat1/CH_MallBabyGirl}
            parameterName=Babies parameterValue=MallBabyGirl
        FB_Character_Event characterReference={_shareItem=BabyShop/Things/BabiesCorner/CH_MallBabyBoy}
            parameterName=Babies parameterValue=MallBabyBoy
        FB_Character_Event characterReference={_shareItem=BabyShop/Things/CH_MallNanny}
            parameterName=AdultFemales parameterValue=MallNanny
        FB_Character_Event characterReference={_shareItem=Boutique/Things/CH_MallTailor}
            parameterName=AdultFemales parameterValue=MallTailor
        FB_Pet_Event petReference={_shareItem=Hall/Things/PetsCorner/Hutch/Straw/ShopBunny} parameterValue=ShopBunny
        FB_Pet_Event petReference={_shareItem=Hall/Things/PetsCorner/JungleHouse/Straw/ShopLizard}
            parameterValue=ShopLizard
        FB_Pet_Event petReference={_shareItem=Hall/Things/PetsCorner/ShopDog} parameterValue=ShopDog
        FB_Pet_Event petReference={_shareItem=Hall/Things/PetsCorner/ShopCat} parameterValue=ShopCat
    - Drawer  house/drawer
    - GPS  map/gps  at 900 0
