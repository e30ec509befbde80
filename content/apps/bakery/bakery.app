# Cakes, pizza and a party.
like start/main
- MainMenu  menu
- Terrace  terrace
- Shop  shop
    Things/Escalator/KitchenEscalator/Start/TYCBakeryBlueFoodEscalator otherDoorR={target=Kitchen/Things/Escalator/ShopEscalator/Start/TYCBakeryBlueFoodEscalator}
- Kitchen  kitchen
    Things/Escalator/ShopEscalator/Start/TYCBakeryBlueFoodEscalator otherDoorR={target=Shop/Things/Escalator/KitchenEscalator/Start/TYCBakeryBlueFoodEscalator}
- PizzaRoom  pizza-room
- PartyRoom  party-room
- Playground  playground
- Flat  flat
- Reports
    FB_RoomsPinata parameterName={RoomName=PartyRoom} parameterValue=bigpinata
        pinataReference={target=PartyRoom/Things/Pinata/BigPinata}
    FB_RoomsPizzaOven parameterName={RoomName=PizzaRoom} parameterValue=oven
        socketReference={target=PizzaRoom/Things/Oven/Oven/Hearth}
    FB_RoomsBakeryHeliumTank parameterName={RoomName=PartyRoom} parameterValue=heliumtank
        heliumTankSocketReference={target=PartyRoom/Things/Balloons/HeliumTank/Nozzle}
    FB_RoomsCakeDeco parameterName={RoomName=Kitchen} parameterValue=turntable
        cakeSocketReference={target=Kitchen/Things/Decorating/CakeTable/Turntable/CakePlace}
    FB_RoomsCakeMachine parameterName={RoomName=Kitchen} parameterValue=bigmachine
        machineReference={target=Kitchen/Things/CakeMachine/BigMachine}
    FB_RoomsDrinksDispenser parameterName={RoomName=Shop} parameterValue=juicer
        clickableReference={target=Shop/Things/Drinks/Bar/Juicer/Lever}
        socketReference={target=Shop/Things/Drinks/Bar/Juicer/Hollow}
    FB_RoomsFoodLift parameterName={RoomName=Kitchen} parameterValue=foodlift
        clickableReference={target=Kitchen/Things/Lift/FoodLift/LowerHatch/Start}
        socketReference={target=Kitchen/Things/Lift/FoodLift/LowerHatch/Tray}
    FB_RoomsOwnersBed parameterName={RoomName=Flat} parameterValue=wallbed
        bedReference={target=Flat/Things/Bed/WallBed}
    FB_RoomsPhoto parameterName={RoomName=PartyRoom} parameterValue=partycamera
        photographerReference={target=PartyRoom/Things/Camera/Printer}
