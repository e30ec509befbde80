#pragma once
#include "core/interactive.h"

namespace Tillory::Custom {

// A tap lets something grow or shrink: a parasol, a ghost in a vase. What has shrunk to a tenth is hidden; for that it
// must take half a second or more, since the last step stops short of the end.
class TYCHomeOnClickScale : public TYInteractive {
 public:
  enum class purpose { Increase, Decrease, Both };  // the first plays on odd taps, the second on even ones

  Ref<Transform> scalable;
  Vector2 intervall;  // its small scale, and its large one
  float delay = 0;
  float duration = 0;
  purpose myPurpose = purpose::Increase;

 protected:
  virtual void OnStarted();
  void OnPointerDown(Sender sender, Vector2 position) override;
  virtual void Scale();  // after the delay, the way that increase says

  bool increase = false;
  double endTime = 0;  // 0 unless a run goes on, or was broken off
  float lastTime = 0;  // what a run that was broken off had left

 private:
  Routine StartScale(float seconds);
  Routine Run(Vector3 startScale);
  void EndRun();
  void OnBeforeSave();

  Vector3 endScale;
  RoutineHandle run;
};

}
