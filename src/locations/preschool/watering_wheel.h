#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"

namespace Tillory::Extensions {
class TYESeedBag;
}

namespace Tillory::Custom {

// A wheel that opens the water over a flower bed: one tap turns it on, the next one off. Its angle tells whether it is
// open, also after a restart. The bed's own effects are the water, and its own sound is heard with them.
class TYCPreschoolWaterSeeds : public TYInteractive {
 public:
  [[needed]] RSceneObject seedAreaR;  // the bed
  Ref<AudioClip> sound;               // of the wheel

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void LetWaterRun();
  Routine SpinWheel();
  Routine GrowRoutine();

  OwnSound ac{*this, sound};
  RoutineHandle growRoutine;
  bool watering = false;
  bool isPlaying = false;
};

// A bed that is sown when the game begins, one bag for each hole. It stands longer without water than others do, so
// that it still lives when a child comes to it.
class TYCPreschoolSownBed : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<Extensions::TYESeedBag>> bags;
  bool isSown = false;

 private:
  Routine OnStarted();
};

}
