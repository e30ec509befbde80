#pragma once
#include "core/interactive.h"
#include "core/interface/user_interface.h"
#include "core/rooms/room_navigator.h"
#include "core/toys/placement.h"
#include "engine/physics/body.h"
#include "extensions/rewards/set_menu.h"

// Small behaviours for rooms and what stands in them.
namespace Tillory::Custom {

// A door that an animation can open. A child who has left meanwhile isn't called back.
class TYCFrosk1RoomChanger : public TYRoomNavigator {
 public:
  void ChangeRoomToGotoRoom();
};

// Things that are there only while the camera is in their room.
class TYCFrosk1DisableByRoom : public TYBehaviour {
 public:
  TYGeneralGameManager::RoomInformations room;  // by its name
  std::vector<Ref<SceneObject>> targets;

 private:
  void OnStarted();
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& entered);
};

// Leads into another room as it is switched on, if the camera is still in its own. It begins switched off.
class TYCFrosk1OnActivateRoomChange : public TYBehaviour {
 public:
  TYGeneralGameManager::RoomInformations onActivateRoom;
  float startLocation = -0.1f;
  float delay = 0;

 private:
  void OnEnabled();
};

// A press shows or hides the game's interface.
class TYCFrosk1InteractiveMenuSetter : public TYInteractive {
 public:
  [[not_saved]] Ref<TYHeartsUI> heartMenu;           // found, unless it is set
  [[not_saved]] Ref<TYUserInterface> overlayCanvas;  // likewise
  bool value = false;                                // what a press makes of it

  void SetMenu(bool value) { ShowMenus(heartMenu, overlayCanvas, value); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { FindMenus(heartMenu, overlayCanvas); }
};

// A roof that nothing can stay on.
class TYCFrosk1InvalidCollider : public TYPlacementCollider {
 public:
  Vector2 forceValue;
  ForceMode forceMode = ForceMode::Force;

 private:
  void OnStarted() { OnCollision.Add(*this, &TYCFrosk1InvalidCollider::Push); }
  void Push(Sender sender, const Contact& contact);
  Routine ThrowOff(Ref<TYDraggableObject> toy);
};

// Tells that its object was switched on or off.
class TYCFrosk1Trigger : public TYBehaviour {
 public:
  using Frosk1TriggerEvent = Event<>;

  Frosk1TriggerEvent onSwitchedOn, onSwitchedOff;

 private:
  void OnEnabled() { onSwitchedOn(); }
  void OnDisabled() { onSwitchedOff(); }
};

}
