#include "save/rooms/state_machine_saver.h"

#include "engine/machines/state_machine.h"
#include "save/rooms/saver_text.h"

namespace Tillory::Custom {

namespace {

struct SavedKind {
  VariableKind kind;
  const char* key;
  bool StateMachineSaver::*isOn;
};
constexpr SavedKind savedKinds[] = {
    {VariableKind::Int, "integers", &StateMachineSaver::saveInt},
    {VariableKind::Bool, "boleans", &StateMachineSaver::saveBool},
    {VariableKind::Float, "floats", &StateMachineSaver::saveFloat},
    {VariableKind::Text, "strings", &StateMachineSaver::saveString},
    {VariableKind::Vector3, "vector3s", &StateMachineSaver::saveVector3},
    {VariableKind::Vector2, "vector2s", &StateMachineSaver::saveVector2},
    {VariableKind::Color, "colors", &StateMachineSaver::saveColor},
};

Json WriteVariable(VariableKind kind, const MachineValue& value) {
  switch (kind) {
    case VariableKind::Int:
      return static_cast<int32_t>(value.number);
    case VariableKind::Bool:
      return value.number != 0;
    case VariableKind::Float:
      return std::isfinite(value.number) ? JsonNumber(static_cast<float>(value.number)) : Json(0);
    case VariableKind::Text:
      return value.text;
    case VariableKind::Color:
      return NamedParts("rgba", &value.color.r);
    default:
      return NamedParts(kind == VariableKind::Vector2 ? "xy" : "xyz", &value.place.x);
  }
}

void ReadVariable(VariableKind kind, MachineValue& value, const Json& json) {
  switch (kind) {
    case VariableKind::Int:
      value.number = json.get<int32_t>();
      break;
    case VariableKind::Bool:
      value.number = json.get<bool>();
      break;
    case VariableKind::Float:
      value.number = json.get<float>();
      break;
    case VariableKind::Text:
      value.text = json.get<std::string>();
      break;
    case VariableKind::Color:
      ReadNamedParts(json, "rgba", &value.color.r);
      break;
    default:
      ReadNamedParts(json, kind == VariableKind::Vector2 ? "xy" : "xyz", &value.place.x);
  }
}

}

void StateMachineSaver::OnCreated() {
  _stateMachine = GetComponent<StateMachine>();
  if (_stateMachine) _stateMachine->CreateEarly();  // it may have to enter a state at once
  StaticSaverBase::OnCreated();
}

std::string StateMachineSaver::GetData() {
  Json json = {{"state", saveState ? _stateMachine->State() : ""}};
  for (auto& [kind, key, isOn] : savedKinds) {
    Json& entries = json[key] = Json::array();
    if (!(this->*isOn)) continue;
    for (auto& variable : _stateMachine->Variables()) {
      if (variable.kind == kind)
        entries.push_back({{"name", variable.name}, {"value", WriteVariable(kind, variable.value)}});
    }
  }
  return AsciiText(json);
}

void StateMachineSaver::SetData(std::string_view data) {
  const Json json = ParseJson(data);
  for (auto& [kind, key, isOn] : savedKinds) {
    if (!(this->*isOn) || !json.contains(key)) continue;
    for (const Json& entry : json[key]) {
      MachineVariable* variable = _stateMachine->Find(kind, entry.at("name").get_ref<const std::string&>());
      if (variable) ReadVariable(kind, variable->value, entry.at("value"));
    }
  }
  if (saveState) _stateMachine->SetState(json.at("state").get_ref<const std::string&>());
}

}
