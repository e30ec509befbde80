# The family's house.
like start/main

- Game
    Camera/Interface/DayRewards/Week/TYDayReward
        items=[{target=Playroom/Things/Prizes/SpinningTop} {target=Bedroom/Things/Prizes/Castle}]
- MainMenu  menu
- Street  street  at -60 0
- LivingRoom  living-room  at -130 0
- Aquarium  aquarium  at 660 0
- MusicRoom  music-room  at -190 0
- Kitchen  kitchen  at 120 0
- Pantry  pantry  at 180 0
- Garden  garden  at -300 0
- Playground  playground  at -248 0
- Landing  landing  at 230 0
- Bedroom  bedroom  at 50 0
- ShowerRoom  shower-room  at 610 0
- ParentsRoom  parents-room  at 290 0
- Dressing  dressing  at 350 0
- Playroom  playroom  at 420 0
- Bathroom  bathroom  at 490 0
- Laundry  laundry  at 550 0
- Paths
    TYEDrivableManager paths=[{name=Lawns nodes=[
        {rgate={target=Playground/Things/ToGarden/TYRoomNavigator} rspawn={target=Garden/Things/Road/Arrival}}
        {rgate={target=Garden/Things/ToPlayground/TYRoomNavigator}
            rspawn={target=Playground/Things/Cars/Road/Arrival}}]}]
# The taxi leads here, and devices with little memory pass through. Any further scene comes after it.
scene Ride
    - Onward
        PassingScene SceneToLoad=1
    - Ride  ride  at 0 2000
- Reports
    FB_RoomsRCHelicopter parameterName={RoomName=Playground} parameterValue=helicopter
        helicopterReference={_shareItem=Playground/Things/Helicopters/Helicopter}
    FB_RoomsSeeds parameterName={RoomName=Garden} parameterValue=seeds
    FB_RoomsStickers parameterName={RoomName=Dressing} parameterValue=stickers
    FB_RoomsTrampoline parameterName={RoomName=Playground} parameterValue=trampoline
        trampolineReference={target=Playground/Things/Climbing/Trampoline}
    FB_RoomsWashingMachine parameterName={RoomName=Laundry} parameterValue=washingmachine
        washingMachineReference={target=Laundry/Things/Washing/WashingMachine}
    FB_RoomsBathtub parameterName={RoomName=Bathroom} parameterValue=bath
        socketReference={target=Bathroom/Things/Tub/Bath/Seats}
    FB_RoomsHomeSwing parameterName={RoomName=Playground} parameterValue=swing
        socketReference={target=Playground/Things/Climbing/Swing/Ropes/Seat}
    FB_RoomsSocketReceivesCharacter parameterName={RoomName=LivingRoom} parameterValue=sofabed
        socketReference={target=LivingRoom/Things/Sofa/SofaBed/Seats}
