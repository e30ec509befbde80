#pragma once
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "tools/bake/content_files.h"

namespace Tillory {

// Where a line stands, and how far up its names are looked for: to the root of its prefab, or in the whole scene.
struct TextOrigin {
  const TextFile* file;
  ContentNode* top;
  const TextOrigin* outer = nullptr;  // the line that asked for this prefab
};

// One value for one member.
struct SetMember {
  uint16_t place;
  const TextValue* value;
  const TextFile* file;
  ContentNode* top;  // of its TextOrigin
  ContentNode* owner;
};

struct ContentComponent {
  const ClassInfo* type;
  std::vector<SetMember> members;
};

// A scene object to be: what its prefabs say, changed by what the room says.
struct ContentNode {
  std::string name, tag;
  std::string idPath;  // its number comes from this
  ContentNode* parent = nullptr;
  const TextFile* file = nullptr;
  int line = 0;
  int32_t place = 0;  // in the baked file
  BakedObject baked;
  std::vector<ContentComponent> components;
  std::vector<std::unique_ptr<ContentNode>> children;

  ContentNode* Find(std::string_view path);
  // The path to one that lies deeper, of which only the end is known; or "".
  std::string PathTo(std::string_view end) const;
};
using ContentNodes = std::vector<std::unique_ptr<ContentNode>>;

// Lines of a scene, from one file.
struct SceneText {
  const TextFile* file;
  std::vector<const TextLine*> lines;
};

inline bool IsPlaceOfRooms(const TextLine* line) { return line->words.size() == 1 && line->Word(0) == "rooms"; }

// Makes objects of text.
class ObjectText {
 public:
  ObjectText(const ContentFiles& files, Faults& faults) : files(files), faults(faults) {}

  // Later texts change and add to what the first one has: new objects stand where that has the line "rooms".
  ContentNodes MakeScene(const std::vector<SceneText>& texts);
  std::unique_ptr<ContentNode> MakePrefab(const ContentEntry& entry);
  // The same one for everybody who refers to a part of it.
  ContentNode& SharedPrefab(const ContentEntry& entry);
  // From a line and those below it.
  void SetMembers(ContentComponent& component, const TextLine& line, const TextOrigin& origin, ContentNode& owner);

 private:
  // The first line of a class means the first component of that class, the second the second.
  using Counts = std::map<std::pair<ContentNode*, const ClassInfo*>, size_t>;
  using Names = std::set<std::string_view>;

  void Apply(ContentNode& node, const std::vector<TextLine>& lines, const TextOrigin& origin);
  void ApplyChild(ContentNode* parent, ContentNodes& siblings, const TextLine& line, const TextOrigin& origin,
                  Names& named);
  void ApplyPrefab(ContentNode& node, std::string_view name, const TextOrigin& origin, int line);
  void ApplySettings(ContentNode& node, const TextLine& line, size_t next, const TextOrigin& origin);
  void ApplyComponent(ContentNode& node, const TextLine& line, const TextOrigin& origin, Counts& counts);
  void SetPicture(ContentNode& node, const TextValue& picture, const TextOrigin& origin);
  static void SetMember(ContentComponent& component, std::string_view name, const TextValue& value,
                        const TextOrigin& origin, ContentNode& owner);
  static void Remove(ContentNode& node, const TextValue& path);

  const ContentFiles& files;
  Faults& faults;
};

}
