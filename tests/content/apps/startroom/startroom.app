# From the first picture into three rooms, with saving on.
title "Start"
package tillory.startroom
order 1002

scene Loading
    - Loading  start/loading
    - Permission  start/permission
scene Main
    - Game  start/game
        TYGameManager enableSharing=false
    - Hall
        TYRoom RoomTag={leftLimit=-20 rightLimit=20}
        - Things
        - Sign  at 0 5
            SpriteRenderer sprite=testroom/ball sortingLayerName=S_DRAGGABLE sortingOrder=32767
    - Attic  at 40 0
        TYRoom RoomTag={leftLimit=-20 rightLimit=20} PreviousRoom={RoomName=Hall}
    - Cellar  at 80 0
        TYRoom RoomTag={leftLimit=-20 rightLimit=20}
    - Drawer  house/drawer
