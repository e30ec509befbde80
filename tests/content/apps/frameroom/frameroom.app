# All that a maker may plug in: the family's other apps in the title, advertisements in the two rooms. Saving is on.
title "Frame room"
package tillory.frameroom
order 1004

scene Main
    - Game  start/game
        TYGameManager GameName=frameroom
            managers=[managers/camera managers/gifts rooms managers/pool managers/saves managers/sounds managers/shifters TYECharacterDataHolder TYEPetDataHolder managers/resources]
        - Camera
            - Interface  interface/game
    - Version  frame/version
    - MainMenu  menu
    - Yard  yard  at 60 0
    - Shed  shed  at 120 0
    - Drawer  house/drawer
