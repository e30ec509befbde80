/*
 * Saves state machines and brings them back in two stages. Saving packs a machine's text with LZF
 * and writes ids for what its variables refer to, in the order of the variables. Loading unpacks
 * and checks the text and hands the ids out in that same order, while states and references into
 * other rooms wait in two lists. After a load, onAfterLoad runs ContinueMachines, which empties
 * both lists.
 */
#include <lzf.h>

#include <nlohmann/json.hpp>
#include <unordered_map>

#include "core/pool/identifier.h"
#include "core/utilities.h"
#include "engine/json.h"
#include "engine/machines/state_machine.h"
#include "engine/objects/boundary.h"
#include "engine/objects/scene.h"
#include "save/sharing.h"
#include "save/stream/saved_values.h"
#include "save/stream/serializer.h"

// Machines are saved as packed text, and beside it what they refer to. Once everything else is there, those that came
// back go on in their old state.
namespace Tillory::FastSerializer {

namespace {

struct RestoreData {
  Ref<StateMachine> target;
  std::string state;
};
// A variable that refers to another room, by the number of an identifier there.
struct DistantVariable {
  Ref<StateMachine> machine;
  std::string name;
  VariableKind kind;
  int32_t id;
};
std::vector<RestoreData> restoreDatas;
std::vector<DistantVariable> distantVariables;

bool IsDistant(const MachineVariable& variable) { return variable.name.starts_with("R_"); }

// The class of what it refers to; nullptr when it holds no references.
const ClassInfo* TargetOf(const MachineVariable& variable) {
  VariableKind kind = variable.kind == VariableKind::Array ? variable.elementKind : variable.kind;
  if (kind == VariableKind::SceneObject) return &ClassTable<SceneObject>::info;
  return kind == VariableKind::Object ? ClassInfo::Find(variable.type) : nullptr;
}

int32_t IdentifierOf(Object& target) {
  if (auto object = FromObject<SceneObject>(&target)) {
    auto identifier = object->GetComponent<TYIdentifier>();
    return identifier ? identifier->ID : 0;
  }
  // The cast is unchecked, so what isn't a SceneObject must be a Component; the caller keeps
  // assets out.
  auto identifier = TYUtilities::GetIdentifier(static_cast<Component&>(target).transform);
  return identifier ? identifier->ID : 0;
}

// What is saved of a machine.
struct Snapshot {
  bool enabled = false;
  int32_t length = 0;
  std::vector<uint8_t> packed;
  // Ids follow the order of the variables, and in the first two lists a 0 keeps the place of an
  // empty reference. With 7 and 0 in sceneObjectIDS, the first scene object variable looks up 7
  // and the second is left as it is.
  std::vector<int32_t> sceneObjectIDS, objectsIDS, arrays;

  std::string Unpack() const {
    // Nothing shrinks to less than this.
    if (length < 0 || static_cast<size_t>(length) > packed.size() * 88) throw DamagedSave("a machine is too long");
    // The limit comes before this allocation, so a wildly wrong length takes no memory. LZF puts
    // at most 264 bytes into 3, which is 88 to 1: 10 packed bytes allow a length of 880.
    std::string text(static_cast<size_t>(length), '\0');
    // A failed lzf_decompress answers 0, which differs from the wanted size. If that is 0 too, the
    // empty text fails as JSON.
    if (lzf_decompress(packed.data(), static_cast<unsigned>(packed.size()), text.data(),
                       static_cast<unsigned>(text.size())) != text.size() ||
        !Json::accept(text)) {
      throw DamagedSave("a machine can't be read");
    }
    return text;
  }
};

class StateMachineSerializer : public ISerializationHandler {
  void Serialize(SerializationWriter& writer, const Component& target) const override {
    auto& machine = static_cast<StateMachine&>(const_cast<Component&>(target));
    Snapshot saved;
    for (const MachineVariable& variable : machine.Variables()) {
      const ClassInfo* type = TargetOf(variable);
      if (variable.kind == VariableKind::Array) {
        for (auto& element : variable.elements) {
          // The elements of all arrays share one list without lengths, so Restore must skip the
          // same arrays, those without a class, to stay in step.
          if (type) saved.arrays.push_back(IdOfReference(*type, element.object));
        }
      } else if (variable.kind == VariableKind::SceneObject || variable.kind == VariableKind::Object) {
        const Ref<Object>& object = variable.value.object;
        bool isDistant = IsDistant(variable) && type && type->kind != ClassInfo::AssetClass;
        int32_t id = !object || !type ? 0 : isDistant ? IdentifierOf(*object) : IdOfReference(*type, object);
        (variable.kind == VariableKind::Object ? saved.objectsIDS : saved.sceneObjectIDS).push_back(id);
      }
    }
    std::string text = machine.ToText();
    // LZF adds a byte for every 32 that it can't shrink, so 320 bytes of text get 346 bytes of
    // room.
    saved.packed.resize(text.size() + text.size() / 32 + 16);
    saved.packed.resize(lzf_compress(text.data(), static_cast<unsigned>(text.size()), saved.packed.data(),
                                     static_cast<unsigned>(saved.packed.size())));
    writer.SetBool(NameHash("enabled"), machine.IsEnabled());
    writer.SetInt(0, static_cast<int32_t>(text.size()));
    writer.SetByteArray(1, saved.packed);
    writer.SetIntArray(2, saved.sceneObjectIDS);
    writer.SetIntArray(3, saved.objectsIDS);
    writer.SetIntArray(4, saved.arrays);
  }

  void Deserialize(SerializationReader& reader, Component* target) const override {
    Snapshot saved;
    // IgnoreField looks for these keys behind an unknown value, to tell where that ends.
    static constexpr int32_t keys[] = {NameHash("enabled"), 0, 1, 2, 3, 4};
    auto read = [&](int32_t key) {
      switch (key) {
        case NameHash("enabled"):
          saved.enabled = reader.GetBool();
          return true;
        case 0:
          saved.length = reader.GetInt();
          return true;
        case 1:
          saved.packed = reader.GetByteArray().value_or(std::vector<uint8_t>());
          return true;
        case 2:
          saved.sceneObjectIDS = reader.GetIntArray().value_or(std::vector<int32_t>());
          return true;
        case 3:
          saved.objectsIDS = reader.GetIntArray().value_or(std::vector<int32_t>());
          return true;
        case 4:
          saved.arrays = reader.GetIntArray().value_or(std::vector<int32_t>());
          return true;
        default:
          return false;
      }
    };
    reader.ReadFields(read, keys);
    // Unpacks even without a target, so that merely checking a record still raises DamagedSave for
    // a bad machine.
    std::string text = saved.packed.empty() ? std::string() : saved.Unpack();
    if (target) Restore(static_cast<StateMachine&>(*target), saved, text);
  }

  static void Restore(StateMachine& machine, const Snapshot& saved, const std::string& text) {
    machine.SetEnabled(saved.enabled);
    // Must come before the loop, which walks the variables and elements that the machine has by
    // then. Without a text no state is queued, but the references are still restored.
    if (!text.empty()) restoreDatas.push_back({machine, machine.FromText(text)});
    size_t sceneObject = 0, object = 0, element = 0;
    // Gives 0 once a list is used up, so the variables beyond a short list get no id.
    auto next = [](const std::vector<int32_t>& ids, size_t& place) { return place < ids.size() ? ids[place++] : 0; };
    for (MachineVariable& variable : machine.Variables()) {
      const ClassInfo* type = TargetOf(variable);
      if (variable.kind == VariableKind::Array) {
        if (!type) continue;
        for (auto& each : variable.elements) {
          if (int32_t id = next(saved.arrays, element)) each.object = ObjectOfId(*type, id);
        }
        continue;
      }
      // The id is taken before the checks below, so a variable that is passed over still uses up
      // its place.
      int32_t id = variable.kind == VariableKind::SceneObject ? next(saved.sceneObjectIDS, sceneObject)
                   : variable.kind == VariableKind::Object    ? next(saved.objectsIDS, object)
                                                              : 0;
      if (id == 0 || !type) continue;
      if (IsDistant(variable) && type->kind != ClassInfo::AssetClass) {
        distantVariables.push_back({machine, variable.name, variable.kind, id});
      } else if (Object* found = ObjectOfId(*type, id); found || variable.kind == VariableKind::Object) {
        // An Object variable is emptied when its id leads nowhere, while a SceneObject variable
        // keeps what it has.
        variable.value.object = found;
      }
    }
  }
};
const CustomSerializer<StateMachine, StateMachineSerializer> stateMachineSerializer;

void FindDistantVariables() {
  std::unordered_map<int32_t, Ref<TYIdentifier>> identifiers;
  // When identifiers share a number, emplace keeps the first one found.
  for (auto& identifier : Scene::Current().FindAll<TYIdentifier>(true)) identifiers.emplace(identifier->ID, identifier);
  for (auto& [machine, name, kind, id] : std::exchange(distantVariables, {})) {
    auto found = identifiers.find(id);
    MachineVariable* variable = machine ? machine->Find(kind, name) : nullptr;
    if (!variable || found == identifiers.end()) continue;
    variable->value.object = found->second->object;
    if (kind == VariableKind::SceneObject) continue;
    // The number leads to a whole object, but this variable wants one of its components: the first
    // whose class fits. Without one it stays empty.
    variable->value.object = nullptr;
    for (auto& component : found->second->object.Components()) {
      if (!variable->value.object && component->Class().IsA(*TargetOf(*variable))) variable->value.object = *component;
    }
  }
}

void ContinueMachines() {
  // References come before states, so that they are filled in when a state is set.
  if (!distantVariables.empty()) FindDistantVariables();
  // Taking the list out first leaves an empty one for whatever is queued while states are being
  // set.
  for (auto& [target, state] : std::exchange(restoreDatas, {})) {
    if (target) Guard(target.Get(), [&] { target->SetState(state); });
  }
}

// Initializing this constant is what hooks ContinueMachines up, without a call from elsewhere.
[[maybe_unused]] const bool machinesInitialized = [] {
  Core::TYSharing::Instance().onAfterLoad.Add(&ContinueMachines);
  return true;
}();

}

}
