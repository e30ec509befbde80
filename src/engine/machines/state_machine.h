#pragma once
#include "engine/machines/machine_plan.h"
#include "engine/machines/state_action.h"

namespace Tillory {

// Does what its plan says: it is in one state at a time, and events take it to others.
class StateMachine : public Behaviour {
 public:
  std::string name;  // tells several on an object apart
  Ref<MachinePlan> plan;
  // In content only those that are to differ from the plan. Variables() has them all.
  std::vector<MachineVariable> variables;

  // The state that it leads to has been entered when the call returns. Nothing comes of an unknown event.
  void Send(std::string_view event);
  // None while it is switched off. One that doesn't exist changes nothing.
  [[not_saved, property(state, State, SetState)]] const std::string& State() const;
  void SetState(std::string_view state);

  // Also of a machine that was never active. One that is missing reads as false, 0 or none.
  std::vector<MachineVariable>& Variables();
  MachineVariable* Find(std::string_view variable);
  MachineVariable* Find(VariableKind kind, std::string_view variable);

  bool GetBool(std::string_view variable) { return Get(VariableKind::Bool, variable).number != 0; }
  int GetInt(std::string_view variable) { return static_cast<int>(Get(VariableKind::Int, variable).number); }
  float GetFloat(std::string_view variable) { return static_cast<float>(Get(VariableKind::Float, variable).number); }
  std::string GetText(std::string_view variable) { return Get(VariableKind::Text, variable).text; }
  Vector2 GetVector2(std::string_view variable) { return Get(VariableKind::Vector2, variable).place; }
  Vector3 GetVector3(std::string_view variable) { return Get(VariableKind::Vector3, variable).place; }
  Color GetColor(std::string_view variable) { return Get(VariableKind::Color, variable).color; }
  Ref<SceneObject> GetSceneObject(std::string_view variable) {
    return Get(VariableKind::SceneObject, variable).object.As<SceneObject>();
  }
  template <class T = Object>
  Ref<T> GetObject(std::string_view variable) {
    return Get(VariableKind::Object, variable).object.As<T>();
  }
  std::vector<MachineValue>* GetArray(std::string_view variable);  // or nullptr

  void SetBool(std::string_view variable, bool value) { Set(VariableKind::Bool, variable, value); }
  void SetInt(std::string_view variable, int value) { Set(VariableKind::Int, variable, value); }
  void SetFloat(std::string_view variable, float value) { Set(VariableKind::Float, variable, value); }
  void SetText(std::string_view variable, std::string_view value) {
    Set(VariableKind::Text, variable, std::string(value));
  }
  void SetVector2(std::string_view variable, Vector2 value) { Set(VariableKind::Vector2, variable, value); }
  void SetVector3(std::string_view variable, const Vector3& value) { Set(VariableKind::Vector3, variable, value); }
  void SetColor(std::string_view variable, const Color& value) { Set(VariableKind::Color, variable, value); }
  void SetSceneObject(std::string_view variable, Ref<SceneObject> value) {
    Set(VariableKind::SceneObject, variable, value);
  }
  void SetObject(std::string_view variable, Ref<Object> value) { Set(VariableKind::Object, variable, value); }

  // All of it but the objects that it refers to, as a line of JSON.
  std::string ToText();
  // Becomes what the text says and begins anew. Returns the state that was written, for SetState(); throws when the
  // text can't be read.
  std::string FromText(std::string_view text);

 private:
  void OnCreated();
  void OnEnabled();
  void OnStarted();
  void OnFrame();
  void OnDisabled();

  MachineValue Get(VariableKind kind, std::string_view variable);
  void Set(VariableKind kind, std::string_view variable, const Value& value);
  void FindObject(MachineVariable& variable, MachineValue& value);
  void MakeActions();
  bool Begin();
  void Enter(int state);
  void Leave();
  void GoOn();
  bool Follow(const std::vector<MachineTransition>& transitions, std::string_view event);

  Ref<MachinePlan> prepared;                                       // whose variables these are
  std::vector<std::vector<std::unique_ptr<StateAction>>> actions;  // of each state
  int current = -1;
  int entries = 0;  // how often it entered a state or was switched off
  int depth = 0;    // changes within changes
  bool isLeaving = false;
  bool hasStarted = false;
};

}
