#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace Tillory {

class Object;
struct Options;
struct ScriptCommand;

// What the driver can't know of a game by itself. The game fills in what it has when the program starts.
struct DrivenGame {
  static bool (*isInMainScene)();  // frames count from then on
  static bool (*hasStarted)();     // and its first load is over
  static std::string (*room)();    // the one that the camera shows
  static Object* (*findManager)(std::string_view className);

  // These throw an error that says why they can't.
  using Gesture = std::function<bool()>;  // goes on before each later frame, until it answers false
  static Gesture (*beginGesture)(const ScriptCommand& command);  // a tap, a carry or a hold
  static void (*go)(std::string_view name);
  static std::string (*panorama)();  // a PNG file
};

// Plays the script of the options in the app that is opened for it, and hears all from before that. The result is the
// program's exit code.
int PlayScript(const Options& options, const std::function<void()>& openApp);

}
