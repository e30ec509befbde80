/*
 * Decides which toys some table sockets ignore, and spreads out what lies in spawned plates and
 * pen glasses. A veto that returns true makes its socket take no notice of the toy.
 * ContentArranger puts in order what its spawner already has out, then listens for new toys and
 * waits for their growing to end. The derived class names the socket in HolderOf, and
 * ResetInSocket moves the toys in it.
 */
#include "locations/hotel/table_settings.h"

#include "core/lower_case.h"
#include "core/pool/constant_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"
#include "extensions/food/plate.h"
#include "extensions/food/silverware.h"
#include "locations/hotel/socket_adjusters.h"

namespace Tillory::Custom::Hotel {

using Extensions::TYEPlate;

bool TYCPlateSocket::IgnoreThis(TYDraggableObject& toy, Vector2) { return !toy.GetComponentBelow<TYEPlate>(true); }

bool TYCTableSocket::IgnoreThis(TYDraggableObject& toy, Vector2) {
  return !toy.Physics()->placementLayers.Has(PhysicsLayer::L_NON_FLOOR());
}

// Plates pass first, whatever the cutlery settings say. Otherwise the toy must be cutlery of a
// listed kind, so an empty list lets no cutlery through.
bool TYCOnlySilverware::IgnoreThis(TYDraggableObject& toy, Vector2) {
  if (plate && toy.GetComponentBelow<TYEPlate>(true)) return false;
  auto cutlery = toy.GetComponent<Extensions::TYESilverware>();
  return !silverware || !cutlery || std::ranges::count(type, cutlery->type) == 0;
}

// ---- ContentArranger

void ContentArranger::OnStarted() {
  if (!Needs(FillFromCildren(spawner), "a spawner below it") || !Needs(spawner->poolTransform, "its pool")) return;
  // What is out already lies as a child has left it.
  for (auto& toy : spawner->poolTransform->GetComponentsBelow<TYDraggableObject>()) {
    auto holder = HolderOf(*toy);
    if (!holder) continue;
    BeginAnew(*holder);
    ResetInSocket(*holder);
  }
  spawner->OnDraggableSpawned.Add(*this, &ContentArranger::HandleSpawn);
}

void ContentArranger::HandleSpawn(Sender, TYDraggableObject& toy) {
  auto holder = HolderOf(toy);
  if (!holder) return;
  TYCDebugLogDisplayer::OwnPrinter("respawn ", toy.object.name);
  StartRoutine(YCheckSize(toy, holder));
}

// It has yet to grow to its full size, or its pictures do.
Routine ContentArranger::YCheckSize(Ref<TYDraggableObject> toy, Ref<TYSocket> holder) {
  constexpr int mostFrames = 15;
  auto isGrown = [](const Transform& thing) { return thing.LocalScale() == Vector3{1, 1, 1}; };
  // This first wait lasts while the toy is still at full scale, until its growing shows. The
  // second lasts while the toy and its first child differ in being full-sized.
  for (int left = mostFrames; left > 0 && toy && isGrown(toy->transform); --left) co_await EndOfFrame();
  auto isGrowing = [&] {
    return toy && toy->NumOfChilds() > 0 && isGrown(toy->transform) != isGrown(toy->transform.Child(0));
  };
  for (int left = mostFrames; left > 0 && isGrowing(); --left) co_await EndOfFrame();
  // Either may be gone after up to 30 frames.
  if (!toy || !holder) co_return;
  TYCDebugLogDisplayer::OwnPrinter("start ", toy->object.name);
  ResetInSocket(*holder);
}

void ContentArranger::ResetInSocket(TYSocket& holder) {
  auto box = holder.GetComponent<BoxCollider>();
  if (!Needs(box, "a box on the socket")) return;
  // In a box 4 wide the toys go to x 0, -1, 1, -1 and so on: a fourth shares the place of the
  // second.
  float aside = box->Size().x / 4;
  int index = 0;
  for (auto& toy : holder.Toys()) {
    toy->Physics()->SetKinematic(true);
    toy->SetLocalPositionX(index == 0 ? 0 : index % 2 == 1 ? -aside : aside);
    SeatOnFloor(*toy);
    ++index;
  }
}

Ref<TYSocket> TYCSetPlateSocket::HolderOf(TYDraggableObject& toy) const {
  auto plate = toy.GetComponentBelow<TYEPlate>(true);
  return plate ? plate->PlateSocket() : nullptr;
}

Ref<TYSocket> TYCSetPenGlass::HolderOf(TYDraggableObject& toy) const {
  auto machine = toy.GetComponentBelow<StateMachine>(true);
  bool isGlass = machine && HasWord(machine->name, "penholder");
  return isGlass ? machine->GetComponent<TYSocket>() : nullptr;
}

void TYCSetPenGlass::BeginAnew(TYSocket& holder) const {
  // HolderOf found this socket on the machine's own object, so the machine is there without a
  // check.
  auto machine = holder.GetComponent<StateMachine>();
  machine->SetEnabled(false);
  machine->SetEnabled(true);
}

}
