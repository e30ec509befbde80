# A fire station, and where its crew is needed.
like start/main

- MainMenu  menu
- Exterior  exterior  at -65 0
# Beyond its right end 20 units are empty: vehicles drive out there.
- Garage  garage  at 130 0
- Hallway  hallway  at 60 0
- ControlRoom  control-room  at 205 0
- Dorm  dorm  at 270 0
- Bathroom  bathroom  at 330 0
- Gym  gym  at 395 0
- Kitchen  kitchen  at 460 0
# The helicopter crosses the sky from end to end, and waits beyond them.
- Helipad  helipad  at 540 0
# Beyond its left end 12 units are empty: vehicles arrive there.
- Mision  mision  at -150 0
