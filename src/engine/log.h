#pragma once
#include <string>
#include <string_view>
#include <type_traits>

// The engine's log: observers hear all of it, standard error warnings and errors.
namespace Tillory {

enum class LogLevel { Info, Warning, Error };

void WriteLog(LogLevel level, std::string_view text);

// Called after each line is written; returns the one that was there before.
using LogObserver = void (*)(LogLevel level, std::string_view text);
LogObserver ObserveLog(LogObserver observer);

class Object;
namespace LogText {
inline void Append(std::string& out, std::string_view text) { out += text; }
inline void Append(std::string& out, char c) { out += c; }
template <class T>
  requires std::is_same_v<T, bool>  // or else texts would be bools
void Append(std::string& out, T value) { out += value ? "true" : "false"; }
void Append(std::string& out, double value);
template <class T>
  requires(std::is_integral_v<T> && !std::is_same_v<T, bool>)
void Append(std::string& out, T value) { out += std::to_string(value); }
void Append(std::string& out, const Object& object);  // its path in the scene
}

template <class... Parts>
std::string Text(const Parts&... parts) {
  std::string text;
  (LogText::Append(text, parts), ...);
  return text;
}

// LogWarning("No picture ", name, " for ", *this)
template <class... Parts>
void LogInfo(const Parts&... parts) { WriteLog(LogLevel::Info, Text(parts...)); }
template <class... Parts>
void LogWarning(const Parts&... parts) { WriteLog(LogLevel::Warning, Text(parts...)); }
template <class... Parts>
void LogError(const Parts&... parts) { WriteLog(LogLevel::Error, Text(parts...)); }

}
