#pragma once
#include "extensions/food/sliced_cake.h"

namespace Tillory::Custom {

// The four places on a cake where decorations sit. They are found by name, in any case.
struct CakePlaces {
  static constexpr std::string_view top = "decor_socket_top", left = "decor_socket_left", right = "decor_socket_right",
                                    center = "decor_socket_center";
  static Ref<TYSocket> Find(const Component& cake, std::string_view name);
  static void SendDecorationsHome(const Component& cake);
};

// A cake for the decorating table: its slices take its decorations along, and others can be stacked on it. Stacked, it
// lies below the first child of the one at the bottom, and is carried with that; only the top one can be cut.
class TYCBakeryCakeHandlerv2 : public Extensions::HoldToCut {
 public:
  int32_t accepted = 0;  // how many are stacked on it

  void SetCakeCorrectly(TYCBakeryCakeHandlerv2& bottom, float height, float scale, int order);
  std::vector<Ref<TYCBakeryCakeHandlerv2>> Stacked() const;  // on this one, from below
  TYCBakeryCakeHandlerv2& Top();                             // of its tower
  Ref<TYCBakeryCakeHandlerv2> Bottom() const;                // that it is stacked on, or none
  void LetCut(bool isCuttable) { SetCuttable(isCuttable); }
  void FitGrip();  // a tower is taken hold of wherever it is touched

 protected:
  void OnCreated() override;
  Ref<TYDraggableObject> Carried() override;
  void OnSlice(TYDraggableObject& slice) override;
  void OnEaten() override;
  void OnWentHome() override;

 private:
  void ShowPlate(bool isShown);
  void ShowGhost();
  void HideGhost();

  Ref<TYSocket> ghostSocket;
};

// A slice takes along what sat on its piece of the cake, and sends it home when it leaves itself.
class TYCBakerySlice : public Extensions::SliceOfCake {
 public:
  [[needed]] Ref<TYSocket> top, side;

  // What sits on the next piece of the cake, when so many slices are left after it.
  void TakeShareOf(const Component& cake, int slicesLeft);

 private:
  void OnCreated();
  void Take(TYSocket& place, bool isTop);
  void SendDecorationsHome();
};

}
