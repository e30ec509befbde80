/*
 * Keeps two text files in step with what is in memory: the app's own, and one that all apps of the
 * family write. HandleAwake waits for onFoundPath before the first Load, as the folder must be
 * known. Save writes the app's file first and then merges the family's. There, known is the last
 * common state, which lets SaveCommonData tell changes made here from those made elsewhere; isLate
 * marks what is still to be written.
 */
#include "save/save_manager.h"

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <sstream>

#include "core/start/binary_date.h"
#include "core/start/game_information.h"
#include "core/start/game_manager.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/services/device.h"
#include "engine/time/calendar.h"
#include "save/travel/family_lock.h"

namespace Tillory::Core {

// Changes the count in memory alone. SaveCommonData later carries over the difference from known,
// and keeps the range there.
void TYSaveManager::CommonData::SetHearts(int32_t hearts) {
  _hearts = hearts;
  OnHeartsChaged(hearts);
}

void TYSaveManager::DailyGifts::CollectDay() {
  ++currentWeekDay;
  lastYearDay = BinaryDate::OfDevice(Calendar::Now());
}

bool TYSaveManager::DailyGifts::IsNewDay() const {
  constexpr int64_t day = 24 * 60 * 60;
  // One from the future was taken while the clock was wrong.
  int64_t passed = Calendar::Now() - BinaryDate::Seconds(lastYearDay);
  // With 86399 seconds gone it is still the same day, with 86400 a new one. Each call that gets
  // past here tells the listeners again, until CollectDay sets a new time.
  if (lastYearDay != 0 && passed >= 0 && passed < day) return false;
  OnNewDay(currentWeekDay);
  return true;
}

static int64_t CurrentBuildDate() {
  auto information = RuntimeGameInformations::Instance();
  return information ? information->BinaryBuildDate() : 0;
}

void TYSaveManager::UpdateInformations::AddCurrentGameVersion() { recievedGameUpdates.push_back(CurrentBuildDate()); }
double TYSaveManager::UpdateInformations::LatestGameBuild() const {
  return recievedGameUpdates.empty() ? 0 : static_cast<double>(recievedGameUpdates.back());
}
bool TYSaveManager::UpdateInformations::IsUpdateInstall() const {
  return static_cast<double>(CurrentBuildDate()) != LatestGameBuild();
}

// ---- Files

std::string TYSaveManager::LocalPath() {
  std::string folder = TYGameManager::SharedFolder() + "/" + TYGameManager::Instance()->GameName;
  std::error_code ignored;  // shows again when the file is written
  std::filesystem::create_directories(TYGameManager::SharedFolder(), ignored);
  Files::MakeFolder(folder);
  return folder + "/" + FILENAME;
}
std::string TYSaveManager::GeneralPath() { return TYGameManager::SharedFolder() + "/" + FILENAME; }

// Two lines for each record: its name, and all that it holds. One that can't be read costs nothing but itself. False
// when the disk doesn't give the file away: then it must not be replaced.
template <class Visit>
static bool ReadPairs(const std::string& path, Visit visit) {
  auto text = Files::ReadOwn(path, Files::largestList);
  if (!text && errno != ENOENT) {
    LogError("Can't read ", path, ": ", std::strerror(errno));
    return false;
  }
  std::istringstream lines(text.value_or(""));
  std::string name, record;
  while (std::getline(lines, name) && std::getline(lines, record)) {
    // Visitors ask for all their records each time; only the one whose name has just been read is
    // filled, and the others keep what they hold.
    visit([&](std::string_view wanted, auto& target) {
      if (name == wanted && !ReadRecord(target, record)) LogWarning("Left out what ", path, " says of ", name);
    });
  }
  return true;
}

bool TYSaveManager::Read(const std::string& path) {
  bool isRead = ReadPairs(path, [this](auto read) {
    read("commonData", commonData);
    read("dailyGifts", dailyGifts);
    read("versioning", versioning);
    read("roomInformations", roomInformations);
  });
  known = commonData;
  return isRead;
}

void TYSaveManager::Load() {
  if (isLate) SaveCommonData();
  std::string local = LocalPath(), general = GeneralPath();
  // An error counts as a file that is there: taken for a missing one, it would be replaced by
  // Save.
  if (std::error_code error; std::filesystem::exists(local, error) || error) {
    isUnknown = !Read(local);
  } else {
    Read(general);
    Save();
  }
  Read(general);
  // If the family's file was lost, its count must not begin anew: all apps would take that for a reset.
  commonData.lastReset = std::max(commonData.lastReset, versioning.lastReset);
}

static bool WriteSave(const std::string& path, const std::string& text) {
  if (Files::Read(path, text.size()) == text || Files::Replace(path, text)) return true;
  LogError("DISK IS FULL ON SAVE :", std::strerror(errno));
  return false;
}

void TYSaveManager::Save() {
  std::string text = Text("dailyGifts\n", WriteRecord(dailyGifts), "\nversioning\n", WriteRecord(versioning),
                          "\nroomInformations\n", WriteRecord(roomInformations), "\n");
  // A file that can't be read is left alone, and the family's is still written. After a failed
  // write the family's waits.
  if (isUnknown || WriteSave(LocalPath(), text)) SaveCommonData();
}

// Other apps may have written meanwhile: only what has changed here replaces what they say.
void TYSaveManager::SaveCommonData() {
  isLate = true;
  FamilyLock lock(1);
  if (!lock) return LogWarning("Another app holds the family's files: the hearts are saved later");

  // When the family's file is missing or doesn't have the record, nothing counts as changed
  // elsewhere.
  CommonData theirs = known;
  if (!ReadPairs(GeneralPath(), [&](auto read) { read("commonData", theirs); })) return;
  auto take = [&](auto CommonData::*member) {
    // What was changed here wins, even over a change elsewhere; what wasn't is taken from the
    // file.
    if (commonData.*member == known.*member) commonData.*member = theirs.*member;
  };
  // Both sides' changes add up: last known 10, here 7, in the file 12 gives 12 + 7 - 10 = 9. In 64
  // bits, so that the sum can't overflow before it is clamped.
  int64_t hearts = int64_t{theirs._hearts} + commonData._hearts - known._hearts;
  commonData._hearts = static_cast<int32_t>(std::clamp<int64_t>(hearts, 0, INT32_MAX));
  commonData.lastReset = std::max(commonData.lastReset, theirs.lastReset);
  take(&CommonData::mapVersion);
  take(&CommonData::showInFront);
  take(&CommonData::showCarInFront);
  take(&CommonData::car);
  // Before the write, as the merged values already contain theirs: if it fails, the next try with
  // 12 in the file gives 12 + 9 - 12 = 9 again.
  known = theirs;
  std::string text = Text("commonData\n", WriteRecord(commonData), "\n");
  // After a failure it may stand there all the same: what was added must not be added again.
  if (!WriteSave(GeneralPath(), text) && Files::Read(GeneralPath()) != text) return;
  known = commonData;
  isLate = false;
}

// ---- When

void TYSaveManager::HandleAwake() {
  ManagerSingleton::HandleAwake();
  TYGameManager::Instance()->onFoundPath.Add(*this, &TYSaveManager::HandlePathFound);
}

void TYSaveManager::HandlePathFound() {
  TYGameManager& game = *TYGameManager::Instance();
  game.onFoundPath.Remove(*this, &TYSaveManager::HandlePathFound);
  Load();
  if (versioning.gameName == game.GameName && versioning.lastReset == commonData.lastReset) return;
  versioning.gameName = game.GameName;
  versioning.lastReset = commonData.lastReset;
  Save();
}

void TYSaveManager::HandleStart() {
  started = true;
  TYGameManager::Instance()->focused.Add(*this, &TYSaveManager::HandleFocus);
  TYGameManager::Instance()->unfocused.Add(*this, &TYSaveManager::HandleUnfocus);
}

void TYSaveManager::HandleFocus() {
  if (!started) return;
  Load();
  if (commonData.showInFront != Device::PackageName()) return;
  roomInformations = {};
  // After Load, known still holds the package's name, so the empty one counts as changed here, and
  // Save carries it into the family's file.
  commonData.showInFront.clear();
  Save();
}

}
