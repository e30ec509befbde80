/*
 * Lets bears be dressed by machines on which buttons step through pictures. A bear put into a
 * socket is read for what it wears, and then its pictures and the screen are switched together.
 * The outfit machine keeps a confirmed cloth beside the one being tried, while the costume machine
 * passes over costumes that are locked. The gift behaviour unlocks the matching costume of that
 * second machine, either at start or when the gift is allocated.
 */
#include "locations/mall/bear_machines.h"

#include "core/rewards/gifts.h"
#include "core/rewards/presenting.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

static constexpr int giftCostumeCount = 4;
static constexpr float costumeGiftSeconds = 4;

template <class Machine>
static void HearMachineButton(const RComponent& button, Machine& machine, void (Machine::*method)()) {
  if (auto clickable = button.GetTarget<TYClickableObject>()) clickable->OnPointerDown.Add(machine, method);
}

// Children before first are left as they are: with first 1 and shown 0, child 0 keeps its state
// and the others go off.
static void ShowOnlyChildAt(const Transform& parent, int shown, int first) {
  for (int i = first; i < parent.ChildCount(); ++i) parent.Children()[i]->object.SetActive(i == shown);
}

// ---- Outfits

void TYCMallBearMachine::OnStarted() {
  ShowImage(-1);
  HearComingAndGoing(*socket, *this, &TYCMallBearMachine::HandleReceived, &TYCMallBearMachine::HandleRemoved);
  HearMachineButton(rLeft, *this, &TYCMallBearMachine::StepLeft);
  HearMachineButton(rRight, *this, &TYCMallBearMachine::StepRight);
  HearMachineButton(rOk, *this, &TYCMallBearMachine::Confirm);
}

void TYCMallBearMachine::HandleReceived(TYSocket& sender, TYDraggableObject& bear) {
  SetDummyActive(false);
  auto pictures = bear.GetComponentsBelow<SpriteRenderer>();
  auto worn = std::ranges::find_if(pictures, [&](auto& picture) { return FindSet(picture->sprite) >= 0; });
  currentCloth = worn != pictures.end() ? (*worn)->sprite : originalCloth;
  // A restart confirms nothing.
  if (sender.IsPlayingSoundThisReceive() || !originalCloth) originalCloth = currentCloth;
  if (int found = FindSet(currentCloth); found >= 0) {
    index = found;
    Dress(bear, currentCloth);
  }
  ShowImage(index);
}

void TYCMallBearMachine::Step(int direction) {
  auto bear = socket ? socket->FirstChild() : nullptr;
  if (!bear || !Needs(!set.empty(), "set")) return;
  int count = static_cast<int>(set.size());
  // The clamp brings a stored index that is out of range back into the set, and adding count keeps
  // the sum from going below zero: with 4 outfits, a step left from 0 gives (0 - 1 + 4) % 4 = 3.
  index = (std::clamp(index, 0, count - 1) + direction + count) % count;
  currentCloth = set[index].cloth;
  ShowImage(index);
  Dress(*bear, currentCloth);
  // Without a third button each step confirms itself, so the effects come at every step.
  if (!rOk.IsAssigned()) Confirm();
}

void TYCMallBearMachine::Confirm() {
  if (!socket || !socket->FirstChild()) return;
  originalCloth = currentCloth;
  PlayParticleSystem();
  PlaySound();
}

void TYCMallBearMachine::HandleRemoved(TYSocket&, TYDraggableObject& bear) {
  SetDummyActive(true);
  ShowImage(-1);
  // Takes off what was tried but not confirmed. A null cloth matches no picture, so a bear that
  // came with none then leaves with none, and the exchange lets the next bear bring its own.
  if (rOk.IsAssigned()) Dress(bear, std::exchange(originalCloth, nullptr));
}

void TYCMallBearMachine::PlayParticleSystem() {
  if (ips) ips->Play();
}

void TYCMallBearMachine::SetDummyActive(bool value) {
  if (auto picture = dummy.GetTarget<SpriteRenderer>()) picture->SetEnabled(value);
}

int TYCMallBearMachine::FindSet(const Ref<Sprite>& cloth) const {
  auto found = std::ranges::find(set, cloth, &Set::cloth);
  return cloth && found != set.end() ? static_cast<int>(found - set.begin()) : -1;
}

void TYCMallBearMachine::Dress(TYDraggableObject& bear, const Ref<Sprite>& cloth) {
  for (auto& picture : bear.GetComponentsBelow<SpriteRenderer>(true)) {
    // Pictures that belong to no set, such as the body, are not touched.
    if (FindSet(picture->sprite) >= 0) picture->object.SetActive(picture->sprite == cloth);
  }
}

void TYCMallBearMachine::ShowImage(int shown) {
  for (int i = 0; i < std::ssize(set); ++i) {
    if (auto image = set[i].image.Target()) image->SetActive(i == shown);
  }
}

// ---- Costumes

void TYCMallBearMachineFixed::OnStarted() {
  // With 10 costumes the first 6 open at start and the last 4 stay locked. With 4 or fewer none
  // opens, as the signed size gives no positive bound.
  for (int i = 0; i < std::ssize(costumes) - giftCostumeCount; ++i) costumes[i].Unlock();
  HearComingAndGoing(*socket, *this, &TYCMallBearMachineFixed::HandleDraggableReceived,
                     &TYCMallBearMachineFixed::HandleDraggableRemoved);
  HearMachineButton(rLeftButton, *this, &TYCMallBearMachineFixed::HandleButtonLeft);
  HearMachineButton(rRightButton, *this, &TYCMallBearMachineFixed::HandleButtonRight);
}

void TYCMallBearMachineFixed::HandleDraggableReceived(TYSocket&, TYDraggableObject& bear) {
  costumeIndex = 0;
  auto pictures = bear.Sprites();
  for (int i = 1; pictures && i < pictures->NumOfChilds() && costumeIndex == 0; ++i) {
    if (pictures->transform.Children()[i]->object.IsActiveSelf()) costumeIndex = i;
  }
  ShowScreen(costumeIndex);
}

void TYCMallBearMachineFixed::SwitchCostume(int direction) {
  auto bear = socket ? socket->FirstChild() : nullptr;
  // Without an unlocked costume the loop below would never end; an empty list stops here too,
  // before the division by count.
  if (!bear || std::ranges::none_of(costumes, &Costume::IsUnlocked)) return;
  int count = static_cast<int>(costumes.size());
  // Runs on past locked costumes: with 6 of them and only 0 and 1 unlocked, a step left from 0
  // passes 5, 4, 3 and 2 and stops at 1.
  do {
    costumeIndex = (costumeIndex + direction + count) % count;
  } while (!costumes[costumeIndex].IsUnlocked());
  ShowScreen(costumeIndex);
  if (auto pictures = bear->Sprites()) ShowOnlyChildAt(pictures->transform, costumeIndex, 1);
  if (psInst) {
    psInst->Stop();
    psInst->Play();
  }
  PlaySound(sound);
}

void TYCMallBearMachineFixed::ShowScreen(int shown) {
  if (auto screens = rScreensParent.Target()) ShowOnlyChildAt(screens->transform, shown, 0);
}

// ---- Costumes as gifts

void TYCMallGiftCostume::OnStarted() {
  auto gift = GetComponent<TYGiftItem>();
  if (!gift || gift->IsWon()) {
    // Its room is new, or wasn't saved after it was won.
    UnlockCostume();
    isDestroyed = true;
    Destroy(&object);
  } else {
    gift->onGiftAllocated.Add(*this, &TYCMallGiftCostume::GiftAllocated);
  }
}

void TYCMallGiftCostume::GiftAllocated() {
  // Unlocking comes first, so it holds even if a save cuts the blinking short.
  UnlockCostume();
  SetWorldPosition(parent->Position());
  if (auto gift = GetComponent<TYGiftItem>()) {
    TYCameraManager::Instance()->GoToRoom(room.RoomName, location);
    Celebrate(gift->particleSystemPrefab, {WorldPosition(), 0}, costumeGiftSeconds);
  }
  isDestroyed = true;
  Destroy(&object, vibrate ? costumeGiftSeconds : 0);
  if (!vibrate) return;
  if (vibrateImage && image.IsAssigned()) {
    // As a child of this object the copy is found by Blink and goes when the object does.
    SceneObject& copy = Copy(*image.Target(), &transform);
    copy.transform.SetLocalPosition({vibrateImageLocalPosition, 0});
    copy.SetActive(true);
  }
  StartRoutine(Blink());
}

void TYCMallGiftCostume::UnlockCostume() {
  auto picture = GetComponentBelow<SpriteRenderer>();
  if (!Needs(picture, "SpriteRenderer")) return;
  for (auto& costume : machine->costumes) {
    if (costume.costumeSprite && costume.costumeSprite == picture->sprite) costume.Unlock();
  }
}

// Has no end of its own: it stops when the object is destroyed after costumeGiftSeconds.
Routine TYCMallGiftCostume::Blink() {
  for (bool shown = false;; shown = !shown) {
    co_await Seconds(0.5f);
    for (auto& picture : GetComponentsBelow<SpriteRenderer>()) picture->SetEnabled(shown);
  }
}

void TYCMallGiftCostume::OnBeforeSave() {
  // A save during the blinking must not keep a gift that has been used up, so it goes at once.
  if (isDestroyed) DestroyNow(&object);
}

}
