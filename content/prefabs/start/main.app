# What all apps of the family have. An app says "like start/main", then lists its rooms. The title comes first, and next
# the room outdoors where cars arrive.

# The build date counts 100 nanoseconds since the year 1. Another one empties all rooms: raise it for a release only.
RuntimeGameInformations loadingScreenMainSprite=title backendGameVersion=1 backendSelectedStore=PlayStore
    buildDate=639340128000000000

scene Loading
    - Loading  start/loading
    - Permission  start/permission
scene Main
    - Game  start/game
        # What is loaded lies behind the title.
        TYGameManager loadObject=none
        - Camera
            - Interface  interface/game
    rooms
    - Reports  start/reports
    - Drawer  house/drawer
    - GPS  map/gps  at 900 0
