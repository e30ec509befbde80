#include "engine/log.h"

#include <cstdio>

#include "engine/objects/boundary.h"
#include "engine/objects/scene_object.h"

namespace Tillory {

// Observers belong to the game, which isn't ready for a call from another thread: what is logged there they don't hear.
static thread_local LogObserver logObserver = nullptr;

LogObserver ObserveLog(LogObserver observer) { return std::exchange(logObserver, observer); }

// What is merely told is for observers, a script's record among them: it would bury all else.
void WriteLog(LogLevel level, std::string_view text) {
  if (level != LogLevel::Info) {
    const char* mark = level == LogLevel::Error ? "error: " : "warning: ";
    std::fprintf(stderr, "%s%.*s\n", mark, static_cast<int>(text.size()), text.data());
  }
  if (logObserver) logObserver(level, text);
}

void LogText::Append(std::string& out, double value) {
  char digits[32];
  out.append(digits, static_cast<size_t>(std::snprintf(digits, sizeof digits, "%g", value)));
}

void LogText::Append(std::string& out, const Object& object) {
  switch (object.Class().kind) {
    case ClassInfo::SceneObjectClass: out += static_cast<const SceneObject&>(object).Path(); break;
    case ClassInfo::ComponentClass:
      out += static_cast<const Component&>(object).object.Path();
      out += '/';
      [[fallthrough]];
    default: out += object.Class().ShortName();
  }
}

void ReportError(const Object* who, const char* what) {
  if (who) {
    LogError(*who, ": ", what);
  } else {
    LogError(what);
  }
}

}
