/*
 * Food below a cover is hidden and out of reach until the cover goes. The small table knows its
 * cover by number and remembers it in capac, while TYCCapac is the lid itself and listens to the
 * dish only as long as it lies on it. Both must also deal with food that comes or goes below the
 * cover, since SetCovered reaches only what is in the dish at that moment.
 */
#include "locations/hotel/lids.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "locations/hotel/socket_adjusters.h"

namespace Tillory::Custom::Hotel {

static void SetHidden(TYDraggableObject& toy, bool isHidden) {
  SetWithinReach(toy.object, !isHidden);
  if (auto mark = toy.GetComponent<TYOutOfReach>()) mark->conceals = isHidden;  // also from the pool, which shows it
  if (auto pictures = toy.Sprites()) pictures->SetActive(!isHidden);
}

static void SetCovered(TYSocket& dish, const TYDraggableObject& lid, bool isCovered) {
  // Without its collider the dish takes no touches while covered. The lid is left out below, or
  // nobody could lift it again.
  SwitchOnOrOff(dish.Collider(), !isCovered);
  for (auto& toy : dish.Toys()) {
    if (toy != lid) SetHidden(*toy, isCovered);
  }
}

// ---- TYCHotelSmallTable

void TYCHotelSmallTable::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "its socket"))
    HearComingAndGoing(*socket, *this, &TYCHotelSmallTable::HandleRecieve, &TYCHotelSmallTable::HandleRemove);
}

void TYCHotelSmallTable::HandleRecieve(TYSocket& socket, TYDraggableObject& toy) {
  auto data = toy.GetComponent<Extensions::TYEDataHolder>();
  // With offsetX 2, the cover goes to 0, the left one to 2 and the right one to -2. The cover has
  // to stay first, as it is recognised by that place further down.
  const std::pair<int32_t, float> places[] = {{rcapac, 0}, {rleftSpawn, offsetX}, {rrightSpawn, -offsetX}};
  auto* place = data ? std::ranges::find(places, data->ints, &std::pair<int32_t, float>::first) : std::end(places);
  if (place != std::end(places)) {
    toy.SetLocalPositionX(place->second);
    SeatOnFloor(toy);
  }
  if (place == std::begin(places)) capac = toy;
  // This runs for each arrival, so food that comes while the cover is on is hidden, too.
  if (capac) SetCovered(socket, *capac, true);
}

void TYCHotelSmallTable::HandleRemove(TYSocket& socket, TYDraggableObject& toy) {
  if (toy != capac) return SetHidden(toy, false);  // the pool has taken it from below the cover
  SetCovered(socket, toy, false);
  capac = nullptr;
}

// ---- TYCCapac

void TYCCapac::OnOverSocketRecieve(TYDraggableObject& lid, TYSocket& dish) {
  // The lid is centred on any dish, but covers only one with socketTag.
  lid.SetWorldPositionX(dish.WorldPositionX());
  if (!dish.HasTag(socketTag)) return;
  SetCovered(dish, lid, true);
  HearComingAndGoing(dish, *this, &TYCCapac::HandleCame, &TYCCapac::HandleLeft);
}

void TYCCapac::OnRemovedFromSocket(TYDraggableObject& lid, TYSocket& dish) {
  if (!dish.HasTag(socketTag)) return;
  // If these stayed, food that came later would vanish in an open dish.
  dish.OnReceivedObject.Remove(*this, &TYCCapac::HandleCame);
  dish.OnRemovedObject.Remove(*this, &TYCCapac::HandleLeft);
  SetCovered(dish, lid, false);
}

// Eaten food comes back to its dish, also below a lid.
void TYCCapac::HandleCame(TYSocket&, TYDraggableObject& toy) {
  if (toy != Draggable()) SetHidden(toy, true);
}

void TYCCapac::HandleLeft(Sender, TYDraggableObject& toy) {
  // Food that has left is no longer among the toys of the dish, so lifting the lid would not show
  // it again.
  if (toy != Draggable()) SetHidden(toy, false);
}

}
