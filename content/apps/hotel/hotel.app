# Which key opens which door, and who jumps first?
like start/main
- MainMenu  menu
- Forecourt  forecourt
- Lobby  lobby
- Corridor  corridor
- Suite  suite
- FamilyRoom  family-room
- Pool  pool
- GameRoom  game-room
- Restaurant  restaurant
