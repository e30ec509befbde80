/*
 * Flies the helicopter on one round trip in a single routine and sets it back on its pad.
 * StartFlying raises the take-off event and starts Fly, which leaves to the right, crosses the sky
 * small and then comes home and calls OnFinished. SetDown holds the state at rest, and both the
 * start of the scene and the end of a flight go through it. The clouds work on their own: they
 * shift a little each frame and wrap round.
 */
#include "locations/fire_station/helicopter.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/carried.h"

namespace Tillory::Custom {

constexpr int orderOnPad = 500, orderInSky = 11;

void TYCFireStationHelicopterMovement::OnStarted() {
  SetDown();
  RestsHere(transform);
}

void TYCFireStationHelicopterMovement::SetDown() {
  transform.SetLocalPosition(normalPosition->LocalPosition());
  transform.SetLocalEulerAngles({0, 0, 0});
  transform.SetLocalScale({1, 1, 1});
  if (sorting) sorting->sortingOrder = orderOnPad;
  if (sitSocket) sitSocket->SetEnabled(true);
  StraightenPassengers();
}

// Runs after each change of the helicopter's scale, so that passengers stay upright and at their
// own size.
void TYCFireStationHelicopterMovement::StraightenPassengers() {
  if (!sitSocket) return;
  for (auto& passenger : sitSocket->Toys()) {
    passenger->SetScale({1, 1});
    passenger->SetLocalRotation(0);
  }
}

void TYCFireStationHelicopterMovement::StartFlying() {
  OnHelicopterTakeOff();
  // An earlier flight ends first, or two routines would move the same transform.
  StopRoutine(flight);
  flight = StartRoutine(Fly());
}

Routine TYCFireStationHelicopterMovement::Fly() {
  std::vector<Extensions::Carried> passengers;
  if (sitSocket) {
    for (auto& passenger : sitSocket->Toys()) passengers.emplace_back(*passenger);
  }
  co_await MoveTo(*this, outOfCameraRight->Position(), delayTimeForMovingOut);
  co_await Seconds(0.2f);
  if (!Needs(sitSocket, "sitSocket") || !Needs(sorting, "sorting")) co_return;

  sorting->sortingOrder = orderInSky;
  // A fifth of its size, and mirrored by the negative x.
  transform.SetLocalScale({-0.2f, 0.2f, 0.2f});
  StraightenPassengers();
  // Goes from the right place to the left one, whatever the field's name says.
  co_await MoveTo(*this, outOfCameraLeft->Position(), delayTimeForMovingFromLeftToRight);
  for (auto& smoke : Smoke()) smoke->Stop();
  co_await Seconds(0.2f);

  sorting->sortingOrder = orderOnPad;
  transform.SetLocalScale({1, 1, 1});
  StraightenPassengers();
  // The socket stays off on the way in, until SetDown turns it on again.
  sitSocket->SetEnabled(false);
  co_await MoveLocalTo(*this, normalPosition->LocalPosition(), delayTimeForMovingOut);
  SetDown();
  passengers.clear();
  OnFinished(*this);
}

std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> TYCFireStationHelicopterMovement::Smoke() const {
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> found;
  for (auto* reference : {&particleInstantiate, &particleCR}) {
    if (auto smoke = reference->GetTarget<Extensions::TYEInstantiateParticleSystem>()) found.push_back(smoke);
  }
  return found;
}

void TYCFireStationHelicopterMovement::ResetSmoke() {
  for (auto& smoke : Smoke()) smoke->Play();
}

// ---- Clouds

void TYCFireStationCloudMovement::OnStarted() { speed = Random::Range(0.001f, 0.01f); }

void TYCFireStationCloudMovement::OnFrame() {
  // Speed is a step per frame: at 0.01, the way from 29.1 to -2.3 takes about 3140 frames.
  SetLocalPositionX(LocalPositionX() - speed);
  if (LocalPositionX() >= -2.3f) return;
  SetLocalPositionX(startingX);
  speed = Random::Range(0.001f, 0.01f);
}

}
