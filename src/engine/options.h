#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>

namespace Tillory {

// What the command line says.
struct Options {
  std::string app;     // the first one if empty
  std::string data;    // the user's data folder if empty
  std::string script;  // plays by itself, without a window, if not empty
  std::string record;
  std::string hear;  // where what it sounds like goes
  int width = 1280, height = 720;
  float dotsPerInch = 160;
  std::optional<int64_t> date;  // midnight of that day, in seconds since 1970
  std::optional<uint64_t> seed;

  static const char* const usage;
  // Throws an error that says what can't be understood.
  static Options Parse(std::span<const char* const> arguments);
};

}
