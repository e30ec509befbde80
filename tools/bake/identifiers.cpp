/*
 * Walks a value and the description of its type side by side, through lists, optional records and
 * nested records, and hands out what the references to kept objects and components name.
 */
#include "tools/bake/identifiers.h"

#include "core/pool/references.h"

namespace Tillory {

void ForEachKeptReference(const TypeInfo& type, const TextValue& value,
                          const std::function<void(const TextValue&)>& found) {
  for (auto& item : value.items) {
    if (type.kind == TypeKind::List) ForEachKeptReference(*type.element, item, found);
  }
  if (type.kind == TypeKind::OptionalRecord) return ForEachKeptReference(*type.element, value, found);
  if (type.kind != TypeKind::Record) return;
  const ClassInfo& record = *type.target;
  // The walk ends at such a record: its "target" is handed on as written, and nothing below it is
  // visited.
  bool isKept = &record == &ClassInfo::Of<Core::RSceneObject>() || &record == &ClassInfo::Of<Core::RComponent>();
  for (auto& field : value.fields) {
    if (isKept && field.name == "target") found(field.value);
    auto member = std::ranges::find(record.allFields, field.name, &FieldInfo::name);
    if (!isKept && member != record.allFields.end()) ForEachKeptReference(*(*member)->type, field.value, found);
  }
}

}
