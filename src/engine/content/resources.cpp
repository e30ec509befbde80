/*
 * Keeps an index of the baked content and makes each asset or template when it is first found.
 * Open comes first, as it wipes the index and fills it from the app's folder; AddPack and DropPack
 * then add and remove the entries of extensions. A name is turned into an entry by FindEntry, a
 * number by byNumber, and both go on to FindIn, which returns what the entry already owns or makes
 * it. The data of entries are only views into the index text or a bundle, which must outlive them.
 */
#include "engine/content/resources.h"

#include <map>
#include <unordered_map>

#include "engine/content/baked.h"
#include "engine/content/building.h"
#include "engine/content/bundle.h"
#include "engine/content/names.h"
#include "engine/content/scenes.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/sprite.h"
#include "engine/objects/scene.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {

namespace {
struct ResourceEntry {
  std::string path;
  int32_t number = 0;
  AssetKind kind = AssetKind::Settings;
  const ClassInfo* type = nullptr;  // of settings
  std::string_view data;
  const Bundle* pack = nullptr;
  // A picture is a sprite and a texture, each made when it is wanted.
  std::vector<std::unique_ptr<Asset>> assets;
  bool isMissing = false;
  std::unique_ptr<BuiltObjects> objects;
  Ref<SceneObject> root;

  std::string_view Name() const { return std::string_view(path).substr(path.rfind('/') + 1); }
  // The entry's class may be the wanted one or derive from it, so asking for a base class finds it
  // too. A prefab fits by the kind of class alone.
  bool Fits(const ClassInfo& wanted) const {
    switch (kind) {
      case AssetKind::Picture:
        return ClassTable<Sprite>::info.IsA(wanted) || ClassTable<Texture>::info.IsA(wanted);
      case AssetKind::Sound:
        return ClassTable<AudioClip>::info.IsA(wanted);
      case AssetKind::Settings:
        return type->IsA(wanted);
      case AssetKind::Prefab:
        return wanted.kind == ClassInfo::SceneObjectClass;
    }
    return false;
  }
};

struct ResourceIndex {
  std::string folder, content;
  std::vector<AppInfo> apps;
  std::vector<std::pair<const Bundle*, std::string>> packs;  // with their folders, the newest first
  // Elements of this map stay where they are when others come or go, which the pointers in
  // byNumber rely on.
  std::map<std::string, ResourceEntry, std::less<>> byPath;
  std::unordered_map<int32_t, ResourceEntry*> byNumber;
  // Templates outlive every scene and are never active.
  std::unique_ptr<Scene> templates;
  std::unordered_map<int32_t, int32_t> templateNumbers;  // by the instance id of the root
};
}

static ResourceIndex& GetResources() {
  static auto* index = std::make_unique<ResourceIndex>().release();  // references may be used until the very end
  return *index;
}

static void ReadResourceEntries(ByteReader& reader, const Bundle* pack) {
  ResourceIndex& index = GetResources();
  auto classes = ClassInfo::All();
  for (uint32_t count = reader.TakeCount(); count > 0 && !reader.IsBroken(); --count) {
    std::string path(reader.TakeText());
    ResourceEntry& entry = index.byPath[path];
    entry.path = path;
    entry.pack = pack;
    entry.number = reader.Take<int32_t>();
    entry.kind = reader.Take<AssetKind>();
    auto type = reader.Take<uint16_t>();
    // A class is baked as its place in ClassInfo::All(), so the number only holds for the same
    // list of classes.
    entry.type = type < classes.size() ? classes[type] : nullptr;
    entry.data = reader.TakeText();
    index.byNumber[entry.number] = &entry;
  }
}

bool Resources::Open(const std::string& folder) {
  ResourceIndex& index = GetResources();
  index = {};
  index.folder = folder;
  // The entries will point into this text, so it must not change while they are in use.
  index.content = ReadBaked(folder + "/index");
  if (index.content.empty()) return false;
  index.templates = std::make_unique<Scene>("Templates", false);
  ByteReader reader(index.content);
  for (uint32_t count = reader.TakeCount(); count > 0; --count) {
    AppInfo& app = index.apps.emplace_back();
    for (auto* text : {&app.name, &app.title, &app.package}) *text = reader.TakeText();
    for (uint32_t scenes = reader.TakeCount(); scenes > 0; --scenes) app.scenes.emplace_back(reader.TakeText());
  }
  ReadResourceEntries(reader, nullptr);
  if (!reader.IsBroken()) return true;
  LogError("Damaged: ", folder, "/index");
  index = {};
  return false;
}

const std::string& Resources::Folder() { return GetResources().folder; }

void Resources::AddPack(const Bundle& pack) {
  auto& packs = GetResources().packs;
  ByteReader reader(pack.File("index"));
  packs.emplace(packs.begin(), &pack, reader.TakeText());
  ReadResourceEntries(reader, &pack);
  Pictures::AddPack(pack);
}

void Resources::DropPack(const Bundle& pack) {
  ResourceIndex& index = GetResources();
  Pictures::DropPack(pack);
  // A bundle that was never added gets here from its destructor too, and has nothing more to drop.
  if (!std::erase_if(index.packs, [&](auto& each) { return each.first == &pack; })) return;
  // The other maps are cleared first, because that takes the numbers and roots from the entries.
  // Erasing the entries afterwards frees their assets.
  for (auto& [path, entry] : index.byPath) {
    if (entry.pack != &pack) continue;
    index.byNumber.erase(entry.number);
    index.templateNumbers.erase(entry.root.InstanceId());
    DestroyNow(entry.root);
  }
  std::erase_if(index.byPath, [&](auto& each) { return each.second.pack == &pack; });
}

static std::unique_ptr<Asset> MakeAsset(const ResourceEntry& entry, const ClassInfo& type) {
  switch (entry.kind) {
    case AssetKind::Picture:
      return Pictures::Make(entry.number, type);
    case AssetKind::Sound: {
      if (entry.pack) return AudioClip::Read(entry.pack->File(entry.path + ".ogg"), entry.Name());
      auto clip = New<AudioClip>();
      clip->SetFile(Resources::Folder() + "/" + entry.path + ".ogg");
      return clip;
    }
    case AssetKind::Settings:
      return std::unique_ptr<Asset>(static_cast<Asset*>(entry.type->Make()));
    default:
      return nullptr;
  }
}

static Object* FindIn(ResourceEntry& entry, const ClassInfo& type) {
  if (!entry.Fits(type)) return nullptr;
  if (entry.kind == AssetKind::Prefab) {
    const BuiltObjects* built = Resources::FindTemplate(entry.number);
    return built && !built->objects.empty() ? built->objects.front() : nullptr;
  }
  for (auto& asset : entry.assets) {
    if (asset->Class().IsA(type)) return asset.get();
  }
  std::unique_ptr<Asset> made = entry.isMissing ? nullptr : MakeAsset(entry, type);
  if (!made) {
    // A failure is remembered, so later searches neither try again nor repeat the warning.
    if (!std::exchange(entry.isMissing, true)) LogWarning("No picture at ", entry.path);
    return nullptr;
  }
  if (made->name.empty()) made->name = entry.Name();
  made->number = entry.number;
  // It is listed before its members are filled, so that a search for it in the meantime finds this
  // one instead of making another.
  Asset& asset = *entry.assets.emplace_back(std::move(made));
  if (entry.kind == AssetKind::Settings) {
    ByteReader reader(entry.data);
    // The data hold two lists of members, and the same reader goes on from the first to the
    // second.
    FillMembers(reader, asset);
    FillMembers(reader, asset);  // those that refer to templates
  }
  return &asset;
}

Object* Resources::Find(int32_t number, const ClassInfo& type) {
  auto& all = GetResources().byNumber;
  auto found = all.find(number);
  return found == all.end() ? nullptr : FindIn(*found->second, type);
}

// Where a name is looked for, in turn: in the extensions, in the played app, among what is shared.
static std::vector<std::string> PlayedFolders() {
  std::vector<std::string> folders;
  for (auto& [pack, folder] : GetResources().packs) folders.push_back(folder);
  if (Scenes::App()) folders.push_back("apps/" + Scenes::App()->name + "/");
  folders.emplace_back();
  return folders;
}

// The folder counts more than the kind: where both fit, a sound of the played app wins over a
// shared picture. Within a folder pictures come first and prefabs last. An entry only counts when
// its kind is the one whose paths are being tried.
static ResourceEntry* FindEntry(std::string_view name, const ClassInfo& type) {
  auto& all = GetResources().byPath;
  for (const std::string& appFolder : PlayedFolders()) {
    for (AssetKind kind : {AssetKind::Picture, AssetKind::Sound, AssetKind::Settings, AssetKind::Prefab}) {
      for (const std::string& path : PathsOfName(name, kind, appFolder)) {
        auto found = all.find(path);
        if (found != all.end() && found->second.kind == kind && found->second.Fits(type)) return &found->second;
      }
    }
  }
  return nullptr;
}

Object* Resources::Find(std::string_view path, const ClassInfo& type) {
  ResourceEntry* entry = FindEntry(path, type);
  return entry ? FindIn(*entry, type) : nullptr;
}

// An asset is looked up by its number. A scene object is followed up to its root, which must be
// among the roots of the templates; if not, the object's own path is the answer. From the entry's
// path, longer and longer ends are then tried until FindEntry leads back to the same entry.
std::string Resources::PathOf(const Object& found) {
  ResourceIndex& index = GetResources();
  const ResourceEntry* entry = nullptr;
  if (found.Class().kind == ClassInfo::AssetClass) {
    auto known = index.byNumber.find(static_cast<const Asset&>(found).number);
    if (known == index.byNumber.end()) return static_cast<const Asset&>(found).name;
    entry = known->second;
  } else {
    auto& object = static_cast<const SceneObject&>(found);
    if (!index.templates) return object.Path();
    const Transform* root = &object.transform;
    while (root->ParentPointer()) root = root->ParentPointer();
    TransformList templates = index.templates->Roots();
    if (std::find(templates.begin(), templates.end(), root) == templates.end()) return object.Path();
    for (auto& [path, each] : index.byPath) {
      if (each.root == &root->object) entry = &each;
    }
    if (!entry) return object.Path();
  }
  const std::string whole = "/" + entry->path;
  // Take "apps/home/pictures/toys/duck" while home is played: "duck" finds nothing if there is no
  // such picture directly in "pictures/", then "toys/duck" leads back here and is returned. A name
  // that finds another entry is passed over. If none will do, the "/" in front makes PathsOfName
  // take the path as it stands.
  for (size_t slash = whole.size(); slash > 0;) {
    slash = whole.rfind('/', slash - 1);
    std::string name = whole.substr(slash + 1);
    if (FindEntry(name, found.Class()) == entry) return name;
  }
  return whole;
}

int32_t Resources::NumberOf(const Object& found) {
  ResourceIndex& index = GetResources();
  if (found.Class().kind == ClassInfo::AssetClass) {
    int32_t number = static_cast<const Asset&>(found).number;
    return index.byNumber.contains(number) ? number : 0;
  }
  auto known = index.templateNumbers.find(found.InstanceId());
  return known == index.templateNumbers.end() ? 0 : known->second;
}

const BuiltObjects* Resources::FindTemplate(int32_t number) {
  ResourceIndex& index = GetResources();
  auto found = index.byNumber.find(number);
  if (found == index.byNumber.end() || found->second->kind != AssetKind::Prefab) return nullptr;
  ResourceEntry& entry = *found->second;
  // The reference keeps its id when its object is gone, so an id without an object means that the
  // template must be built anew. Before the first build the id is 0.
  bool isDestroyed = entry.root.InstanceId() != 0 && !entry.root;  // by mistake, in place of a copy
  if (!entry.objects || isDestroyed) {
    // Stored before it is built, so that a template that asks for itself during its first build
    // gets this list and does not start another build.
    entry.objects = std::make_unique<BuiltObjects>();
    ByteReader reader(entry.data);
    BuildObjects(reader, *index.templates, *entry.objects);
    // Their copies are to be active.
    for (size_t i = 0; i < entry.objects->roots.size(); ++i) {
      if (entry.objects->active[i]) entry.objects->roots[i]->SetActive(true);
      entry.root = *entry.objects->roots[i];
      index.templateNumbers[entry.root.InstanceId()] = entry.number;
    }
  }
  return entry.objects.get();
}

// The paths are sorted, so those with the same start lie together from lower_bound on. The slash
// at the end keeps "toys" from matching "toys2/car". Unlike with single names, no folder of a kind
// is put in: the pictures of toys are below "pictures/toys".
std::vector<int32_t> Resources::NumbersBelow(std::string_view folder, const ClassInfo& type) {
  std::string prefix(folder);
  if (!prefix.empty() && !prefix.ends_with('/')) prefix += '/';
  std::vector<int32_t> numbers;
  auto& all = GetResources().byPath;
  auto addBelow = [&](const std::string& start) {
    for (auto at = all.lower_bound(start); at != all.end() && at->first.starts_with(start); ++at) {
      if (at->second.Fits(type)) numbers.push_back(at->second.number);
    }
  };
  for (const std::string& appFolder : PlayedFolders()) {
    // When no folder is given, the empty start already covers every path, and adding the other
    // folders would list their entries twice.
    if (appFolder.empty() || !prefix.empty()) addBelow(appFolder + prefix);
  }
  return numbers;
}

// Only the made object goes. Its entry stays, so that the next search can make it again;
// templates, and assets that no entry owns, are left alone.
void Resources::Release(Object* asset) {
  if (!asset || asset->Class().kind != ClassInfo::AssetClass) return;
  auto& all = GetResources().byNumber;
  auto found = all.find(static_cast<Asset*>(asset)->number);
  if (found == all.end()) return;
  std::erase_if(found->second->assets, [&](auto& each) { return each.get() == asset; });
}

const std::vector<AppInfo>& Apps::All() { return GetResources().apps; }

const AppInfo* Apps::Find(std::string_view name) {
  for (auto& app : All()) {
    if (app.name == name) return &app;
  }
  return nullptr;
}

}
