#pragma once
#include "core/texts/translation.h"
#include "services/backend/records.h"

namespace Tillory::Custom {

// What the map knows of one app of the family. It comes from the family's tables, from the cache of their last answer,
// or from the texts in "MapGameItems".
struct MapGameItem {
  std::string localURL;     // ends with the app's number; there is no such file
  std::string downloadUrl;  // of its picture; only from the tables
  std::string GameName;
  Optional<Tillory::Translation> Translation;
  bool IsPublished = false;
  [[not_saved]] Optional<Vessant::games_id> GamesId;  // where the stores have it; only from the tables

  void Save(int32_t uniqueId);  // into the cache
  // None when it is missing or damaged.
  static std::optional<MapGameItem> Load(int32_t uniqueId);
  static std::optional<MapGameItem> Load(std::string_view shipped);  // and puts it into the cache
  static std::optional<MapGameItem> FromJson(std::string_view text);
  std::string ToJson() const;

  void OpenStoreLink() const;
};

}
