/*
 * Cakes are stacked on a stand, decorated there and cut slice by slice. The stand's socket first
 * asks whether to ignore a toy; once one has arrived the stand checks again, then arranges its
 * tower or hands the decoration on to a socket in one of the cakes. A tap goes from the touched
 * cake up to the stand, which cuts its topmost cake, whichever was touched. The stand keeps no
 * list: Cakes() reads the tower from the socket's toys, lowest first, and the rest is worked out
 * from that order.
 */
#include "locations/bakery/cake_stand.h"

#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "locations/bakery/cake_handler.h"
#include "locations/bakery/cake_socket.h"

namespace Tillory::Custom::Bakery {

using Extensions::TYEDataHolder;

// ---- TYCCakeDecorHandler

void TYCCakeDecorHandler::OnCreated() {
  TYInteractive::OnCreated();
  // It hears of a press before the spawner does, which would cut at a mere touch.
  clickable->OnPointerDown.Add(*this, &TYCCakeDecorHandler::PressToCut);
  clickable->OnPointerUp.Add(*this, &TYCCakeDecorHandler::Tap);
  spawner->OnDraggableSpawned.Add(*this, &TYCCakeDecorHandler::HandOverDecorations);
  if (!Needs(Draggable(), "a toy")) return;
  Draggable()->socketIgnoreInterogations.Add(*this, &TYCCakeDecorHandler::IgnorePaperBagsInterogations);
  Draggable()->OnDestroyEvent.Add(*this, &TYCCakeDecorHandler::SendDecorationsHome);
}

// Without a data holder the type is -1, so that cakes without one all count as the same type and
// can be stacked.
int TYCCakeDecorHandler::Type() const {
  auto data = GetComponent<TYEDataHolder>();
  return data ? data->ints : -1;
}

bool TYCCakeDecorHandler::IgnorePaperBagsInterogations(TYSocket& socket) {
  auto holder = socket.DraggableParent();
  // A socket that belongs to no draggable is not ignored. The match is on part of the object's
  // name, so renaming such a bag changes what happens here.
  return holder && holder->object.name.find("Paper bag") != std::string::npos;
}

// ---- Its decorations

Ref<TYSocket> TYCCakeDecorHandler::PlaceFor(const TYDraggableObject& decoration) const {
  auto data = decoration.GetComponent<TYEDataHolder>();
  // The list stays empty for a decoration of another kind, for one without data and for a locked
  // top, and the search then ends in nullptr. The sides fill up in the order left, centre, right.
  std::vector<Ref<TYSocket>> places;
  if (data && data->strings == "topDecoration" && !topDecorationLocked) places = {topDecoration};
  if (data && data->strings == "sideDecoration") places = {leftDecoration, centerDecoration, rightDecoration};
  auto free = std::ranges::find_if(places, [](auto& place) { return place && !place->FirstToy(); });
  return free == places.end() ? nullptr : *free;
}

void TYCCakeDecorHandler::HandOverDecorations(Sender, TYDraggableObject& slice) {
  if (auto plate = slice.GetComponent<TYCBakerySlice>()) plate->TakeShareOf(*this, spawner->itemsLeft);
}

void TYCCakeDecorHandler::SendDecorationsHome() { CakePlaces::SendDecorationsHome(*this); }

// ---- On a stand

void TYCCakeDecorHandler::SetOnStand(bool isOnStand, bool isTop) {
  // On a stand the cake's own colliders give way to the tap area, and off it they come back. Only
  // a cake with another one above it has its top locked.
  SetColliders(!isOnStand);
  clickable->SetCollider(isOnStand);
  TogglePlate(!isOnStand);
  topDecorationLocked = isOnStand && !isTop;
}

void TYCCakeDecorHandler::TogglePlate(bool isShown) {
  for (auto& part : transform.GetComponentsBelow<Transform>(true)) {
    if (part->object.name == "Plate") return part->object.SetActive(isShown);
  }
}

void TYCCakeDecorHandler::PressToCut() { spawner->canSpawn = false; }

void TYCCakeDecorHandler::Tap() {
  if (auto stand = GetComponentAbove<TYCCakeBuilderUpdated>()) stand->CutTop();
}

void TYCCakeDecorHandler::CutSlice() {
  // The spawner is open for this one call and shut again before the early return, so that a failed
  // cut leaves it shut too.
  spawner->canSpawn = true;
  bool isCut = spawner->GenerateNewItem();
  spawner->canSpawn = false;
  if (!isCut) return;
  // The slice's place follows from what is left after the cut: with 4 left it lies 0.8 to the
  // right of the cake, with 2 in its middle, with 0 it lies 0.8 to the left.
  TYDraggableObject& slice = *spawner->SpawnedDraggable();
  TYUtilities::FreeTransform(slice);
  // The cake may be shrunk to the scale of its layer, but a slice has its full size whichever
  // layer it came from.
  slice.SetScale({1, 1});
  // Side by side, from right to left, as they lay in the cake.
  slice.SetWorldPosition(WorldPosition() + Vector2{0.4f * static_cast<float>(spawner->itemsLeft - 2), 0});
  slice.BeginDrop();
  // Destroying the cake also raises OnDestroyEvent, which runs SendDecorationsHome.
  if (spawner->itemsLeft == 0) Draggable()->DestroyMe();
}

// ---- Where it could go

void TYCCakeDecorHandler::OnPointerDown(Sender, Vector2) {
  // Counted only once, so that picking up a cut cake later can't make it pass for a full one.
  // While this is -1, IsFull() is false for any count from zero up.
  if (totalSlices < 0) totalSlices = spawner->itemsLeft;
  stands = Scene::Current().FindAll<TYCCakeBuilderUpdated>();
}

void TYCCakeDecorHandler::OnPointerHold(Sender, Vector2) {
  std::vector<Ref<Transform>> places;
  for (auto& stand : stands) {
    // The stands were gathered at the press, and one may have gone since then.
    if (stand) std::ranges::copy(stand->FreeLayers(*this), std::back_inserter(places));
  }
  previews.Show(*this, places, 0.25f, "Plate");
}

// ---- TYCCakeBuilderUpdated

void TYCCakeBuilderUpdated::OnCreated() {
  socket->draggableIgnoreInterogations.Add(*this, &TYCCakeBuilderUpdated::Socket_DraggableIgnoreInterogations);
  socket->OnReceivedObject.Add(*this, &TYCCakeBuilderUpdated::Socket_OnReceivedObject);
  socket->OnRemovedObject.Add(*this, &TYCCakeBuilderUpdated::Socket_OnRemovedObject);
}

std::vector<Ref<TYCCakeDecorHandler>> TYCCakeBuilderUpdated::Cakes(const TYDraggableObject* coming) const {
  std::vector<Ref<TYCCakeDecorHandler>> cakes;
  for (auto& toy : socket->Toys()) {
    auto cake = toy->GetComponent<TYCCakeDecorHandler>();
    if (cake && toy.Get() != coming) cakes.push_back(cake);
  }
  return cakes;
}

std::vector<Ref<Transform>> TYCCakeBuilderUpdated::Layers() const {
  std::vector<Ref<Transform>> layers;
  // The order in which the markers are found matters: Arrange() puts cake number i on layer number
  // i, so the lowest layer has to come first.
  for (auto& layer : socket->GetComponentsBelow<TYCBakeryCakeSocketDummy>()) layers.push_back(layer->transform);
  return layers;
}

// ---- What it takes

// Its tower is finished, or is being eaten.
bool TYCCakeBuilderUpdated::IsClosed(const std::vector<Ref<TYCCakeDecorHandler>>& cakes) const {
  return !cakes.empty() && (cakes.back()->topDecoration->FirstToy() || !cakes.back()->IsFull());
}

std::vector<Ref<Transform>> TYCCakeBuilderUpdated::FreeLayers(const TYCCakeDecorHandler& cake) const {
  // The cake itself is left out, as it may be among the socket's toys already. Otherwise a first
  // cake on a stand with one layer would count as 1 of 1 and be turned away.
  auto cakes = Cakes(cake.GetComponent<TYDraggableObject>().Get());
  auto layers = Layers();
  bool fits = cakes.empty() || cakes.front()->Type() == cake.Type();
  if (!fits || !cake.IsFull() || IsClosed(cakes) || cakes.size() >= layers.size()) return {};
  // With one cake on three layers the first is erased and two are returned. Arrange() will use the
  // lower of these.
  layers.erase(layers.begin(), layers.begin() + std::ssize(cakes));
  return layers;
}

Ref<TYSocket> TYCCakeBuilderUpdated::PlaceFor(const TYDraggableObject& decoration) const {
  auto cakes = Cakes();
  // A decoration on top of the highest cake closes the whole stand, for side decorations as well.
  if (IsClosed(cakes)) return nullptr;
  // Goes from the lowest cake up, so that the sides below are filled before those above.
  for (auto& cake : cakes) {
    if (auto place = cake->PlaceFor(decoration)) return place;
  }
  return nullptr;
}

bool TYCCakeBuilderUpdated::Socket_DraggableIgnoreInterogations(TYDraggableObject& toy, Vector2) {
  auto cake = toy.GetComponent<TYCCakeDecorHandler>();
  return cake ? FreeLayers(*cake).empty() : !PlaceFor(toy);
}

// ---- What it does with it

void TYCCakeBuilderUpdated::Socket_OnReceivedObject(Sender, TYDraggableObject& toy) {
  if (auto cake = toy.GetComponent<TYCCakeDecorHandler>()) {
    bool isNew = socket->IsPlayingSoundThisReceive();  // and not back after a restart, perhaps half eaten
    return isNew && FreeLayers(*cake).empty() ? socket->Discard(toy) : Arrange();
  }
  auto place = PlaceFor(toy);
  if (!place) return socket->Discard(toy);
  // Decorations only pass through this socket. Taking them out keeps its spare room free for the
  // next thing to come.
  socket->Remove(toy);
  place->Receive(toy, {.playSound = false});  // the stand makes it
  toy.SetScale({0.95f, 0.95f});
  // Without its drag collider the decoration isn't picked up off the cake by itself.
  if (auto grip = toy.Physics()->DraggableCollider()) grip->SetEnabled(false);
}

void TYCCakeBuilderUpdated::Socket_OnRemovedObject(Sender, TYDraggableObject& toy) {
  // The cake gets its colliders and plate back and its top is unlocked. Arrange() then makes the
  // last of those that remain the topmost, which unlocks that one's top.
  if (auto cake = toy.GetComponent<TYCCakeDecorHandler>()) cake->SetOnStand(false, false);
  Arrange();
}

void TYCCakeBuilderUpdated::Arrange() {
  auto cakes = Cakes();
  auto layers = Layers();
  // Ends with the shorter list, so a cake beyond the last layer keeps its place and scale.
  for (size_t i = 0; i < cakes.size() && i < layers.size(); ++i) {
    cakes[i]->SetLocalPosition(layers[i]->LocalPosition());
    cakes[i]->SetScale(layers[i]->LocalScale());
    cakes[i]->SetOnStand(true, i + 1 == cakes.size());
  }
}

void TYCCakeBuilderUpdated::CutTop() {
  auto cakes = Cakes();
  if (!cakes.empty()) cakes.back()->CutSlice();
}

}
