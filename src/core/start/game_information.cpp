/*
 * Finds out what an app says of its build and where its family of apps shares files. The shared
 * folder's name comes from the loaded build information, while its path is cut out of the app's
 * own data folder and then kept.
 */
#include "core/start/game_information.h"

#include "core/start/binary_date.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/services/device.h"

namespace Tillory {

static std::string_view FamilyWord() {
  auto information = RuntimeGameInformations::Instance();
  auto type = information ? information->shareFolderType : FrameworkDirectories::SharedFolderType::brightlane;
  // The enumerator's name itself becomes part of the folder, as in "group.brightlane", so renaming
  // one moves the folder.
  return EnumTable<FrameworkDirectories::SharedFolderType>::info.NameOf(static_cast<int64_t>(type));
}

std::string FrameworkDirectories::GetSharingFolderName() { return Text(GROUP, FamilyWord()); }
std::string FrameworkDirectories::GetGamesPatternFolder() { return Text(FamilyWord(), ".*"); }

const std::string& FrameworkDirectories::GetSharingPath() {
  if (path.empty()) {
    std::string own = Device::DataFolder();
    // The search begins behind the storage path, and the 4 keeps "data" without its slash: with
    // storage /s, /s/Android/data/app/files gives /s/Android/data.
    path = own.substr(0, own.find("data/", Device::Storage().size()) + 4);
  }
  return path;
}

Ref<RuntimeGameInformations> RuntimeGameInformations::Instance() {
  static Ref<RuntimeGameInformations> instance;
  // A failed load is not remembered: the next call tries again.
  if (!instance) {
    std::string name = "RuntimeGameInformations";
    if (Scenes::App()) name = Text("apps/", Scenes::App()->name, "/", name);
    instance = Resources::Load<RuntimeGameInformations>(name);
    if (!instance) LogError("LoadGameData.asset is inexistent!!");
  }
  return instance;
}

std::string RuntimeGameInformations::OSVersion() const {
  constexpr std::string_view android = "Android OS ";
  std::string text = Device::SystemText();
  size_t begin = text.find(android);
  if (begin == text.npos) return text;
  // "Android OS 9 / API-28"
  if (size_t slash = text.find('/', begin + android.size()); slash != text.npos) text.resize(slash - 1);
  // The example above has become "Android OS 9" by now and leaves "9".
  return text.erase(begin, android.size());
}

std::tm RuntimeGameInformations::BuildDate() const { return BinaryDate::Parts(buildDate); }

int32_t RuntimeGameInformations::GetGPSVersion() const {
  auto layout = Scene::Current().FindFirst<IMapLayout>(true);
  return layout ? layout->MapVersion() : -1;
}

}
