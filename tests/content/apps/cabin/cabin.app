# A small house with a family, for tests that save and load it hundreds of times.
title "Cabin"
package tillory.cabin
order 1011

scene Loading
    - Loading  start/loading
    - Permission  start/permission
scene Main
    - Game  start/game
    - Bedroom
        TYRoom
        - Things
            - Walls  house/room
            - CH_Mum  people/mother  at -4 1.2
            - CH_Dad  people/father  at 0 1.2
            - Duck  toys/duck  at 4 0.7
    - Kitchen  at 40 0
        TYRoom
        - Things
            - Walls  house/room
            - CH_Sister  people/sister  at -2 1.2
            - Duckling  toys/duck  at 3 0.7
            - Basket  hand-toy  at 5 0.7 picture toys/packing/bag
                - Inside  socket
                    RigidBody bodyType=Kinematic
                    TYSocket socketTag={name=Toys\Box} maxAcceptedItems=-1
            - PhotoCamera  film/photo-camera  at 11 0.7
            - Car1  toys/any  at 7 0.7 picture toys/car
                TYIdentifier ID=2001
                - Load  socket  at 0 0.5
                    RigidBody bodyType=Kinematic
                    TYSocket socketTag={name=Toys\Box}
            - Car2  toys/any  at 9 0.7 picture toys/car
                TYIdentifier ID=2001
    - Drawer  house/drawer
