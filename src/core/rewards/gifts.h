#pragma once
#include "core/start/general_game_manager.h"

namespace Tillory::Core {

// What stands hidden in its room until it is won. A list in the preferences knows by name which ones are; from then on
// it is a thing like any other, without this component.
class [[not_recorded]] Prize : public TYBehaviour {
 public:
  std::string GetPrefsId() const;
  static std::string PrefsIdOf(const SceneObject& thing);  // which has an identifier
  bool IsWon() const;

 protected:
  friend class TYGiftsManager;
  virtual const char* PrefsKey() const = 0;

  // At its beginning.
  void HideUnlessWon(bool& hideGiftOnStart);
  void RememberAsWon();
  // Takes the camera to the place in the room. False when it has no such room.
  bool ShowPlace(TYGeneralGameManager::RoomInformations& room, float x);
  void BecomeOrdinary();
};

// A gift that hearts buy.
class TYGiftItem : public Prize {
 public:
  static constexpr const char* PREFS_KEY = "Gifts";
  // How it arrives: it flies to its place; it is in the finger that chose it; listeners see to it.
  enum class GiftType : uint8_t { FlyToPositon, Draggable, Nothing };

  bool hideGiftOnStart = true;
  Vector3 startPositon;  // with x at 0: where it stands
  GiftType type = GiftType::FlyToPositon;
  Ref<SceneObject> particleSystemPrefab;  // where it lands; may be none
  Delegate onGiftAllocated;               // with its object
  TYGeneralGameManager::RoomInformations RoomTag;

  void AllocateGift(int pointerId, const Ref<Transform>& parent);
  void BeforeSave();  // ends its flight

 private:
  const char* PrefsKey() const override { return PREFS_KEY; }
  void OnCreated();
  void Fly();
  void Land();
  void TakeItsPlace();
  void SetTouchable(bool touchable);

  Ref<Transform> originalParent;
};

// The gift of a day of the week.
class TYDayGiftItem : public Prize {
 public:
  static constexpr const char* PREFS_KEY = "DGifts";

  bool hideGiftOnStart = true;
  [[needed]] Ref<SceneObject> particleSystemPrefab;  // where it shows up
  Vector3 startPositon;                              // all 0: where it stands
  Delegate onGiftAllocated;                          // with the effect
  TYGeneralGameManager::RoomInformations RoomTag;

  void AllocateGift();

 private:
  const char* PrefsKey() const override { return PREFS_KEY; }
  void OnCreated();
  void OnStarted() { HideUnlessWon(hideGiftOnStart); }
};

// Picks among the gifts that are still hidden.
class [[not_saved]] TYGiftsManager : public ManagerSingleton<TYGiftsManager> {
 public:
  Event<> onHeartsDue;  // it is time for some to show

  std::vector<Ref<TYGiftItem>> GetRandomGifts(int count, int32_t seed) const;  // the same ones for the same seed
  Ref<SceneObject> GetRandomGift() const;                                      // or none
  static bool IsAnyLeft() { return Instance() && !Instance()->HiddenGifts().empty(); }

  void HandleAwake() override;
  void HandleStart() override { started = true; }

 private:
  std::vector<Ref<TYGiftItem>> HiddenGifts() const;
  void ShowWonGifts();

  bool started = false;
};

}
