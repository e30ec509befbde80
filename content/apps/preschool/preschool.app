# A blackboard, a school bus and eggs that hatch.
like start/main
- MainMenu  menu
- Garden  garden
- BusStop  bus-stop
- Playground  playground
- Classroom  classroom
- Infirmary  infirmary
- DiningRoom  dining-room
- Bedroom  bedroom
- BathRoom  bath-room
