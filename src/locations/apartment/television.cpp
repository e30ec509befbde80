/*
 * Lets a games console and a disc player share one television. Whichever starts stops the other
 * first: the console calls the player's StopAnimation before it runs its game, and the player
 * calls the console's before it sends the film message. Neither StopAnimation calls back, so the
 * two can't go round in circles. The game itself is two endless routines, one for the ship and one
 * for its shots, which end when the console stops.
 */
#include "locations/apartment/television.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/machines/state_machine.h"
#include "engine/time/clock.h"
#include "locations/apartment/disc_slot.h"

namespace Tillory::Custom::Apartment {

// The start is read at the call and captured, so each flight begins where the picture is at that
// moment.
static Motion FlyOnScreen(Ref<SpriteRenderer> picture, Vector3 goal, float seconds) {
  Vector3 start = picture->transform.Position();
  return Over(picture, seconds, [=](float share) { picture->transform.SetPosition(Slerp(start, goal, share)); });
}

// ---- The console

void TYCApartmentGamesConsole::OnStarted() {
  // Also brings the pictures in line with a stored flag: a console that is off hides all three.
  if (isOn)
    RunGame();
  else
    StopAnimation();
}

void TYCApartmentGamesConsole::OnPointerDown(Sender, Vector2) { StartStopPlay(); }

void TYCApartmentGamesConsole::StartStopPlay() {
  TYCDebugLogDisplayer::OwnPrinter("Start Game");
  if (isOn) return StopAnimation();
  isOn = true;
  if (auto player = dvdSocket.found ? dvdSocket.found->GetComponent<TYCApartmentDVDPlayer>() : nullptr)
    player->StopAnimation();
  RunGame();
}

void TYCApartmentGamesConsole::RunGame() {
  aud.KeepPlaying();
  bgSprite->SetEnabled(true);
  ship->SetEnabled(true);
  StartRoutine(ShootingAnimation());
  StartRoutine(MovingShip());
}

Routine TYCApartmentGamesConsole::ShootingAnimation() {
  while (fireMissile) {
    Vector3 goal = fireMissile->transform.Position();
    // The shot starts where the missile is, so one at x 2 flies to x 3, at a random height between
    // 3.1 and 3.7.
    goal.x += 1;
    goal.y = Random::Range(3.1f, 3.7f);
    int chosenPew = PickPlace(shootingSounds);
    PlaySound(shootingSounds[chosenPew], {.is3D = true, .target = transform});
    // A flight that doesn't come to its end ends the shooting too, before the picture is touched
    // again.
    if (!co_await FlyOnScreen(fireMissile, goal, 0.2f)) co_return;
    fireMissile->SetEnabled(false);
    co_await Seconds(0.5f);
    // Either picture may have gone during the pause, so both are checked again before the missile
    // returns to the ship. With a flight of 0.2 and a pause of 0.5 seconds, a shot comes about
    // every 0.7 seconds.
    if (!fireMissile || !ship) co_return;
    fireMissile->transform.SetPosition(ship->transform.Position());
    fireMissile->SetEnabled(true);
  }
}

Routine TYCApartmentGamesConsole::MovingShip() {
  // The first flight goes down to 3.2, the next up to 3.65, and so on, one second each.
  for (bool rises = false; ship; rises = !rises) {
    Vector3 goal = ship->transform.Position();
    goal.y = rises ? 3.65f : 3.2f;
    co_await FlyOnScreen(ship, goal, 1);
  }
}

void TYCApartmentGamesConsole::StopAnimation() {
  isOn = false;
  aud.Stop();
  StopAllRoutines();
  for (auto& picture : {bgSprite, ship, fireMissile}) {
    if (picture) picture->SetEnabled(false);
  }
}

// ---- The disc player

void TYCApartmentDVDPlayer::OnStarted() {
  Fill(dvdSocket);
  if (!Needs(screens.found, "screens") || !Needs(dvdSocket, "a socket")) return;
  dvdSocket->OnReceivedObject.Add(*this, &TYCApartmentDVDPlayer::DvdSocketOnOnReceivedObject);
  dvdSocket->OnRemovedObject.Add(*this, &TYCApartmentDVDPlayer::HandleRemoved);
}

void TYCApartmentDVDPlayer::DvdSocketOnOnReceivedObject(Sender, TYDraggableObject& toy) {
  // A toy that is thrown out or not taken leaves the screen as it is, with a running game going
  // on.
  if (DiscSlot::ThrowsOut(*dvdSocket, toy) || !DiscSlot::Takes(*dvdSocket, toy, insidePoint, outsidePoint)) return;
  if (auto console = ps.found ? ps.found->GetComponent<TYCApartmentGamesConsole>() : nullptr) console->StopAnimation();
  Show(true);
}

void TYCApartmentDVDPlayer::StopAnimation() {
  // Cleared before the disc moves, so that HandleRemoved finds it false and doesn't send
  // "OnSendClick" a second time. Without a disc, clearing it is all that happens.
  isOn = false;
  auto disc = dvdSocket ? dvdSocket->FirstToy() : nullptr;
  if (!disc) return;
  DiscSlot::SlideOut(*disc, outsidePoint, {.time = 0.7f});
  DiscSlot::Unlock(*disc);
  Show(false);
}

void TYCApartmentDVDPlayer::HandleRemoved(Sender, TYDraggableObject& toy) {
  DiscSlot::Release(toy);
  if (isOn) Show(false);
}

void TYCApartmentDVDPlayer::Show(bool film) {
  isOn = film;
  if (auto machine = screens.found ? screens.found->GetComponent<StateMachine>() : nullptr)
    machine->Send(film ? "OnTrigger" : "OnSendClick");
}

}
