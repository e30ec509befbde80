/*
 * Three behaviours listen to what comes and goes in a socket and keep pictures and reach in line
 * with it. The film case works out its whole look from isOpen and the reel inside. A film socket
 * turns an arriving reel to its face and turns it back when it leaves, and a lid in its socket
 * conceals the film's socket.
 */
#include "locations/cinema/film.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/in_use.h"
#include "core/toys/physics_link.h"
#include "extensions/stacking/stackable.h"
#include "locations/cinema/projector.h"

namespace Tillory::Custom::Cinema {

void TYCCinemaRightFilmCase::OnStarted() {
  // Show serves for both events, because it asks the container afresh whether a reel is there.
  HearComingAndGoing(*caseContainer, *this, &TYCCinemaRightFilmCase::Show, &TYCCinemaRightFilmCase::Show);
  Show();
}

void TYCCinemaRightFilmCase::OnPointerDown(Sender, Vector2) {
  isOpen = !isOpen;
  PlaySound(isOpen ? openSound : closeSound, {.is3D = true, .target = transform});
  auto projector = transform.Parent() ? transform.Parent()->GetComponentBelow<TYCCinemaProjector>() : nullptr;
  // Only opening reaches the projector: shutting the case again doesn't start it.
  if (isOpen && Needs(projector, "a projector")) projector->ShutDownProjector();
  Show();
}

void TYCCinemaRightFilmCase::Show() {
  bool hasReel = static_cast<bool>(caseContainer->FirstToy());
  SetWithinReach(caseContainer->object, isOpen);
  openState->SetEnabled(isOpen);
  filmCaseLever->flipY = isOpen;
  emptyFilmCap->SetEnabled(!isOpen && !hasReel);
  fullFilmCap->SetEnabled(!isOpen && hasReel);
  rotationSpriteRight->SetEnabled(!isOpen && hasReel);
  // The left side tells whether there is a reel even while the case is open. Only the turning
  // pictures need it shut.
  emptyLeftFilmCap->SetEnabled(!hasReel);
  fullLeftFilmCap->SetEnabled(hasReel);
  rotationSpriteLeft->SetEnabled(!isOpen && hasReel);
}

void TYCCinemaFilmSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) return;
  HearComingAndGoing(*socket, *this, &TYCCinemaFilmSocket::HandleReceivedObject,
                     &TYCCinemaFilmSocket::HandleRemovedObject);
}

static void Mount(TYDraggableObject& reel, bool isMounted) {
  if (auto pile = reel.GetComponent<Extensions::TYEStackable>()) pile->canStack = !isMounted;
  Transform& pictures = reel.transform.Child(0);
  for (int i = 0; i < std::min(4, pictures.ChildCount()); ++i) {
    // The odd indexes go with a mounted reel: picture 1 is active when isMounted is true, picture
    // 2 when it is false.
    pictures.Child(i).object.SetActive((i % 2 != 0) == isMounted);
  }
  reel.Physics()->UpdateDragCollider();
  reel.Physics()->UpdateSupportCollider();
}

// What carries a pile has it below the part at which the uppermost is pulled off.
void TYCCinemaFilmSocket::HandleReceivedObject(TYSocket& socket, TYDraggableObject& reel) {
  auto pile = reel.GetComponentBelow<TYClickableObject>(true);
  // A reel that carries others, or has no clickable part, is sent off before it is mounted.
  if (!pile || CountToysOn(pile->transform) > 0) return socket.Discard(reel);
  Mount(reel, true);
}

void TYCCinemaFilmSocket::HandleRemovedObject(TYSocket&, TYDraggableObject& reel) { Mount(reel, false); }

void TYEFilmCap::OnStarted() {
  if (!Needs(Fill(capSocket), "a socket for the lid")) return;
  HearComingAndGoing(*capSocket, *this, &TYEFilmCap::FollowLid, &TYEFilmCap::FollowLid);
  // Also once at the start, for a lid that is already on.
  FollowLid();
}

void TYEFilmCap::FollowLid() { SetConcealed(*filmSocket, static_cast<bool>(capSocket->FirstToy())); }

}
