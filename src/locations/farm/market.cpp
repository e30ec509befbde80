/*
 * Sells what comes into the socket: each arrival adds a coin, and the item waits in sold until
 * MoveBack destroys it two seconds later. The lid opens for the first item in sold and shuts when
 * Socket_RemovedObject takes out the last one. Only that method shortens the list.
 */
#include "locations/farm/market.h"

#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::FarmHouse {

constexpr float lidOpen = -1.5f, lidShut = -0.873f, lidSeconds = 2;
constexpr int mostCoins = 9999;  // that the board shows

void TYCFarmHouseMarket::OnStarted() {
  RestsHere(lid->transform);
  UpdateBalance();
  auto socket = GetComponentBelow<TYSocket>(true);
  if (!Needs(socket, "its socket")) return;
  socket->OnReceivedObject.Add(*this, &TYCFarmHouseMarket::Socket_ReceivedObject);
  socket->OnRemovedObject.Add(*this, &TYCFarmHouseMarket::Socket_RemovedObject);
}

void TYCFarmHouseMarket::UpdateBalance() {
  if (balance > mostCoins || numbers.size() < 10) return;
  int left = balance;
  // A balance of 305 puts 5, 0 and 3 on the first three places and leaves the others as they are.
  // Place 0 is drawn even when nothing is left, so a balance of 0 shows its digit.
  for (size_t place = 0; place < boardNumbers.size() && (left > 0 || place == 0); ++place, left /= 10) {
    if (boardNumbers[place]) boardNumbers[place]->sprite = numbers[left % 10];
  }
}

void TYCFarmHouseMarket::Socket_ReceivedObject(TYSocket&, TYDraggableObject& item) {
  item.SetColliders(false);
  ++balance;
  UpdateBalance();
  PlaySound(sellSound, {.is3D = true, .target = transform});
  if (partInst) partInst->Play();
  // Asked before push_back, so that only the first of several items moves the lid.
  if (sold.empty()) MoveLid(lidOpen);
  sold.push_back(item);
  StartRoutine(MoveBack(item));
}

Routine TYCFarmHouseMarket::MoveBack(Ref<TYDraggableObject> item) {
  co_await Seconds(lidSeconds);
  // An item that was taken back in the meantime is no longer in sold and must not be destroyed.
  if (item && std::ranges::count(sold, item)) item->DestroyMe();
}

// Its basket may want it back earlier, and hand it out again.
void TYCFarmHouseMarket::Socket_RemovedObject(TYSocket&, TYDraggableObject& item) {
  if (!std::erase(sold, Ref(item))) return;
  item.SetColliders(true);
  if (sold.empty()) MoveLid(lidShut);
}

void TYCFarmHouseMarket::MoveLid(float height) {
  Tween::MoveTo(*lid, {.y = height, .time = lidSeconds, .islocal = true});
}

// What is sold is gone, and counted once.
void TYCFarmHouseMarket::OnBeforeSave() {
  // DestroyMe can lead to Socket_RemovedObject, which erases from sold, so the loop runs over a
  // copy.
  for (auto& item : std::vector(sold)) {
    if (item) item->DestroyMe();
  }
}

}
