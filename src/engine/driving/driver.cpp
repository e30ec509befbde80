#include "engine/driving/driver.h"

#include <SDL.h>

#include <chrono>
#include <deque>
#include <filesystem>
#include <fstream>
#include <optional>
#include <random>
#include <stdexcept>
#include <thread>

#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/driving/record.h"
#include "engine/driving/script.h"
#include "engine/frame.h"
#include "engine/input/touches.h"
#include "engine/input/window_events.h"
#include "engine/objects/boundary.h"
#include "engine/objects/scene.h"
#include "engine/options.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/output.h"
#include "engine/time/calendar.h"

namespace Tillory {

bool (*DrivenGame::isInMainScene)() = nullptr;
bool (*DrivenGame::hasStarted)() = nullptr;
std::string (*DrivenGame::room)() = nullptr;
Object* (*DrivenGame::findManager)(std::string_view className) = nullptr;
DrivenGame::Gesture (*DrivenGame::beginGesture)(const ScriptCommand& command) = nullptr;
void (*DrivenGame::go)(std::string_view name) = nullptr;
std::string (*DrivenGame::panorama)() = nullptr;

namespace {

struct WatchedEvent : EventBase::Watch {
  std::string objectName, componentName;
};

// What a script watches: by name, since a loaded room holds a new object in place of the old one.
struct WatchedObject {
  int line;
  std::string name;
  Ref<Object> target;
  int32_t newestPart = 0;
};

// Plays a script.
class Driver {
 public:
  Driver(Script script, const std::string& record) : script(std::move(script)), record(record) {
    current = this;
    ObserveLog([](LogLevel level, std::string_view text) { current->HearLog(level, text); });
    ObserveSound([](const AudioSource& source) { current->HearSound(source); });
    EventBase::observer = [](const EventBase::Watch& watch) {
      current->HearEvent(static_cast<const WatchedEvent&>(watch));
    };
  }
  ~Driver() {
    ObserveLog(nullptr);
    ObserveSound(nullptr);
    EventBase::observer = nullptr;
  }

  // From the given date on. The result is the program's exit code.
  int Run(int64_t date) {
    constexpr double step = 1.0 / 30;
    constexpr int64_t longestStart = 30 * 600;
    for (int64_t steps = 0; !App::HasQuit() && !(script.IsOver() && gestures.empty()); steps++) {
      Calendar::Set(date + steps / 30);
      if (frame >= 0 || !DrivenGame::isInMainScene || DrivenGame::isInMainScene()) frame++;
      if (started < 0 && frame >= 0 && (!DrivenGame::hasStarted || DrivenGame::hasStarted())) started = frame;
      if (started < 0 && steps > longestStart) {
        LogError("The game has not started in ten minutes");
        hasFailed = true;
        break;
      }
      UpdateWatches();
      std::erase_if(gestures, [&](auto& gesture) { return !GoOn(gesture); });
      while (const ScriptCommand* command = frame < 0 ? nullptr : script.Next(frame, started)) Do(*command);
      if (!App::HasQuit() && !App::IsPaused()) RunFrame(step);
    }
    for (auto& watch : watches) {
      if (!watch.newestPart) Fail(watch.line, "there never was an object " + watch.name);
    }
    Scenes::Close();
    return hasFailed;
  }

 private:
  struct RunningGesture {
    int line;
    DrivenGame::Gesture step;
  };

  void Do(const ScriptCommand& command) {
    try {
      using Kind = ScriptCommand::Kind;
      switch (command.kind) {
        case Kind::Down:
          return Touches::Down(command.finger, command.position);
        case Kind::Move:
          return Touches::Move(command.finger, command.position);
        case Kind::Up:
          return Touches::Up(command.finger);
        case Kind::Back:
          return Touches::PressBack();
        case Kind::Pause:
          App::Focus(false);
          return App::Pause(true);
        case Kind::Resume:
          App::Pause(false);
          return App::Focus(true);
        case Kind::Quit:
          return App::Quit();
        case Kind::Watch:
          watches.push_back({command.line, command.object});
          return UpdateWatches();
        case Kind::Call:
          return CallMethod(command);
        case Kind::Set:
          return SetMember(command);
        case Kind::State:
          return RecordState(command.object);
        case Kind::Camera:
          return RecordCamera();
        case Kind::Picture:
          return WritePicture(command.value, Screen::Picture());
        case Kind::Panorama:
          return WritePicture(command.value, OfGame(DrivenGame::panorama)());
        case Kind::Go:
          return OfGame(DrivenGame::go)(command.object);
        case Kind::Tap:
        case Kind::Carry:
        case Kind::Hold:
          return gestures.push_back({command.line, OfGame(DrivenGame::beginGesture)(command)});
      }
    } catch (const std::exception& error) {
      Fail(command.line, error.what());
    }
  }

  template <class Function>
  static Function* OfGame(Function* function) {
    if (!function) throw std::runtime_error("this game can't do that");
    return function;
  }

  bool GoOn(const RunningGesture& gesture) {
    try {
      return gesture.step();
    } catch (const std::exception& error) {
      Fail(gesture.line, error.what());
      return false;
    }
  }

  void Fail(int line, std::string_view what) {
    hasFailed = true;
    LogError("Line ", line, " of the script: ", what);
  }

  // An object by its name or path; a manager, or whatever is the only one of its kind, by its class.
  static Object* Find(std::string_view name) {
    if (SceneObject* object = FindNamed(name)) return object;
    if (DrivenGame::findManager) {
      if (Object* manager = DrivenGame::findManager(name)) return manager;
    }
    ClassInfo* type = ClassInfo::Find(name);
    if (!type || type->kind != ClassInfo::ComponentClass) return nullptr;
    for (auto& component : Scene::Current().FindAll<Component>(true)) {
      if (component->Class().IsA(*type)) return &component->object;
    }
    return nullptr;
  }

  // What can have events, methods and settings: the components of an object, or a manager itself.
  static std::vector<Object*> PartsOf(Object* target) {
    if (!target || target->Class().kind != ClassInfo::SceneObjectClass) return {target};
    std::vector<Object*> parts;
    for (auto& component : static_cast<SceneObject*>(target)->Components()) parts.push_back(component.get());
    return parts;
  }
  static std::vector<Object*> PartsOf(const std::string& name) {
    Object* target = Find(name);
    if (!target) throw std::runtime_error("there is no object " + name);
    return PartsOf(target);
  }

  static std::string NameOf(const Object& target) {
    return target.Class().kind == ClassInfo::SceneObjectClass ? static_cast<const SceneObject&>(target).name
                                                              : std::string(target.Class().ShortName());
  }

  // Loaded rooms hold new objects in place of the old ones, and objects get new components.
  void UpdateWatches() {
    for (auto& watch : watches) {
      if (!watch.target) watch.target = Find(watch.name);
      if (!watch.target) continue;
      int32_t newest = watch.newestPart;
      for (Object* part : PartsOf(watch.target.Get())) {
        if (part->InstanceId() <= watch.newestPart) continue;
        newest = std::max(newest, part->InstanceId());
        for (const FieldInfo* field : part->Class().allFields) {
          if (field->type->kind != TypeKind::Event) continue;
          events.push_back({{part, field->name.data()}, NameOf(*watch.target), std::string(part->Class().ShortName())});
          static_cast<EventBase*>(FieldAccess(*field, part).Get())->SetWatch(&events.back());
        }
      }
      watch.newestPart = newest;
    }
  }

  static void CallMethod(const ScriptCommand& command) {
    for (Object* part : PartsOf(command.object)) {
      if (part->Class().FindMethod(command.member)) return CallWithText(*part, command.member, command.value);
    }
    throw std::runtime_error(command.object + " has no method " + command.member);
  }

  static void SetMember(const ScriptCommand& command) {
    // "BoxCollider:2" is the second one.
    size_t colon = command.component.find(':');
    int number = colon == std::string::npos ? 1 : std::atoi(command.component.c_str() + colon + 1);
    ClassInfo* type = ClassInfo::Find(std::string_view(command.component).substr(0, colon));
    for (Object* part : PartsOf(command.object)) {
      if (type && part->Class().IsA(*type) && --number == 0) return SetField(*part, command.member, command.value);
    }
    throw std::runtime_error(command.object + " has no component " + command.component);
  }

  void RecordCamera() {
    Ref<Camera> camera = Camera::Main();
    if (!camera) throw std::runtime_error("there is no camera");
    record.Camera(CountedFrame(), camera->transform.Position(), camera->size,
                  DrivenGame::room ? DrivenGame::room() : "");
  }
  static void WritePicture(const std::string& path, const std::string& picture) {
    if (!(std::ofstream(path, std::ios::binary) << picture)) throw std::runtime_error("can't write " + path);
  }

  int CountedFrame() const { return started >= 0 && script.CountsFromStarted() ? frame - started : std::max(frame, 0); }

  void RecordState(const std::string& name) {
    if (name == "*") {
      for (Transform* root : Scene::Current().Roots()) RecordStateBelow(*root);
      return;
    }
    Object* target = Find(name);
    if (!target) throw std::runtime_error("there is no object " + name);
    if (auto object = FromObject<SceneObject>(target)) {
      record.State(CountedFrame(), *object);
    } else {
      record.State(CountedFrame(), *target);
    }
  }
  void RecordStateBelow(Transform& transform) {
    record.State(CountedFrame(), transform.object);
    for (Transform* child : transform.Children()) RecordStateBelow(*child);
  }

  void HearEvent(const WatchedEvent& event) {
    record.Event(CountedFrame(), event.objectName, event.componentName, event.event);
  }
  void HearSound(const AudioSource& source) {
    record.Sound(CountedFrame(), source.Clip() ? source.Clip()->name : "", source.object.name, source.volume);
  }
  void HearLog(LogLevel level, std::string_view text) {
    record.Log(CountedFrame(), level, text);
    // Errors of game code are logged where the engine catches them.
    if (level == LogLevel::Error && std::current_exception()) hasFailed = true;
  }

  static Driver* current;
  Script script;
  Record record;
  int frame = -1, started = -1;
  bool hasFailed = false;
  std::vector<RunningGesture> gestures;
  std::vector<WatchedObject> watches;
  std::deque<WatchedEvent> events;  // stay where they are, since the events point at them
};
Driver* Driver::current = nullptr;

}

constexpr int64_t firstOfJanuary2026 = 1767225600;

// The program and what was baked for it lie side by side.
static void OpenContent() {
  std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetBasePath(), SDL_free);
  if (!Resources::Open(std::string(folder ? folder.get() : "") + "baked") || Apps::All().empty())
    throw std::runtime_error("The game's rooms and pictures are missing: build them first");
}

static const AppInfo& ChooseApp(const std::string& name) {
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
  std::filesystem::create_directories(Device::DataFolder(), error);
  if (error) throw std::runtime_error("Can't write to " + Device::DataFolder() + ": " + error.message());
  return Device::DataFolder();
}

static bool OpenWindow(const std::string& title) {
  if (!Screen::OpenWindow(title)) return false;
  // The window library may have fallen back on a window that nobody sees.
  std::string_view driver = SDL_GetCurrentVideoDriver();
  if ((driver != "offscreen" && driver != "dummy") || std::getenv("SDL_VIDEODRIVER")) return true;
  LogError("No display to show the game on");
  return false;
}

static void HearWindow(WindowNotice notice) {
  switch (notice) {
    case WindowNotice::Quit:
      return App::Quit();
    case WindowNotice::Focused:
      return App::Focus(true);
    case WindowNotice::Unfocused:
      return App::Focus(false);
    case WindowNotice::Minimised:
      return App::Pause(true);
    case WindowNotice::Restored:
      return App::Pause(false);
    case WindowNotice::Resized:
      return Screen::TakeWindowSize();
  }
}

// At the game's own pace: what was missed is not caught up with.
static void PlayInWindow(std::optional<int64_t> date) {
  using std::chrono::steady_clock, std::chrono::duration;
  auto begin = steady_clock::now(), last = begin, next = begin;
  while (!App::HasQuit()) {
    for (WindowNotice notice : ReadWindowEvents()) HearWindow(notice);
    if (App::IsPaused()) {
      SDL_WaitEventTimeout(nullptr, 200);
      continue;
    }
    auto now = steady_clock::now();
    if (date) Calendar::Set(*date + std::chrono::duration_cast<std::chrono::seconds>(now - begin).count());
    RunFrame(duration<double>(now - std::exchange(last, now)).count());
    next = std::max(next + std::chrono::nanoseconds(1'000'000'000 / Clock::TargetFrameRate()), steady_clock::now());
    std::this_thread::sleep_until(next);
  }
}

int Play(const Options& options) {
  bool isDriven = !options.script.empty();
  std::optional<Driver> driver;
  if (isDriven) {
    driver.emplace(Script::Load(options.script), options.record);
    setenv("TZ", "UTC0", 1);  // the same day everywhere
  }

  OpenContent();
  const AppInfo& app = ChooseApp(options.app);
  Preferences::Open(OpenDataFolder(options.data, app));
  Random::Seed(options.seed.value_or(isDriven ? 1 : std::random_device()()));
  Screen::SetSize(options.width, options.height, options.dotsPerInch);
  if (!isDriven) {
    if (!OpenWindow(app.title)) return 1;
    SetSoundOutput(SoundOutput::OpenCard());
  }

  Scenes::Open(app);
  Scenes::Load(0);
  Scenes::ChangeIfAsked();
  if (Scenes::Index() < 0) throw std::runtime_error("The app " + app.name + " can't be opened");
  if (isDriven) return driver->Run(options.date.value_or(firstOfJanuary2026));
  PlayInWindow(options.date);
  Scenes::Close();
  return 0;
}

}
