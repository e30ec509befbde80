/*
 * Follows a car through dragging, breakdown and repair by switching its gates, colliders and
 * signs. While a finger holds it, each call works out the zone it stands in, changes the hazard
 * when the room has changed, and then looks whether a wheel is in the hazard. A wheel that goes
 * flat there makes the car untouchable and calls the tow truck; it can be touched again when an
 * inflated wheel is reported with both sockets filled. Whether it is lifted is read from its
 * TYEDrivable, and that decides whether the wheels come off.
 */
#include "locations/garage/car.h"

#include "core/listen_once.h"
#include "core/optional_parts.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/toys/drivable.h"
#include "locations/garage/hazards.h"
#include "locations/garage/parking.h"
#include "locations/garage/service.h"
#include "locations/garage/tow_truck.h"
#include "locations/garage/wheels.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static constexpr float wheelRadius = 0.42f;

static bool IsShown(const RSceneObject& thing) { return thing.IsAssigned() && thing.Target()->IsActiveSelf(); }

static const std::string& CurrentRoomName() {
  static const std::string none;
  auto* room = TYCameraManager::Instance()->CurrentRoom();
  return room ? room->RoomName : none;
}

// ---- Where it stands

struct TYCGarageCarTire::Zone {
  float left, right;  // in the world
  bool TYCGarageCarTire::*isIn;
  RSceneObject TYCGarageCarTire::*gate;
  RSceneObject TYCGarageCarTire::*doorBeside;
  RSceneObject TYCGarageCarTire::*preview;

  // The borders themselves are outside: 446 is not in the first zone, 447 is.
  bool Contains(float x) const { return x > left && x < right; }
};

const TYCGarageCarTire::Zone TYCGarageCarTire::zones[2] = {
    {446, 464, &TYCGarageCarTire::inCarWash, &TYCGarageCarTire::normalNavCarWas, &TYCGarageCarTire::noCarNavCarWas,
     &TYCGarageCarTire::previewCarWash},
    {312, 330, &TYCGarageCarTire::inGarage, &TYCGarageCarTire::normalNavGarage, &TYCGarageCarTire::noCarNavGarage,
     &TYCGarageCarTire::previewGarage}};

// Without alsoLeft it touches only the zones the car stands in; with it, also those it was in
// until now. Zones it has nothing to do with are skipped, so it can't open a gate that another car
// keeps shut.
void TYCGarageCarTire::UpdateZones(bool alsoLeft) {
  bool wasInGarage = inGarage;
  for (auto& zone : zones) {
    bool isIn = zone.Contains(WorldPositionX());
    if (!isIn && (!alsoLeft || !(this->*zone.isIn))) continue;
    this->*zone.isIn = isIn;
    ShowThing(this->*zone.preview, isIn);
    auto cars = isIn ? std::vector<Ref<TYCGarageCarTire>>() : Scene::Current().FindAll<TYCGarageCarTire>();
    // The car's own flag is already cleared here, so after it leaves only another car can keep the
    // place taken.
    bool isTaken = isIn || std::ranges::any_of(cars, [&](auto& car) { return (*car).*zone.isIn; });
    ShowThing(this->*zone.gate, !isTaken);
    ShowThing(this->*zone.doorBeside, isTaken);
  }
  // Wheels stay within reach in the garage even when they aren't loose, so a change of inGarage
  // has to be passed on.
  if (inGarage != wasInGarage) SetWheelsLoose(IsLifted());
}

void TYCGarageCarTire::HandleAfterLoad() { UpdateZones(false); }

void TYCGarageCarTire::PutAt(Transform& floor, Vector2 place) {
  transform.SetParent(&floor);
  transform.SetLocalAngle(0);
  SetScale({-1, 1});
  SetWorldPosition(place);
  SortAt(place.y);
  // Otherwise the next hold would take the move for a change of rooms and pick a new hazard.
  curentRoom = CurrentRoomName();
  UpdateZones(true);
}

void TYCGarageCarTire::SortAt(float height) {
  if (auto button = Clickable()) button->UpdateSorting(TYUtilities::GetOrderByY(height), SpriteLayer::S_INTERACTIVE);
}

Ref<Transform> TYCGarageCarTire::Road() const {
  auto parking = GetComponent<TYCGarageParking>();
  return parking && parking->exterior ? parking->exterior : transform.Parent();
}

bool TYCGarageCarTire::IsFree() const {
  auto truck = callTruck ? callTruck->GetComponent<TYCGarageCallTruck>() : nullptr;
  return !inGarage && !inCarWash && !(truck && truck->HasToFetch(object));
}

void TYCGarageCarTire::OnStarted() {
  curentRoom = CurrentRoomName();
  prevPos = WorldPosition();
  SetWheelsLoose(IsLifted());
  for (int number : {0, 1}) {
    auto socket = WheelSocket(number);
    if (!socket) continue;
    socket->OnReceivedObject.Add(*this, &TYCGarageCarTire::WheelSocket_OnReceivedObject);
    socket->OnRemovedObject.Add(*this, &TYCGarageCarTire::WheelSocket_OnRemovedObject);
    if (!Wheel(number)) SetTouchable(false);
  }
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCGarageCarTire::On_After_Load);
  HandleAfterLoad();
  ShowFaults();
}

// ---- On the road

void TYCGarageCarTire::OnPointerHold(Sender, Vector2 finger) {
  if (IsLifted() || !GetComponent<PolygonCollider>()->IsEnabled()) return;  // the finger still rests on what broke down
  UpdateZones(true);
  if (const std::string& room = CurrentRoomName(); room != curentRoom) {
    if (room == "Garage" && Scale().x == 1) SetScale({-1, Scale().y});
    ShowAnyHazard();
    curentRoom = room;
  }
  MeetHazard(finger);
}

void TYCGarageCarTire::ShowAnyHazard() {
  const RSceneObject* all[] = {&podHole, &nail, &mud};
  int chosen = Random::Range(0, 3);
  for (int i = 0; i < 3; ++i) ShowThing(*all[i], i == chosen);
}

void TYCGarageCarTire::MeetHazard(Vector2 finger) {
  constexpr float left = 79.771f, right = 81.018f, bottom = 1.034f, top = 2;
  for (int number : {0, 1}) {
    auto wheel = Wheel(number);
    if (!wheel) continue;
    Vector2 hub = WheelSocket(number)->WorldPosition();
    // A hub right on the edge doesn't count: x 80.5 with y 1.5 is in, with y 2 it is out.
    if (hub.x <= left || hub.x >= right || hub.y <= bottom || hub.y >= top) continue;
    if (IsShown(mudSplash) && carMud) {
      carMud->mudy = 1;
      carMud->UpdateMud();
    }
    // Mud comes first and doesn't end the loop, but the first inflated wheel to meet a hole or
    // nails does, so one call deflates at most one.
    if (!wheel->isDeflated && (IsShown(potHole) || IsShown(nails))) return BreakDown(*wheel, finger);
  }
}

void TYCGarageCarTire::BreakDown(TYCGarageCarWheel& wheel, Vector2 finger) {
  wheel.Deflate();
  SetTouchable(false);
  // The finger may still be down, so the button is given the release that the finger hasn't made.
  Release(finger);
  auto truck = callTruck ? callTruck->GetComponent<TYCGarageCallTruck>() : nullptr;
  if (!Needs(truck, "the truck's telephone")) return;
  truck->buttonOn = true;
  truck->car = object;
  truck->ActivateButton();
}

// The wheels roll as far as it goes, also backwards, and whoever moves it.
void TYCGarageCarTire::OnFrame() {
  float way = WorldPositionX() - prevPos.x;
  if (way == 0) return;
  prevPos = WorldPosition();
  // prevPos is already up to date, so a jump is dropped and not made up for a frame later.
  if (std::abs(way) > 2) return;  // into another room
  for (int number : {0, 1}) {
    auto wheel = Wheel(number);
    auto rim = wheel ? wheel->Rim() : nullptr;
    // Way over radius is the angle in radians: 0.21 to the right gives 0.5, so the rim turns by
    // about -28.6 degrees.
    if (rim) rim->SetLocalAngle(rim->LocalAngle() - way / wheelRadius * radiansToDegrees);
  }
}

// ---- Its wheels

Ref<TYSocket> TYCGarageCarTire::WheelSocket(int number) const {
  if (transform.ChildCount() == 0 || transform.Child(0).ChildCount() <= number) return nullptr;
  return transform.Child(0).Child(number).GetComponent<TYSocket>();
}

Ref<TYCGarageCarWheel> TYCGarageCarTire::Wheel(int number) const {
  auto socket = WheelSocket(number);
  auto toy = socket ? socket->FirstToy() : nullptr;
  return toy ? toy->GetComponent<TYCGarageCarWheel>() : nullptr;
}

void TYCGarageCarTire::WheelSocket_OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  auto wheel = toy.GetComponent<TYCGarageCarWheel>();
  if (wheel && socket.IsPlayingSoundThisReceive()) HandleInflated(*wheel);  // and not at a start
}

void TYCGarageCarTire::HandleInflated(TYCGarageCarWheel& wheel) {
  // Also reached from a socket that has just received a wheel; an empty socket on the other side
  // keeps the car untouchable.
  if (!wheel.isDeflated && Wheel(0) && Wheel(1)) SetTouchable(true);
}

void TYCGarageCarTire::WheelSocket_OnRemovedObject() {
  SetTouchable(false);
  // No finger position comes with this event, so the car's own place serves instead.
  Release(WorldPosition());
}

void TYCGarageCarTire::SetTouchable(bool isTouchable) {
  if (auto outline = GetComponent<PolygonCollider>()) outline->SetEnabled(isTouchable);
  if (auto stalled = transform.Find("Stalled")) stalled->object.SetActive(!isTouchable);
}

void TYCGarageCarTire::Release(Vector2 finger) {
  if (auto button = Clickable()) button->SimulatePointerUp(finger);
}

// In the garage they can be pumped up and get new rims also while they are on.
void TYCGarageCarTire::SetWheelsLoose(bool areLoose) {
  for (auto& block : {tireBlock1, tireBlock2}) {
    ShowThing(block, !areLoose);
  }
  for (int number : {0, 1}) {
    auto socket = WheelSocket(number);
    if (!socket) continue;
    // Moves the box 5000 away instead of switching it off, so that a wheel dropped on a car that
    // isn't lifted doesn't land in the socket.
    if (auto box = socket->GetComponent<BoxCollider>()) box->SetOffset({0, areLoose ? 0.f : 5000.f});
    SetWithinReach(socket->object, areLoose || inGarage);
    if (auto wheel = Wheel(number)) SwitchOnOrOff(wheel->Draggable()->Physics()->DraggableCollider(), areLoose);
  }
}

// No save forgets that it can't drive.
bool TYCGarageCarTire::IsLifted() const {
  auto drivable = GetComponent<Extensions::TYEDrivable>();
  // A car without a TYEDrivable never counts as lifted.
  return drivable && !drivable->IsEnabled();
}

static constexpr float onLift = 0.55f;

void TYCGarageCarTire::Lift() {
  if (auto drivable = GetComponent<Extensions::TYEDrivable>()) drivable->SetEnabled(false);
  Tween::MoveTo(object, {.y = 1.25f, .time = 0.2f, .easetype = Ease::linear});
  SortAt(onLift);  // also after a restart, or else the lift would hide its wheels
  SetWheelsLoose(true);
}

void TYCGarageCarTire::Unlift() {
  if (auto drivable = GetComponent<Extensions::TYEDrivable>()) drivable->SetEnabled(true);
  // Goes back to the height that Lift sorted it at, so the drawing order needs no change here.
  Tween::MoveTo(object, {.y = onLift, .time = 0.2f, .easetype = Ease::linear});
  SetWheelsLoose(false);
}

// ---- What it lacks

void TYCGarageCarTire::SetCarForRepair() {
  if (oil) oil->oil = false;
  if (gas) gas->gasLvl = 0;
  if (charge) charge->charged = false;
  ShowFaults();
}

void TYCGarageCarTire::ShowFaults() {
  if (oil && !oil->oil && smokeParticle) {
    smokeParticle->Play();
    smokeParticle->isPlaying = true;
  } else {
    RepairOil();
  }
  // Ends the blinking of an earlier call first, or else two routines would switch the lamp against
  // each other.
  RepairBatery();
  if (charge && !charge->charged && blinker) StartRoutine(LowBatery());
}

Routine TYCGarageCarTire::LowBatery() {
  // Lit for one second and dark for the next, until RepairBatery stops it.
  for (bool isLit = true; blinker; isLit = !isLit) {
    blinker->SetActive(isLit);
    co_await Seconds(1);
  }
}

void TYCGarageCarTire::RepairOil() {
  if (!smokeParticle) return;
  smokeParticle->Stop();
  smokeParticle->isPlaying = false;
}

void TYCGarageCarTire::RepairBatery() {
  StopAllRoutines();
  ShowThing(blinker, false);
}

}
