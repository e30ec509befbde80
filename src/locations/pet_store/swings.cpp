/*
 * Moves two kinds of swing. A hamster in the wheel's socket first brings the parts to rest, and
 * the end of that starts the endless tweens; when it is taken out they stop and the parts settle
 * once more. The rope needs no such events: at the start and in each frame it turns towards its
 * target and picks a length from a table by its angle.
 */
#include "locations/pet_store/swings.h"

#include <cmath>
#include <span>

#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/time/tween.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom::Petstore {

// ---- The hamster wheel

static constexpr float basketUp = 3, basketDown = 2.3f;     // in the world
static constexpr float shortRope = 0.31f, longRope = 0.8f;  // of their whole length

void TYCPetstoreHamsterWheelSwing::OnStarted() {
  for (auto& part : MovingParts()) RestsHere(*part);
}

std::vector<Ref<Transform>> TYCPetstoreHamsterWheelSwing::MovingParts() const {
  std::vector<Ref<Transform>> parts{wheel, leftBasket, rightBasket};
  for (auto* rope : {&leftRope, &rightRope}) {
    if (rope->IsAssigned()) parts.push_back(rope->Target()->transform);
  }
  return parts;
}

void TYCPetstoreHamsterWheelSwing::OnReceivedObject(TYSocket& sender, TYDraggableObject& draggable) {
  auto pet = draggable.GetComponent<Extensions::TYEPetController>();
  if (!pet || pet->bodyType != Extensions::PetBodyType::Hamster) return sender.DiscardAll();
  StopTweens();  // it may still be settling
  // The name is a string, so it must change together with the method.
  Settle("DoTweens");
}

// Ping-pong goes between where a part is and its target, so this needs the pose that Settle
// leaves: the left basket goes from 3 to 2.3 while its rope grows from 0.31 to 0.8, and the right
// side does the opposite. Equal times and linear easing keep each rope in step with its basket.
void TYCPetstoreHamsterWheelSwing::DoTweens() {
  running.Play();
  auto swing = [](const Ref<Transform>& basket, const RSceneObject& rope, float height, float length) {
    Tween::MoveTo(basket->object, {.y = height, .time = 1, .easetype = Ease::linear, .looptype = Loop::pingPong});
    if (!rope.IsAssigned()) return;
    Tween::ScaleTo(*rope.Target(), {.y = length, .time = 1, .easetype = Ease::linear, .looptype = Loop::pingPong});
  };
  Tween::RotateBy(wheel->object, {.z = -1, .time = 1, .easetype = Ease::linear, .looptype = Loop::loop});
  swing(leftBasket, leftRope, basketDown, longRope);
  swing(rightBasket, rightRope, basketUp, shortRope);
}

void TYCPetstoreHamsterWheelSwing::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  running.Stop();
  // Stops the wheel as well, so it has to come before the last turn below, not after it.
  StopTweens();
  Tween::RotateBy(wheel->object, {.z = -1, .time = 0.5f, .easetype = Ease::linear});
  Settle();
}

void TYCPetstoreHamsterWheelSwing::StopTweens() {
  for (auto& part : MovingParts()) Tween::Stop(part->object);
}

void TYCPetstoreHamsterWheelSwing::Settle(const std::string& oncomplete) {
  for (auto* rope : {&leftRope, &rightRope}) {
    if (!rope->IsAssigned()) continue;
    float length = rope == &leftRope ? shortRope : longRope;
    Tween::ScaleTo(*rope->Target(), {.y = length, .time = 0.5f, .easetype = Ease::linear});
  }
  Tween::MoveTo(rightBasket->object, {.y = basketDown, .time = 0.5f, .easetype = Ease::linear});
  // The last of them, so that the others have arrived too.
  Tween::MoveTo(leftBasket->object, {.y = basketUp,
                                     .time = 0.5f,
                                     .easetype = Ease::linear,
                                     .oncomplete = oncomplete,
                                     .oncompletetarget = object.Handle<SceneObject>()});
}

}

namespace Tillory::Custom {

// ---- A rope with five lengths

// By its angle, in degrees from straight down, against the clock; in between it keeps the one that it has.
struct RopeLength {
  // Both ends are exclusive: at exactly 30 degrees no band fits, and the rope keeps its length.
  float from, to, length;
};
// The band from -1 lets an angle of exactly 0 fit; the angle itself is never negative.
static constexpr RopeLength ropeLengths[] = {{30, 110, 0.4f}, {15, 30, 0.6f},   {-1, 15, 1},
                                             {240, 320, 1},   {335, 355, 1.2f}, {320, 335, 1.6f}};
static constexpr RopeLength mirroredRopeLengths[] = {{15, 30, 1.6f}, {240, 335, 0.4f}, {340, 360, 1}, {0, 15, 1.2f}};

void TYCPetStoreSwingRopes::TurnTowards() {
  Vector2 way = Vector2(lookAt->Position()) - WorldPosition();
  // Adding 450 turns the zero to straight down and keeps the sum positive for fmod: a target to
  // the right gives 0 + 450, so 90, and one straight below gives -90 + 450, so 0.
  float angle = std::fmod(std::atan2(way.y, way.x) * 57.29578f + 450, 360.f);
  // The remainder measures the short way round: 359.995 and 0 differ by 0.005, not by nearly a
  // whole turn.
  if (std::abs(std::remainder(angle - WorldRotation(), 360.f)) > 0.01f) SetWorldRotation(angle);  // or else it rests
  const Vector3& scale = transform.LocalScale();
  for (auto& band : scale.x > 0 ? std::span<const RopeLength>(ropeLengths) : std::span(mirroredRopeLengths)) {
    // Bands of one table do not overlap, so when the fitting length is already set, no other band
    // matches and nothing is written.
    if (band.from < angle && angle < band.to && band.length != scale.y) {
      transform.SetLocalScale({scale.x, band.length, scale.z});
      return;
    }
  }
}

}
