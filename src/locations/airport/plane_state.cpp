#include "locations/airport/plane_state.h"

#include "core/rooms/room.h"
#include "core/sound/own_sound.h"
#include "locations/airport/cockpit.h"
#include "locations/airport/plane_doors.h"
#include "locations/airport/tower_screen.h"
#include "locations/airport/window_view.h"

namespace Tillory::Custom::Airport {

void TYCAirportPlaneStateSynchManager::Stand(bool inAir) {
  ShowSigns(inAir);
  if (!inAir) return;
  ChangeAmbient(true);
  if (auto window = movingBGScript.GetTarget<TYCAirportMovingBG>()) window->Fly();
  if (auto clouds = cloudScript.GetTarget<TYCAirportSpawnRandom>()) clouds->StartSpawnPublic(7.5f, "x", 0);
}

void TYCAirportPlaneStateSynchManager::ShowSigns(bool inAir) {
  for (auto& [sign, isShown] :
       {std::pair{&onGroundArrow, !inAir}, {&groundBg1, !inAir}, {&groundBg2, !inAir}, {&inAirArrow, inAir}}) {
    if (auto object = sign->Target()) object->SetActive(isShown);
  }
}

void TYCAirportPlaneStateSynchManager::TakeAction(bool takeOff) {
  StopRoutine(action);  // what was to come of the last one would undo this one
  action = StartRoutine(TakeActionButWait(takeOff));
}

Routine TYCAirportPlaneStateSynchManager::TakeActionButWait(bool takeOff) {
  auto plane = TYCAirportControlRoomPlaneManager::Instance()->Plane();
  if (auto door = RAirplaneDoor.GetTarget<TYCAirplaneDoor>()) door->BlockDoor(plane->timeToMovePlane);
  co_await NextFrame();
  ShowSigns(takeOff);
  auto window = movingBGScript.GetTarget<TYCAirportMovingBG>();
  auto clouds = cloudScript.GetTarget<TYCAirportSpawnRandom>();
  if (takeOff) {
    if (window) window->TakeOff();
    co_await Seconds(1);
    ChangeAmbient(true);
    if (clouds) clouds->StartSpawnPublic(7.5f, "x", 0);
  } else {
    PlaySound(landingSound);
    PlaySound(pilotLandingAnnouncement);
    co_await Seconds(0.5f);
    if (window) window->Land();
    co_await Seconds(1);
    ChangeAmbient(false);
    if (clouds) clouds->StopRandomSpawning(1, "x");
  }
}

void TYCAirportPlaneStateSynchManager::ChangeAmbient(bool inAir) {
  for (auto& room : TYRoom::rooms) {
    bool isCockpit = room->IsInThisRoom(cockpitRoomTag);
    if (!isCockpit && !room->IsInThisRoom(airplaneRoomTag)) continue;
    auto& clip = isCockpit ? inAir ? cockpitInAirAmbient : cockpitOnGroundAmbient
                 : inAir   ? airplaneInAirAmbient
                           : airplaneOnGroundAmbient;
    auto& music = room->backgroundAudioInterpolation.soundData;
    if (!clip || music.empty()) continue;
    music[0].clip = clip;
    room->UpdateBackgroundMusic(0.5f);
  }
}

}
