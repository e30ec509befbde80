#pragma once
#include <ctime>

#include "core/start/general.h"
#include "engine/content/asset.h"
#include "engine/engine.h"

namespace Tillory {

class Sprite;

// Where the apps of the family keep what they share.
struct FrameworkDirectories {
  // The words that name the shared folder.
  enum class SharedFolderType : int32_t { brightlane, glimmerhollow, freemium, brightlanetwo };

  static constexpr std::string_view GROUP = "group.";
  static inline std::string path;  // found once

  static std::string GetSharingFolderName();
  // The folder in which all apps of the device have theirs.
  static const std::string& GetSharingPath();
  static std::string GetGamesPatternFolder();
};

// The town's map, as far as the core knows it.
class IMapLayout {
 public:
  virtual ~IMapLayout() = default;
  virtual int32_t MapVersion() const = 0;
};

// What an app says of its build: a line of prefabs/start/main.app, or apps/NAME/RuntimeGameInformations.asset.
class RuntimeGameInformations : public Asset {
 public:
  Ref<Sprite> loadingScreenMainSprite;  // none once it is shown
  bool isFBAnalyticsEnabled = false;
  std::string iOSAppID, AndroidAppID;
  int32_t backendGameID = 0;
  float backendGameVersion = 0;
  std::string gameName;
  General::Store backendSelectedStore = General::Store::AppStore;
  FrameworkDirectories::SharedFolderType shareFolderType = FrameworkDirectories::SharedFolderType::brightlane;
  int64_t buildDate = 0;  // a BinaryDate, raised by hand for each release: another one empties the rooms
  std::string version = "1.00";
  std::string buildVersion = "1";

  // None, with an error in the log, when the app has no such file.
  static Ref<RuntimeGameInformations> Instance();

  std::string Version() const { return "v" + version; }
  void SetVersion(std::string_view value) { version = value; }
  std::string BuildVersion() const { return "b" + buildVersion; }
  void SetBuildVersion(std::string_view value) { buildVersion = value; }
  std::string OS() const { return "A"; }
  std::string OSVersion() const;
  int64_t BinaryBuildDate() const { return buildDate; }
  void SetBinaryBuildDate(int64_t date) { buildDate = date; }
  std::tm BuildDate() const;
  int32_t GetGPSVersion() const;  // -1 without a map
};

}
