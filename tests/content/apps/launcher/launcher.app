# Begins with a choice of games: its own den, and the extensions pond and night.
title "Launcher"
package tillory.launcher
order 1010

scene Choice
    - Camera  at 0 0 -100
        Camera size=5
    - Hills picture start/hills
    - Loader
        AssetContentManager loadLastGame=false m_path=InternalBundles
            gamesData=[
                {id="1" name=Den sprite=start/house scene=Den}
                {id="2" name=Pond sprite=splash-pond scene="2/Main"}
                {id="3" name=Night sprite=splash-night scene="3/Main"}
            ]
    - "AutoTest Canvas"  interface/canvas
        AutoTest
        - Extensions  autotest/extensions
scene Loading
    - Loading  start/loading
        LoadGame SceneToLoad=2
    - Permission  start/permission
scene Den
    - Game  start/game
    - Den  den
