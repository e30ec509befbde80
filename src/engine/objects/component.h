#pragma once
#include <string_view>
#include <vector>

#include "engine/objects/registry.h"

namespace Tillory {

class SceneObject;
class Transform;
class RoutineHandle;

// For SetDoNotSave: no save holds it, nor what lies below it.
inline constexpr int neverSaved = 52;

// What gives a scene object its behaviour. Its public members are its settings. The engine tells it what happens by
// calling the methods that it has, private ones too: OnCreated, OnEnabled, OnStarted (may be a routine), OnFrame,
// OnLateFrame, OnDisabled, OnDestroyed, OnAppPause and the others listed as Notice. Where its base has the same one, it
// overrides that and calls it.
class Component : public Object {
 public:
  SceneObject& object;
  Transform& transform;

  ~Component() override;

  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool enabled);
  // Enabled on an object that is active in the hierarchy.
  bool IsActiveAndEnabled() const;
  // Bits that saves read: see neverSaved.
  int DoNotSave() const { return doNotSaveFlags; }
  void SetDoNotSave(int flags) { doNotSaveFlags = static_cast<uint8_t>(flags); }

  // Searches, by class or by interface. Those below skip inactive objects unless told otherwise.
  template <class T>
  Ref<T> GetComponent() const;
  template <class T>
  Ref<T> GetComponentBelow(bool inactiveToo = false) const;  // on the object itself or below it
  template <class T>
  Ref<T> GetComponentAbove() const;  // on the object itself or above it
  template <class T>
  std::vector<Ref<T>> GetComponents() const;
  template <class T>
  std::vector<Ref<T>> GetComponentsBelow(bool inactiveToo = false) const;

  // Whether a setting that it can't do without is there: if (!Needs(lid, "lid")) return;
  // A missing reference, an empty list or text, or a 0 is logged as an error, once, with the object's path.
  template <class Setting>
  bool Needs(const Setting& setting, std::string_view name) const {
    bool isThere;
    if constexpr (requires { setting.empty(); }) isThere = !setting.empty();
    else if constexpr (requires { setting.IsAssigned(); }) isThere = setting.IsAssigned();
    else isThere = static_cast<bool>(setting);
    if (!isThere) ComplainOnce(name, " isn't set");
    return isThere;
  }
  // The same for any other fault of its settings: ComplainOnce("it has fewer pictures than steps");
  void ComplainOnce(std::string_view fault, std::string_view more = {}) const;

  // Hosts a routine; its first step runs inside this call.
  RoutineHandle StartRoutine(Routine routine);
  RoutineHandle StartRoutine(std::string_view method, const Value& argument = {});
  void StopRoutine(const RoutineHandle& handle);
  void StopRoutine(std::string_view method);
  void StopAllRoutines();

  // Calls a method of this component by name, later, in game time; also while it is disabled or inactive.
  void CallLater(std::string_view method, float delay);
  void CallRepeatedly(std::string_view method, float delay, float period);
  void CancelCalls(std::string_view method);
  void CancelCalls();
  bool HasCalls(std::string_view method) const;

  // Runs OnCreated now although the object has never been active; activation won't run it again.
  void CreateEarly();
  bool IsCreated() const { return life == Life::BeingCreated || life == Life::Created; }

 protected:
  Component();

 private:
  friend class SceneObject;
  friend class Destruction;
  friend class Passes;
  friend class RoutineService;
  enum class Life : uint8_t { Made, BeingCreated, Created, Ended };
  bool ShouldLive() const;
  // Enters or leaves the state in which it gets its frame's notices.
  void UpdateLive();

  void* firstRoutine = nullptr;  // the routine service's list of what this component hosts
  uint8_t doNotSaveFlags = 0;
  Life life = Life::Made;
  bool enabled = true;
  bool live = false;  // OnEnabled was sent, OnDisabled not yet
  bool started = false;
  bool waitsForStart = false;
  bool inStepPass = false;
  bool inFramePass = false;
  bool inLatePass = false;
};

// A component with a switch that data sets and saves hold.
class [[property(enabled, IsEnabled, SetEnabled)]] Behaviour : public Component {};

}
