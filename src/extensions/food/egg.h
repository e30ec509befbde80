#pragma once
#include "core/sockets/socket_tag.h"
#include "extensions/food/fragile.h"
#include "extensions/food/visiting.h"

namespace Tillory::Extensions {

class TYEFire;
class TYEFryingPan;

// A raw egg: it fries in a pan on the hob, burns when it is left there, and is eaten from a plate with the egg fork.
class TYEEgg : public TYEFragile {
 public:
  Ref<AudioClip> burningEggSound;  // the sizzle
  Ref<Sprite> broken;              // on the floor
  Ref<Sprite> done;                // in the pan
  Ref<TYEFire> fire;
  std::vector<Ref<Sprite>> eatingState;  // the last one is shown after the first bite
  int32_t currState = 0;                 // the next of them
  bool isCooked = false;
  TYSocketTag sock;  // of pans
  // How it comes back; taken from it at the first start.
  Ref<Sprite> freshSprite;
  int32_t freshState = 0;

  void StartCooking(bool = true);  // unless it is at it
  void StopAllCooking();           // its flames go out; a burnt one leaves play
  void ChangeState();              // a bite

 protected:
  void OnCreated() override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;
  void Land(float height) override;
  void Renew() override;

 private:
  Routine Fry();
  void StopFrying();
  std::string FryTag() const { return Text("eggfry", InstanceId()); }

  bool isFrying = false;
  Ref<TYEFryingPan> lockedPan;  // while it lies burnt in it
  OwnSound burningEggSoundAc{*this, burningEggSound, {.loop = true}};
};

// Held over a plate with a fried egg it takes a bite of it, which is gone at a mouth.
class TYEFork : public TYESocketVisitor {
 public:
  [[needed]] Ref<Transform> egg;  // the bite
  TYSocketTag plateSocket;
  TYHoverTag charMouthHover, petMouthHover;
  bool isOverMouth = false, alreadyCalledMouth = false;
  bool isOverPlate = false, alreadyCalledPlate = false;

 protected:
  void OnCreated() override;
  bool HasBusinessAt(TYSocket& socket) override;
  void BeginVisit(TYSocket& socket) override;
  void EndVisit() override;
  void OnOverHoverEnter(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverDrag(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverExit(TYDraggableObject&, TYHovering&) override { isOverMouth = alreadyCalledMouth = false; }

 private:
  void EatingEgg();
  void HideBite();
};

}
