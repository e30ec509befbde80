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
    # The two sides of a door open together.
    - Bedroom  bedroom
        Things/Door/TYEClickObjectAnimation twins=[{target=Kitchen/Things/Door}]
    - Kitchen  kitchen  at 27 0
        Things/Door/TYEClickObjectAnimation twins=[{target=Bedroom/Things/Door}]
