#pragma once
#include "engine/animation/animator_controller.h"

namespace Tillory {

enum class AnimatorUpdateMode { Normal, WithPhysics, UnscaledTime };
enum class AnimatorCullingMode { AlwaysAnimate, CullTransforms, CullCompletely };

// Moves and changes its object and those below it as the state says that it is in. Taken off with its object it begins
// anew; switched off by itself it stands still and goes on later.
class Animator : public Behaviour {
 public:
  // Only stored, like all that no comment explains.
  Vector3 rootPosition;
  Quaternion rootRotation;
  bool applyRootMotion = false;
  bool linearVelocityBlending = false;
  AnimatorUpdateMode updateMode = AnimatorUpdateMode::Normal;  // UnscaledTime goes on while the game's time stands
  bool stabilizeFeet = false;
  float feetPivotActive = 1;
  float speed = 1;  // 0 pauses
  AnimatorCullingMode cullingMode = AnimatorCullingMode::AlwaysAnimate;
  float recorderStartTime = -1;
  float recorderStopTime = -1;
  Ref<AnimatorController> runtimeAnimatorController;  // its states
  bool layersAffectMassCenter = false;
  bool logWarnings = true;
  bool fireEvents = true;  // calls the methods that its states mark

  // Goes into a state; one that it is in goes on. Its first picture is that of this frame.
  void Play(std::string_view state);
  // Begins in any case, at a share of the state's length.
  void Play(std::string_view state, float start);

  // Of the current state, also right after Play().
  [[not_saved, property(state, State, SetState)]] const std::string& State() const;
  void SetState(std::string_view state);
  bool IsIn(std::string_view state) const { return State() == state; }
  float Length() const;          // seconds
  float NormalizedTime() const;  // how often it was played through; also grows when it doesn't repeat

  // What transitions ask for. A trigger stays set until one uses it.
  void SetBool(std::string_view parameter, bool value) { SetInteger(parameter, value); }
  void SetInteger(std::string_view parameter, int value);
  void SetTrigger(std::string_view parameter) { SetInteger(parameter, 1); }
  void ResetTrigger(std::string_view parameter) { SetInteger(parameter, 0); }
  bool GetBool(std::string_view parameter) const { return GetInteger(parameter) != 0; }
  int GetInteger(std::string_view parameter) const;

  // On, it stands still whatever its speed.
  void SetPlaybackMode(bool isOn) { isInPlaybackMode = isOn; }

 private:
  friend void AdvanceAnimators();
  // Where a channel of the controller is written to.
  struct Target {
    Ref<Component> part;
    const FieldInfo* field = nullptr;
  };

  void OnEnabled();
  void OnDisabled();
  void Forget();
  const AnimatorState* Current() const;
  int FindState(std::string_view name);
  void Enter(int state, double start = 0);
  void Advance();
  void Follow(double passed);
  void NoteCalls(const AnimatorState& state, double from, double to);
  void TellBehaviours();
  void FindTarget(size_t channel);
  void Write(size_t channel, const AnimationKey& from, const AnimationKey& to, float share);

  Ref<AnimatorController> known;  // whose state it is in
  int current = 0;
  double seconds = 0;     // since the state began, at its speed
  bool isFresh = true;    // nobody saw the state yet
  bool isResting = true;  // what the state doesn't change is still to be put back
  bool isInPlaybackMode = false;
  std::vector<std::pair<std::string, int>> parameters;
  Ref<AnimatorController> bound;  // whose channels the targets are
  std::vector<Target> targets;
  std::vector<const AnimationCall*> calls;        // that are due
  int entries = 0, toldEntries = 0;               // how often it went into a state
  std::vector<Ref<AnimatorStateBehaviour>> told;  // those who know that it is in one
};

// Step 6 of the frame.
void AdvanceAnimators();

}
