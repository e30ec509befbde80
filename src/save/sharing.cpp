#include "save/sharing.h"

#include <malloc.h>

#include <cerrno>
#include <chrono>
#include <filesystem>
#include <optional>

#include "core/pool/references.h"
#include "core/rooms/room.h"
#include "core/start/binary_date.h"
#include "core/start/game_manager.h"
#include "core/toys/person.h"
#include "engine/content/scenes.h"
#include "engine/files.h"
#include "engine/objects/boundary.h"
#include "engine/objects/passes.h"
#include "engine/services/preferences.h"
#include "save/rooms/lost_rooms.h"
#include "save/rooms/temporary_files.h"
#include "save/rooms/worker.h"
#include "save/save_manager.h"
#include "save/travel/family_lock.h"
#include "save/travel/shared_objects.h"
#include "save/travel/supplies.h"
#include "save/travel/visitors.h"

namespace Tillory::Core {

// It outlives all scenes.
TYSharing& TYSharing::Instance() {
  static auto* instance = std::make_unique<TYSharing>().release();
  return *instance;
}

std::string TYSharing::MyGameDirectory() {
  return TYGameManager::SharedFolder() + "/" + TYGameManager::Instance()->GameName;
}

std::vector<std::string> TYSharing::GetOtherGamesPath() {
  std::vector<std::string> folders;
  std::error_code ignored;
  for (auto& entry : std::filesystem::directory_iterator(TYGameManager::SharedFolder(), ignored)) {
    bool isSetAside = entry.path().extension() == ".damaged";
    if (entry.is_directory(ignored) && !isSetAside) folders.push_back(entry.path());
  }
  std::erase(folders, MyGameDirectory());
  std::ranges::sort(folders);
  return folders;
}

void TYSharing::SetupSharing() {
  // A failure shows again when something is written there.
  for (const char* folder : {"/SharedTextures", "/SharedSounds", "/SharedObjects"})
    Files::MakeFolder(TYGameManager::SharedFolder() + folder);
  Files::MakeFolder(MyGameDirectory());
  Files::MakeFolder(MyGameDirectory() + "/Restore");
  staticSaves.LoadData("");
  settledRooms.clear();
  returned.clear();
  LostRooms::unread.clear();
  loadedFirstTime = areStaticsSettled = false;
}

namespace {
// The flag says yes as long as this lives.
class During {
 public:
  explicit During(bool& flag) : flag(flag) { flag = true; }
  ~During() { flag = false; }
  During(const During&) = delete;

 private:
  bool& flag;
};

struct Stopwatch {
  using Clock = std::chrono::steady_clock;
  const Clock::time_point begin = Clock::now();
  double Seconds() const { return std::chrono::duration<double>(Clock::now() - begin).count(); }
};
}

// The oldest first, or the drawer's row would turn round with every save.
static void TellEverybody(void (Core::IPerson::*what)()) {
  auto people = Scene::Current().FindAll<Core::IPerson>(true);
  std::ranges::sort(people, {}, [](auto& person) { return person.template As<Component>()->InstanceId(); });
  for (auto& person : people) {
    if (person) Guard(nullptr, [&] { ((*person).*what)(); });
  }
}

void TYSharing::TellBeforeSave() {
  During preparing(beforeSave);
  onBeforeSave();
  Passes::RunBeforeSave();
}

// Saves and loads need much for a moment. Without this it would stay with the game.
static void ReturnMemory() {
#ifdef __GLIBC__
  malloc_trim(0);
#else
  mallopt(M_PURGE, 0);
#endif
}

bool TYSharing::Save() {
  auto game = TYGameManager::Instance();
  if (!game || !game->enableSharing) return true;
  FamilyLock lock(3);
  if (!lock) {
    LogError("The family's files can't be had: nothing is saved");
    return false;
  }
  TYSaveManager::Instance()->Save();  // and learn what other apps have written
  if (HasMissedReset()) {
    LogInfo("Reset detected!");
    return true;  // all is given up: there is nothing to lose
  }
  std::optional<During> saving(isSaving);
  TellEverybody(&Core::IPerson::PullOutFromMenu);
  TellBeforeSave();
  TellEverybody(&Core::IPerson::PullOutFromMenu);  // a finger may just have let somebody go over the drawer
  Stopwatch watch;
  bool isSaved = false;
  try {
    if (!LostRooms::unread.empty()) throw std::runtime_error("Can't read " + LostRooms::unread);
    const std::string& family = TYGameManager::SharedFolder();
    if (!TempFileHolder::FinishMove(family)) throw std::runtime_error("The files of the last save can't be moved");
    TempFileHolder::DeleteLeftovers(family);
    TempFileHolder files(family);
    ActionQueue queue;
    // A scene in which nothing was loaded knows nothing of who has moved where.
    if (loadedFirstTime) {
      SharedObjects::DeleteThoseWhoMoved();
      SharedObjects::SayGoodbye();
    }
    SaveGameState(files, queue);
    SaveStatics(files, queue);
    if (loadedFirstTime) SharedObjects::Save(files, queue);
    queue.Join();
    onAfterSave(files);
    files.Move();
    isSaved = true;
    for (auto& item : TYShareItem::All()) item->wasTouched = false;
    if (!returned.empty()) {
      std::erase_if(returned, Files::Remove);
      Files::SyncFolder(MyGameDirectory() + "/Restore");  // or they would come back a second time
    }
    LogInfo("Save:", watch.Seconds());
  } catch (const std::exception& error) {
    LogError("Nothing is saved: ", error.what());
  }
  ReturnMemory();
  saving.reset();
  onSaved();
  TellEverybody(&Core::IPerson::ResetMarker);
  return isSaved;
}

// An app that was on the screen all the time still shows what all have given up.
bool TYSharing::HasMissedReset() {
  TYSaveManager& saves = *TYSaveManager::Instance();
  return saves.commonData.lastReset > saves.versioning.lastReset;
}

static void Call(const char* name, const SaveEvent<>& event) {
  if (!event.IsHeard()) return;
  LogInfo("Calling ", name);
  event();
  LogInfo("Called ", name);
}

void TYSharing::Load() {
  auto game = TYGameManager::Instance();
  if (!game || !game->enableSharing) return;
  // Ten seconds at most.
  std::optional<FamilyLock> lock;
  for (int tries = 200; !lock.emplace(0.05, 0.05) && lock->IsTaken() && tries > 0; --tries)
    LogInfo("Waiting for resources unlock!");
  if (!*lock || !TempFileHolder::FinishMove(TYGameManager::SharedFolder()))
    return LogError("The family's files can't be had: the rooms stay as they are");

  TYSaveManager& saves = *TYSaveManager::Instance();
  saves.Load();
  LogInfo("my lastReset", saves.versioning.lastReset, "general lastReset ", saves.commonData.lastReset);
  if (HasMissedReset()) {
    saves.versioning.lastReset = saves.commonData.lastReset;
    saves.Save();
    if (loadedFirstTime) {
      LogInfo("Reset detected!");
      return Scenes::Load(Scenes::Index());
    }
  }

  if (!LostRooms::unread.empty() && (Files::ReadOwn(LostRooms::unread) || errno == ENOENT)) {
    LogInfo("Now it can be read: ", LostRooms::unread);
    return Scenes::Load(Scenes::Index());
  }

  During loading(isLoading);
  Call("onBeforeLoad", onBeforeLoad);
  Stopwatch watch;
  if (!loadedFirstTime) {
    SetAsideRoomsOfOldBuild();
    LoadStatics();
    // Whoever was built into a room goes with it, also from the drawer.
    TellEverybody(&Core::IPerson::PullOutFromMenu);
  }
  LoadGameState();
  loadedFirstTime = true;
  // Whatever goes wrong with one of them, the others and all who wait for the end of this have their turn.
  Guard(nullptr, SharedObjects::DeleteThoseWhoMoved);
  Guard(nullptr, [&] { SharedObjects::LoadReturned(returned); });
  Guard(nullptr, Visitors::Load);
  Guard(nullptr, LostRooms::GiveBack);
  Guard(nullptr, Supplies::GiveBack);
  Guard(nullptr, LostRooms::FetchFromFarAway);
  RSceneObject::AssignAllSceneObjects();
  RComponent::AssignAllComponents();
  RShareItem::AssignAll();
  TellEverybody(&Core::IPerson::ResetMarker);
  ReturnMemory();
  LogInfo("Load:", watch.Seconds());
  Call("onAfterLoad", onAfterLoad);
}

void TYSharing::TellRestored(TYShareItem& item) {
  auto listeners = onRestored.Snapshot();
  if (!listeners) return;
  for (auto& listener : *listeners) {
    if (listener.IsAlive()) listener(item);
  }
}

// ---- Beginning anew

static constexpr const char* lastBuildKey = "LastBuild";

static void RememberLastBuild() {
  auto& builds = TYSaveManager::Instance()->versioning.recievedGameUpdates;
  std::string last = builds.empty() ? "" : std::to_string(builds.back());
  if (Preferences::GetText(lastBuildKey) == last) return;
  Preferences::SetText(lastBuildKey, last);
  Preferences::Save();
}

// What a family has played for months is still there if somebody misses it.
static bool HoldsRooms(std::string_view name) {
  return name.ends_with(".roominfo") || name == "Rooms.json" || name == "Other.data" ||
         name.ends_with("SharedSceneObjectsList.json");
}

static void SetAside(const std::string& file) {
  if (!Files::Rename(file, file + ".old")) Files::SetAside(file);
}

// A new build may have built its rooms anew: what was saved of the old ones is given up. Nobody else's is. The files
// are kept until the next time.
void TYSharing::SetAsideRoomsOfOldBuild() {
  TYSaveManager& saves = *TYSaveManager::Instance();
  if (!saves.versioning.IsUpdateInstall()) return RememberLastBuild();
  double last = saves.versioning.LatestGameBuild();
  saves.versioning.AddCurrentGameVersion();
  // Without any record of a build this is the first one, or the record was lost. Neither makes the rooms old ones, nor
  // does the record of a later build, or one that the preferences don't confirm: a single wrong digit looks like that.
  const auto& builds = saves.versioning.recievedGameUpdates;
  if (builds.size() > 1 && BinaryDate::Seconds(builds[builds.size() - 2]) < BinaryDate::Seconds(builds.back()) &&
      Preferences::GetText(lastBuildKey) == std::to_string(builds[builds.size() - 2])) {
    LogInfo("Detected new version install!");
    LogInfo("Last version :", last);
    LogInfo("Current version :", saves.versioning.LatestGameBuild());
    saves.roomInformations.lastRoom.clear();
    std::vector<std::string> files;
    std::error_code ignored;
    for (auto& entry : std::filesystem::directory_iterator(MyGameDirectory(), ignored)) {
      if (HoldsRooms(entry.path().filename().string())) files.push_back(entry.path());
    }
    std::ranges::for_each(files, SetAside);
    LogInfo("Deleted saves");
  }
  saves.Save();
  RememberLastBuild();
}

// The hearts stay, and what was downloaded.
static bool OutlivesReset(std::string_view name) {
  return name.ends_with("Save.json") || name.ends_with(".lock") || name.ends_with(".mgi") ||
         name.find("brlg_") != name.npos;
}

void TYSharing::DeleteAllSavesOfGames() {
  FamilyLock lock(10);
  if (!lock) return LogError("The family's files can't be had: nothing is deleted");
  std::filesystem::path family = TYGameManager::SharedFolder();
  // Whatever went wrong with the paths: nothing but the family's own folder is emptied.
  if (family.filename().string().starts_with("group.")) {
    std::vector<std::string> files, rooms;
    std::error_code error;
    for (std::filesystem::recursive_directory_iterator at(family, error), end; at != end; at.increment(error)) {
      if (at->symlink_status(error).type() == std::filesystem::file_type::directory) continue;
      std::string name = at->path().filename().string();
      if (!OutlivesReset(name)) (HoldsRooms(name) ? rooms : files).push_back(at->path());
    }
    for (auto& file : files) {
      if (!Files::Remove(file)) LogError("Error while deleting all datas", file);
    }
    std::ranges::for_each(rooms, SetAside);
  }
  staticSaves.LoadData("");
  TYSaveManager& saves = *TYSaveManager::Instance();
  saves.Save();  // others may have counted further
  if (saves.commonData.lastReset < INT32_MAX) ++saves.commonData.lastReset;
  saves.versioning.lastReset = saves.commonData.lastReset;
  saves.Save();
}

}
