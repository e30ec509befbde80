# An old house in which everything works if it gets a tap.
like start/main
- MainMenu  menu
- Lane  lane
- Parlour  parlour
- Kitchen  kitchen
- BedRoom  bed-room
- Bathroom  bathroom
- Garage  garage
- Garden  garden
