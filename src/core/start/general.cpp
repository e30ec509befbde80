#include "core/start/general.h"

#include <cstdio>
#include <random>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/services/device.h"

namespace Tillory {

std::string General::GetUDID() {
  std::string path = Device::Storage() + "/identifier";
  std::string identifier = Files::Read(path).value_or("");
  if (identifier.empty()) {
    std::random_device random;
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

}
