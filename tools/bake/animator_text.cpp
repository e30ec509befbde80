/*
 * Rewrites the parsed text of an animator, in place, into a single line of settings that holds a
 * list of state records. AnimatorReader first notes the name of each state, so that a state can
 * refer to one further down, and then reads the states one by one. Tracks and calls gather in a
 * Clip, which also finds out how long the state lasts, while transitions and behaviours are read
 * apart from it. Across the states it remembers what each property was set to, to report those
 * that never change. FindAnimatedObjects then walks the rewritten form.
 */
#include "tools/bake/animator_text.h"

#include <algorithm>
#include <map>

#include "engine/animation/animator_controller.h"
#include "tools/bake/content_files.h"

namespace Tillory {

namespace {

TextValue NumberValue(int line, double number) { return WordValue(line, Text(number)); }

// Refuses what is no number or lies below least. The default keeps out negative seconds; speed and
// lasts pass 1e-3, so 0 is refused there too.
double NumberIn(const TextValue& value, double least = 0) {
  double number = 0;
  if (value.kind != TextValue::Word || !ReadNumber(value.text, number) || number < least) {
    throw ContentFault(value.line, Text("\"", value.text, "\" should be a number", least > 0 ? " above 0" : ""));
  }
  return number;
}

// Makes values comparable as plain strings. The brackets keep nested items apart: the pair (1 2)
// becomes "(1()2())" and the word 5 becomes "5()", so the result is never empty, which ReadTrack
// relies on.
std::string AsText(const TextValue& value) {
  std::string text = value.text + "(";
  for (auto& item : value.items) text += AsText(item);
  return text + ")";
}

class AnimatorReader {
 public:
  AnimatorReader(TextFile& file, Faults& faults) : file(file), faults(faults) {}

  // The pointers in lines lead into file.lines, so that must stay as it is until the states are
  // read; it is cleared only at the end.
  void Run() {
    for (const TextLine& line : file.lines) {
      faults.Attempt(file, line.line, [&] {
        if (line.Word(0) != "-" || line.words.size() < 2) {
          throw ContentFault(line.line, "an animator holds states: \"- Name\"");
        }
        // The first state of a name keeps it, as emplace doesn't replace an entry.
        if (!lines.emplace(line.Word(1), &line).second) {
          throw ContentFault(line.line, Text("a state is called ", line.Word(1), " already"));
        }
      });
    }
    if (lines.empty()) faults.Add(file.file, 1, "an animator needs a state");
    TextValue states = ListValue(1);
    for (const TextLine& line : file.lines) {
      faults.Attempt(file, line.line, [&] { states.items.push_back(ReadState(line)); });
    }
    // Can only be judged after the last state: a track with the one key 0=0 is fine if another
    // state gives the same property 14.
    for (auto& [name, track] : changes) {
      if (track.isSame) {
        faults.Add(file.file, track.line, Text(name, " is always the same: say in another state what it is there"));
      }
    }
    TextLine settings;
    settings.line = 1;
    settings.words.push_back(WordValue(1, "AnimatorController"));
    // Has to stay the first field, because FindAnimatedObjects takes it by its place.
    settings.fields.push_back({"states", std::move(states)});
    file.lines.clear();
    file.lines.push_back(std::move(settings));
  }

 private:
  // The clip of a state.
  struct Clip {
    std::vector<TextValue> tracks, calls;
    // The second of the latest key or call; "lasts" can lengthen it, but not cut it short.
    double length = 0;
  };

  // The words from the third on are settings: "loop" stands alone, each other one takes the word
  // after it as its value. The clip is read before them, since "lasts" is checked against its
  // length.
  TextValue ReadState(const TextLine& line) {
    std::vector<TextField> fields{{"name", line.words[1]}};
    std::vector<TextValue> transitions, behaviours;
    Clip clip = ReadClip(line);
    bool isLooped = false, hasNext = false;
    for (size_t i = 2; i < line.words.size(); ++i) {
      const std::string& setting = line.words[i].text;
      if (setting == "loop") {
        isLooped = true;
        fields.push_back({"loop", WordValue(line.line, "true")});
        continue;
      }
      if (++i == line.words.size()) throw ContentFault(line.line, Text("\"", setting, "\" needs a value"));
      const TextValue& value = line.words[i];
      if (setting == "speed") {
        fields.push_back({"speed", NumberValue(value.line, NumberIn(value, 1e-3))});
      } else if (setting == "next") {
        hasNext = true;
        fields.push_back({"next", State(value)});
      } else if (setting == "lasts") {
        // With a last key at 0.7, "lasts 3" makes the state 3 seconds long and "lasts 0.5" is
        // refused.
        if (NumberIn(value, 1e-3) < clip.length) {
          throw ContentFault(value.line, Text("this state has something to do until ", clip.length));
        }
        clip.length = NumberIn(value);
      } else if (setting == "back") {
        // Reads the lines of the other state anew, so it may stand before or after this one. Only
        // its tracks and their length count, not its own settings such as "lasts" or "back". That
        // its values reach changes twice does no harm, as they are the same ones.
        AddReversed(ReadClip(*lines.at(State(value).text)), clip);
      } else {
        throw ContentFault(line.line, Text("\"", setting, "\" is no setting of a state"));
      }
    }
    if (isLooped && hasNext) throw ContentFault(line.line, "a state that begins again has no next one");
    // The second walk over these lines: ReadClip has taken the tracks and calls and passed over
    // the two kinds that are read here.
    for (const TextLine& each : line.below) {
      faults.Attempt(file, each.line, [&] {
        if (each.Word(0) == "to") transitions.push_back(ReadTransition(each));
        if (each.Word(0) == "behaviour") {
          if (each.words.size() != 2) throw ContentFault(each.line, "this should read: behaviour SETTINGS");
          behaviours.push_back(each.words[1]);
        }
      });
    }
    fields.push_back({"length", NumberValue(line.line, clip.length)});
    fields.push_back({"tracks", ListValue(line.line, std::move(clip.tracks))});
    fields.push_back({"calls", ListValue(line.line, std::move(clip.calls))});
    fields.push_back({"transitions", ListValue(line.line, std::move(transitions))});
    fields.push_back({"behaviours", ListValue(line.line, std::move(behaviours))});
    return RecordValue(line.line, std::move(fields));
  }

  // Gives back the very value it was handed, once it is known to name a state. This works for
  // states further down as well, since Run() collects the names beforehand.
  const TextValue& State(const TextValue& name) {
    if (lines.contains(name.text)) return name;
    std::vector<std::string_view> known;
    for (auto& each : lines) known.push_back(each.first);
    throw ContentFault(name.line, Text("no state is called ", name.text, DidYouMean(name.text, known)));
  }

  // Besides filling the clip, this records the values of its tracks in changes, through ReadTrack.
  Clip ReadClip(const TextLine& state) {
    Clip clip;
    for (const TextLine& line : state.below) {
      faults.Attempt(file, line.line, [&] {
        if (line.Word(0) == "to" || line.Word(0) == "behaviour") return;
        if (line.Word(0) == "at") {
          clip.calls.push_back(ReadCall(line, clip));
        } else {
          clip.tracks.push_back(ReadTrack(line, clip));
        }
      });
    }
    return clip;
  }

  static TextValue ReadCall(const TextLine& line, Clip& clip) {
    if (line.words.size() < 3 || line.words.size() > 4 || !line.fields.empty()) {
      throw ContentFault(line.line, "this should read: at 0.5 METHOD, or: at 0.5 METHOD VALUE");
    }
    double time = NumberIn(line.words[1]), number;
    clip.length = std::max(clip.length, time);
    std::vector<TextField> fields{{"time", line.words[1]}, {"method", line.words[2]}};
    if (line.words.size() == 4) {
      const TextValue& value = line.words[3];
      // Only a bare word can be a number: at 0.4 Say 5 passes a number, at 0.4 Say "5" a text.
      // Without a value neither field is written.
      bool isNumber = value.kind == TextValue::Word && ReadNumber(value.text, number);
      fields.push_back({"kind", WordValue(line.line, isNumber ? "Number" : "Text")});
      fields.push_back({isNumber ? "number" : "text", value});
    }
    return RecordValue(line.line, std::move(fields));
  }

  TextValue ReadTransition(const TextLine& line) {
    std::vector<TextField> fields;
    if (line.words.size() == 4 && line.Word(2) == "on" && line.fields.empty()) {
      fields = {{"parameter", line.words[3]}, {"isTrigger", WordValue(line.line, "true")}};
    } else if (line.words.size() == 3 && line.Word(2) == "when" && line.fields.size() == 1) {
      auto& [name, value] = line.fields[0];
      // Parameters are compared as numbers, so open=true is stored as the value 1.
      std::string number = value.text == "true" ? "1" : value.text == "false" ? "0" : value.text;
      fields = {{"parameter", WordValue(line.line, name)}, {"value", WordValue(line.line, number)}};
    } else {
      throw ContentFault(line.line, "this should read: to STATE on TRIGGER, or: to STATE when NAME=VALUE");
    }
    fields.push_back({"state", State(line.words[1])});
    return RecordValue(line.line, std::move(fields));
  }

  // Checks the head of a track, gathers its keys from its own line and those below, and notes in
  // changes whether they differ from what was seen before.
  TextValue ReadTrack(const TextLine& line, Clip& clip) {
    const EnumInfo& properties = EnumTable<AnimatedProperty>::info;
    std::string property(line.Word(1));
    // Properties are written small but listed with a capital: "angle" is looked up as "Angle".
    if (!property.empty()) property[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(property[0])));
    bool isStepped = line.Word(2) == "stepped";
    if (!properties.Find(property) || line.words.size() != (isStepped ? 3 : 2) || line.fields.empty()) {
      throw ContentFault(line.line,
                         "this should read: OBJECT PROPERTY 0=VALUE 0.5=VALUE; a property is active, shown, "
                         "sprite, color, order, position, angle or scale");
    }
    // There is nothing halfway between two of these values, so they hold until the next key even
    // without the word "stepped".
    isStepped |= property == "Active" || property == "Shown" || property == "Sprite" || property == "Order";
    // States that change the same property share one entry, since try_emplace leaves an existing
    // one alone. Its line therefore stays that of the first track.
    Change& change = changes.try_emplace(Text(line.Word(0), " ", line.Word(1)), line.line).first->second;
    TextValue keys = ListValue(line.line);
    // Below 0, so that the first key may stand at second 0.
    double before = -1;
    std::vector<TextField> values = line.fields;
    for (const TextLine& more : line.below) {
      if (!more.words.empty()) throw ContentFault(more.line, Text("\"", more.Word(0), "\" can't stand among values"));
      values.insert(values.end(), more.fields.begin(), more.fields.end());
    }
    for (auto& [name, value] : values) {
      double time = NumberIn(WordValue(value.line, name));
      if (time <= before) throw ContentFault(value.line, "the seconds must grow from one to the next");
      before = time;
      if (change.first.empty()) change.first = AsText(value);
      change.isSame &= change.first == AsText(value);
      keys.items.push_back(RecordValue(value.line, {{"time", WordValue(value.line, name)}, ReadKey(property, value)}));
    }
    clip.length = std::max(clip.length, before);
    // The order of these fields matters: AddReversed takes "stepped" and "keys" by their places 2
    // and 3, and the time as the first field of a key; FindAnimatedObjects takes the object as the
    // first. "self" becomes the empty path.
    return RecordValue(line.line,
                       {{"object", WordValue(line.line, std::string(line.Word(0) == "self" ? "" : line.Word(0)))},
                        {"property", WordValue(line.line, property)},
                        {"stepped", WordValue(line.line, isStepped ? "true" : "false")},
                        {"keys", std::move(keys)}});
  }

  // Picks the field of a key that fits the property, and leaves the check of most values to
  // whoever bakes them. A single number for the scale counts for both directions: 2 becomes the
  // pair (2 2).
  static TextField ReadKey(const std::string& property, const TextValue& value) {
    if (property == "Sprite") return {"sprite", value};
    if (property == "Color") return {"color", value};
    if (property == "Position") return {"pair", value};
    if (property == "Scale") {
      if (value.kind != TextValue::Word) return {"pair", value};
      return {"pair", {TextValue::Numbers, value.line, "", {value, value}, {}}};
    }
    if (property == "Angle" || property == "Order") return {"number", value};
    // Only Active and Shown get here; they are kept as 1 or 0.
    if (value.text != "true" && value.text != "false") throw ContentFault(value.line, "this is true or false");
    return {"number", WordValue(value.line, value.text == "true" ? "1" : "0")};
  }

  // What was last comes first. Calls are left out: a sound backwards is another sound.
  static void AddReversed(const Clip& clip, Clip& to) {
    for (TextValue track : clip.tracks) {
      // In a clip of 0.7 seconds, smooth keys at 0, 0.1 and 0.7 move to 0.7, 0.6 and 0. Stepped
      // keys at 0 and 0.4 are different: the later value held from 0.4 to 0.7, so it now begins at
      // 0 and the earlier one at 0.3.
      bool isStepped = track.fields[2].value.text == "true";
      std::vector<TextValue>& keys = track.fields[3].value.items;
      double until = clip.length;
      std::reverse(keys.begin(), keys.end());
      for (TextValue& key : keys) {
        TextValue& time = key.fields[0].value;
        double began = NumberIn(time);
        // A value that holds until the next one begins where that one did.
        time = NumberValue(time.line, clip.length - (isStepped ? until : began));
        until = began;
      }
      to.tracks.push_back(std::move(track));
    }
    to.length = std::max(to.length, clip.length);
  }

  // The first value a property was given, as AsText writes it, and whether all since then were
  // equal to it.
  struct Change {
    explicit Change(int line) : line(line) {}
    int line;
    std::string first;
    bool isSame = true;
  };

  TextFile& file;
  Faults& faults;
  std::map<std::string, const TextLine*, std::less<>> lines;  // of the states
  std::map<std::string, Change> changes;                      // of each property of an object
};

}

void ReadAnimator(TextFile& file, Faults& faults) { AnimatorReader(file, faults).Run(); }

// Lists one path for each track, so an object comes up as often as it has tracks, and an empty
// path means the animator's own object.
std::vector<std::string> FindAnimatedObjects(const TextFile& file) {
  std::vector<std::string> objects;
  for (auto& state : file.lines[0].fields[0].value.items) {
    for (auto& track : std::ranges::find(state.fields, "tracks", &TextField::name)->value.items) {
      objects.push_back(track.fields[0].value.text);
    }
  }
  return objects;
}

}
