#pragma once
#include "core/interface/user_interface.h"
#include "core/rooms/room_navigator.h"
#include "engine/effects/particle_system.h"
#include "extensions/pets/aquarium.h"
#include "extensions/rewards/hearts_bar.h"

namespace Tillory::Custom {

// The hearts bar and the round buttons, which lie over all rooms: finds those that aren't set yet, and shows or hides
// them.
void FindMenus(Ref<TYHeartsUI>& heartMenu, Ref<TYUserInterface>& overlayCanvas);
void ShowMenus(const Ref<TYHeartsUI>& heartMenu, const Ref<TYUserInterface>& overlayCanvas, bool value);

// Makes a room a close-up: while the camera is there, a back button takes the place of the game's interface, and the
// room's fish swim. It and that button stand outside the room's SaveHierarchy.
class TYCHomeSetMenu : public TYBehaviour {
 public:
  std::string roomName;                              // without one only SetMenu switches
  [[not_saved]] Ref<TYHeartsUI> heartMenu;           // found, unless it is set
  [[not_saved]] Ref<TYUserInterface> overlayCanvas;  // likewise
  Ref<ParticleSystem> ps;                            // plays during the close-up
  Ref<TYRoomNavigator> backButton;
  Ref<Transform> buttonParent;  // where that hangs while it isn't on the camera
  // Its x there, by the shape of the screen.
  float buttonLocalPosition43 = 0, buttonLocalPosition169 = 0, buttonLocalPosition1610 = 0;
  bool ignoreFishes = false;  // or else an empty list is filled with those of its room
  std::vector<Ref<TYCHomeFish>> fishes;

  // True shows the game's interface. Whoever overrides one of the three calls this class's first.
  virtual void SetMenu(bool value);
  void SetMenuEvent(int value) { SetMenu(value != 0); }

 protected:
  virtual void SetupMenuReferences();
  virtual void AfterLoad();

 private:
  void OnStarted();
  void OnFrame();
  void OnRoomChanged(TYGeneralGameManager::RoomInformations& room);
  void SetButton(bool value);
  void SetupFishes();
  Routine ActivateFish(Ref<TYCHomeFish> fish);

  bool isDisabled = false;
  float aspect = 0;  // that the button has its place for
};

}
