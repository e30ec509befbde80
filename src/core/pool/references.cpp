/*
 * Ties saved numbers to living objects again. SetTarget stores the number of the target's
 * identifier beside the target itself. The two AssignAll methods later go through all living
 * references and look each number up in a table that FindReferenced builds anew from the
 * identifiers.
 */
#include "core/pool/references.h"

#include <unordered_map>

#include "core/utilities.h"

namespace Tillory::Core {

// Calls assign(reference, object) for each reference whose object is there. What a template refers to is its own.
template <class T, class Assign>
static void FindReferenced(const std::vector<T*>& references, Assign assign) {
  std::unordered_map<int32_t, SceneObject*> objects;
  for (auto& identifier : TYUtilities::FindAllComponentsOfType<TYIdentifier>()) {
    // emplace keeps the first entry, so of several copies with one ID the first found is taken. A
    // reference with the number 0 finds nothing and stays as it is.
    if (identifier->ID != 0) objects.emplace(identifier->ID, &identifier->object);
  }
  for (T* reference : references) {
    auto object = objects.find(reference->ObjectID);
    if (object != objects.end()) assign(*reference, *object->second);
  }
}

void RSceneObject::SetTarget(const Ref<SceneObject>& object) {
  auto identifier = object ? TYUtilities::GetIdentifier(*object) : nullptr;
  if (!identifier) return;
  ObjectID = identifier->ID;
  found = object;
}

void RSceneObject::AssignAllSceneObjects() {
  FindReferenced(All(), [](RSceneObject& reference, SceneObject& object) {
    if (!reference.found || !TYUtilities::IsTemplate(*reference.found)) reference.found = object;
  });
}

RComponent::RComponent(const Ref<Component>& component) {
  auto identifier = component ? TYUtilities::GetIdentifier(*component) : nullptr;
  if (!identifier) return;
  ObjectID = identifier->ID;
  found = component;
}

// A component without an identifier clears number, class and target, whereas
// RSceneObject::SetTarget then keeps the old ones. The assignment leaves the reference's place in
// the list alone.
void RComponent::SetTarget(const Ref<Component>& component) {
  *this = RComponent(component);
  if (found) typeID = static_cast<uint32_t>(found->Class().TypeId());
}

void RComponent::AssignAllComponents() {
  FindReferenced(All(), [](RComponent& reference, SceneObject& object) {
    const ClassInfo* type = reference.typeID ? ClassInfo::Find(static_cast<int32_t>(reference.typeID)) : nullptr;
    if (!type || (reference.found && TYUtilities::IsTemplate(reference.found->object))) return;
    // Cleared first: if the object is there but has no component of that class, the reference ends
    // empty.
    reference.found = nullptr;
    for (auto& component : object.Components()) {
      if (component->Class().IsA(*type)) {
        reference.found = *component;
        break;
      }
    }
  });
}

}
