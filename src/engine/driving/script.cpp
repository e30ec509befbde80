/*
 * Reads a script text into commands and hands them out when their frames come. Each line loses its
 * comment, gives an optional frame number and a verb, and then the arguments that this verb takes;
 * errors are rethrown with the script's name and line number. Commands go into one of two lists,
 * counted from the scene's first frame or from the game's start. Both are sorted once at the end
 * of parsing, and Next then moves forward through them.
 */
#include "engine/driving/script.h"

#include <charconv>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

namespace Tillory {

namespace {

// Takes a line apart from the left.
class ScriptLine {
 public:
  // Only a view is kept, so the text must outlive the line.
  explicit ScriptLine(std::string_view text) : rest(text.substr(0, FindComment(text))) { Trim(); }

  bool IsEmpty() const { return rest.empty(); }
  bool StartsWithNumber() const { return !rest.empty() && (std::isdigit(rest[0]) || rest[0] == '-' || rest[0] == '+'); }

  // The next word, or what stands between quotes.
  std::string Word(const char* what) {
    if (rest.empty()) throw std::runtime_error(std::string(what) + " is missing");
    // An opening quote without a closing one counts as an ordinary character, and the word then
    // ends at the next blank.
    size_t quote = rest[0] == '"' ? rest.find('"', 1) : std::string_view::npos;
    std::string word;
    if (quote != std::string_view::npos) {
      word = rest.substr(1, quote - 1);
      rest.remove_prefix(quote + 1);
    } else {
      word = rest.substr(0, rest.find_first_of(" \t"));
      rest.remove_prefix(word.size());
    }
    Trim();
    return word;
  }

  template <class Number>
  Number Take(const char* what) {
    std::string word = Word(what);
    Number number{};
    auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    // The whole word must be a number, so "3x" is refused. The comparison is negated so that it
    // catches NaN as well, which is never less than anything. Whole numbers, such as frames and
    // fingers, can't be negative.
    if (error != std::errc() || end != word.data() + word.size() || !(std::abs(number) < 1e9f) ||
        (std::is_integral_v<Number> && number < 0))
      throw std::runtime_error(std::string(what) + " can't be \"" + word + "\"");
    return number;
  }

  // All that is left; a single name may hold spaces without quotes.
  std::string Rest() { return std::string(std::exchange(rest, {})); }
  // Without quotes everything left is the name, as in "watch Big Ball". With quotes only the
  // quoted part is taken, and a missing name is left to Word, which throws.
  std::string Name(const char* what) { return IsEmpty() || rest[0] == '"' ? Word(what) : Rest(); }

 private:
  static size_t FindComment(std::string_view text) {
    bool quoted = false;
    for (size_t i = 0; i < text.size(); i++) {
      // A quote after a backslash doesn't end the text, so a # within a JSON string with escaped
      // quotes isn't mistaken for a comment.
      if (text[i] == '"' && (i == 0 || text[i - 1] != '\\')) quoted = !quoted;
      if (text[i] == '#' && !quoted) return i;
    }
    return text.size();
  }

  void Trim() {
    constexpr const char* space = " \t\r";
    // If nothing but blanks is left, the search gives npos, and the minimum cuts that down to the
    // whole length. Taking \r for a blank lets files with Windows line ends work.
    rest.remove_prefix(std::min(rest.find_first_not_of(space), rest.size()));
    rest = rest.substr(0, rest.find_last_not_of(space) + 1);
  }

  std::string_view rest;
};

// Reads the verb and then its arguments from left to right; each Take, Word or Name uses up its
// part of the line, so their order here is the order in the script.
void ReadScriptCommand(ScriptLine& line, ScriptCommand& command) {
  using Kind = ScriptCommand::Kind;
  static const std::pair<const char*, Kind> kinds[] = {
      {"down", Kind::Down},   {"move", Kind::Move},     {"up", Kind::Up},
      {"key", Kind::Back},    {"pause", Kind::Pause},   {"resume", Kind::Resume},
      {"watch", Kind::Watch}, {"call", Kind::Call},     {"set", Kind::Set},
      {"state", Kind::State}, {"camera", Kind::Camera}, {"picture", Kind::Picture},
      {"quit", Kind::Quit},   {"go", Kind::Go},         {"tap", Kind::Tap},
      {"carry", Kind::Carry}, {"hold", Kind::Hold},     {"panorama", Kind::Panorama},
  };
  std::string verb = line.Word("the command");
  auto kind = std::find_if(std::begin(kinds), std::end(kinds), [&](auto& known) { return verb == known.first; });
  if (kind == std::end(kinds)) throw std::runtime_error("unknown command \"" + verb + "\"");
  command.kind = kind->second;

  switch (command.kind) {
    case Kind::Down:
    case Kind::Move:
      command.finger = line.Take<int>("the finger");
      command.position.x = line.Take<float>("x");
      command.position.y = line.Take<float>("y");
      break;
    case Kind::Up:
      command.finger = line.Take<int>("the finger");
      break;
    case Kind::Back:
      if (std::string key = line.Word("the key"); key != "back")
        throw std::runtime_error("unknown key \"" + key + "\"");
      break;
    case Kind::Watch:
    case Kind::State:
    case Kind::Go:
    case Kind::Tap:
      command.object = line.Name("the object");
      break;
    case Kind::Carry:
    case Kind::Hold:
      command.object = line.Word("the object");
      // A place or a target: "carry Ball 3 2" fills the position and leaves the target empty,
      // "carry Ball Peg" does the reverse. A target whose name begins with a digit needs quotes.
      if (line.StartsWithNumber()) {
        command.position.x = line.Take<float>("x");
        command.position.y = line.Take<float>("y");
      } else {
        command.target = line.Word("the target");
      }
      if (command.kind == Kind::Hold) command.stayFrames = line.Take<int>("the number of frames");
      break;
    case Kind::Call:
      command.object = line.Word("the object");
      command.member = line.Word("the method");
      // May be empty, which stands for a call without an argument.
      command.value = line.Rest();
      break;
    case Kind::Set:
      command.object = line.Word("the object");
      command.component = line.Word("the component");
      command.member = line.Word("the field");
      command.value = line.Rest();
      // Checked while loading, so that a bad value is reported with its line and not in the middle
      // of a run. An empty value isn't JSON either.
      if (!nlohmann::json::accept(command.value))
        throw std::runtime_error("the value must be JSON, not \"" + command.value + "\"");
      break;
    case Kind::Picture:
    case Kind::Panorama:
      command.value = line.Name("the file");
      break;
    case Kind::Pause:
    case Kind::Resume:
    case Kind::Camera:
    case Kind::Quit:
      break;
  }
  // Catches surplus arguments, such as a third number after "carry Ball 3 2".
  if (!line.IsEmpty()) throw std::runtime_error("nothing may follow, but \"" + line.Rest() + "\" does");
}

}

Script Script::Load(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  std::stringstream text;
  // Streaming an empty buffer would set the fail bit of the text, so an empty file is skipped here
  // and becomes an empty script, not an error.
  if (file.peek() != EOF) text << file.rdbuf();
  if (!file.is_open() || file.bad() || !text) throw std::runtime_error("Can't read the script " + path);
  return Parse(text.str(), path);
}

Script Script::Parse(std::string_view text, const std::string& name) {
  Script script;
  int frame = 0;
  for (int number = 1; !text.empty(); number++) {
    std::string_view content = text.substr(0, text.find('\n'));
    // The last line may have no line break, so no more is removed than there is.
    text.remove_prefix(std::min(content.size() + 1, text.size()));
    ScriptLine line(content);
    if (line.IsEmpty()) continue;
    try {
      // Tried on a copy, so that the line is still whole if its first word is something else. Word
      // can't throw here, as the line isn't empty.
      if (ScriptLine copy = line; copy.Word("") == "from") {
        if (copy.Rest() != "started") throw std::runtime_error("only \"from started\" is known");
        script.countsFromStarted = true;
        frame = 0;
        continue;
      }
      // The frame outlives the loop's turn, so a line without a number takes over the one before
      // it.
      if (line.StartsWithNumber()) frame = line.Take<int>("the frame");
      ScriptCommand command{.line = number, .frame = frame};
      ReadScriptCommand(line, command);
      (script.countsFromStarted ? script.commandsFromStarted : script.commands).push_back(std::move(command));
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(name + ":" + std::to_string(number) + ": " + error.what());
    }
  }
  auto earlier = [](const ScriptCommand& a, const ScriptCommand& b) { return a.frame < b.frame; };
  // Stable, so that commands of the same frame keep the order in which they were written.
  std::stable_sort(script.commands.begin(), script.commands.end(), earlier);
  std::stable_sort(script.commandsFromStarted.begin(), script.commandsFromStarted.end(), earlier);
  return script;
}

// Gives one command at a time, so the caller asks again until it gets null. Commands of frames
// that were passed over are still due. When both lists have one, the scene's comes first.
const ScriptCommand* Script::Next(int frame, int started) {
  if (next < commands.size() && commands[next].frame <= frame) return &commands[next++];
  // If the game started in frame 200, a command for frame 30 is due from frame 230 on.
  if (started >= 0 && nextFromStarted < commandsFromStarted.size() &&
      commandsFromStarted[nextFromStarted].frame <= frame - started)
    return &commandsFromStarted[nextFromStarted++];
  return nullptr;
}

}
