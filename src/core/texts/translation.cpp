/*
 * Loads the language tables at the start, picks the current one and answers look-ups by key. The
 * initializer merges the files by language and keeps two tables, the current one and English,
 * which all later look-ups share. A key is sought in the current table first and then in the
 * English one. Names that come as a Translation skip the tables and are chosen by the current
 * language alone.
 */
#include "core/texts/translation.h"

#include <map>
#include <nlohmann/json.hpp>

#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/content/text_asset.h"
#include "engine/drawing/font_face.h"
#include "engine/drawing/screen.h"
#include "engine/frame.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"

namespace Tillory {

namespace {
// A row ties a language to its name in files and preferences, its code for text drawing and its
// member in Translation. A language without a row can't be loaded, as its name is read as Unknown.
struct KnownLanguage {
  Language language;
  std::string_view name;
  const char* code;
  std::string Translation::*text;
};
}

static constexpr KnownLanguage knownLanguages[] = {
    {Language::English, "English", "en", &Translation::English},
    {Language::German, "German", "de", &Translation::German},
    {Language::Spanish, "Spanish", "es", &Translation::Spanish},
    {Language::Japanese, "Japanese", "ja", &Translation::Japanese},
    {Language::Korean, "Korean", "ko", &Translation::Korean},
    {Language::Russian, "Russian", "ru", &Translation::Russian},
    {Language::ChineseSimplified, "ChineseSimplified", "zh-Hans", &Translation::ChineseSimplified},
    {Language::ChineseTraditional, "ChineseTraditional", "zh-Hant", &Translation::ChineseTraditional}};

static Language LanguageOf(std::string_view name) {
  auto found = std::ranges::find(knownLanguages, name, &KnownLanguage::name);
  return found == std::end(knownLanguages) ? Language::Unknown : found->language;
}

static const KnownLanguage& KnowledgeOf(Language language) {
  auto found = std::ranges::find(knownLanguages, language, &KnownLanguage::language);
  // Unknown has no row, so it gets the first one, which must therefore stay English.
  return found == std::end(knownLanguages) ? knownLanguages[0] : *found;
}

Language LanguageObject::GetLanguage() const { return LanguageOf(languageName); }

const std::string* LanguageObject::GetData(std::string_view key) const {
  auto found = std::ranges::find(entrys, key, &TranslationEntry::key);
  return found == entrys.end() ? nullptr : &found->data;
}

static std::shared_ptr<LanguageObject> ReadLanguage(const TextAsset& file) {
  try {
    auto json = nlohmann::json::parse(file.text);
    auto table = std::make_shared<LanguageObject>();
    table->languageName = json.value("languageName", table->languageName);
    // A missing key or data throws, so one bad entry rejects the whole file and not just itself.
    for (auto& entry : json.at("entrys")) table->entrys.push_back({entry.at("key"), entry.at("data")});
    return table;
  } catch (const nlohmann::json::exception& error) {
    LogError("The language ", file.name, " can't be read: ", error.what());
    return nullptr;
  }
}

void TranslationManager::Initializer() {
  Language wanted = LanguageOf(Preferences::GetText("language", "Unknown"));
  if (wanted == Language::Unknown) {
    std::string device = Device::Setting("language");
    // A device language without a row gives Unknown here, not English. Then there is no current
    // table, and the texts come from the fallback.
    wanted = device.empty() ? Language::English : LanguageOf(device);
  }
  // The app's own texts come before those that all apps share.
  std::map<Language, std::shared_ptr<LanguageObject>> tables;
  for (auto& file : Resources::LoadAll<TextAsset>("languages")) {
    auto table = ReadLanguage(*file);
    Resources::Release(file);
    if (!table || table->GetLanguage() == Language::Unknown) continue;
    auto [known, isNew] = tables.emplace(table->GetLanguage(), table);
    // Later files are appended, and GetData takes the first match: if two files hold the same key,
    // the text loaded first wins.
    if (!isNew) std::ranges::move(table->entrys, std::back_inserter(known->second->entrys));
  }
  fallbackLanguage = tables[Language::English];
  // The index operator adds a null pointer for a language without a table, so both tables may be
  // null and readers must check them.
  currentLanguage = tables[wanted];
  SetTextLanguage(KnowledgeOf(CurrentLanguage()).code);
  // The window is called as the app is on the town's map.
  std::string title;
  if (Scenes::App() && GetDataFromKey("map_" + Scenes::App()->name, title)) Screen::SetTitle(title);
}
[[maybe_unused]] static const bool isTranslationWanted = (AtStart(TranslationManager::Initializer), true);

Language TranslationManager::CurrentLanguage() {
  return currentLanguage ? currentLanguage->GetLanguage() : Language::Unknown;
}

bool TranslationManager::GetDataFromKey(std::string_view key, std::string& result) {
  for (auto* table : {currentLanguage.get(), fallbackLanguage.get()}) {
    if (const std::string* text = table ? table->GetData(key) : nullptr) {
      // Written only on a hit, so callers can pass a text that is already shown and keep it when
      // the key is lacking.
      result = *text;
      return true;
    }
  }
  return false;
}

const std::string& TranslationUtils::Translate(const Translation& translation) {
  return translation.*KnowledgeOf(TranslationManager::CurrentLanguage()).text;
}

}
