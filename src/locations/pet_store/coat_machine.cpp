/*
 * Works as a fitting booth driven by a socket and three buttons. When a pet arrives, its worn
 * pattern is looked up in the list for its kind, the screen layers are filled from its pictures
 * and colours, and a copy of its head is placed on top. Browsing changes only the screen and the
 * index `current`; the pet itself changes when the down arrow applies that index. PetInside guards
 * the arrival, the buttons and the colour updates, so the code behind it may index the pet's
 * layers without further checks. Removal undoes the screen, the subscription and a running fade.
 */
#include "locations/pet_store/coat_machine.h"

#include "core/motions.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/pets/pet_controller.h"
#include "extensions/pets/pet_data.h"

namespace Tillory::Custom::Petstore {

using Extensions::PetBodyType;
using Extensions::TYEPetController;
using Extensions::TYEPetDataHolder;

void TYCPetstorePatternChanger::OnStarted() {
  HearComingAndGoing(*socket, *this, &TYCPetstorePatternChanger::HandleReceivedObj,
                     &TYCPetstorePatternChanger::HandleRemovedObj);
  leftArrow->OnPointerDown.Add(*this, &TYCPetstorePatternChanger::HandleLeftArrow);
  rightArrow->OnPointerDown.Add(*this, &TYCPetstorePatternChanger::HandleRightArrow);
  downArrow->OnPointerDown.Add(*this, &TYCPetstorePatternChanger::HandleDownArrow);
}

// None for those who have but one coat.
Ref<TYEPetController> TYCPetstorePatternChanger::PetInside() const {
  auto pet = socket->GetComponentBelow<TYEPetController>();
  if (!pet || (pet->bodyType != PetBodyType::Dog && pet->bodyType != PetBodyType::Cat)) return nullptr;
  // The other methods read body layers 0 and 1 of a dog and 0, 1 and 2 of a cat by plain index. A
  // pet with fewer renderers or standing sprites, or with an empty renderer among them, is
  // therefore treated as if nobody were inside.
  size_t layers = pet->bodyType == PetBodyType::Cat ? 3 : 2;
  auto& looks = pet->visualData;
  bool isWhole = looks.bodyRenderers.size() >= layers && looks.standSprites.size() >= layers &&
                 std::ranges::all_of(looks.bodyRenderers, [](auto& layer) { return static_cast<bool>(layer); });
  return isWhole && Needs(PatternsFor(*pet), "its list of patterns") ? pet : nullptr;
}

const std::vector<TYCPetstorePatternChanger::sitandstandPatterns>& TYCPetstorePatternChanger::PatternsFor(
    const Pet& pet) const {
  return pet.bodyType == PetBodyType::Dog ? dogPatterns : catPatterns;
}

// ---- The screen

void TYCPetstorePatternChanger::HandleReceivedObj() {
  auto pet = PetInside();
  if (!pet) return;
  pet->OnChangeColor.Add(*this, &TYCPetstorePatternChanger::Pet_OnChangeColor);
  auto& patterns = PatternsFor(*pet);
  auto worn = std::ranges::find(patterns, pet->visualData.standSprites[1], &sitandstandPatterns::standPattern);
  // A sprite that isn't in the list gives the position past its end, and the minimum turns that
  // into the last entry, the plain coat. With 4 patterns, an unknown sprite gives min(4, 3) = 3.
  current = static_cast<int32_t>(std::min(worn - patterns.begin(), std::ssize(patterns) - 1));

  bool isCat = pet->bodyType == PetBodyType::Cat;
  const PatternAndBodyPos& places = isCat ? cat : dog;
  pattern->transform.SetLocalPosition(places.patternPos);
  body->transform.SetLocalPosition(places.bodyPos);
  pattern->sprite = patterns[static_cast<size_t>(current)].standPattern;
  body->sprite = pet->visualData.standSprites[0];
  if (isCat) catBodyPattern->sprite = pet->visualData.standSprites[2];
  for (auto& layer : {pattern, body}) layer->SetEnabled(true);
  catBodyPattern->SetEnabled(isCat);
  Colour(*pet);
  // Set last, when the screen is complete: the buttons do nothing while this is false.
  isSmthInSocket = true;
}

void TYCPetstorePatternChanger::Pet_OnChangeColor() {
  if (auto pet = PetInside()) Colour(*pet);
}

void TYCPetstorePatternChanger::Colour(const Pet& pet) {
  auto& layers = pet.visualData.bodyRenderers;
  body->color = layers[0]->color;
  pattern->color = layers[1]->color;
  pattern->color.a = 1;  // the pet's may be fading in
  if (pet.bodyType == PetBodyType::Cat) catBodyPattern->color = layers[2]->color;
  ShowHead(pet);
}

// As it is now, but with open eyes.
void TYCPetstorePatternChanger::ShowHead(const Pet& pet) {
  // The head is copied afresh at each change of colour, so the former copy has to go first, or
  // they would pile up on the screen.
  if (head) Destroy(std::exchange(head, nullptr));
  auto& looks = pet.visualData;
  auto data = TYEPetDataHolder::Get();
  if (!data || !looks.headTransform) return;
  auto build = std::ranges::find(data->builds, pet.bodyType, &TYEPetDataHolder::Build::type);
  if (build == data->builds.end()) return;
  head = Copy(looks.headTransform->object, &body->transform);
  head->SetDoNotSave(neverSaved);
  head->transform.SetLocalPosition(build->chin);
  auto parts = looks.headTransform->GetComponentsBelow<SpriteRenderer>(true);
  auto copies = head->GetComponentsBelow<SpriteRenderer>(true);
  // The copy has the same hierarchy as the original, so equal positions in both lists mean the
  // same part. Hidden parts are included, because eyes that are shut right now have their open
  // picture switched off.
  for (size_t i = 0; i < std::min(parts.size(), copies.size()); ++i)
    copies[i]->SetEnabled(parts[i] != looks.eyesCloseRenderer);
  for (auto& foam : head->GetComponentsBelow<ParticleSystem>(true)) foam->object.SetActive(false);
}

void TYCPetstorePatternChanger::HandleRemovedObj(TYSocket&, TYDraggableObject& toy) {
  EndFade();
  isSmthInSocket = false;
  for (auto& layer : {pattern, body, catBodyPattern}) layer->SetEnabled(false);
  if (head) Destroy(std::exchange(head, nullptr));
  // The pet is taken from the toy that was handed over, as by now it may no longer be below the
  // socket where PetInside looks.
  if (auto pet = toy.GetComponent<Pet>())
    pet->OnChangeColor.Remove(*this, &TYCPetstorePatternChanger::Pet_OnChangeColor);
}

// ---- The buttons

void TYCPetstorePatternChanger::Browse(int step) {
  auto pet = isSmthInSocket ? PetInside() : nullptr;
  if (!pet) return;
  auto& patterns = PatternsFor(*pet);
  int count = static_cast<int>(patterns.size());
  // Adding `count` keeps the left step from going negative. With 5 patterns, going left from 0
  // gives (0 - 1 + 5) % 5 = 4, and going right from 4 gives (4 + 1 + 5) % 5 = 0.
  current = (std::clamp(current, 0, count - 1) + step + count) % count;
  pattern->sprite = patterns[static_cast<size_t>(current)].standPattern;
}

void TYCPetstorePatternChanger::HandleDownArrow() {
  auto pet = isSmthInSocket ? PetInside() : nullptr;
  if (!pet) return;
  auto& patterns = PatternsFor(*pet);
  auto& chosen = patterns[std::min(static_cast<size_t>(std::max(current, 0)), patterns.size() - 1)];
  pet->ApplyPatterns(chosen.sitPattern, chosen.standPattern);
  pet->ChangeToStanding();
  if (stars) stars->Play();
  PlaySound(sound);
  // A second tap within the 0.3 seconds would otherwise leave two routines working on the same
  // alpha.
  EndFade();
  fade = StartRoutine(FadingInPattern(pet->visualData.bodyRenderers[1]));
}

Routine TYCPetstorePatternChanger::FadingInPattern(Ref<SpriteRenderer> coat) {
  // Set for as long as the alpha may be below 1, so that EndFade knows which renderer to complete.
  fadingIn = coat;
  coat->color.a = 0;
  co_await FadeTo(coat, 1, 0.3f, Ease::easeOutQuad);
  fadingIn = nullptr;
}

// A pet that leaves, or is saved, has all of its coat.
void TYCPetstorePatternChanger::EndFade() {
  // The routine stops before the alpha is set, so that it can't lower it again. Calling this with
  // no fade under way changes no coat.
  StopRoutine(fade);
  if (auto coat = std::exchange(fadingIn, nullptr)) coat->color.a = 1;
}

}
