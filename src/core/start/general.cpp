/*
 * Answers questions about the device and the build: a lasting identifier, a memory class, the
 * screen's diagonal, the version. Nothing is cached here, so each call reads the file or asks the
 * engine anew.
 */
#include "core/start/general.h"

#include <cstdio>
#include <random>

#include "core/start/game_information.h"
#include "engine/drawing/screen.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/services/device.h"

namespace Tillory {

std::string General::GetUDID() {
  std::string path = Device::Storage() + "/identifier";
  std::string identifier = Files::Read(path).value_or("");
  if (identifier.empty()) {
    std::random_device random;
    // Four draws of eight hex digits make 32 characters; the buffer's ninth byte holds the closing
    // zero.
    for (int i = 0; i < 4; ++i) {
      char digits[9];
      std::snprintf(digits, sizeof digits, "%08x", random());
      identifier += digits;
    }
    Files::Replace(path, identifier);
  }
  LogInfo("#### PARSE DEVICE ID: ", identifier);
  return identifier;
}

bool General::IsLowEndDevice() {
  if (Device::MemorySize() > 549) return false;
  LogInfo("##### This is a low end device!!!");
  return true;
}

float General::GetScreenSizeInInches() {
  float diagonal = std::hypot(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
  // 1080 by 1920 dots at 400 an inch give about 5.5, no tablet. An unknown density gives infinity,
  // so IsTablet says yes.
  return Screen::DotsPerInch() > 0 ? diagonal / Screen::DotsPerInch() : INFINITY;
}

std::string General::FixUrlScheme(std::string scheme) {
  std::erase(scheme, '.');
  return scheme.ends_with("://") ? scheme : scheme + "://";
}

std::string General::GameVersion() {
  auto build = RuntimeGameInformations::Instance();
  return build ? build->version : "";
}

}
