/*
 * Moves an X-ray head by finger or by arrows, and shows on the bed's screen where the patient is
 * broken. Both ways of moving end in MoveImage, which turns the head's place into the height of
 * the pictures. The bed works on its own: an arrival picks the break and the picture, and the sign
 * follows from the break and from what the two spawners have left, so it is set again when one
 * runs out or is refilled.
 */
#include "locations/hospital/xray.h"

#include <cmath>

#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::Hospital {

using Extensions::TYECharacterController;

// ---- The machine

void TYCHospitalXray::OnStarted() {
  // The arrows are heard even if the head is missing, which is why the three methods of the drive
  // check for it.
  ListenToArrows();
  Shine(false);
  head = rhead.IsAssigned() ? rhead.Target()->GetComponent<TYClickableObject>() : nullptr;
  if (!Needs(head, "its head")) return;
  head->OnPointerDown.Add(*this, &TYCHospitalXray::HandleDown);
  head->OnPointerHold.Add(*this, &TYCHospitalXray::HandleHold);
  head->OnPointerUp.Add(*this, &TYCHospitalXray::HandleUp);
  MoveImage();
}

void TYCHospitalXray::HandleHold(Sender, Vector2 pointer) {
  // The carriage takes the sideways part and the head the height. The carriage goes first, since
  // the head hangs below it and its x is read afterwards.
  Transform& carriage = *head->transform.ParentPointer();
  const Vector3 place = carriage.Position();
  carriage.SetPosition({std::clamp(pointer.x, limitx1, limitx2), place.y, place.z});
  head->SetWorldPosition({head->WorldPositionX(), std::clamp(pointer.y, limity1, limity2)});
  MoveImage();
}

void TYCHospitalXray::BeginDrive() {
  Shine(true);
  // A finger cannot take hold of the head while an arrow drives it.
  if (head) SwitchOff(*head->EventCollider());
  aud.KeepPlaying();
  aud2.KeepPlaying();
}

void TYCHospitalXray::EndDrive() {
  Shine(false);
  if (head) SwitchOn(*head->EventCollider());
  aud.Stop();
  aud2.Stop();
}

void TYCHospitalXray::Drive(int way) {
  if (!head) return;
  const float step = way * move;
  const float x = head->WorldPositionX() + step;
  // A step over the edge is left out, not shortened: from 148.77 a step of 0.05 would lead to
  // 148.82, so the head stays.
  if (x < limitx1 || x > limitx2) return;
  Transform& carriage = *head->transform.ParentPointer();
  carriage.SetPosition(carriage.Position() + Vector3{step, 0, 0});
  MoveImage();
}

// The head must be there: the callers have checked it or are called by it.
void TYCHospitalXray::MoveImage() {
  if (!xrayscreen.IsAssigned()) return;
  Transform& pictures = xrayscreen.Target()->transform;
  // In the middle, at 147.5, the share is 1.3 / 2.6 = 0.5, and the pictures stand at 0.6.
  const float share = (head->WorldPositionX() - limitx1) / (limitx2 - limitx1);
  pictures.SetLocalPosition({pictures.LocalPosition().x, std::abs(share * 1.2f), 0});
}

void TYCHospitalXray::Shine(bool isOn) { ShowThing(rbackground, isOn); }

// ---- The bed

void TYCHospitalXrayBed::OnStarted() {
  spawnerLeg = rspawner_leg.GetTarget<TYClickSpawner>();
  spawnerHand = rspawner_hand.GetTarget<TYClickSpawner>();
  // Who lies there already is told of like anybody who comes.
  RemoveCharacter();
  if (auto bed = GetComponentBelow<TYSocket>()) {
    bed->OnReceivedObject.Add(*this, &TYCHospitalXrayBed::HandleRecieve);
    bed->OnRemovedObject.Add(*this, &TYCHospitalXrayBed::RemoveCharacter);
  }
  if (spawnerLeg) {
    spawnerLeg->OnRanOutOfItems.Add(*this, &TYCHospitalXrayBed::HandleLegOut);
    spawnerLeg->OnHaveItemsAgain.Add(*this, &TYCHospitalXrayBed::HandleLegSpawn);
  }
  if (spawnerHand) {
    spawnerHand->OnRanOutOfItems.Add(*this, &TYCHospitalXrayBed::HandleHandOut);
    spawnerHand->OnHaveItemsAgain.Add(*this, &TYCHospitalXrayBed::HandleHandSpawn);
  }
  // The sign shows the hand for a broken arm if there are hand casts, and in any case if there are
  // no leg casts. An arm without hand casts thus gets the leg's face as long as that spawner has
  // some.
  SetBreakPoint();
}

void TYCHospitalXrayBed::HandleRecieve(Sender, TYDraggableObject& item) {
  auto patient = item.GetComponent<TYECharacterController>();
  if (!patient) return;
  patient->removeShampooPS();
  // The number decides, so the same person has the same break each time: -27 gives -7, then 7,
  // then 3. The remainder is taken before abs, which thus gets no number too big to turn round.
  breakPoint = std::abs(item.IdentifierID() % 10) % 4;  // half of all numbers are negative
  switch (patient->bodyType) {
    // The values are the places of the children of image: men, women, teenagers, and all who are
    // younger.
    case CharacterBodyType::Adult:
      charType = patient->gender == CharacterGender::Male ? 0 : 1;
      break;
    case CharacterBodyType::Teenager:
      charType = 2;
      break;
    default:
      charType = 3;
  }
  SetImage(charType, breakPoint);
  SetBreakPoint();
  SetBlanket(true);
  SetBackground({0.336f, 0.713f, 0.494f, 1});
}

void TYCHospitalXrayBed::RemoveCharacter() {
  HideImage();
  SetBlanket(false);
  SetBackground({1, 1, 1, 1});
}

// A missing child gives null, which also ends the loop over the kinds in HideImage.
static Ref<SceneObject> ChildOf(const Ref<SceneObject>& parent, int index) {
  const bool hasIt = parent && parent->transform.ChildCount() > index;
  return hasIt ? Ref(parent->transform.Child(index).object) : nullptr;
}

void TYCHospitalXrayBed::SetImage(int type, int point) {
  // The picture of the one before may still be there, as its kind or place can be another.
  HideImage();
  auto kind = ChildOf(image, type), place = ChildOf(kind, point);
  ShowThing(kind, true);
  ShowThing(place, true);
  ShowThing(gui, true);
}

void TYCHospitalXrayBed::HideImage() {
  for (int type = 0; auto kind = ChildOf(image, type); ++type) {
    for (int point = 0; point < 4; ++point) {
      if (auto place = ChildOf(kind, point)) place->SetActive(false);
    }
    kind->SetActive(false);
  }
  ShowThing(gui, false);
}

void TYCHospitalXrayBed::SetBlanket(bool isOn) {
  ShowThing(blanket, isOn);
  SetButtons(isOn);
}

void TYCHospitalXrayBed::SetButtons(bool isOn) {
  if (!buttons.IsAssigned()) return;
  auto arrows = buttons.Target()->GetComponentsBelow<TYClickableObject>(true);
  // With any other number of buttons below it, their colliders are left as they are.
  if (arrows.size() != 2) return;
  for (auto& arrow : arrows) arrow->SetColliders(isOn);
}

void TYCHospitalXrayBed::SetBackground(Color color) {
  if (auto screen = background.GetTarget<SpriteRenderer>()) screen->color = color;
}

// ---- The sign

void TYCHospitalXrayBed::HandleLegSpawn() {
  // New leg casts turn the sign only if the break is in a leg. The hand's do the same for an arm.
  if (breakPoint > 1) SetDisplay(false);
}

void TYCHospitalXrayBed::HandleHandSpawn() {
  if (breakPoint <= 1) SetDisplay(true);
}

void TYCHospitalXrayBed::SetDisplay(bool hand) {
  ShowThing(displayHand, hand);
  ShowThing(displayLeg, !hand);
}

}
