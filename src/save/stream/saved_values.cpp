/*
 * Turns single values, described by their TypeInfo, into the bytes of a save and back. FormOf
 * tells how a value is framed; the caller writes the key and the markers, and WriteValue and
 * ReadValue handle only what stands between, so their cases must agree in width and order.
 * References travel as numbers, which ReadValue and ObjectOfId look up again, so components have
 * to be in the ComponentDictionary before references to them are read.
 */
#include "save/stream/saved_values.h"

#include <array>
#include <cassert>

#include "engine/content/resources.h"
#include "save/stream/saved_references.h"

namespace Tillory::FastSerializer {

// The form decides which markers surround a value, so a changed case makes existing saves
// unreadable. A reference to a component is a bare id and counts as Scalar, while one to an asset
// or a scene object is a Block between markers. A list of lists is None and is left out of the
// save.
SavedForm FormOf(const TypeInfo& type) {
  switch (type.kind) {
    case TypeKind::Vector2:
    case TypeKind::Vector3:
    case TypeKind::Vector4:
    case TypeKind::Quaternion:
    case TypeKind::Color:
    case TypeKind::Color32:
    case TypeKind::LayerMask:
      return SavedForm::Block;
    case TypeKind::Reference:
      switch (type.target->kind) {
        case ClassInfo::ComponentClass:
          return SavedForm::Scalar;
        case ClassInfo::InterfaceClass:
          return SavedForm::None;
        default:
          return SavedForm::Block;
      }
    case TypeKind::Record:
    case TypeKind::OptionalRecord:
      return SavedForm::Object;
    case TypeKind::List: {
      SavedForm items = FormOf(*type.element);
      return items == SavedForm::None || items == SavedForm::List ? SavedForm::None : SavedForm::List;
    }
    case TypeKind::Event:
    case TypeKind::Unstored:
      return SavedForm::None;
    default:
      return SavedForm::Scalar;
  }
}

namespace {

const SceneObject& RootOf(const SceneObject& object) {
  const Transform* root = &object.transform;
  while (root->ParentPointer()) root = root->ParentPointer();
  return root->object;
}

// Looks depth first, an object's own components before its children. IdOfComponent and
// ComponentOfId both rely on this order, because a template's number stands for the first match
// and for no other.
Component* FirstBelow(const SceneObject& object, const ClassInfo& type) {
  for (auto& component : object.Components()) {
    if (component->Class().IsA(type)) return component.get();
  }
  for (Transform* child : object.transform.Children()) {
    if (Component* found = FirstBelow(child->object, type)) return found;
  }
  return nullptr;
}

// Components are known by their instance ids. Those of templates, which no save holds, by their template's number.
int32_t IdOfComponent(const ClassInfo& type, const Reference& reference) {
  auto* component = static_cast<Component*>(reference.Target());
  if (!component) return 0;
  if (!component->object.IsActive()) {
    const SceneObject& root = RootOf(component->object);
    int32_t number = Resources::NumberOf(root);
    // The number names only the template, so it can stand for this component only if the search on
    // loading ends at the same one. A second component of that class in the template gets its
    // instance id instead.
    if (number != 0 && FirstBelow(root, type) == component) return number;
  }
  return component->InstanceId();
}

// Restored components go before templates. The last check turns an id that leads to a component of
// another class into nullptr.
Component* ComponentOfId(const ClassInfo& type, int32_t id) {
  Component* found = ComponentDictionary::GetComponentReference(id);
  if (!found && id != 0) {
    Object* root = Resources::Find(id, ClassTable<SceneObject>::info);
    if (root) found = FirstBelow(static_cast<SceneObject&>(*root), type);
  }
  return found && found->Class().IsA(type) ? found : nullptr;
}

bool IsAsset(const SceneObject& object) { return !object.IsActive() && Resources::NumberOf(RootOf(object)) != 0; }

// Saves hold all enumerations in four bytes.
int32_t ReadEnum(const TypeInfo& type, const void* from) {
  int32_t value = 0;
  std::memcpy(&value, from, std::min<size_t>(type.size, sizeof value));
  if (type.size >= sizeof value || type.enumeration->entries.empty()) return value;
  auto smallest = std::min_element(type.enumeration->entries.begin(), type.enumeration->entries.end(),
                                   [](auto& a, auto& b) { return a.value < b.value; });
  // A one-byte -1 arrives here as 255. With 24 unused bits, shifting left and back right copies
  // the sign bit down and gives -1 again; an enumeration without negative entries keeps 255.
  int unused = 32 - 8 * static_cast<int>(type.size);
  return smallest->value < 0 ? value << unused >> unused : value;
}

// A number that is none of the enumeration's would lead its users astray: it becomes 0, as what is missing does.
bool IsOneOf(const EnumInfo& enumeration, int64_t value) {
  int64_t bits = 0, largest = 0;
  for (auto& entry : enumeration.entries) {
    if (entry.value == value) return true;
    bits |= entry.value;
    largest = std::max(largest, entry.value);
  }
  // Entries that reach at least as high as their count are taken for bits that may be combined.
  // With 0, 1, 2 and 4 the largest is 4 and so is the count, so 3 passes and 8 doesn't; with 0, 1
  // and 2 the largest is below the count, so 3 is refused.
  bool isSetOfBits = largest >= static_cast<int64_t>(enumeration.entries.size());
  return isSetOfBits && value >= 0 && (value & ~bits) == 0;
}

// Fractions are cut off: 0.5 gives 127.5 and then 127. The comparison keeps NaN and huge values
// away from the cast to int32_t, which is undefined for them, and they become 0. Other values
// above 1 keep only their low byte: 2 gives 510 and is stored as 254.
uint8_t ColorByte(float channel) {
  float scaled = channel * 255;
  return std::abs(scaled) < 2147483648.f ? static_cast<uint8_t>(static_cast<int32_t>(scaled)) : 0;
}

}

int32_t IdOfReference(const ClassInfo& type, const Reference& reference) {
  if (!reference) return 0;
  if (type.kind == ClassInfo::ComponentClass) return IdOfComponent(type, reference);
  if (type.kind != ClassInfo::SceneObjectClass)
    return static_cast<int32_t>(AssetReferences::GetHash(*reference.Target()));
  auto& object = static_cast<const SceneObject&>(*reference.Target());
  return IsAsset(object) ? Resources::NumberOf(object) : object.transform.InstanceId();
}

// No flag tells here whether a scene object was an asset, unlike in ReadValue, so the restored
// transforms are asked first and the assets after them.
Object* ObjectOfId(const ClassInfo& type, int32_t id) {
  if (type.kind == ClassInfo::ComponentClass) return ComponentOfId(type, id);
  Component* transform =
      type.kind == ClassInfo::SceneObjectClass ? ComponentDictionary::GetComponentReference(id) : nullptr;
  return transform ? &transform->object : AssetReferences::GetReference(static_cast<uint32_t>(id), type);
}

void WriteValue(SerializationWriter& writer, const TypeInfo& type, const void* value) {
  switch (type.kind) {
    case TypeKind::Bool:
    case TypeKind::Int8:
    case TypeKind::UInt8:
      writer.Write(*static_cast<const uint8_t*>(value));
      break;
    case TypeKind::Int16:
    case TypeKind::UInt16:
      writer.Write(*static_cast<const uint16_t*>(value));
      break;
    case TypeKind::Int32:
    case TypeKind::UInt32:
    case TypeKind::Float:
    case TypeKind::LayerMask:
    case TypeKind::Color32:
      writer.Write(*static_cast<const std::array<char, 4>*>(value));
      break;
    case TypeKind::Int64:
    case TypeKind::UInt64:
    case TypeKind::Double:
    case TypeKind::Vector2:
      writer.Write(*static_cast<const std::array<char, 8>*>(value));
      break;
    case TypeKind::Vector3:
      writer.Write(*static_cast<const std::array<char, 12>*>(value));
      break;
    case TypeKind::Vector4:
    case TypeKind::Quaternion:
      writer.Write(*static_cast<const std::array<char, 16>*>(value));
      break;
    case TypeKind::Color: {
      auto& color = *static_cast<const Color*>(value);
      writer.Write(std::array{ColorByte(color.r), ColorByte(color.g), ColorByte(color.b), ColorByte(color.a)});
      break;
    }
    case TypeKind::Enum:
      writer.Write(ReadEnum(type, value));
      break;
    case TypeKind::Text:
      writer.Write(*static_cast<const std::string*>(value));
      break;
    case TypeKind::Reference: {
      auto& reference = *static_cast<const Reference*>(value);
      // The flag goes before the id, because both kinds of id are plain numbers and ReadValue must
      // know where to look. An empty reference writes false and 0.
      if (type.target->kind == ClassInfo::SceneObjectClass) {
        auto* object = static_cast<const SceneObject*>(reference.Target());
        writer.Write(object && IsAsset(*object));
      }
      writer.Write(IdOfReference(*type.target, reference));
      break;
    }
    default:
      assert(false);
  }
}

void ReadValue(SerializationReader& reader, const TypeInfo& type, void* to) {
  if (WithoutReferences::isOn && to && type.kind == TypeKind::Reference) {
    // The place is emptied and then forgotten, so the bytes below are still read and the reader
    // stays in step, but nothing is looked up.
    ClearValue(type, to);
    to = nullptr;
  }
  // ReadBytes runs even without a place, as that is what moves the reader past the value.
  auto copy = [&](size_t size) {
    std::string_view bytes = reader.ReadBytes(size);
    if (to) std::memcpy(to, bytes.data(), size);
  };
  switch (type.kind) {
    case TypeKind::Bool: {
      bool value = reader.ReadBool();
      if (to) *static_cast<bool*>(to) = value;
      break;
    }
    case TypeKind::Int8:
    case TypeKind::UInt8:
      return copy(1);
    case TypeKind::Int16:
    case TypeKind::UInt16:
      return copy(2);
    case TypeKind::Int32:
    case TypeKind::UInt32:
    case TypeKind::Float:
    case TypeKind::LayerMask:
    case TypeKind::Color32:
      return copy(4);
    case TypeKind::Int64:
    case TypeKind::UInt64:
    case TypeKind::Double:
    case TypeKind::Vector2:
      return copy(8);
    case TypeKind::Vector3:
      return copy(12);
    case TypeKind::Vector4:
    case TypeKind::Quaternion:
      return copy(16);
    case TypeKind::Color: {
      auto bytes = reader.Read<std::array<uint8_t, 4>>();
      if (to) *static_cast<Color*>(to) = Color32(bytes[0], bytes[1], bytes[2], bytes[3]);
      break;
    }
    case TypeKind::Enum: {
      int32_t value = reader.ReadInt();
      if (!IsOneOf(*type.enumeration, value)) value = 0;
      if (to) std::memcpy(to, &value, std::min<size_t>(type.size, sizeof value));
      break;
    }
    case TypeKind::Text: {
      std::string text = reader.Read<std::string>();
      if (to) static_cast<std::string*>(to)->swap(text);
      break;
    }
    case TypeKind::Reference: {
      Object* target = nullptr;
      if (type.target->kind == ClassInfo::ComponentClass) {
        int32_t id = reader.ReadInt();
        if (to) target = ComponentOfId(*type.target, id);
      } else if (type.target->kind == ClassInfo::SceneObjectClass) {
        bool isAsset = reader.ReadBool();
        int32_t id = reader.ReadInt();
        if (to && isAsset) target = AssetReferences::GetReference(id, *type.target);
        if (Component* transform = to && !isAsset ? ComponentDictionary::GetComponentReference(id) : nullptr)
          target = &transform->object;
      } else {
        auto hash = reader.Read<uint32_t>();
        if (to) target = AssetReferences::GetReference(hash, *type.target);
      }
      if (to) *static_cast<Reference*>(to) = Reference(target);
      break;
    }
    default:
      assert(false);
  }
}

// Texts and references are objects with a state of their own, so they are not filled with zero
// bytes like the rest. Lists and records don't come here from the serializer: its Clear takes them
// apart first.
void ClearValue(const TypeInfo& type, void* value) {
  if (type.kind == TypeKind::Text) {
    static_cast<std::string*>(value)->clear();
  } else if (type.kind == TypeKind::Reference) {
    *static_cast<Reference*>(value) = {};
  } else {
    std::memset(value, 0, type.size);
  }
}

}
