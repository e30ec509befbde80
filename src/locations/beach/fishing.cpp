/*
 * Runs a fishing loop for whoever sits down: the hook sinks, waits, gets a catch from the spawner
 * and comes up, and taking that catch off starts the next cast. StartFishing is the way in, tried
 * when someone sits down, takes something in hand or is seen, and it goes on only if they are
 * visible and a rod is found. ResetFishingRod is the way out, for leaving, losing the rod, going
 * out of sight and saving. The two seats at the end supply distances, times and sounds, and what
 * happens around the hook.
 */
#include "locations/beach/fishing.h"

#include "core/pool/click_spawner.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/effects/line_renderer.h"
#include "extensions/behaviours/pictures/visibility.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

constexpr float restingRodAngle = -60, hangingAngle = -90;

void FishingSeat::OnStarted() {
  auto seat = GetComponentBelow<TYSocket>(true);
  if (!Needs(seat, "a seat below it") || !Needs(GetComponent<TYClickSpawner>(), "its spawner")) return;
  HearComingAndGoing(*seat, *this, &FishingSeat::HandleOnCharacterReceived, &FishingSeat::HandleOnCharacterRemoved);
}

// ---- Who fishes, and with what

void FishingSeat::HandleOnCharacterReceived(Sender, TYDraggableObject& toy) {
  HandleOnCharacterRemoved();
  character = toy.GetComponent<Extensions::TYECharacterController>();
  if (!character) return;
  if (auto hand = character->socketData.rightHand)
    HearComingAndGoing(*hand, *this, &FishingSeat::StartFishing, &FishingSeat::HandleHandRemoved);
  character->OnBecameInvisible.Add(*this, &FishingSeat::CharacterBecameInvisible);
  if (auto marker = character->Visibility()) marker->onVisibility.Add(*this, &FishingSeat::CharacterSeen);
  // The rod may have been in hand before they sat down, which the hand's events wouldn't tell.
  StartFishing();
}

void FishingSeat::HandleOnCharacterRemoved() {
  // This comes while character is still set, as the marker's width is worked out from it.
  ResetFishingRod();
  auto angler = std::exchange(character, nullptr);
  if (!angler) return;
  if (auto hand = angler->socketData.rightHand) {
    hand->OnReceivedObject.Remove(*this, &FishingSeat::StartFishing);
    hand->OnRemovedObject.Remove(*this, &FishingSeat::HandleHandRemoved);
  }
  angler->OnBecameInvisible.Remove(*this, &FishingSeat::CharacterBecameInvisible);
  if (auto marker = angler->Visibility()) marker->onVisibility.Remove(*this, &FishingSeat::CharacterSeen);
}

// A hand has room for two things.
void FishingSeat::HandleHandRemoved(Sender, TYDraggableObject& toy) {
  if (fishingRod == toy) ResetFishingRod();
}

void FishingSeat::CharacterSeen(bool isVisible) {
  if (isVisible && std::exchange(beginsWhenSeen, false)) StartFishing();
}

void FishingSeat::CharacterBecameInvisible() {
  if (auto caught = fishSocket ? fishSocket->FirstToy() : nullptr) {
    fishSocket->Discard(caught);
    caught->DestroyMe();
  }
  ResetFishingRod();
  beginsWhenSeen = true;
}

Ref<TYDraggableObject> FishingSeat::GetFishingRod() const {
  auto hand = character->socketData.rightHand;
  if (!hand) return nullptr;
  for (auto& toy : hand->Toys()) {
    auto line = toy->GetComponentBelow<LineRenderer>(true);
    if (line && line->GetComponentBelow<TYSocket>(true) && toy->object.name.find("fishing_rod") != std::string::npos)
      return toy;
  }
  return nullptr;
}

// ---- The line goes out and comes in

void FishingSeat::StartFishing() {
  // A second thing in the hand ends here, since the rod is already out.
  if (fishingRod || !character || character->IsInMenu()) return;
  auto marker = character->Visibility();
  // Out of sight nothing starts; the flag lets CharacterSeen try again.
  beginsWhenSeen = !marker || !marker->IsObjectVisible();
  if (beginsWhenSeen) return;
  fishingRod = GetFishingRod();
  if (!fishingRod) return;
  fishingRod->SetLocalRotation(0);
  fishingLine = fishingRod->GetComponentBelow<LineRenderer>(true);
  fishSocket = fishingLine->GetComponentBelow<TYSocket>(true);
  fishingLine->object.SetActive(true);
  HearComingAndGoing(*fishSocket, *this, &FishingSeat::HandleOnReceivedFishSocket,
                     &FishingSeat::HandleOnRemoveFishSocket);
  RecalculateVisibilityWidth();
  GoFishing();
}

void FishingSeat::GoFishing() {
  // Two casts at once would both move the hook.
  StopRoutine(std::exchange(fishing, {}));
  fishing = StartRoutine(Fishing());
}

Routine FishingSeat::Fishing() {
  Haul haul = NextHaul(fishSocket->LocalPositionY());
  PlaySound(haul.cast);
  LineGoesOut(fishSocket->transform);
  if (!co_await MoveHook(haul.lowest, haul.seconds)) co_return;
  co_await Seconds(haul.waitSeconds);
  // The hook may be gone after the wait.
  if (!fishSocket) co_return;
  CatchFish();
  RecalculateVisibilityWidth();
  PlaySound(haul.reel);
  co_await MoveHook(haul.highest, haul.seconds);
}

Motion FishingSeat::MoveHook(float height, float seconds) {
  float start = fishSocket->LocalPositionY();
  return Over(fishSocket, seconds, [this, start, height](float share) {
    fishSocket->SetLocalPositionY(Lerp(start, height, share));
    // The line ends 0.1 above the hook: at -3.1 that is -3.
    fishingLine->SetPosition(1, {0, fishSocket->LocalPositionY() + 0.1f, 0});
  });
}

void FishingSeat::CatchFish() {
  auto spawner = GetComponent<TYClickSpawner>();
  spawner->spawnTarget = fishSocket->transform;
  spawner->GenerateNewItem();
  // The hook was lent as the target for one item; what the spawner makes next belongs at its own
  // place again.
  spawner->spawnTarget = spawner->transform;
}

// It hangs by what is its left side when it lies on the ground.
void FishingSeat::HandleOnReceivedFishSocket(Sender, TYDraggableObject& caught) {
  caught.RotateAround(caught.WorldPosition(), hangingAngle);
  // Measured after the turn, so this is its length: one 2 long moves down by 1.
  float height = TYUtilities::CalculateBoundsFromRenderers(caught).height;
  caught.transform.SetLocalPosition({caught.LocalPositionX(), caught.LocalPositionY() - height / 2, 0});
}

void FishingSeat::HandleOnRemoveFishSocket(Sender, TYDraggableObject& caught) {
  LeavesHook(caught);
  // The hook is free, so the next cast begins from where it hangs.
  GoFishing();
}

void FishingSeat::ResetFishingRod() {
  if (fishingRod && fishSocket) {
    // Only a rod that is in a socket is turned back to its slant; 0 was for fishing.
    if (fishingRod->HoldingSocket()) fishingRod->SetLocalRotation(restingRodAngle);
    fishSocket->DiscardAll();
    fishSocket->OnReceivedObject.Remove(*this, &FishingSeat::HandleOnReceivedFishSocket);
    fishSocket->OnRemovedObject.Remove(*this, &FishingSeat::HandleOnRemoveFishSocket);
    fishSocket->SetLocalPositionY(hookAtRest);
    fishingLine->SetPosition(1, {0, hookAtRest + 0.1f, 0});
    fishingLine->object.SetActive(false);
    LineIsIn();
  }
  // After the hook was emptied, since its listener may have begun another cast by then.
  StopRoutine(std::exchange(fishing, {}));
  // Measured without the line, which is off by now.
  if (std::exchange(fishingRod, nullptr)) RecalculateVisibilityWidth();
  fishingLine = nullptr;
  fishSocket = nullptr;
}

// They count as seen while any part of them is, their rod and their catch included.
void FishingSeat::RecalculateVisibilityWidth() {
  auto marker = character ? character->Visibility() : nullptr;
  // A marker elsewhere than below the character keeps its width and place.
  if (!marker || !marker->transform.IsBelow(character->transform)) return;
  auto bounds =
      TYUtilities::CalculateBoundsFromRenderers(*character, character->DraggableObject()->Physics()->customBounds);
  if (!IsFinite(bounds.Center())) return;
  marker->width = bounds.width;
  marker->transform.SetPosition({bounds.Center(), WorldPositionZ()});
}

// ---- Both seats

FishingSeat::Haul TYCBeachFishermanManager::NextHaul(float) const {
  float lowest = hookAtRest - depth;
  // With the defaults the hook waits at -3.1 and the catch hangs at -2.1, the same for each cast.
  return {lowest, lowest + 1, time, waitTime, goSound, reelSound};
}

}

namespace Tillory::Custom::Beach {

constexpr float reeledInHeight = -1;
constexpr Vector2 leap{-5, 5};

FishingSeat::Haul TYCBeachFishingSpot::NextHaul(float hookHeight) const {
  // By default the first cast goes from -0.3 to -5.3, and one after a catch from -1 to -6, as the
  // depth counts from where the hook hangs.
  return {hookHeight - depth, reeledInHeight, actionTime, waitTime, initiateSound, reelSound};
}

void TYCBeachFishingSpot::LineGoesOut(const Transform& hook) {
  if (auto ring = wave.Target()) {
    Vector3 place = ring->transform.Position();
    // Just the sideways place follows the hook; the other two are the ring's own.
    ring->transform.SetPosition({hook.Position().x, place.y, place.z});
    ring->SetActive(true);
  }
  OnFishingStart();
}

void TYCBeachFishingSpot::LineIsIn() {
  if (auto ring = wave.Target()) ring->SetActive(false);
}

void TYCBeachFishingSpot::LeavesHook(TYDraggableObject& caught) {
  if (caught.object.tag == "fish") StartRoutine(AnimateFishJump(caught));
}

// It can be taken again when it lies still, if that isn't in the sea.
Routine TYCBeachFishingSpot::AnimateFishJump(Ref<TYDraggableObject> fish) {
  co_await EndOfFrame();
  if (!fish || !fish->Active()) co_return;
  // One that is being moved is dropped here; if a socket holds it after that, it stays there and
  // doesn't leap.
  if (fish->IsMoving()) {
    fish->IgnoreSamePositionCheck();
    TYCameraManager::Instance()->DropDraggable(*fish);
  }
  if (fish->HoldingSocket()) co_return;
  auto grip = fish->Physics()->DraggableCollider();
  fish->BeginDrop();
  fish->Physics()->AddForce(leap, ForceMode::Impulse);
  if (!grip) co_return;
  SwitchOff(*grip);
  while (fish && fish->IsFalling()) co_await NextFrame();
  // It may have been destroyed in the fall, and its collider with it.
  if (grip) SwitchOn(*grip);
}

}
