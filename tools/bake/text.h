#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "tools/bake/work.h"

// The text of rooms, prefabs, apps and settings; content/README.md describes it.
namespace Tillory {

struct TextField;

// What stands behind a "=": a word, "a text", [a list], (numbers) or {a record}.
struct TextValue {
  enum Kind { Word, Quoted, List, Numbers, Record };
  Kind kind = Word;
  int line = 0;
  std::string text;
  std::vector<TextValue> items;
  std::vector<TextField> fields;
};
struct TextField {
  std::string name;
  TextValue value;
};

// One line, with the brackets that it leaves open: words first, then fields.
struct TextLine {
  int line = 0, indent = 0;
  std::vector<TextValue> words;
  std::vector<TextField> fields;
  std::vector<TextLine> below;  // the lines that are indented further

  std::string_view Word(size_t place) const { return place < words.size() ? std::string_view(words[place].text) : ""; }
};

struct TextFile {
  std::string file;  // on disk
  std::string path;  // in content/, without its ending
  std::vector<TextLine> lines;
  bool isForTests = false;

  std::string_view Name() const { return std::string_view(path).substr(path.rfind('/') + 1); }
};

// Values as if they stood in the text.
inline TextValue WordValue(int line, std::string text) { return {TextValue::Word, line, std::move(text), {}, {}}; }
inline TextValue ListValue(int line, std::vector<TextValue> items = {}) {
  return {TextValue::List, line, "", std::move(items), {}};
}
inline TextValue RecordValue(int line, std::vector<TextField> fields) {
  return {TextValue::Record, line, "", {}, std::move(fields)};
}

// Reads a file as a tree of lines. What can't be read goes to `errors`.
TextFile ParseText(std::string file, std::string path, std::string_view text, std::vector<BakingError>& errors);

}
