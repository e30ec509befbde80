/*
 * Reads the lines of scene and prefab texts into trees of ContentNode. MakeScene and MakePrefab
 * both lead to Apply, which picks by a line's first word what to change and goes on through
 * ApplyChild and ApplyPrefab to the lines below and to other prefabs. Lines work in the order they
 * are read, so a prefab fills an object first and later lines change it. A TextOrigin goes along
 * with each text, for faults and for the search of names. Components keep pointers to the
 * TextValues, so the texts must outlive the nodes.
 */
#include "tools/bake/content_objects.h"

#include <algorithm>

#include "engine/content/names.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/interface/element.h"
#include "engine/interface/image.h"
#include "engine/objects/transform.h"
#include "tools/bake/needed.h"
#include "tools/bake/places.h"

namespace Tillory {

// Goes down one name at a time, and only into the first child of that name. For "Lamp/Cord" it
// takes the child Lamp and asks that for "Cord"; if Lamp has none, the answer is null.
ContentNode* ContentNode::Find(std::string_view path) {
  size_t slash = path.find('/');
  for (auto& child : children) {
    if (child->name != path.substr(0, slash)) continue;
    return slash == std::string_view::npos ? child.get() : child->Find(path.substr(slash + 1));
  }
  return nullptr;
}

// Depth first, in the order of the children. If this node holds A, A holds B and B holds Cord,
// then "Cord" is found by asking B, and the names are joined on the way back to "A/B/Cord". A
// direct child of this node doesn't count, for each child is only asked for what lies below it.
std::string ContentNode::PathTo(std::string_view end) const {
  for (auto& child : children) {
    const std::string path = child->Find(end) ? std::string(end) : child->PathTo(end);
    if (!path.empty()) return child->name + "/" + path;
  }
  return "";
}

// "Cord/SpriteRenderer": the object below, and what is meant of it.
static std::pair<ContentNode*, std::string_view> SplitOwner(ContentNode& node, std::string_view path, int line) {
  // The last slash parts the two: "A/B/Image" means Image on the object A/B. Without a slash the
  // node itself is the owner. The name returned is a view into path.
  size_t slash = path.rfind('/');
  if (slash == std::string_view::npos) return {&node, path};
  ContentNode* owner = node.Find(path.substr(0, slash));
  if (!owner) throw ContentFault(line, Text(node.name, " has no ", path.substr(0, slash)));
  return {owner, path.substr(slash + 1)};
}

ContentNodes ObjectText::MakeScene(const std::vector<SceneText>& texts) {
  ContentNodes roots;
  // The index in roots where objects of later texts go. SIZE_MAX until a line "rooms" is read, and
  // then nothing is moved.
  size_t rooms = SIZE_MAX;
  for (auto& [file, lines] : texts) {
    // New for each text: the same name twice in one text is a fault, but a later text may name an
    // object of an earlier one to change it.
    Names named;
    const size_t before = roots.size();
    for (const TextLine* line : lines) {
      faults.Attempt(*file, line->line, [&] {
        if (IsPlaceOfRooms(line)) {
          rooms = roots.size();
        } else if (line->Word(0) != "-") {
          throw ContentFault(line->line, "a scene holds objects: \"- Name\"");
        } else {
          ApplyChild(nullptr, roots, *line, {file, nullptr}, named);
        }
      });
    }
    auto at = [&](size_t place) { return roots.begin() + static_cast<std::ptrdiff_t>(place); };
    // New objects were added at the end; this brings them to the place of "rooms". With A, rooms,
    // B in the first text, rooms is 1. A second text adds C, so before is 2 and A B C becomes A C
    // B. While the first text is read before is 0, so nothing moves.
    if (rooms < before) std::rotate(at(rooms), at(before), roots.end());
  }
  return roots;
}

std::unique_ptr<ContentNode> ObjectText::MakePrefab(const ContentEntry& entry) {
  auto root = std::make_unique<ContentNode>();
  root->name = entry.Name();
  root->file = entry.text;
  root->line = 1;
  // The root is the top of its origin, so names in this text are looked for no further up than
  // here.
  Apply(*root, entry.text->lines, {entry.text, root.get()});
  return root;
}

ContentNode& ObjectText::SharedPrefab(const ContentEntry& entry) {
  // Several threads may ask for one prefab: the first builds it and the others wait. If building
  // throws, the next caller tries again.
  std::call_once(entry.building, [&] {
    entry.built = MakePrefab(entry);
    int32_t count = 0;
    auto number = [&](auto& self, ContentNode& node) -> void {
      // Numbers a parent before its children and each child's whole branch before the next child:
      // the root is 0, its first child 1, that one's first child 2.
      node.place = count++;
      for (auto& child : node.children) self(self, *child);
    };
    number(number, *entry.built);
    CheckNeeded(*entry.built, faults);
  });
  return *entry.built;
}

void ObjectText::Apply(ContentNode& node, const std::vector<TextLine>& lines, const TextOrigin& origin) {
  // Both start afresh for each list of lines. So the first Image line below an object means its
  // first Image, even when a prefab's text has counted that one already, and a child made by the
  // prefab may be named again to change it.
  Counts counts;
  Names named;
  for (const TextLine& line : lines) {
    faults.Attempt(*origin.file, line.line, [&] {
      std::string_view first = line.Word(0);
      if (first == "-") {
        ApplyChild(&node, node.children, line, origin, named);
      } else if (first == "like") {
        if (line.words.size() != 2) throw ContentFault(line.line, "this should read: like PREFAB");
        ApplyPrefab(node, line.Word(1), origin, line.line);
      } else if (first == "without") {
        for (size_t i = 1; i < line.words.size(); ++i) Remove(node, line.words[i]);
      } else if (!first.empty() && std::islower(static_cast<unsigned char>(first[0])) && !first.starts_with("vMap")) {
        // A setting; only the road map's classes begin with a small letter too.
        ApplySettings(node, line, 0, origin);
      } else {
        // A line that has only members and no word comes here too, and is refused there.
        ApplyComponent(node, line, origin, counts);
      }
    });
  }
}

// Decides whether the word behind an object's name is a setting or its prefab. Each word that
// ApplySettings knows must be here too, or it would be taken for a prefab when it comes first.
static bool IsSetting(std::string_view word) {
  static const std::set<std::string_view> all{"at",    "angle", "scale", "on",      "off",
                                              "layer", "tag",   "was",   "unsaved", "picture"};
  return all.contains(word);
}

void ObjectText::ApplyChild(ContentNode* parent, ContentNodes& siblings, const TextLine& line, const TextOrigin& origin,
                            Names& named) {
  size_t next = 1;
  std::string_view name = line.Word(next++);
  std::string_view prefab;
  // "- toys/Bear" makes an object Bear from the prefab toys/Bear; "- Ted Bear" makes an object Ted
  // from the prefab Bear.
  if (name.find('/') != std::string_view::npos) {
    prefab = name;
    name = name.substr(name.rfind('/') + 1);
  } else if (next < line.words.size() && !IsSetting(line.Word(next))) {
    prefab = line.Word(next++);
  }
  if (name.empty()) throw ContentFault(line.line, "this object has no name");
  // Only names in the same list of lines clash here. An object that a prefab brought isn't in this
  // set, and is found among the siblings below.
  if (!named.insert(name).second) {
    throw ContentFault(line.line, Text(name, " is here already: one needs another name"));
  }

  // An object that is there already is changed and keeps its place, file and line. Only a new one
  // may ask for a prefab.
  auto known = std::find_if(siblings.begin(), siblings.end(), [&](auto& each) { return each->name == name; });
  if (known == siblings.end()) {
    siblings.push_back(std::make_unique<ContentNode>());
    known = siblings.end() - 1;
    (*known)->name = name;
    (*known)->parent = parent;
    (*known)->file = origin.file;
    (*known)->line = line.line;
  } else if (!prefab.empty()) {
    throw ContentFault(line.line, Text(name, " is part of the prefab already"));
  }
  ContentNode& node = **known;
  // A fault in one of these must not hide those in the others.
  faults.Attempt(*origin.file, line.line, [&] {
    if (!prefab.empty()) ApplyPrefab(node, prefab, origin, line.line);
  });
  faults.Attempt(*origin.file, line.line, [&] { ApplySettings(node, line, next, origin); });
  // Comes last, so the lines below win over the settings of the line, and those over the prefab.
  // Each of these lines has its own Attempt inside.
  Apply(node, line.below, origin);
}

// Applies the prefab's text to this node itself, instead of copying a finished tree. So the lines
// that follow can change whatever the prefab made.
void ObjectText::ApplyPrefab(ContentNode& node, std::string_view name, const TextOrigin& origin, int line) {
  auto isPrefab = [](const ContentEntry& entry) { return entry.kind == AssetKind::Prefab; };
  const ContentEntry* prefab = files.Find(name, *origin.file, line, isPrefab);
  if (!prefab) throw ContentFault(line, Text("no prefab is called ", name, files.Hint(name, *origin.file, isPrefab)));
  prefab->isUsed = true;
  // Follows the chain of texts that asked for one another. A prefab that is already on it,
  // directly or by way of others, would be applied without end.
  for (const TextOrigin* at = &origin; at; at = at->outer) {
    if (at->file == prefab->text) {
      throw ContentFault(line, Text("this goes on for ever: ", prefab->path, " holds itself"));
    }
  }
  // Names in the prefab are now looked for from this node down. The new origin points to the
  // caller's, which lives only as long as this call, so nothing may keep it.
  Apply(node, prefab->text->lines, {prefab->text, &node, &origin});
}

void ObjectText::ApplySettings(ContentNode& node, const TextLine& line, size_t next, const TextOrigin& origin) {
  // Takes numbers until a word is none or there are enough. "at 1 2 layer" stops at layer; in "at
  // 1 2 3 4" the 4 is left over and refused as an unknown setting.
  auto numbers = [&](size_t least, size_t most) {
    std::vector<float> found;
    double number;
    while (found.size() < most && next < line.words.size() && ReadNumber(line.Word(next), number)) {
      found.push_back(static_cast<float>(number));
      ++next;
    }
    if (found.size() < least) throw ContentFault(line.line, "a number is missing");
    return found;
  };
  auto word = [&] {
    if (next == line.words.size()) throw ContentFault(line.line, "a word is missing");
    return line.Word(next++);
  };
  if (!line.fields.empty()) {
    throw ContentFault(line.line, Text(line.fields[0].name, " is a member: it belongs behind or below its component"));
  }
  while (next < line.words.size()) {
    std::string_view setting = line.Word(next++);
    if (setting == "at") {
      auto place = numbers(2, 3);
      // With two numbers the third stays as it was, perhaps set by the prefab.
      std::copy(place.begin(), place.end(), node.baked.position);
    } else if (setting == "angle") {
      auto angles = numbers(1, 3);
      Quaternion turn =
          angles.size() == 3 ? Quaternion::Euler({angles[0], angles[1], angles[2]}) : Quaternion::Angle(angles[0]);
      std::memcpy(node.baked.rotation, &turn, sizeof turn);
    } else if (setting == "scale") {
      auto scale = numbers(1, 3);
      // "scale 2" means 2 across and 2 up; the depth isn't touched.
      if (scale.size() == 1) scale.push_back(scale[0]);
      std::copy(scale.begin(), scale.end(), node.baked.scale);
    } else if (setting == "on" || setting == "off") {
      node.baked.isActive = setting == "on";
    } else if (setting == "layer") {
      node.baked.layer = static_cast<uint8_t>(FindLayer(word(), line.line));
    } else if (setting == "tag") {
      node.tag = word();
      files.CheckTag(node.tag, *origin.file, line.line);
    } else if (setting == "picture") {
      if (next == line.words.size()) throw ContentFault(line.line, "a picture is missing");
      // The line's own word goes on, not a copy, because the component will keep a pointer to it.
      SetPicture(node, line.words[next++], origin);
    } else if (setting == "was") {
      node.idPath = word();
    } else if (setting == "unsaved") {
      node.baked.doNotSave = neverSaved;
    } else {
      throw ContentFault(line.line, Text("\"", setting, "\" is no setting of an object"));
    }
  }
}

// Into the object's own renderer, or into that of its "Sprites", where toys have theirs.
void ObjectText::SetPicture(ContentNode& node, const TextValue& picture, const TextOrigin& origin) {
  auto isShowing = [](const ContentComponent& component) {
    return component.type->IsA(ClassInfo::Of<SpriteRenderer>()) || component.type->IsA(ClassInfo::Of<Image>());
  };
  ContentNode* owner = &node;
  if (std::ranges::none_of(node.components, isShowing)) {
    if (ContentNode* sprites = node.Find("Sprites")) owner = sprites;
  }
  auto found = std::ranges::find_if(owner->components, isShowing);
  if (found == owner->components.end()) {
    if (owner != &node)
      throw ContentFault(picture.line, Text(node.name, " has several pictures: name the one below it"));
    // Only the node itself gets a new renderer, at the end of its components. As settings come
    // before the lines below, a line SpriteRenderer there changes this one and adds no second.
    found = node.components.insert(found, {&ClassInfo::Of<SpriteRenderer>(), {}});
  }
  SetMember(*found, "sprite", picture, origin, *owner);
}

void ObjectText::Remove(ContentNode& node, const TextValue& path) {
  // A child comes before a component of the same name, and goes with all that is below it. Its
  // parent is never null, since Find gives only what lies below a node.
  if (ContentNode* below = node.Find(path.text)) {
    std::erase_if(below->parent->children, [&](auto& each) { return each.get() == below; });
    return;
  }
  auto [owner, name] = SplitOwner(node, path.text, path.line);
  auto& all = owner->components;
  // Takes away the first component of that class; others of the same class stay.
  auto found = std::find_if(all.begin(), all.end(), [&](auto& each) { return each.type->ShortName() == name; });
  if (found == all.end()) throw ContentFault(path.line, Text(node.name, " has no ", path.text));
  all.erase(found);
}

// What belongs to one location is for its app alone, whoever names it. The tests' own apps may have all.
static void CheckLocation(const ClassInfo& type, const TextLine& line, const TextOrigin& origin) {
  auto& all = ClassesOfLocations();
  auto known = all.find(&type);
  if (known == all.end()) return;
  static const std::set<std::string_view> locations = [&] {
    std::set<std::string_view> found;
    for (auto& [each, location] : all) found.insert(location);
    return found;
  }();
  // Looks at each text on the way, not only the nearest: a shared prefab with such a component is
  // refused as soon as the wrong app's text asks for it.
  for (const TextOrigin* at = &origin; at; at = at->outer) {
    std::string app(AppFolderOf(at->file->path));  // "apps/pet-store/"
    if (app.empty()) continue;
    // Cuts off "apps/" and the last slash: 15 letters less 6 leave the 9 of "pet-store", which
    // becomes "pet_store", as the locations are written.
    app = app.substr(5, app.size() - 6);
    std::ranges::replace(app, '-', '_');
    if (app == known->second || !locations.contains(app)) continue;
    throw ContentFault(line.line,
                       Text(type.ShortName(), " belongs to src/locations/", known->second, ", and ", at->file->path,
                            " needs it too: what two use moves to src/extensions, and keeps its name"));
  }
}

void ObjectText::ApplyComponent(ContentNode& node, const TextLine& line, const TextOrigin& origin, Counts& counts) {
  if (line.words.empty()) {
    throw ContentFault(line.line, Text(line.fields[0].name, " is a member: it belongs behind or below its component"));
  }
  if (line.words.size() > 1) {
    throw ContentFault(line.line, Text("\"", line.Word(1), "\" can't stand here: members are written name=value"));
  }
  auto [owner, name] = SplitOwner(node, line.Word(0), line.line);
  const ClassInfo* type = ClassInfo::Find(name);
  if (!type || type->kind != ClassInfo::ComponentClass || !type->make) {
    const bool lacksDash = owner == &node && node.Find(name);
    throw ContentFault(line.line, Text("no component is called ", name,
                                       lacksDash ? Text("; is it \"- ", name, "\"?") : ClassHint(name)));
  }
  if (type->IsA(ClassInfo::Of<Transform>())) {
    throw ContentFault(line.line, "an object is placed by at, angle and scale");
  }
  CheckLocation(*type, line, origin);
  // How many lines of this class came before for this owner. The search counts it down at each
  // component of exactly this class: with 1, the first is passed over and the second taken. If
  // there are too few, a new one is added.
  size_t before = counts[{owner, type}]++;
  auto& all = owner->components;
  auto found = std::find_if(all.begin(), all.end(), [&](auto& each) { return each.type == type && before-- == 0; });
  if (found == all.end()) {
    // Content may refer to any component by its place, so none may come by itself later.
    const ClassInfo& rectangle = ClassInfo::Of<RectTransform>();
    bool hasRectangle = std::any_of(all.begin(), all.end(), [&](auto& each) { return each.type == &rectangle; });
    // Goes in before the component that needs it. Adding may move the vector, so found is set anew
    // afterwards.
    if (NeedsRectangle(*type) && !hasRectangle) all.push_back({&rectangle, {}});
    found = all.insert(all.end(), {type, {}});
  }
  SetMembers(*found, line, origin, *owner);
}

void ObjectText::SetMember(ContentComponent& component, std::string_view name, const TextValue& value,
                           const TextOrigin& origin, ContentNode& owner) {
  // Values stay in the order they were read. After color=red, color=blue leaves only blue; after
  // {a=1 b=2}, a record {b=3} is kept behind the first, so a still holds. A whole value also
  // clears the records before it.
  uint16_t place = FindMember(*component.type, name, value.line);
  // A record changes only what it names.
  if (value.kind != TextValue::Record) {
    std::erase_if(component.members, [&](auto& member) { return member.place == place; });
  }
  // File and top are copied out of the origin, which is gone when the text has been read.
  component.members.push_back({place, &value, origin.file, origin.top, &owner});
}

void ObjectText::SetMembers(ContentComponent& component, const TextLine& line, const TextOrigin& origin,
                            ContentNode& owner) {
  // Each member has its own Attempt, so one wrong name doesn't cost the others. Lines below are
  // read in the same way, however deep, and come later, so they win.
  for (auto& field : line.fields) {
    faults.Attempt(*origin.file, line.line, [&] { SetMember(component, field.name, field.value, origin, owner); });
  }
  for (const TextLine& more : line.below) {
    if (!more.words.empty()) {
      faults.Add(origin.file->file, more.line, Text("\"", more.Word(0), "\" can't stand among members"));
    }
    SetMembers(component, more, origin, owner);
  }
}

}
