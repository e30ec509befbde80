# The family's house.
title "Home"
package tillory.home
order 1

scene Loading
    - Loading  start/loading
    - Permission  start/permission
scene Main
    - Game  start/game
        TYGameManager GameName=home
            managers=[managers/camera home/rooms managers/saves managers/sounds managers/resources]
    - Menu  menu  at -60 0
    - Bedroom  bedroom
    - Kitchen  kitchen  at 27 0
