#pragma once
#include <nlohmann/json_fwd.hpp>
#include <span>

#include "engine/objects/registry.h"

// Values as JSON: what the driver shows, and what the apps of the family write for one another.
namespace Tillory {

using Json = nlohmann::ordered_json;

// 0.1f is written as 0.1 and not with all digits of the double nearest to it; what is no number becomes null.
Json JsonNumber(float value);
Json JsonNumbers(std::span<const float> values);

// A member's value; a reference is the path of its object or asset.
Json ToJson(const TypeInfo& type, void* value);
// Reads what others may have written: a discarded value when it is damaged. What lies in it too deeply to be worked on
// is left out.
Json ParseJson(std::string_view text);
// All members of an object or a record.
Json ToJson(const ClassInfo& type, void* owner);
// Throws an error that says what is wrong.
void FromJson(const TypeInfo& type, void* value, const Json& json);

// A plain record in one line, properties left out.
std::string WriteRecord(const ClassInfo& type, void* record);
template <class Record>
std::string WriteRecord(const Record& record) {
  return WriteRecord(ClassTable<Record>::info, const_cast<Record*>(&record));
}
// Members that the text lacks keep their values, and names that the record doesn't know are skipped. False, with
// nothing changed, when the text can't be read.
bool ReadRecord(const ClassInfo& type, void* record, std::string_view text);
template <class Record>
bool ReadRecord(Record& record, std::string_view text) {
  Record fresh = record;
  if (!ReadRecord(ClassTable<Record>::info, &fresh, text)) return false;
  record = std::move(fresh);
  return true;
}

}
