# A house with ghosts, all of them friendly.
like start/main

- Game
    Camera/Interface/DayRewards/Week/TYDayReward
        items=[{target=Hall/Things/Prizes/CrystalBall} {target=Gate/Things/Prizes/GoldenPumpkin}]
- MainMenu  menu
# The Hall's stairs and the Bathroom's fishing count on these places.
- Gate  gate  at -70 0
- Hall  hall  at -150 0
- Kitchen  kitchen  at 70 0
- Bathroom  bathroom  at 195 0
- Attic  attic  at 270 0
