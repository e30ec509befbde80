# Rattle in, roll out.
like start/main
- MainMenu  menu
- Forecourt  forecourt  at -60 0
- Road  road  at 86 0
    Things/Cars/Compact/TYCGarageCarTire
        normalNavGarage={target=Road/Things/ToGarage} noCarNavGarage={target=Road/Things/GarageTaken}
        normalNavCarWas={target=Road/Things/ToCarWash} noCarNavCarWas={target=Road/Things/CarWashTaken}
    Things/Cars/Compact/TYCGarageParking garage={target=Garage/Things/Cars} exterior=Road/Things/Cars
    Things/Cars/Camper/TYCGarageCarTire
        normalNavGarage={target=Road/Things/ToGarage} noCarNavGarage={target=Road/Things/GarageTaken}
        normalNavCarWas={target=Road/Things/ToCarWash} noCarNavCarWas={target=Road/Things/CarWashTaken}
    Things/Cars/Camper/TYCGarageParking garage={target=Garage/Things/Cars} exterior=Road/Things/Cars
- PaintShop  paint-shop  at 183.6 0
    Things/Cars/PickUp/TYCGarageCarTire
        normalNavGarage={target=Road/Things/ToGarage} noCarNavGarage={target=Road/Things/GarageTaken}
        normalNavCarWas={target=Road/Things/ToCarWash} noCarNavCarWas={target=Road/Things/CarWashTaken}
    Things/Cars/PickUp/TYCGarageParking garage={target=Garage/Things/Cars} exterior=Road/Things/Cars
- Garage  garage  at 321 0
- CarWash  car-wash  at 455 0
- Office  office  at -130 0
- Paths
    TYEDrivableManager paths=[{name=Road nodes=[
        {rgate={target=Road/Things/ToGarage/TYRoomNavigator} rspawn={target=Garage/Things/Cars/Arrival}}
        {rgate={target=Garage/Things/ToRoad/TYRoomNavigator} rspawn={target=Road/Things/Cars/FromGarage}}
        {rgate={target=Road/Things/ToCarWash/TYRoomNavigator} rspawn={target=CarWash/Things/Cars/Arrival}}
        {rgate={target=CarWash/Things/ToRoad/TYRoomNavigator} rspawn={target=Road/Things/Cars/FromCarWash}}
        {rgate={target=Road/Things/ToPaintShop/TYRoomNavigator} rspawn={target=PaintShop/Things/Cars/Arrival}}
        {rgate={target=PaintShop/Things/ToRoad/TYRoomNavigator} rspawn={target=Road/Things/Cars/FromPaintShop}}]}]
