/*
 * Lets a finger slide a jack along the floor, set it at one of two places beside the car and lift
 * that side. Whether it is set is read from its parent, so changing the parent is what sets it or
 * takes it away. A tap and the pumped handle both end in Lift, which turns the arm, tilts the car
 * and decides which tyre can be reached. A separate hint shows while the jack is dragged.
 */
#include "locations/police/car_jack.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "locations/police/car.h"

namespace Tillory::Custom::Police {

static constexpr float highest = 25;    // degrees of the arm
static constexpr float carTilt = 3.1f;  // when it is there
static constexpr float restingHandle = 60.6f;
static constexpr float handleSpeed = 20;   // degrees for each unit that the finger moves
static constexpr float longestTap = 0.3f;  // a finger that goes further slides the jack
static constexpr float settingRange = 1.25f;
static constexpr float beyond = 1.9f;  // how far it goes past its places

// Clockwise, from 0 to 180.
static float TurnedBy(const Transform& part) { return std::max(0.f, -LerpAngle(0, part.LocalAngle(), 1)); }

void TYCCarJack::OnStarted() {
  dragPoint->OnPointerDown.Add(*this, &TYCCarJack::DragPoint_OnPointerDown);
  dragPoint->OnPointerHold.Add(*this, &TYCCarJack::DragPoint_OnPointerHold);
  // Takes the height from the arm's own angle. Without a place it is 0, which also levels the car
  // and puts both tyres out of reach.
  Lift(IsSet() ? std::min(TurnedBy(*inside), highest) : 0);
}

const Transform* TYCCarJack::Side() const {
  const Transform* parent = transform.ParentPointer();
  return parent && (distLeft == parent || distRight == parent) ? parent : nullptr;
}

// OnPointerUp skips places that are not active, so the jack can slide while the car is away but
// not be set. This matters because Lift would put the car back at its parking place.
void TYCCarJack::SetUsable(bool isUsable) {
  for (auto& side : {distLeft, distRight}) side->object.SetActive(isUsable);
}

// ---- It is put below the car

void TYCCarJack::OnPointerDown(Sender, Vector2 finger) {
  pressedAt = finger;
  // Keeps the jack from jumping to the finger: pressed at 5.4 with the jack at 5, it is -0.4, and
  // a finger at 6 puts the jack at 5.6.
  grip = WorldPositionX() - finger.x;
  if (!IsSet() || lifted == highest) return;
  ac.Play();
  Lift(highest);
}

void TYCCarJack::OnPointerDrag(Sender, Vector2 finger) {
  if (IsSet()) {
    // The press has already lifted the car; only a longer move takes the jack away and lets the
    // car down.
    if (Distance(finger, pressedAt) < longestTap) return;
    TakeAway();
  }
  float left = distLeft->Position().x - beyond, right = distRight->Position().x + beyond;
  SetWorldPosition({Clamp(finger.x + grip, left, right), distLeft->Position().y});
}

void TYCCarJack::OnPointerUp(Sender, Vector2) {
  if (IsSet()) return;
  for (auto& side : {distLeft, distRight}) {
    if (side->object.IsActive() && Distance(Vector2(side->Position()), WorldPosition()) < settingRange)
      return Set(*side);
  }
}

void TYCCarJack::Set(Transform& side) {
  // Comes first, since Side() reads the parent and listeners of the event may ask IsSet().
  transform.SetParent(&side);
  SetScale({distLeft == side ? 1.f : -1.f, 1});
  SetWorldPosition(side.Position());
  dragPoint->SetCollider(true);
  OnCarJackSet();
}

void TYCCarJack::TakeAway() {
  // Goes to what holds the places, so that Side() finds none; distLeft therefore needs two levels
  // above it.
  transform.SetParent(distLeft->Parent()->Parent());
  dragPoint->SetCollider(false);
  handle->SetLocalAngle(-restingHandle);
  Lift(0);
}

// ---- It lifts

void TYCCarJack::DragPoint_OnPointerDown(Sender, Vector2 finger) {
  fingerY = finger.y;
  // Despite its name this is the handle's angle, read afresh so that a new grip goes on from where
  // the handle is.
  deltaY = Clamp(TurnedBy(*handle), minY, maxY);
}

// Only the way down does it.
void TYCCarJack::DragPoint_OnPointerHold(Sender, Vector2 finger) {
  if (!IsSet()) return;
  float oldDeltaY = deltaY;
  // A finger 0.3 lower takes 6 degrees off the handle, and a third of that, 2 degrees, goes to the
  // arm. The full 25 need 75 degrees of downward strokes; moving up just readies the next one.
  deltaY = Clamp(deltaY + handleSpeed * (finger.y - std::exchange(fingerY, finger.y)), minY, maxY);
  handle->SetLocalAngle(-deltaY);
  float stroke = oldDeltaY - deltaY;
  if (stroke <= 0) return;
  if (stroke >= 0.7f) ac.KeepPlaying();
  Lift(std::min(lifted + stroke / 3, highest));
}

// The car leans on its other side. A tyre is free while its own side is all the way up.
void TYCCarJack::Lift(float degrees) {
  lifted = degrees;
  inside->SetLocalAngle(-lifted);
  const Transform* side = Side();
  if (policeCar) {
    float tilt = carTilt * lifted / highest;
    // Without a place the second branch runs, and with 0 degrees it sets the car level.
    distRight == side ? policeCar->Tilt(*policeCar->leftPivot, tilt) : policeCar->Tilt(*policeCar->rightPivot, -tilt);
  }
  // The exact comparison works because both ways up end on this very constant, the handle by
  // std::min.
  SetWithinReach(leftTireSocket->object, distLeft == side && lifted == highest);
  SetWithinReach(rightTireSocket->object, distRight == side && lifted == highest);
}

// ---- Its hint

void TYCPoliceCarJackShadow::OnStarted() {
  // Nothing is connected without the pictures, so Show can use them unasked.
  if (!Needs(spritesGo, "its pictures")) return;
  clickable->OnPointerDrag.Add(*this, &TYCPoliceCarJackShadow::OnPointerDrag);
  clickable->OnPointerUp.Add(*this, &TYCPoliceCarJackShadow::Clickable_OnPointerUp);
  Show(false);
}

void TYCPoliceCarJackShadow::Show(bool isShown) {
  for (auto& picture : spritesGo.Target()->GetComponentsBelow<SpriteRenderer>(true)) picture->SetEnabled(isShown);
}

}
