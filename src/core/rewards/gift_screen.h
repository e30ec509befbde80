#pragma once
#include "core/rewards/presenting.h"
#include "core/start/general_game_manager.h"

namespace Tillory {
class LayoutElement;
}

namespace Tillory::Core {

class TYGiftItem;
class TYInterfaceButton;
class TYUserInterface;

// The gift screen: a bubble for each gift on offer. A first press shows what is in it, a second one takes that.
class TYGiftSystem : public SceneSingleton<TYGiftSystem> {
 public:
  static constexpr const char* PREFS_COLLECTED_FIRST = "FIRST_GIFT_COLLECTED";
  static constexpr int heartsForGift = 7;

  [[needed]] Ref<SceneObject> UIGiftPrefab;  // a bubble, with a TYInterfaceButton and a LayoutElement
  int32_t sizeUI = 200;
  float scaleSpeed = 4;

  bool IsVisible() const { return !spawnedObjects.empty(); }
  static bool IsShown() { return Instance() && Instance()->IsVisible(); }
  bool ShowGiftScreen(int itemsCount);  // false when no gift is left
  void HideGiftScreen();
  void PressedButton(TYInterfaceButton& button, int buttonIndex);

 private:
  struct Offer {
    Ref<SceneObject> gift;
    Ref<Transform> parent;  // in its room
    int presses = 0;
  };

  void OnCreated() override;
  Routine ShowBubbles(std::vector<Ref<TYGiftItem>> gifts);
  void BubblePressed(TYInterfaceButton& button);
  void Reveal(SceneObject& gift, const Vector3& bubble);
  void Choose(TYInterfaceButton& button, int buttonIndex);
  void ChoosingFingerLifted() { PlayRewardSound("SelectPrize"); }
  Routine WatchHandedGift();
  void DropHandedGift();

  void Instance_onRoomChanged(TYGeneralGameManager::RoomInformations& Info);
  void HandleBeforeSave();
  static void PutBack(const Offer& offer);
  void Close();
  void SetVisibleState(bool state);
  void ShowOtherUI();

  std::vector<Offer> spawnedObjects;
  std::vector<Ref<LayoutElement>> elements;  // the bubbles, in the same order
  int32_t seed = 0;                          // new with each choice
  std::vector<Ref<TYUserInterface>> disabledInterfaces;
  HiddenGraphics graphics;
  Ref<TYDraggableObject> handed;  // to the finger that chose it, which is still down
};

}
