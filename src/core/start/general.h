#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Tillory {

// What the app's frame says of the device and the build. What a store reads in the family's tables is in
// services/backend/store_columns.h.
struct General {
  enum class Store : int32_t { AppStore, PlayStore, AmazonPaid, AmazonUnderground };

  static constexpr std::string_view homePackage = "brightlane.home";
  static inline Store SelectedStore = Store::AppStore;  // the build's, once the backend client exists

  // Drawn by lot when it is first needed; all apps of the device share it.
  static std::string GetUDID();
  static bool IsAmazon() { return SelectedStore == Store::AmazonPaid || SelectedStore == Store::AmazonUnderground; }
  static bool IsLowEndDevice();
  static float GetScreenSizeInInches();
  static bool IsTablet() { return GetScreenSizeInInches() >= 6; }
  static std::string FixUrlScheme(std::string scheme);  // "bright.lane" becomes "brightlane://"
  static std::string GameVersion();
};

}
