#pragma once
#include "engine/objects/event.h"

namespace Tillory::Core {

class TYRoom;
class TYShareItem;

// The files of one save, which take their places when all are written.
class TempFileHolder {};

// Saves the rooms and brings them back. Props get ready for that here:
//   TYSharing::Instance().onBeforeSave.Add(*this, &TYCFountain::StopWater);
class [[not_saved]] TYSharing {
 public:
  static TYSharing& Instance();

  Event<> onBeforeSave;
  Event<TempFileHolder&> onAfterSave;
  Event<> onBeforeLoad;
  Event<> onAfterLoad;
  Event<TYRoom&> beforeRoomSave, afterRoomSave;
  Question<TYRoom&> shouldLoad;  // when the app comes back; at the start all rooms are loaded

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
  bool IsLoading() const { return isLoading; }

  void SetupSharing();
  // Nothing happens while saving is off.
  void Save();
  void Load();
  void DeleteAllSavesOfGames();

 private:
  HandlerList<void, TYShareItem&> onRestored;
  bool beforeSave = false;
  bool isLoading = false;
};

}
