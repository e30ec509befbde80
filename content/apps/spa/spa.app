# Ahh.
like start/main
- MainMenu  menu
- Garden  garden  at 60 0
- Lounge  lounge  at 130 0
- Bath  bath  at 200 0
- Sauna  sauna  at 260 0
- Treatment  treatment  at 320 0
- Gym  gym  at 380 0
- Reports
    FB_RoomsSauna parameterName={RoomName=Sauna} parameterValue=stove
        saunaSocketReference={target=Sauna/Things/Stove/Stones}
    FB_RoomsBlender parameterName={RoomName=Lounge} parameterValue=smoothiemaker
        blenderReference={target=Lounge/Things/Smoothies/SmoothieMaker}
    FB_RoomsFeetMassage parameterName={RoomName=Treatment} parameterValue=massagechair
        sittingSocketReference={target=Treatment/Things/Massage/MassageChair/MassageSeat}
    FB_RoomsFishPedicure parameterName={RoomName=Treatment} parameterValue=pedicure
        sittingSocketReference={target=Treatment/Things/Pedicure/Pedicure/PedicureSeat}
    FB_RoomsJacuzzi parameterName={RoomName=Bath} parameterValue=whirlpool
        jacuzziReference={target=Bath/Things/Whirlpool/Pool/Whirlpool}
    FB_RoomsManicure parameterName={RoomName=Treatment} parameterValue=manicuretable
        sittingSocketReference={target=Treatment/Things/Manicure/ManicureTable/ManicureStool/ManicureSeat}
        nailPolishSocketReference={target=Treatment/Things/Manicure/ManicureTable/PolishStand}
