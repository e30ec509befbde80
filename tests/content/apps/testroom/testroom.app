# One of each thing that can be touched, for scripts and tests.
title "Test room"
package tillory.testroom
order 1000

scene Main
    - UnsavedGame
        UnsavedGame
    - Game
        TYGameManager gameCamera=Camera
            managers=[managers/camera rooms managers/pool managers/saves managers/sounds managers/shifters TYECharacterDataHolder TYEPetDataHolder managers/resources]
    - Frame
        UICanvasMainScene
    - Camera  at 0 5 -100
        Camera size=5
        TYCameraBounds
        AudioListener
    - Menu  menu  at -45 0
    - Play  play
    - Next  next  at 60 0
    - Nook  nook  at 103 0
    - Drawer  drawer
