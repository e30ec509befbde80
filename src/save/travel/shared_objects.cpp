#include "save/travel/shared_objects.h"

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <optional>

#include "core/drawer/bottom_menu.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/objects/boundary.h"
#include "engine/physics/collider.h"
#include "save/doubles.h"
#include "save/rooms/lost_rooms.h"
#include "save/rooms/temporary_files.h"
#include "save/rooms/worker.h"
#include "save/sharing.h"
#include "save/stream/hierarchy.h"
#include "save/stream/saved_references.h"
#include "save/travel/family_lock.h"
#include "save/travel/travelling.h"

namespace Tillory::Core {

using FastSerializer::ComponentDictionary;
using FastSerializer::DamagedSave;
using FastSerializer::SceneObjectWrapperSerializer;
using FastSerializer::SerializationReader;
using FastSerializer::SerializationWriter;

// All apps of the family write this number, and leave files with another one alone.

namespace {

bool Contains(const SharedObjects::Informations& all, const TYShareItem::ShareInformation& one) {
  return std::ranges::find(all, one) != all.end();
}

// ---- Lists

// Whatever other apps have written, it must not hold up everybody's start. A real family has a tenth of that together.
constexpr size_t leastRecord = 28, mostCharacters = 2000, largestCharacters = 64 << 20;
constexpr size_t leastItem = 50, largestItemList = 1 << 19, largestItemLists = 4 << 20;

// Only the first ones, when all together are larger than that.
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

constexpr const char *listName = "/SharedSceneObjectsList.json", *importedName = "/ImportedSharedSceneObjectsList.json";

// None when there is none, or none that can be read: nobody knows then what the app holds.
std::optional<SharedObjects::Informations> ReadList(const std::string& path) {
  auto text = Files::Read(path, largestItemList);
  if (!text || text->empty()) return {};
  if (static_cast<size_t>(std::ranges::count(*text, '{')) > text->size() / leastItem + 1) {
    LogWarning("No list of what an app holds: ", path);
    return {};
  }
  auto list = New<ListOfSharedItems>();
  list->version = 0;
  if (!ReadRecord(list->Class(), list.get(), *text)) {
    LogError("Error obtaining my list of shared objects", path);
    return {};
  }
  if (list->version != TYSharing::sharingVersion) return {};
  return std::move(list->data);
}

std::string TextOf(SharedObjects::Informations items) {
  auto list = New<ListOfSharedItems>();
  list->data = std::move(items);
  return WriteRecord(list->Class(), list.get());
}

std::vector<std::string> AllGames() {
  auto folders = TYSharing::GetOtherGamesPath();
  folders.insert(std::ranges::lower_bound(folders, TYSharing::MyGameDirectory()), TYSharing::MyGameDirectory());
  return folders;
}

std::vector<std::string> ListsOfOthers() {
  auto paths = TYSharing::GetOtherGamesPath();
  for (auto& path : paths) path += listName;
  return UpTo(largestItemLists, std::move(paths));
}

void DeleteFromList(const std::string& path, const SharedObjects::Informations& items, TempFileHolder& files) {
  auto list = ReadList(path);
  if (list && std::erase_if(*list, [&](auto& each) { return Contains(items, each); }) > 0)
    files.Write(path, TextOf(std::move(*list)));
}

// ---- Characters

// One in a file of characters: a length and its record.
struct SharedObject {
  TYShareItem::ShareInformation infos;  // of nobody, when the record is damaged
  std::string record;
};

TYShareItem::ShareInformation Identify(const std::string& record) {
  SceneObjectWrapperSerializer saved(record);
  SceneObject& stand = SceneObject::CreateInactive("Stranger");
  auto& item = stand.AddComponent<TYShareItem>();
  saved.ReadRoot(item);
  auto infos = item.shareInformations;
  DestroyNow(&stand);
  return infos;
}

std::string CharactersOf(const std::string& game) {
  return TYGameManager::SharedFolder() + "/SharedObjects/" + game + ".objects";
}

// The index beside it only tells the version. What it says of the records can be older or newer than they are, and they
// know it themselves. None when the file can't be read to its end, or is of another version.
std::optional<std::vector<SharedObject>> ReadCharacters(const std::string& path) {
  auto index = Files::Read(path + ".meta", Files::largestList), data = Files::Read(path, largestCharacters);
  if (!index || !data) return {};
  std::vector<SharedObject> found;
  try {
    if (SerializationReader(*index).ReadInt() != TYSharing::sharingVersion) return {};
    for (SerializationReader reader(*data); reader.Left() > 0;) {
      auto size = static_cast<size_t>(reader.ReadCount(1));
      if (size < leastRecord || found.size() == mostCharacters) throw DamagedSave("those are no people");
      found.push_back({{}, std::string(reader.ReadBytes(size))});
    }
  } catch (const DamagedSave& error) {
    LogError("Damaged, and left alone: ", path, ": ", error.what());
    return {};
  }
  int damaged = 0;
  for (auto& each : found) {
    try {
      each.infos = Identify(each.record);
    } catch (const DamagedSave&) {
      ++damaged;
    }
  }
  if (damaged > 0) LogError("Damaged: ", damaged, " of the people in ", path);
  return found;
}

struct CharacterFiles {
  SerializationWriter data, index;

  CharacterFiles() { index.Write(TYSharing::sharingVersion); }
  void Add(const TYShareItem::ShareInformation& infos, std::string_view record) {
    index.Write(static_cast<int64_t>(data.Size()));
    index.Write(infos.currentGame);
    index.Write(infos.originGame);
    index.Write(infos.objectID);
    index.Write(infos.staticObjectID);
    data.Write(static_cast<int32_t>(record.size()));
    data.WriteBytes(record);
  }
};

void WriteCharacters(const std::string& path, const std::vector<SharedObject>& characters, TempFileHolder& files) {
  CharacterFiles written;
  for (auto& each : characters) written.Add(each.infos, each.record);
  files.Write(path, written.data.Bytes());
  files.Write(path + ".meta", written.index.Bytes());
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

std::vector<std::string> AllCharacterFiles() {
  return FilesEndingIn(TYGameManager::SharedFolder() + "/SharedObjects", ".objects");
}

// For whoever must not take long. This app's come first.
template <class Use>
void ForEachCharacterFile(Use use) {
  auto paths = AllCharacterFiles();
  std::ranges::stable_partition(
      paths, [own = CharactersOf(TYGameManager::Instance()->GameName)](auto& path) { return path == own; });
  size_t people = 0;
  for (auto& path : UpTo(largestCharacters, std::move(paths))) {
    auto found = ReadCharacters(path);
    if (!found) continue;
    if ((people += found->size()) > mostCharacters)
      return LogWarning("Too many people, from here on left alone: ", path);
    use(path, *found);
  }
}

}

// ---- Saving

// With all that it has brought, and will bring again.
static void SendAway(TYShareItem& visitor) {
  if (auto drawer = BottomMenu::Instance()) drawer->RemoveIfInMenu({}, visitor.object);
  LogInfo("Destroy ", visitor.object);
  DestroyNow(&visitor.object);
}

void SharedObjects::SayGoodbye() {
  // A baby stays with who carries it. It may have been parked when they were touched.
  for (auto& item : TYShareItem::All()) {
    if (!item->IsCharacter() || !item->BelongToThisGame()) continue;
    for (auto& carried : item->GetComponentsBelow<TYShareItem>(true))
      carried->shareInformations.currentGame = item->shareInformations.currentGame;
  }
  for (auto& item : TYShareItem::All()) {
    if (item && item->IsCharacter() && !item->BelongToThisGame()) SendAway(*item);
  }
  for (auto& item : TYShareItem::All()) item->shareInformations.currentGame = TYGameManager::Instance()->GameName;
}

// It lies in a thing from another app, which has both in their places again. No list tells of it.
static bool IsAlsoAtHome(const TYShareItem& item) {
  auto holder = item.IsFromThisGame() ? nullptr : Luggage::HolderOf(item);
  return holder && !Luggage::IsFromHere(*holder);
}

void SharedObjects::Save(TempFileHolder& files, ActionQueue& queue) {
  Informations present, characters, guests;
  CharacterFiles saved;
  for (auto& item : TYShareItem::All()) {
    if (IsAlsoAtHome(*item)) continue;
    present.push_back(item->shareInformations);
    if (!item->IsCharacter()) {
      if (!item->IsFromThisGame()) guests.push_back(item->shareInformations);
      continue;
    }
    characters.push_back(item->shareInformations);
    SerializationWriter record;
    SceneObjectWrapperSerializer::Serialize(record, item->object, true);
    saved.Add(item->shareInformations, record.Bytes());
  }
  DeleteItemsFromSharable(characters, files);
  DeleteItemFromLists(present, files);
  std::string characterFile = CharactersOf(TYGameManager::Instance()->GameName), folder = TYSharing::MyGameDirectory();
  files.Write(characterFile, std::move(saved.data), queue);
  files.Write(characterFile + ".meta", std::move(saved.index), queue);
  files.Write(folder + listName, TextOf(std::move(present)));
  files.Write(folder + importedName, TextOf(std::move(guests)));
}

void SharedObjects::DeleteItemsFromSharable(const Informations& items, TempFileHolder& files) {
  ForEachCharacterFile([&](const std::string& path, std::vector<SharedObject>& found) {
    if (path == CharactersOf(TYGameManager::Instance()->GameName)) return;
    if (std::erase_if(found, [&](auto& each) { return Contains(items, each.infos); }) > 0)
      WriteCharacters(path, found, files);
  });
}

void SharedObjects::DeleteItemFromLists(const Informations& items, TempFileHolder& files, const std::string& butNot) {
  for (auto& list : ListsOfOthers()) {
    if (list != butNot + listName) DeleteFromList(list, items, files);
  }
}

// ---- Deleting

// Of a room, or of somebody who may carry them. True when they were there. A damaged record brings nobody back.
static bool CutOutOfRecord(std::string& record, const TYShareItem::ShareInformation& who) {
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

static std::string ReadOrRaise(const std::string& path) {
  auto content = Files::Read(path);
  if (!content && errno != EINVAL) throw std::runtime_error("Can't read " + path);
  return content.value_or("");  // no app would load it either
}

static bool IsRecordOf(const std::string& record, const TYShareItem::ShareInformation& who) {
  try {
    return Identify(record) == who;
  } catch (const DamagedSave&) {
    return false;
  }
}

bool SharedObjects::DeleteForGood(const ShareInformation& who) {
  FamilyLock lock(3);
  if (!lock || !TempFileHolder::FinishMove(TYGameManager::SharedFolder())) return false;
  std::vector<std::string> onTheWayHome;
  try {
    TempFileHolder files(TYGameManager::SharedFolder());
    for (auto& path : AllCharacterFiles()) {
      ReadOrRaise(path);
      auto found = ReadCharacters(path);
      if (!found) continue;
      bool isChanged = std::erase_if(*found, [&](auto& each) { return each.infos == who; }) > 0;
      for (auto& each : *found) isChanged |= CutOutOfRecord(each.record, who);
      if (isChanged) WriteCharacters(path, *found, files);
    }
    for (auto& game : AllGames()) {
      DeleteFromList(game + listName, {who}, files);
      for (auto& path : FilesEndingIn(game, ".roominfo")) {
        if (auto room = ReadOrRaise(path); CutOutOfRecord(room, who)) files.Write(path, room);
      }
      for (auto& path : FilesEndingIn(game + "/Restore", ".prefab")) {
        if (auto record = ReadOrRaise(path); IsRecordOf(record, who)) {
          onTheWayHome.push_back(path);
        } else if (CutOutOfRecord(record, who)) {
          files.Write(path, record);
        }
      }
    }
    files.Move();
  } catch (const std::exception& error) {
    LogError(who.ToString(), " can't be deleted: ", error.what());
    return false;
  }
  for (auto& path : onTheWayHome) {
    if (!Files::Remove(path)) LogError("Can't delete ", path);
  }
  LogInfo("Deleted ", who.ToString());
  return true;
}

// ---- Loading

void SharedObjects::DeleteThoseWhoMoved() {
  auto own = ReadList(TYSharing::MyGameDirectory() + listName);
  if (!own) return;
  Informations elsewhere;
  for (auto& path : ListsOfOthers()) {
    if (auto list = ReadList(path)) std::ranges::copy(*list, std::back_inserter(elsewhere));
  }
  // All are known before the first one goes: what falls out of their hands counts as touched.
  auto moved = TYShareItem::All();
  std::erase_if(moved, [&](auto& item) {
    return item->wasTouched || !item->BelongToThisGame() || Contains(*own, item->shareInformations) ||
           !Contains(elsewhere, item->shareInformations) || IsAlsoAtHome(*item);
  });
  for (auto& item : moved) {
    if (!item) continue;
    LogInfo(*item, " dosen t belong here and will be deleted");
    item->ProperDestroy();
  }
}

static SceneObject& Restore(const SceneObjectWrapperSerializer& saved) {
  SceneObject& object = saved.PasteData();
  ComponentDictionary::Clear();
  return object;
}

static void PutInDrawer(SceneObject& object, bool toClosest, bool snap) {
  auto character = object.GetComponent<Core::IPerson>();
  if (!character || !dynamic_cast<Behaviour&>(*character).IsEnabled()) return;
  character->ForceUpdatePositions();
  character->ForceAddToMenu(toClosest, snap, false);
}

static void WelcomeBack(SceneObject& object, const std::vector<Ref<TYShareItem>>& before) {
  object.transform.SetLocalScale({1, 1, 1});
  LogInfo("Loaded  ", object);
  auto items = object.GetComponentsBelow<TYShareItem>(true);
  for (auto& old : before) {
    if (old &&
        std::ranges::any_of(items, [&](auto& item) { return item->shareInformations == old->shareInformations; }))
      old->ProperDestroy();
  }
  if (auto toy = object.GetComponent<TYDraggableObject>()) toy->ResetToInitialPosition(true);
  PutInDrawer(object, true, false);
  for (auto& item : items) {
    LogInfo("Restored  ", *item);
    item->UpdateCurrentGame();
    TYSharing::Instance().TellRestored(*item);
  }
}

void SharedObjects::LoadReturned(std::vector<std::string>& loaded) {
  auto paths = UpTo(largestCharacters, FilesEndingIn(TYSharing::MyGameDirectory() + "/Restore", ".prefab"));
  if (paths.size() > mostCharacters) paths.resize(mostCharacters);  // the others come at a later start
  for (auto& path : paths) {
    if (std::ranges::find(loaded, path) != loaded.end()) continue;
    auto content = Files::ReadOwn(path);
    if (!content) {
      if (errno != ENOENT) LogError("Can't read ", path);
      continue;
    }
    try {
      SceneObjectWrapperSerializer saved(*content, MayTravel);
      auto before = TYShareItem::All();
      SceneObject& object = Restore(saved);
      loaded.push_back(path);
      Guard(&object, [&] { WelcomeBack(object, before); });
    } catch (const DamagedSave& error) {
      LogError("Put aside the damaged ", path, ": ", error.what());
      Files::SetAside(path);
    }
  }
}

// The first of those that is the same as somebody, and not about to go.
static Ref<TYShareItem> FindAmong(const std::vector<Ref<TYShareItem>>& items,
                                  const TYShareItem::ShareInformation& infos) {
  auto found = std::ranges::find_if(
      items, [&](auto& item) { return item && !item->ImDone() && item->shareInformations == infos; });
  return found == items.end() ? nullptr : *found;
}

// Whoever comes is added to those that are here. A baby on an arm is in its carrier's record, and has one of its own
// as well: the one that is carried counts, whichever is read first.
static void LoadVisitor(const SharedObject& visitor, bool isOurs, std::vector<Ref<TYShareItem>>& here,
                        std::vector<Ref<TYShareItem>>& carried) {
  if (visitor.infos.objectID == -1 || FindAmong(carried, visitor.infos)) return;
  if (auto held = FindAmong(here, visitor.infos)) {
    if (!LostRooms::IsKept(*held) && (isOurs || held->wasTouched)) return;
    if (held->BelongToThisGame()) {
      held->ProperDestroy();  // as it was built, or was when it left
    } else {
      SendAway(*held);
    }
  }
  SceneObject& object = Restore(SceneObjectWrapperSerializer(visitor.record, MayTravel));
  auto brought = object.GetComponentsBelow<TYShareItem>(true);
  // What it wears may be here, too, as it was built. Only what a child has touched here since is the real one.
  for (auto& item : brought) {
    if (!item || &item->object == &object || Luggage::HolderOf(*item)) continue;
    carried.push_back(item);
    auto twin = FindAmong(here, item->shareInformations);
    if (twin && twin->BelongToThisGame()) {
      (twin->wasTouched ? item : twin)->ProperDestroy();
    } else if (twin && twin->IsCharacter()) {
      SendAway(*twin);
    }
  }
  std::ranges::copy(brought, std::back_inserter(here));
  if (auto toy = object.GetComponent<TYDraggableObject>()) toy->SetCurrentPlacementParent(nullptr);
  object.transform.SetParent(&TYGameManager::Instance()->transform);
  object.transform.SetPosition({0, -10, 0});
  object.transform.SetRotation({});
  PutInDrawer(object, false, true);
  if (!isOurs) return;
  auto item = object.GetComponent<TYShareItem>();
  item->shareInformations.currentGame = TYGameManager::Instance()->GameName;
  Luggage::Exchange(*item);
}

void SharedObjects::LoadVisitors() {
  const std::string& game = TYGameManager::Instance()->GameName;
  std::vector<Ref<TYShareItem>> here = TYShareItem::All(), carried;
  ForEachCharacterFile([&](const std::string& path, const std::vector<SharedObject>& found) {
    for (auto& each : found) {
      bool isOurs = path == CharactersOf(game) || each.infos.currentGame == game;
      Guard(nullptr, [&] { LoadVisitor(each, isOurs, here, carried); });
    }
  });
}

// ---- Home

bool SharedObjects::HasHome(const TYShareItem& item) {
  // The name comes from a file: it must be that of a folder right in the family's.
  const std::string& app = item.shareInformations.originGame;
  if (app.empty() || app.find('/') != app.npos || app.starts_with('.') || Files::HasControlCharacter(app)) return false;
  std::error_code ignored;
  return std::filesystem::is_directory(TYGameManager::SharedFolder() + "/" + app + "/Restore", ignored);
}

bool SharedObjects::SendHome(TYShareItem& item) {
  if (!HasHome(item)) return false;
  const auto& infos = item.shareInformations;
  std::string home = TYGameManager::SharedFolder() + "/" + infos.originGame, restore = home + "/Restore";
  std::error_code ignored;

  FamilyLock lock(3);
  if (!lock || !TempFileHolder::FinishMove(TYGameManager::SharedFolder())) return false;
  try {
    TempFileHolder files(TYGameManager::SharedFolder());
    DeleteItemFromLists({infos}, files, home);
    if (auto list = ReadList(home + listName); list && !Contains(*list, infos)) {
      list->push_back(infos);
      files.Write(home + listName, TextOf(std::move(*list)));
    }
    // Two may have the same number.
    std::string name = restore + "/" + infos.ToString();
    while (std::filesystem::exists(name + ".prefab", ignored)) name += "_";
    SerializationWriter record;
    SceneObjectWrapperSerializer::Serialize(record, item.object);
    files.Write(name + ".prefab", record.Bytes());
    files.Move();
  } catch (const std::exception& error) {
    LogError(item, " can't be sent home: ", error.what());
    return false;
  }
  Destroy(&item.object);
  return true;
}

}
