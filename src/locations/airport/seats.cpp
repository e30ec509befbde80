/*
 * Moves whoever sits in a seat between an upright socket and a lying one when a button is pressed.
 * Both seats keep the same order: switch the new socket's object on, carry the passenger over in
 * DoCheckAgainOnChange, then let Show hide the old one. The same check runs again 0.2 seconds
 * later, and goes by the flag as it stands then.
 */
#include "locations/airport/seats.h"

#include "core/optional_parts.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/time/tween.h"
#include "extensions/characters/occupant.h"

namespace Tillory::Custom::Airport {

// Before the old seat is hidden, or they would be hidden with it.
static void ChangeSeats(const Ref<TYSocket>& from, const Ref<TYSocket>& to) {
  // With no place to go to, nobody is taken out of the old one.
  auto passenger = to ? Extensions::Occupant(from) : nullptr;
  if (!passenger) return;
  from->Discard(passenger);
  to->Receive(passenger);
}

// ---- TYCAirportVIPSeat

void TYCAirportVIPSeat::OnStarted() {
  seatBtn->OnPointerDown.Add(*this, &TYCAirportVIPSeat::OnSeatClicked);
  layBtn->OnPointerDown.Add(*this, &TYCAirportVIPSeat::OnLayClicked);
  Show();
}

void TYCAirportVIPSeat::Change(bool sits) {
  if (isSeat != sits) {
    isSeat = sits;
    // The shift is relative, so it stays within the branch for a real change: a second press on
    // the same button must not add another 1.21.
    if (seatPockets) seatPockets->SetLocalPosition(seatPockets->LocalPosition() + Vector3(sits ? 1.21f : -1.21f, 0, 0));
    (sits ? seatSeating : seatLaying)->SetActive(true);
    DoCheckAgainOnChange();
    Show();
  }
  CallLater("DoCheckAgainOnChange", 0.2f);  // somebody may have been on the way into the old one
}

void TYCAirportVIPSeat::Show() {
  seatSeating->SetActive(isSeat);
  seatLaying->SetActive(!isSeat);
  for (auto& [picture, isShown] : {std::pair{&seatSeatingSprite, isSeat},
                                   {&seatLayingSprite, !isSeat},
                                   {&seatOnSpr, isSeat},
                                   {&seatOffSpr, !isSeat},
                                   {&layOnSpr, !isSeat},
                                   {&layOffSpr, isSeat}})
    ShowThing(*picture, isShown);
}

void TYCAirportVIPSeat::DoCheckAgainOnChange() {
  auto sitting = seatSeating->transform.GetComponentBelow<TYSocket>(true);
  auto lying = seatLaying->transform.GetComponentBelow<TYSocket>(true);
  isSeat ? ChangeSeats(lying, sitting) : ChangeSeats(sitting, lying);
}

// ---- TYCAirportReclinerChair

void TYCAirportReclinerChair::OnStarted() {
  clickable->OnPointerDown.Add(*this, &TYCAirportReclinerChair::ClickedButton);
  Show();
  if (auto back = recliner.Target()) back->transform.SetLocalEulerAngles({0, 0, sit ? reclinerRotDown : reclinerRotUp});
}

void TYCAirportReclinerChair::ClickedButton() {
  sit = !sit;
  bool isEmpty = !Extensions::Occupant(socketSit) && !Extensions::Occupant(socketSleep);
  (sit ? socketGOSleep : socketGOSit)->SetActive(true);
  DoCheckAgainOnChange();
  Show();
  if (sit && blanket) blanket->SetActive(false);
  // With somebody in the chair the back turns in 0.01 seconds, as they change sockets at once; an
  // empty one takes a full second.
  if (auto back = recliner.Target())
    Tween::RotateTo(*back, {.z = sit ? reclinerRotDown : reclinerRotUp,
                            .time = isEmpty ? 1 : 0.01f,
                            .easetype = Ease::easeOutSine,
                            .islocal = true});
  CallLater("DoCheckAgainOnChange", 0.2f);
}

void TYCAirportReclinerChair::Show() {
  socketGOSleep->SetActive(sit);
  socketGOSit->SetActive(!sit);
  ShowThing(layButtonOn, sit);
  ShowThing(sitButtonOn, !sit);
}

// sit stands for the lowered back, so true carries them into socketSleep and false into socketSit.
void TYCAirportReclinerChair::DoCheckAgainOnChange() {
  sit ? ChangeSeats(socketSit, socketSleep) : ChangeSeats(socketSleep, socketSit);
}

}
