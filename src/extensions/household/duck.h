#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/sockets/socket_tag.h"

namespace Tillory::Extensions {

// A wind-up duck: switched on in the water it swims from side to side. Its picture looks left.
class TYEDuck : public TYInteractive {
 public:
  Ref<AudioClip> duckSound;
  Ref<Transform> targetPoint;                  // only stored
  [[needed]] Ref<TYClickableObject> switcher;  // beside an animator: "On", "Wind" (ashore) and "Default"
  TYSocketTag sock;                            // of the water

 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  void HandleSwitcher();
  void Switch(bool on);
  Routine YMove(float minX, float maxX);

  bool isOn = false, isInWater = false;
  OwnSound duckSoundAc{*this, duckSound, {.loop = true}};
};

// The socket in which ducks swim, as far as a trigger on the layer "Water" below it reaches. It is there from when a
// tub is full until that drains. Its own object stays on, or it wouldn't start after a load: it hides its colliders and
// its children.
class TYEDuckSwimmingArea : public TYBehaviour {
 public:
  std::vector<RComponent> bathtub;  // anything on the tubs' objects

 private:
  Routine OnStarted();
  void HandleFull() { Show(true); }
  void HandleEmptyingTub() { Show(false); }
  void Show(bool isShown);
};

}
