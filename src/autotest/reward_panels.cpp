/*
 * Lets a tester drive the day gifts and the hearts by buttons. A numbered press changes the save
 * manager's data, saves them and then refreshes the bar and the number. Both panels also refresh
 * on an event of those data, to which they listen only between OnEnabled and OnDisabled. Their
 * resets share one template, which turns won things back into hidden gifts.
 */
#include "autotest/reward_panels.h"

#include "autotest/panels.h"
#include "core/rewards/gifts.h"
#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/content/resources.h"
#include "engine/physics/collider.h"
#include "engine/services/preferences.h"
#include "extensions/rewards/hearts.h"
#include "save/save_manager.h"

namespace Tillory {

using Core::TYSaveManager;

// The bar is clamped but the label isn't: 3 fills about 0.43 of the bar, while 10 fills it wholly
// and still reads 10.
static void ShowOutOfSeven(int32_t count, Image& bar, InterfaceText& label) {
  bar.fillAmount = Clamp01(static_cast<float>(count) / 7);
  label.text = Text(count);
}

// Goes through the scene's objects and makes a gift again of each one that is named by the prefix
// or listed as won. What already has the Gift component is passed over, so it never gets a second
// one.
template <class Gift>
static void TakeGiftsBack(const std::string& prefix) {
  // The component added below starts without an effect, so one is borrowed from a gift that still
  // has its own, or else loaded.
  auto model =
      TYUtilities::FindComponent<Gift>([](Gift& gift) { return static_cast<bool>(gift.particleSystemPrefab); });
  auto effect = model ? model->particleSystemPrefab : Resources::Load<SceneObject>("effects/once/confetti");
  // Read before the key is deleted, since the loop still compares against this text.
  const std::string won = Preferences::GetText(Gift::PREFS_KEY);
  Preferences::Delete(Gift::PREFS_KEY);
  Preferences::Save();
  for (auto& each : TYUtilities::GetAllSceneObjects()) {
    if (!each || each->template GetComponent<Gift>()) continue;
    SceneObject& thing = each->object;
    // An empty prefix would be found in every name and turn the whole scene into gifts, hence the
    // first test.
    bool isNamed = !prefix.empty() && thing.name.find(prefix) != std::string::npos;
    bool isWon = thing.GetComponent<Core::TYIdentifier>() && won.find(Gift::PrefsIdOf(thing)) != std::string::npos;
    if (!isNamed && !isWon) continue;
    auto room = thing.GetComponentAbove<Core::TYRoom>();
    auto toy = thing.GetComponent<Core::TYDraggableObject>();
    // A thing lying in a socket is taken out first, so that the socket doesn't go on holding a
    // hidden gift. It then hangs under the room's saved objects, if the room has such a place.
    if (auto socket = toy ? toy->HoldingSocket() : nullptr) {
      socket->Remove(toy);
      if (room && room->SaveHierarchy) thing.transform.SetParent(&room->SaveHierarchy->transform);
    }
    // Switched off before the component is added, so the fields below are filled in while the
    // thing is hidden.
    thing.SetActive(false);
    Gift& gift = thing.AddComponent<Gift>();
    gift.hideGiftOnStart = false;  // or it would hide as it is revealed
    gift.startPositon = thing.transform.Position();
    gift.particleSystemPrefab = effect;
    if (room) gift.RoomTag = room->RoomTag;
  }
}

// ---- Day gifts

void AutoTest_Gifts::OnEnabled() {
  TYSaveManager::Instance()->dailyGifts.OnNewDay.Add(*this, &AutoTest_Gifts::OnNewDay);
  Refresh();
}

void AutoTest_Gifts::OnStarted() {
  dreward = TYUtilities::FindComponent<Core::TYDayReward>();
  for (size_t index = 0; index < buttons.size(); ++index) CallOnClick(buttons[index], *this, "ButtonPressed", index);
}

void AutoTest_Gifts::OnDisabled() {
  // The save manager may already be gone when the panel is switched off, for instance as the game
  // closes.
  if (auto saves = TYSaveManager::Instance()) saves->dailyGifts.OnNewDay.Remove(*this, &AutoTest_Gifts::OnNewDay);
}

void AutoTest_Gifts::Refresh() {
  // The stored day counts from 0: day 0 shows as 1 of 7, and day 6 fills the bar.
  ShowOutOfSeven(TYSaveManager::Instance()->dailyGifts.currentWeekDay + 1, *progress, *gifts);
}

void AutoTest_Gifts::ButtonPressed(int32_t index) {
  if (index == 1) Reset();
  if (index == 0) {
    TYSaveManager::Instance()->dailyGifts.lastYearDay = 0;
    if (dreward) dreward->BeginDailyGift();
  }
  TYSaveManager::Instance()->Save();
  Refresh();
}

void AutoTest_Gifts::Reset() {
  // Only the day of the week goes back to its start here. The caller, ButtonPressed, saves it and
  // refreshes the display.
  TYSaveManager::Instance()->dailyGifts.currentWeekDay = 0;
  TakeGiftsBack<Core::TYDayGiftItem>(giftsNamePrefix);
}

// ---- Hearts

void AutoTest_Hearts::OnEnabled() {
  TYSaveManager::Instance()->commonData.OnHeartsChaged.Add(*this, &AutoTest_Hearts::OnHeartsChanged);
  Refresh();
}

void AutoTest_Hearts::OnStarted() {
  for (size_t index = 0; index < buttons.size(); ++index) CallOnClick(buttons[index], *this, "ButtonPressed", index);
  showButton->OnClicked.Add(*this, &AutoTest_Hearts::ShowHeartsClickHandler);
  hideButton->OnClicked.Add(*this, &AutoTest_Hearts::HideHeartsClickHandler);
  showGiftsButton->OnClicked.Add(*this, &AutoTest_Hearts::ShowGiftsClickHandler);
  hideGiftsButton->OnClicked.Add(*this, &AutoTest_Hearts::HideGiftsClickHandler);
  resetGiftsButton->OnClicked.Add(*this, &AutoTest_Hearts::ResetGifts);
}

void AutoTest_Hearts::OnDisabled() {
  if (auto saves = TYSaveManager::Instance())
    saves->commonData.OnHeartsChaged.Remove(*this, &AutoTest_Hearts::OnHeartsChanged);
}

void AutoTest_Hearts::Refresh() { ShowOutOfSeven(TYSaveManager::Instance()->commonData.Hearts(), *progress, *hearts); }

void AutoTest_Hearts::ButtonPressed(int32_t index) {
  auto& common = TYSaveManager::Instance()->commonData;
  // All four results are worked out from the count before the press. With 3 hearts they are 4, 2,
  // 0 and 10, in the order of the buttons.
  const int32_t now = common.Hearts(), counts[] = {now + 1, now - 1, 0, now + 7};
  // A number without an entry leaves the hearts alone, though the save and the refresh still
  // follow.
  if (index >= 0 && index < std::ssize(counts)) common.SetHearts(counts[index]);
  TYSaveManager::Instance()->Save();
  Refresh();
}

void AutoTest_Hearts::SwitchHearts(bool isOn) {
  // Picture and collider are switched together, so a heart that can't be seen can't be touched
  // either. The calls act on these two components and leave the heart itself in place.
  for (auto& heart : TYUtilities::FindAllComponentsOfType<Extensions::TYEHeart>()) {
    TYUtilities::ComponentSetActive<SpriteRenderer>(Ref(heart->object), isOn);
    TYUtilities::ComponentSetActive<Collider>(Ref(heart->object), isOn);
  }
}

void AutoTest_Hearts::SwitchGifts(bool isOn) {
  for (auto& gift : TYUtilities::FindAllComponentsOfType<Core::TYGiftItem>()) gift->SetActive(isOn);
}

void AutoTest_Hearts::ResetGifts() {
  if (!giftsNamePrefix.empty()) TakeGiftsBack<Core::TYGiftItem>(giftsNamePrefix);
}

}
