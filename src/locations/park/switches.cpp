/*
 * Holds three small reactions: a thing shown while sockets hold something, a picture put back at
 * each switching on, and a scaling thing that starts small after a load.
 */
#include "locations/park/switches.h"

#include "core/listen_once.h"
#include "core/optional_parts.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void TYCFrosk1ActiveBySocket::OnStarted() {
  for (auto& socket : sockets) {
    if (Needs(socket, "one of sockets"))
      HearComingAndGoing(*socket, *this, &TYCFrosk1ActiveBySocket::Show, &TYCFrosk1ActiveBySocket::Show);
  }
}

void TYCFrosk1ActiveBySocket::Show() {
  // Counts afresh at each coming and going, so the order of events doesn't matter. Missing sockets
  // are passed over, and an empty list hides the target.
  ShowThing(target, std::ranges::any_of(sockets, [](auto& each) { return each && each->Count() > 0; }));
}

void TYCFrosk1SelfActiveSprite::OnEnabled() {
  auto picture = GetComponentBelow<SpriteRenderer>(true);
  if (picture && onEnableSprite) picture->sprite = onEnableSprite;
}

// ---- TYCFrosk1OnClickScale

void TYCFrosk1OnClickScale::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1OnClickScale::OnAfterLoad);
  OnAfterLoad();
}

void TYCFrosk1OnClickScale::OnAfterLoad() {
  // A scaling still under way would otherwise write over the small size set below.
  StopAllRoutines();
  increase = false;
  endTime = 0;
  if (scalable) scalable->SetLocalScale({intervall.x, intervall.x, intervall.x});
  if (auto socket = additionalRSocket.GetTarget<TYSocket>())
    ListenOnce(socket->OnReceivedObject, *this, &TYCFrosk1OnClickScale::HandleReceived);
}

void TYCFrosk1OnClickScale::HandleReceived(TYSocket& socket, TYDraggableObject& toy) {
  if (socketIsActive && socket.IsPlayingSoundThisReceive()) OnPointerDown(toy, toy.WorldPosition());
}

void TYCFrosk1OnClickScale::OnPointerDown(Sender sender, Vector2 position) {
  // Toys that come into the socket pass through here too and share the pause: with a cooldown of
  // 2, a tap at 10 shuts out both until 12.
  if (Clock::Now() < unlockTime) return;
  unlockTime = Clock::Now() + cooldown;
  TYCHomeOnClickScale::OnPointerDown(sender, position);
}

}
