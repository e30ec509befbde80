# A flat in town, and the garden on its roof.
like start/main

- MainMenu  menu
# Who moves a room moves the walker's rail and the dragonfly's reed, too.
- Pavement  pavement  at -60 0
- Hall  hall  at -130 0
- LivingRoom  living-room  at 150 0
- Kitchen  kitchen  at 220 0
- Bathroom  bathroom  at 285 0
- Nursery  nursery  at 355 0
- Roof  roof  at 80 0
