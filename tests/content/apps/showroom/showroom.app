# Finished props wait here until their location exists. Saving is on. Another room is a copy of one of these files and a
# line here; the arrows in each lead through them in this order.
title "Showroom"
package tillory.showroom
order 1003

scene framework
    - Loading  start/loading
        LoadGame lowEndScene=3
    - Permission  start/permission
scene Main
    - Game  start/game
        - Camera
            - Interface  interface/game
    - MainMenu  menu
    - People  people  at 60 0
    - Props  props  at 120 0
    - Suitcase  suitcase  at 180 0
    - Pods  pods  at 240 0
    - Screen  screen  at 300 0
    - Workshop  workshop  at 360 0
    - Food  food  at 420 0
    - Pets  pets  at 600 0
    - Fittings  fittings  at 720 0
    - Panels  panels  at -60 0
        Panel/ShowBanner/Button calls=[{target=Dialogs/Banner method=Show}]
        Panel/ShowUpdate/Button calls=[{target=Dialogs/Update method=Show}]
    - Dialogs  dialogs
    - Toys  toys  at 840 0
    - Drawer  house/drawer
# A pause here must not save: these people are none of the app's.
scene CharacterBuilder
    - Game  start/game
        TYGameManager listenToFocusUnfocus=false
            managers=[managers/camera managers/gifts builder-rooms managers/pool managers/saves managers/sounds
                managers/shifters TYECharacterDataHolder TYEPetDataHolder managers/resources]
        - Camera  at 0 4 -100
            Camera size=4
    - NoTitle  at -40 0
        TYRoom RoomTag={leftLimit=-9 rightLimit=9 DisableSliderInThisRoom=true}
    - Studio  builder-studio
    - Builder  builder
        TYBuilderUI selectedCharacterPosition=Studio/Stand allCharactersPosition=Studio/Waiting
