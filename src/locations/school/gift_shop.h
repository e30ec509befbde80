#pragma once
#include "core/pool/references.h"
#include "core/touch/tap_block.h"

namespace Tillory::Core {
class TYClickableObject;
class TYConstantSpawner;
}

namespace Tillory::Custom {

// The counter with the school's sweets: a shelf for each kind, of which one is in front, and pages on that of the stick
// ices. Most sweets are gifts; a shelf without any that was won shows the sign that the shop is closed. A sweet tells
// its kind by the text of its TYEDataHolder, and its page, from 1, by the number.
class TYCSchoolGiftsManager : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> stickIceCream, doughnut, coneIceCream;  // the buttons of the kinds
  [[needed]] Ref<TYClickableObject> leftArrow, rightArrow;                  // those of the pages
  [[needed]] std::vector<Ref<Transform>> categoryParents;                   // the shelves: their names contain the kind
  [[needed]] Ref<Transform> objectsParent;                                  // its children are the pages
  int32_t index = 0;  // of the page that was last chosen with the arrows
  RSceneObject closedSign;
  std::string presentCategory = "stick";

  void ChangeCategory(const std::string& str, bool fromAllocate);
  void ShowPage(int pageIndex);

 private:
  Routine OnStarted();
  void StickIceCream_OnPointerDown() { Choose("stick"); }
  void Doughnut_OnPointerDown() { Choose("doughnut"); }
  void ConeIceCream_OnPointerDown() { Choose("cone"); }
  void LeftArrow_OnPointerDown() { Turn(-1); }
  void RightArrow_OnPointerDown() { Turn(1); }
  void Choose(const std::string& category);
  void Turn(int pages);
  void ShowSign(const Transform& shelf);
  void HandleGiftAllocated(Sender sender);
  static void SpreadOut(TYConstantSpawner& sweet);

  TapBlock arriving;
};

}
