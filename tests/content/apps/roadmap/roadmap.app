# A town seen from above, with a car that finds its way: drag it, or choose "Tap to drive" and tap a house.
title "Road map"
package tillory.roadmap
order 1003

scene Main
    - Camera  at 0 16 -16  angle 45 0 0
        Camera size=8 backgroundColor=#A9CC8B
    - Map  layer L_FLOOR_CHARACTER
        vMapGrid nodeRadius=0.5
        vMapPathfinding seeker=Car target=Marker
        GenerateMap columns=5 rows=4 roadWidth=3 islandWidth=10 islandHeight=5 tex=roads/tiles
    - Buildings  buildings  at -26 0 -12
    - Marker  angle 90 0 0
        SpriteRenderer sprite=roads/marker sortingOrder=2
    - Car  at 0 0.1  layer L_INTERACTIVE
        GroundBox center=(0 0.9 0) size=(2.8 1.8 2)
        GlidingBody
        SortingGroup sortingOrder=2
        MapCar map=Map target=Marker carSpeed=12 wheels=[Body/Right/Wheel1 Body/Right/Wheel2]
            frontRenderer=Body/Front backRenderer=Body/Back forwardRenderer=Body/Right backwardRenderer=Body/Left
            navigateWithClick=Controls/ByTap/Toggle navigateReturnCam=Controls/Return/Toggle followTheCar=Controls/Follow/Toggle
            carStartDistance=Controls/CarStart/Slider carStartText=Controls/CarStart/Value
        - Body  at 0 0 -0.6  angle 45 0 0
            - Front  off picture roads/car-front
            - Back  off picture roads/car-back
            - Right picture roads/car-side
                - Wheel1  at -0.68 0.24
                    SpriteRenderer sprite=roads/wheel sortingOrder=1
                - Wheel2  at 0.68 0.24
                    SpriteRenderer sprite=roads/wheel sortingOrder=1
            - Left
                SpriteRenderer sprite=roads/car-side flipX=true enabled=false
    - Navigator
        MapNavigator car=Car minX=(-22 -26) maxX=(22 26) minZ=(-26 -30) maxZ=(-6 -2)
            panStartDistance=Controls/PanStart/Slider panStartText=Controls/PanStart/Value

    # The controls have an upright camera of their own, far from the town.
    - Overlay  at 0 -500 -200
        Camera depth=1 clear=Nothing
    - Controls
        Canvas camera=Overlay
        GraphicRaycaster
        - ByTap  roads/choice
            RectTransform anchoredPosition=(10 -10)
            Toggle/Toggle calls=[{target=Car method=NavigateByClick}]
            Words/InterfaceText text="Tap to drive"
        - Follow  roads/choice
            RectTransform anchoredPosition=(10 -85)
            Toggle/Toggle calls=[{target=Car method=FollowTheCar}]
            Words/InterfaceText text="Follow the car"
        - Return  roads/choice  off
            RectTransform anchoredPosition=(10 -85)
            Toggle/Toggle calls=[{target=Car method=NavigateReturn}]
            Words/InterfaceText text="Back to the car"
        - CarStart  roads/amount
            RectTransform anchoredPosition=(-10 -10)
            Slider/Slider maxValue=5 value=2 calls=[{target=Car method=CarStartDistance}]
            Words/InterfaceText text="Car starts at"
            Value/InterfaceText text="2.00"
        - PanStart  roads/amount
            RectTransform anchoredPosition=(-10 -125)
            Slider/Slider value=0.5 calls=[{target=Navigator method=PanStartDistance}]
            Words/InterfaceText text="View moves at"
            Value/InterfaceText text="0.50"
