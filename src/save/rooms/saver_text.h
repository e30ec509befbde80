#pragma once
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

#include "engine/json.h"

// The texts of what is saved apart from the rooms: plain ASCII, and vectors with named parts.
namespace Tillory::Custom {

inline std::string AsciiText(const Json& json) { return json.dump(-1, ' ', true, Json::error_handler_t::replace); }

// {"x":1,"y":2} for "xy".
inline Json NamedParts(std::string_view names, const float* parts) {
  Json json = Json::object();
  for (char name : names) {
    float part = *parts++;
    json[std::string(1, name)] = JsonNumber(std::isfinite(part) ? part : 0);
  }
  return json;
}
inline void ReadNamedParts(const Json& json, std::string_view names, float* parts) {
  for (char name : names) *parts++ = json.at(std::string(1, name)).get<float>();
}

}
