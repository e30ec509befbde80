/*
 * Lowers a hood onto a seated character to swap their hair for styles gathered from the others,
 * and in a second class rinses shampoo out under running water. The down button leads through Hold
 * and ComeDown to the state in which the side buttons browse; GoUp and PutUp lead back, and both
 * end in Free. These steps share held, isDown and isMoving, and Hold must run before ComeDown,
 * which uses held without a test. The washer shares nothing with the hood and keeps only a count
 * of seconds.
 */
#include "locations/beauty_contest/hair_machines.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/wearables/wig.h"
#include "extensions/household/bath.h"

namespace Tillory::Custom::BeautyContest {

// ---- The hood

Routine TYCBeautyContestHairChanger::OnStarted() {
  auto left = rLeftButton.GetTarget<TYClickableObject>(), right = rRightButton.GetTarget<TYClickableObject>(),
       down = rDownButton.GetTarget<TYClickableObject>();
  // No button is connected unless hood, seat and buttons are found, so the handlers use them
  // without asking again.
  if (!Needs(rMyTransform.GetTarget(hood), "rMyTransform") || !Needs(rSittingSocket.GetTarget(seat), "its seat") ||
      !Needs(left && right && down, "its three buttons"))
    co_return;
  topPosition = hood->Position();
  if (rHairTemplate.GetTarget(hairTemplate)) hairTemplate->object.SetActive(false);
  down->OnPointerDown.Add(*this, &TYCBeautyContestHairChanger::HandleButtonDown);
  left->OnPointerDown.Add(*this, &TYCBeautyContestHairChanger::HandleButtonLeft);
  right->OnPointerDown.Add(*this, &TYCBeautyContestHairChanger::HandleButtonRight);
  seat->OnRemovedObject.Add(*this, &TYCBeautyContestHairChanger::SittingSocket_OnRemovedObject);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCBeautyContestHairChanger::HandleRoomChanged);

  co_await EndOfStart();  // everybody is in their room
  // Gathered once. The list holds sprites and not people, so a style can still be chosen after its
  // first wearer has changed hair.
  for (auto& person : Person::characters) {
    if (!person || !person->object.IsActive() || person->bodyType == CharacterBodyType::Baby) continue;
    auto& looks = person->visualData;
    if (looks.hairSprite)
      hairStyles.push_back({looks.hairSprite, looks.hairRenderer2 ? looks.hairRenderer2->sprite : nullptr});
  }
}

void TYCBeautyContestHairChanger::HandleButtonDown() {
  if (isMoving) return;
  if (isDown) {
    move = StartRoutine(GoUp());
    return;
  }
  auto toy = seat->FirstToy();
  auto sitter = toy ? toy->GetComponent<Person>() : nullptr;
  // ComeDown takes its goal from the hair renderer, so the hood stays up for a sitter without one,
  // as it does for babies and an empty seat.
  if (!sitter || sitter->bodyType == CharacterBodyType::Baby || !sitter->visualData.hairRenderer) return;
  Hold(*sitter);
  move = StartRoutine(ComeDown());
}

Routine TYCBeautyContestHairChanger::ComeDown() {
  isMoving = true;
  held->removeShampooPS();
  Work(true);
  co_await MoveTo(hood, held->visualData.hairRenderer->transform.Position(), moveDuration);
  // Both flags must be set before Browse below, which returns at once while the hood moves or
  // isn't down.
  isMoving = false;
  isDown = true;

  // Browsing starts at the sitter's own style, so the first press leads to its neighbour. If the
  // style isn't in the list, the counter stays where the last sitter left it.
  auto own = std::ranges::find(hairStyles, held->visualData.hairSprite, &HairStyle::hairFront);
  if (own != hairStyles.end()) listCounter = static_cast<int>(own - hairStyles.begin());
  if (hairTemplate) {
    hairTemplate->color = held->visualData.hairRenderer->color;
    hairTemplate->object.SetActive(true);
  }
  BareHead();
  Browse(0);
}

void TYCBeautyContestHairChanger::BareHead() {
  auto wig = held->socketData.wig, hat = held->socketData.hat;
  auto worn = wig ? wig->FirstToy() : nullptr;
  auto extension = worn ? worn->GetComponent<Extensions::TYEWig>() : nullptr;
  // Only a wig that acts as a hair extension stays on; anything else in the two slots is
  // discarded.
  if (worn && !(extension && extension->actAsHairExtension)) wig->DiscardAll();
  if (hat) hat->DiscardAll();
}

Routine TYCBeautyContestHairChanger::GoUp() {
  isMoving = true;
  if (hairTemplate) hairTemplate->object.SetActive(false);
  Work(false);
  co_await MoveTo(hood, topPosition, moveDuration);
  // The sitter is let go only when the hood is back at the top. If they were taken off the seat
  // before, nobody is held any more and Free does nothing.
  isMoving = isDown = false;
  Free();
}

void TYCBeautyContestHairChanger::PutUp() {
  // A save comes through here even if no hood was found at the start.
  if (!hood) return;
  // Stopped before the hood is set in place, or the running move would carry it off again.
  StopRoutine(move);
  isMoving = isDown = false;
  if (hairTemplate) hairTemplate->object.SetActive(false);
  Work(false);
  hood->SetPosition(topPosition);
  Free();
}

void TYCBeautyContestHairChanger::Work(bool isWorking) {
  PlayOrStop(part.GetTarget<Extensions::TYEInstantiateParticleSystem>(), isWorking);
  isWorking ? loopSound.Play() : loopSound.Stop();
}

void TYCBeautyContestHairChanger::HandleRoomChanged(TYGeneralGameManager::RoomInformations& room) {
  if (!HasWord(room.RoomName, "salon")) PutUp();
}

// ---- Who sits there

void TYCBeautyContestHairChanger::Hold(Person& sitter) {
  held = sitter;
  sitter.OnBecameInvisible.Add(*this, &TYCBeautyContestHairChanger::PutUp);
  // With the collider and both slots off, the sitter can't be picked up by touch or given a wig or
  // hat under the hood. Free has to undo each of these, and the listener above as well.
  if (auto touch = sitter.DraggableObject()->Physics()->DraggableCollider()) SwitchOff(*touch);
  for (auto& slot : {sitter.socketData.wig, sitter.socketData.hat}) {
    if (slot) slot->SetEnabled(false);
  }
}

void TYCBeautyContestHairChanger::Free() {
  // Emptying held first makes a second call harmless, which matters because the end of a move, a
  // save, a removal and destruction can each get here.
  auto sitter = std::exchange(held, nullptr);
  if (!sitter) return;
  sitter->OnBecameInvisible.Remove(*this, &TYCBeautyContestHairChanger::PutUp);
  if (auto touch = sitter->DraggableObject()->Physics()->DraggableCollider()) SwitchOn(*touch);
  for (auto& slot : {sitter->socketData.wig, sitter->socketData.hat}) {
    if (slot) slot->SetEnabled(true);
  }
}

// A finger that lay on them as the hood came down takes them away all the same.
void TYCBeautyContestHairChanger::SittingSocket_OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  if (!held || held->DraggableObject() != Ref(toy)) return;
  Free();
  // The hood may still be on its way down. Left running, ComeDown would pull against GoUp and then
  // reach for held, which is empty by now.
  StopRoutine(move);
  move = StartRoutine(GoUp());
}

// ---- Their hair

// Those whose hair looks the same count once.
void TYCBeautyContestHairChanger::Browse(int step) {
  if (!isDown || isMoving || !held || hairStyles.empty()) return;
  int count = static_cast<int>(hairStyles.size());
  for (int tries = 0; tries < count; ++tries) {
    // Adding count keeps the index from going below zero: with five styles, a step of -1 from 0
    // gives (0 - 1 + 5) % 5 = 4. Entries with the present front hair are passed over, and after
    // count tries the loop ends even if no other look exists.
    listCounter = (listCounter + step + count) % count;
    if (step == 0 || hairStyles[static_cast<size_t>(listCounter)].hairFront != held->visualData.hairSprite) break;
  }
  PutOn(hairStyles[static_cast<size_t>(listCounter)]);
}

void TYCBeautyContestHairChanger::PutOn(const HairStyle& style) {
  auto& looks = held->visualData;
  if (hairTemplate) hairTemplate->sprite = style.hairFront;
  // The stored sprite and the shown one change together, because Browse compares against the
  // stored one.
  looks.hairSprite = looks.hairRenderer->sprite = style.hairFront;
  if (!looks.hairRenderer2) return;
  looks.hairRenderer2->sprite = style.hairBack;
  held->ChangeHairColor(looks.hairRenderer->color);  // older saves have white behind
}

// ---- The water

void TYCBeautyContestHairWasher::OnFrame() {
  auto water = GetComponent<Extensions::TYEInstantiateParticleSystem>();
  auto toy = water && water->isPlaying && sittingSocket ? sittingSocket->FirstToy() : nullptr;
  auto sitter = toy ? toy->GetComponent<Extensions::TYECharacterController>() : nullptr;
  // The time must be unbroken: one frame without water, sitter or shampoo sets it back to 0.
  rinsedFor = sitter && sitter->hasShampooPS() ? rinsedFor + Clock::FrameSeconds() : 0;
  // With a delay of 0 the count would be enough even for an empty seat, hence the test for a
  // sitter.
  if (rinsedFor >= destroyDelay && sitter) Extensions::RinseClean(*sitter);
}

}
