/*
 * Ties the seat's collider to the lid, and the buttons and sounds to whoever sits there. Sitting
 * down lights the buttons and starts a random wait for the sounds; getting up puts the buttons out
 * and cancels that wait.
 */
#include "locations/bakery/toilet.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

void TYCBakeryToilet::OnStarted() {
  CloseFor(sock);
  HearComingAndGoing(*sock, *this, &TYCBakeryToilet::Sock_OnReceivedObject, &TYCBakeryToilet::Sock_OnRemovedObject);
  // Somebody may be sitting here already at the start.
  ShowButtons(static_cast<bool>(sock->FirstToy()));
  tyc->OnPointerDown.Add(*this, &TYCBakeryToilet::Tyc_OnPointerDown);
  // With an animated lid this brings the seat in line with it. Without one the call would flip the
  // collider as a tap does, so it is left out.
  if (tyc->GetComponent<Extensions::TYEClickObjectAnimation>()) Tyc_OnPointerDown();
}

// The frames of the lid know best: they ignore taps while they move.
void TYCBakeryToilet::Tyc_OnPointerDown() {
  auto seat = sock->Collider();
  if (!Needs(seat, "the collider of its seat")) return;
  auto lid = tyc->GetComponent<Extensions::TYEClickObjectAnimation>();
  // IsOpen therefore means that the lid is down, and the seat is off. A lid without animation has
  // no state to ask, so each call flips the collider instead.
  bool takesPeople = lid ? !lid->IsOpen() : !seat->IsEnabled();  // its first frame is the raised one
  SwitchOnOrOff(seat, takesPeople);
}

void TYCBakeryToilet::Sock_OnReceivedObject() {
  ShowButtons(true);
  if (!sock->IsPlayingSoundThisReceive()) return;  // they have sat here since before a restart
  // Keeps a single wait pending, counted from the latest arrival.
  CancelCalls("PlaySounds");
  CallLater("PlaySounds", static_cast<float>(Random::Range(2, 10)));
}

void TYCBakeryToilet::Sock_OnRemovedObject() {
  ShowButtons(false);
  CancelCalls("PlaySounds");
}

void TYCBakeryToilet::PlaySounds() {
  if (!sock->FirstToy()) return;  // parked meanwhile
  PlaySound(sound, {.volume = 1, .is3D = true, .target = transform});
  // Asked for together with the first sound, but starts 3 seconds later: after a wait of 4 seconds
  // they come at 4 and 7.
  PlaySound(flushSound, {.volume = 1, .delay = 3, .is3D = true, .target = transform});
}

void TYCBakeryToilet::ShowButtons(bool areLit) {
  for (auto& button : {redButton1, redButton2}) button->SetEnabled(areLit);
}

}
