/*
 * Moves a car with the finger, sends riders down a slide and picks who may use a small chair. The
 * car's buttons all lead to the same three handlers: pressing starts the sound, holding moves the
 * car and then the camera, and letting go ends the sound. The slide only describes its way and
 * answers the calls of SlideRide; the chair only answers the question of its veto.
 */
#include "locations/preschool/yard_rides.h"

#include "core/rooms/camera_bounds.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

// ---- The car

void TYCPreschoolPinkCar::OnStarted() {
  for (auto& button : GetComponentsBelow<TYClickableObject>()) {
    // Its own button already reaches these handlers, and one on a seat belongs to who sits there.
    if (button == Clickable() || button->GetComponentAbove<TYSocket>()) continue;  // the driver's
    button->OnPointerDown.Add(*this, &TYCPreschoolPinkCar::OnPointerDown);
    button->OnPointerHold.Add(*this, &TYCPreschoolPinkCar::OnPointerHold);
    button->OnPointerUp.Add(*this, &TYCPreschoolPinkCar::OnPointerUp);
  }
}

void TYCPreschoolPinkCar::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  auto seat = GetComponentBelow<TYSocket>();
  if (seat && seat->FirstToy()) ac.Play();
}

void TYCPreschoolPinkCar::OnPointerHold(Sender sender, Vector2 position) {
  TYInteractive::OnPointerHold(sender, position);
  if (!Needs(leftP, "leftP") || !Needs(rightP, "rightP")) return;
  constexpr float shareOfWay = 0.2f, smallestTurn = 0.1f;
  // The finger's place is clamped, so the car stays between leftP and rightP, and leftP has to be
  // the left one.
  float way = Clamp(position.x, leftP->Position().x, rightP->Position().x) - WorldPositionX();
  // Below 0.1 it keeps its direction, or it would flip to and fro under a resting finger. Moving
  // right needs a negative scale.
  if (std::abs(way) > smallestTurn) SetScale({way > 0 ? -std::abs(Scale().x) : std::abs(Scale().x), Scale().y});
  // A fifth of what is left at each call: 10 away it moves by 2, then by 1.6, and so slows down as
  // it comes near.
  SetWorldPositionX(WorldPositionX() + way * shareOfWay);
  FollowWithCamera();
}

void TYCPreschoolPinkCar::OnPointerUp(Sender sender, Vector2 position) {
  TYInteractive::OnPointerUp(sender, position);
  ac.Stop();
}

// There is always room for two more cars ahead of it.
void TYCPreschoolPinkCar::FollowWithCamera() const {
  auto bounds = TYCameraBounds::Instance();
  auto box = GetComponent<Collider>();
  if (!bounds || !box) return;
  constexpr float shareOfWay = 0.1f;
  Vector2 middle = bounds->GameCamera().transform.Position();
  float room = 2 * box->Bounds().size.x, reach = bounds->Rect().width / 2 - room;
  float way = WorldPositionX() - middle.x;
  // How far the car is beyond its reach, with a sign. In a view 20 wide, a car 3 wide has a reach
  // of 10 - 6 = 4; at 7 to the right it is 3 too far, and the camera is sent 0.3 that way. Within
  // reach the camera is left alone.
  float missing = way > reach ? way - reach : way < -reach ? way + reach : 0;
  if (missing != 0) TYCameraManager::Instance()->SlideTo(middle.x + missing * shareOfWay);
}

}

namespace Tillory::Custom::Preschool {

// ---- The slide

static constexpr float secondsOnTop = 1;

std::optional<TYCPreschoolSlideDown::Way> TYCPreschoolSlideDown::WayOf(TYDraggableObject&) {
  if (!Needs(endPos, "endPos")) return {};
  // The bend at one second is the top itself, so the rider stays there first and has the other 1.5
  // seconds for the way down.
  return Way{.foot = endPos->Position(),
             .seconds = secondsOnTop + 1.5f,
             .canBeCaught = true,
             .bends = {{secondsOnTop, WorldPosition()}}};
}

void TYCPreschoolSlideDown::IsOnTheWay(TYDraggableObject&, float second) {
  // The time is tested first, so the flag isn't used up on top; after that the sound is played
  // once until HasSetOff clears it.
  if (second >= secondsOnTop && !std::exchange(isHeard, true)) PlaySound(sound);
}

void TYCPreschoolSlideDown::HasArrived(TYDraggableObject& rider, bool) {
  if (auto person = rider.GetComponent<Extensions::TYECharacterController>()) person->ChangeToStanding();
}

// ---- The chair

void TYCPreschoolKidsChair::OnStarted() { Guard(GetComponent<TYSocket>()); }

// True turns the toy away. People are judged by their body alone, whatever their name; other toys
// need "doll" in small letters.
bool TYCPreschoolKidsChair::IgnoreThis(TYDraggableObject& toy, Vector2) {
  auto person = toy.GetComponent<Extensions::TYECharacterController>();
  if (person) return person->bodyType != CharacterBodyType::Baby;
  return toy.object.name.find("doll") == std::string::npos;
}

}
