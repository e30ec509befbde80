# Rattle in, roll out.
like start/main
- MainMenu  menu
- Forecourt  forecourt  at -60 0
- Road  road  at 86 0
    Things/Hazard/TowCall/TYCGarageCallTruck truck=Road/Things/Hazard/TowTruck exterior=Road/Things/Cars
        lewer={target=Garage/Things/Lift/LiftLever} garage={target=Garage/Things/Cars}
    Things/Bell/CarCall/TYCGarageCallCar cars=[{target=Road/Things/Cars/Compact} {target=Road/Things/Cars/Camper}
            {target=PaintShop/Things/Cars/PickUp}]
    Things/Cars/Compact/TYCGarageCarTire
        normalNavGarage={target=Road/Things/ToGarage} noCarNavGarage={target=Road/Things/GarageTaken}
        normalNavCarWas={target=Road/Things/ToCarWash} noCarNavCarWas={target=Road/Things/CarWashTaken}
        previewGarage={target=Road/Things/Cars/CompactInGarage} previewCarWash={target=Road/Things/Cars/CompactInWash}
        potHole={target=Road/Things/Hazard/PotHole} nails={target=Road/Things/Hazard/Nails}
        mudSplash={target=Road/Things/Hazard/MudPuddle} podHole={target=Road/Things/Hazard/PotHole}
        nail={target=Road/Things/Hazard/Nails} mud={target=Road/Things/Hazard/MudPuddle}
        callTruck=Road/Things/Hazard/TowCall
    Things/Cars/Compact/TYCGarageParking garage={target=Garage/Things/Cars} exterior=Road/Things/Cars
        pullUp={target=Garage/Things/Lift/LiftLever/TYCGaragePullUpMachine}
        carWash={target=CarWash/Things/Line/CarWasher/TYCGarageCarWasher}
        picker1={target=PaintShop/Things/Pickers/RightPicker/TYCGarageColorPicker}
        picker2={target=PaintShop/Things/Pickers/LeftPicker/TYCGarageColorPicker}
    Things/Cars/Compact/TYCGarageCarColor preview=[{target=Road/Things/Cars/CompactInGarage/Body/SpriteRenderer}
            {target=Road/Things/Cars/CompactInWash/Body/SpriteRenderer}]
    Things/Cars/Camper/TYCGarageCarTire
        normalNavGarage={target=Road/Things/ToGarage} noCarNavGarage={target=Road/Things/GarageTaken}
        normalNavCarWas={target=Road/Things/ToCarWash} noCarNavCarWas={target=Road/Things/CarWashTaken}
        previewGarage={target=Road/Things/Cars/CamperInGarage} previewCarWash={target=Road/Things/Cars/CamperInWash}
        potHole={target=Road/Things/Hazard/PotHole} nails={target=Road/Things/Hazard/Nails}
        mudSplash={target=Road/Things/Hazard/MudPuddle} podHole={target=Road/Things/Hazard/PotHole}
        nail={target=Road/Things/Hazard/Nails} mud={target=Road/Things/Hazard/MudPuddle}
        callTruck=Road/Things/Hazard/TowCall
    Things/Cars/Camper/TYCGarageParking garage={target=Garage/Things/Cars} exterior=Road/Things/Cars
        pullUp={target=Garage/Things/Lift/LiftLever/TYCGaragePullUpMachine}
        carWash={target=CarWash/Things/Line/CarWasher/TYCGarageCarWasher}
        picker1={target=PaintShop/Things/Pickers/RightPicker/TYCGarageColorPicker}
        picker2={target=PaintShop/Things/Pickers/LeftPicker/TYCGarageColorPicker}
    Things/Cars/Camper/TYCGarageCarColor preview=[{target=Road/Things/Cars/CamperInGarage/Body/SpriteRenderer}
            {target=Road/Things/Cars/CamperInWash/Body/SpriteRenderer}]
- PaintShop  paint-shop  at 183.6 0
    Things/Cars/PickUp/TYCGarageCarTire
        normalNavGarage={target=Road/Things/ToGarage} noCarNavGarage={target=Road/Things/GarageTaken}
        normalNavCarWas={target=Road/Things/ToCarWash} noCarNavCarWas={target=Road/Things/CarWashTaken}
        previewGarage={target=Road/Things/Cars/PickUpInGarage} previewCarWash={target=Road/Things/Cars/PickUpInWash}
        potHole={target=Road/Things/Hazard/PotHole} nails={target=Road/Things/Hazard/Nails}
        mudSplash={target=Road/Things/Hazard/MudPuddle} podHole={target=Road/Things/Hazard/PotHole}
        nail={target=Road/Things/Hazard/Nails} mud={target=Road/Things/Hazard/MudPuddle}
        callTruck=Road/Things/Hazard/TowCall
    Things/Cars/PickUp/TYCGarageParking garage={target=Garage/Things/Cars} exterior=Road/Things/Cars
        pullUp={target=Garage/Things/Lift/LiftLever/TYCGaragePullUpMachine}
        carWash={target=CarWash/Things/Line/CarWasher/TYCGarageCarWasher}
        picker1={target=PaintShop/Things/Pickers/RightPicker/TYCGarageColorPicker}
        picker2={target=PaintShop/Things/Pickers/LeftPicker/TYCGarageColorPicker}
    Things/Cars/PickUp/TYCGarageCarColor preview=[{target=Road/Things/Cars/PickUpInGarage/Body/SpriteRenderer}
            {target=Road/Things/Cars/PickUpInWash/Body/SpriteRenderer}]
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
