#pragma once
#include "engine/content/asset.h"
#include "engine/objects/component.h"

namespace Tillory {

class Animator;
class Sprite;

// Position, angle and scale are the object's own, in the plane; shown, sprite, color and order those of what it draws.
enum class AnimatedProperty : uint8_t { Active, Shown, Sprite, Color, Order, Position, Angle, Scale };

// What a property is at a time. Each property reads the member that suits it.
struct AnimationKey {
  float time = 0;
  float number = 0;  // angle, order; 1 for yes
  Vector2 pair;      // position, scale
  Color color;
  Ref<Sprite> sprite;
};

struct AnimationTrack {
  std::string object;  // "Cord/Bulb", from the animator's object down; empty for itself
  AnimatedProperty property = AnimatedProperty::Active;
  bool stepped = false;            // each key holds until the next one
  std::vector<AnimationKey> keys;  // in order of time
};

enum class AnimationArgument : uint8_t { None, Number, Text };

// Calls a method of the components beside the animator.
struct AnimationCall {
  float time = 0;
  std::string method;
  AnimationArgument kind = AnimationArgument::None;
  float number = 0;
  std::string text;
};

struct AnimatorTransition {
  std::string state;
  std::string parameter;
  int32_t value = 1;       // of a number; 1 for true
  bool isTrigger = false;  // it is used up
};

// Attached to a state, it hears of every animator that is in it. It keeps its members from one time to the next.
class AnimatorStateBehaviour : public Asset {
 public:
  virtual void OnStateEntered(Animator&) {}
  virtual void OnStateFrame(Animator&) {}
  virtual void OnStateLeft(Animator&) {}
};

struct AnimatorState {
  std::string name;
  float speed = 1;
  float length = 0;  // in seconds, at speed 1
  bool loop = false;
  std::string next;  // the state that follows at the end; without one the end is held
  std::vector<AnimatorTransition> transitions;
  std::vector<AnimationTrack> tracks;
  std::vector<AnimationCall> calls;
  std::vector<Ref<AnimatorStateBehaviour>> behaviours;

  // No picture is shorter than a frame.
  double ClipSeconds() const { return std::max(length, 1 / 30.f); }
};

// The states that an animator can be in. A property that a state doesn't mention is then as the first state that does
// begins with it.
class AnimatorController : public Asset {
 public:
  std::vector<AnimatorState> states;  // it begins in the first one

  int FindState(std::string_view name) const;  // or -1

 private:
  friend class Animator;
  // One property of one object, whichever states animate it.
  struct Channel {
    const AnimationTrack* first;
    bool isMissed = false;  // some animator had no such object, and the log says so
  };
  struct Plan {
    std::vector<size_t> channels;  // of its tracks
    std::vector<size_t> resting;   // all others
  };
  void Prepare();

  std::vector<Channel> channels;
  std::vector<Plan> plans;  // of the states
};

}
