#pragma once
#include "core/behaviour.h"
#include "core/start/game_information.h"
#include "core/start/general_game_manager.h"

namespace Tillory::Core {
class TYButtonListPopup;
class TYInterfaceButton;
class TYRoom;
}

namespace Tillory::Custom {

class GPSCarButton;

// On the map button: keeps its list of cars in step with the map's room. All apps share that room's file, so they tell
// one another which version of it they write. In an app without cars the button leads to the home.
class GPSLayout : public TYBehaviour, public IMapLayout {
 public:
  [[needed]] Ref<SceneObject> carPrefab;                      // one button of the list
  [[needed]] Ref<Transform> list;                             // their parent
  Ref<SceneObject> changeRoom;                                // shows while a car stands in the room
  int32_t version = 6;                                        // to be raised when the cars are built differently
  bool isMap = false;                                         // this app tells the others its version
  [[not_saved]] Ref<Core::TYButtonListPopup> characterPopup;  // closes when the list opens

  int32_t MapVersion() const override { return version; }
  bool IsCurrentVersion() const;  // the one that was told last
  void OpenMap();
  void HideActiveCar();

  static bool IsApplicationInstalled(std::string_view package);
  static void OpenApplication(std::string_view bundleId);  // never this one
  static bool IsHomeGameInstalled();
  static void LaunchHomeGame();

 private:
  void OnCreated();
  bool ShouldLoad(Core::TYRoom& room);
  bool IsOutdated(Core::TYRoom& room);
  void AfterLoad();
  void BeforeSave();
  void AfterSave();

  void ListCars();
  void ChooseWhatButtonDoes(std::string_view moment);
  void ListOpened();
  void PressedOnCar(bool status);
  void CarChangedVisible(bool status);
  void RoomChanged();
  void ShowChangeRoom(bool shown);
  void ShowParentalControlIfHomeNotInstalled();
  std::vector<Ref<GPSCarButton>> CarButtons() const;

  Ref<Core::TYButtonListPopup> popup;
  Ref<Core::TYInterfaceButton> mapButton;
};

}
