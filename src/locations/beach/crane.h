#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory {
class LineRenderer;
}

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom::Beach {

// Hangs on a rope above the sea, and takes whatever lies below its object down to the sea floor, or back up. Its lever,
// a film of frames, goes with it.
class TYCBeachCrane : public TYBehaviour {
 public:
  RSceneObject beachParent, underwaterParent;  // where it hangs above, and where it comes out below
  RComponent rBeachLine, rUnderwaterLine;      // the ropes, each beside it in its level: their second point follows it
  RComponent rLeverClickable;
  float surfaceDepth = 1.7f, underwaterDepth = 7.3f;
  bool isSubmerged = false;  // or on the way down

 private:
  void OnStarted();
  void OnBeforeSave();
  void HandleLeverOnPointerDown();
  void HandleOnEndAnimationReached() { StartRoutine(Submerge()); }
  void HandleOnStartAnimReached() { StartRoutine(Surface()); }
  Routine Submerge();
  Routine Surface();
  Routine Travel(Ref<LineRenderer> rope, float height, float seconds);
  void MoveCraneTo(const RSceneObject& parent, float yOffset);
  void SetLineRenderer(const Ref<LineRenderer>& rope);
  void EnableLever(bool isEnabled);

  Ref<Extensions::TYEObjectAnimation> leverAnimation;
};

}
