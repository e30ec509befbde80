/*
 * Turns a tree of objects into one binary record and back. WriteNode puts down an object's own
 * values, then its children, then its components, and Deserialize must read them in just that
 * order. The constructor goes through the whole record without making any object, and only notes
 * where nodes and components lie. PasteData then works from these notes in two rounds: Build makes
 * everything and enters the saved numbers in ComponentDictionary, then Fill reads the values, so
 * that a reference finds its target wherever it stands in the tree. Without uses the same notes to
 * cut subtrees out of the bytes.
 */
#include "save/stream/hierarchy.h"

#include <set>

#include "core/pool/identifier.h"
#include "engine/objects/boundary.h"
#include "engine/objects/scene_object.h"
#include "save/stream/saved_references.h"
#include "save/travel/share_item.h"
#include "save/travel/shared_sounds.h"

namespace Tillory::FastSerializer {

namespace {

constexpr int hiddenInInspector = 0x02;
// The fewest bytes that one can take up, to refuse impossible counts early: with 100 bytes left,
// more than 5 children mean damage.
constexpr size_t leastNodeSize = 20, leastComponentSize = 16;

// An identifier is nothing but its number. The pool must know it as soon as it has its own again.
class TYIdentifierSerializer : public ISerializationHandler {
  void Serialize(SerializationWriter& writer, const Component& target) const override {
    writer.Write(static_cast<const TYIdentifier&>(target).ID);
  }
  void Deserialize(SerializationReader& reader, Component* target) const override {
    // Read even without a target: the constructor passes null to get past the data, and the reader
    // must move just as far.
    int32_t id = reader.ReadInt();
    if (!target) return;
    auto& identifier = static_cast<TYIdentifier&>(*target);
    identifier.ID = id;
    identifier.OnCreated();
  }
};
const CustomSerializer<TYIdentifier, TYIdentifierSerializer> identifierSerializer;

// All bits of neverSaved must be set; what has only some of them is still written.
bool IsNeverSaved(int flags) { return (flags & neverSaved) == neverSaved; }

void WriteNode(SerializationWriter& writer, const SceneObject& object, bool travels) {
  writer.Write(object.IsActiveSelf());
  writer.Write(static_cast<int32_t>(object.Layer()));
  writer.Write(static_cast<int32_t>(object.DoNotSave()));
  writer.Write(false);  // nothing here is static
  writer.Write(object.name);
  writer.Write(object.tag);
  // Both counts are known only when children and components are written, as some are left out.
  // Zeros hold their place until then.
  size_t counts = writer.Size();
  writer.Write(int32_t{0});
  writer.Write(int32_t{0});

  int32_t children = 0, components = 0;
  for (Transform* child : object.transform.Children()) {
    int flags = child->object.DoNotSave();
    if (IsNeverSaved(flags) || (travels && (flags & Core::staysBehind))) continue;
    WriteNode(writer, child->object, travels);
    ++children;
  }
  for (auto& component : object.Components()) {
    int flags = component->DoNotSave();
    // The transform is written whatever its flags say.
    bool isPlace = component.get() == &object.transform;
    if (!isPlace && (IsNeverSaved(flags) || (flags & hiddenInInspector))) continue;
    const ISerializationHandler* serializer = ReflectionExtensions::GetSerializer(component->Class());
    if (!serializer) continue;
    // If the component fails halfway, the record is cut back to here and it isn't counted, so the
    // next one begins where a reader expects it.
    size_t before = writer.Size();
    bool isWhole = Guard(component.get(), [&] {
      writer.Write(component->Class().TypeId());
      writer.Write(component->InstanceId());
      serializer->SerializeUnnamedObject(writer, *component);
    });
    components += isWhole;
    if (!isWhole) writer.Cut(before);  // it must not keep the others from being saved
  }
  writer.Replace(counts, children);
  writer.Replace(counts + sizeof children, components);
}

}

void SceneObjectWrapperSerializer::Serialize(SerializationWriter& writer, const SceneObject& root, bool travels) {
  SoundList::isExporting = travels;
  writer.StartObject();
  WriteNode(writer, root, travels);
  writer.EndObject();
  SoundList::isExporting = false;
}

// The root's own number is not among them, and nothing below an object that is never saved is
// looked at. Parents come before their children.
std::vector<int32_t> SceneObjectWrapperSerializer::NumbersBelow(const SceneObject& root) {
  std::vector<int32_t> numbers;
  auto look = [&](auto& self, const Transform& parent) -> void {
    for (Transform* child : parent.Children()) {
      if (IsNeverSaved(child->object.DoNotSave())) continue;
      if (auto identifier = child->GetComponent<TYIdentifier>()) numbers.push_back(identifier->ID);
      self(self, *child);
    }
  };
  look(look, root.transform);
  return numbers;
}

SceneObjectWrapperSerializer::SceneObjectWrapperSerializer(std::string_view record, IsWelcome isWelcome)
    : record(record) {
  SerializationReader reader(record);
  reader.IgnorePattern(Markers::startObject);
  Deserialize(reader, isWelcome);
  reader.IgnorePattern(Markers::endObject);
  // Bytes left over mean that some count or length was wrong, so nothing read before them can be
  // relied on.
  if (reader.Left() > 0) throw DamagedSave("a save goes on after its end");
}

static void ComplainOfStranger(const ClassInfo& type, const std::string& name) {
  static std::set<const ClassInfo*> known;
  if (known.insert(&type).second) LogWarning("Left out of ", name, " and others: ", type.name, " doesn't travel");
}

void SceneObjectWrapperSerializer::Deserialize(SerializationReader& reader, IsWelcome isWelcome, size_t parent) {
  SerializationReader::Level level(reader);
  Node node;
  node.parent = parent;
  node.begin = reader.Position();
  node.activeSelf = reader.ReadBool();
  node.layer = reader.ReadInt();
  node.hideFlags = reader.ReadInt();
  reader.ReadBool();
  node.name = reader.Read<std::string>();
  node.tag = reader.Read<std::string>();
  node.childrensLengthPosition = reader.Position();
  node.childrensLength = reader.ReadInt();
  node.componentsLength = reader.ReadCount(leastComponentSize);
  if (node.layer < 0 || node.layer > 31) throw DamagedSave("a saved object has an impossible layer");
  if (node.childrensLength < 0 || static_cast<size_t>(node.childrensLength) > reader.Left() / leastNodeSize)
    throw DamagedSave("a save counts more than it holds");
  size_t place = nodes.size();
  nodes.push_back(std::move(node));
  // By index, not by reference: the calls add to nodes, which may move them all in memory.
  for (int32_t i = 0; i < nodes[place].childrensLength; ++i) Deserialize(reader, isWelcome, place);

  // Nodes stand parent first, but components child first, as the children have just been read.
  // With 2 components in an only child and 3 in the root, the child's begin at 0 and the root's at
  // 2.
  nodes[place].firstComponent = components.size();
  for (size_t count = nodes[place].componentsLength; count > 0; --count) {
    int32_t typeId = reader.ReadInt(), id = reader.ReadInt();
    const ClassInfo* type = ClassInfo::Find(typeId);
    const ISerializationHandler* serializer = type ? ReflectionExtensions::GetSerializer(*type) : nullptr;
    size_t position = reader.Position();
    if (serializer) {
      // Without a target this only moves the reader on, so a type that isn't welcome can be left
      // out and the next one still be found.
      serializer->DeserializeUnnamedObject(reader, nullptr);
      if (isWelcome && !isWelcome(*type)) {
        ComplainOfStranger(*type, nodes[place].name);
      } else {
        components.push_back({type, id, position});
      }
    } else {  // a newer app of the family knows it
      reader.IgnoreObject();
      LogWarning("Left out of a saved ", nodes[place].name, ": a component of the unknown type ", typeId);
    }
  }
  // From here on it counts what was kept, not what was saved: of 3 with one unknown, 2 remain.
  nodes[place].componentsLength = components.size() - nodes[place].firstComponent;
  nodes[place].end = reader.Position();
}

// A given root keeps its name, and the tree's children and components are added to it; without one
// a new object is made.
SceneObject& SceneObjectWrapperSerializer::PasteData(SceneObject* root) const {
  if (!root) root = &SceneObject::CreateInactive(nodes.front().name);
  Fill(Build(*root));
  SwitchOn(*root);
  return *root;
}

auto SceneObjectWrapperSerializer::Build(SceneObject& root) const -> Components {
  root.SetActive(false);
  Components built(components.size());
  size_t next = 0;
  auto build = [&](auto& self, SceneObject& object) -> void {
    const Node& node = nodes[next++];
    // Objects are made in the order of nodes, so next is the child's own index here, before the
    // call moves it on.
    for (int32_t i = 0; i < node.childrensLength; ++i)
      self(self, SceneObject::CreateInactive(nodes[next].name, &object.transform));
    object.SetLayer(node.layer);
    object.SetDoNotSave(node.hideFlags);
    object.tag = node.tag;
    for (size_t i = node.firstComponent; i < node.firstComponent + node.componentsLength; ++i) {
      const ClassInfo& type = *components[i].type;
      // Each object already has its transform, so that one is used and not added a second time.
      bool isPlace = &type == &ClassTable<Transform>::info;
      built[i] = isPlace ? &object.transform : &object.AddComponent(type);
      ComponentDictionary::AddComponentReference(components[i].id, *built[i]);
    }
    if (&object != &root) object.SetActive(node.activeSelf);  // nobody hears of it before the root is active
  };
  build(build, root);
  return built;
}

void SceneObjectWrapperSerializer::Fill(const Components& built) const {
  if (ComponentDictionary::HasClashes()) {  // here a number means what this tree has saved under it
    for (size_t i = 0; i < built.size(); ++i) ComponentDictionary::AddComponentReference(components[i].id, *built[i]);
  }
  // From the top down: the places of some depend on what they lie in.
  SerializationReader reader(record);
  for (const Node& node : nodes) {
    for (size_t i = node.firstComponent; i < node.firstComponent + node.componentsLength; ++i) {
      // Set anew for each component: one that fails and stops halfway doesn't shift the others.
      reader.SetPosition(components[i].position);
      Guard(built[i], [&] {
        ReflectionExtensions::GetSerializer(*components[i].type)->DeserializeUnnamedObject(reader, built[i]);
      });
    }
  }
}

// Children's types come before their parents', and a type stands there as often as it occurs.
std::vector<const ClassInfo*> SceneObjectWrapperSerializer::Types() const {
  std::vector<const ClassInfo*> types;
  for (auto& component : components) types.push_back(component.type);
  return types;
}

bool SceneObjectWrapperSerializer::ReadRoot(Component& component) const { return Read(nodes.front(), component); }

std::optional<std::string> SceneObjectWrapperSerializer::Without(Component& probe,
                                                                 const std::function<bool()>& isUnwanted) const {
  std::vector<const Node*> unwanted;
  for (size_t i = 1; i < nodes.size(); ++i) {
    // Whatever lies inside an unwanted node goes with it, and nodes stand in the order of their
    // beginnings, so the last one is enough to compare. If it spans 100 to 180, a node at 120 is
    // skipped, and one at 180 is looked at.
    bool goesAnyway = !unwanted.empty() && nodes[i].begin < unwanted.back()->end;
    if (!goesAnyway && Read(nodes[i], probe) && isUnwanted()) unwanted.push_back(&nodes[i]);
  }
  if (unwanted.empty()) return {};
  // From the end: a parent's count stands before its children, so no place that is still needed moves.
  std::string left(record);
  for (auto node = unwanted.rbegin(); node != unwanted.rend(); ++node) {
    char* count = left.data() + nodes[(*node)->parent].childrensLengthPosition;
    // Read from the copy, where earlier cuts are already counted: a parent of 3 that loses two
    // goes to 2, then to 1.
    int32_t children = SerializationReader({count, sizeof children}).ReadInt() - 1;
    std::memcpy(count, &children, sizeof children);
    left.erase((*node)->begin, (*node)->end - (*node)->begin);
  }
  return left;
}

// Fills the given component from the first one in the node of exactly its class. False when there
// is none, and the component is then left as it was.
bool SceneObjectWrapperSerializer::Read(const Node& node, Component& component) const {
  for (size_t i = node.firstComponent; i < node.firstComponent + node.componentsLength; ++i) {
    if (components[i].type != &component.Class()) continue;
    SerializationReader reader(record);
    reader.SetPosition(components[i].position);
    WithoutReferences without;
    ReflectionExtensions::GetSerializer(component.Class())->DeserializeUnnamedObject(reader, &component);
    return true;
  }
  return false;
}

}
