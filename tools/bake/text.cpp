/*
 * Reads the indented text of content files into a tree of lines, each with words, fields and the
 * lines below it. TextParser goes through the text once, one character at a time: Run places each
 * line by its indentation, ReadLine splits it, and ReadValue and ReadItems call each other for
 * nested brackets. Faults are collected and reading goes on, so one pass can report several.
 */
#include "tools/bake/text.h"

#include <cctype>
#include <cstring>

namespace Tillory {

namespace {
class TextParser {
 public:
  TextParser(TextFile& file, std::string_view text, std::vector<BakingError>& errors)
      : file(file), text(text), errors(errors) {}

  void Run() {
    // The lines that may still get others below them, from the outermost.
    std::vector<std::pair<int, std::vector<TextLine>*>> open{{-1, &file.lines}};
    while (at < text.size()) {
      TextLine line;
      line.indent = SkipBlanks();
      // Taken before the line is read, since open brackets may carry `number` further down.
      line.line = number;
      if (Peek() != '\n') ReadLine(line);
      ++at;
      ++number;
      if (line.words.empty() && line.fields.empty()) continue;
      while (line.indent <= open.back().first) open.pop_back();
      auto& siblings = *open.back().second;
      // With indents 0, 4 and 2, the third line closes the second and lands beside it, where 4 was
      // expected. It is still added.
      if (!siblings.empty() && siblings.back().indent != line.indent) {
        Fail(line.line, "this line begins neither below the one before nor beside it");
      }
      int indent = line.indent;
      siblings.push_back(std::move(line));
      // This pointer stays good: `siblings` grows again only after the entries below it are
      // popped, so moving its lines leaves no open pointer behind.
      open.emplace_back(indent, &siblings.back().below);
    }
  }

 private:
  // The end of the text reads like the end of a line. A loop that goes past line ends must
  // therefore compare `at` with the size itself, or it would never stop.
  char Peek() const { return at < text.size() ? text[at] : '\n'; }

  // Leaves the end of the line where it is. Returns the number of blanks. "#" begins a comment, but "[#FF8800]" is a
  // colour.
  int SkipBlanks(bool isInBrackets = false) {
    int count = 0;
    for (; Peek() == ' ' || Peek() == '\t' || Peek() == '\r'; ++at) ++count;
    // Inside brackets "#" needs something other than a hex digit behind it to begin a comment:
    // "#c" is read as a value.
    bool isColor = isInBrackets && at + 1 < text.size() && std::isxdigit(static_cast<unsigned char>(text[at + 1]));
    if (Peek() == '#' && !isColor) {
      while (Peek() != '\n') ++at;
    }
    return count;
  }
  // Between brackets a value may go on in the next lines.
  void SkipToValue() {
    for (SkipBlanks(true); Peek() == '\n' && at < text.size(); SkipBlanks(true)) {
      ++at;
      ++number;
    }
  }

  void ReadLine(TextLine& line) {
    for (; Peek() != '\n'; SkipBlanks()) {
      TextValue word = ReadValue();
      // The "=" must touch the name; after a blank it would be read as a value of its own and
      // refused.
      if (Peek() != '=') {
        if (!line.fields.empty()) Fail(word.line, "\"" + word.text + "\" stands behind a \"name=value\"");
        line.words.push_back(std::move(word));
        continue;
      }
      ++at;
      line.fields.push_back({std::move(word.text), ReadValue()});
    }
  }

  TextValue ReadValue() {
    TextValue value;
    value.line = number;
    char first = Peek();
    if (first == '"') {
      ReadQuoted(value);
    } else if (first == '[') {
      value.kind = TextValue::List;
      ReadItems(value, ']');
    } else if (first == '(') {
      value.kind = TextValue::Numbers;
      ReadItems(value, ')');
    } else if (first == '{') {
      value.kind = TextValue::Record;
      ReadItems(value, '}');
    } else {
      size_t begin = at;
      while (!std::isspace(static_cast<unsigned char>(Peek())) && !std::strchr("()[]{}\"=", Peek())) ++at;
      value.text = text.substr(begin, at - begin);
      // A character that can't begin a value is stepped over, or the caller would meet it again
      // forever. A line end stays for the caller.
      if (at == begin) {
        Fail(number, first == '\n' ? "a value is missing" : std::string("\"") + first + "\" can't stand here");
        if (first != '\n') ++at;
      }
    }
    return value;
  }

  void ReadQuoted(TextValue& value) {
    value.kind = TextValue::Quoted;
    for (++at; Peek() != '"'; ++at) {
      if (Peek() == '\n') return Fail(number, "the text has no end: \" is missing");
      // "\n" becomes a line break; any other character after a backslash stands for itself, such
      // as a quote.
      if (Peek() == '\\') {
        ++at;
        value.text += Peek() == 'n' ? '\n' : Peek();
      } else {
        value.text += Peek();
      }
    }
    ++at;
  }

  void ReadItems(TextValue& value, char end) {
    // Kept for the message: when a bracket is never closed, `number` has already reached the end
    // of the text.
    int begin = number;
    ++at;
    for (SkipToValue(); Peek() != end; SkipToValue()) {
      if (at >= text.size()) return Fail(begin, std::string("this bracket is never closed: ") + end + " is missing");
      size_t before = at;
      TextValue item = ReadValue();
      if (end == '}') {
        if (Peek() != '=') return Fail(item.line, "a record holds \"name=value\" only");
        ++at;
        value.fields.push_back({std::move(item.text), ReadValue()});
      } else {
        value.items.push_back(std::move(item));
      }
      if (at == before) return;
    }
    ++at;
  }

  void Fail(int line, std::string what) { errors.push_back({file.file, line, std::move(what)}); }

  TextFile& file;
  std::string_view text;
  std::vector<BakingError>& errors;
  size_t at = 0;
  int number = 1;
};
}

TextFile ParseText(std::string file, std::string path, std::string_view text, std::vector<BakingError>& errors) {
  TextFile parsed{std::move(file), std::move(path), {}};
  TextParser(parsed, text, errors).Run();
  return parsed;
}

}
