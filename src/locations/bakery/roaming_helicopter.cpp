/*
 * Flies a helicopter to and fro by itself, or lets a remote steer it; a tap changes between the
 * two. _roaming says who is in charge, _start which end comes next, and going where the remote
 * sends it. Both ways of flying move the same object with a tween that calls a method by name at
 * its end, which begins the next leg. So whoever takes over must first stop the tween of the
 * other. Leaving the room ends the roaming, and coming back starts it again.
 */
#include "locations/bakery/roaming_helicopter.h"

#include "core/reports/logging.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "core/sound/audio_controller.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/time/tween.h"
#include "extensions/toys/helicopter.h"

namespace Tillory::Custom::Bakery {

static bool IsInHelicoptersRoom() {
  auto* room = TYCameraManager::Instance()->CurrentRoom();
  return room && room->RoomName == "Playground";
}

void TYCRoamingHelicopter::OnStarted() {
  Face(false, {});
  transform.SetLocalPosition({roamFrom, 0});
  // After the two lines above, so that its rest is level and at roamFrom.
  RestsHere(transform);
  Show(0);
  // Connect notes the remote's home, without which HideRemote could not put it away.
  if (auto controls = Remote()) controls->Connect();
  HideRemote();
  _audio.SetVolume(0.8f);
  if (auto controller = _audio.Controller()) controller->SetMaxDistance(10);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCRoamingHelicopter::Camera_OnRoomChanged);
  // No change is reported for the room that is already shown, so it is checked once by hand.
  Camera_OnRoomChanged();
}

void TYCRoamingHelicopter::Camera_OnRoomChanged() {
  if (!_roaming) {
    if (!IsInHelicoptersRoom()) HideRemote();
  } else if (!IsInHelicoptersRoom()) {
    StopRoaming();
    // Back at the beginning, so that the next visit does not find it halfway.
    transform.SetLocalPosition({roamFrom, 0});
  } else if (!_engineStarted) {
    CheckIfShouldRoam();
  }
}

// ---- By itself

void TYCRoamingHelicopter::CheckIfShouldRoam() {
  if (!randomStartInterval) return StartRoaming();
  // It waits at the end of its way with the engine off, for a time between 15 and 30 seconds. An
  // earlier booking is dropped first, so that only one start is pending.
  StopEngine();
  CancelCalls("StartRoaming");
  CallLater("StartRoaming", static_cast<float>(Random::Range(15, 30)));
}

void TYCRoamingHelicopter::StartRoaming() {
  CancelCalls("StartRoaming");
  StartEngine();
  // While _start is true it heads for roamTo, unflipped; otherwise back to roamFrom, flipped.
  Vector2 target = _start ? roamTo : roamFrom;
  Face(!_start, rotation);
  Tween::MoveTo(object, {.value = Vector3{target, 0},
                         .time = time,
                         .easetype = Ease::linear,
                         .islocal = true,
                         .oncomplete = "SwitchRoamingDirection"});
}

void TYCRoamingHelicopter::SwitchRoamingDirection() {
  _start = !_start;
  // It turns round and levels out at once, before the wait that may follow.
  Face(!_start, {});
  CheckIfShouldRoam();
}

void TYCRoamingHelicopter::StopRoaming() {
  // It may be waiting instead of flying, and would otherwise take off later. _roaming is left to
  // the caller: a change of room keeps it, a tap clears it.
  CancelCalls("StartRoaming");
  StopEngine();
  Tween::Stop(object);
  transform.SetLocalEulerAngles({});
}

// ---- Its looks

void TYCRoamingHelicopter::Face(bool right, const Vector3& tilt) {
  // The tilt is mirrored with the picture: 10 degrees about z become -10 when it faces right.
  transform.SetLocalEulerAngles({tilt.x, tilt.y, right ? -tilt.z : tilt.z});
  for (auto& picture : GetComponentsBelow<SpriteRenderer>(true)) picture->flipX = right;
}

void TYCRoamingHelicopter::StartEngine() {
  // Go calls this for each leg; a second start would flip the frames twice as often.
  if (std::exchange(_engineStarted, true)) return;
  CallRepeatedly("SwitchStates", 0.1f, 0.1f);
  _audio.Play();
}

void TYCRoamingHelicopter::StopEngine() {
  _engineStarted = false;
  CancelCalls("SwitchStates");
  _audio.Stop();
}

// With three frames 0, 1, 2 is followed by 0, one every tenth of a second. Without frames it stays
// at 0.
void TYCRoamingHelicopter::SwitchStates() { Show(_currentState + 1 < states.size() ? _currentState + 1 : 0); }

void TYCRoamingHelicopter::Show(size_t frame) {
  _currentState = frame;
  for (size_t i = 0; i < states.size(); ++i) {
    if (states[i]) states[i]->SetActive(i == frame);
  }
}

// ---- On the remote

void TYCRoamingHelicopter::OnPointerDown(Sender, Vector2) {
  OnPointerTap(*this);
  if (_roaming) {
    StopRoaming();
    _roaming = false;
    // StopRoaming has just turned the engine off, but under the remote it hovers with it running.
    StartEngine();
    if (auto controls = Remote()) controls->Toggle(true);
  } else {
    // Before _roaming is set: StopMoving, which this calls, does nothing while it roams, and the
    // last steered tween would go on.
    HideRemote();
    _roaming = true;
    StartRoaming();
  }
}

Ref<TYCRoamingHelicopterRemote> TYCRoamingHelicopter::Remote() const {
  return remote.GetTarget<TYCRoamingHelicopterRemote>();
}

void TYCRoamingHelicopter::HideRemote() {
  StopMoving();
  if (auto controls = Remote()) controls->Toggle(false);
}

void TYCRoamingHelicopter::Go(Vector2 direction) {
  StartEngine();
  going = direction;
  if (going.x == 0)
    transform.SetLocalEulerAngles({});
  else
    Face(going.x > 0, rotation);
  // Each leg takes 3 seconds and then calls its own direction again, so it flies on while the
  // button is held. With a moveBy of 2, from x = 4 to the right, it aims for 6 and then for 8.
  Tween::MoveTo(object, {.value = transform.LocalPosition() + Vector3{direction * moveBy, 0},
                         .time = 3,
                         .easetype = Ease::linear,
                         .islocal = true,
                         .oncomplete = going.x < 0   ? "GoLeft"
                                       : going.x > 0 ? "GoRight"
                                       : going.y > 0 ? "GoUp"
                                                     : "GoDown"});
}

void TYCRoamingHelicopter::StopMoving() {
  // While it roams the tween is not the remote's to stop, and without a direction there is none.
  if (_roaming || going == Vector2()) return;
  going = {};
  transform.SetLocalEulerAngles({});
  Tween::Stop(object);
}

void TYCRoamingHelicopter::OnFrame() {
  auto controls = Remote();
  if (_roaming || !controls || !controls->IsShown()) return;
  Vector2 place = LocalPosition();
  // A limit counts only in the direction of flight: stopped at the right one, it can still go
  // left.
  bool isAtLimit = (going.x < 0 && place.x <= roomLeftLimit) || (going.x > 0 && place.x >= roomRightLimit) ||
                   (going.y > 0 && place.y >= roomUpLimit) || (going.y < 0 && place.y <= roomDownLimit);
  if (isAtLimit) return StopMoving();
  TYCameraManager::Instance()->SetCameraXPosition(WorldPositionX());
}

void TYCRoamingHelicopterRemote::Connect() {
  // Noted before anything can return, since Toggle needs it even for a remote without a
  // helicopter.
  home = transform.Parent();
  // No reference at all is accepted quietly; one that leads to no helicopter is logged.
  if (!rHelicopter.ID()) return;
  auto helicopter = rHelicopter.GetTarget<TYCRoamingHelicopter>();
  if (!helicopter) {
    return TYCDebugLogDisplayer::OwnPrinterError("[TYCRoamingHelicopterRemote] Missing helicopter refference!");
  }
  left->OnPointerDown.Add(*helicopter, &TYCRoamingHelicopter::GoLeft);
  right->OnPointerDown.Add(*helicopter, &TYCRoamingHelicopter::GoRight);
  up->OnPointerDown.Add(*helicopter, &TYCRoamingHelicopter::GoUp);
  down->OnPointerDown.Add(*helicopter, &TYCRoamingHelicopter::GoDown);
  // Letting go of any of the four stops it, whichever way it was going.
  for (auto& button : {left, right, up, down}) button->OnPointerUp.Add(*helicopter, &TYCRoamingHelicopter::StopMoving);
}

// It goes home, since what lies below the camera is in no save.
void TYCRoamingHelicopterRemote::Toggle(bool enable) {
  // Before Connect has run home is null, and hiding does nothing.
  if (enable)
    Extensions::BringUpRemote(*this);
  else if (home)
    Extensions::PutRemoteAway(*this, *home);
}

}
