/*
 * Turns the command line into Options. Parse() takes the arguments in pairs of name and value, and
 * helpers read sizes, dates and seeds, eating their text from the front with TakeNumber(). The
 * helpers write into the options as they go; that does no harm, as whatever they refuse makes
 * Parse() throw and the half-read options are dropped.
 */
#include "engine/options.h"

#include <charconv>
#include <chrono>
#include <stdexcept>

namespace Tillory {

const char* const Options::usage =
    "  --app NAME                   another app of the family\n"
    "  --data FOLDER                where saves and settings go, ~/.local/share/tillory if not given\n"
    "  --script FILE                plays by itself, without a window\n"
    "  --record FILE                with a script: writes what happened, one JSON object a line\n"
    "  --hear FILE                  with a script: writes what a tablet would play, a WAV file\n"
    "  --size WIDTHxHEIGHT@DPI      the screen, 1280x720@160 if not given\n"
    "  --date YEAR-MONTH-DAY        the day on which the game's clocks start\n"
    "  --seed NUMBER                where random numbers start\n";

// Takes a number and the separator behind it off the text.
template <class Number>
static bool TakeNumber(std::string_view& text, Number& number, std::string_view separator) {
  // std::from_chars takes neither leading spaces nor a plus sign, and a number too large for its
  // type is an error too.
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc()) return false;
  text.remove_prefix(static_cast<size_t>(end - text.data()));
  // An empty separator always fits, so whoever passes one must check what is left of the text.
  if (!text.starts_with(separator)) return false;
  text.remove_prefix(separator.size());
  return true;
}

static bool ReadSize(std::string_view text, Options& options) {
  // Of "1280x720@160" this leaves "@160". When nothing is left, the dots per inch keep their
  // default.
  if (!TakeNumber(text, options.width, "x") || !TakeNumber(text, options.height, "")) return false;
  if (!text.empty()) {
    if (text[0] != '@') return false;
    text.remove_prefix(1);
    if (!TakeNumber(text, options.dotsPerInch, "") || !text.empty()) return false;
  }
  constexpr int largest = 8192;  // what any graphics library can draw into
  // A float can also be read from "nan" or "inf"; both fail these comparisons.
  return options.width > 0 && options.height > 0 && options.width <= largest && options.height <= largest &&
         options.dotsPerInch > 0 && options.dotsPerInch < 10000;
}

static bool ReadDate(std::string_view text, Options& options) {
  int year;
  unsigned month, day;
  if (!TakeNumber(text, year, "-") || !TakeNumber(text, month, "-") || !TakeNumber(text, day, "") || !text.empty())
    return false;
  std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
  // Refuses days that the calendar lacks, such as 2023-02-30.
  if (!date.ok()) return false;
  // Counts whole days from 1970, so 1970-01-02 gives 86400.
  options.date =
      std::chrono::duration_cast<std::chrono::seconds>(std::chrono::sys_days(date).time_since_epoch()).count();
  return true;
}

static bool ReadSeed(std::string_view text, Options& options) {
  // emplace() puts a 0 there for TakeNumber() to overwrite. Being unsigned, it refuses a minus
  // sign.
  return TakeNumber(text, options.seed.emplace(), "") && text.empty();
}

Options Options::Parse(std::span<const char* const> arguments) {
  Options options;
  for (size_t i = 0; i < arguments.size(); i++) {
    std::string name = arguments[i];
    // A name at the end with nothing behind it gets an empty value, which counts as not
    // understood.
    std::string value = i + 1 < arguments.size() ? arguments[++i] : "";
    bool understood = !value.empty();
    if (name == "--app") {
      options.app = value;
    } else if (name == "--data") {
      options.data = value;
    } else if (name == "--script") {
      options.script = value;
    } else if (name == "--record") {
      options.record = value;
    } else if (name == "--hear") {
      options.hear = value;
    } else if (name == "--size") {
      understood = ReadSize(value, options);
    } else if (name == "--date") {
      understood = ReadDate(value, options);
    } else if (name == "--seed") {
      understood = ReadSeed(value, options);
    } else {
      throw std::runtime_error("Unknown argument " + name + ". Known are:\n" + usage);
    }
    if (!understood) throw std::runtime_error(name + " can't be \"" + value + "\". Known are:\n" + usage);
  }
  // Checked after the loop, so that --record and --hear may come before --script.
  if (!options.record.empty() && options.script.empty()) throw std::runtime_error("--record needs a --script");
  if (!options.hear.empty() && options.script.empty()) throw std::runtime_error("--hear needs a --script");
  return options;
}

}
