#pragma once
#include "core/response.h"
#include "core/rewards/gifts.h"
#include "extensions/behaviours/sockets/discard.h"

// The hamsters' tank, and its room from close by.
namespace Tillory::Custom {

// The rim of the tank: whatever is dropped there lands inside.
class TYCDaycareHamstertankBorder : public TYResponse {
 public:
  [[needed]] Ref<SceneObject> graund;  // of the tank's room

 protected:
  void OnReceivedObject(TYSocket& rim, TYDraggableObject& toy) override;
};

// A wheel that turns while somebody runs in it.
class TYCDaycareHamsterwheelAnim : public TYResponse {
 public:
  Ref<AudioClip> sound;
  [[needed]] Ref<SceneObject> sprite;

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& runner) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& runner) override;

 private:
  Routine Turn();

  bool isTurning = false;
  OwnSound rattle{*this, sound, {.loop = true}};
};

// On the ways into the tank's room and out of it: no finger takes anything along.
class TYCDaycareTankEnterExit : public TYCHomeDiscardHoldObjects {};

// The tank's room is shown without the buttons in the corner of the screen.
class TYCDaycareCharControler : public TYBehaviour {
 private:
  void OnStarted();
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& room);

  Ref<SceneObject> button;
};

// The base of what stands beside a gift in the tank: the first time that it is given, the camera comes to see it.
class GiftCamera : public TYBehaviour {
 protected:
  GiftCamera() = default;
  void WatchRooms();
  void GoToGift(const TYGeneralGameManager::RoomInformations& room);

 private:
  void HandleRoomChanged();
};

// One that hearts buy.
class TYCDaycareGiftCamera : public GiftCamera {
 public:
  Ref<TYGiftItem> giftItem;

 private:
  void OnCreated();
  void HandleGiven();
};

// One of the daily window.
class TYCDaycareDailyGiftCamera : public GiftCamera {
 private:
  void OnCreated();
  void HandleGiven();

  Ref<TYDayGiftItem> gift;
};

}
