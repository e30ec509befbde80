#pragma once
#include <cstdint>
#include <string>

namespace Tillory {

// What the app's frame says of the device and the build.
struct General {
  enum class Store : int32_t { AppStore, PlayStore, AmazonPaid, AmazonUnderground };

  // Drawn by lot when it is first needed; all apps of the device share it.
  static std::string GetUDID();
};

}
