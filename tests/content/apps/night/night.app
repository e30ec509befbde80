# A moon that chimes at a tap.
extends launcher as 3

scene Main
    - Game  start/game
        TYGameManager GameName=night
    - Night  night
