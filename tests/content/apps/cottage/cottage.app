# Two saved rooms that share a wall, and somebody who travels with a cap.
title "Cottage"
package tillory.cottage
order 1003

scene Main
    - Game  start/game
        TYGameManager GameName=cottage
            managers=[managers/camera rooms managers/pool managers/saves managers/sounds managers/shifters TYECharacterDataHolder TYEPetDataHolder]
    - Parlour  parlour
    - Pantry  pantry  at 18 0
