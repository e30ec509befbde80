/*
 * Turns hidden gifts into bubbles, shows a gift at the first press and hands it over at the
 * second. ShowGiftScreen draws the gifts and hides the rest of the interface; ShowBubbles then
 * fills spawnedObjects and elements, whose matching indices lead from a pressed button to its
 * offer. The screen counts as shown as long as spawnedObjects isn't empty, so every way out ends
 * in Close, which clears it. Gifts that were revealed but not chosen have to go through PutBack
 * first, because a save, a loss of focus or the start room can end the offer at any moment.
 */
#include "core/rewards/gift_screen.h"

#include "core/drawer/bottom_menu.h"
#include "core/interface/buttons.h"
#include "core/interface/user_interface.h"
#include "core/motions.h"
#include "core/pool/constant_spawner.h"
#include "core/reports/logging.h"
#include "core/rewards/gifts.h"
#include "core/rewards/rating.h"
#include "core/rooms/camera_manager.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/interface/layout.h"
#include "engine/services/preferences.h"
#include "save/sharing.h"

namespace Tillory::Core {

static int32_t DrawGiftSeed() { return Random::Range(1, 9999); }

static void SwitchGiftLayer(SceneObject& gift, SpriteLayer layer) {
  PutOnLayer(gift, layer);
  // A spawner has a layer of its own, which PutOnLayer doesn't reach.
  if (auto spawner = gift.GetComponent<TYConstantSpawner>()) spawner->layer = layer;
}

void TYGiftSystem::OnCreated() {
  SceneSingleton::OnCreated();
  SetVisibleState(false);
  seed = DrawGiftSeed();
  if (auto game = TYGameManager::Instance()) game->unfocused.Add(*this, &TYGiftSystem::HideGiftScreen);
  TYSharing::Instance().onBeforeSave.Add(*this, &TYGiftSystem::HandleBeforeSave);
  if (auto camera = TYCameraManager::Instance())
    camera->onRoomChanged.Add(*this, &TYGiftSystem::Instance_onRoomChanged);
}

// ---- Offering

bool TYGiftSystem::ShowGiftScreen(int itemsCount) {
  if (IsVisible()) return true;
  if (!TYGiftsManager::Instance() || !object.IsActive()) return false;
  // The seed changes only with a choice, so closing and reopening the screen offers the same gifts
  // as long as the same ones are hidden.
  auto gifts = TYGiftsManager::Instance()->GetRandomGifts(itemsCount, seed);
  if (gifts.empty()) return false;
  if (auto rating = TYNativeInAppRating::Instance(); rating && gifts.size() == 1) rating->SetCanShowWindow(true);
  TYCameraManager::Instance()->DropAllObjects();
  // Added to the list, not put in its place: it may still hold interfaces that ShowOtherUI kept
  // back in the aquarium.
  for (auto& root : TYUserInterface::HideAll(GetComponentAbove<TYUserInterface>().Get()))
    disabledInterfaces.push_back(root);
  if (auto drawer = BottomMenu::Instance()) drawer->HideMenu(true);
  SetVisibleState(true);
  StartRoutine(ShowBubbles(gifts));
  return true;
}

// Takes the list by value, since the routine runs on after the list in ShowGiftScreen is gone.
Routine TYGiftSystem::ShowBubbles(std::vector<Ref<TYGiftItem>> gifts) {
  // Old bubbles go only now, not in Close, because the pressed one must still live to report that
  // its finger was lifted.
  for (auto& old : std::exchange(elements, {})) {
    if (old) DestroyNow(&old->object);
  }
  for (auto& gift : gifts) {
    // The parent is noted while the gift still hangs in its room; PutBack and AllocateGift need it
    // later.
    spawnedObjects.push_back({gift->object, gift->transform.Parent()});
    SceneObject& bubble = Copy(*UIGiftPrefab, &transform);
    elements.push_back(bubble.GetComponent<LayoutElement>());
    bubble.GetComponent<TYInterfaceButton>()->OnPressed.Add(*this, &TYGiftSystem::BubblePressed);
  }
  // With a speed of 4 the bubbles grow for 0.25 seconds, and halfway they measure 100 of 200. A
  // speed of 0 or less skips the growth instead of dividing by it.
  co_await Over(scaleSpeed > 0 ? 1 / scaleSpeed : 0, [this](float share) {
    for (auto& bubble : elements) bubble->preferredWidth = bubble->preferredHeight = share * static_cast<float>(sizeUI);
  });
}

void TYGiftSystem::BubblePressed(TYInterfaceButton& button) {
  if (!IsVisible()) return;  // another finger has chosen in this very frame
  auto index = std::ranges::find(elements, button.GetComponent<LayoutElement>()) - elements.begin();
  PressedButton(button, static_cast<int>(index));
  PlayRewardSound(Text("Reveal", index));
}

void TYGiftSystem::PressedButton(TYInterfaceButton& button, int buttonIndex) {
  // A button that isn't among the elements arrives here with an index just past their end, and is
  // ignored.
  if (buttonIndex < 0 || buttonIndex >= std::ssize(spawnedObjects)) return;
  Offer& offer = spawnedObjects[static_cast<size_t>(buttonIndex)];
  // The gift may have been destroyed since it was offered; then the whole offer ends.
  if (!offer.gift) return HideGiftScreen();
  // The count goes up before it is compared: 1 reveals, 2 chooses. PutBack also reads it, to tell
  // whether the gift ever left its room.
  ++offer.presses == 2 ? Choose(button, buttonIndex) : Reveal(*offer.gift, button.transform.Position());
}

void TYGiftSystem::Reveal(SceneObject& gift, const Vector3& bubble) {
  gift.SetActive(true);
  TYUtilities::FreeTransform(gift.transform);
  Rectangle bounds = TYUtilities::CalculateBoundsFromRenderers(gift);
  Vector2 offset;
  // Scales the longer side to 0.9: a gift of 3 by 1.5 gets a scale of 0.3 and shows as 0.9 by
  // 0.45. Without usable bounds it keeps its scale.
  if (float side = std::max(bounds.width, bounds.height); side > 0 && IsFinite(bounds.Center())) {
    offset = Vector2(gift.transform.Position()) - bounds.Center();
    gift.transform.SetLocalScale(Vector3{1, 1, 1} * (0.9f / side));
  }
  gift.transform.SetPosition(bubble + Vector3(offset / 2, 0));
  // Kinematic, or physics would pull it out of its bubble.
  if (auto toy = gift.GetComponent<TYDraggableObject>(); toy && toy->Physics()) toy->Physics()->SetKinematic(true);
  SwitchGiftLayer(gift, SpriteLayer::S_DRAGGABLE);
}

// ---- Choosing

void TYGiftSystem::Choose(TYInterfaceButton& button, int buttonIndex) {
  // A copy, because the exchange below takes away the vector that a reference would point into.
  Offer chosen = spawnedObjects[static_cast<size_t>(buttonIndex)];
  // The screen counts as shown while the gift sets out, but whatever closes it then has nothing to put back.
  for (auto& offer : std::exchange(spawnedObjects, {Offer{}})) {
    if (offer.gift != chosen.gift) PutBack(offer);
  }
  // Undoes the scale that Reveal gave it, before it goes out into the room.
  chosen.gift->transform.SetLocalScale({1, 1, 1});
  seed = DrawGiftSeed();
  if (auto item = chosen.gift->GetComponent<TYGiftItem>()) {
    item->AllocateGift(button.PointerId(), chosen.parent);
    // Paid after AllocateGift has written down the win, so an interruption between the two can't
    // take hearts without giving the gift.
    AddHearts(-heartsForGift);
    if (item->type == TYGiftItem::GiftType::Draggable) {
      handed = item->GetComponent<TYDraggableObject>();
      StartRoutine(WatchHandedGift());
    }
  } else {
    TYCDebugLogDisplayer::OwnPrinterError("Gift was null!!!!");
  }
  // The sound of the prize waits for the finger, which at this moment is still down on the bubble.
  button.OnReleased.Add(*this, &TYGiftSystem::ChoosingFingerLifted);
  Close();
  if (!Preferences::Has(PREFS_COLLECTED_FIRST)) Preferences::SetInt(PREFS_COLLECTED_FIRST, 1);
}

// A toy that listens to taps takes a quick finger for one, and would stay in the air.
Routine TYGiftSystem::WatchHandedGift() {
  // Ends when the camera manager no longer holds the toy, or when a save has already dropped it
  // and emptied the reference.
  co_await While([this] {
    auto held = TYCameraManager::Instance()->GetCurrentObjects();
    return handed && std::ranges::any_of(held, [this](auto& each) { return each == *handed; });
  });
  DropHandedGift();
}

// Both the watching routine and a save come here. Whichever is first empties the reference, so the
// toy is dropped once.
void TYGiftSystem::DropHandedGift() {
  auto toy = std::exchange(handed, nullptr);
  // A toy that moves, falls or has a parent is already on its way or in its place, and is left
  // alone.
  if (!toy || toy->IsMoving() || toy->IsFalling() || toy->transform.Parent()) return;
  TYCameraManager::Instance()->DropDraggable(*toy);
  SwitchGiftLayer(toy->object, SpriteLayer::S_INTERACTIVE);
  toy->BeginDrop();
}

// ---- Closing

void TYGiftSystem::Instance_onRoomChanged(TYGeneralGameManager::RoomInformations& Info) {
  if (TYGeneralGameManager::Instance()->IsStartRoom(Info)) HideGiftScreen();
  // Brings back what was held back in the aquarium. After HideGiftScreen has done so, the list is
  // empty and this does nothing.
  if (!IsVisible()) ShowOtherUI();
}

// What lies in no room is in no save.
void TYGiftSystem::HandleBeforeSave() {
  HideGiftScreen();
  DropHandedGift();
}

void TYGiftSystem::HideGiftScreen() {
  if (!IsVisible()) return;
  for (auto& offer : spawnedObjects) PutBack(offer);
  Close();
}

// An offer that was never pressed is still hidden in its room and needs nothing. For the others
// this reverses Reveal.
void TYGiftSystem::PutBack(const Offer& offer) {
  if (!offer.gift || offer.presses == 0) return;
  SceneObject& gift = *offer.gift;
  gift.transform.SetLocalScale({1, 1, 1});
  gift.transform.SetParent(offer.parent);
  // After a crash, a gift that is won stands up from here.
  if (auto item = gift.GetComponent<TYGiftItem>()) gift.transform.SetPosition(item->startPositon);
  SwitchGiftLayer(gift, SpriteLayer::S_INTERACTIVE);
  gift.SetActive(false);
}

void TYGiftSystem::Close() {
  SetVisibleState(false);
  spawnedObjects.clear();
  ShowOtherUI();
}

// The object is shrunk to nothing and not deactivated: ShowGiftScreen refuses to work on an
// inactive one.
void TYGiftSystem::SetVisibleState(bool state) {
  transform.SetLocalScale(state ? Vector3{1, 1, 1} : Vector3{});
  graphics.SetVisible(object, state);
}

// The aquarium is seen without any buttons. They come back when the camera leaves it.
void TYGiftSystem::ShowOtherUI() {
  if (disabledInterfaces.empty()) return;
  if (auto* room = TYCameraManager::Instance()->CurrentRoom(); room && room->RoomName == "Aquarium")
    return TYCDebugLogDisplayer::OwnPrinter("Don't show UI, because we are in Aquarium room (Home");
  TYUserInterface::Show(std::exchange(disabledInterfaces, {}));
}

}
