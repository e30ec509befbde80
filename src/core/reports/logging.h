#pragma once
#include "engine/log.h"

namespace Tillory {

// The game's own log calls, which one switch silences. Errors may be mailed: see core/reports/error_mail.h.
//   TYCDebugLogDisplayer::OwnPrinter("Room is null");
struct TYCDebugLogDisplayer {
  static inline bool flagWriter = true;

  template <class... Parts>
  static void OwnPrinter(const Parts&... message) {
    if (flagWriter) LogInfo(message...);
  }
  template <class... Parts>
  static void OwnPrinterWarning(const Parts&... message) {
    if (flagWriter) LogWarning(message...);
  }
  template <class... Parts>
  static void OwnPrinterError(const Parts&... message) {
    if (flagWriter) LogError(message...);
  }
};

}
