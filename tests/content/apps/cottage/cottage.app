# Two saved rooms that share a wall, and somebody who travels with a cap.
title "Cottage"
package tillory.cottage
order 1003

scene Main
    - Game  start/game
    - Parlour  parlour
    - Pantry  pantry  at 18 0
