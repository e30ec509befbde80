#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/objects/registry.h"

namespace Tillory {

class Component;
class SceneObject;

enum class VariableKind : uint8_t { Bool, Int, Float, Text, Vector2, Vector3, Color, SceneObject, Object, Array };

// What a variable holds; each kind reads the member that suits it.
struct MachineValue {
  double number = 0;  // 1 for true
  std::string text;
  Vector3 place;  // Vector2, Vector3
  Color color{0, 0, 0, 0};
  Ref<Object> object;  // SceneObject, Object
};

// Something that a machine remembers.
struct MachineVariable {
  std::string name;
  VariableKind kind = VariableKind::Bool;
  VariableKind elementKind = VariableKind::Bool;  // of an Array
  std::string type;                               // the class of an Object, or of an Array's
  MachineValue value;
  std::vector<MachineValue> elements;

  bool IsSameType(const MachineVariable& other) const {
    return kind == other.kind && elementKind == other.elementKind && type == other.type;
  }
  // What it holds, for the rest of the game; a list is none of that.
  Value ToValue() const;
  // False, and nothing changed, when it can't hold that.
  bool Take(const Value& from);
};

// The component that a member such as "SpriteRenderer.color" belongs to, and the member's own name; nullptr when it
// isn't there.
std::pair<Component*, std::string_view> FindSetting(SceneObject* object, std::string_view member);
// Members of a component or an asset by name. None when there is no such member, or it is no single value.
Value ReadMember(Object& owner, std::string_view name);
bool WriteMember(Object& owner, std::string_view name, const Value& value);

}
