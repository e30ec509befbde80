# Tickets, please.
like start/main
# The candy falls and the clock appears at places in the world.
- MainMenu  menu  at -80 0
- Gate  gate  at 60 0
- Fairground  fairground  at 130 0
- Splash  splash  at 210 0
- Arcade  arcade  at 290 0
- Midway  midway  at 370 0
- Hoops  hoops  at 608.27 0
- Moles  moles  at 440 0
- FruitCatch  fruit-catch  at 480 0
- Claw  claw  at 520 0
- CandyCatch  candy-catch  at 0 0
