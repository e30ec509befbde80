# The family's house.
title "Home"
package tillory.home
order 1

scene Loading
    - Loading  start/loading
    - Permission  start/permission
scene Main
    - Game  start/game
        # What is loaded lies behind the title.
        TYGameManager GameName=home loadObject=none
            managers=[managers/camera rooms managers/pool managers/saves managers/sounds managers/resources]
    - Menu  menu
    # The two sides of a door open together.
    - Bedroom  bedroom  at 40 0
        Things/Door/TYEClickObjectAnimation twins=[{target=Kitchen/Things/Door}]
    - Kitchen  kitchen  at 67 0
        Things/Door/TYEClickObjectAnimation twins=[{target=Bedroom/Things/Door}]
    - Drawer  house/drawer
