# Chin up, and do not look at your shoes.
like start/main
- MainMenu  menu
- Arrival  arrival  at 60 0
- Salon  salon  at 130 0
- PhotoStudio  photo-studio  at 200 0
- Catwalk  catwalk  at 270 0
- Reports
    FB_RoomsPhotoBackground parameterName={RoomName=PhotoStudio} parameterValue=backdroprope
        photoBackgroundReference={target=PhotoStudio/Things/Backdrops/BackdropRope}
    FB_RoomsPickUpPlayer parameterName={RoomName=Catwalk} parameterValue=discplayer
        pickupSocketReference={target=Catwalk/Things/DjDesk/DjDesk/DiscPlayer}
    FB_RoomsHairConditioner parameterName={RoomName=Salon} parameterValue=hood
        hairConditionerReference={target=Salon/Things/Hood/HairConditioner/Hood}
