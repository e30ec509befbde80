/*
 * Rewrites the parsed lines of a machine, in place, into one line that holds a MachinePlan record.
 * Run() goes over the lines twice: first it gathers variables, state names and events, then it
 * reads states and transitions and checks the names they use against those, so a state can lead to
 * one further down. Values, actions and transitions each become records of named fields.
 * FindMachineReferences() works on the result, not on the original text, and picks the objects and
 * assets out of the variables.
 */
#include "tools/bake/machine_text.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/machines/machine_plan.h"
#include "engine/machines/state_action.h"
#include "tools/bake/content_files.h"

namespace Tillory {

namespace {

constexpr std::pair<std::string_view, VariableKind> plainTypes[] = {
    {"bool", VariableKind::Bool},       {"int", VariableKind::Int},
    {"float", VariableKind::Float},     {"text", VariableKind::Text},
    {"Vector2", VariableKind::Vector2}, {"Vector3", VariableKind::Vector3},
    {"Color", VariableKind::Color},     {"SceneObject", VariableKind::SceneObject}};

class MachineReader {
 public:
  MachineReader(TextFile& file, Faults& faults) : file(file), faults(faults) {}

  void Run() {
    TextValue variables = ListValue(1), plan = ListValue(1), always = ListValue(1);
    for (const TextLine& line : file.lines) {
      faults.Attempt(file, line.line, [&] {
        if (line.Word(0) != "-") return ReadVariables(line, variables);
        if (line.words.size() < 2) throw ContentFault(line.line, "this state has no name");
        // "any" goes into the set too, so a second block of that name is refused like any other
        // repeated state.
        if (!states.insert(line.words[1].text).second) {
          throw ContentFault(line.line, Text("a state is called ", line.Word(1), " already"));
        }
        for (const TextLine& each : line.below) {
          // Only what some transition waits for counts as an event. ReadName() later refuses
          // actions that name another one.
          if (each.Word(0) == "to" && each.Word(2) == "on") events.insert(std::string(each.Word(3)));
        }
      });
    }
    // "any" holds transitions but is no state to be in: without this, "to any" and "next any"
    // would be accepted, and a machine of nothing else would pass the check below.
    states.erase("any");
    if (states.empty()) faults.Add(file.file, 1, "a machine needs a state");
    for (const TextLine& line : file.lines) {
      // Variables are done, and a state without a name has met its fault in the first round.
      if (line.Word(0) != "-" || line.words.size() < 2) continue;
      faults.Attempt(file, line.line, [&] {
        if (line.Word(1) == "any") {
          // Actions can't stand here, since ReadTransition() refuses what doesn't begin with "to".
          // The whole block shares one Attempt, so a faulty line ends the reading of it.
          for (const TextLine& each : line.below) always.items.push_back(ReadTransition(each));
        } else {
          plan.items.push_back(ReadState(line));
        }
      });
    }
    TextLine settings;
    settings.line = 1;
    settings.words.push_back(WordValue(1, "MachinePlan"));
    // The variables must stay the first field, because FindMachineReferences() takes them by
    // position.
    settings.fields.push_back({"variables", std::move(variables)});
    settings.fields.push_back({"states", std::move(plan)});
    settings.fields.push_back({"transitions", std::move(always)});
    // Not earlier, since both rounds above read from these lines.
    file.lines.clear();
    file.lines.push_back(std::move(settings));
  }

 private:
  // "int count=3", "Sprite[] looks=[a b]", "SceneObject lamp"
  void ReadVariables(const TextLine& line, TextValue& variables) {
    const std::string typeName(line.Word(0));
    const bool isArray = line.words.size() > 1 && line.words[1].kind == TextValue::List;
    // Names with a value come first, then the bare ones, whatever their order in the line: "int a
    // b=2" declares b before a. Bare names get an empty word as their value.
    std::vector<TextField> named = line.fields;
    for (size_t i = isArray ? 2 : 1; i < line.words.size(); ++i) {
      named.push_back({line.words[i].text, WordValue(line.line, "")});
    }
    auto plain = std::ranges::find(plainTypes, typeName, [](auto& type) { return type.first; });
    const bool isObject = plain == std::end(plainTypes);
    const VariableKind kind = isObject ? VariableKind::Object : plain->second;
    if (named.empty()) throw ContentFault(line.line, "this should read: int count=3, or: - State");
    if (isObject && !ClassInfo::Find(typeName)) {
      throw ContentFault(line.line, Text("no class is called ", typeName, ClassHint(typeName),
                                         "; others are bool, int, float, text, Vector2, Vector3, Color, SceneObject"));
    }
    for (const TextField& each : named) {
      // For an array the map keeps Array and not the kind of its elements, which is why "set",
      // "add" and "when" refuse it.
      if (!kinds.emplace(each.name, isArray ? VariableKind::Array : kind).second) {
        throw ContentFault(line.line, Text(each.name, " is there already"));
      }
      // The type is only filled in for classes. It stays empty for the plain types, among them
      // SceneObject, and FindMachineReferences() relies on that.
      std::vector<TextField> fields{{"name", WordValue(line.line, each.name)},
                                    {"kind", KindValue(line.line, isArray ? VariableKind::Array : kind)},
                                    {"type", WordValue(line.line, isObject ? typeName : "")}};
      if (isArray) {
        TextValue elements = ListValue(line.line);
        for (const TextValue& item : each.value.items) elements.items.push_back(ReadValue(kind, item));
        fields.push_back({"elementKind", KindValue(line.line, kind)});
        fields.push_back({"elements", std::move(elements)});
      } else if (!each.value.text.empty() || each.value.kind != TextValue::Word) {
        fields.push_back({"value", ReadValue(kind, each.value)});
      }
      variables.items.push_back(RecordValue(line.line, std::move(fields)));
    }
  }

  static TextValue KindValue(int line, VariableKind kind) {
    return WordValue(line, std::string(EnumTable<VariableKind>::info.NameOf(static_cast<int64_t>(kind))));
  }

  // Wraps a value in a record with the one field that its kind uses: "3" for an int becomes
  // number=3, "true" becomes number=1. Numbers are checked but passed on as they were written.
  static TextValue ReadValue(VariableKind kind, const TextValue& value) {
    switch (kind) {
      case VariableKind::Bool:
        if (value.text != "true" && value.text != "false") throw ContentFault(value.line, "this is true or false");
        return RecordValue(value.line, {{"number", WordValue(value.line, value.text == "true" ? "1" : "0")}});
      case VariableKind::Int:
      case VariableKind::Float: {
        double number = 0;
        if (!ReadNumber(value.text, number) || (kind == VariableKind::Int && number != std::floor(number))) {
          throw ContentFault(value.line, Text("\"", value.text, "\" should be a number",
                                              kind == VariableKind::Int ? " without a fraction" : ""));
        }
        return RecordValue(value.line, {{"number", value}});
      }
      case VariableKind::Vector2:
      case VariableKind::Vector3:
        return RecordValue(value.line, {{"place", value}});
      case VariableKind::Color:
        return RecordValue(value.line, {{"color", value}});
      default:
        // Texts, scene objects and assets end up here. "none" becomes empty for all of them, so a
        // text variable can't begin with that very word.
        return RecordValue(value.line, {{"text", value.text == "none" ? WordValue(value.line, "") : value}});
    }
  }

  TextValue ReadState(const TextLine& line) {
    std::vector<TextField> fields{{"name", line.words[1]}};
    if (line.words.size() == 4 && line.Word(2) == "next") {
      fields.push_back({"next", State(line.words[3])});
    } else if (line.words.size() != 2) {
      throw ContentFault(line.line, "this should read: - STATE, or: - STATE next ANOTHER");
    }
    TextValue actions = ListValue(line.line), transitions = ListValue(line.line);
    for (const TextLine& each : line.below) {
      // An Attempt for each line, within the one that Run() makes for the state, ties a fault to
      // its own line.
      faults.Attempt(file, each.line, [&] {
        if (each.Word(0) == "to") {
          transitions.items.push_back(ReadTransition(each));
        } else {
          ReadAction(each, actions);
        }
      });
    }
    fields.push_back({"actions", std::move(actions)});
    fields.push_back({"transitions", std::move(transitions)});
    return RecordValue(line.line, std::move(fields));
  }

  // Returns its own argument, so the result lives only as long as that does; the callers copy it
  // at once.
  const TextValue& State(const TextValue& name) const {
    if (states.contains(name.text)) return name;
    throw ContentFault(name.line, Text("no state is called ", name.text, DidYouMean(name.text, states)));
  }

  VariableKind Kind(std::string_view name, int line) const {
    auto found = kinds.find(name);
    if (found != kinds.end()) return found->second;
    std::vector<std::string_view> known;
    for (auto& each : kinds) known.push_back(each.first);
    throw ContentFault(line, Text("no variable is called ", name, DidYouMean(name, known)));
  }

  TextValue ReadTransition(const TextLine& line) const {
    const bool hasEvent = line.Word(2) == "on", hasCondition = !line.fields.empty();
    // "to A on E when n=1" has five words, as n=1 is a field: two, two more for the event, one for
    // "when". A bare "to A" comes to two and is refused below.
    const size_t words = 2 + (hasEvent ? 2 : 0) + (hasCondition ? 1 : 0);
    if (line.Word(0) != "to" || line.words.size() != words || line.fields.size() > 1 || words == 2 ||
        (hasCondition && line.words.back().text != "when")) {
      throw ContentFault(line.line, "this should read: to STATE on EVENT, to STATE when NAME=VALUE, or both");
    }
    std::vector<TextField> fields{{"state", State(line.words[1])}};
    if (hasEvent) fields.push_back({"event", line.words[3]});
    if (hasCondition) {
      auto& [name, value] = line.fields[0];
      VariableKind kind = Kind(name, line.line);
      // Leans on the order of VariableKind: bool, int, float and text must come before all others.
      if (kind > VariableKind::Text) throw ContentFault(line.line, "only bool, int, float and text can be compared");
      fields.push_back({"variable", WordValue(line.line, name)});
      fields.push_back({"value", ReadValue(kind, value)});
    }
    return RecordValue(line.line, std::move(fields));
  }

  void ReadAction(const TextLine& line, TextValue& actions) const {
    if (line.words.size() != 1) throw ContentFault(line.line, "this should read: ACTION setting=value, or: to STATE");
    std::vector<TextField> given = line.fields;
    for (const TextLine& more : line.below) {
      if (!more.words.empty()) throw ContentFault(more.line, Text("\"", more.Word(0), "\" can't stand among settings"));
      given.insert(given.end(), more.fields.begin(), more.fields.end());
    }
    if (line.Word(0) == "set" || line.Word(0) == "add") {
      // One action for each setting, in their order: "set a=1 b=2" makes two.
      for (const TextField& each : given) actions.items.push_back(ReadChange(line, each));
      return;
    }
    const ClassInfo* type = ClassInfo::Find(line.Word(0));
    const ClassInfo& wanted = ClassInfo::Of<StateAction>();
    if (!type || !type->make || !type->IsA(wanted)) {
      // These two are words of the text and not classes, so the hint has to be told of them.
      std::vector<std::string_view> known{"set", "add"};
      for (const ClassInfo* each : ClassInfo::All()) {
        if (each->make && each->IsA(wanted)) known.push_back(each->ShortName());
      }
      throw ContentFault(line.line, Text("no action is called ", line.Word(0), DidYouMean(line.Word(0), known)));
    }
    for (TextField& each : given) {
      const TypeInfo& member = *type->allFields[FindMember(*type, each.name, each.value.line)]->type;
      // A list of names is turned item by item, since each item needs a record of its own.
      if (member.kind == TypeKind::List) {
        for (TextValue& item : each.value.items) ReadName(*member.element, item);
      } else {
        ReadName(member, each.value);
      }
    }
    actions.items.push_back(Made(line.line, std::string(line.Word(0)), std::move(given)));
  }

  // "set count=3", "add count=-1"
  TextValue ReadChange(const TextLine& line, const TextField& change) const {
    const VariableKind kind = Kind(change.name, line.line);
    TextField variable{"variable", RecordValue(line.line, {{"name", WordValue(line.line, change.name)}})};
    if (line.Word(0) == "add") {
      if (kind != VariableKind::Int && kind != VariableKind::Float) {
        throw ContentFault(line.line, Text(change.name, " is no number"));
      }
      // Called only for its check, which refuses 0.5 for an int; the amount itself goes in as
      // written.
      ReadValue(kind, change.value);
      return Made(line.line, "AddToVariable", {std::move(variable), {"amount", change.value}});
    }
    // Leans on the order of VariableKind as well: scene objects, assets and arrays must come last.
    if (kind >= VariableKind::SceneObject) throw ContentFault(line.line, "use CopyVariable for objects and lists");
    return Made(line.line, "SetVariable", {std::move(variable), {"value", ReadValue(kind, change.value)}});
  }

  static TextValue Made(int line, std::string type, std::vector<TextField> members) {
    return RecordValue(
        line, {{"type", WordValue(line, std::move(type))}, {"members", RecordValue(line, std::move(members))}});
  }

  // Settings that name a variable or an event are written as that name alone.
  void ReadName(const TypeInfo& type, TextValue& value) const {
    if (type.target == &ClassInfo::Of<VariableName>()) {
      // Called only because it throws for an unknown variable; the kind doesn't matter here.
      Kind(value.text, value.line);
    } else if (type.target == &ClassInfo::Of<EventName>()) {
      if (!events.contains(value.text)) {
        throw ContentFault(value.line, Text("nothing comes of ", value.text, DidYouMean(value.text, events)));
      }
    } else {
      return;
    }
    value = RecordValue(value.line, {{"name", TextValue(value)}});
  }

  TextFile& file;
  Faults& faults;
  // With std::less<> the sets and the map can be searched by a string_view, as Kind() does.
  std::set<std::string, std::less<>> states, events;
  std::map<std::string, VariableKind, std::less<>> kinds;  // of the variables
};

const TextValue* FindField(const TextValue& record, std::string_view name) {
  auto found = std::ranges::find(record.fields, name, &TextField::name);
  return found == record.fields.end() ? nullptr : &found->value;
}

}

void ReadMachine(TextFile& file, Faults& faults) { MachineReader(file, faults).Run(); }

// The pointers in the result lead into the file's lines, so these must neither change nor go away
// while it is in use.
std::vector<MachineReference> FindMachineReferences(const TextFile& file) {
  std::vector<MachineReference> references;
  for (const TextValue& variable : file.lines[0].fields[0].value.items) {
    const std::string& typeName = FindField(variable, "type")->text;
    const TextValue *value = FindField(variable, "value"), *elements = FindField(variable, "elements");
    // Numbers and texts get SceneObject here too, as their type is empty; the test of the kind
    // below sorts them out.
    const ClassInfo* type = typeName.empty() ? &ClassInfo::Of<SceneObject>() : ClassInfo::Find(typeName);
    auto add = [&](const TextValue& holder) {
      const TextValue* text = FindField(holder, "text");
      // An array's own kind is just Array, so what its elements are stands in "elementKind".
      const std::string& kind = FindField(variable, elements ? "elementKind" : "kind")->text;
      if (text && !text->text.empty() && (kind == "SceneObject" || kind == "Object"))
        references.push_back({type, text});
    };
    if (value) add(*value);
    if (elements) std::ranges::for_each(elements->items, add);
  }
  return references;
}

}
