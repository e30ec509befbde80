# Cakes, pizza and a party.
like start/main
- MainMenu  menu
- Terrace  terrace
- Shop  shop
- Kitchen  kitchen
- PizzaRoom  pizza-room
- PartyRoom  party-room
- Playground  playground
- Flat  flat
