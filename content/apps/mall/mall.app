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
