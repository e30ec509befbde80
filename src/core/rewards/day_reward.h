#pragma once
#include "core/pool/references.h"
#include "core/rewards/presenting.h"
#include "core/start/general_game_manager.h"
#include "engine/interface/canvas.h"
#include "engine/interface/control.h"
#include "engine/interface/image.h"
#include "engine/interface/text.h"

namespace Tillory::Core {

// The daily window: on each of seven days, a whole day apart at least, it gives hearts or a gift.
class TYDayReward : public Behaviour {
 public:
  // The cell of a day.
  struct DayGift {
    Ref<SceneObject> checkedObject, coverObject, prize;
    Ref<InterfaceText> currentDayText;
    Ref<Image> dayImage;
    int32_t heartsCount = 0;
    TYIdentifierHolder item;  // what a day without hearts gives
  };

  static inline bool popUpState = false;  // it is shown

  std::vector<DayGift> gifts;
  [[needed]] Ref<Button> collectButton;
  Ref<Sprite> Day;  // of today's cell
  std::string todayTextKey;
  Ref<SceneObject> particle, heart [[needed]];  // templates
  Question<> shouldNotShow;
  // For content, which knows no numbers: the items of the days without hearts, in their order.
  [[not_saved]] std::vector<RSceneObject> items;

  void BeginDailyGift();  // if all allows it
  void GetDayReward();    // the button's

 private:
  static constexpr float showDelay = 120;  // of the very first window
  static constexpr int lastDay = 6;

  Routine OnStarted();
  void OnDisabled();
  void OfferFirstDay();
  void WatchRooms();
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& Info);
  bool MayOpen() const;
  static bool IsChildBusy();
  Routine BeginDay();
  void SelectCurrentDay();
  Routine YGetDay();
  void Close();
  void SetVisibleState(bool state);
  DayGift& Today() { return gifts.at(static_cast<size_t>(currentDay)); }

  int currentDay = 0;
  RoutineHandle dayBegin;
  bool isCollecting = false;
  std::vector<Ref<GraphicRaycaster>> silenced;  // of the other interfaces, by this opening
  // As today's cell was before it was today's.
  std::pair<Ref<InterfaceText>, std::string> restoreText;
  std::pair<Ref<Image>, Ref<Sprite>> restoreImage;
  HiddenGraphics graphics;
};

}
