#include "engine/services/device.h"

#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <sstream>

#include "engine/files.h"
#include "engine/log.h"

namespace Tillory {

namespace {
struct DeviceState {
  std::string storage, package;
  std::map<std::string, std::string, std::less<>> settings;
  std::vector<std::string> asked;
};
}

static DeviceState& GetDevice() {
  static auto* state = std::make_unique<DeviceState>().release();
  return *state;
}

void Device::Open(std::string storage, std::string package) {
  GetDevice() = {std::move(storage), std::move(package), {}, {}};
  std::istringstream lines(Files::Read(Storage() + "/device").value_or(""));
  for (std::string line; std::getline(lines, line);) {
    size_t space = line.find(' ');
    if (space != line.npos && line[0] != '#') Set(line.substr(0, space), line.substr(space + 1));
  }
}

const std::string& Device::Storage() { return GetDevice().storage; }
const std::string& Device::PackageName() { return GetDevice().package; }
std::string Device::DataFolder(std::string_view package) {
  return Storage() + "/Android/data/" + std::string(package) + "/files";
}

// As other programs of the system take it, the dearest first: "de_AT:en:de_AT.UTF-8". SDL would hear LANG before
// LANGUAGE, and no LC_ALL.
static std::string WantedLanguages() {
  auto variable = [](const char* name) {
    const char* value = std::getenv(name);
    return std::string(value ? value : "");
  };
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const std::string locale = variable(name);
    if (locale == "C" || locale == "POSIX") return "";  // whatever LANGUAGE says
    if (!locale.empty()) return Text(variable("LANGUAGE"), ":", locale);
  }
  return "";
}

void Device::SpeakAsTheSystem() {
  if (!Setting("language").empty()) return;
  std::istringstream wanted(WantedLanguages());
  for (std::string place; std::getline(wanted, place, ':');) {
    const std::string language = place.substr(0, place.find_first_of("_.@"));
    const bool isTraditional = place.starts_with("zh_TW") || place.starts_with("zh_HK") || place.starts_with("zh_MO");
    // The texts' tables go by these names.
    for (auto [code, name] : {std::pair{"en", "English"}, {"de", "German"}, {"es", "Spanish"}, {"ja", "Japanese"},
                              {"ko", "Korean"}, {"ru", "Russian"},
                              {"zh", isTraditional ? "ChineseTraditional" : "ChineseSimplified"}}) {
      if (language == code) return Set("language", name);
    }
  }
}

std::string Device::Setting(std::string_view name) {
  auto found = GetDevice().settings.find(name);
  return found == GetDevice().settings.end() ? "" : found->second;
}
void Device::Set(std::string_view name, std::string_view value) { GetDevice().settings[std::string(name)] = value; }

// What a setting says in whole megabytes, or else the truth.
static int Megabytes(std::string_view name, uint64_t bytes) {
  std::string text = Device::Setting(name);
  int megabytes;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), megabytes);
  if (error == std::errc() && end == text.data() + text.size()) return megabytes;
  return static_cast<int>(std::min<uint64_t>(bytes >> 20, INT32_MAX));
}

int Device::MemorySize() {
  return Megabytes("memory",
                   static_cast<uint64_t>(sysconf(_SC_PHYS_PAGES)) * static_cast<uint64_t>(sysconf(_SC_PAGESIZE)));
}

int Device::FreeSpace() {
  std::error_code error;
  auto space = std::filesystem::space(Storage().empty() ? "." : Storage(), error);
  return Megabytes("free", error ? 0 : space.available);
}

std::string Device::SystemText() {
  std::string text = Setting("system");
  return text.empty() ? "Desktop" : text;
}

std::string Device::AppVersion() {
  std::string text = Setting("version");
  return text.empty() ? "1.00" : text;
}

const std::vector<std::string>& Device::Asked() { return GetDevice().asked; }
void Device::Note(std::string_view what, std::string_view which) {
  GetDevice().asked.push_back(Text(what, " ", which));
  LogInfo("The device was asked for: ", GetDevice().asked.back());
}

bool Device::OpenAppSettings() {
  Note("settings", PackageName());
  return Setting("app-settings") != "none";
}

}
