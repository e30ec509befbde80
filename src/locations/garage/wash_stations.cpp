/*
 * Moves the stations of a car wash through their turn at the car. MoveToPosition opens the door,
 * brings a station out and reports to the line; Run then sweeps it over the car and back, sends it
 * home and lets the line go on. The base class owns this order, while the stations supply their
 * parts and act in Arrived and Work.
 */
#include "locations/garage/wash_stations.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "locations/garage/car.h"
#include "locations/garage/car_washer.h"
#include "locations/garage/probe.h"

namespace Tillory::Custom {

void CarWashStation::OnStarted() {
  // Taken as the station stands now, so a station that sets its own place must do so before it
  // calls this. All later moves are reckoned from home.
  home = LocalPosition();
  RestsHere(transform);
  SetWithinReach(object, false);
  Parts parts = GetParts();
  if (parts.ceilingDoor) {
    ceilingDoorHome = parts.ceilingDoor->transform.LocalPosition();
    RestsHere(parts.ceilingDoor->transform);
  }
  Rewind(parts.floorDoor);
}

void CarWashStation::MoveToPosition() { StartRoutine(ComeOut()); }
void CarWashStation::Run() { StartRoutine(Sweep()); }

Routine CarWashStation::ComeOut() {
  Parts parts = GetParts();
  SoundCtrl.Play(parts.moving);
  co_await MoveDoor(true);
  // A positive rise comes up through the floor, a negative one down from the ceiling. The soap
  // goes from 10.71 to 10.71 - 6.1 = 4.61.
  co_await MoveLocalTo(*this, home + Vector2{0, parts.rise}, 2);
  SoundCtrl.Stop();
  SetWithinReach(object, true);
  Arrived();
  if (parts.line) parts.line->HandleArrived();
}

Routine CarWashStation::Sweep() {
  Parts parts = GetParts();
  Vector2 atCar = home + Vector2{0, parts.rise};
  SoundCtrl2.Play(parts.working);
  for (auto& jet : parts.jets) {
    if (jet) jet->Play();
  }
  Work(true);
  // Eight units to the left and back, four seconds each way. The soap, at home at x 12.81, turns
  // round at 4.81.
  co_await MoveLocalTo(*this, atCar - Vector2{8, 0}, 4);
  co_await MoveLocalTo(*this, atCar, 4);
  Work(false);
  for (auto& jet : parts.jets) {
    if (jet) jet->Stop();
  }
  SoundCtrl2.Stop();
  SetWithinReach(object, false);
  SoundCtrl.Play(parts.moving);
  co_await MoveLocalTo(*this, home, 2);
  SoundCtrl.Stop();
  // Not awaited, so the line waits for closingSeconds alone. With the soap's 0 it goes on while
  // the door still shuts.
  StartRoutine(MoveDoor(false));
  co_await Seconds(parts.closingSeconds);
  if (parts.line) parts.line->MoveNext();
}

Routine CarWashStation::MoveDoor(bool isOpening) {
  Parts parts = GetParts();
  if (parts.floorDoor) parts.floorDoor->PlayTheAnimation();
  if (parts.ceilingDoor)
    co_await MoveLocalTo(parts.ceilingDoor, ceilingDoorHome + Vector2{0, isOpening ? 0.2f : 0}, 0.5f);
}

// ---- Its brushes

void TYCGarageCarWasherScrub::OnStarted() {
  midHome = mid->transform.LocalPosition();
  RestsHere(mid->transform);
  RestsHere(scruber->transform);
  Rewind(front);
  Rewind(back);
  CarWashStation::OnStarted();
}

void TYCGarageCarWasherScrub::Arrived() {
  StartRoutine(TurnTo(mid, 0, 0.5f));
  ok = true;
  StartRoutine(MidPart());
}

Routine TYCGarageCarWasherScrub::MidPart() {
  constexpr float turn = 600, climb = 3, lowest = 2;  // degrees and units a second, and a height in the world
  while (ok) {
    co_await NextFrame();
    scruber->transform.SetLocalAngle(scruber->transform.LocalAngle() + turn * Clock::FrameSeconds());
    Vector2 feeler = refr->transform.Position();
    float way = climb * Clock::FrameSeconds();
    if (Extensions::AllUnderTip(feeler, "CarBody").empty()) way = feeler.y > lowest ? -way : 0;
    mid->transform.SetPosition(mid->transform.Position() + Vector3{0, way, 0});
  }
}

void TYCGarageCarWasherScrub::Work(bool begins) {
  for (auto& brush : {front, back}) {
    PlayOrRewind(brush, begins);
  }
  if (begins) return;
  // Ends MidPart, which would otherwise pull against the move back to midHome.
  ok = false;
  StartRoutine(TurnTo(mid, -15, 0.5f));
  StartRoutine(MoveLocalTo(mid, midHome, 0.5f));  // it may lie on a roof
}

// ---- Its soap

void TYCGarageCarWasherSoap::OnStarted() {
  SetLocalPosition({12.81f, 10.71f});
  socket->OnReceivedObject.Add(*this, &TYCGarageCarWasherSoap::Socket_OnReceivedObject);
  CarWashStation::OnStarted();
}

void TYCGarageCarWasherSoap::Socket_OnReceivedObject(TYSocket&, TYDraggableObject& bottle) {
  auto soap = bottle.GetComponent<TYCGarageSoapColor>();
  if (!soap) return;
  // A num without a pipe hides them all.
  for (int i = 0; i < std::ssize(pipes); ++i) {
    if (pipes[i]) pipes[i]->SetActive(i == soap->num);
  }
  color = soap->color;
  ChangeColor();
}

void TYCGarageCarWasherSoap::Work(bool begins) {
  if (begins) ChangeColor();  // another car may stand there now
}

void TYCGarageCarWasherSoap::ChangeColor() {
  // A copy, so the car's own bubbles, its seventh child, don't stay in particle when the next car
  // comes.
  auto bubbles = particle;
  if (auto car = carSpot->GetComponentBelow<TYCGarageCarTire>(); car && car->transform.ChildCount() > 6)
    bubbles.push_back(car->transform.Child(6).GetComponent<Extensions::TYEInstantiateParticleSystem>());
  for (auto& each : bubbles) {
    if (each && each->ParticleSystem()) each->ParticleSystem()->main.startColor = color;
  }
}

}
