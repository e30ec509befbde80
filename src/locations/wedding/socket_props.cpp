#include "locations/wedding/socket_props.h"

#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

void TYCWeddingDisableBxclIfFull::OnReceivedObject(TYSocket&, TYDraggableObject&) {
  if (auto box = GetComponent<BoxCollider>()) SwitchOff(*box);
}

void TYCWeddingDisableBxclIfFull::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  if (auto box = GetComponent<BoxCollider>()) SwitchOn(*box);
}

}
