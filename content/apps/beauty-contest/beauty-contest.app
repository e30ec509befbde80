# And the winner is.
like start/main
- MainMenu  menu
- Square  square  at 60 0
- Hallway  hallway  at 130 0
- Salon  salon  at 200 0
- Studio  studio  at 270 0
- Stage  stage  at 340 0
    Things/Platforms/TYCBeautyContestStageContestManager playButton1={target=MainMenu/Play/TYRoomNavigator}
- Wardrobe  wardrobe  at 410 0
