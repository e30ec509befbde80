/*
 * Hands out a cake slice by slice. _currentState is the index of the picture that shows and goes
 * down by one with each slice, until taps at 0 do nothing. A tap first makes room among the slices
 * lying about, then copies a new one, redraws the cake and drops the copy at the finger. The
 * cherry leaves with the first slice and returns to the last cake picture when that slice is
 * destroyed.
 */
#include "locations/bakery/window_cake.h"

#include "core/pool/identifier.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Bakery {

static constexpr int lowerTier = 4, mostSlices = 9;

void TYCEntranceWindowCakeHandler::OnStarted() {
  TakeCherryBack();
  Show();
}

void TYCEntranceWindowCakeHandler::Show() {
  for (int i = 0; i < std::ssize(cakeStates); ++i) {
    // Above the lower tier two pictures show: state 6 shows 6 and 4, state 3 shows 3 alone, and
    // state 0 shows none.
    bool isShown = i > 0 && (i == _currentState || (i == lowerTier && _currentState > lowerTier));
    if (auto& state = cakeStates[static_cast<size_t>(i)]) state->SetActive(isShown);
  }
}

// All copies have the number of what they were copied from.
std::vector<Ref<TYDraggableObject>> TYCEntranceWindowCakeHandler::SlicesAbout() const {
  std::vector<Ref<TYDraggableObject>> slices;
  auto own = slice->GetComponent<TYIdentifier>();
  for (auto& each : TYUtilities::FindAllComponentsOfType<TYIdentifier>()) {
    // Leaves out the original slice, which must remain to be copied. If it has no identifier, the
    // list stays empty.
    auto toy = own && each->ID == own->ID && each != own ? each->GetComponent<TYDraggableObject>() : nullptr;
    if (toy) slices.push_back(toy);
  }
  return slices;
}

void TYCEntranceWindowCakeHandler::OnPointerDown(Sender, Vector2 finger) {
  if (_currentState < 1) return;
  if (auto slices = SlicesAbout(); std::ssize(slices) >= mostSlices) {
    // Prefers a slice that neither moves nor sits in a socket; if there is none, the first one
    // found has to go. With nine about, one goes and the new one makes nine again.
    auto lies = std::ranges::find_if(slices, [](auto& each) { return !each->IsMoving() && !each->HoldingSocket(); });
    (lies == slices.end() ? slices.front() : *lies)->DestroyMe();
  }
  SceneObject& piece = Copy(*slice, &transform);
  auto toy = piece.GetComponent<TYDraggableObject>();
  // Stands before the count goes down, so a failed copy costs the cake nothing.
  if (!Needs(toy, "a slice that can be carried")) return Destroy(&piece);
  piece.transform.SetPosition({finger, 0});
  --_currentState;
  Show();
  if (std::exchange(_firstSlice, false)) {
    topDecoration->transform.SetParent(&piece.transform);
    topDecoration->transform.SetLocalPosition({});
    // The cherry is now a child of the piece and would be destroyed with it. Several parts may
    // report the end, which does no harm, as TakeCherryBack sets the same values each time.
    for (auto& part : piece.GetComponents<TYBehaviour>())
      part->OnDestroyEvent.Add(*this, &TYCEntranceWindowCakeHandler::TakeCherryBack);
  }
  toy->BeginDrop();
  toy->Physics()->AddForce({Random::Range(-160.f, 160.f), 0});  // aside, or each would hide the one before
  // The next tap is for the cake, too.
  if (auto grip = toy->Physics()->DraggableCollider()) SwitchOffFor(*grip, 0.6f);
}

void TYCEntranceWindowCakeHandler::TakeCherryBack() {
  // Needs a list with at least one entry, since back() is undefined on an empty one; the entry
  // itself may be null.
  if (!cakeStates.back()) return;
  Transform& cherry = topDecoration->transform;
  cherry.SetParent(&cakeStates.back()->transform);
  cherry.SetLocalPosition({});
  // Angle and scale are reset too, so that nothing remains of how the slice lay.
  cherry.SetLocalAngle(0);
  cherry.SetLocalScale({1, 1, 1});
}

}
