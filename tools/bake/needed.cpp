/*
 * Reports each needed setting that a component leaves out or leaves empty, walking a tree of nodes
 * from the top down and judging records by what their fields hold.
 */
#include "tools/bake/needed.h"

#include <algorithm>

namespace Tillory {

static bool IsEmpty(const TextValue& value) {
  double number = 1;
  switch (value.kind) {
    case TextValue::Word:
      return value.text == "none" || (ReadNumber(value.text, number) && number == 0);
    case TextValue::Quoted:
      return value.text.empty();
    case TextValue::Record:
      // Fields of 0 and "" make an empty record, 0 and 5 do not; a record without fields counts as
      // empty.
      return std::ranges::all_of(value.fields, [](auto& field) { return IsEmpty(field.value); });
    default:
      return value.items.empty();
  }
}

void CheckNeeded(const ContentComponent& component, std::string_view owner, const std::string& file, int line,
                 Faults& faults) {
  auto& fields = component.type->allFields;
  for (size_t place = 0; place < fields.size(); ++place) {
    if (!fields[place]->isNeeded) continue;
    // A member that is absent and one set to an empty value fail alike; `place` is the index in
    // allFields.
    auto isSet = [&](const SetMember& member) { return member.place == place && !IsEmpty(*member.value); };
    if (std::ranges::none_of(component.members, isSet))
      faults.Add(file, line,
                 Text(owner, " lacks a setting: ", component.type->ShortName(), " ", fields[place]->name, "="));
  }
}

void CheckNeeded(const ContentNode& node, Faults& faults) {
  for (auto& component : node.components) CheckNeeded(component, node.name, node.file->file, node.line, faults);
  for (auto& child : node.children) CheckNeeded(*child, faults);
}

}
