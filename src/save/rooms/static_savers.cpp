#include "save/rooms/static_savers.h"

#include <cstring>

#include "core/pool/identifier.h"
#include "core/reports/logging.h"
#include "save/rooms/saver_text.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void StaticSaverBase::OnCreated() {
  if (ID == 0) return TYCDebugLogDisplayer::OwnPrinter(*this, "  ID==0");
  registeredId = ID;
  if (TYSharing::Instance().staticSaves.AddListener(ID, *this)) return;
  registeredId = 0;
  TYCDebugLogDisplayer::OwnPrinter(*this, "  TYSharing.Instance.staticSaves already contains this id ", ID);
}

void StaticSaverBase::OnDestroyed() {
  if (ID == 0) TYCDebugLogDisplayer::OwnPrinter(*this, "  ID==0");
  if (registeredId != 0) TYSharing::Instance().staticSaves.RemoveListener(registeredId, *this);
}

std::string TransformSaver::GetData() {
  return AsciiText({{"localPosition", NamedParts("xyz", &transform.LocalPosition().x)},
                    {"localScale", NamedParts("xyz", &transform.LocalScale().x)},
                    {"localRotation", NamedParts("xyzw", &transform.LocalRotation().x)}});
}

void TransformSaver::SetData(std::string_view data) {
  const Json json = ParseJson(data);
  Vector3 position, scale;
  Quaternion rotation;
  ReadNamedParts(json.at("localPosition"), "xyz", &position.x);
  ReadNamedParts(json.at("localScale"), "xyz", &scale.x);
  ReadNamedParts(json.at("localRotation"), "xyzw", &rotation.x);
  transform.SetLocalPosition(position);
  transform.SetLocalScale(scale);
  transform.SetLocalRotation(rotation);
}

std::string ChildrensActiveSaver::GetData() {
  childrens.clear();
  for (auto& identifier : GetComponentsBelow<TYIdentifier>(true))
    childrens.push_back({identifier->ID, identifier->object.IsActiveSelf()});
  return WriteRecord(Class(), this);
}

void ChildrensActiveSaver::SetData(std::string_view data) {
  if (!ReadRecord(Class(), this, data)) return LogError(*this, ": its saved children can't be read");
  auto identifiers = GetComponentsBelow<TYIdentifier>(true);
  for (auto& child : childrens) {
    auto isIt = [&](const Ref<TYIdentifier>& identifier) { return identifier && identifier->ID == child.ID; };
    auto found = std::ranges::find_if(identifiers, isIt);
    if (found == identifiers.end() || (*found)->object.IsActiveSelf() == child.activeSelf) continue;
    (*found)->object.SetActive(child.activeSelf);
  }
}

namespace {

// Calls for all members that hold values and not references: of a component those of its own classes, up to what all
// props have in common.
template <class Visit>
void VisitValues(const ClassInfo& type, Visit visit) {
  for (const ClassInfo* at = &type; at && at != &ClassTable<Core::TYBehaviour>::info; at = at->base) {
    for (const FieldInfo& field : at->fields) {
      const TypeInfo& kind = *field.type;
      bool isList = kind.kind == TypeKind::List;
      if (!field.saved || !kind.IsStored() || kind.kind == TypeKind::Reference) continue;
      if (!isList || kind.element->kind == TypeKind::Record) visit(field);
    }
  }
}

Json WriteValues(const ClassInfo& type, void* owner) {
  Json json = Json::object();
  VisitValues(type, [&](const FieldInfo& field) {
    FieldAccess access(field, owner);
    Json& member = json[field.name];
    const TypeInfo& kind = *field.type;
    if (kind.kind == TypeKind::Record) {
      member = WriteValues(*kind.target, access.Get());
    } else if (kind.kind == TypeKind::List || kind.kind == TypeKind::OptionalRecord) {
      member = Json::array();
      for (size_t i = 0; i < kind.count(access.Get()); ++i)
        member.push_back(WriteValues(*kind.element->target, kind.item(access.Get(), i)));
    } else {
      member = ToJson(kind, access.Get());
    }
  });
  return json;
}

void ReadValues(const ClassInfo& type, void* owner, const Json& json) {
  VisitValues(type, [&](const FieldInfo& field) {
    auto member = json.find(field.name);
    if (member == json.end() || member->is_null()) return;
    FieldAccess access(field, owner);
    const TypeInfo& kind = *field.type;
    if (kind.kind == TypeKind::Record) {
      ReadValues(*kind.target, access.Get(), *member);
    } else if (kind.kind == TypeKind::List || kind.kind == TypeKind::OptionalRecord) {
      kind.resize(access.Get(), member->size());
      for (size_t i = 0; i < kind.count(access.Get()); ++i)
        ReadValues(*kind.element->target, kind.item(access.Get(), i), (*member)[i]);
    } else {
      FromJson(kind, access.Get(), *member);
    }
    access.Store();
  });
}

}

std::string TYComponentSaver::GetData() { return AsciiText(WriteValues(component->Class(), component.Get())); }

void TYComponentSaver::SetData(std::string_view data) {
  if (data.empty()) return;
  ReadValues(component->Class(), component.Get(), ParseJson(data));
  if (auto* listener = dynamic_cast<StaticLoaded*>(component.Get())) listener->LoadedStaticData();
}

}
