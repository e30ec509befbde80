#pragma once
#include "core/pool/references.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "locations/bakery/frame_door.h"

namespace Tillory::Extensions {
class TYECrafting;
}

namespace Tillory::Custom {

// The base of machines that bake what is poured into them. A mould with batter that is held over the funnel empties
// itself; then the child chooses a kind and its variety, and the product comes out into a socket.
class BatterMachine : public TYBehaviour {
 public:
  struct BreadResults {
    Ref<Sprite> breadResult;
    RSceneObject clickSpawner;  // hands it out, into the socket
  };
  struct BreadTypes {
    Ref<Sprite> breadType;
    std::vector<BreadResults> breadSpawnerAndSprite;
    int32_t currentBreadResultIndex = 0;
  };

  [[needed]] Ref<TYClickableObject> changeBread, changeBreadResults;  // one half chooses the next, the other the last
  Ref<Extensions::TYEInstantiateParticleSystem> psInst;               // the batter
  RComponent targetSock;
  int32_t currentBreadIndex = 0;
  [[needed]] Ref<SpriteRenderer> breadTypeSR, breadResultSR;
  [[needed]] std::vector<BreadTypes> breads;
  bool isPreparingFood = false;
  bool hasAccepted = false;  // there is batter in it
  float delay = 3;           // seconds that it bakes
  Ref<Extensions::TYEInstantiateParticleSystem> puffInst;
  Ref<Transform> readySwitch;  // its first child shows while the machine waits, the second while it bakes
  Ref<AudioClip> pouringClip;
  [[needed]] Ref<TYSocket> sock;  // the funnel

 protected:
  BatterMachine() = default;
  virtual Routine OnStarted();  // whoever overrides it calls this one last

  virtual bool IsNext(const TYClickableObject& selector, Vector2 finger) const = 0;
  virtual bool CanChooseType() const { return hasAccepted && !isPreparingFood; }
  virtual bool CanChooseResult() const { return CanChooseType(); }
  virtual void Show();      // what its flags say
  virtual void Accept() {}  // the batter is in
  virtual Routine Bake() = 0;

  virtual void OnBeforeSave() { EndPouring(true); }

  void BeginBaking();
  void Deliver();
  void Grow(const Ref<SpriteRenderer>& picture);

 private:
  bool IsNoMould(TYDraggableObject& toy, Vector2);
  void HoldMould(Sender sender, TYDraggableObject& toy, Vector2 position);
  void LeaveFunnel(Sender sender, TYDraggableObject& toy, Vector2 position);
  Routine Pour(Ref<Extensions::TYECrafting> batter);
  void EndPouring(bool atOnce);
  void Straighten();
  void ChooseType(Sender sender, Vector2 finger);
  void ChooseResult(Sender sender, Vector2 finger);
  void OnEnabled();
  void OnDisabled();

  BreadTypes& Type();
  BreadResults& Result();

  OwnSound pouringSound{*this, pouringClip, {.loop = true}};
  Ref<TYDraggableObject> mould;  // that is being poured out
  Ref<Transform> tilted;         // its pictures, or those of the last one
  RoutineHandle pouring, tilting;
  bool hasStarted = false;
};

// The cake machine: a shape is chosen and confirmed, then a colour. Its door opens at a tap, and to push out the cake
// before.
class TYCBakeyCakeMachinev2 : public BatterMachine {
 public:
  Event<> OnProductBaked;  // it begins to bake

  [[needed]] Ref<TYClickableObject> finishedChangeBread, finishedChangeBreadResults, doorHandler;
  [[needed]] std::vector<Ref<SceneObject>> door;  // its frames, from shut to open
  bool isOpen = false;
  Ref<AudioClip> openSound, closeSound;
  bool disableRightButton = true, disableLeftButton = true;  // the shape can't be chosen now; the colour can't
  Ref<AudioClip> workingSound;

 protected:
  Routine OnStarted() override;
  bool IsNext(const TYClickableObject& selector, Vector2 finger) const override;
  bool CanChooseType() const override { return !disableRightButton && !isPreparingFood; }
  bool CanChooseResult() const override { return !disableLeftButton && !isPreparingFood; }
  void Show() override;
  void Accept() override { disableRightButton = false; }
  Routine Bake() override;
  void OnBeforeSave() override;

 private:
  void ConfirmType();
  void Process();
  void TapDoor();
  void MoveDoor(bool opens);

  FrameDoor hatch{*this};
};

// The old machine, for rolls: its buttons choose by their upper and their lower half, and pulse while it waits for
// that.
class TYCBakeryCakeMachine : public BatterMachine {
 public:
  Ref<Transform> leftButtonAnimation, rightButtonAnimation, processButtonAnimatio;
  [[needed]] Ref<TYClickableObject> prepareFood;  // its first child shows while it bakes, the second at all other times

 protected:
  Routine OnStarted() override;
  bool IsNext(const TYClickableObject& selector, Vector2 finger) const override;
  void Show() override;
  Routine Bake() override;

 private:
  void Process();
  Routine Pulse();
  void EndPulse();

  RoutineHandle pulse;
};

}
