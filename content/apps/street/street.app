# Noodles, teeth, books and pipes.
like start/main
- MainMenu  menu
- Street  street
- Restaurant  restaurant
- Flat  flat
- Library  library
- WaitingRoom  waiting-room
- Practice  practice
- SkateYard  skate-yard
- Laundry  laundry
- Reports
    FB_RoomsHomeOven parameterName={RoomName=Flat} parameterValue=stove
        ovenReference={target=Flat/Things/Kitchen/Stove}
