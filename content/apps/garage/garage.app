# Rattle in, roll out.
like start/main
- MainMenu  menu
- Forecourt  forecourt  at -60 0
- Road  road  at 86 0
- PaintShop  paint-shop  at 183.6 0
- Garage  garage  at 321 0
- CarWash  car-wash  at 455 0
- Office  office  at -130 0
