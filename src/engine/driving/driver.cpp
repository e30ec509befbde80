/*
 * Plays a script against the game in fixed steps, without waiting for a clock, and records what
 * happens. Each pass of Driver::Run sets the date, moves the frame count on, looks for new objects
 * to watch, continues gestures, carries out the commands that are due and then runs one frame.
 * Events, sounds and log lines come back through observers and go into the record under the same
 * frame count. A command that fails is logged with its line, and the run goes on but ends with a
 * failing exit code.
 */
#include "engine/driving/driver.h"

#include <deque>
#include <fstream>
#include <optional>
#include <stdexcept>

#include "engine/content/scenes.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/driving/record.h"
#include "engine/driving/script.h"
#include "engine/frame.h"
#include "engine/input/touches.h"
#include "engine/objects/boundary.h"
#include "engine/objects/scene.h"
#include "engine/options.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/recording.h"
#include "engine/time/calendar.h"

namespace Tillory {

// What a game may supply. Without the first two, the main scene and the start count as reached at
// once; without room the record gets an empty name, and without findManager that search is
// skipped. Commands that need one of the others fail.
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
  // The highest instance id among the parts watched so far; 0 as long as none was found, which Run
  // reports at the end.
  int32_t newestPart = 0;
};

// Plays a script.
class Driver {
 public:
  Driver(Script script, const Options& options) : script(std::move(script)), record(options.record) {
    // The observers below capture nothing and find the driver through this, so it is set first,
    // and there can be only one driver at a time.
    current = this;
    if (!options.hear.empty()) recording.emplace(options.hear);
    ObserveLog([](LogLevel level, std::string_view text) { current->HearLog(level, text); });
    ObserveSound([](const AudioSource& source) { current->HearSound(source); });
    EventBase::observer = [](const EventBase::Watch& watch) {
      current->HearEvent(static_cast<const WatchedEvent&>(watch));
    };
  }
  ~Driver() {
    // Taken off before the members go, since a late log line would otherwise reach a record that
    // no longer exists.
    ObserveLog(nullptr);
    ObserveSound(nullptr);
    EventBase::observer = nullptr;
  }

  // From the given date on. The result is the program's exit code.
  int Run(int64_t date) {
    constexpr double step = 1.0 / 30;
    // Ten minutes in steps: 30 a second times 600 seconds is 18000.
    constexpr int64_t longestStart = 30 * 600;
    for (int64_t steps = 0; !App::HasQuit() && !(script.IsOver() && gestures.empty()); steps++) {
      // The date follows the steps, not the real clock: step 45 is one second after the start. It
      // moves on in a pause as well.
      Calendar::Set(date + steps / 30);
      // Stays at -1 until the main scene is there. From then on it counts every pass, even if the
      // game leaves that scene.
      if (frame >= 0 || !DrivenGame::isInMainScene || DrivenGame::isInMainScene()) frame++;
      if (started < 0 && frame >= 0 && (!DrivenGame::hasStarted || DrivenGame::hasStarted())) started = frame;
      if (started < 0 && steps > longestStart) {
        LogError("The game has not started in ten minutes");
        hasFailed = true;
        break;
      }
      // Comes before the commands and the frame, so that events of new objects are heard from
      // their first frame here.
      UpdateWatches();
      // Running gestures go before new commands, so one begun in this pass takes its first step in
      // the next.
      std::erase_if(gestures, [&](auto& gesture) { return !GoOn(gesture); });
      while (const ScriptCommand* command = frame < 0 ? nullptr : script.Next(frame, started)) Do(*command);
      // A paused game runs no frame and records no sound, but the count goes on; otherwise a later
      // resume command would never come due.
      if (App::HasQuit() || App::IsPaused()) continue;
      RunFrame(step);
      // The flag turns true once the count the script goes by has begun: from the start of the
      // game or from frame 0.
      if (recording) recording->Hear(step, (script.CountsFromStarted() ? started : frame) >= 0);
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
    // Whatever a command throws ends that command alone and becomes a failure with its line.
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
          // Focus goes before the pause and comes back after it, so the two commands mirror each
          // other.
          App::Focus(false);
          return App::Pause(true);
        case Kind::Resume:
          App::Pause(false);
          return App::Focus(true);
        case Kind::Quit:
          return App::Quit();
        case Kind::Watch:
          watches.push_back({command.line, command.object});
          // Looks at once, so events set off by the next command in the same frame are heard. An
          // object that isn't there yet is looked for again in each pass.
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
    // Checked before the call, so that a missing function becomes a failed script line instead of
    // a crash.
    if (!function) throw std::runtime_error("this game can't do that");
    return function;
  }

  bool GoOn(const RunningGesture& gesture) {
    try {
      return gesture.step();
    } catch (const std::exception& error) {
      Fail(gesture.line, error.what());
      // False takes the gesture out of the list, so one that throws isn't tried again.
      return false;
    }
  }

  void Fail(int line, std::string_view what) {
    // Set here because HearLog counts an error as a failure only while an exception is being
    // handled, which isn't so for a watch that found nothing.
    hasFailed = true;
    LogError("Line ", line, " of the script: ", what);
  }

  // An object by its name or path; a manager, or whatever is the only one of its kind, by its class.
  static Object* Find(std::string_view name) {
    // Names win over managers, and managers over components. For a component class the result is
    // the object that holds the first match, and derived classes match too.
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
    // A manager is its own single part. Callers rule out null beforehand.
    if (!target || target->Class().kind != ClassInfo::SceneObjectClass) return {target};
    std::vector<Object*> parts;
    for (auto& component : static_cast<SceneObject*>(target)->Components()) parts.push_back(component.get());
    return parts;
  }
  static std::vector<Object*> PartsOf(const std::string& name) {
    Object* target = Find(name);
    if (!target) throw std::runtime_error(TellMissing(name));
    return PartsOf(target);
  }

  static std::string NameOf(const Object& target) {
    return target.Class().kind == ClassInfo::SceneObjectClass ? static_cast<const SceneObject&>(target).name
                                                              : std::string(target.Class().ShortName());
  }

  // Loaded rooms hold new objects in place of the old ones, and objects get new components.
  void UpdateWatches() {
    for (auto& watch : watches) {
      // The reference is empty at first and once its object is gone; then the name is looked up
      // again.
      if (!watch.target) watch.target = Find(watch.name);
      if (!watch.target) continue;
      // Kept apart from watch.newestPart until all parts are seen, as they needn't come in order
      // of id. With 10 known and parts 14 and 12, raising it at once would skip 12.
      int32_t newest = watch.newestPart;
      for (Object* part : PartsOf(watch.target.Get())) {
        // Relies on later objects having higher ids, so a part is hooked up once and components
        // added later are still noticed.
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
      // Only the first part with such a method is called.
      if (part->Class().FindMethod(command.member)) return CallWithText(*part, command.member, command.value);
    }
    throw std::runtime_error(command.object + " has no method " + command.member);
  }

  static void SetMember(const ScriptCommand& command) {
    // "BoxCollider:2" is the second one.
    size_t colon = command.component.find(':');
    // Without a number it is 1. For 2, the first match lowers it to 1 and is passed over, the
    // second reaches 0 and is set. A number that can't be read gives 0, which never gets back to 0
    // by counting down, so the command fails.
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

  // The frame number that goes into the record. With a start at 90, frame 120 is recorded as 30 if
  // the script counts from there, else as 120; before the main scene it is 0.
  int CountedFrame() const { return started >= 0 && script.CountsFromStarted() ? frame - started : std::max(frame, 0); }

  void RecordState(const std::string& name) {
    if (name == "*") {
      // A star records the whole scene, each parent before its children.
      for (Transform* root : Scene::Current().Roots()) RecordStateBelow(*root);
      return;
    }
    Object* target = Find(name);
    if (!target) throw std::runtime_error(TellMissing(name));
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
  std::optional<SoundRecording> recording;
  int frame = -1, started = -1;
  bool hasFailed = false;
  std::vector<RunningGesture> gestures;
  std::vector<WatchedObject> watches;
  std::deque<WatchedEvent> events;  // stay where they are, since the events point at them
};
Driver* Driver::current = nullptr;

}

int PlayScript(const Options& options, const std::function<void()>& openApp) {
  constexpr int64_t firstOfJanuary2026 = 1767225600;
  // Built before the app opens, so that its observers already hear what is logged and played while
  // opening.
  Driver driver(Script::Load(options.script), options);
  // Replaces a zone that is set already, and comes before the app opens, so the game's local time
  // is UTC from the beginning.
  setenv("TZ", "UTC0", 1);  // the same day everywhere
  openApp();
  return driver.Run(options.date.value_or(firstOfJanuary2026));
}

}
