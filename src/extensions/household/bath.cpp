/*
 * Washes characters and pets, and fills and drains a tub. The free functions change a body at
 * once. While the shower is on, each person in its place gets a lasting routine, and a check every
 * 5 seconds sees to the first toy there, which is how a pet gets clean. The tub keeps a flag for
 * each tap and runs one routine for its level, replaced only when the water has to turn round.
 */
#include "extensions/household/bath.h"

#include "core/reports/logging.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/emotions.h"
#include "extensions/characters/props/sticker.h"
#include "extensions/household/washable.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Extensions {

// With no effect made yet there is nothing to ask whether it plays, so ShowCleanParticle runs then
// too.
void Sparkle(const Component& body) {
  auto skin = body.GetComponent<TYEPolygon>();
  auto sparkle = skin && skin->cleanParticle ? skin->cleanParticle->ParticleSystem() : nullptr;
  if (skin && !(sparkle && sparkle->IsPlaying())) skin->ShowCleanParticle();
}

void RinseClean(const Component& body) {
  auto person = body.GetComponent<TYECharacterController>();
  auto pet = body.GetComponent<TYEPetController>();
  if (person || pet) Sparkle(body);
  if (person) person->removeShampooPS();
  if (!pet) return;
  pet->removeShampooPS();
  pet->ResetDirtPatterns();
}

void WashFace(TYECharacterController& person) {
  for (auto& sticker : person.GetComponentsBelow<TYESticker>()) sticker->DestroyMe();
  CharacterVisualData& face = person.visualData;
  if (face.makeupRenderer) face.makeupRenderer->color.a = 0;
  if (auto emotions = person.Emotions(); emotions && emotions->exterior)
    emotions->exterior->color = face.originalLipsColor;
  face.isMakeupChanged = face.isLipsColorChanged = false;
}

}

namespace Tillory::Custom {

void TYCHomeShower::OnStarted() {
  if (!place || !switcher) {
    TYCDebugLogDisplayer::OwnPrinter(object.name, " TYCHomeShower has no ", place ? "switcher" : "place",
                                     ". Script turns off.");
    return SetEnabled(false);
  }
  switcher->OnPointerDown.Add(*this, &TYCHomeShower::Switcher_OnPointerDown);
  place->OnReceivedObject.Add(*this, &TYCHomeShower::Place_OnReceivedObject);
  CallRepeatedly("CheckShampoo", 5, 5);
}

void TYCHomeShower::Switcher_OnPointerDown() {
  isTurnedOn = !isTurnedOn;
  // This ends the rinses halfway. Their handles stay in the list until the next Rinse drops them.
  if (!isTurnedOn) return StopAllRoutines();
  for (auto& person : place->GetComponentsBelow<Extensions::TYECharacterController>()) Rinse(person);
}

void TYCHomeShower::Place_OnReceivedObject(Sender, TYDraggableObject& toy) {
  // What isn't a person gives null here, which Rinse turns away.
  if (isTurnedOn) Rinse(toy.GetComponent<Extensions::TYECharacterController>());
}

void TYCHomeShower::CheckShampoo() {
  auto first = isTurnedOn && place ? place->FirstToy() : nullptr;
  if (!first) return;
  auto person = first->GetComponent<Extensions::TYECharacterController>();
  if (!person) return Extensions::RinseClean(*first);
  Extensions::Sparkle(*first);
  Rinse(person);
}

void TYCHomeShower::Rinse(const Person& person) {
  // Ended rinses go first, so that somebody who left and came back gets a new one, while nobody
  // has two at a time.
  std::erase_if(rinses, [](auto& rinse) { return !rinse.second.IsRunning(); });
  if (!person || std::ranges::any_of(rinses, [&](auto& rinse) { return rinse.first == person; })) return;
  RoutineHandle rinse = StartRoutine(RemoveBubbles(person));
  rinses.emplace_back(person, rinse);
}

// Takes the person by value, since the routine outlives the call that starts it. With a
// removeDuration of 1 the shampoo goes after a second; later rounds have none to wait for and wash
// the face about once a second.
Routine TYCHomeShower::RemoveBubbles(Person person) {
  auto isInside = [&] { return person && place && person->transform.ParentPointer() == &place->transform; };
  while (true) {
    double end = Clock::Now() + removeDuration;
    while (isInside() && person->hasShampooPS() && Clock::Now() < end) co_await NextFrame();
    // They may have left during the wait, and then nothing more is taken off them.
    if (!isInside()) co_return;
    if (person->WorldPositionX() >= place->WorldPositionX()) {
      auto& hat = person->socketData.hat;
      if (person->hasShampooPS() && !(hat && hat->FirstToy())) person->removeShampooPS();
      Extensions::WashFace(*person);
    }
    co_await Seconds(1);
  }
}

void TYCHomeWaterLevel::OnStarted() {
  isOn.resize(clickables.size());
  StartRoutine(ChangeLevel(isIncreasing));
  for (auto& tap : clickables) {
    if (Needs(tap, "each of clickables")) tap->OnPointerDown.Add(*this, &TYCHomeWaterLevel::Clickable_OnPointerDown);
  }
  hasListeners = true;
}

void TYCHomeWaterLevel::Clickable_OnPointerDown(Sender tap, Vector2) {
  auto index = std::ranges::find(clickables, tap.As<TYClickableObject>()) - clickables.begin();
  if (index >= std::ssize(isOn)) return;
  isOn[index] = !isOn[index];
  bool runs = std::ranges::any_of(isOn, [](bool isOpen) { return isOpen; });
  // A second tap opened, or one of two shut, changes nothing; a restart would wait out
  // increaseDelay again.
  if (runs && isIncreasing) return;
  StopAllRoutines();
  StartRoutine(ChangeLevel(runs));
}

// Layers move one after another: of three, rising takes 0, 1, 2 and sinking 2, 1, 0. Those already
// at their end are passed over, so a change of direction goes on from the present level.
Routine TYCHomeWaterLevel::ChangeLevel(bool rises) {
  isIncreasing = rises;
  co_await Seconds(rises ? increaseDelay : decreaseDelay);
  for (size_t done = 0; done < waters.size(); ++done) {
    size_t layer = rises ? done : waters.size() - 1 - done;
    // At a speed of 0 the loop below would never end, so such a layer is skipped.
    if (!Needs(waters[layer] && layer < speed.size() && speed[layer] > 0, "each of waters, and its speed")) continue;
    for (Ref<Transform> water = waters[layer]; water;) {
      Vector3 scale = water->LocalScale();
      if (rises ? scale.y >= 1 : scale.y <= 0.01f) break;
      scale.y += rises ? speed[layer] : -speed[layer] / 4;
      water->SetLocalScale(scale);
      co_await NextFrame();
    }
  }
}

}
