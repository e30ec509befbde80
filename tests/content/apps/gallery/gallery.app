# One place for each kind of thing that the engine can show, 20 units apart. A script looks at one like this:
#   from started
#   0 call Guide Show Machines
#   2 picture machines.png
title "Gallery"
package tillory.gallery
order 1002

scene Main
    - UnsavedGame
        UnsavedGame
    - Game
        TYGameManager gameCamera=Camera
            managers=[managers/camera managers/rooms managers/pool managers/saves managers/sounds managers/shifters TYECharacterDataHolder TYEPetDataHolder managers/resources]
    - Frame
        UICanvasMainScene
    - Camera  at 0 5 -100
        Camera size=5
        TYCameraBounds
        AudioListener
    - Guide
        GalleryGuide
    - Animators  animators
    - Machines  machines  at 20 0
    - Particles  particles  at 40 0
    - Lines  lines  at 60 0
    - Materials  materials  at 80 0
    - Masks  masks  at 100 0
    - Interface  interface  at 200 0
    - Swings  swings  at 240 0
    - Pictures  pictures  at 260 0
    - Videos  videos  at 280 0
    - Device  device  at 300 0
