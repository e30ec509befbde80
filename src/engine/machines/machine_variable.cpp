/*
 * Carries values between the loosely typed Value and two typed stores: the variables of a machine,
 * and the members of components or assets that are looked up by name in their class. ToValue and
 * Take are counterparts, and both go by the variable's own kind, which neither changes.
 * FindSetting splits a dotted name into a component and the rest of the name, which ReadMember and
 * WriteMember can then look up in that component's class. Those two reach the field through a
 * FieldAccess and let UseWhole choose the integer type of the field's width. What doesn't fit ends
 * in an empty Value or in false.
 */
#include "engine/machines/machine_variable.h"

#include "engine/objects/scene_object.h"

namespace Tillory {

Value MachineVariable::ToValue() const {
  switch (kind) {
    case VariableKind::Bool:
      return value.number != 0;
    case VariableKind::Int:
      return static_cast<int>(value.number);
    case VariableKind::Float:
      return static_cast<float>(value.number);
    case VariableKind::Text:
      return value.text;
    case VariableKind::Vector2:
      // Both vector kinds are kept in the three-part place, so a Vector2 is cut out of it here.
      return Vector2(value.place);
    case VariableKind::Vector3:
      return value.place;
    case VariableKind::Color:
      return value.color;
    case VariableKind::SceneObject:
    case VariableKind::Object:
      return value.object;
    case VariableKind::Array:
      break;
  }
  return {};
}

bool MachineVariable::Take(const Value& from) {
  const Value::Kind given = from.GetKind();
  switch (kind) {
    case VariableKind::Bool:
      if (given != Value::Kind::Bool) return false;
      value.number = from.Number();
      return true;
    case VariableKind::Int:
      if (given != Value::Kind::Integer) return false;
      value.number = from.Number();
      return true;
    case VariableKind::Float:
      // A whole number may widen, so a Float takes 3 as 3.0, but the Int case above refuses a real
      // number, even 3.0.
      if (given != Value::Kind::Real && given != Value::Kind::Integer) return false;
      value.number = from.Number();
      return true;
    case VariableKind::Text:
      if (given != Value::Kind::Text) return false;
      value.text = from.Text();
      return true;
    case VariableKind::Vector2:
    case VariableKind::Vector3:
      // Either vector type suits either kind, since both end up in place.
      if (auto* flat = from.Other<Vector2>()) return value.place = *flat, true;
      if (auto* deep = from.Other<Vector3>()) return value.place = *deep, true;
      return false;
    case VariableKind::Color:
      if (auto* color = from.Other<Color>()) return value.color = *color, true;
      return false;
    case VariableKind::SceneObject:
    case VariableKind::Object: {
      if (given != Value::Kind::Object) return false;
      const ClassInfo* wanted =
          kind == VariableKind::SceneObject ? &ClassInfo::Of<SceneObject>() : ClassInfo::Find(type);
      // An empty reference is taken whatever the class, which is how a variable is cleared. A
      // target must be of the wanted class or derive from it, and when no class is found for type,
      // nothing but an empty reference gets in.
      if (from.Target() && (!wanted || !from.Target()->Class().IsA(*wanted))) return false;
      value.object = from.Target();
      return true;
    }
    case VariableKind::Array:
      break;
  }
  return false;
}

// Calls `use` with a whole number's own type.
template <class Use>
static bool UseWhole(const TypeInfo& type, Use use) {
  const bool isSigned = type.kind == TypeKind::Enum || type.kind == TypeKind::Int8 || type.kind == TypeKind::Int16 ||
                        type.kind == TypeKind::Int32 || type.kind == TypeKind::Int64;
  // Relies on TypeKind listing the whole-number kinds side by side from Int8 to UInt64.
  if (!isSigned && (type.kind < TypeKind::Int8 || type.kind > TypeKind::UInt64)) return false;
  // The zero handed to `use` carries no value; only its type matters.
  switch (type.size) {
    case 1:
      isSigned ? use(int8_t()) : use(uint8_t());
      break;
    case 2:
      isSigned ? use(int16_t()) : use(uint16_t());
      break;
    case 4:
      isSigned ? use(int32_t()) : use(uint32_t());
      break;
    default:
      isSigned ? use(int64_t()) : use(uint64_t());
  }
  return true;
}

std::pair<Component*, std::string_view> FindSetting(SceneObject* object, std::string_view member) {
  // For "SpriteRenderer.color" the dot is at 14, so the class is the first 14 characters and the
  // member starts at 15. Without a dot the position becomes the full length, the whole text is the
  // class name and the member name is empty.
  size_t dot = std::min(member.find('.'), member.size());
  const ClassInfo* type = ClassInfo::Find(member.substr(0, dot));
  if (object && type) {
    for (auto& component : object->Components()) {
      // The first component that fits wins. The name returned is a view into the caller's text and
      // must not outlive it.
      if (component->Class().IsA(*type)) return {component.get(), member.substr(std::min(dot + 1, member.size()))};
    }
  }
  return {};
}

Value ReadMember(Object& owner, std::string_view name) {
  const FieldInfo* field = owner.Class().FindField(name);
  if (!field || !field->type->IsStored()) return {};
  FieldAccess access(*field, &owner);
  Value value;
  // The cast is unchecked, so each case has to pass exactly the type that its TypeKind stands for.
  auto read = [&]<class T>(T) { value = *static_cast<const T*>(access.Get()); };
  switch (field->type->kind) {
    case TypeKind::Bool:
      read(bool());
      break;
    case TypeKind::Float:
      read(float());
      break;
    case TypeKind::Double:
      read(double());
      break;
    case TypeKind::Text:
      read(std::string());
      break;
    case TypeKind::Vector2:
      read(Vector2());
      break;
    case TypeKind::Vector3:
      read(Vector3());
      break;
    case TypeKind::Quaternion:
      read(Quaternion());
      break;
    case TypeKind::Color:
      read(Color());
      break;
    case TypeKind::Reference:
      value = Ref<Object>(static_cast<Reference*>(access.Get())->Target());
      break;
    default:
      UseWhole(*field->type, read);
  }
  return value;
}

bool WriteMember(Object& owner, std::string_view name, const Value& value) {
  const FieldInfo* field = owner.Class().FindField(name);
  if (!field || !field->type->IsStored()) return false;
  FieldAccess access(*field, &owner);
  // A null pointer means that the value doesn't fit the field, which lets each case pass on a
  // failed lookup as it is. Store follows the copy, and only when there was one.
  auto write = [&]<class T>(const T* from) {
    if (!from) return false;
    *static_cast<T*>(access.Get()) = *from;
    access.Store();
    return true;
  };
  // These are named locals because write takes an address.
  const double number = value.Number();
  const auto real = static_cast<float>(number);
  const bool isNumber = value.IsNumber(), isTrue = number != 0;
  switch (field->type->kind) {
    case TypeKind::Bool:
      return write(isNumber ? &isTrue : nullptr);
    case TypeKind::Float:
      return write(isNumber ? &real : nullptr);
    case TypeKind::Double:
      return write(isNumber ? &number : nullptr);
    case TypeKind::Text: {
      if (!isNumber && value.GetKind() != Value::Kind::Text) return false;
      // A number given to a text member is written out as text.
      const std::string text = isNumber ? Text(number) : value.Text();
      return write(&text);
    }
    case TypeKind::Vector2:
      return write(value.Other<Vector2>());
    case TypeKind::Vector3:
      return write(value.Other<Vector3>());
    case TypeKind::Quaternion:
      return write(value.Other<Quaternion>());
    case TypeKind::Color:
      return write(value.Other<Color>());
    case TypeKind::Reference: {
      const Reference target = value.Target();
      const ClassInfo& wanted = *field->type->target;
      // An empty reference fits every field. A class that has its own isImplementedBy test is
      // asked through that, the others by descent.
      const bool fits = !target || (wanted.isImplementedBy ? wanted.isImplementedBy(*target.Target())
                                                           : target.Target()->Class().IsA(wanted));
      return write(value.GetKind() == Value::Kind::Object && fits ? &target : nullptr);
    }
    default: {
      // UseWhole's own result tells only whether the field is a whole number, so the outcome of
      // the write comes out through this flag. It stays false for kinds that have no case here.
      bool isWritten = false;
      if (!isNumber) return false;
      UseWhole(*field->type, [&]<class T>(T) {
        const T whole = static_cast<T>(value.Integer());
        isWritten = write(&whole);
      });
      return isWritten;
    }
  }
}

}
