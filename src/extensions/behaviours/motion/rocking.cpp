/*
 * Rocks things about an angle through one endless routine, RockToAndFro, which its users start and
 * stop. TYEOnReceiveRotation rocks what sits in a listed socket, or is held if rotateOnHold is
 * set, and starts anew when the character that it follows becomes visible. TYEOnDragRotate rocks a
 * toy that is held over a listed socket, and puts its rotation back when it stops.
 */
#include "extensions/behaviours/motion/rocking.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/mannequin.h"

namespace Tillory::Extensions {

struct RockingSwing {
  float middle, angle, seconds, pause;
  std::function<void()> onBegin = [] {};
};

// Until it is stopped. The first swing begins in the middle, and so is half a one.
static Routine RockToAndFro(TYBehaviour& thing, RockingSwing swing) {
  float from = swing.middle;
  for (float part = 0.5f;; part = part > 0 ? -1 : 1) {
    co_await Seconds(swing.pause);
    swing.onBegin();
    // With a middle of 10, an angle of 20 and 2 seconds, it goes from 10 to 20 in 1 second, then
    // to 0 and back to 20 in 2 seconds each. A mirrored thing swings the other way.
    float to = from + swing.angle * (thing.Scale().x > 0 ? part : -part);
    co_await Over(swing.seconds * std::abs(part),
                  [&](float share) { thing.SetLocalRotation(LerpAngle(from, to, share)); });
    from = to;
  }
}

// ---- In a socket

void TYEOnReceiveRotation::OnStarted() {
  mySoundController.SetVolume(myVolume);
  mySoundController.SetPitch(myPitch);
  auto socket = HoldingSocket();
  if (isRotating || socket) Rest();  // it may have been saved in mid-swing
  if (socket) EnterSocket(*socket);
}

void TYEOnReceiveRotation::OnDisabled() {
  // Remembered for OnEnabled, as Rest clears isRotating.
  wasInterrupted = isRotating;
  if (isRotating) Rest();
}

void TYEOnReceiveRotation::OnEnabled() {
  auto socket = std::exchange(wasInterrupted, false) ? HoldingSocket() : nullptr;
  if (socket) EnterSocket(*socket);
}

void TYEOnReceiveRotation::StartRotate() {
  if (!object.IsActive()) return;
  TYCDebugLogDisplayer::OwnPrinter("I STARTED ROTATING!!!");
  isRotating = true;
  // Leaves a single rocking, and calls off an end that still waits for its delay and would stop
  // the new one.
  StopAllRoutines();
  if (auto effect = Effect()) effect->Play();
  auto sound = [this] { mySoundController.KeepPlaying(); };
  StartRoutine(RockToAndFro(*this, {LocalRotation(), myAngle, myDuration, myStartDelay, sound}));
}

void TYEOnReceiveRotation::StopRotate(float delay) {
  // The effect ends at once; rocking and sound go on until the delay is over.
  if (auto effect = Effect()) effect->Stop();
  if (object.IsActive()) StartRoutine(YEndRotate(delay));
}

Routine TYEOnReceiveRotation::YEndRotate(float delay) {
  co_await Seconds(delay);
  Rest();
}

void TYEOnReceiveRotation::Rest() {
  isRotating = false;
  mySoundController.Stop();
  transform.SetLocalRotation({});
  // Last, since YEndRotate, which may have called this, is itself among the routines stopped.
  StopAllRoutines();
}

void TYEOnReceiveRotation::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) { EnterSocket(socket); }

void TYEOnReceiveRotation::EnterSocket(TYSocket& socket) {
  StopRotate(0);
  if (!IsListed(socket) || socket.GetComponentAbove<TYECharacterMannequin>()) return;
  SetCharacter(GetComponentAbove<TYECharacterController>());
  if (auto sound = mySoundController.Controller()) sound->SetIs3D(true);
  // In the menu it waits: Follow has StartRotate called when the character becomes visible.
  if (!followed || !followed->IsInMenu()) StartRotate();
}

void TYEOnReceiveRotation::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (!IsListed(socket)) return;
  SetCharacter(nullptr);
  StopRotate(myEndDelay);
}

void TYEOnReceiveRotation::OnPointerDown(Sender, Vector2) {
  if (!rotateOnHold) return;
  if (auto sound = mySoundController.Controller()) sound->SetIs3D(false);
  StartRotate();
}

void TYEOnReceiveRotation::OnPointerUp(Sender, Vector2) {
  if (isRotating && !IsListed(HoldingSocket())) StopRotate(myEndDelay);
}

void TYEOnReceiveRotation::OnOverSocketUp(TYDraggableObject&, TYSocket& socket) {
  if (isRotating && !IsListed(socket)) StopRotate(0);
}

Ref<TYSocket> TYEOnReceiveRotation::HoldingSocket() { return Draggable() ? Draggable()->HoldingSocket() : nullptr; }

bool TYEOnReceiveRotation::IsListed(const Ref<TYSocket>& socket) const {
  return socket && std::ranges::count(mySockets, socket->socketTag);
}

Ref<TYEInstantiateParticleSystem> TYEOnReceiveRotation::Effect() const {
  return GetComponentBelow<TYEInstantiateParticleSystem>();
}

// ---- Whose it is

void TYEOnReceiveRotation::SetCharacter(const Ref<TYECharacterController>& holder) {
  // The old character's handlers go first, or its comings and goings would still change whom this
  // follows.
  if (auto doll = character ? character->GetComponent<TYDraggableObject>() : nullptr) {
    doll->OnOverSocketRecieve.Remove(*this, &TYEOnReceiveRotation::Draggable_OnOverSocketRecieve);
    doll->OnRemovedFromSocket.Remove(*this, &TYEOnReceiveRotation::Draggable_OnRemovedFromSocket);
  }
  character = holder;
  Follow(holder);
  if (auto doll = character ? character->GetComponent<TYDraggableObject>() : nullptr) {
    doll->OnOverSocketRecieve.Add(*this, &TYEOnReceiveRotation::Draggable_OnOverSocketRecieve);
    doll->OnRemovedFromSocket.Add(*this, &TYEOnReceiveRotation::Draggable_OnRemovedFromSocket);
    // The doll may sit with another character already, and the event for that has passed.
    if (auto seat = doll->HoldingSocket()) Draggable_OnOverSocketRecieve(*doll, *seat);
  }
}

void TYEOnReceiveRotation::Draggable_OnOverSocketRecieve(Sender, TYSocket& socket) {
  // From here the carrier's visibility counts instead of the doll's own, until the doll is taken
  // out of the socket.
  if (auto carrier = socket.GetComponentAbove<TYECharacterController>()) Follow(carrier);
}

void TYEOnReceiveRotation::Draggable_OnRemovedFromSocket() { Follow(character); }

void TYEOnReceiveRotation::Follow(const Ref<TYECharacterController>& other) {
  if (followed) {
    followed->onManualAddToMenu.Remove(*this, &TYEOnReceiveRotation::HandleCharacterStop);
    followed->OnBecameInvisible.Remove(*this, &TYEOnReceiveRotation::HandleCharacterStop);
    followed->OnBecameVisible.Remove(*this, &TYEOnReceiveRotation::StartRotate);
  }
  followed = other;
  if (followed) {
    followed->onManualAddToMenu.Add(*this, &TYEOnReceiveRotation::HandleCharacterStop);
    followed->OnBecameInvisible.Add(*this, &TYEOnReceiveRotation::HandleCharacterStop);
    followed->OnBecameVisible.Add(*this, &TYEOnReceiveRotation::StartRotate);
  }
}

// ---- Over a socket

void TYEOnDragRotate::OnPointerDown(Sender, Vector2) {
  if (playOnPointerDown) Emit(true);
}

void TYEOnDragRotate::OnPointerDrag(Sender, Vector2) {
  if (!sound || soundController.IsPlaying()) return;
  soundController.Play();
  CancelCalls("InvokeStopSoundController");
  // lengthInPercent is used as seconds: so long after its start the sound is stopped, and the next
  // drag may start it again.
  CallLater("InvokeStopSoundController", lengthInPercent);
}

void TYEOnDragRotate::InvokeStopSoundController() {
  soundController.Stop();
  // From now on OnOverSocketHold no longer pulls the toy to the socket.
  snap = false;
}

void TYEOnDragRotate::OnOverSocketHold(TYDraggableObject& toy, TYSocket& socket) {
  if (!IsListed(socket)) return;
  const TYSocketTag plain, *entry = toy.CurrentSocketTag() ? toy.CurrentSocketTag() : &plain;
  Emit(true);
  // Of the calls during one hold only the first notes the rotation and starts rocking; a later
  // note would catch the toy tilted.
  if (angle != 0 && !std::exchange(isRotating, true)) {
    lastRotation = WorldRotation();
    StartRoutine(RockToAndFro(*this, {entry->rotate, angle * static_cast<float>(direction), duration, startDelay}));
  }
  if (snap) SetWorldPosition(socket.WorldPosition() + entry->offset);
}

void TYEOnDragRotate::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  // After a release over a listed socket, leaving it doesn't end the rocking; the mark lasts until
  // a socket is about to receive the toy or OnPointerUp clears it.
  if (IsListed(socket) && !IsListed(pointerUpSocket)) Stop();
}

void TYEOnDragRotate::OnRemovedFromSocket(TYDraggableObject& toy, TYSocket& socket) { OnOverSocketExit(toy, socket); }
void TYEOnDragRotate::OnOverSocketUp(TYDraggableObject&, TYSocket& socket) { pointerUpSocket = socket; }
void TYEOnDragRotate::OnBeforeSocketReceive(TYDraggableObject&, TYSocket&) { pointerUpSocket = nullptr; }

// Packed away, it sparkles no more.
void TYEOnDragRotate::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  auto liesIn = [&](int depth, std::string_view name) {
    // Climbs so many parents up from the socket: 2 is the parent of its parent. With too few
    // above, the answer is no; a part of the name is enough for a yes.
    Transform* above = &socket.transform;
    while (above && depth-- > 0) above = above->ParentPointer();
    return above && above->object.name.find(name) != std::string::npos;
  };
  if (!iPs || !(liesIn(2, "Paper bag") || liesIn(3, "Suitcase"))) return;
  Emit(false);
  iPs->Stop();
}

void TYEOnDragRotate::OnPointerUp(Sender, Vector2) {
  pointerUpSocket = nullptr;
  auto socket = Draggable() ? Draggable()->HoldingSocket() : nullptr;
  // In a listed socket all goes on, in another one only the sound stops, and in none the rocking
  // ends as well.
  if (IsListed(socket)) return;
  soundController.Stop();
  if (!socket) Stop();
}

void TYEOnDragRotate::Stop() {
  if (iPs && iPs->ParticleSystem()) Emit(false);
  // Without rocking, lastRotation is out of date or was never set, and must not be applied.
  if (!std::exchange(isRotating, false)) return;
  StopAllRoutines();
  SetWorldRotation(lastRotation);
}

void TYEOnDragRotate::Emit(bool isOn) {
  if (!iPs) return;
  auto effect = iPs->ParticleSystem();
  if (!effect) return ComplainOnce("The particle system is null!!");
  effect->emission.enabled = isOn;
  // Called again and again during a hold, this mustn't restart an effect that already emits.
  if (isOn && !effect->IsEmitting()) effect->Play();
}

bool TYEOnDragRotate::IsListed(const Ref<TYSocket>& socket) const {
  return socket && std::ranges::count(sockets, socket->socketTag);
}

}
