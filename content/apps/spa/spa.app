# Ahh.
like start/main
- MainMenu  menu
- Garden  garden  at 60 0
- Lounge  lounge  at 130 0
- Bath  bath  at 200 0
- Sauna  sauna  at 260 0
- Treatment  treatment  at 320 0
- Gym  gym  at 380 0
