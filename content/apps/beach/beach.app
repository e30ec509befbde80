# Who falls in bobs up again.
like start/main
- MainMenu  menu
- Promenade  promenade
- Shore  shore
    Things/Submarine/Berth/Submarine/TYCBeachSubmarine underwaterParent={target=Underwater/Things/Submarine/SubmarineWay}
    Things/Crane/CraneTop/Crane/TYCBeachCrane underwaterParent={target=Underwater/Things/Submarine/CraneWay}
        rUnderwaterLine={target=Underwater/Things/Submarine/CraneWay/Rope/LineRenderer}
- BeachStore  beach-store
- Underwater  underwater
- Island  island
- Reports
    FB_RoomsPingPong parameterName={RoomName=Shore} parameterValue=tennistable
        pingPongTableReference={target=Shore/Things/Table/TennisTable}
    FB_RoomsWindsurfBoard parameterName={RoomName=Shore} parameterValue=windsurfboard
        windsurfBoardReference={target=Shore/Things/Boats/WindsurfBoard}
    FB_RoomsFishing parameterName={RoomName=Shore} parameterValue=perch
        fishingManagerReference={target=Shore/Things/Angler/Perch}
