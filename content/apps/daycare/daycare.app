# A train, a climbing frame, hamsters and a nap.
like start/main
- MainMenu  menu
- Gate  gate  at 62 0
- Playground  playground  at 145 0
# Its train runs between places in the world: this room stays.
- PlayRoom  play-room  at 276 0
    Things/Hamsters/Cage/Rim/TYCDaycareHamstertankBorder graund=HamsterTank/Things/Walls/Ground
    Things/Hamsters/Cage/ToyRim/TYCDaycareHamstertankBorder graund=HamsterTank/Things/Walls/Ground
- HamsterTank  hamster-tank  at 416 0
- NapRoom  nap-room  at 212 0
- BathRoom  bath-room  at 340 0
