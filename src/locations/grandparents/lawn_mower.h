#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Grandparents {

// A lawn mower. Its switch lets it drive to the left for as long as there is lawn below its front wheel, and what it
// cuts grows again. The lawn is whatever has "GrassLayer" in its name, and a tuft has "Grass1" in it.
class TYCGrandparentsLawnMower : public TYBehaviour {
 public:
  struct GrassSubClass {
    RSceneObject grass;  // its first child shows it tall, its second one cut
    bool hasBeenCut = false;
  };

  [[needed]] std::vector<GrassSubClass> grasses;
  float regenTime = 0;  // seconds until a tuft is tall again
  [[needed]] Ref<AudioClip> lawnMowerSound;
  [[needed]] Ref<TYClickableObject> switchHandle, handleHandle;  // with an animator that has the states "On" and "Off"
  [[needed]] Ref<Transform> firstWheel;
  [[needed]] Ref<Transform> betweenWheels;  // cuts; an effect on it shows that

 private:
  void OnStarted();
  void HandleSwitcher();
  void HandleHandler();
  void HandleMouseDownLawnMower();
  Routine YMove();
  bool IsOnTheGround() const;
  void CutGrass();
  Routine GrowBack(size_t tuft);
  void ShowTuft(GrassSubClass& tuft, bool isCut);

  bool switcherIsOn = false, handleIsOn = false;
  OwnSound lawnMowerSoundAc{*this, lawnMowerSound, {.loop = true, .is3D = false}};
  RoutineHandle mowerMover;
};

}
