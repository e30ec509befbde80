# Chin up, and do not look at your shoes.
like start/main
- MainMenu  menu
- Arrival  arrival  at 60 0
- Salon  salon  at 130 0
- PhotoStudio  photo-studio  at 200 0
- Catwalk  catwalk  at 270 0
