# Shops, an arcade and a food court.
like start/main

- MainMenu  menu
- Forecourt  forecourt  at -60 0
- Hall  hall  at 60 0
    Things/EscalatorCorner/Escalator/TYCMallEscalator bottom={rNavigator={target=Things/ToArcade/TYRoomNavigator}}
        top={rNavigator={target=Arcade/Things/ToHall/TYRoomNavigator}}
- FoodCourt  food-court  at -130 0
- Arcade  arcade  at 130 0
- ToyShop  toy-shop  at 200 0
- BabyShop  baby-shop  at 265 0
- Boutique  boutique  at 330 0
- Reports
    FB_RoomsPopcorn parameterName={RoomName=FoodCourt} parameterValue=bluepopper
        popcornMachineReference={target=FoodCourt/Things/SweetsCorner/PopcornCounter/Top/BluePopper}
    FB_RoomsStoresBlender parameterName={RoomName=FoodCourt} parameterValue=blender
        blenderReference={target=FoodCourt/Things/FruitCorner/JuiceCounter/Top/Blender}
    FB_RoomsBabySwing parameterName={RoomName=BabyShop} parameterValue=swing
        babySwingReference={target=BabyShop/Things/NurseryCorner/Swing/Swinging/SwingKnob}
    FB_RoomsCeilingCarousel parameterName={RoomName=BabyShop} parameterValue=carousel
        ceilingCarouselReference={target=BabyShop/Things/NurseryCorner/Carousel}
    FB_RoomsCottonCandy parameterName={RoomName=FoodCourt} parameterValue=cottoncandymachine
        cottonCandyMachineReference={target=FoodCourt/Things/SweetsCorner/FlossCounter/Top/CottonCandyMachine}
    FB_RoomsIceCream parameterName={RoomName=FoodCourt} parameterValue=icecreammachine
        icesCreamMachineReference={target=FoodCourt/Things/IceCreamCorner/IceCounter/Top/IceCreamMachine}
    FB_RoomsShoppingCart parameterName={RoomName=Hall} parameterValue=trolley
        clickableReference={target=Hall/Things/RidesCorner/Trolley}
    FB_RoomsFoodSpawner parameterName={RoomName=FoodCourt} parameterValue=cones
        spawnerReference={target=FoodCourt/Things/IceCreamCorner/IceCounter/Top/Cones}
