/*
 * Keeps what the map knows of an app as a small JSON file, one for each app number. Save and both
 * forms of Load share ToJson and FromJson, so what one writes the other must understand. A shipped
 * text is parsed first, and then written to the cache under the number found at the end of its
 * local URL.
 */
#include "map/map_game_item.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "core/reports/logging.h"
#include "engine/files.h"
#include "services/backend/cache.h"
#include "services/backend/parse_manager.h"
#include "services/backend/store_columns.h"
#include "services/frame/leaving.h"

namespace Tillory::Custom {

// Reading and writing both walk this table, so a language added here is handled in both. The names
// are keys in files already saved.
static constexpr std::pair<const char*, std::string Translation::*> mapItemLanguages[] = {
    {"english", &Translation::English},
    {"german", &Translation::German},
    {"spanish", &Translation::Spanish},
    {"japanese", &Translation::Japanese},
    {"korean", &Translation::Korean},
    {"russian", &Translation::Russian},
    {"chinese_simplified", &Translation::ChineseSimplified},
    {"chinese_traditional", &Translation::ChineseTraditional}};

static std::string MapItemFile(std::string_view prefix, int32_t uniqueId) {
  return Text(Vessant::ParseManager::GetLocalMapTranslationPath(), prefix, uniqueId, ".mgi");
}

void MapGameItem::Save(int32_t uniqueId) {
  // Set before ToJson runs, so that the written text holds the new URL. The number in it is what
  // the other Load looks for.
  localURL = "file://" + MapItemFile("brlg_", uniqueId);
  std::string path = MapItemFile("data_", uniqueId);
  if (!Vessant::BackendCache::Write(path, ToJson()))
    TYCDebugLogDisplayer::OwnPrinter("Save error: ", path, " can't be written");
}

std::optional<MapGameItem> MapGameItem::Load(int32_t uniqueId) {
  return FromJson(Files::Read(MapItemFile("data_", uniqueId), 64 << 10).value_or(""));
}

std::optional<MapGameItem> MapGameItem::Load(std::string_view shipped) {
  auto item = FromJson(shipped);
  if (!item) return item;
  // Without an underscore rfind gives npos, and npos + 1 is 0, so the whole text is tried.
  // "brlg_12.mgi" leaves "12.mgi", and then "12".
  std::string digits = item->localURL.substr(item->localURL.rfind('_') + 1);
  if (digits.ends_with(".mgi")) digits.resize(digits.size() - 4);
  int32_t number;
  auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  // The whole rest must be a number that fits: "12a", an empty text or an overflow fails. The item
  // is returned even so, just not cached.
  if (error == std::errc() && end == digits.data() + digits.size()) item->Save(number);
  return item;
}

std::optional<MapGameItem> MapGameItem::FromJson(std::string_view text) {
  Json json = ParseJson(text);
  if (!json.is_object()) return {};
  auto read = [](const Json& from, const char* name, auto& member) {
    // A missing or null key leaves the member's default. A value of the wrong type throws, and the
    // whole item is given up.
    if (auto found = from.find(name); found != from.end() && !found->is_null()) found->get_to(member);
  };
  MapGameItem item;
  try {
    read(json, "local_url", item.localURL);
    read(json, "game_name", item.GameName);
    read(json, "is_published", item.IsPublished);
    // On a changeable object [] adds a missing key as null, so a missing and a null translation
    // both leave the member unset.
    if (const Json& names = json["translation"]; names.is_object()) {
      auto& translation = item.Translation.emplace();
      for (auto [name, member] : mapItemLanguages) read(names, name, translation.*member);
    }
  } catch (const Json::exception&) {
    return {};
  }
  return item;
}

std::string MapGameItem::ToJson() const {
  auto textOrNull = [](const std::string& text) { return text.empty() ? Json() : Json(text); };
  // Stays null without a translation; the first key written makes it an object.
  Json names;
  if (Translation) {
    for (auto [name, member] : mapItemLanguages) names[name] = (*Translation).*member;
  }
  Json json = {{"local_url", textOrNull(localURL)},
               {"game_name", textOrNull(GameName)},
               {"translation", names},
               {"is_published", IsPublished}};
  return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

void MapGameItem::OpenStoreLink() const {
  // The id isn't written to the cache, so an item read from there asks with a default one.
  Vessant::games_id app = GamesId.value_or(Vessant::games_id{});
  Vessant::OpenStoreLink(Vessant::General::GetStoreUrl(app), Vessant::General::GetAppID(app), "GPS_");
}

}
