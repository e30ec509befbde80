#include "engine/services/other_apps.h"

#include <SDL.h>

#include <memory>
#include <sstream>

#include "engine/content/resources.h"
#include "engine/drawing/screen.h"
#include "engine/services/desk.h"
#include "engine/services/device.h"

namespace Tillory {

static std::vector<std::string> WordsOf(const std::string& text) {
  std::istringstream stream(text);
  std::vector<std::string> words;
  for (std::string word; stream >> word;) words.push_back(word);
  return words;
}

std::vector<std::string> OtherApps::Installed() {
  std::vector<std::string> packages = WordsOf(Device::Setting("installed"));
  if (packages.empty()) {
    for (const AppInfo& app : Apps::All()) packages.push_back(app.package);
  }
  return packages;
}

static bool IsInstalled(std::string_view package) { return std::ranges::count(OtherApps::Installed(), package) > 0; }

// In a window as large as this one. Empty for an app that isn't the family's.
static std::vector<std::string> OwnProgramFor(std::string_view package) {
  auto app = std::ranges::find(Apps::All(), package, &AppInfo::package);
  if (app == Apps::All().end()) return {};
  std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetBasePath(), SDL_free);
  int width = Screen::Width(), height = Screen::Height();
  SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, &height);  // its points, which may be several pixels each
  std::string program = Text(folder ? folder.get() : "", "tillory");
  std::string size = Text(width, "x", height, "@", std::lround(Screen::DotsPerInch()));
  return {program, "--app", app->name, "--data", Device::Storage(), "--size", size};
}

bool OtherApps::PrepareLaunch(std::string_view package) {
  if (!IsInstalled(package) || package == Device::PackageName()) return false;
  return !Screen::HasWindow() || Desk::LetRest(package);
}

bool OtherApps::Launch(std::string_view package) {
  if (!IsInstalled(package) || package == Device::PackageName()) return false;
  if (!Screen::HasWindow()) {
    Device::Note("app", package);
    return true;
  }
  std::vector<std::string> named = WordsOf(Device::Setting(Text("app-", package)));
  if (!Desk::BringForward(package, named.empty() ? OwnProgramFor(package) : named, !named.empty())) return false;
  SDL_Event quit{.type = SDL_QUIT};
  SDL_PushEvent(&quit);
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
  if (Screen::HasWindow() && Desk::Start(program)) return true;
  Device::Note("link", address);
  return !program.empty() && !Screen::HasWindow();
}

}
