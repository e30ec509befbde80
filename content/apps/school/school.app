# Tennis, a volcano, a robot, and a bell that rings.
like start/main
- MainMenu  menu
- Gate  gate  at 62 0
- Hall  hall  at 313 0
- Classroom  classroom  at 146 0
- Laboratory  laboratory  at 396 0
- Canteen  canteen  at 480 0
- Gym  gym  at 563 0
- Yard  yard  at 229.8 0
    Things/Baseball/BaseballGame/TYCSchoolBaseballPlay headmasterWindow={target=Hall/Things/Window/OfficeWindow/BrokenPane/SpriteRenderer}
