#pragma once
#include <source_location>

#include "engine/engine.h"

namespace Tillory {

// Mails each error that reaches the engine's log to those who can mend it, once, while the device is on a local
// network. It is there from the first scene on and outlives all of them.
class Logger : public Behaviour {
 public:
  static Ref<Logger> Instance();
  static void SetInstance();

  void LogReceived(std::string_view message, std::string_view stackTrace, LogLevel type);

  // For whoever looks for a fault. Released builds say none of it.
  static void DevLog(std::string_view text, bool onlyCurrentFrame = false);
  static void EditorLog(std::string_view text, bool onlyCurrentFrame = false) { DevLog(text, onlyCurrentFrame); }
  static void EditorLogWithTrace(std::string_view text);
  static void StatusLog(const std::source_location& place = std::source_location::current());

 private:
  void OnCreated();
  void OnDestroyed();

  static inline Ref<Logger> _instance;
  bool isListening = false;
};

}
