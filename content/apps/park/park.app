# Tickets, please.
like start/main
# The candy falls and the clock appears at places in the world.
- MainMenu  menu  at -80 0
- Gate  gate  at 60 0
- Fairground  fairground  at 130 0
- Splash  splash  at 210 0
- Arcade  arcade  at 290 0
- Midway  midway  at 370 0
- Hoops  hoops  at 608.27 0
    Booth/Prize/TYCFrosk1GamePrizeGiveAway
        rTicketHolder={target=Arcade/Things/HoopsTicket/Tickets/Roll/TYSocket}
        rTicketOutput={target=Arcade/Things/HoopsTicket/Tickets/Slot/TYSocket}
    Booth/Counters/Best/TYCFrosk1HighScore rDataHolder={target=Arcade/Things/HoopsTicket/Tickets/TYEDataHolder}
- Moles  moles  at 440 0
    Booth/Prize/TYCFrosk1GamePrizeGiveAway
        rTicketHolder={target=Arcade/Things/MolesTicket/Tickets/Roll/TYSocket}
        rTicketOutput={target=Arcade/Things/MolesTicket/Tickets/Slot/TYSocket}
    Booth/Counters/Best/TYCFrosk1HighScore rDataHolder={target=Arcade/Things/MolesTicket/Tickets/TYEDataHolder}
- FruitCatch  fruit-catch  at 480 0
    Booth/Prize/TYCFrosk1GamePrizeGiveAway
        rTicketHolder={target=Arcade/Things/FruitTicket/Tickets/Roll/TYSocket}
        rTicketOutput={target=Arcade/Things/FruitTicket/Tickets/Slot/TYSocket}
    Booth/Counters/Best/TYCFrosk1HighScore rDataHolder={target=Arcade/Things/FruitTicket/Tickets/TYEDataHolder}
- Claw  claw  at 520 0
    Booth/TYCFrosk1ClawMachine output={rSpawner={target=Arcade/Things/ClawTray/PlushTray/Spawner/TYClickSpawner}}
- CandyCatch  candy-catch  at 0 0
