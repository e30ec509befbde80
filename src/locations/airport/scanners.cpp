/*
 * Runs two scanners that judge by forbidden words in the names of things. The small one takes a
 * thing out of its socket, carries it to the middle for a verdict and on to the far side, and
 * drops it there; draggableO stands for the thing under way, and SetDynamic is the common end of a
 * finished, broken or saved scan. The one for people leaves its visitor in the socket and tests
 * them after each sweep of a bar. In both, a new arrival stops the routines of the one before.
 */
#include "locations/airport/scanners.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sounds/sound_player.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportMiniScanner

static constexpr float legSeconds = 2, monitorSeconds = 3;
static constexpr float farEnd = 2.507f;  // from the middle, where it looks

void TYCAirportMiniScanner::OnStarted() {
  scannerSocket = GetComponentBelow<TYSocket>(true);
  goodBadSR = GetComponentBelow<SpriteRenderer>(true);
  if (!Needs(scannerSocket, "a socket") || !Needs(goodBadSR, "a monitor")) return;
  goodBadSR->sprite = nullptr;
  redLight->SetActive(true);
  greenLight->SetActive(false);
  scannerSocket->OnReceivedObject.Add(*this, &TYCAirportMiniScanner::OnReceivedSocket);
}

// The slot is emptied at once, for Scan moves the thing itself. An older Scan may still be waiting
// to clear its picture; it is stopped here, so the picture is cleared here too.
void TYCAirportMiniScanner::OnReceivedSocket(TYSocket& slot, TYDraggableObject& thing) {
  slot.Remove(thing.Handle<TYDraggableObject>());
  StopAllRoutines();
  goodBadSR->sprite = nullptr;
  draggableO = thing.Handle<TYDraggableObject>();
  handovers = thing.Handovers();
  StartRoutine(Scan(draggableO));
}

Routine TYCAirportMiniScanner::Scan(Ref<TYDraggableObject> thing) {
  redLight->SetActive(false);
  greenLight->SetActive(true);
  SwitchOff(*scannerSocket->Collider());
  if (auto hold = thing->Physics()->DraggableCollider()) SwitchOff(*hold);
  thing->UpdateSorting(scannerSocket->SortingOrder(), SpriteLayer::S_INTERACTIVE);
  if (thing->object.name.find("Suitcase") != std::string::npos) {
    thing->SetWorldRotation(-90);
    aud.KeepPlaying();
  }
  Vector2 aside = thing->WorldPosition() - scannerSocket->WorldPosition();  // of its pivot, if it lies on its side
  Vector2 middle{transform.Position().x, scannerSocket->WorldPositionY()};
  if (!co_await MoveTo(thing, middle + aside, legSeconds)) co_return SetDynamic();
  bool isGood = IsGood(*thing);
  goodBadSR->sprite = isGood ? goodSprite : badSprite;
  Core::PlaySound(isGood ? goodAudio : badAudio, {.is3D = true, .target = transform});
  co_await MoveTo(thing, middle + aside + Vector2(farEnd, 0), legSeconds);
  SetDynamic();
  // When the move out has run its full two seconds, one of the monitor's three is left. The
  // scanner is free by now, and a new thing may come in meanwhile.
  co_await Seconds(monitorSeconds - legSeconds);
  goodBadSR->sprite = nullptr;
}

// A thing with a socket below its first child is judged by what it holds, so an empty one is good
// whatever its own name.
bool TYCAirportMiniScanner::IsGood(const TYDraggableObject& thing) const {
  auto hollow = thing.transform.ChildCount() > 0 ? thing.transform.Child(0).GetComponentBelow<TYSocket>(true) : nullptr;
  if (!hollow) return !HasWord(thing.object.name, forbiddenNames);
  return std::ranges::none_of(hollow->Toys(),
                              [&](auto& packed) { return HasWord(packed->object.name, forbiddenNames); });
}

// draggableO is emptied first, so a second call puts nothing down. The thing's collider comes back
// on before the handovers are compared, since Scan switched it off and it must work for whoever
// took the thing, too.
void TYCAirportMiniScanner::SetDynamic() {
  auto thing = std::exchange(draggableO, nullptr);
  if (greenLight->IsActiveSelf()) {
    redLight->SetActive(true);
    greenLight->SetActive(false);
    aud.Stop();
    SwitchOn(*scannerSocket->Collider());
  }
  if (!thing) return;
  if (auto hold = thing->Physics()->DraggableCollider()) SwitchOn(*hold);
  if (thing->Handovers() != handovers) return;
  thing->SetWorldRotation(0);
  thing->SetWorldPosition({transform.Position().x + farEnd, scannerSocket->WorldPositionY()});
  thing->BeginDrop();
}

void TYCAirportMiniScanner::OnBeforeSave() {
  if (!draggableO) return;
  StopAllRoutines();  // the game may go on after it
  goodBadSR->sprite = nullptr;
  SetDynamic();
}

// ---- TYCAirportPeopleScanner

static constexpr float sweepSeconds = 1.5f;

void TYCAirportPeopleScanner::OnStarted() {
  HearComingAndGoing(*socket, *this, &TYCAirportPeopleScanner::SocketReceive, &TYCAirportPeopleScanner::SocketRemove);
  SocketRemove();
}

void TYCAirportPeopleScanner::SocketReceive(Sender, TYDraggableObject& somebody) {
  SocketRemove();
  hasBeenHeard = !socket->IsPlayingSoundThisReceive();  // they stood there when the game was left
  StartRoutine(Scan(somebody.Handle<TYDraggableObject>()));
}

void TYCAirportPeopleScanner::SocketRemove() {
  StopAllRoutines();
  if (scanningSound && scanningSound->IsPlaying()) scanningSound->Stop(0);
  ShowBar(false);
  SetLamps(false);
}

Routine TYCAirportPeopleScanner::Scan(Ref<TYDraggableObject> somebody) {
  if (scanningSound) scanningSound->Play(0);
  ShowBar(true);
  // Four sweeps of 1.5 seconds make 6: down, up, down, up, as ShowBar has put the bar at moveToUp.
  // Both moves share goal and time, so waiting for one keeps the pair together.
  for (int sweep = 0; sweep < 4; ++sweep) {
    Vector2 goal = sweep % 2 ? moveToUp : moveToDown;
    StartRoutine(MoveLocalTo(xrayToMove, goal, sweepSeconds));
    co_await MoveLocalTo(xrayBGToMove, goal, sweepSeconds);
    if (!somebody) co_return;
    Test(*somebody);
  }
  if (scanningSound) scanningSound->Stop(0);
  ShowBar(false);
  if (!blinking.IsRunning()) co_return;
  StopRoutine(blinking);
  SetLamps(true);  // they stay lit until the place is free
}

void TYCAirportPeopleScanner::Test(const TYDraggableObject& somebody) {
  bool isGood = std::ranges::none_of(somebody.GetComponentsBelow<TYDraggableObject>(),
                                     [&](auto& thing) { return HasWord(thing->object.name, forbiddenNames); });
  if (!std::exchange(hasBeenHeard, true))
    Core::PlaySound(isGood ? goodAudio : badAudio, {.is3D = true, .target = transform});
  // Nothing changes for a good one without blinking or a bad one with it. The verdict can turn
  // between sweeps, as things are put on or taken off.
  if (isGood == !blinking.IsRunning()) return;
  StopRoutine(blinking);
  // Blink may have been stopped while the lamps were lit.
  SetLamps(false);
  if (!isGood) blinking = StartRoutine(Blink());
}

Routine TYCAirportPeopleScanner::Blink() {
  for (bool isOn = true;; isOn = !isOn) {
    SetLamps(isOn);
    co_await Seconds(0.5f);
  }
}

void TYCAirportPeopleScanner::ShowBar(bool isShown) {
  for (auto& bar : {xrayToMove, xrayBGToMove}) {
    bar->SetActive(isShown);
    bar->transform.SetLocalPosition(moveToUp);
  }
}

void TYCAirportPeopleScanner::SetLamps(bool isOn) {
  for (auto& lamp : {redLight, redLightDoor}) {
    ShowThing(lamp, isOn);
  }
}

}
