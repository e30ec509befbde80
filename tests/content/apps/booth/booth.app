# A booth as in the amusement park, with a game that has nothing of its own, and the room where its tickets come out.
title "Booth"
package tillory.booth
order 1012
RuntimeGameInformations loadingScreenMainSprite=start/house backendGameVersion=1 backendSelectedStore=PlayStore buildDate=639028224000000000

scene Loading
    - Loading  start/loading
    - Permission  start/permission
scene Main
    - Start  start/game
    - Arcade  arcade
    - Game  game
        Booth/Prize/TYCFrosk1GamePrizeGiveAway rTicketHolder={target=Arcade/Things/GameTickets/Roll/TYSocket}
            rTicketOutput={target=Arcade/Things/GameTickets/Slot/TYSocket}
        Booth/Counters/Best/TYCFrosk1HighScore rDataHolder={target=Arcade/Things/GameTickets/TYEDataHolder}
    - Drawer  house/drawer
