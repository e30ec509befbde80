#include "engine/services/preferences.h"

#include <cerrno>
#include <charconv>
#include <cstring>
#include <filesystem>
#include <map>
#include <optional>
#include <sstream>
#include <variant>

#include "engine/files.h"
#include "engine/log.h"

namespace Tillory {

namespace {
using Preference = std::variant<int32_t, std::string>;
std::map<std::string, Preference, std::less<>> preferences;
std::string preferencesFolder;
bool preferencesChanged = false;
bool preferencesUnknown = false;  // the file is there, and can't be read just now: it must not be replaced
}

// One line each: kind, key and value with tabs between them. Text must not break its line or column.
static void AppendEscaped(std::string& out, std::string_view text) {
  for (char c : text) {
    if (c == '\\' || c == '\t' || c == '\n') out += '\\';
    out += c == '\t' ? 't' : c == '\n' ? 'n' : c;
  }
}

static std::optional<std::string> Unescape(std::string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    if (c == '\\') {
      char letter = ++i < text.size() ? text[i] : 0;
      if (letter != '\\' && letter != 't' && letter != 'n') return {};
      c = letter == 't' ? '\t' : letter == 'n' ? '\n' : letter;
    }
    out += c;
  }
  return out;
}

static bool ReadPreference(std::string_view line) {
  size_t first = line.find('\t'), second = line.find('\t', first + 1);
  if (second == line.npos) return false;
  auto kind = line.substr(0, first), rest = line.substr(second + 1);
  auto key = Unescape(line.substr(first + 1, second - first - 1));
  if (!key) return false;
  if (kind == "number") {
    int32_t number;
    auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
    if (error != std::errc() || end != rest.data() + rest.size()) return false;
    preferences[*key] = number;
    return true;
  }
  auto text = Unescape(rest);
  if (kind != "text" || !text) return false;
  preferences[*key] = *text;
  return true;
}

void Preferences::Open(std::string folder) {
  preferences.clear();
  preferencesChanged = false;
  preferencesFolder = std::move(folder);
  if (preferencesFolder.empty()) return;
  std::error_code ignored;  // shows again when the file is written
  std::filesystem::create_directories(preferencesFolder, ignored);
  auto text = Files::ReadOwn(preferencesFolder + "/preferences", Files::largestList);
  preferencesUnknown = !text && errno != ENOENT;
  if (preferencesUnknown) LogError("Can't read the preferences: ", std::strerror(errno));
  std::istringstream file(text.value_or(""));
  std::string line;
  int damaged = 0;
  // A last line without its end was cut off.
  while (std::getline(file, line)) damaged += file.eof() || !ReadPreference(line);
  if (damaged) LogWarning("Left out ", damaged, " damaged lines of the preferences");
}

bool Preferences::Has(std::string_view key) { return preferences.contains(key); }

template <class T>
static const T* FindPreference(std::string_view key) {
  auto found = preferences.find(key);
  return found == preferences.end() ? nullptr : std::get_if<T>(&found->second);
}

int32_t Preferences::GetInt(std::string_view key, int32_t missing) {
  const int32_t* number = FindPreference<int32_t>(key);
  return number ? *number : missing;
}

std::string Preferences::GetText(std::string_view key, std::string_view missing) {
  const std::string* text = FindPreference<std::string>(key);
  return text ? *text : std::string(missing);
}

void Preferences::SetInt(std::string_view key, int32_t value) {
  preferences[std::string(key)] = value;
  preferencesChanged = true;
}

void Preferences::SetText(std::string_view key, std::string_view value) {
  preferences[std::string(key)] = std::string(value);
  preferencesChanged = true;
}

void Preferences::Delete(std::string_view key) {
  auto found = preferences.find(key);
  if (found == preferences.end()) return;
  preferences.erase(found);
  preferencesChanged = true;
}

bool Preferences::Save() {
  if (!preferencesChanged || preferencesFolder.empty()) return true;
  if (preferencesUnknown) return false;
  std::string text;
  for (const auto& [key, value] : preferences) {
    const int32_t* number = std::get_if<int32_t>(&value);
    text += number ? "number\t" : "text\t";
    AppendEscaped(text, key);
    text += '\t';
    AppendEscaped(text, number ? std::to_string(*number) : std::get<std::string>(value));
    text += '\n';
  }
  if (!Files::Replace(preferencesFolder + "/preferences", text)) {
    LogWarning("Could not write the preferences: ", std::strerror(errno));
    return false;
  }
  preferencesChanged = false;
  return true;
}

}
