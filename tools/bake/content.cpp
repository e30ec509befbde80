/*
 * Bakes the text content of some folders into the files that the game reads, or gives back what
 * the author must mend. ContentBaker reads all folders first, numbers the entries, turns the texts
 * into trees of ContentNode and these into bytes, then looks after pictures, sounds and fonts, and
 * last writes scenes and index. While bytes are made, PutValue calls back into a Scope, which
 * looks up references from the place of the member being written. Scenes, prefabs and settings
 * bake in parallel: each job fills its own scene or entry, and what they share is guarded by two
 * mutexes. Faults are gathered on the way, so that one run can report many of them.
 */
#include "tools/bake/content.h"

#include <algorithm>
#include <filesystem>

#include "core/pool/identifier.h"
#include "core/toys/draggable.h"
#include "core/toys/tags.h"
#include "engine/animation/animator_controller.h"
#include "engine/content/building.h"
#include "engine/content/names.h"
#include "engine/drawing/font.h"
#include "engine/drawing/sorting_layers.h"
#include "engine/drawing/sprite.h"
#include "engine/machines/state_machine.h"
#include "engine/objects/scene_object.h"
#include "engine/sound/audio_clip.h"
#include "tools/bake/animator_text.h"
#include "tools/bake/content_apps.h"
#include "tools/bake/content_objects.h"
#include "tools/bake/extensions.h"
#include "tools/bake/family.h"
#include "tools/bake/fonts.h"
#include "tools/bake/identifiers.h"
#include "tools/bake/machine_text.h"
#include "tools/bake/needed.h"
#include "tools/bake/pictures.h"
#include "tools/bake/rooms.h"

namespace Tillory {

namespace {

// Whether an asset can be what a reference of that class points at.
bool IsAssetOf(const ContentEntry& entry, const ClassInfo& target) {
  switch (entry.kind) {
    case AssetKind::Picture:
      return &target == &ClassInfo::Of<Sprite>() || &target == &ClassInfo::Of<Texture>();
    case AssetKind::Sound:
      return &target == &ClassInfo::Of<AudioClip>();
    case AssetKind::Settings:
      // Settings fit any class that theirs derives from, while pictures and sounds fit exact
      // classes. Entries without a known class fit nothing.
      return entry.type && entry.type->IsA(target);
    case AssetKind::Prefab:
      return false;
  }
  return false;
}

// Serves one run: files, apps and faults pile up in it and are not emptied for another.
class ContentBaker {
 public:
  explicit ContentBaker(std::string out) : out(std::move(out)) {}

  std::vector<BakingError> Run(const std::vector<std::string>& folders, const BakeCache& cache) {
    // Each folder after the first counts as the tests' content.
    for (auto& folder : folders) Read(folder, &folder != &folders.front());
    // References are baked as entry numbers, so the entries need theirs before anything is baked,
    // but after all apps are read, since an app's lines can add settings.
    files.NumberEntries();
    extensions.Check();
    EarlierApps earlier(out, files, apps, shownBySettings);
    earlier.Recall();
    BakeTexts(earlier);
    // Needs the ids that BakeTexts gathered from scenes and prefabs.
    CheckObjectIds();

    // Comes after the texts, because baking them is what fills in which rooms and settings show
    // which pictures.
    auto pictures = GroupPictures(files, apps, shownBySettings, faults);
    extensions.BakeOwn(pictures, files.sounds, cache);
    faults.Add(BakePictures(out + "/pictures", std::move(pictures), cache));
    faults.Add(BakeSounds(out, files.sounds, cache));
    faults.Add(BakeFonts(out, FindFonts(), FindFilesWithLetters(), cache));
    // With any fault the run ends here: scenes and index stay as an earlier run left them, and
    // nothing is remembered as done.
    if (!faults.IsEmpty()) return faults.Take();
    earlier.Remember();
    WriteAll();
    return {};
  }

 private:
  void Read(const std::string& folder, bool isForTests) {
    // Starts where the last folder ended, so no text is read as an app twice. The whole folder is
    // read before its first app, so that "like" finds its text wherever it stands in this folder
    // or an earlier one.
    size_t text = files.texts.size();
    files.ReadFolder(folder, isForTests);
    for (const size_t end = files.texts.size(); text < end; ++text) {
      if (IsApp(*files.texts[text])) ReadApp(*files.texts[text], isForTests);
    }
  }

  // Machines are changed first, in one thread, because the jobs read those texts side by side. The
  // jobs hold references to scenes and entries, so neither list may grow until they are done.
  void BakeTexts(const EarlierApps& earlier) {
    for (auto& text : files.texts) {
      if (text->file.ends_with(".machine")) SpellOutAssets(*text);
    }
    std::vector<std::function<void()>> jobs;
    for (auto& app : apps) {
      if (earlier.IsRecalled(app.file->path)) continue;
      for (auto& scene : app.scenes) jobs.push_back([&] { BakeScene(scene); });
    }
    for (auto& entry : files.entries) {
      if (entry->text && !earlier.IsRecalled(entry->path)) jobs.push_back([&] { BakeEntry(*entry); });
    }
    ForEachInParallel(jobs.size(), [&](size_t i) { jobs[i](); });
    // A room that no scene shows yet is checked all the same. A shared one may stand in an app that wasn't baked.
    for (auto& entry : files.entries) {
      if (!entry->isRoom || entry->isUsed) continue;
      if (AppFolderOf(entry->path).empty() ? earlier.IsEmpty() : !earlier.IsRecalled(entry->path)) BakePrefab(*entry);
    }
  }

  // Finds what references mean: objects around the one that refers, assets, or prefabs.
  class Scope : public ReferenceFinder {
   public:
    // One Scope serves one tree of objects, or one settings entry. `type` and `member` move on
    // with each member that is written.
    Scope(ContentBaker& baker, const ContentNodes& roots, ShownAssets* shown)
        : baker(baker), roots(roots), shown(shown) {}

    const ClassInfo* type = nullptr;
    // Must be set before any lookup: FindObject starts from its owner, and names of assets and
    // prefabs are sought from its file.
    const SetMember* member = nullptr;
    const std::vector<std::string>* rooms = nullptr;  // of the scene

    void CheckTag(const TextValue& tag) override {
      // Their own table has them without their categories.
      if (tag.text.empty() || type == &ClassInfo::Of<Core::TYTagsDefinitions>()) return;
      baker.files.CheckTag(tag.text, *member->file, tag.line);
    }

    // Without a list of rooms, as for prefabs and settings, or with an empty one, any name passes.
    void CheckRoom(const TextValue& name) override {
      if (!rooms || rooms->empty() || std::ranges::count(*rooms, name.text)) return;
      throw ContentFault(name.line, Text("no room is called ", name.text, DidYouMean(name.text, *rooms)));
    }

    // Tries "none", then an asset if the target is an asset class, then an object around, then a
    // prefab; so an object hides a prefab of the same name. Prefabs give true as well, so such
    // members are written among the late ones.
    bool PutReference(const ClassInfo& target, const TextValue& value, ByteWriter& out) override {
      if (value.text == "none") {
        out.Put(ReferenceKind::None);
        return false;
      }
      // A member of plain Object skips this branch: it can point at a scene object or a prefab,
      // not at an asset.
      if (target.kind == ClassInfo::AssetClass && &target != &ClassInfo::Of<Object>()) {
        out.Put(ReferenceKind::Asset);
        out.Put(baker.FindAsset(target, value, *member, shown).number);
        return false;
      }
      auto [object, component] = FindObject(value.text);
      if (object) {
        PutObject(target, value, *object, component, nullptr, out);
        return true;
      }
      auto isTemplate = [](const ContentEntry& entry) { return entry.kind == AssetKind::Prefab && !entry.isRoom; };
      const ContentEntry* prefab = baker.files.Find(value.text, *member->file, value.line, isTemplate);
      if (!prefab) {
        // An object that lies deeper in the same tree is the better guess, so the names of prefabs
        // are searched only if there is none.
        std::string hint = HintBelow(value.text, component);
        if (hint.empty()) hint = baker.files.Hint(value.text, *member->file, isTemplate);
        throw ContentFault(value.line, Text("nothing is called ", value.text, " here", hint));
      }
      PutObject(target, value, baker.objects.SharedPrefab(*prefab), "", prefab, out);
      return true;
    }

    // An object of the same file, or with "Lamp/BoxCollider:2" the one that has that component.
    std::pair<ContentNode*, std::string_view> FindObject(const std::string& path) {
      // With "Lamp/BoxCollider:2" the whole is tried as an object first. Then the part behind the
      // last slash, up to the colon, is a class, so the result is the object Lamp and
      // "BoxCollider:2". With "BoxCollider" alone it is the owner. If Lamp is missing, the object
      // is null but the name is still given, for the hint. The name is a view into `path`, which
      // must outlive it.
      if (ContentNode* object = FindAround(path)) return {object, {}};
      size_t slash = path.rfind('/');
      std::string_view name = std::string_view(path).substr(slash == std::string::npos ? 0 : slash + 1);
      if (!ClassInfo::Find(name.substr(0, name.find(':')))) return {};
      return {slash == std::string::npos ? member->owner : FindAround(path.substr(0, slash)), name};
    }

   private:
    // Writes the kind, the number of the prefab if it is one, the object's place and, for a
    // component, its place on the object. The component is looked up before the first byte, so a
    // fault leaves nothing half written.
    void PutObject(const ClassInfo& target, const TextValue& value, const ContentNode& object,
                   std::string_view component, const ContentEntry* prefab, ByteWriter& out) {
      bool wantsObject = target.kind == ClassInfo::SceneObjectClass || &target == &ClassInfo::Of<Object>();
      int place = wantsObject ? -1 : baker.FindComponent(object, target, component);
      if (!wantsObject && place < 0) {
        throw ContentFault(value.line, Text(object.name, " has no ", target.ShortName()));
      }
      out.Put(prefab        ? wantsObject ? ReferenceKind::Template : ReferenceKind::TemplateComponent
              : wantsObject ? ReferenceKind::Object
                            : ReferenceKind::Component);
      if (prefab) out.Put(prefab->number);
      out.Put(object.place);
      if (!wantsObject) out.Put(static_cast<uint16_t>(place));
    }

    // The nearest object of that path: the one that refers, what is below it, then the same from its parents on.
    ContentNode* FindAround(const std::string& path) {
      if (path == "self") return member->owner;
      size_t slash = path.find('/');
      std::string_view first = std::string_view(path).substr(0, slash);
      ContentNode* top = member->top;
      // From Switch in Kitchen, "Lamp/Bulb" is sought as Switch itself, below Switch, as Kitchen,
      // then below Kitchen. The walk ends with `top`, if there is one, and otherwise with the
      // root.
      for (ContentNode* at = member->owner; at; at = at == top ? nullptr : at->parent) {
        // A prefab's lines know its root by the name of their file, whatever the copy is called.
        if (at->name == first || (at == top && member->file->Name() == first)) {
          ContentNode* found = slash == std::string::npos ? at : at->Find(path.substr(slash + 1));
          // If the first name fits but the rest isn't there, the search goes on further up instead
          // of failing.
          if (found) return found;
        }
        if (ContentNode* found = at->Find(path)) return found;
      }
      // Lines with a `top` see nothing outside it, so they mean the same wherever the copy stands.
      if (top) return nullptr;
      // Several roots may share a name; the first that has the rest of the path wins.
      for (auto& root : roots) {
        if (root->name != first) continue;
        if (ContentNode* found = slash == std::string::npos ? root.get() : root->Find(path.substr(slash + 1))) {
          return found;
        }
      }
      return nullptr;
    }

    // "; is it ...?" for an object that lies deeper than its name says.
    std::string HintBelow(std::string_view name, std::string_view component) const {
      // Cuts off the component and its slash: "Lamp/BoxCollider" has 16 letters, less 11 and 1
      // leaves "Lamp". Without a component nothing is cut. The hint puts the tail back behind the
      // longer path.
      const std::string_view path = name.substr(0, name.size() - component.size() - !component.empty());
      for (ContentNode* at = member->owner; at; at = at == member->top ? nullptr : at->parent) {
        const std::string whole = at->PathTo(path);
        if (!whole.empty()) return Text("; is it \"", whole, name.substr(path.size()), "\"?");
      }
      return "";
    }

    ContentBaker& baker;
    const ContentNodes& roots;
    // Null for prefabs: what they show is then not noted. For scenes and settings it gathers the
    // assets.
    ShownAssets* shown;
  };

  const ContentEntry& FindAsset(const ClassInfo& target, const TextValue& value, const TextFile& asking) {
    auto fits = [&](const ContentEntry& entry) { return IsAssetOf(entry, target); };
    // The class is part of the search, so the hint for a missing sound is asked for with the same
    // filter and doesn't offer a picture.
    if (const ContentEntry* found = files.Find(value.text, asking, value.line, fits)) return *found;
    std::string_view what = target.ShortName();
    if (what == "AudioClip") what = "sound";
    if (what == "Sprite" || what == "Texture") what = "picture";
    throw ContentFault(value.line, Text("no ", what, " is called ", value.text, files.Hint(value.text, asking, fits)));
  }

  // A machine looks its assets up while the game runs, and must find there what its lines mean here.
  void SpellOutAssets(TextFile& machine) {
    // Replaces each asset name in the machine's own text by a slash and the full path of what it
    // means here, so an entry at "home/Bell" becomes "/home/Bell". Names of objects stay, for they
    // depend on the object that has the machine. A name that isn't found is noted as a fault, and
    // the loop goes on with the next.
    for (MachineReference reference : FindMachineReferences(machine)) {
      if (reference.type->kind != ClassInfo::AssetClass) continue;
      auto& value = const_cast<TextValue&>(*reference.value);
      std::string path;
      faults.Attempt(machine, value.line, [&] { path = "/" + FindAsset(*reference.type, value, machine).path; });
      value.text = path;
    }
  }

  const ContentEntry& FindAsset(const ClassInfo& target, const TextValue& value, const SetMember& member,
                                ShownAssets* shown) {
    // Notes the asset under the name of the topmost object above the owner, which is its room: a
    // picture on Kitchen/Table/Lamp goes to Kitchen. Sounds are not noted. Callers that just check
    // pass null.
    const ContentEntry* found = &FindAsset(target, value, *member.file);
    if (shown && found->kind != AssetKind::Sound) {
      const ContentNode* room = member.owner;
      while (room->parent) room = room->parent;
      (*shown)[found].insert(room->name);
    }
    return *found;
  }

  // The place of a component of an object; its transform is 0. `name` is a class, ":2" the second of it.
  int FindComponent(const ContentNode& object, const ClassInfo& target, std::string_view name) {
    size_t colon = name.find(':');
    double number = 1;
    // No colon means the first. A word that isn't a number, or one below 1, finds nothing.
    if (colon != std::string_view::npos && (!ReadNumber(name.substr(colon + 1), number) || number < 1)) return -1;
    const ClassInfo* named = name.empty() ? nullptr : ClassInfo::Find(name.substr(0, colon));
    auto fits = [&](const ClassInfo& type) {
      if (named && !type.IsA(*named)) return false;
      return target.kind == ClassInfo::InterfaceClass ? Implements(type, target) : type.IsA(target);
    };
    // The transform isn't among `components`, so it takes place 0 and the others are counted from
    // 1.
    if (fits(ClassInfo::Of<Transform>())) return 0;
    for (size_t i = 0; i < object.components.size(); ++i) {
      // Counts down: for ":2" the first that fits leaves 1 and is passed over, the second leaves 0
      // and is taken. If that is components[3], its place is 4.
      if (fits(*object.components[i].type) && --number < 1) return static_cast<int>(i) + 1;
    }
    return -1;
  }

  // Only an object itself can tell which interfaces it has.
  bool Implements(const ClassInfo& type, const ClassInfo& interface) {
    // Asks a real component once for each pair of class and interface and keeps the answer. Baking
    // threads meet here, and the lock is held until the probe is destroyed, so there is one probe
    // at a time. A transform is not probed and counts as having none.
    std::lock_guard lock(probing);
    auto [known, isNew] = interfaces.emplace(std::pair{&type, &interface}, false);
    if (isNew && !type.IsA(ClassInfo::Of<Transform>())) {
      SceneObject& probe = SceneObject::CreateInactive("");
      known->second = interface.isImplementedBy(probe.AddComponent(type));
      DestroyNow(&probe);
    }
    return known->second;
  }

  // ---- Objects

  // Within an app, whose objects meet in its saves: those of its scenes, its prefabs and the shared ones.
  void CheckObjectIds() {
    using Known = std::unordered_map<int32_t, std::string>;
    // Saved objects are known by a 32-bit hash of their path, and two paths can give the same one.
    // `known` keeps which path has each number.
    auto check = [&](const ObjectIds& ids, Known& known) {
      for (auto& [idPath, file, line] : ids) files.CheckNumber(NameHash(idPath), idPath, *file, line, known);
    };
    for (auto& [folder, ids] : templateIds) std::sort(ids.begin(), ids.end());  // threads added them as they came
    Known shared;
    // Done before the threads start, as [] may add to the map. They use find, which leaves it
    // alone.
    check(templateIds[""], shared);
    ForEachInParallel(apps.size(), [&](size_t i) {
      const ContentApp& app = apps[i];
      // An app with no ids in its scenes, such as one that was recalled, has nothing new to
      // compare.
      if (std::ranges::all_of(app.scenes, [](auto& scene) { return scene.objectIds.empty(); })) return;
      // Each app goes on with its own copy, so two apps may use the same number without a fault.
      Known known = shared;
      auto own = templateIds.find(AppFolderOf(app.file->path));
      // The ids of the empty folder are the shared ones, already in the copy; checking them again
      // would be double work.
      if (own != templateIds.end() && !own->first.empty()) check(own->second, known);
      for (auto& scene : app.scenes) check(scene.objectIds, known);
    });
  }

  // Gives all objects their places and the paths of their numbers, then writes them.
  std::string BakeNodes(ContentNodes& roots, const std::string& idPath, ContentScene* scene,
                        const std::vector<std::string>* rooms = nullptr) {
    int32_t count = 0;
    // Counts a parent before its children, in the order in which BakeNode writes them, so a place
    // is also the index in the bytes. Root A with child B, then root C, get 0, 1 and 2. Paths grow
    // on the way: in scene "home/Main" a Lamp in Kitchen gets "home/Main/Kitchen/Lamp". A path
    // that was set before is kept.
    auto number = [&](auto& self, ContentNodes& nodes, const std::string& above) -> void {
      for (auto& node : nodes) {
        node->place = count++;
        if (node->idPath.empty()) node->idPath = above.empty() ? node->name : above + "/" + node->name;
        self(self, node->children, node->idPath);
      }
    };
    number(number, roots, idPath);
    ByteWriter writer;
    writer.Put(count);
    Scope scope(*this, roots, scene ? &scene->shown : nullptr);
    // Must come before BakeNode, which writes the number of components. Identifiers are added at
    // the end, so the places of the other components stay.
    GiveIdentifiers(roots, scope);
    scope.rooms = rooms;
    ObjectIds ids;
    for (auto& root : roots) BakeNode(*root, scope, ids, writer);
    // The ids are gathered without the lock and handed over in one go, as other scenes and prefabs
    // may be baking. Those of prefabs are kept by the folder of their app.
    std::lock_guard lock(listing);
    ObjectIds& all = scene ? scene->objectIds : templateIds[AppFolderOf(roots[0]->file->path)];
    all.insert(all.end(), std::make_move_iterator(ids.begin()), std::make_move_iterator(ids.end()));
    return std::move(writer.bytes);
  }

  // What is to be found again after a load.
  static void GiveIdentifiers(ContentNodes& roots, Scope& scope) {
    // Objects are gathered first and changed afterwards: adding a component during the walk would
    // upset the loop over that same list. The set also keeps an object that is named twice from
    // being handled twice.
    std::set<ContentNode*> named;
    auto look = [&](auto& self, ContentNodes& nodes) -> void {
      for (auto& node : nodes) {
        for (auto& component : node->components) {
          for (auto& member : component.members) {
            scope.member = &member;
            ForEachKeptReference(*component.type->allFields[member.place]->type, *member.value, [&](auto& target) {
              if (ContentNode* object = scope.FindObject(target.text).first) named.insert(object);
            });
          }
        }
        self(self, node->children);
      }
    };
    look(look, roots);
    const ClassInfo& identifier = ClassInfo::Of<Core::TYIdentifier>();
    for (ContentNode* node : named) {
      // An object that already has an identifier, or a class derived from it, keeps that one.
      if (std::ranges::none_of(node->components, [&](auto& each) { return each.type->IsA(identifier); }))
        node->components.push_back({&identifier, {}});
    }
  }

  void BakeNode(ContentNode& node, Scope& scope, ObjectIds& ids, ByteWriter& writer) {
    ids.emplace_back(node.idPath, &node.file->file, node.line);
    // Parents are written first, so this place refers back to an object that has already been
    // read; -1 marks a root.
    node.baked.parent = node.parent ? node.parent->place : -1;
    // Comes from the path alone, so renaming or moving an object gives it another number.
    node.baked.contentId = NameHash(node.idPath);
    node.baked.componentCount = static_cast<uint16_t>(node.components.size());
    writer.Put(node.baked);
    writer.PutText(node.name);
    writer.PutText(node.tag);
    for (auto& component : node.components) {
      writer.Put(static_cast<uint16_t>(component.type->first));
      // Members that refer to objects come last, when all objects are there.
      ByteWriter early, late;
      BakeMembers(component, scope, early, late);
      // The early members stand bare behind the class, while the late ones go in as one text,
      // which can be put aside until all objects exist.
      writer.bytes += early.bytes;
      writer.PutText(late.bytes);
    }
    for (auto& child : node.children) BakeNode(*child, scope, ids, writer);
  }

  // Each part is a count, then for each member its place and its value. A member that faults adds
  // neither bytes nor count, since it is built in `value` first, and the others are still checked.
  void BakeMembers(const ContentComponent& component, Scope& scope, ByteWriter& early, ByteWriter& late) {
    uint16_t earlyCount = 0, lateCount = 0;
    std::string earlyBytes, lateBytes;
    std::set<uint16_t> waiting;  // what changes such a record must wait too, or it would be overwritten
    for (auto& member : component.members) {
      faults.Attempt(*member.file, member.value->line, [&] {
        scope.type = component.type;
        scope.member = &member;
        const FieldInfo& field = *component.type->allFields[member.place];
        const std::string& text = member.value->text;
        // Turns the name into a layer and back; a name that doesn't come back the same is unknown.
        if (field.name == "sortingLayerName" && SortingLayers::Name(SortingLayers::Find(text)) != text) {
          throw ContentFault(member.value->line, Text("no sorting layer is called ", text));
        }
        if (field.name == "runtimeAnimatorController" && text != "none") CheckAnimator(member);
        if (component.type->IsA(ClassInfo::Of<StateMachine>()) && field.name == "plan") CheckMachine(member);
        ByteWriter value;
        value.Put(member.place);
        // If member 3 is set to an object and later to "none", the second returns false, yet place
        // 3 is already waiting. So both are late and keep their order, and "none" wins.
        if (PutValue(*field.type, *member.value, scope, value)) waiting.insert(member.place);
        bool isLate = waiting.contains(member.place);
        (isLate ? lateBytes : earlyBytes) += value.bytes;
        ++(isLate ? lateCount : earlyCount);
      });
    }
    early.Put(earlyCount);
    early.bytes += earlyBytes;
    // With no late member not even a count of 0 is written, so the late part is empty.
    if (!lateCount) return;
    late.Put(lateCount);
    late.bytes += lateBytes;
  }

  // What an animator changes must be there.
  void CheckAnimator(const SetMember& member) {
    const TextFile& text = *FindAsset(ClassInfo::Of<AnimatorController>(), *member.value, member, nullptr).text;
    if (!text.file.ends_with(".animator")) return;
    for (const std::string& object : FindAnimatedObjects(text)) {
      if (object.empty() || member.owner->Find(object)) continue;
      throw ContentFault(0, Text(text.Name(), " changes ", object, ", which is not there"));
    }
  }

  // So must the objects and components that a machine works with.
  void CheckMachine(const SetMember& member) {
    const TextFile& text = *FindAsset(ClassInfo::Of<MachinePlan>(), *member.value, member, nullptr).text;
    if (!text.file.ends_with(".machine")) return;
    for (auto& [type, value] : FindMachineReferences(text)) {
      // SpellOutAssets has looked these up already.
      if (type->kind == ClassInfo::AssetClass) continue;
      // Looks at the owner and below it, not further up as FindAround does.
      const ContentNode* object = value->text == "self" ? member.owner : member.owner->Find(value->text);
      if (!object) throw ContentFault(0, Text(text.Name(), " needs ", value->text, ", which is not there"));
      if (type->kind == ClassInfo::SceneObjectClass || FindComponent(*object, *type, "") >= 0) continue;
      throw ContentFault(0, Text(text.Name(), " needs a ", type->ShortName(), " on ", object->name));
    }
  }

  // Once an object can be dragged, it and all below it count, and their classes are listed. With a
  // draggable Basket in Kitchen that holds an Apple, Basket and Apple count and Kitchen doesn't.
  // The flag is passed by value, so siblings are not touched.
  static void ListCarried(const ContentNode& node, bool isCarried, CarriedClasses& classes) {
    for (auto& component : node.components) isCarried |= component.type->IsA(ClassInfo::Of<Core::TYDraggableObject>());
    if (isCarried) {
      for (auto& component : node.components) classes.insert(static_cast<uint16_t>(component.type->first));
    }
    for (auto& child : node.children) ListCarried(*child, isCarried, classes);
  }

  // The rooms must be known before BakeNodes, which checks names against them. The carried classes
  // are listed after it, so that identifiers added there are among them. The objects are gone at
  // the end; the scene keeps the bytes and lists.
  void BakeScene(ContentScene& scene) {
    ContentNodes roots = objects.MakeScene(scene.texts);
    for (auto& root : roots) CheckNeeded(*root, faults);
    RoomPlan plan(roots, faults);
    scene.rooms = plan.Names();
    scene.baked = BakeNodes(roots, scene.path, &scene, &scene.rooms);
    for (auto& root : roots) ListCarried(*root, false, scene.carried);
  }

  void BakeEntry(ContentEntry& entry) {
    // Rooms are left out here; BakeTexts comes back to the unused ones when the jobs are done.
    if (entry.kind == AssetKind::Prefab && !entry.isRoom) BakePrefab(entry);
    if (entry.kind == AssetKind::Settings && entry.type && entry.text) BakeSettings(entry);
  }

  void BakePrefab(ContentEntry& entry) {
    ContentNodes roots;
    roots.push_back(objects.MakePrefab(entry));
    // The root takes the path of its file, so the numbers of a prefab's objects don't hang on what
    // its root is called: below "prefabs/Lamp" a Bulb gets "prefabs/Lamp/Bulb".
    roots[0]->idPath = entry.path;
    entry.baked = BakeNodes(roots, "", nullptr);
    ListCarried(*roots[0], false, entry.carried);
  }

  void BakeSettings(ContentEntry& entry) {
    // Settings belong to no object, but lookups start from a member's owner, so an empty node
    // takes that part.
    ContentNode nowhere;
    ContentComponent settings{entry.type, {}};
    objects.SetMembers(settings, entry.text->lines[0], {entry.text, &nowhere}, nowhere);
    CheckNeeded(settings, entry.Name(), entry.file, 1, faults);
    ContentNodes none;
    ShownAssets shown;
    Scope scope(*this, none, &shown);
    ByteWriter early, late;
    BakeMembers(settings, scope, early, late);
    // Here the two parts simply follow each other, so the late count has to be there even when it
    // is 0.
    if (late.bytes.empty()) late.Put(uint16_t{0});
    entry.baked = early.bytes + late.bytes;
    // The assets in a machine's lines are not members, so BakeMembers didn't meet them. They are
    // looked up once more just to note them in `shown`; the first member lends its file and owner.
    if (entry.type == &ClassInfo::Of<MachinePlan>() && entry.file.ends_with(".machine")) {
      for (auto& [type, value] : FindMachineReferences(*entry.text)) {
        if (type->kind == ClassInfo::AssetClass) FindAsset(*type, *value, settings.members[0], &shown);
      }
    }
    std::lock_guard lock(listing);
    shownBySettings[&entry] = std::move(shown);
  }

  // Reads the faces back out of the baked settings, so it has to run after BakeTexts. Fonts
  // without baked bytes are passed over.
  std::vector<FontSource> FindFonts() {
    std::vector<FontSource> fonts;
    for (auto& entry : files.entries) {
      if (entry->kind != AssetKind::Settings || entry->type != &ClassInfo::Of<Font>() || entry->baked.empty()) continue;
      auto font = New<Font>();
      ByteReader reader(entry->baked);
      FillMembers(reader, *font);
      fonts.push_back({entry->file, entry->line, font->faces});
    }
    return fonts;
  }

  std::vector<std::string> FindFilesWithLetters() const {
    std::vector<std::string> found;
    for (auto& text : files.texts) found.push_back(text->file);
    for (auto& entry : files.entries) {
      if (entry->file.ends_with(".json")) found.push_back(entry->file);
    }
    return found;
  }

  // ---- Apps

  // One among the prefabs is what others are like.
  static bool IsApp(const TextFile& text) { return text.file.ends_with(".app") && !text.path.starts_with("prefabs/"); }

  void ReadApp(const TextFile& file, bool isForTests) {
    // The reference holds only while `apps` doesn't grow, which ReadLines must respect.
    ContentApp& app = apps.emplace_back();
    app.file = &file;
    app.isForTests = isForTests;
    app.name = file.Name();
    app.title = TitleOf(app.name);
    // The lines come after the title made from the name, so a "title" line replaces it.
    ReadLines(app, file);
    FillFromFamilyList(files, app);
    // Compares with the apps read so far, so a pair with the same package is reported once, at the
    // later one.
    for (auto& other : apps) {
      if (&other == &app || app.package.empty() || other.package != app.package) continue;
      faults.Add(file.file, 1, Text(other.name, " has this package too: they would share their saves"));
    }
    if (app.package.empty() && !app.IsExtension())
      faults.Add(file.file, 1, Text(app.name, " isn't in family.list: give it title, package and order"));
    if (app.scenes.empty()) faults.Add(file.file, 1, "the app has no scene");
  }

  // Fills the app from the lines of a file, and calls itself for "like", whose lines act as if
  // they stood in that place. So a later title or order replaces an earlier one, while scenes of
  // the same name are joined.
  void ReadLines(ContentApp& app, const TextFile& file) {
    for (const TextLine& line : file.lines) {
      std::string_view what = line.Word(0), value = line.Word(1);
      double order = app.order;
      if (what == "title" && line.words.size() == 2) {
        app.title = value;
      } else if (what == "package" && line.words.size() == 2) {
        app.package = value;
      } else if (what == "extends" && line.words.size() == 4 && line.Word(2) == "as") {
        app.host = value;
        app.id = line.Word(3);
      } else if (what == "order" && ReadNumber(value, order)) {
        // A name with a slash is refused, because WriteAll expects scene files exactly one folder
        // deep. The path starts with the app's name even when the line comes from a "like" file.
        app.order = static_cast<int>(order);
      } else if (what == "scene" && line.words.size() == 2 && value.find('/') == value.npos) {
        const std::string path = app.name + "/" + std::string(value);
        auto scene = std::ranges::find(app.scenes, path, &ContentScene::path);
        if (scene == app.scenes.end()) scene = app.scenes.insert(scene, {path, &line});
        // A scene named again gets one more text, which keeps its own file beside its lines.
        auto& text = scene->texts.emplace_back(&file);
        for (const TextLine& below : line.below) text.lines.push_back(&below);
      } else if (what == "like" && line.words.size() == 2) {
        auto isMeant = [&](auto& text) {
          return text->path == Text("prefabs/", value) && text->file.ends_with(".app");
        };
        // "like start/main" means the .app text at "prefabs/start/main".
        auto meant = std::ranges::find_if(files.texts, isMeant);
        if (meant == files.texts.end()) faults.Add(file.file, line.line, Text("no app to be like is called ", value));
        if (meant != files.texts.end()) ReadLines(app, **meant);
      } else if (what == "-") {
        // A room without a scene goes to the first scene whose first text has a place for rooms,
        // so the "like" or "scene" line must come before it.
        auto hasRooms = [](auto& scene) { return std::ranges::any_of(scene.texts[0].lines, IsPlaceOfRooms); };
        auto scene = std::ranges::find_if(app.scenes, hasRooms);
        if (scene == app.scenes.end()) {
          faults.Add(file.file, line.line, "rooms stand behind \"like start/main\", or below a scene");
          continue;
        }
        // The lines of one text come from one file; a new text begins when the file changes.
        if (scene->texts.back().file != &file) scene->texts.emplace_back(&file);
        scene->texts.back().lines.push_back(&line);
      } else if (const ClassInfo* type = ClassInfo::Find(what); type && type->kind == ClassInfo::AssetClass) {
        // Uses the folder of the app, not of `file`, so settings in a "like" text are added for
        // each app that is like it.
        files.AddSettings(Text(AppFolderOf(app.file->path), what), file, line);
      } else {
        faults.Add(file.file, line.line, "an app has a title, a package, an order (a number), rooms and scenes");
      }
    }
  }

  // ---- What the game reads

  // "home Kitchen", for tests that run in each.
  std::string ListRooms() const {
    std::string list;
    for (auto& app : apps) {
      for (auto& scene : app.scenes) {
        // Extensions have no rooms here, nor have scenes other than Main.
        if (app.IsExtension() || scene.line->Word(1) != "Main") continue;
        for (auto& room : scene.rooms) list += Text(app.name, " ", room, "\n");
      }
    }
    return list;
  }

  // What other apps may send here: all that the family has. Their own classes are here, too. Of the tests' content only
  // their classes count, or it would hide what the family lacks.
  std::string ListTravelling() const {
    CarriedClasses all;
    auto add = [&](const CarriedClasses& carried, bool isForTests) {
      for (uint16_t number : carried) {
        if (!isForTests || ClassInfo::All()[number]->name.starts_with("Tillory.Test.")) all.insert(number);
      }
    };
    for (auto& app : apps) {
      for (auto& scene : app.scenes) add(scene.carried, app.isForTests);
    }
    for (auto& entry : files.entries) add(entry->carried, entry->isForTests);
    ByteWriter list;
    for (uint16_t number : all) list.Put(number);
    return std::move(list.bytes);
  }

  void WriteAll() {
    // Apps with equal order stay as they were read.
    std::stable_sort(apps.begin(), apps.end(), [](auto& a, auto& b) { return a.order < b.order; });
    std::set<std::filesystem::path> scenes;
    ByteWriter index;
    // Has to agree with the loop below, which skips extensions, or the reader would lose its place
    // in the index.
    index.Put(static_cast<uint32_t>(std::ranges::count(apps, false, &ContentApp::IsExtension)));
    for (auto& app : apps) {
      if (app.IsExtension()) continue;
      const std::vector<std::string> bundled = extensions.Write(app);
      for (auto* text : {&app.name, &app.title, &app.package}) index.PutText(*text);
      // Bundled scenes of extensions count too; their names follow those of the app's own.
      index.Put(static_cast<uint32_t>(app.scenes.size() + bundled.size()));
      for (auto& scene : app.scenes) {
        index.PutText(scene.line->Word(1));
        WriteIfChanged(*scenes.insert(out + "/" + scene.path + ".scene").first, PackBaked(scene.baked));
      }
      for (auto& name : bundled) index.PutText(name);
    }
    PutEntries(files, "", index);
    WriteIfChanged(out + "/index", PackBaked(index.bytes));
    WriteIfChanged(out + "/rooms", ListRooms());
    WriteIfChanged(out + "/travelling", PackBaked(ListTravelling()));

    // Removes scenes that no app has any more, after the new index is written. The paths compare
    // equal because both begin with `out` as it was given.
    for (auto& folder : std::filesystem::directory_iterator(out)) {
      if (!folder.is_directory()) continue;
      for (auto& file : std::filesystem::directory_iterator(folder)) {
        if (file.path().extension() == ".scene" && !scenes.contains(file)) std::filesystem::remove(file);
      }
    }
  }

  std::string out;
  Faults faults;
  // The members below are handed references to those above, so they must stay in this order; the
  // later ones are also destroyed first.
  ContentFiles files{faults};
  ObjectText objects{files, faults};
  std::vector<ContentApp> apps;
  ExtensionBaker extensions{out, files, apps, faults};
  // The keys are views into paths of the files, which have to stay unchanged while this map is
  // used.
  std::map<std::string_view, ObjectIds> templateIds;  // by the folders of apps
  ShownBySettings shownBySettings;
  std::map<std::pair<const ClassInfo*, const ClassInfo*>, bool> interfaces;
  // `listing` guards templateIds and shownBySettings, `probing` guards interfaces.
  std::mutex listing, probing;
};

}

// An empty result means that all was written.
std::vector<BakingError> BakeContent(const std::string& out, const std::vector<std::string>& folders,
                                     const BakeCache& cache) {
  return ContentBaker(out).Run(folders, cache);
}

}
