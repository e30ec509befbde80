#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Tillory {

enum class Language : int32_t {
  English = 10,
  German = 15,
  Japanese = 22,
  Korean = 23,
  Russian = 30,
  Spanish = 34,
  ChineseSimplified = 40,
  ChineseTraditional = 41,
  Unknown = 42
};

struct TranslationEntry {
  std::string key, data;
};

// The texts of one language: content/languages/NAME.json.
struct LanguageObject {
  std::string languageName = "English";
  std::vector<TranslationEntry> entrys;

  Language GetLanguage() const;
  // The first text of that key, or nullptr.
  const std::string* GetData(std::string_view key) const;
};

// The texts in the language that the player chose, or else the device's; what that lacks is English.
class TranslationManager {
 public:
  static bool GetDataFromKey(std::string_view key, std::string& result);
  // Unknown when the game doesn't speak it.
  static Language CurrentLanguage();

  // Runs by itself when the program starts.
  static void Initializer();

 private:
  static inline std::shared_ptr<const LanguageObject> fallbackLanguage, currentLanguage;
};

// One name in all languages, for what comes from elsewhere than the tables.
struct Translation {
  std::string English, German, Spanish, Japanese, Korean, Russian, ChineseSimplified, ChineseTraditional;

  Translation() = default;
  // From the row of a table of the game's server.
  template <class Row>
  requires requires(const Row& row) { row.chinese_simplified; }
  explicit Translation(const Row& row)
      : English(row.english),
        German(row.german),
        Spanish(row.spanish),
        Japanese(row.japanese),
        Korean(row.korean),
        Russian(row.russian),
        ChineseSimplified(row.chinese_simplified),
        ChineseTraditional(row.chinese_traditional) {}
};

struct TranslationUtils {
  static const std::string& Translate(const Translation& translation);
};

}
