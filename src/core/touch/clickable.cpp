/*
 * Turns the raw finger calls into press, hold, drag and release events with their sounds. Outside
 * background mode a press is raised at once. In background mode PointerDown only notes place and
 * time, and PointerHold decides after the delay whether the finger is the object's or the
 * camera's. That decision is kept in delta for all fingers on the object until the last one lifts.
 * The count of presses makes sure that a release is told only after a press.
 */
#include "core/touch/clickable.h"

#include "core/rooms/camera_manager.h"
#include "core/sound/sound_manager.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

namespace Tillory::Core {

// A finger that had gone further by the end of the delay, or not moved at all, is the camera's.
static constexpr float longestMove = 0.01f;

// One that presses counts already, one that lifts no more.
static bool HasFingers(const Object& clickable, int count) {
  if (!TYCameraManager::Instance()) return false;
  auto held = TYCameraManager::Instance()->GetCurrentObjects();
  return std::ranges::count_if(held, [&](auto& object) { return object == clickable; }) >= count;
}

void TYClickableObject::PointerDown(Vector2 position) {
  if (!HasFingers(*this, 2)) {  // whatever it was switched off in the middle of is over
    delta = {};
    presses = 0;
  }
  // A delta that isn't zero means that the delay has already been decided for an earlier finger,
  // so a further one presses without waiting.
  if (!actAsBackground || delta != Vector2()) return Press(position);
  startPos = position;
  lastTime = Clock::Now() + delay;
}

void TYClickableObject::Press(Vector2 position) {
  ++presses;
  pointerPosition = position;
  PlayOnce(pointerDownSound, pointerDownSoundvolume, pDownID);
  auto hold = PointerHoldController();
  if (hold && !hold->IsPlaying()) {
    hold->SetVolume(1);
    hold->Play();
  }
  SimulatePointerDown(position);
}

bool TYClickableObject::PointerHold(Vector2 position, int) {
  if (actAsBackground) {
    if (Clock::Now() < lastTime) return true;
    if (delta == Vector2()) delta = startPos - position;
    // A finger that rests gets a delta of length 0.014, just above the limit of 0.01, and so goes
    // to the camera. This also keeps delta from being zero, which would mean undecided. A move of
    // 0.005 passes and presses.
    if (delta == Vector2()) delta = {longestMove, longestMove};
    if (delta.Length() > longestMove) return false;
    // The press takes this frame; hold events begin with the next one.
    if (!presses) return Press(position), true;
  }
  if (auto hold = PointerHoldController()) {
    float distance = Distance(pointerPosition, position);
    // Louder the faster it rubs: 0.05 since the last frame gives half the volume, 0.1 or more the
    // full one, and 0.001 or less silence.
    hold->SetVolume(distance <= 0.001f ? 0 : pointerHoldSoundvolume * Clamp01(10 * distance));
  }
  pointerPosition = position;
  OnPointerHold(*this, position);
  return true;
}

void TYClickableObject::PointerDrag(Vector2 position, Vector2 moved) {
  if (actAsBackground && (Clock::Now() < lastTime || moved.Length() > longestMove)) return;
  Tell(OnPointerDrag, "OnPointerDrag", position);
}

void TYClickableObject::PointerUp(Vector2 position) {
  bool isLast = !HasFingers(*this, 1);
  if (actAsBackground) {
    bool isCameras = delta.Length() > longestMove;
    // Cleared only with the last finger, since the others still depend on the decision. The line
    // above has to read it first.
    if (isLast) delta = {};
    // Another finger may have pressed meanwhile: whoever heard that must hear the end of it too.
    if (isCameras && !(isLast && presses)) return;
    // Lifted before the delay was over: the held-back press is raised now, where the finger came
    // down, so that listeners get a down before the up.
    if (!presses) Press(startPos);
  }
  // The last finger ends all presses, even if some releases never came, so the count can't carry
  // over to the next touch.
  presses = isLast ? 0 : std::max(presses - 1, 0);
  pointerPosition = position;
  PlayOnce(pointerUpSound, pointerUpSoundvolume, pUpID);
  pointerHoldController.Stop();
  SimulatePointerUp(position);
}

void TYClickableObject::Tell(const DelegatePosition& event, std::string_view name, Vector2 position) {
  event(*this, position);
  if (auto machine = GetComponent<StateMachine>()) machine->Send(name);
}

void TYClickableObject::PlayOnce(const Ref<AudioClip>& clip, float volume, int32_t& playID) {
  auto sounds = TYSoundManager::Instance();
  // The ID is that of the last playing, so quick taps don't stack the same sound on itself.
  if (!clip || !sounds || sounds->IsControllerWithIDPlaying(clip, playID)) return;
  auto sound = sounds->Get(clip, {.volume = volume});
  if (!sound) return;
  sound->SetIs3D(true);
  sound->SetRolloff(2);
  sound->SetMaxDistance(25);
  // A door may take the camera to another room at once.
  if (auto camera = TYCameraManager::Instance()) sound->SetParent(camera->CameraTransform());
  // Set after the parent, so that the sound starts at the object and not wherever the camera is.
  sound->SetWorldPosition(WorldPosition());
  sound->Play();
  playID = sound->PlayID();
}

Ref<Collider> TYClickableObject::EventCollider() {
  if (!eventCollider) eventCollider = GetComponent<Collider>();
  return eventCollider;
}
Ref<RigidBody> TYClickableObject::RigidbodyClickable() {
  if (!rigidbodyClickable) rigidbodyClickable = GetComponent<RigidBody>();
  return rigidbodyClickable;
}

}
