# On your toes.
like start/main
# The trolley tells its two rooms by their places: the props' lies right of 300.
- MainMenu  menu
- Forecourt  forecourt  at 60 0
- Reception  reception  at 120 0
- Studio  studio  at 180 0
- Dressing  dressing  at 390 0
- PropsRoom  props-room  at 330 0
    Things/Trolley/PropsTrack/StageTrolley/TYCDanceSchoolTrolley auditParent={target=Auditorium/Things/TrolleyDoor/AuditoriumTrack}
        dummyAudit={target=Auditorium/Things/TrolleyDoor/AuditoriumTrack/AuditoriumCover}
- Auditorium  auditorium  at 260 0
