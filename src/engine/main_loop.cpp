/*
 * Brings an app up and keeps it going until it quits. Content is opened first because the app is
 * chosen from it, and the app's package then settles the data folder that the preferences are read
 * from. With a script, Play hands this preparation over to PlayScript. Otherwise it opens the
 * window and the sound before the first scene, and a loop then takes turns between window events,
 * the wishes of other apps and single frames. Trouble in the preparation is thrown with a text to
 * show, while a window that can't be used gives exit code 1.
 */
#include "engine/main_loop.h"

#include <SDL.h>

#include <chrono>
#include <filesystem>
#include <random>
#include <thread>

#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/drawing/screen.h"
#include "engine/driving/driver.h"
#include "engine/frame.h"
#include "engine/input/window_events.h"
#include "engine/options.h"
#include "engine/services/desk.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/output.h"
#include "engine/time/calendar.h"

namespace Tillory {

// The program and what was baked for it lie side by side.
static void OpenContent() {
  // SDL hands over memory that has to go back through SDL_free. It may also return null, and then
  // the folder is looked for from the working directory.
  std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetBasePath(), SDL_free);
  if (!Resources::Open(std::string(folder ? folder.get() : "") + "baked") || Apps::All().empty())
    throw std::runtime_error("The game's rooms and pictures are missing: build them first");
}

static const AppInfo& ChooseApp(const std::string& name) {
  // There is a first one, because OpenContent throws when the list is empty.
  if (name.empty()) return Apps::All().front();
  if (const AppInfo* app = Apps::Find(name)) return *app;
  std::string known;
  for (auto& app : Apps::All()) known += " " + app.name;
  throw std::runtime_error("There is no app " + name + ". There are:" + known);
}

// The family's apps keep their files side by side, as on a phone.
static std::string OpenDataFolder(std::string data, const AppInfo& app) {
  if (data.empty()) {
    std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath(nullptr, "tillory"), SDL_free);
    if (!folder) throw std::runtime_error("There is no folder for the game's data: name one with --data");
    data = folder.get();
  }
  Device::Open(data, app.package);
  std::error_code error;
  // A folder that exists already is no error here.
  std::filesystem::create_directories(Device::DataFolder(), error);
  if (error) throw std::runtime_error("Can't write to " + Device::DataFolder() + ": " + error.message());
  return Device::DataFolder();
}

static bool OpenWindow(const std::string& title) {
  if (!Screen::OpenWindow(title)) return false;
  // The window library may have fallen back on a window that nobody sees.
  std::string_view driver = SDL_GetCurrentVideoDriver();
  // Without a display SDL can still succeed with one of these drivers. When SDL_VIDEODRIVER is
  // set, somebody has chosen the driver, so it is accepted.
  if ((driver != "offscreen" && driver != "dummy") || std::getenv("SDL_VIDEODRIVER")) return true;
  LogError("No display to show the game on");
  return false;
}

static void HearWindow(WindowNotice notice) {
  Screen::NoteLoss();
  switch (notice) {
    case WindowNotice::Quit:
      return App::Quit();
    case WindowNotice::Focused:
      App::Pause(false);  // it may have been told to rest, for a launch that never came
      return App::Focus(true);
    case WindowNotice::Unfocused:
      return App::Focus(false);
    case WindowNotice::Minimised:
      return App::Pause(true);
    case WindowNotice::Restored:
      return App::Pause(false);
    case WindowNotice::Resized:
      return Screen::TakeWindowSize();
    case WindowNotice::Uncovered:
      return;
  }
}

static void HearOtherApps(const Desk& desk) {
  if (desk.IsAsked(Desk::Wish::Rest)) {
    App::Pause(true);
    // Answered only after the pause has been set.
    desk.Answer(Desk::Wish::Rest);
  }
  if (desk.IsAsked(Desk::Wish::ComeForward)) {
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    if (SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(window);
    SDL_RaiseWindow(window);
    App::Pause(false);
    desk.Answer(Desk::Wish::ComeForward);
  }
}

// At the game's own pace: what was missed is not caught up with.
static void PlayInWindow(const Desk& desk, std::optional<int64_t> date) {
  using std::chrono::steady_clock, std::chrono::duration;
  // begin anchors the calendar, last measures the time between frames, and next is when the coming
  // frame is due.
  auto begin = steady_clock::now(), last = begin, next = begin;
  while (!App::HasQuit()) {
    for (WindowNotice notice : ReadWindowEvents()) HearWindow(notice);
    // Quitting may have come with the events just read, and no further frame is to run then.
    if (App::HasQuit()) break;
    HearOtherApps(desk);
    if (App::IsPaused()) {
      Screen::Present();
      // Wakes early for an event but, given null, leaves it in the queue for ReadWindowEvents. The
      // limit of 200 milliseconds keeps the desk's wishes heard during a pause.
      SDL_WaitEventTimeout(nullptr, 200);
      continue;
    }
    auto now = steady_clock::now();
    // A given date runs on in real time: 90 seconds into the game it is the date plus 90.
    if (date) Calendar::Set(*date + std::chrono::duration_cast<std::chrono::seconds>(now - begin).count());
    RunFrame(duration<double>(now - std::exchange(last, now)).count());
    // At 60 frames a second the step is 16,666,666 nanoseconds. After a frame of 50 milliseconds
    // the due time would lie in the past, so it moves up to now and no burst of short frames
    // follows.
    next = std::max(next + std::chrono::nanoseconds(1'000'000'000 / Clock::TargetFrameRate()), steady_clock::now());
    std::this_thread::sleep_until(next);
  }
}

// All that comes before its first scene.
static const AppInfo& PrepareApp(const Options& options) {
  OpenContent();
  const AppInfo& app = ChooseApp(options.app);
  Preferences::Open(OpenDataFolder(options.data, app));
  // A given seed wins. Without one a script gets 1, so that its runs repeat, and a game in a
  // window gets a random one.
  Random::Seed(options.seed.value_or(options.script.empty() ? std::random_device()() : 1));
  Screen::SetSize(options.width, options.height, options.dotsPerInch);
  return app;
}

static void OpenFirstScene(const AppInfo& app) {
  Scenes::Open(app);
  Scenes::Load(0);
  Scenes::ChangeIfAsked();
  if (Scenes::Index() < 0) throw std::runtime_error("The app " + app.name + " can't be opened");
}

int Play(const Options& options) {
  // PlayScript decides when the preparation runs. The desk, the window and the sound card below
  // are not opened here for a script.
  if (!options.script.empty()) return PlayScript(options, [&] { OpenFirstScene(PrepareApp(options)); });

  const AppInfo& app = PrepareApp(options);
  // Two windows of one app would save over one another.
  Desk desk;
  // Asked before a window is opened, so a second copy doesn't show one. It calls the first forward
  // and reports 0 if that worked.
  if (desk.IsSecond()) return Desk::BringForward(app.package, {}) ? 0 : 1;
  if (!OpenWindow(app.title)) return 1;
  SetSoundOutput(SoundOutput::OpenCard());
  Device::SpeakAsTheSystem();
  OpenFirstScene(app);
  PlayInWindow(desk, options.date);
  Scenes::Close();
  return 0;
}

}
