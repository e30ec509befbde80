/*
 * Hands out cake decorations and shows pale pictures of a held one where it could go. The
 * dispenser accepts only what it spawns itself, and destroys it when put back. The ghosts work out
 * the free places anew at each hold, each kind with its own Places, and give them to PalePictures.
 * The previewer does the same from a fixed list of items and sockets, and clears the pictures when
 * the toy is let go.
 */
#include "locations/bakery/cake_decorations.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "locations/bakery/cake_handler.h"
#include "locations/bakery/cake_socket.h"
#include "locations/bakery/cake_stand.h"

namespace Tillory::Custom::Bakery {

// ---- TYCCakesDecoratorSocket

void TYCCakesDecoratorSocket::OnCreated() {
  // Without targets it spawns at its own place. This is filled in before the base's OnCreated, so
  // that the base already finds it.
  if (spawnTargets.empty()) spawnTargets = {transform};
  TYConstantSpawner::OnCreated();
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "a socket")) return;
  socket->draggableIgnoreInterogations.Add(*this, &TYCCakesDecoratorSocket::IsOther);
  socket->OnDiscardObject.Add(*this, &TYCCakesDecoratorSocket::PutAway);
}

bool TYCCakesDecoratorSocket::IsOther(TYDraggableObject& toy, Vector2) {
  auto identifier = toy.GetComponent<TYIdentifier>();
  // True makes the socket ignore the toy: one without an identifier, or with an ID that isn't
  // spawned here.
  return !identifier || !std::ranges::count(prefabsToSpawn, identifier->ID);
}

// Another one is put down on it.
void TYCCakesDecoratorSocket::PutAway(Sender, TYDraggableObject& toy) { toy.DestroyMe(); }

}

namespace Tillory::Custom {

// ---- Ghosts

void DecorationGhost::OnPointerHold(Sender, Vector2) {
  PalePictures::Places places;
  for (auto& place : Places()) places.push_back(place->transform);
  ghosts.Show(*this, places, 0.5f);
}

void TYCBakeryCakeDecorationGhostEffect::OnPointerDown(Sender, Vector2) {
  // The whole scene is searched once per press; the holds that follow only go through this list.
  stands = Scene::Current().FindAll<Bakery::TYCCakeBuilderUpdated>();
}

std::vector<Ref<TYSocket>> TYCBakeryCakeDecorationGhostEffect::Places() {
  std::vector<Ref<TYSocket>> places;
  for (auto& stand : stands) {
    // A stand can disappear while the toy is held, so each is checked again.
    if (auto place = stand ? stand->PlaceFor(*Draggable()) : nullptr) places.push_back(place);
  }
  return places;
}

std::vector<Ref<TYSocket>> TYCBakeryDecorationGhostingEffectv2::Places() {
  // Kept from one hold to the next, and looked up again only while there is none.
  if (!cakeSocket) {
    auto table = TYUtilities::FindComponent<TYCBakeryCakeSocket>();
    cakeSocket = table ? table->Socket() : nullptr;
  }
  auto table = cakeSocket ? cakeSocket->GetComponent<TYCBakeryCakeSocket>() : nullptr;
  auto bottom = table ? table->BottomCake() : nullptr;
  if (!bottom) return {};
  std::vector<Ref<TYCBakeryCakeHandlerv2>> cakes{bottom->Top()};
  // With a single name only the top cake is considered. With more, all stacked cakes and the
  // bottom one are: two names on a bottom cake with two stacked on it give up to 3 × 2 = 6 places,
  // less the taken ones.
  if (socketNames.size() > 1) {
    cakes = bottom->Stacked();
    cakes.push_back(bottom);
  }
  std::vector<Ref<TYSocket>> places;
  for (auto& cake : cakes) {
    for (auto& name : socketNames) {
      auto place = CakePlaces::Find(*cake, name);
      if (place && !place->FirstToy()) places.push_back(place);
    }
  }
  return places;
}

}

namespace Tillory::Custom::Bakery {

// ---- TYCSocketItemPreviewer

void TYCSocketItemPreviewer::OnStarted() {
  for (auto& [item, sockets] : previewItems) {
    auto toy = item ? item->GetComponent<TYDraggableObject>() : nullptr;
    if (!toy) continue;
    toy->OnPointerHold.Add(*this, &TYCSocketItemPreviewer::GeneratePreviews);
    toy->OnPointerUp.Add(*this, &TYCSocketItemPreviewer::ClearPreviews);
  }
}

void TYCSocketItemPreviewer::GeneratePreviews(Sender sender, Vector2) {
  TYDraggableObject& toy = sender;
  PalePictures::Places places;
  for (auto& [item, sockets] : previewItems) {
    // Matched by name, not by object, so items with the same name share their sockets and their
    // entry in previews.
    if (!item || item->name != toy.object.name) continue;
    for (auto& socket : sockets) {
      // A socket with a maximum of 0 is shown even when it holds something; any other only while
      // it is empty, so one for three toys that holds one gets no picture.
      if (socket && (socket->maxAcceptedItems == 0 || !socket->FirstToy())) places.push_back(socket->transform);
    }
  }
  previews[toy.object.name].Show(toy, places, 0.25f);
}

void TYCSocketItemPreviewer::ClearPreviews(Sender sender, Vector2) {
  // The same name as in GeneratePreviews, so it must not change while the toy is held, or its
  // pictures would stay.
  previews[sender.As<TYDraggableObject>()->object.name].Clear();
}

void TYCSocketItemPreviewer::OnDisabled() {
  // Goes through every name, as a toy may still be held and its pictures would be left behind.
  for (auto& [name, pictures] : previews) pictures.Clear();
}

}
