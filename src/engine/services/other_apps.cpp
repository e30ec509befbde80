#include "engine/services/other_apps.h"

#include <SDL.h>
#include <spawn.h>

#include <memory>
#include <sstream>

#include "engine/content/resources.h"
#include "engine/drawing/screen.h"
#include "engine/services/device.h"

extern char** environ;

namespace Tillory {

static std::vector<std::string> WordsOf(const std::string& text) {
  std::istringstream stream(text);
  std::vector<std::string> words;
  for (std::string word; stream >> word;) words.push_back(word);
  return words;
}

// The program gets its arguments one by one: no shell reads them.
static bool StartProgram(std::vector<std::string> words) {
  if (words.empty() || !Screen::HasWindow()) return false;
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  posix_spawnattr_t attributes;
  posix_spawnattr_init(&attributes);
  posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);  // it stays when this one ends
  pid_t process;
  int error = posix_spawnp(&process, arguments[0], nullptr, &attributes, arguments.data(), environ);
  posix_spawnattr_destroy(&attributes);
  if (error) LogWarning("Can't start ", words[0]);
  return error == 0;
}

std::vector<std::string> OtherApps::Installed() {
  std::vector<std::string> packages = WordsOf(Device::Setting("installed"));
  if (packages.empty()) {
    for (const AppInfo& app : Apps::All()) packages.push_back(app.package);
  }
  return packages;
}

bool OtherApps::Launch(std::string_view package) {
  std::vector<std::string> installed = Installed();
  if (std::find(installed.begin(), installed.end(), package) == installed.end()) return false;
  std::vector<std::string> program = WordsOf(Device::Setting(Text("app-", package)));
  for (const AppInfo& app : Apps::All()) {
    if (app.package == package && program.empty()) {
      std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetBasePath(), SDL_free);
      program = {Text(folder ? folder.get() : "", "tillory"), "--app", app.name, "--data", Device::Storage()};
    }
  }
  if (!StartProgram(program)) Device::Note("app", package);
  return true;
}

bool OtherApps::OpenStorePage(std::string_view id) {
  std::string store = Device::Setting("store");
  if (store.empty()) {
    Device::Note("store", id);
    return false;
  }
  for (char c : id) {
    bool isPlain = std::isalnum(static_cast<unsigned char>(c)) || c == '.' || c == '-' || c == '_';
    char code[4];
    std::snprintf(code, sizeof code, "%%%02X", static_cast<unsigned char>(c));
    store += isPlain ? std::string(1, c) : code;
  }
  return OpenLink(store);
}

bool OtherApps::OpenLink(std::string_view address) {
  if (!address.starts_with("https://") && !address.starts_with("http://")) {
    LogWarning("No page of the web: ", address);
    return false;
  }
  std::vector<std::string> program = WordsOf(Device::Setting("browser"));
  if (!program.empty()) program.emplace_back(address);
  if (StartProgram(program)) return true;
  Device::Note("link", address);
  return !program.empty() && !Screen::HasWindow();
}

}
