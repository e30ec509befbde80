#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Tillory {

// The few things that the game remembers outside its saves: best scores, won gifts, the chosen language.
// A key may be any text, and holds a number or a text.
struct Preferences {
  // Reads what the folder holds; without a folder nothing is kept beyond the run.
  static void Open(std::string folder);

  static bool Has(std::string_view key);
  // The default is also the answer when the key holds the other kind.
  static int32_t GetInt(std::string_view key, int32_t missing = 0);
  static std::string GetText(std::string_view key, std::string_view missing = "");
  static void SetInt(std::string_view key, int32_t value);
  static void SetText(std::string_view key, std::string_view value);
  static void Delete(std::string_view key);

  // Writes to disk now. The old file stays whole until the new one is.
  static bool Save();
};

}
