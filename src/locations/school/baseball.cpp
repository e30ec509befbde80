/*
 * Sends a ball between two characters while one has the bat in a hand and the other the glove.
 * Taken and LetGo keep two Player records up to date, and PlayGame starts the Rally routine from
 * them once both are ready. Picking a character up, its leaving the picture, or a save stops the
 * rally; putting it down, its coming back into sight or the end of the save tries again. The hit
 * count ends with each rally, but a broken window outlasts it.
 */
#include "locations/school/baseball.h"

#include "core/listen_once.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/pictures/visibility.h"
#include "extensions/characters/character_controller.h"
#include "extensions/toys/rally.h"
#include "save/sharing.h"

namespace Tillory::Custom {

using Extensions::Fly;
using Extensions::TYECharacterController;

// ---- Who plays

// A thing that is away in another app is none now.
void TYCSchoolBaseballPlay::OnStarted() {
  for (auto [setting, player] : {std::pair{&bat, &batter}, {&glove, &catcher}}) {
    if (!setting->GetTarget(player->thing)) continue;
    player->thing->OnOverSocketRecieve.Add(*this, &TYCSchoolBaseballPlay::Taken);
    player->thing->OnRemovedFromSocket.Add(*this, &TYCSchoolBaseballPlay::LetGo);
  }
  TYSharing::Instance().onSaved.Add(*this, &TYCSchoolBaseballPlay::HandleSaved);
  // The windows begin whole, whatever state their pictures were left in.
  BreakWindows(false);
}

TYCSchoolBaseballPlay::Player& TYCSchoolBaseballPlay::PlayerWith(const TYDraggableObject& thing) {
  // Whatever is not the bat counts as the glove, which holds because only these two things have
  // the handlers that ask.
  return batter.thing == thing ? batter : catcher;
}

bool TYCSchoolBaseballPlay::IsInYard() {
  auto* room = TYCameraManager::Instance()->CurrentRoom();
  return room && room->RoomName.find("Yard") != std::string::npos;
}

// At a start hands tell what they hold, and the camera may be anywhere.
void TYCSchoolBaseballPlay::Taken(TYDraggableObject& thing, TYSocket& hand) {
  using enum TYTagsDefinitions::DefaultSocketTags;
  bool isHand = hand.socketTag.IsEqual(CharLeftHand) || hand.socketTag.IsEqual(CharRightHand);
  // A receipt with sound counts only with the camera in the yard, a silent one wherever the camera
  // is.
  if (!isHand || (hand.IsPlayingSoundThisReceive() && !IsInYard())) return;
  Player& player = PlayerWith(thing);
  // The former holder goes first, or its handlers would stay behind once the record names another.
  Forget(player);
  player.character = hand.GetComponentAbove<TYECharacterController>();
  auto parts = thing.GetComponent<StateMachine>();
  if (!player.character || !Needs(parts, "the machine of what is played with")) return;
  if (auto middle = parts->GetSceneObject("middle")) player.middle = middle->transform;
  // Only the glove brings the ball. It stays known after the glove is let go, but no rally starts
  // then, as the catcher has no middle.
  if (auto found = &player == &catcher ? parts->GetSceneObject("ball") : nullptr) ball = found->transform;

  if (auto toy = player.character->DraggableObject()) {
    ListenOnce(toy->OnPointerDown, *this, &TYCSchoolBaseballPlay::StopPlaying);
    ListenOnce(toy->OnPointerUp, *this, &TYCSchoolBaseballPlay::PlayGame);
  }
  ListenOnce(player.character->OnBecameInvisible, *this, &TYCSchoolBaseballPlay::StopPlaying);
  if (auto marker = player.character->Visibility())
    ListenOnce(marker->onVisibility, *this, &TYCSchoolBaseballPlay::CharacterSeen);
  PlayGame();
}

void TYCSchoolBaseballPlay::LetGo(TYDraggableObject& thing, TYSocket&) {
  // The rally ends together with the player, since its next throw would read the middle that
  // Forget clears.
  StopPlaying();
  Forget(PlayerWith(thing));
}

void TYCSchoolBaseballPlay::Forget(Player& player) {
  // The record is emptied before the comparison below, so a match there means that the other
  // record still names this character. If one holds both and lets go of the bat, the handlers stay
  // until the glove goes, too.
  auto character = std::exchange(player.character, nullptr);
  player.middle = nullptr;
  // One may hold both.
  if (!character || character == batter.character || character == catcher.character) return;
  if (auto toy = character->DraggableObject()) {
    toy->OnPointerDown.Remove(*this, &TYCSchoolBaseballPlay::StopPlaying);
    toy->OnPointerUp.Remove(*this, &TYCSchoolBaseballPlay::PlayGame);
  }
  character->OnBecameInvisible.Remove(*this, &TYCSchoolBaseballPlay::StopPlaying);
  if (auto marker = character->Visibility()) marker->onVisibility.Remove(*this, &TYCSchoolBaseballPlay::CharacterSeen);
}

void TYCSchoolBaseballPlay::OnDestroyed() {
  Forget(batter);
  Forget(catcher);
}

void TYCSchoolBaseballPlay::CharacterSeen(bool isVisible) {
  if (isVisible) CallLater("GoOn", 0.2f);
}

// Whoever was picked up meanwhile plays when they are put down.
void TYCSchoolBaseballPlay::GoOn() {
  auto isHeld = [](const Player& player) {
    auto toy = player.character ? player.character->DraggableObject() : nullptr;
    return toy && toy->IsMoving();
  };
  // A running rally is left alone, as PlayGame would start it over and lose the hits counted so
  // far.
  if (!rally.IsRunning() && !isHeld(batter) && !isHeld(catcher)) PlayGame();
}

bool TYCSchoolBaseballPlay::IsReady(const Player& player) {
  constexpr float stripLeft = 225.66f, stripRight = 233.9f;
  if (!player.character || !player.middle || player.character->IsInMenu()) return false;
  float x = player.character->WorldPositionX();
  // Both ends are excluded: 230 is within the strip, 225.66 is not.
  return x > stripLeft && x < stripRight;
}

// ---- The rally

void TYCSchoolBaseballPlay::PlayGame() {
  // Stopping first makes it fit to be called at any time: the ball is back in the glove, the count
  // is 0, and if someone is not ready it simply stays so.
  StopPlaying();
  if (ball && IsInYard() && IsReady(batter) && IsReady(catcher)) rally = StartRoutine(Rally());
}

Routine TYCSchoolBaseballPlay::Rally() {
  constexpr float height = 1, flight = 1, rest = 2;
  auto window = yardWindow.Target();
  for (;;) {
    ShowBall(true);
    if (!co_await Fly(ball, catcher.middle, batter.middle, height, flight)) break;
    hitContr.Play();
    // Hits 1 and 2 go back to the glove and hit 3 goes to the window. While that is broken every
    // hit goes back, and the repair sets the count to 0, so it again takes three. Without a window
    // the ball always goes back.
    if (++cicle < 3 || isBroken || !window) {
      if (!co_await Fly(ball, batter.middle, catcher.middle, height, flight)) break;
    } else {
      if (!co_await Fly(ball, batter.middle, window->transform, height, flight)) break;
      ShowBall(false);
      BreakWindows(true);
      breakContr.Play();
      // StopPlaying does not cancel this, so the window is mended even when the game has ended.
      CallLater("RepairWindow", 60);
    }
    co_await Seconds(rest);
  }
  StopPlaying();
}

void TYCSchoolBaseballPlay::StopPlaying() {
  StopRoutine(std::exchange(rally, {}));
  ShowBall(false);
  cicle = 0;
}

// Hidden, it lies in the glove.
void TYCSchoolBaseballPlay::ShowBall(bool isShown) {
  if (!ball) return;
  if (!isShown) ball->SetLocalPosition({});
  if (auto picture = ball->GetComponent<SpriteRenderer>()) picture->SetEnabled(isShown);
}

void TYCSchoolBaseballPlay::BreakWindows(bool areBroken) {
  isBroken = areBroken;
  cicle = 0;
  // Both panes change together, though the ball only flies at the one in the yard.
  for (auto* window : {&yardWindow, &headmasterWindow}) {
    if (auto glass = window->GetTarget<SpriteRenderer>()) glass->SetEnabled(areBroken);
  }
}

void TYCSchoolBaseballPlay::OnBeforeSave() {
  // A waiting repair is dropped because the windows are mended right here; HandleSaved gets the
  // game going again afterwards.
  CancelCalls();
  StopPlaying();
  BreakWindows(false);
}

}
