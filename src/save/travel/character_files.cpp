#include "save/travel/character_files.h"

#include <algorithm>
#include <filesystem>
#include <unordered_map>

#include "core/drawer/bottom_menu.h"
#include "core/start/game_manager.h"
#include "engine/files.h"
#include "save/rooms/temporary_files.h"
#include "save/sharing.h"
#include "save/stream/hierarchy.h"
#include "save/travel/visitors.h"

namespace Tillory::Core {

using FastSerializer::DamagedSave;
using FastSerializer::SceneObjectWrapperSerializer;
using FastSerializer::SerializationReader;
using FastSerializer::SerializationWriter;

constexpr size_t leastRecord = 28;

std::vector<std::string> UpTo(size_t most, std::vector<std::string> paths) {
  size_t all = paths.size();
  std::erase_if(paths, [&](auto& path) {
    std::error_code error;
    uintmax_t size = std::filesystem::file_size(path, error);
    if (error) return false;  // there may be none
    bool isTooMuch = size > most;
    if (!isTooMuch) most -= size;
    return isTooMuch;
  });
  if (paths.size() < all) LogWarning("Too much lies there: ", all - paths.size(), " files are left alone");
  return paths;
}

std::vector<std::string> FilesEndingIn(const std::string& folder, const char* extension) {
  std::vector<std::string> paths;
  std::error_code ignored;
  for (auto& entry : std::filesystem::directory_iterator(folder, ignored)) {
    if (entry.path().extension() == extension) paths.push_back(entry.path());
  }
  std::ranges::sort(paths);
  return paths;
}

std::string CharacterFile::PathOf(const std::string& game) {
  return TYGameManager::SharedFolder() + "/SharedObjects/" + game + ".objects";
}

std::vector<std::string> CharacterFile::AllPaths() {
  return FilesEndingIn(TYGameManager::SharedFolder() + "/SharedObjects", ".objects");
}

// ---- Who they are

namespace {

// Looks into records, with components that it fills for that.
class Look {
 public:
  std::shared_ptr<const Traveller> At(std::string_view record) {
    auto traveller = std::make_shared<Traveller>();
    traveller->record = record;
    SceneObjectWrapperSerializer saved(traveller->record);
    saved.Without(item, [&] {
      traveller->luggage.push_back(std::exchange(item.shareInformations, {}));
      return false;
    });
    std::vector<const ClassInfo*> types = saved.Types(), people = types;
    std::erase_if(people, [](auto* type) { return !StandsInDrawer(*type); });
    bool isPlain = std::ranges::all_of(types, [](auto* type) { return IsPlainThing(*type); });
    if (isPlain && people.size() == 1) traveller->drawerGroup = GroupOf(saved, *people.front());
    traveller->name = saved.Name();
    saved.ReadRoot(item);
    traveller->infos = std::exchange(item.shareInformations, {});
    return traveller;
  }
  ~Look() { DestroyNow(&stand); }

 private:
  using DrawerElement = BottomMenu::IMenuLayoutElement;

  static bool StandsInDrawer(const ClassInfo& type) {
    static std::unordered_map<const ClassInfo*, bool> known{{&ClassTable<Transform>::info, false}};
    auto [answer, isNew] = known.try_emplace(&type);
    if (isNew) {
      SceneObject& holder = SceneObject::CreateInactive("Stranger");
      answer->second = dynamic_cast<DrawerElement*>(&holder.AddComponent(type));
      DestroyNow(&holder);
    }
    return answer->second;
  }
  std::string GroupOf(const SceneObjectWrapperSerializer& saved, const ClassInfo& type) {
    if (!person || &person->Class() != &type) person = stand.AddComponent(type);
    return saved.ReadRoot(*person) ? dynamic_cast<DrawerElement&>(*person).GetGroupString() : "";
  }

  SceneObject& stand = SceneObject::CreateInactive("Stranger");
  TYShareItem& item = stand.AddComponent<TYShareItem>();
  Ref<Component> person;
};

// Nearly all files are the same at each look: what was found in them is kept.
struct KnownFile {
  size_t size = 0, hash = 0;
  Travellers travellers;
};
auto& GetKnownFiles() {
  static auto* files = std::make_unique<std::unordered_map<std::string, KnownFile>>().release();
  return *files;
}

}

// The index beside it only tells the version. What it says of the records can be older or newer than they are, and they
// know it themselves.
auto CharacterFile::Read(const std::string& path) -> std::optional<Travellers> {
  auto index = Files::Read(path + ".meta", Files::largestList), data = Files::Read(path, largestCharacters);
  if (!index || !data) return {};
  KnownFile& known = GetKnownFiles()[path];
  size_t hash = std::hash<std::string>()(*data);
  Travellers found;
  int damaged = 0;
  try {
    if (SerializationReader(*index).ReadInt() != TYSharing::sharingVersion) return {};
    if (known.size == data->size() && known.hash == hash) return known.travellers;
    Look look;
    for (SerializationReader reader(*data); reader.Left() > 0;) {
      auto size = static_cast<size_t>(reader.ReadCount(1));
      if (size < leastRecord || found.size() == mostCharacters) throw DamagedSave("those are no people");
      std::string_view record = reader.ReadBytes(size);
      try {
        found.push_back(look.At(record));
      } catch (const DamagedSave&) {
        found.push_back(std::make_shared<Traveller>(Traveller{.record = std::string(record)}));
        ++damaged;
      }
    }
  } catch (const DamagedSave& error) {
    LogError("Damaged, and left alone: ", path, ": ", error.what());
    return {};
  }
  if (damaged > 0) LogError("Damaged: ", damaged, " of the people in ", path);
  known = {data->size(), hash, found};
  return found;
}

void CharacterFile::ForEach(const std::function<void(const std::string& path, Travellers& found)>& use) {
  auto paths = AllPaths();
  std::ranges::stable_partition(
      paths, [own = PathOf(TYGameManager::Instance()->GameName)](auto& path) { return path == own; });
  size_t people = 0;
  for (auto& path : UpTo(largestCharacters, std::move(paths))) {
    auto found = Read(path);
    if (!found) continue;
    if ((people += found->size()) > mostCharacters)
      return LogWarning("Too many people, from here on left alone: ", path);
    use(path, *found);
  }
}

// ---- Changing them

CharacterFile::CharacterFile() { index.Write(TYSharing::sharingVersion); }

void CharacterFile::Add(const TYShareItem::ShareInformation& infos, std::string_view record) {
  index.Write(static_cast<int64_t>(data.Size()));
  index.Write(infos.currentGame);
  index.Write(infos.originGame);
  index.Write(infos.objectID);
  index.Write(infos.staticObjectID);
  data.Write(static_cast<int32_t>(record.size()));
  data.WriteBytes(record);
}

void CharacterFile::Write(const std::string& path, const Travellers& travellers, TempFileHolder& files) {
  CharacterFile written;
  for (auto& each : travellers) written.Add(each->infos, each->record);
  files.Write(path, written.data.Bytes());
  files.Write(path + ".meta", written.index.Bytes());
}

bool CutOutOfRecord(std::string& record, const TYShareItem::ShareInformation& who) {
  SceneObject& stand = SceneObject::CreateInactive("Stranger");
  auto& item = stand.AddComponent<TYShareItem>();
  std::optional<std::string> left;
  try {
    left = SceneObjectWrapperSerializer(record).Without(
        item, [&] { return std::exchange(item.shareInformations, {}) == who; });
  } catch (const DamagedSave& error) {
    LogWarning("Damaged, and left alone: ", error.what());
  }
  DestroyNow(&stand);
  if (left) record = std::move(*left);
  return left.has_value();
}

bool CharacterFile::TakeOut(Travellers& travellers, const std::vector<TYShareItem::ShareInformation>& people) {
  auto isWanted = [&](auto& infos) { return std::ranges::find(people, infos) != people.end(); };
  bool hasChanged = std::erase_if(travellers, [&](auto& each) { return isWanted(each->infos); }) > 0;
  for (auto& each : travellers) {
    if (std::ranges::none_of(each->luggage, isWanted)) continue;
    auto carrier = std::make_shared<Traveller>(*each);  // what is known of it otherwise is found anew by who reads it
    for (auto& who : each->luggage) hasChanged |= isWanted(who) && CutOutOfRecord(carrier->record, who);
    each = std::move(carrier);
  }
  return hasChanged;
}

}
