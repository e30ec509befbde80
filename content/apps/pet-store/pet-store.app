# Pets of all kinds, and what makes them merry.
like start/main
- MainMenu  menu
- Yard  yard
- Shop  shop
- Salon  salon
- Playroom  playroom
- Reports
    TYCPetsAnalytics
    FB_RoomsSurpriseGift parameterName={RoomName=Shop} parameterValue=toymachine
        clickSpawnerReference={target=Shop/Things/ToyMachineCorner/ToyMachine}
