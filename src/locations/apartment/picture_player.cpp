/*
 * Switches a small television between pictures, with hasDVD deciding what a tap on it does. An
 * accepted disc sets hasDVD and starts the first change through StartTV, as later taps do.
 * Ejecting blanks the screen first and then slides the disc out, and ResetCDColl makes it takeable
 * when the slide ends. Blank is the common way back to a dark, silent set.
 */
#include "locations/apartment/picture_player.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/toys/draggable.h"
#include "locations/apartment/disc_slot.h"

namespace Tillory::Custom::Apartment {

void TYCStreetDVDPlayer::OnStarted() {
  dvdSocket->OnBeforeReceivedObject.Add(*this, &TYCStreetDVDPlayer::BeforeReceive);
  dvdSocket->OnReceivedObject.Add(*this, &TYCStreetDVDPlayer::HandleReceived);
  dvdSocket->OnRemovedObject.Add(*this, &TYCStreetDVDPlayer::HandleRemoved);
  tvClickable->OnPointerDown.Add(*this, &TYCStreetDVDPlayer::StartTV);
  dvdClickable->OnPointerDown.Add(*this, &TYCStreetDVDPlayer::RemovedCD);
  Blank();
  isOn = false;
}

void TYCStreetDVDPlayer::BeforeReceive(Sender, TYDraggableObject& toy) { DiscSlot::ThrowsOut(*dvdSocket, toy); }

void TYCStreetDVDPlayer::HandleReceived(Sender, TYDraggableObject& disc) {
  // False means the disc lies ejected at the socket's origin, so the set stays dark.
  if (!DiscSlot::Takes(*dvdSocket, disc, insidePoint, {})) return;
  hasDVD = isOn = true;
  StartTV();
}

void TYCStreetDVDPlayer::StartTV() {
  ac1.Stop();
  ac2.Stop();
  if (hasDVD) {
    StopAllRoutines();  // the last picture may still be growing
    StartRoutine(ChangeImage());
  } else if (Needs(wrongImage.found, "wrongImage")) {
    // Goes by the old isOn: false shows the test picture, and the flip below makes the next tap
    // hide it.
    wrongImage.found->SetActive(!isOn);
  }
  isOn = !isOn;
}

Routine TYCStreetDVDPlayer::ChangeImage() {
  if (!Needs(image1.found, "image1") || !Needs(image2.found, "image2")) co_return;
  Ref<SceneObject> outgoing = firstImage ? image1 : image2, incoming = firstImage ? image2 : image1;
  (firstImage ? ac1 : ac2).Play();
  // Taps are shut out while the old picture shrinks, 0.25 seconds by default. Once the new one
  // grows they count again and may cut it short.
  tvClickable->SetCollider(false);
  co_await ScaleTo(outgoing, {0, 0}, waitBetweenImages / 2);
  if (tvClickable) tvClickable->SetCollider(true);
  if (!outgoing || !incoming) co_return;
  outgoing->SetActive(false);
  incoming->SetActive(true);
  // Flipped only after the swap, so a change that is stopped while shrinking starts over from the
  // same picture.
  firstImage = !firstImage;
  co_await ScaleTo(incoming, {1, 1}, waitBetweenImages / 2);
}

void TYCStreetDVDPlayer::RemovedCD() {
  // Clears hasDVD, without which ResetCDColl wouldn't unlock the disc.
  Blank();
  if (auto disc = dvdSocket ? dvdSocket->FirstToy() : nullptr)
    DiscSlot::SlideOut(*disc, {}, {.time = 1.5f, .oncomplete = "ResetCDColl", .oncompletetarget = object});
}

void TYCStreetDVDPlayer::ResetCDColl() {
  // Saving calls this too, so a disc that is still playing must stay locked.
  if (auto disc = dvdSocket && !hasDVD ? dvdSocket->FirstToy() : nullptr) DiscSlot::Unlock(*disc);
}

void TYCStreetDVDPlayer::HandleRemoved(Sender, TYDraggableObject& toy) {
  DiscSlot::Release(toy);
  if (hasDVD) Blank();
}

void TYCStreetDVDPlayer::Blank() {
  hasDVD = false;
  StopAllRoutines();
  // A routine stopped while a picture shrinks would otherwise leave the television deaf to taps.
  if (tvClickable) tvClickable->SetCollider(true);
  for (auto& picture : {image1.found, image2.found, wrongImage.found}) {
    ShowThing(picture, false);
  }
  ac1.Stop();
  ac2.Stop();
}

}
