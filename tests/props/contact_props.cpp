/*
 * Each contact or trigger becomes one line in a list that all Feelers share. Both Write overloads
 * end in the one for colliders, which stores the line before it destroys anything.
 */
#include "tests/props/contact_props.h"

#include "engine/physics/collider.h"

namespace Tillory::Test {

std::vector<std::string> Feeler::lines;

std::string Feeler::Take() {
  std::string all;
  // The exchange empties the shared list, so a second call straight after returns "".
  for (auto& line : std::exchange(lines, {})) all += (all.empty() ? "" : ", ") + line;
  return all;
}

void Feeler::Write(const char* what, const Contact& contact) {
  last = contact;
  Write(what, *contact.other);
}

void Feeler::Write(const char* what, const Collider& other) {
  lines.push_back(object.name + what + other.object.name);
  if (destroy) DestroyNow(destroy);
}

void Feeler::OnContactPersists(const Contact& contact) {
  if (tellsPersisting) Write(" stands on ", contact);
}

void Feeler::OnTriggerPersists(Collider& other) {
  if (tellsPersisting) Write(" still sees ", other);
}

}
