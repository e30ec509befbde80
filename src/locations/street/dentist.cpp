/*
 * Moves and switches a dentist's things by finger. Lamp and scanner turn their rods straight from
 * the finger's position, the sign's teeth glide there and back by routines, and the X-ray screen
 * answers two buttons and the chair. The screen's current sprite is itself the memory of how far
 * the pictures have been leafed through.
 */
#include "locations/street/dentist.h"

#include <cmath>

#include "core/motions.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Street {

// ---- The lamp

void TYCStreetDentistLamp::OnPointerDown(Sender, Vector2 position) {
  pressed = position;
  isMoving = false;
}

void TYCStreetDentistLamp::OnPointerDrag(Sender, Vector2 position) {
  // Small moves still count as a tap. Once the finger has left that range, isMoving lets each
  // further move through, even one back to the start.
  if (!isMoving && TYCameraManager::Instance()->IsAtRest(pressed, position)) return;
  isMoving = true;
  // From finger to joint, because the arm points left at angle 0: a finger straight to the left
  // gives (1, 0) and so 0 degrees.
  Vector2 way = Vector2(lampRod->Position()) - position;
  lampRod->SetAngle(Clamp(std::atan2(way.y, way.x) * radiansToDegrees, angleLimits.x, angleLimits.y));
  constexpr float tilt = -27.5f;
  lamp->SetAngle(tilt);
}

void TYCStreetDentistLamp::OnPointerUp(Sender, Vector2) {
  // A drag ends here without switching the light, and the flag is cleared for the next press.
  if (std::exchange(isMoving, false)) return;
  lights->SetActive(!lights->IsActiveSelf());
  PlaySound(lampClickSound);
}

// ---- The scanner

void TYCStreetDentistScanner::OnStarted() {
  // Measured once from how the parts stand at the start; each drag puts them back at these
  // distances.
  length1 = Distance(Vector2(mainRod->Position()), Vector2(shortRod->Position()));
  length2 = Distance(Vector2(shortRod->Position()), Vector2(scanner->Position()));
}

void TYCStreetDentistScanner::OnPointerDrag(Sender, Vector2 position) {
  auto turn = [](Transform& rod, Vector2 goal, float share) {
    // Turns only part of the way: from (1, 0) towards (0, 1) with a share of 0.2 comes (0.8, 0.2),
    // about 14 degrees. If both directions cancel out, no angle is left and the rod stays as it
    // is.
    Vector2 axis = Lerp(Vector2(rod.Right()), goal, Clamp01(share));
    if (axis.Length() > 0.00001f) rod.SetAngle(std::atan2(axis.y, axis.x) * radiansToDegrees);
  };
  auto putAtEnd = [](Transform& part, Transform& rod, float length) {
    part.SetPosition({Vector2(rod.Position()) + Vector2(rod.Right()) * length, part.Position().z});
  };
  Vector2 move = (position - lastPos).Normalized();
  turn(*mainRod, (position - Vector2(mainRod->Position())).Normalized() + move * length2, mainRodSpeed);
  turn(*shortRod, move, shortRodSpeed);
  // From the joint outwards, after both rods have turned: the scanner's place depends on where the
  // short rod has just been put.
  putAtEnd(*shortRod, *mainRod, length1);
  putAtEnd(*scanner, *shortRod, length2);
}

// ---- The sign

void TYCStreetTeethSign::OnStarted() {
  RestsHere(leftTooth->transform);
  RestsHere(rightTooth->transform);
  leftOrig = leftTooth->transform.Position();
  rightOrig = rightTooth->transform.Position();
}

void TYCStreetTeethSign::OnPointerUp(Sender, Vector2) {
  Move(leftOrig, rightOrig);
  for (auto& tooth : {leftTooth, rightTooth}) {
    if (auto picture = tooth->GetComponent<SpriteRenderer>()) picture->color = {};
  }
  if (auto collider = GetComponent<Collider>()) SwitchOffFor(*collider, 1);
}

void TYCStreetTeethSign::Move(Vector2 left, Vector2 right) {
  // With 2 seconds and 4 colours each way takes 0.25 seconds.
  float seconds = enumerateTime / static_cast<float>(colours.size()) / 2;
  // A release while the teeth still close would otherwise leave two motions pulling at each tooth.
  StopAllRoutines();
  StartRoutine(MoveTo(leftTooth, left, seconds, Ease::easeInOutSine));
  StartRoutine(MoveTo(rightTooth, right, seconds, Ease::easeInOutSine));
}

// ---- The X-ray machine

void TYCStreetXRayMachine::OnStarted() {
  onBtn->OnPointerUp.Add(*this, &TYCStreetXRayMachine::TurnOn);
  offBtn->OnPointerUp.Add(*this, &TYCStreetXRayMachine::TurnOff);
  if (auto chair = rSitSocket.GetTarget<TYSocket>())
    HearComingAndGoing(*chair, *this, &TYCStreetXRayMachine::OnPatientSitDown, &TYCStreetXRayMachine::OnPatientStandUp);
}

void TYCStreetXRayMachine::OnPatientSitDown(TYSocket& chair, TYDraggableObject& patient) {
  // After a restart the screen is as it was left.
  if (IsCharacter(patient.object) && chair.IsPlayingSoundThisReceive()) Show(sprites.size() - 1);
}

void TYCStreetXRayMachine::OnPatientStandUp() {
  // Show also switches the screen on, so TurnOff has to come second.
  Show(0);
  TurnOff();
}

void TYCStreetXRayMachine::TurnOn() {
  auto chair = rSitSocket.GetTarget<TYSocket>();
  auto toys = chair ? chair->Toys() : std::vector<Ref<TYDraggableObject>>();
  bool hasPatient = std::ranges::any_of(toys, [](auto& toy) { return IsCharacter(toy->object); });
  // The last picture is left out while no character sits there: of 4 pictures, presses go round
  // the first 3. A sprite that is not in the list, or a next one beyond the count, leads back to
  // the first.
  size_t count = sprites.size() - (hasPatient ? 0 : 1);
  auto next = static_cast<size_t>(std::ranges::find(sprites, screen->sprite) - sprites.begin()) + 1;
  Show(next < count ? next : 0);
}

void TYCStreetXRayMachine::TurnOff() {
  playBtn->SetActive(false);
  screen->object.SetActive(false);
}

void TYCStreetXRayMachine::Show(size_t index) {
  screen->sprite = sprites[index];
  screen->object.SetActive(true);
  playBtn->SetActive(index == sprites.size() - 1);
}

}
