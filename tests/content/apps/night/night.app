# A moon that chimes at a tap.
extends launcher as 3

scene Main
    - Game  start/game
        TYGameManager GameName=night
            managers=[managers/camera night-rooms managers/pool managers/saves managers/sounds managers/resources]
    - Night  night
