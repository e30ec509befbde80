#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Extensions {

// Keeps lines stretched between pairs of objects: a leash, the string of a kite.
class TYELineFollow : public TYBehaviour {
 public:
  struct LineData {
    RComponent line;  // a LineRenderer with two points
    RSceneObject start, end;
  };

  std::vector<LineData> lineData;
  int32_t order = 0;  // above 0, the lines are drawn with it

  void ConnectLine();           // once
  void FollowLine(float time);  // each frame for so many seconds; with 0 until it is stopped
  void StopFollow();

 private:
  void OnStarted() { ConnectLine(); }
  Routine YFollowLine(float time);
  std::string Tag() const { return Text("followline", InstanceId()); }
};

// Is where another object is, and turned as that is.
class TYEFollowing : public TYBehaviour {
 public:
  RComponent followSceneObject;  // its transform

 private:
  void OnFrame();
};

// An arm of two parts that reaches for something. Its object turns at the shoulder and its first child at the elbow;
// both point along x. What it hangs on isn't turned.
class TYEInverseKinematic : public Behaviour {
 public:
  RSceneObject RtargetPos;
  bool invert = false;              // the elbow bends the other way
  bool toggleIK = false;            // or else it only works out the angles
  [[needed]] float d1 = 0, d2 = 0;  // the parts' lengths

  // As last worked out; the angles are radians, the second one from the first part.
  [[not_saved]] bool outOfRange = false;
  [[not_saved]] float theta1 = 0, theta2 = 0;

  Ref<Transform> TargetPos();
  Ref<Transform> Firstchild();
  void UpdateBones();  // takes its target anew
  void MoveBones();    // once: who wants it to follow calls again

 private:
  void OnStarted() { UpdateBones(); }

  Ref<Transform> firstChild, targetPos;
  bool hasMissedTarget = false;  // and said so
};

}
