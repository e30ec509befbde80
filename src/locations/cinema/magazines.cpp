/*
 * Pictures follow where the magazines are. The rack shows its picture while the spawner has items
 * or the return socket holds a toy; events from both switch it, and a load has it worked out
 * afresh. A magazine changes its sprite as it is pressed, put into a socket, taken out or dropped.
 */
#include "locations/cinema/magazines.h"

#include "core/listen_once.h"
#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/toys/refit.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

void TYCCinemaMagazineHolder::OnStarted() {
  using Rack = TYCCinemaMagazineHolder;
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &Rack::HandleAfterLoad);
  magazineSpawner->OnRanOutOfItems.Add(*this, &Rack::HandleOutOfMagazines);
  magazineSpawner->OnHaveItemsAgain.Add(*this, &Rack::HandleAgainMagazines);
  deleteMagazinesSocket->OnReceivedObject.Add(*this, &Rack::HandleReceivedObject);
  deleteMagazinesSocket->OnRemovedObject.Add(*this, &Rack::HandleRemovedObject);
  HandleAfterLoad();
}

void TYCCinemaMagazineHolder::HandleRemovedObject() {
  // While another toy is left in the socket the picture stays as it is; with the last one gone,
  // the spawner's stock decides.
  if (!deleteMagazinesSocket->FirstToy()) Show(magazineSpawner->AvailItemsCount() > 0);
}

void TYCCinemaMagazineHolder::HandleAfterLoad() {
  Show(magazineSpawner->AvailItemsCount() > 0 || deleteMagazinesSocket->FirstToy());
}

void TYCCinemaMagazineHolder::Show(bool hasSome) {
  if (auto magazines = magazineSr.GetTarget<SpriteRenderer>()) magazines->SetEnabled(hasSome);
}

}

namespace Tillory::Custom::Cinema {

void TYEMagazine::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  // A socket with none of the tags below leaves the picture that was there.
  const std::string& tag = socket.socketTag.name;
  if (tag == "Default\\CharLeftHand" || tag == "Default\\CharRightHand") Show(inHandSprite);
  if (tag == shelf.socketTag.name || tag == cabinet.socketTag.name) Show(onGroundSprite);
}

void TYEMagazine::LieDown(TYDraggableObject& magazine) {
  Show(onGroundSprite);
  Extensions::RefitToPictures(magazine);
}

void TYEMagazine::Show(const Ref<Sprite>& picture) {
  if (auto shown = GetComponentBelow<SpriteRenderer>(true)) shown->sprite = picture;
}

}
