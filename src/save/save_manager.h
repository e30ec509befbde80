#pragma once
#include "core/start/manager.h"

namespace Tillory::Core {

// Keeps the little that is saved at once, as text: the hearts and what else all apps of the family share, and this
// app's gifts of the day, builds and last room.
class [[not_saved]] TYSaveManager : public ManagerSingleton<TYSaveManager> {
 public:
  using Delegate = Event<int32_t>;
  static constexpr const char* FILENAME = "Save.json";

  // Shared by the family.
  struct CommonData {
    Delegate OnHeartsChaged;  // with the new count
    int32_t _hearts = 0;
    int32_t lastReset = 0;  // grows whenever an app wipes all saves
    int32_t mapVersion = 0;
    std::string showInFront;     // the package of the app that was left while it showed the map
    std::string showCarInFront;  // of the app where a car arrives
    std::string car;             // its name
    [[property(Hearts, Hearts, SetHearts)]] int32_t Hearts() const { return _hearts; }
    void SetHearts(int32_t hearts);
  };
  struct DailyGifts {
    Delegate OnNewDay;  // with the day of the series
    int32_t currentWeekDay = 0;
    int64_t lastYearDay = 0;  // when a gift was last taken; 0 is never

    void CollectDay();
    bool IsNewDay() const;  // a whole day has passed; the listeners hear of it
  };
  struct UpdateInformations {
    std::vector<int64_t> recievedGameUpdates;  // the dates of all builds that have run, the oldest first
    std::string gameName;
    int32_t lastReset = 0;  // as this app saw it last

    void AddCurrentGameVersion();
    double LatestGameBuild() const;  // 0 for none
    bool IsUpdateInstall() const;    // this build has not run yet
  };
  struct RoomInformations {
    std::string lastRoom;        // which the camera left last, other than the start room
    float lastRoomPosition = 0;  // of the camera in it, 0 to 1
  };

  CommonData commonData;
  DailyGifts dailyGifts;
  UpdateInformations versioning;
  RoomInformations roomInformations;

  static std::string LocalPath();    // of this app's file; its folder is made
  static std::string GeneralPath();  // of the family's

  void Load();
  void Save();

  void HandleAwake() override;
  void HandleStart() override;
  void HandleDisable() override { Save(); }

 private:
  void HandlePathFound();
  void HandleFocus();
  void HandleUnfocus() { Save(); }

  bool Read(const std::string& path);
  void SaveCommonData();

  bool started = false;
  bool isLate = false;     // what has changed for the family could not be written yet
  bool isUnknown = false;  // this app's file is there, and can't be read
  CommonData known;        // as the family's file had it last
};

}
