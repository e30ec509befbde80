#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/touch/clickable.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom {

// Three buttons mix the colour, and a tap on the machine puts three scoops of it on an empty cone. A cone is food of
// six pieces: three of wafer, then the scoops.
class TYCStoresIcecreamMachine : public TYInteractive {
 public:
  enum class CreamColor : int32_t { BLUE, RED, ORANGE, PURPLE, GREEN, YELLOW, RAINBOW, NONE };
  struct IceCreamType {
    CreamColor icecreamColor = CreamColor::BLUE;
    std::vector<Ref<Sprite>> sprites;  // the three scoops, from below
  };
  static constexpr int emptyCone = 2, fullCone = 5;  // states of the food

  std::vector<IceCreamType> icecreamTypes;
  [[needed]] Ref<TYSocket> coneSocket;
  RComponent liquidAnim;  // the animator of the stream, with "Flowing" and "Default"
  RSceneObject machineOn, machineOff;
  RSceneObject blueOn, blueOff, yellowOn, yellowOff, redOn, redOff;
  std::vector<Ref<Sprite>> liquidSprites;
  Ref<TYClickableObject> blueClick, yellowClick, redClick;
  CreamColor currentColor = CreamColor::BLUE;
  bool blue = false, yellow = false, red = false;
  Ref<AudioClip> onSound;

  Event<> OnIceCreamMade;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void PressColor(TYClickableObject& button, Vector2);
  void ComputeColor();
  Routine LiquidAnimation();
  Routine MakeIceCream();
  bool AddScoop();
  void StopStream();
  void Finish();
  void OnBeforeSave() { Finish(); }
  Ref<SpriteRenderer> Stream() const;

  OwnSound hum{*this, onSound};
  Ref<Extensions::TYEFoodItem> cone;
  size_t typeNum = 0;
  bool isOn = false;
};

// Beside the spawner of the cones: each comes out empty.
class TYCStoresConeSpawnerHelper : public TYBehaviour {
 private:
  void OnStarted();
  void HandleOnDraggableSpawned(Sender spawner, TYDraggableObject& cone);
};

}
