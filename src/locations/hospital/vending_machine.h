#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Core {
class TYClickableObject;
class TYClickSpawner;
}

namespace Tillory::Custom::Hospital {

// A vending machine: two buttons choose a product, the third one drops the last of its row, and a real one lies in the
// tray. What leaves play stands in its row again. With n products a row has n places, and each spawner n things.
class TYCHospitalVendingMachine : public Behaviour {
 public:
  [[needed]] std::vector<RSceneObject> items;  // the pictures behind the glass, row by row
  [[needed]] std::vector<Ref<TYClickSpawner>> spawn;
  [[needed]] Ref<TYClickableObject> upButton, downButton, checkButton;
  RSceneObject display;  // the objects below it show the products
  [[needed]] Ref<TYSocket> dropPoint;
  int32_t spawnSize = 0;  // places of a row that are filled again
  int32_t rowSize = 0;    // only stored
  int32_t spawnId = 0;    // the product that is chosen
  Ref<Transform> door;    // hidden while something lies in the tray
  bool isAnim = false;    // something falls
  bool firstLoad = false;
  std::vector<int32_t> ids;  // of all products, spawner by spawner

  int32_t spawnNum() const;  // how many are left of the chosen one

 private:
  Routine OnStarted();
  void OnBeforeSave();
  void HandleClickUp() { ChangeDisplay(1); }
  void HandleClickDown() { ChangeDisplay(-1); }
  void ChangeDisplay(int step);
  void SetDisplay();
  void HandleClick();
  Ref<SceneObject> FindLastItem() const;
  Routine YSpawnItem();
  void HandOut();
  void RefuseMeanwhile(Sender tray, TYDraggableObject& toy);
  void ShowTray();
  void HandleAdd(Sender spawner, TYBehaviour& product);

  std::vector<Ref<Transform>> displayItems;
  Ref<SceneObject> falling;
};

}
