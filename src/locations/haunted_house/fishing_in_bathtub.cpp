/*
 * Lets whoever sits in the tub catch a fish with the rod in the right hand. SitDown listens to
 * that hand, TakeRod listens for taps on a fitting rod, and Cast checks the conditions and starts
 * Fishing. That routine lowers the line, has the spawner make a fish, which HandleFishSpawned puts
 * on the hook, and reels it in. A finished catch and a broken one both end in EndCatch, which
 * draws in the line and switches the locked colliders on again.
 */
#include "locations/haunted_house/fishing_in_bathtub.h"

#include "core/listen_once.h"
#include "core/motions.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "extensions/characters/character_controller.h"
#include "save/travel/share_item.h"

namespace Tillory::Custom {

constexpr float fishingWatersBegin = 194.6f;  // x in the world
constexpr float reelingSeconds = 0.5f;

void TYCHauntedHouseFishingInBathtub::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket && fishSpawner && water, "its socket, fishSpawner or water")) return;
  HearComingAndGoing(*socket, *this, &TYCHauntedHouseFishingInBathtub::SitDown,
                     &TYCHauntedHouseFishingInBathtub::GetUp);
}

// ---- Who fishes, and with what

void TYCHauntedHouseFishingInBathtub::SitDown(Sender, TYDraggableObject& toy) {
  // Comes before charInTub changes, or the handlers would stay on the hand of whoever sat there
  // before.
  GetUp();
  charInTub = toy.GetComponent<Extensions::TYECharacterController>();
  auto hand = charInTub ? charInTub->socketData.rightHand : nullptr;
  if (!hand) return;
  // A rod that is already in the hand won't arrive there again, so it is taken here.
  if (auto held = hand->FirstToy()) TakeRod(*this, *held);
  HearComingAndGoing(*hand, *this, &TYCHauntedHouseFishingInBathtub::TakeRod,
                     &TYCHauntedHouseFishingInBathtub::HandleHandRemoval);
}

void TYCHauntedHouseFishingInBathtub::GetUp() {
  ForgetRod();
  auto hand = charInTub ? charInTub->socketData.rightHand : nullptr;
  if (!hand) return;
  hand->OnReceivedObject.Remove(*this, &TYCHauntedHouseFishingInBathtub::TakeRod);
  hand->OnRemovedObject.Remove(*this, &TYCHauntedHouseFishingInBathtub::HandleHandRemoval);
}

void TYCHauntedHouseFishingInBathtub::TakeRod(Sender, TYDraggableObject& toy) {
  auto share = toy.GetComponent<TYShareItem>();
  if (toy.object.name != "fishing_rod_0" || !share || !share->IsFromThisGame()) return;
  fishingRod = toy;
  ListenOnce(toy.OnTapped, *this, &TYCHauntedHouseFishingInBathtub::Cast);
}

// A hand has room for two things.
void TYCHauntedHouseFishingInBathtub::HandleHandRemoval(Sender, TYDraggableObject& toy) {
  if (fishingRod == toy) ForgetRod();
}

void TYCHauntedHouseFishingInBathtub::ForgetRod() {
  EndCatch();
  if (auto rod = std::exchange(fishingRod, nullptr))
    rod->OnTapped.Remove(*this, &TYCHauntedHouseFishingInBathtub::Cast);
}

// ---- A catch

void TYCHauntedHouseFishingInBathtub::Cast() {
  if (fishing.IsRunning() || !fishingRod || !charInTub || !water || !fishSpawner) return;
  Transform& rod = fishingRod->transform;
  if (!Needs(rod.ChildCount() > 0 && rod.Child(0).ChildCount() > 2, "a rod with line and hook")) return;
  line = rod.Child(0).Child(1);
  hook = rod.Child(0).Child(2);
  bool hasWater = water->object.IsActive() && water->color.a > 0.5f;
  bool hasFish = fishSpawner->poolTransform && fishSpawner->poolTransform->ChildCount() > 0;
  bool isHookFree = !hook->GetComponentBelow<TYDraggableObject>();
  if (hasWater && hasFish && isHookFree && fishingRod->WorldPosition().x > fishingWatersBegin)
    fishing = StartRoutine(Fishing());
}

Routine TYCHauntedHouseFishingInBathtub::Fishing() {
  for (auto& toy : {charInTub->GetComponent<TYDraggableObject>(), fishingRod}) {
    auto grip = toy && toy->Physics() ? toy->Physics()->DraggableCollider() : nullptr;
    if (!grip) continue;
    // Neither the character nor the rod can be gripped while the line is out. Those switched off
    // are noted for ReenableColliders.
    grip->SetEnabled(false);
    locked.push_back(grip);
  }
  float width = line->LocalScale().x;
  co_await ScaleTo(line, {width, 1}, reelingSeconds);
  // Makes up a full second together with the lowering: 0.5 and 0.5.
  co_await Seconds(1 - reelingSeconds);

  // The line comes up empty if the last fish has gone meanwhile, or something was hung on the hook.
  if (fishSpawner && hook && hook->object.IsActive() && !hook->GetComponentBelow<TYDraggableObject>()) {
    // Only for this moment: the tub's other seats fish from the same spawner.
    fishSpawner->OnDraggableSpawned.Add(*this, &TYCHauntedHouseFishingInBathtub::HandleFishSpawned);
    // HandleFishSpawned has to run within this call, as it is taken off right after. If it
    // doesn't, fish stays null and the line comes up empty.
    fishSpawner->GenerateNewItem();
    fishSpawner->OnDraggableSpawned.Remove(*this, &TYCHauntedHouseFishingInBathtub::HandleFishSpawned);
  }
  Vector3 bite = fish ? fish->transform.LocalPosition() : Vector3();
  co_await Over(line, reelingSeconds, [&](float share) {
    // At a share of 0.25 the line keeps 0.75 of its length, and the fish has come a quarter of the
    // way from bite to placeOnHook.
    line->SetLocalScale({width, 1 - share, 1});
    if (fish && fish->transform.Parent() == hook) fish->transform.SetLocalPosition(Lerp(bite, placeOnHook, share));
  });
  // Cleared first, or EndCatch would stop the very routine that is calling it.
  fishing = {};
  EndCatch();
}

// Puts the catch on the hook first, to learn its place there, and then back into the water, so
// that Fishing can draw it up. If no socket takes it, it simply becomes a child of the hook.
void TYCHauntedHouseFishingInBathtub::HandleFishSpawned(Sender, TYDraggableObject& caught) {
  Vector2 inWater = caught.WorldPosition();
  auto socket = hook->GetComponent<TYSocket>();
  auto* tag = socket ? caught.ContainsSocketTag(socket->socketTag) : nullptr;
  if (!tag || !socket->Receive(caught, {.tagData = tag, .disableAnimation = true})) {
    caught.transform.SetParent(hook);
    caught.transform.SetLocalPosition({});
  }
  fish = caught;
  placeOnHook = caught.transform.LocalPosition();
  caught.SetWorldPosition(inWater);
  // The height is still that of the water, while the depth is already that of the hook.
  caught.transform.SetLocalPosition({0.35f, caught.transform.LocalPosition().y, placeOnHook.z});
}

void TYCHauntedHouseFishingInBathtub::EndCatch() {
  StopRoutine(std::exchange(fishing, {}));
  // A fish that is still on its way jumps to its place, but one that has left the hook stays where
  // it is.
  if (fish && fish->transform.Parent() == hook) fish->transform.SetLocalPosition(placeOnHook);
  if (line) line->SetLocalScale({line->LocalScale().x, 0, 1});
  fish = nullptr;
  line = hook = nullptr;
  ReenableColliders();
}

void TYCHauntedHouseFishingInBathtub::ReenableColliders() {
  for (auto& grip : std::exchange(locked, {})) {
    if (grip) grip->SetEnabled(true);
  }
}

}
