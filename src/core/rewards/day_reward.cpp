/*
 * Offers the gift of the current week day in a window and hands it out. OnStarted waits for the
 * game and then watches the rooms; a room other than the start room leads through BeginDailyGift
 * to BeginDay, which opens the window and marks the day. The button leads through GetDayReward to
 * YGetDay, which gives hearts or an item, saves and closes. Close can cut in at any step, so it
 * undoes whatever the routines may have left half done.
 */
#include "core/rewards/day_reward.h"

#include <sstream>

#include "core/drawer/bottom_menu.h"
#include "core/interface/button_list_popup.h"
#include "core/pool/pool_manager.h"
#include "core/reports/logging.h"
#include "core/rewards/gift_screen.h"
#include "core/rewards/gifts.h"
#include "core/rewards/rating.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/full_view.h"
#include "core/start/game_manager.h"
#include "core/texts/translation.h"
#include "core/utilities.h"
#include "engine/services/preferences.h"
#include "save/save_manager.h"

namespace Tillory::Core {

namespace {
// How far the hearts of a day are given, while they fly. It is noted before each one, with the number of all hearts
// that there will be then: so a game that is ended at any moment knows whether that one has come.
struct GivenHearts {
  static constexpr const char* key = "cDayHearts";

  int day = 0, count = 0, total = 0;

  static int OfDay(int day) {
    GivenHearts noted;
    // With nothing noted yet the numbers stay 0, and so does the result.
    std::istringstream(Preferences::GetText(key)) >> noted.day >> noted.count >> noted.total;
    if (noted.day != day || noted.count <= 0) return 0;
    // The last noted heart counts only if the saved total has reached its number. "2 3 13" means
    // day 2, third heart, 13 in all: with 12 hearts saved 2 were given, with 13 all 3.
    return noted.count - (TYSaveManager::Instance()->commonData.Hearts() < noted.total);
  }
  void Note() const {
    Preferences::SetText(key, Text(day, " ", count, " ", total));
    Preferences::Save();
  }
  static void Forget() {
    Preferences::Delete(key);
    Preferences::Save();
  }
};
}

static TYSaveManager::DailyGifts& SavedWeek() { return TYSaveManager::Instance()->dailyGifts; }

static void ScaleTowards(Transform& what, float size, float share) {
  // It starts from the present size, not from the first one, so a steadily growing share speeds
  // the motion up. A share of 1 or more lands exactly on the size.
  what.SetLocalScale(Lerp(what.LocalScale(), Vector3{size, size, size}, Clamp01(share)));
}

// ---- When it comes

Routine TYDayReward::OnStarted() {
  SetVisibleState(false);
  auto named = items.begin();
  for (auto& day : gifts) {
    // Days with neither hearts nor an item take the next entry of items, in order. When these run
    // out, the day stays as it is.
    if (day.heartsCount <= 0 && day.item.ID() == 0 && named != items.end()) day.item = *named++;
  }
  auto game = TYGameManager::Instance();
  if (!game || !TYSaveManager::Instance()) co_return;
  while (!game->GameStarted()) co_await NextFrame();
  // That call also comes when a location has switched the window off meanwhile.
  SavedWeek().currentWeekDay == 0 ? CallLater("OfferFirstDay", showDelay) : WatchRooms();
}

void TYDayReward::OfferFirstDay() {
  if (!TYGeneralGameManager::Instance()->IsStartRoom(TYCameraManager::Instance()->CurrentRoom())) BeginDailyGift();
  WatchRooms();
}

void TYDayReward::WatchRooms() {
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYDayReward::HandleRoomChanged);
}

void TYDayReward::HandleRoomChanged(TYGeneralGameManager::RoomInformations& Info) {
  TYGeneralGameManager::Instance()->IsStartRoom(Info) ? Close() : BeginDailyGift();
}

bool TYDayReward::MayOpen() const { return !TYGiftSystem::IsShown() && !shouldNotShow.Ask() && SavedWeek().IsNewDay(); }

void TYDayReward::BeginDailyGift() {
  if (!object.IsActive()) return TYCDebugLogDisplayer::OwnPrinter("Day rewards are inactive!!");
  // A window that is waiting to open, is open or is being collected from isn't begun a second
  // time.
  if (!MayOpen() || dayBegin.IsRunning() || isCollecting || popUpState) return;
  currentDay = SavedWeek().currentWeekDay;
  if (currentDay < 0 || currentDay > lastDay) return;
  if (currentDay >= std::ssize(gifts)) return ComplainOnce("it has too few days");
  if (Needs(Today().dayImage, "dayImage")) dayBegin = StartRoutine(BeginDay());
}

// ---- Opening

// With something in the hand, or in a game.
bool TYDayReward::IsChildBusy() { return TYCameraManager::Instance()->GetNumberOfInputs() > 0 || FullView::IsAnyOn(); }

Routine TYDayReward::BeginDay() {
  do {
    while (IsChildBusy()) co_await NextFrame();
    // The child must still be free after a second. Otherwise the wait begins anew, so the window
    // doesn't come up between two touches.
    co_await Seconds(1);
  } while (IsChildBusy());
  // Asked again, as the answer may have changed during the wait.
  if (!MayOpen()) co_return;
  if (auto drawer = BottomMenu::Instance()) drawer->HideMenu(false);
  if (auto popup = Scene::Current().FindFirst<TYButtonListPopup>()) popup->HideInstant();

  auto own = GetComponentAbove<GraphicRaycaster>();
  silenced = TYUtilities::FindAllComponentsOfType<GraphicRaycaster>();
  // Only those that were enabled are kept in the list, so that Close doesn't switch on one that
  // was off before. The window's own must go on taking touches.
  std::erase_if(silenced, [&](auto& caster) { return caster == own || !caster->IsEnabled(); });
  for (auto& caster : silenced) caster->SetEnabled(false);
  collectButton->SetInteractable(true);
  SelectCurrentDay();
  PlayRewardSound("DailyWindow");
  SetVisibleState(true);
  // Each step is a part of progress itself, so from 0 it would never get anywhere.
  for (float progress = 0.01f; progress < 1;) {
    progress += 10 * progress * Clock::FrameSeconds();
    ScaleTowards(transform, 1, progress);
    co_await NextFrame();
  }

  // Today's cell comes to the front with a turn, and goes back into its place.
  Ref<Transform> cell = Today().dayImage->transform;
  Celebrate(particle, cell->Position() + Vector3{0, 0, 0.1f}, 3);
  // The last sibling is drawn over the others, which the cell covers while it is twice its size.
  cell->SetSiblingIndex(cell->Parent()->ChildCount() - 1);
  for (float progress = 0; progress < 1;) {
    // Held at 1, so that the last step ends at a full turn of 360 degrees.
    progress = std::min(progress + Clock::FrameSeconds() + progress / 5, 1.f);
    ScaleTowards(*cell, 2, progress);
    cell->SetLocalAngle(progress * 360);
    co_await NextFrame();
  }
  TYCameraManager::Instance()->DropAllObjects();
  co_await Seconds(1.4f);
  PlayRewardSound("PencilWrite");
  for (float progress = 0; progress < 1;) {
    progress += 5 * Clock::FrameSeconds();
    ScaleTowards(*cell, 1, progress);
    co_await NextFrame();
  }
}

void TYDayReward::SelectCurrentDay() {
  for (int day = 0; day <= currentDay; ++day) {
    DayGift& cell = gifts[static_cast<size_t>(day)];
    if (cell.coverObject) cell.coverObject->SetActive(false);
    if (cell.prize) cell.prize->SetActive(true);
    // Today's own cell isn't marked as checked, only those before it.
    if (cell.checkedObject && day < currentDay) cell.checkedObject->SetActive(true);
  }
  // What an earlier day's cell was given goes back first. After the lines below, these fields
  // would hold today's originals, and this would undo today's look.
  if (auto [label, text] = std::exchange(restoreText, {}); label) label->text = text;
  if (auto [image, sprite] = std::exchange(restoreImage, {}); image) image->sprite = sprite;

  DayGift& today = Today();
  // The last day keeps its own picture.
  if (currentDay != lastDay) restoreImage = {today.dayImage, std::exchange(today.dayImage->sprite, Day)};
  if (std::string word; today.currentDayText && TranslationManager::GetDataFromKey(todayTextKey, word))
    restoreText = {today.currentDayText, std::exchange(today.currentDayText->text, word)};
}

// ---- Collecting

void TYDayReward::GetDayReward() {
  if (!popUpState || !collectButton->Interactable() || isCollecting) return;
  PlayRewardSound("DailyButton");
  // Both this and isCollecting are set before the routine starts, so a second press can't give the
  // gift twice.
  collectButton->SetInteractable(false);
  isCollecting = true;
  StartRoutine(YGetDay());
}

Routine TYDayReward::YGetDay() {
  DayGift today = Today();
  if (today.heartsCount > 0) {
    // Goes on where an interrupted game stopped: of 5 hearts with 2 given, it gives the third,
    // fourth and fifth.
    for (int given = GivenHearts::OfDay(currentDay); given < today.heartsCount; ++given) {
      if (Needs(heart, "heart") && Needs(today.prize, "prize")) Copy(*heart, today.prize->transform.Position());
      co_await Seconds(0.7f);
      // Noted with the total that AddHearts is about to reach. Noted afterwards, a heart could be
      // given again if the game ended in between.
      GivenHearts{currentDay, given + 1, TYSaveManager::Instance()->commonData.Hearts() + 1}.Note();
      AddHearts(1);
    }
  } else if (auto gift = today.item.ID() != 0 ? TYPoolManager::Instance()->GetObject(today.item) : nullptr) {
    gift->SetActive(true);
    if (auto item = gift->GetComponent<TYDayGiftItem>()) item->AllocateGift();
  }
  // The day is saved as collected before the note goes. The other way round, a game ended in
  // between would give all its hearts once more.
  SavedWeek().CollectDay();
  TYSaveManager::Instance()->Save();
  GivenHearts::Forget();

  for (float progress = 0; progress <= 1;) {
    progress += 3 * Clock::FrameSeconds();
    ScaleTowards(transform, 0, progress);
    co_await NextFrame();
  }
  LogInfo("DAYGIFT DAY =  ", currentDay);
  if (auto rating = TYNativeInAppRating::Instance()) {
    // currentDay is still the day just collected, as it was copied when the window was begun. The
    // first day doesn't allow the rating by itself.
    if (currentDay > 0) {
      LogInfo("DAYGIFT canshowwindows");
      rating->SetCanShowWindow(true);
    }
    if (rating->CanShowWindow()) {
      LogInfo("DAYGIFT SHOW");
      rating->Request();
    }
  }
  // This also stops the routine that is running here, so it has to come last.
  Close();
}

// ---- Closing

void TYDayReward::OnDisabled() {
  if (popUpState) Close();
}

// At once, at whatever step it is.
void TYDayReward::Close() {
  StopAllRoutines();
  // A stopped routine can't clear this itself, and while it is set no gift could begin.
  isCollecting = false;
  SetVisibleState(false);
  // The list is emptied, so a second Close switches nothing on. Some may have gone with their room
  // meanwhile.
  for (auto& caster : std::exchange(silenced, {})) {
    if (caster) caster->SetEnabled(true);
  }
  for (auto& day : gifts) {
    if (!day.dayImage) continue;
    // The opening may have been stopped with a cell enlarged or in mid-turn.
    day.dayImage->transform.SetLocalScale({1, 1, 1});
    day.dayImage->transform.SetLocalAngle(0);
  }
}

void TYDayReward::SetVisibleState(bool state) {
  popUpState = state;
  // Size 0 is also where the opening starts to grow from.
  if (!state) transform.SetLocalScale({});
  graphics.SetVisible(object, state);
}

}
