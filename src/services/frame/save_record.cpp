/*
 * Keeps an app's values in four dictionaries by kind, and turns them into JSON text and back.
 * Writing and reading go through one visitor, so both use the same names. Each dictionary is
 * stored as two lists, where a key and its value share a place.
 */
#include "services/frame/save_record.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "engine/json.h"
#include "services/backend/cache.h"

namespace Tillory::Vessant {

void Utils::Set(Save& save, const std::string& key, const std::string& value) { save.stringDictionary.Set(key, value); }
// Without this overload a literal would go to the bool one, since a pointer converts to bool
// before it converts to a std::string.
void Utils::Set(Save& save, const std::string& key, const char* value) {
  if (value) save.stringDictionary.Set(key, value);
}

int32_t Utils::GetInt(const Save& save, const std::string& key, int32_t fallback) {
  return save.intDictionary.Get(key, fallback);
}
float Utils::GetFloat(const Save& save, const std::string& key, float fallback) {
  return save.floatDictionary.Get(key, fallback);
}
bool Utils::GetBool(const Save& save, const std::string& key, bool fallback) {
  return save.boolDictionary.Get(key, fallback);
}
std::string Utils::GetString(const Save& save, const std::string& key, const std::string& fallback) {
  return save.stringDictionary.Get(key, fallback);
}

template <class Record, class Visit>
static void VisitDictionaries(Record& save, Visit visit) {
  visit("intDictionary", save.intDictionary);
  visit("floatDictionary", save.floatDictionary);
  visit("stringDictionary", save.stringDictionary);
  visit("boolDictionary", save.boolDictionary);
}

bool Utils::Serialize_New(const std::string& filePath, const Save& save) {
  Json json;
  VisitDictionaries(save, [&](const char* name, const auto& dictionary) {
    json[name] = {{"m_keys", dictionary.m_keys}, {"m_values", dictionary.m_values}};
  });
  // Bytes that are not valid UTF-8 are replaced, where dump would otherwise throw.
  return BackendCache::Write(filePath, json.dump(-1, ' ', false, Json::error_handler_t::replace));
}

std::optional<Save> Utils::Deserialize_New(std::string_view text) {
  Json json = ParseJson(text);
  if (!json.is_object()) return {};
  Save save;
  try {
    VisitDictionaries(save, [&]<class Item>(const char* name, SerializableDictionary<std::string, Item>& dictionary) {
      Json lists = json.value(name, Json::object());
      Json keys = lists.value("m_keys", Json()), values = lists.value("m_values", Json());
      // A dictionary that is missing or whose lists differ in length keeps its defaults, and the
      // others are still read. An item that doesn't convert, though, throws and gives up the whole
      // record.
      if (!keys.is_array() || !values.is_array() || keys.size() != values.size()) return;
      dictionary = {};
      // Through Set a repeated key takes the last value: keys a, b, a with 1, 2, 3 give a = 3, b =
      // 2.
      for (size_t i = 0; i < keys.size(); ++i) dictionary.Set(keys[i].get<std::string>(), values[i].get<Item>());
    });
  } catch (const Json::exception&) {
    return {};
  }
  return save;
}

std::string Utils::ConvertIntListToString(const std::vector<int32_t>& list) {
  std::string text;
  for (int32_t number : list) text += std::to_string(number) + "|";
  return text;
}

std::vector<int32_t> Utils::ConvertStringToIntList(std::string_view text) {
  std::vector<int32_t> list;
  // A number has to fill its piece up to the bar and fit 32 bits: "1|x|3|4" gives 1 and 3, as no
  // bar follows the 4.
  for (size_t bar; (bar = text.find('|')) != text.npos; text.remove_prefix(bar + 1)) {
    int32_t number;
    auto [end, error] = std::from_chars(text.data(), text.data() + bar, number);
    if (error == std::errc() && end == text.data() + bar) list.push_back(number);
  }
  return list;
}

}
