#include "save/travel/shared_objects.h"

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <optional>
#include <unordered_map>

#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/objects/boundary.h"
#include "save/doubles.h"
#include "save/rooms/temporary_files.h"
#include "save/rooms/worker.h"
#include "save/sharing.h"
#include "save/stream/hierarchy.h"
#include "save/travel/character_files.h"
#include "save/travel/family_lock.h"
#include "save/travel/visitors.h"

namespace Tillory::Core {

using FastSerializer::DamagedSave;
using FastSerializer::SceneObjectWrapperSerializer;
using FastSerializer::SerializationWriter;

namespace {

bool Contains(const SharedObjects::Informations& all, const TYShareItem::ShareInformation& one) {
  return std::ranges::find(all, one) != all.end();
}

// ---- Lists

// Whatever other apps have written, it must not hold up everybody's start. A real family has a tenth of that together.
constexpr size_t leastItem = 50, largestItemList = 1 << 19, largestItemLists = 4 << 20;

constexpr const char *listName = "/SharedSceneObjectsList.json", *importedName = "/ImportedSharedSceneObjectsList.json";

// Nearly all lists are the same at each look.
struct KnownList {
  size_t hash = 0;
  SharedObjects::Informations items;
};
auto& GetKnownLists() {
  static auto* lists = std::make_unique<std::unordered_map<std::string, KnownList>>().release();
  return *lists;
}

// None when there is none, or none that can be read: nobody knows then what the app holds.
std::optional<SharedObjects::Informations> ReadList(const std::string& path) {
  auto text = Files::Read(path, largestItemList);
  if (!text || text->empty()) return {};
  KnownList& known = GetKnownLists()[path];
  size_t hash = std::hash<std::string>()(*text);
  if (known.hash == hash) return known.items;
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
  known = {hash, std::move(list->data)};
  return known.items;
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

}

// ---- Saving

void SharedObjects::SayGoodbye() {
  // A baby stays with who carries it. It may have been parked when they were touched.
  for (auto& item : TYShareItem::All()) {
    if (!item->IsCharacter() || !item->BelongToThisGame()) continue;
    for (auto& carried : item->GetComponentsBelow<TYShareItem>(true))
      carried->shareInformations.currentGame = item->shareInformations.currentGame;
  }
  Visitors::SendAway();
  for (auto& item : TYShareItem::All()) item->shareInformations.currentGame = TYGameManager::Instance()->GameName;
}

// It lies in a thing from another app, which has both in their places again. No list tells of it.
static bool IsAlsoAtHome(const TYShareItem& item) {
  auto holder = item.IsFromThisGame() ? nullptr : Luggage::HolderOf(item);
  return holder && !Luggage::IsFromHere(*holder);
}

void SharedObjects::Save(TempFileHolder& files, ActionQueue& queue) {
  Informations present, characters, guests;
  CharacterFile saved;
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
  std::string characterFile = CharacterFile::PathOf(TYGameManager::Instance()->GameName);
  std::string folder = TYSharing::MyGameDirectory();
  files.Write(characterFile, std::move(saved.data), queue);
  files.Write(characterFile + ".meta", std::move(saved.index), queue);
  files.Write(folder + listName, TextOf(std::move(present)));
  files.Write(folder + importedName, TextOf(std::move(guests)));
}

void SharedObjects::DeleteItemsFromSharable(const Informations& items, TempFileHolder& files) {
  CharacterFile::ForEach([&](const std::string& path, Travellers& found) {
    bool isOwn = path == CharacterFile::PathOf(TYGameManager::Instance()->GameName);
    if (!isOwn && CharacterFile::TakeOut(found, items)) CharacterFile::Write(path, found, files);
  });
}

void SharedObjects::DeleteItemFromLists(const Informations& items, TempFileHolder& files, const std::string& butNot) {
  for (auto& list : ListsOfOthers()) {
    if (list != butNot + listName) DeleteFromList(list, items, files);
  }
}

// ---- Deleting

static std::string ReadOrRaise(const std::string& path) {
  auto content = Files::Read(path);
  if (!content && errno != EINVAL) throw std::runtime_error("Can't read " + path);
  return content.value_or("");  // no app would load it either
}

static bool IsRecordOf(const std::string& record, const TYShareItem::ShareInformation& who) {
  SceneObject& stand = SceneObject::CreateInactive("Stranger");
  auto& item = stand.AddComponent<TYShareItem>();
  bool isIt = false;
  try {
    isIt = SceneObjectWrapperSerializer(record).ReadRoot(item) && item.shareInformations == who;
  } catch (const DamagedSave&) {  // it is nobody's
  }
  DestroyNow(&stand);
  return isIt;
}

bool SharedObjects::DeleteForGood(const ShareInformation& who) {
  FamilyLock lock(3);
  if (!lock || !TempFileHolder::FinishMove(TYGameManager::SharedFolder())) return false;
  std::vector<std::string> onTheWayHome;
  try {
    TempFileHolder files(TYGameManager::SharedFolder());
    for (auto& path : CharacterFile::AllPaths()) {
      ReadOrRaise(path);
      auto found = CharacterFile::Read(path);
      if (found && CharacterFile::TakeOut(*found, {who})) CharacterFile::Write(path, *found, files);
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
  auto own = SavedHere();
  if (!own) return;
  const Informations elsewhere = SavedElsewhere();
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
      auto before = TYShareItem::All();
      SceneObject& object = RestoreTraveller(*content);
      loaded.push_back(path);
      Guard(&object, [&] { WelcomeBack(object, before); });
    } catch (const DamagedSave& error) {
      LogError("Put aside the damaged ", path, ": ", error.what());
      Files::SetAside(path);
    }
  }
}

auto SharedObjects::SavedHere() -> std::optional<Informations> {
  return ReadList(TYSharing::MyGameDirectory() + listName);
}

auto SharedObjects::SavedElsewhere() -> Informations {
  Informations all;
  for (auto& path : ListsOfOthers()) {
    if (auto list = ReadList(path)) std::ranges::copy(*list, std::back_inserter(all));
  }
  return all;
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
