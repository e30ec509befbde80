/*
 * A tap swings the head down, and a delayed call brings it up again. Touch is locked as the head
 * starts down and is freed by TweenStopped, after the upward turn. The whisk hangs on the head or
 * on the bowl, and isCupInside tells which; Turn, the sounds and the time spent down depend on it.
 */
#include "locations/farm/mixer.h"

#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"

namespace Tillory::Custom::FarmHouse {

constexpr float turnSeconds = 1;

// However the game was left, the head is up, and all is free.
void TYCFarmHouseMixer::OnStarted() {
  isUp = true;
  isCupInside = false;
  top->transform.SetLocalAngle(90);
  HandleRemovedObject();
  socket = GetComponentBelow<TYSocket>(true);
  if (Needs(socket, "its socket")) {
    socket->OnReceivedObject.Add(*this, &TYCFarmHouseMixer::HandleReceivedObject);
    socket->OnRemovedObject.Add(*this, &TYCFarmHouseMixer::HandleRemovedObject);
  }
}

void TYCFarmHouseMixer::OnPointerDown(Sender, Vector2) { isUp ? MoveDown() : MoveUp(); }

// The bowl stays where it is meanwhile, and taps pass.
void TYCFarmHouseMixer::Lock(bool isLocked) {
  if (socket) SetWithinReach(socket->object, !isLocked);
  SwitchOnOrOff(GetComponent<Collider>(), !isLocked);
}

// Set isUp before calling: it picks the easing and decides whether the end of the turn unlocks.
void TYCFarmHouseMixer::Turn(float degrees) {
  TweenSettings turn{.z = degrees, .time = turnSeconds, .easetype = isUp ? Ease::easeOutBack : Ease::easeInBack};
  turn.islocal = true;
  // In a bowl the whisk is no child of the head, so it needs a turn of its own. It starts before
  // oncomplete is set, so that the head alone reports the end.
  if (isCupInside) Tween::RotateTo(mixerhand->object, turn);
  if (isUp) turn.oncomplete = "TweenStopped", turn.oncompletetarget = object.Handle<SceneObject>();
  Tween::RotateTo(*top, turn);
}

void TYCFarmHouseMixer::MoveDown() {
  Lock(true);
  if (isCupInside) {
    PlaySound(onSound, {.delay = 0.9f, .is3D = true, .target = transform});
    ac.Play(1.3f);
  }
  // Counted from the start of the one-second turn: the head rests below for 2.3 seconds with a
  // bowl, and 0.1 without.
  CallLater("MoveUp", isCupInside ? 3.3f : 1.1f);
  isUp = false;
  Turn(0);
}

void TYCFarmHouseMixer::MoveUp() {
  Lock(true);
  PlaySound(offSound, {.is3D = true, .target = transform});
  isUp = true;
  Turn(90);
}

void TYCFarmHouseMixer::TweenStopped() { Lock(false); }

// ---- The whisk

void TYCFarmHouseMixer::HandleReceivedObject(TYSocket&, TYDraggableObject& cup) {
  StartRoutine(WaitForItemToSpawn(cup));
}

// One that is still growing gets it later.
Routine TYCFarmHouseMixer::WaitForItemToSpawn(Ref<TYDraggableObject> cup) {
  co_await EndOfFrame();
  // Asked again after each wait, since the bowl may be taken away or destroyed meanwhile.
  auto isThere = [&] { return cup && cup->HoldingSocket() == socket && cup->Sprites(); };
  while (isThere() && !(cup->Sprites()->Active() && cup->Sprites()->Scale() == Vector2{1, 1})) co_await NextFrame();
  if (isThere()) MoveMixer(*cup);
}

void TYCFarmHouseMixer::MoveMixer(TYDraggableObject& cup) {
  isCupInside = true;
  mixerhand->SetParent(cup.Sprites()->transform);
  mixerhand->SetLocalPosition({mixerHandInCup, 0});
  // The bowl does not turn with the head, so the whisk takes the head's angle itself. On the head
  // 0 is enough.
  mixerhand->SetLocalAngle(isUp ? 90 : 0);
}

void TYCFarmHouseMixer::HandleRemovedObject() {
  isCupInside = false;
  mixerhand->SetParent(top->transform);
  mixerhand->SetLocalPosition({mixerHandOnMixer, 0});
  mixerhand->SetLocalAngle(0);
}

}
