#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

// Tools that a child works on cars with. They change nothing there.
namespace Tillory::Custom {

// The base of all three: held over a car they work, again and again.
class RepairTool : public TYInteractive {
 public:
  Ref<AudioClip> working;

 protected:
  RepairTool() = default;
  void OnPointerHold(Sender sender, Vector2 finger) override;
  // Once. Only its pictures move: however it ends, the tool itself is as it was.
  virtual Routine InUse() = 0;
  Ref<Transform> Picture(int number = 0);

 private:
  void OnStarted();
  void OnDisabled();

  RoutineHandle use;
  OwnSound sound{*this, working};
};

// A spanner, which turns.
class TYCGarageTool : public RepairTool {
 protected:
  Routine InUse() override;
};

// A screwdriver with a motor, which pokes.
class TYCGarageScrew : public RepairTool {
 protected:
  Routine InUse() override;
};

// Pliers, which snap.
class TYCGaragePliers : public RepairTool {
 public:
  [[needed]] Ref<SceneObject> left, right;  // its jaws

 protected:
  Routine InUse() override;
};

}
