# A frog to carry about, which croaks.
extends launcher as 2

scene Main
    - Game  start/game
        TYGameManager GameName=pond
    - Pond  pond
