# Shh, it begins.
like start/main
- MainMenu  menu
- Marquee  marquee  at 60 0
- Lobby  lobby  at 130 0
- Auditorium  auditorium  at 200 0
- Booth  booth  at 350 0
- MagicStage  magic-stage  at 280 0
