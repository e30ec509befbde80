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
