#pragma once
#include "engine/objects/event.h"

namespace Tillory::Core {

class TYRoom;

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

  bool BeforeSave() const { return beforeSave; }  // the listeners of onBeforeSave are running
  bool IsLoading() const { return isLoading; }

  void SetupSharing();
  // Nothing happens while saving is off.
  void Save();
  void Load();
  void DeleteAllSavesOfGames();

 private:
  bool beforeSave = false;
  bool isLoading = false;
};

}
