/*
 * Answers what sockets and toys ask before they notice each other. Each filter adds its handler on
 * start, and true means that the other one is ignored. Two of them share one judgement by tag and
 * data; the third goes by name alone.
 */
#include "extensions/behaviours/sockets/accept_filters.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Extensions {

bool TagAndDataFilter::Ignores(const SceneObject& other) const {
  auto lists = [](const std::vector<std::string>& list, const std::string& value) {
    return !value.empty() && std::ranges::count(list, ToLower(value)) > 0;
  };
  // A listed tag settles it either way; an unlisted one leaves the choice to the data.
  if (useTag && lists(tagName, other.tag)) return ignoreTag;
  auto data = other.GetComponent<TYEDataHolder>();
  if (!data) return false;
  // With 3 listed and ignoreInt off, 3 gives true == false and is accepted, while 4 gives false ==
  // false and is ignored.
  if (useInt) return lists(intVal, std::to_string(data->ints)) == ignoreInt;
  return useString && lists(stringVal, data->strings) == ignoreString;
}

void TYEAllowDraggable::OnStarted() {
  if (auto socket = GetComponent<TYSocket>())
    socket->draggableIgnoreInterogations.Add(*this, &TYEAllowDraggable::HandleIgnore);
}

bool TYEAllowDraggable::HandleIgnore(TYDraggableObject& draggable, Vector2) { return Ignores(draggable.object); }

void TYEAllowSocket::OnStarted() {
  if (auto draggable = GetComponent<TYDraggableObject>())
    draggable->socketIgnoreInterogations.Add(*this, &TYEAllowSocket::HandleIgnore);
}

bool TYEAllowSocket::HandleIgnore(TYSocket& socket) { return Ignores(socket.object); }

}

namespace Tillory::Custom {

void TYESocketOnlyReceiveDragsWithName::OnStarted() {
  if (auto socket = GetComponent<TYSocket>())
    socket->draggableIgnoreInterogations.Add(*this, &TYESocketOnlyReceiveDragsWithName::IgnoreInterogation);
}

bool TYESocketOnlyReceiveDragsWithName::IgnoreInterogation(TYDraggableObject& draggable, Vector2) {
  // Upper and lower case differ here, and an empty list ignores every toy.
  return std::ranges::none_of(allowDraggablesWithName,
                              [&](auto& part) { return draggable.object.name.find(part) != std::string::npos; });
}

}
