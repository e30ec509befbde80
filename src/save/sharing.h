#pragma once
#include <exception>

#include "engine/engine.h"
#include "save/rooms/static_saves.h"

namespace Tillory::Core {

class ActionQueue;
class TempFileHolder;
class TYRoom;
class TYShareItem;

// An event in which the failure of one listener doesn't keep the others from hearing it.
template <class... Args>
class SaveEvent {
 public:
  template <class T, class Method>
  void Add(T& target, Method method) {
    handlers.Add({target, method});
  }
  template <class T, class Method>
  void Remove(T& target, Method method) {
    handlers.Remove({target, method});
  }
  void Add(void (*function)(Args...)) { handlers.Add(Handler<void, Args...>(function)); }
  void Remove(void (*function)(Args...)) { handlers.Remove(Handler<void, Args...>(function)); }
  bool IsHeard() const { return handlers.Snapshot() != nullptr; }
  void operator()(Args... args) const {
    auto list = handlers.Snapshot();
    if (!list) return;
    for (auto& handler : *list) {
      try {
        if (handler.IsAlive()) handler(args...);
      } catch (const std::exception& error) {
        LogError("Please stop testing sharing and wait for a bugfix of this error: ", error.what());
      }
    }
  }

 private:
  HandlerList<void, Args...> handlers;
};

// Saves the rooms and brings them back. Whoever must be in order for a save has a method OnBeforeSave(), as it may have
// an OnFrame(); who must hear of it before their own start, or before all others, subscribes to onBeforeSave.
// All apps of the family use the same folder, one at a time. What can't be saved or read costs nothing but itself: the
// files of the last save stay, or the one room stays as it was built.
class [[not_saved]] TYSharing {
 public:
  using StaticSaves = Core::StaticSaves;

  static constexpr int32_t sharingVersion = 11;  // of the files in which characters travel

  static TYSharing& Instance();

  SaveEvent<> onBeforeSave;
  SaveEvent<> onSaved;  // it is over, whether or not files were written: the game goes on, often without a restart
  SaveEvent<TempFileHolder&> onAfterSave;  // further files of listeners take their places together with the rooms'
  SaveEvent<> onBeforeLoad;
  SaveEvent<> onAfterLoad;
  SaveEvent<TYRoom&> beforeRoomSave, afterRoomSave;
  SaveEvent<TYRoom&> beforeRoomLoad;  // its file hasn't been read yet
  bool roomTravels = false;  // for listeners of beforeRoomSave: other apps read this room, so it takes its sounds along
  Question<TYRoom&> shouldLoad;  // when the app comes back; at the start all rooms are loaded
  Question<TYRoom&> isOutdated;  // its file is of no use: the room stays as it is, and is saved over it
  StaticSaves staticSaves;

  // Hears of what other apps have sent home.
  template <class T, class Method>
  void StartListenLoadObjectFromRestore(T& target, Method method) {
    if (!onRestored.Has({target, method})) onRestored.Add({target, method});
  }
  template <class T, class Method>
  void StopListenLoadObjectFromRestore(T& target, Method method) {
    onRestored.Remove({target, method});
  }
  void TellRestored(TYShareItem& item);

  bool BeforeSave() const { return beforeSave; }  // the listeners of onBeforeSave are running
  bool IsSaving() const { return isSaving; }      // from onBeforeSave to onSaved
  bool IsLoading() const { return isLoading; }
  static std::string MyGameDirectory();                 // this app's own, in the family's
  static std::vector<std::string> GetOtherGamesPath();  // all other folders there

  // For each main scene, once the family's folder is known. What was restored in an earlier one counts no more.
  void SetupSharing();
  void TellBeforeSave();  // everybody: Save begins with it
  // Nothing happens while saving is off. Save is false when something should have been saved, and wasn't.
  bool Save();
  void Load();
  void DeleteAllSavesOfGames();

 private:
  void SaveGameState(TempFileHolder& files, ActionQueue& queue);
  void SaveStatics(TempFileHolder& files, ActionQueue& queue);
  void LoadGameState();
  void LoadRooms(const std::vector<Ref<TYRoom>>& rooms);
  void LoadStatics();
  void SetAsideRoomsOfOldBuild();
  bool IsSettled(const TYRoom& room) const;
  static bool HasMissedReset();

  HandlerList<void, TYShareItem&> onRestored;
  bool beforeSave = false;
  bool isSaving = false;
  bool isLoading = false;
  bool loadedFirstTime = false;  // in this scene
  bool areStaticsSettled = false;
  // They hold what was saved of them, or nothing was: only those may be saved.
  std::vector<Ref<TYRoom>> settledRooms;
  std::vector<std::string> returned;  // files of characters that are here now; deleted when these are saved
};

}
