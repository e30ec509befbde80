/*
 * Listens to the engine's log and mails its errors with a stack trace. One Logger is made at the
 * start and kept across scenes; its observer sits in front of the earlier one and hands each error
 * to LogReceived, which decides whether a mail goes out. The static log helpers work without an
 * instance.
 */
#include "core/reports/error_mail.h"

#include <dlfcn.h>
#include <unwind.h>

#include <unordered_set>

#include "core/start/game_manager.h"
#include "core/start/general.h"
#include "core/utilities.h"
#include "engine/content/scenes.h"
#include "engine/frame.h"
#include "engine/services/mail.h"
#include "engine/services/network.h"

namespace Tillory {

static LogObserver otherObserver = nullptr;
// Of what was mailed since the program started.
static std::unordered_set<uint32_t> errors;

[[maybe_unused]] static const bool isLoggerWanted = (AtStart(Logger::SetInstance), true);

Ref<Logger> Logger::Instance() {
  if (!_instance) SetInstance();
  return _instance;
}

void Logger::SetInstance() {
  if (_instance) return;
  SceneObject& consoleSceneObject = SceneObject::Create("RuntimeConsole");
  _instance = consoleSceneObject.AddComponent<Logger>();
  Scenes::Keep(consoleSceneObject);
}

// Where in the program it is called, as places that its symbol file names.
static std::string StackTrace() {
  std::string text;
  _Unwind_Backtrace(
      [](_Unwind_Context* context, void* out) {
        auto address = static_cast<uintptr_t>(_Unwind_GetIP(context));
        Dl_info place;
        // This return value lets the walk go on, so a frame that can't be named is merely left
        // out.
        if (!address || !dladdr(reinterpret_cast<void*>(address), &place)) return _URC_NO_REASON;
        char offset[24];
        // Counted from where the library was loaded, so it is the same in each run: address 0x7a10
        // in a library at 0x7000 gives a10.
        std::snprintf(offset, sizeof offset, "%zx", address - reinterpret_cast<uintptr_t>(place.dli_fbase));
        *static_cast<std::string*>(out) +=
            Text("  at ", place.dli_fname, "+", offset, " ", place.dli_sname ? place.dli_sname : "", "\n");
        return _URC_NO_REASON;
      },
      &text);
  return text;
}

#ifdef NDEBUG
static constexpr bool isReleased = true;
#else
static constexpr bool isReleased = false;
#endif

void Logger::DevLog(std::string_view text, bool onlyCurrentFrame) {
  if (!isReleased && !onlyCurrentFrame) LogInfo(text);
}

void Logger::EditorLogWithTrace(std::string_view text) {
  if (!isReleased) LogInfo(text, " ", StackTrace());
}

void Logger::StatusLog(const std::source_location& place) {
  // "void Tillory::Lamp::Switch(bool)"
  std::string_view name = place.function_name();
  // The example becomes "void Tillory::Lamp::Switch", then loses its return type, and is split
  // into "Tillory::Lamp" and "Switch". Without "::" all of it counts as the type and the method is
  // empty.
  name = name.substr(0, name.find('('));
  name.remove_prefix(name.rfind(' ') + 1);
  size_t type = std::min(name.rfind("::"), name.size());
  std::string_view method = name.substr(std::min(type + 2, name.size()));
  if (!isReleased) LogInfo("Status == Type:", name.substr(0, type), " Method:", method, " Line:", place.line());
}

void Logger::OnCreated() {
  if (_instance) return;  // a second one would hear itself without end
  isListening = true;
  otherObserver = ObserveLog([](LogLevel level, std::string_view text) {
    // The earlier observer still hears everything; only errors cost a stack trace.
    if (otherObserver) otherObserver(level, text);
    if (level == LogLevel::Error && _instance) _instance->LogReceived(text, StackTrace(), level);
  });
}

void Logger::OnDestroyed() {
  // Only the one that listens may put the earlier observer back. Another that goes would otherwise
  // cut it off.
  if (isListening) ObserveLog(otherObserver);
}

void Logger::LogReceived(std::string_view message, std::string_view stackTrace, LogLevel type) {
  if (message.find("Could not connect to FCM") != message.npos) return;
  if (type != LogLevel::Error || stackTrace.empty() || message.empty()) return;
  // What is turned away here isn't noted in errors, so the same message can still be mailed when
  // it comes again later.
  if (!TYGameManager::Instance() || !Mail::IsSetUp() || Network::Reach() != Reachability::LocalNetwork) return;
  // The hash leaves out the trace: the same text from another place isn't mailed again.
  uint32_t hash = TYUtilities::Hash(message);
  if (errors.contains(hash)) return;
  Mail::Send({.subject = General::GetUDID(), .text = Text(message, "\n", stackTrace)});
  errors.insert(hash);
}

}
