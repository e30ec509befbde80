#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/taps/tap_switch.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom {

// While it spins, a bare stick that is held in its bowl becomes a cotton candy. A stick is food with "88_food_cotton"
// in its name, and lies at -90 degrees in the finger.
class TYCStoresCottonCandyMachine : public Extensions::TapSwitch {
 public:
  Ref<TYHovering> hoverArea;
  RSceneObject indicatorOn, indicatorOff;
  RSceneObject switcher;   // its picture is upside down while it is on
  RSceneObject candyAnim;  // has a TYEObjectAnimation
  Ref<AudioClip> loop;
  bool isOn = false;

  Event<> OnCottonCandyMade;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override { DoAfterLoad(); }
  OwnSound* SoundWhileOn() override { return &whirr; }
  void OnStarted() override;

 private:
  void HandleAfterLoad();
  void DoAfterLoad();
  void HandleEntered(Sender bowl, TYDraggableObject& toy, Vector2);
  void HandleLeft(Sender bowl, TYDraggableObject& toy, Vector2);
  void MakeCottonCandy();

  OwnSound whirr{*this, loop, {.loop = true}};
  Ref<Extensions::TYEFoodItem> candyStick;  // in the bowl
};

}
