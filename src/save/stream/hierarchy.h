#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/scene_object.h"
#include "save/stream/serializer.h"

namespace Tillory::FastSerializer {

// An object with everything below it, as saves hold it: a room, or a character that travels between the apps.
//   SceneObjectWrapperSerializer::Serialize(writer, *room.SaveHierarchy);
//   SceneObjectWrapperSerializer saved(file);  // a damaged one is refused before anything is touched
//   saved.PasteData(&emptyObject);
class SceneObjectWrapperSerializer {
 public:
  // What travels takes its sounds along, and leaves behind what has no place in other apps.
  static void Serialize(SerializationWriter& writer, const SceneObject& root, bool travels = false);
  // Those of all identifiers below the root that a save holds.
  static std::vector<int32_t> NumbersBelow(const SceneObject& root);

  // Reads the whole record, which must last as long as this. Raises DamagedSave. Components of classes that aren't
  // welcome are left out.
  using IsWelcome = bool (*)(const ClassInfo& type);
  explicit SceneObjectWrapperSerializer(std::string_view record, IsWelcome isWelcome = nullptr);

  // Builds all objects, then fills their components, then switches the root on if it was. Without a given root there
  // is a new one. References between the components, and to what ComponentDictionary already holds, point to the
  // restored ones; whoever has no more use for those clears it.
  SceneObject& PasteData(SceneObject* root = nullptr) const;

  // Its steps, for trees that refer to each other: all are built before the first one is filled, and filled before the
  // first one is switched on.
  using Components = std::vector<Component*>;  // one for each that was saved
  Components Build(SceneObject& root) const;
  void Fill(const Components& built) const;
  void SwitchOn(SceneObject& root) const { root.SetActive(nodes.front().activeSelf); }

  // Fills a component as the root's of the same class was, to look at it. It refers to nothing, so that no pictures are
  // fetched. False when the root had none.
  bool ReadRoot(Component& component) const;

  // The record without some objects below its root, and all that is below those; none when it has no such object. For
  // each object with a component of the probe's class, the probe is filled like that, and then asked about.
  std::optional<std::string> Without(Component& probe, const std::function<bool()>& isUnwanted) const;

  size_t ObjectCount() const { return nodes.size(); }
  const std::string& Name() const { return nodes.front().name; }
  std::vector<const ClassInfo*> Types() const;  // of all components

 private:
  struct Node {
    bool activeSelf;
    int32_t layer, hideFlags;
    std::string name, tag;
    int32_t childrensLength;
    size_t firstComponent, componentsLength;     // in the list of all
    size_t begin, end, childrensLengthPosition;  // in the record
    size_t parent;
  };
  struct SavedComponent {
    const ClassInfo* type;
    int32_t id;
    size_t position;  // in the record
  };
  void Deserialize(SerializationReader& reader, IsWelcome isWelcome, size_t parent = 0);
  bool Read(const Node& node, Component& component) const;

  std::string_view record;
  std::vector<Node> nodes;  // each before what lies below it
  std::vector<SavedComponent> components;
};

}
