# An old house in which everything works if it gets a tap.
like start/main
- MainMenu  menu
- Lane  lane
- Parlour  parlour
    Things/Power/MainSwitch/TYCGrandparentsLightSwitchManager lights=[Things/Power/ParlourSwitch
        Kitchen/Things/Scenery/KitchenSwitch BedRoom/Things/Scenery/BedRoomSwitch
        Bathroom/Things/Scenery/BathroomSwitch]
- Kitchen  kitchen
- BedRoom  bed-room
- Bathroom  bathroom
- Garage  garage
- Garden  garden
