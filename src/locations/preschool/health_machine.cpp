/*
 * Leads from a scanner held over a character to a result on two screens. The scanner looks for a
 * character on each hold event, and the first find silences the adverts and starts a countdown,
 * which ends in StartMachine with the character's identifier. Examine then settles the condition,
 * has it printed, shows it for five seconds and lets the adverts return. Three routines share the
 * screens, so whoever starts one has to stop those that would draw over it.
 */
#include "locations/preschool/health_machine.h"

#include "core/motions.h"
#include "core/random_numbers.h"
#include "core/touch/clickable.h"
#include "engine/physics/queries.h"
#include "extensions/characters/character_controller.h"
#include "locations/preschool/patients.h"
#include "locations/preschool/printer.h"

namespace Tillory::Custom {

// ---- The machine

// It may have been left while it examined somebody.
void TYCPreschoolHealthMachine::OnStarted() {
  ShowFirstScreen(false);
  if (screen2 && !adverts.empty() && !std::ranges::count(adverts, screen2->sprite)) screen2->sprite = adverts.front();
}

void TYCPreschoolHealthMachine::StartMachine(int32_t id) {
  StopAds();
  examCo = StartRoutine(Examine(id));
}

void TYCPreschoolHealthMachine::StopMachine() {
  StopExamination();
  StartAds();
  ShowFirstScreen(false);
}

Routine TYCPreschoolHealthMachine::Examine(int32_t id) {
  // With an empty list there would be no condition to draw, so the adverts take over again.
  if (!Needs(!conditions1.empty(), "what there is to find")) co_return StartAds();
  int32_t condition = FindCondition(id);
  if (auto printer = rPrinter.GetTarget<TYCPreschoolPrinter>()) printer->Spawn(condition);
  auto place = static_cast<size_t>(condition);
  // An index beyond the end of either list leaves that screen's picture as it is.
  if (screen1 && place < conditions1.size()) screen1->sprite = conditions1[place];
  if (screen2 && place < conditions2.size()) screen2->sprite = conditions2[place];
  co_await Seconds(5);
  StartAds();
  ShowFirstScreen(false);
}

// The first scan draws a condition and stores it under the identifier, so later scans of the same
// character find it again. Without a patients object each scan draws anew.
int32_t TYCPreschoolHealthMachine::FindCondition(int32_t id) const {
  auto patients = TYCPreschoolPatients::Instance;
  int32_t known = patients ? patients->CheckForPatient(id) : -1;
  if (known != -1) return known;
  int32_t condition = Random::Range(0, static_cast<int32_t>(conditions1.size()));
  if (patients) patients->AddPatient(id, condition);
  return condition;
}

void TYCPreschoolHealthMachine::StartAds() {
  // The scanner calls StopMachine on each hold event with nobody below it. Without this check the
  // adverts would begin again at the first one every time and never get further.
  if (!advCo.IsRunning()) advCo = StartRoutine(ComputerScreen());
}

Routine TYCPreschoolHealthMachine::ComputerScreen() {
  for (size_t shown = 0; screen2 && !adverts.empty(); ++shown) {
    // The remainder wraps the count round: of three adverts, number 3 is the first one again.
    screen2->sprite = adverts[shown % adverts.size()];
    co_await Seconds(5);
  }
}

void TYCPreschoolHealthMachine::ShowFirstScreen(bool isOn) {
  if (screen1) screen1->SetEnabled(isOn);
}

// ---- Its scanner

void TYCPreschoolHealthMachineScanner::PutBack() {
  // A glide still under way would carry the scanner off again after it was set down here.
  StopRoutine(glide);
  transform.SetLocalPosition(origin);
  BeHeld(false);
}

// What is held lies on a layer of its own, in front of everybody.
void TYCPreschoolHealthMachineScanner::BeHeld(bool isHeld) {
  object.SetLayer(Layers::Find(isHeld ? "Water" : "L_INTERACTIVE"));
  if (auto clickable = Clickable())
    clickable->UpdateSorting(11, isHeld ? SpriteLayer::S_DRAGGABLE : SpriteLayer::S_INTERACTIVE);
}

void TYCPreschoolHealthMachineScanner::OnPointerDown(Sender, Vector2) {
  StopRoutine(glide);
  BeHeld(true);
}

void TYCPreschoolHealthMachineScanner::OnPointerHold(Sender, Vector2 position) {
  SetWorldPosition(position);
  if (auto character = FindCharacter()) {
    // Hold events keep coming, so the flag lets one check through and stays set until the scanner
    // has been clear of everybody.
    if (!std::exchange(alreadyCalled, true)) BeginCheck(*character);
  } else if (!healthMachine || !healthMachine->IsExamining()) {
    // An examination under way is left alone when the scanner moves off; a countdown is dropped.
    StopRoutine(counterCo);
    alreadyCalled = false;
    StopMachine();
  }
}

void TYCPreschoolHealthMachineScanner::BeginCheck(const Extensions::TYECharacterController& character) {
  auto identifier = character.Identifier();
  if (!identifier || !healthMachine) return;
  healthMachine->PlayAudio();
  healthMachine->StopAds();
  // An old examination would otherwise end in the middle of the new countdown, and switch off the
  // first screen and bring back the adverts.
  healthMachine->StopExamination();
  counterCo = StartRoutine(CountDown(identifier->ID));
}

Ref<Extensions::TYECharacterController> TYCPreschoolHealthMachineScanner::FindCharacter() const {
  // While it is held the scanner is on the layer "Water", so this mask passes it by.
  for (auto& hit : Physics::RaycastAll(WorldPosition(), {}, 1, Layers::Mask("L_INTERACTIVE"))) {
    if (auto character = hit.object->GetComponent<Extensions::TYECharacterController>()) return character;
  }
  return nullptr;
}

Routine TYCPreschoolHealthMachineScanner::CountDown(int32_t id) {
  if (healthMachine->screen1) healthMachine->screen1->SetEnabled(true);
  // The loop runs over a copy, because the machine or its list may change during the waits. Four
  // pictures make a countdown of 2.8 seconds.
  for (auto& picture : std::vector(healthMachine->countDownFrames)) {
    if (healthMachine && healthMachine->screen1) healthMachine->screen1->sprite = picture;
    co_await Seconds(0.7f);
  }
  if (healthMachine) healthMachine->StartMachine(id);
}

// A countdown goes on without it.
void TYCPreschoolHealthMachineScanner::OnPointerUp(Sender, Vector2) {
  StopMachine();
  BeHeld(false);
  glide = StartRoutine(MoveLocalTo(*this, origin, 0.5f, Ease::easeOutQuad));
}

void TYCPreschoolHealthMachineScanner::StopMachine() {
  if (!healthMachine) return;
  healthMachine->StopAudio();
  healthMachine->StopMachine();
}

}
