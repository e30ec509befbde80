# From the field to the market, on a belt.
like start/main
- MainMenu  menu
- Lane  lane
- Field  field
- Yard  yard
- Barn  barn
- Market  market
- Kitchen  kitchen
- Washroom  washroom
