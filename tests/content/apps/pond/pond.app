# A frog to carry about, which croaks.
extends launcher as 2

scene Main
    - Game  start/game
        TYGameManager GameName=pond
            managers=[managers/camera pond-rooms managers/pool managers/saves managers/sounds managers/resources]
    - Pond  pond
