#pragma once
#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Tillory {

// Values by their keys, in the order in which they came. It is stored as these two lists.
template <class Key, class Item>
class SerializableDictionary {
 public:
  std::vector<Key> m_keys;
  std::vector<Item> m_values;

  void Set(const Key& key, const Item& value) {
    size_t place = PlaceOf(key);
    if (place == m_keys.size()) m_keys.push_back(key), m_values.emplace_back();
    m_values[place] = value;
  }
  Item Get(const Key& key, const Item& fallback) const {
    size_t place = PlaceOf(key);
    return place < m_keys.size() ? m_values[place] : fallback;
  }
  void CopyFrom(const SerializableDictionary& other) { *this = other; }

 private:
  size_t PlaceOf(const Key& key) const { return std::find(m_keys.begin(), m_keys.end(), key) - m_keys.begin(); }
};

}

namespace Tillory::Vessant {

using SerializableStringIntDictionary = SerializableDictionary<std::string, int32_t>;
using SerializableStringFloatictionary = SerializableDictionary<std::string, float>;
using SerializableStringStringDictionary = SerializableDictionary<std::string, std::string>;
using SerializableStringBoolDictionary = SerializableDictionary<std::string, bool>;

// Numbers, texts and yes or no by their keys, as the family's apps cache them. None of its lists is ever empty.
struct Save {
  SerializableStringIntDictionary intDictionary{{"intKey"}, {0}};
  SerializableStringFloatictionary floatDictionary{{"floatKey"}, {0}};
  SerializableStringStringDictionary stringDictionary{{"stringKey"}, {"empty"}};
  SerializableStringBoolDictionary boolDictionary{{"boolKey"}, {false}};
};

struct Utils {
  static void Set(Save& save, const std::string& key, int32_t value) { save.intDictionary.Set(key, value); }
  static void Set(Save& save, const std::string& key, float value) { save.floatDictionary.Set(key, value); }
  static void Set(Save& save, const std::string& key, bool value) { save.boolDictionary.Set(key, value); }
  static void Set(Save& save, const std::string& key, const std::string& value);
  static void Set(Save& save, const std::string& key, const char* value);  // none is ignored

  static int32_t GetInt(const Save& save, const std::string& key, int32_t fallback);
  static float GetFloat(const Save& save, const std::string& key, float fallback);
  static bool GetBool(const Save& save, const std::string& key, bool fallback);
  static std::string GetString(const Save& save, const std::string& key, const std::string& fallback);

  static bool Serialize_New(const std::string& filePath, const Save& save);  // in the family's folder
  static std::optional<Save> Deserialize_New(std::string_view json);         // none when it is damaged

  static std::string ConvertIntListToString(const std::vector<int32_t>& list);  // "1|2|3|"
  static std::vector<int32_t> ConvertStringToIntList(std::string_view text);    // what is no number is left out
};

}
