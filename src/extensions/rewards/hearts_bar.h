#pragma once
#include "core/rewards/gift_screen.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Core {

// The gift box in the corner, with a slot for each heart that slides out of it. With seven it jumps, and a tap opens
// the gift screen. It hangs below the camera, and is parked far above in the title and when no gift is left.
class [[not_saved]] TYHeartsUI : public TYBehaviour {
 public:
  static constexpr int heartsRequiredForGift = TYGiftSystem::heartsForGift;
  static Ref<TYHeartsUI> Instance() { return instance; }

  float showOffset = 1;                           // how far to the left what slides is when it is open
  [[needed]] Ref<SpriteRenderer> boundsRenderer;  // what slides; its pivot is at its right end
  [[needed]] std::vector<Ref<SpriteRenderer>> Hearts;

  void OpenHeartBar();  // for some seconds
  void CloseHeartBar();
  void PlayAnimation();
  Ref<Transform> GetNextPosition() const;  // the last slot that is filled, or the first; hearts fly there

 private:
  void OnCreated();
  void OnEnabled() { CloseHeartBar(); }
  Routine OnStarted();
  void HandleOnHeartsChaged(int32_t value) { ShowCount(value, true); }
  void ShowCount(int value, bool updateVisibility);
  void HandleClicked();
  void HeartsAreDue();
  void RoomChanged(TYGeneralGameManager::RoomInformations& room);
  void onAfterLoad();
  void SlideTo(float x, bool isOpen);
  Routine Slide(float x, bool isOpen);
  void OnFrame();
  Routine ResetOffset();
  void StopAnimation();

  Ref<Extensions::TYESpriteAnimation> spriteAnimation;
  RoutineHandle sliding, placing;
  bool isBarOpened = false;
  int lastHeartCount = -1;
  float aspect = 0;  // the camera's, as it was put into the corner
  static inline Ref<TYHeartsUI> instance;
};

}
