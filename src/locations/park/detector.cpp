/*
 * Tells listeners of a contact only after eventsDelay, exempts chosen colliders from contact at
 * creation, and lists on request what its own collider touches, or nothing without one.
 */
#include "locations/park/detector.h"

#include "engine/physics/collider.h"

namespace Tillory::Custom {

void TYCFrosk1Detector::OnCreated() {
  auto own = GetComponent<Collider>();
  for (auto& other : ignoreColliders2D) {
    if (own && other) IgnoreContacts(*own, *other);
  }
}

std::vector<Ref<Collider>> TYCFrosk1Detector::Touched() const {
  auto own = GetComponent<Collider>();
  return own ? TouchedBy(*own, {.layers = touchContactFilter}) : std::vector<Ref<Collider>>();
}

Routine TYCFrosk1Detector::Report(Contact contact) {
  co_await Seconds(eventsDelay);
  onContactEnter(*this, contact);
}

}
