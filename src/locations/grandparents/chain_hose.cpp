/*
 * Simulates a hose as a chain of jointed bodies below a nozzle and draws it with one line for each
 * link. Grabbing the nozzle wakes the links and begins the regular look for plants and pets;
 * letting go sends it home, and a delayed StopMove later freezes the links and ends that look.
 * Delayed calls are dropped together whenever movement starts or stops, so a new one has to be
 * booked after that.
 */
#include "locations/grandparents/chain_hose.h"

#include "core/touch/clickable.h"
#include "engine/effects/line_renderer.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/physics/queries.h"
#include "extensions/pets/garden/seed_hole.h"
#include "extensions/pets/pet_controller.h"
#include "locations/grandparents/water.h"

namespace Tillory::Custom::Grandparents {

void TYCGrandparentNewHose::OnStarted() {
  GoBackToPosition();
  Sort(hoseDefaultSorting);
  CreateSegments();
  hoseSwitch->OnPointerDown.Add(*this, &TYCGrandparentNewHose::SwitchWater);
  hoseDrag->OnPointerDown.Add(*this, &TYCGrandparentNewHose::HoseDrag_OnPointerDown);
  hoseDrag->OnPointerDrag.Add(*this, &TYCGrandparentNewHose::HoseDrag_OnPointerDrag);
  hoseDrag->OnPointerUp.Add(*this, &TYCGrandparentNewHose::HoseDrag_OnPointerUp);
  water.SetVolume(loopVolume);
  ShowWater(isOn, waterParticle, water, *hoseSwitch);
  StartAllMovement();
  CallLater("StopMove", 5);
}

// They hang down already, so that they don't swing at each start.
void TYCGrandparentNewHose::CreateSegments() {
  Vector3 place = lineEndBody->transform.Position();
  for (int i = 0; i < segments; ++i) {
    SceneObject& link = SceneObject::Create(Text("Joint", i), &*lineParent);
    // They are built anew at each start, so saved ones would come on top of these.
    link.SetDoNotSave(neverSaved);
    link.transform.SetPosition(place);
    place.y -= distanceBetweenJoints;

    auto& body = link.AddComponent<RigidBody>();
    body.SetMass(Mass);
    body.SetDrag(LinearDrag);
    body.SetAngularDrag(AngDrag);
    body.SetGravityScale(GravityScale);
    auto& joint = link.AddComponent<DistanceJoint>();
    joint.autoConfigureConnectedAnchor = joint.autoConfigureDistance = false;
    // The first link sits on the nozzle's body at distance 0, and each other one hangs from the
    // link before: with 0.5 between joints and a start at height 3, they are at 3, 2.5 and 2.
    joint.connectedBody = i == 0 ? lineEndBody : links.back();
    joint.distance = i == 0 ? 0 : distanceBetweenJoints;
    joint.maxDistanceOnly = i == 0;
    links.push_back(body);

    auto& line = link.AddComponent<LineRenderer>();
    line.SetPositionCount(2);
    line.SetWidths(ropeWidth, ropeWidth);
    line.SetColors(ropeColor, ropeColor);
    line.numCapVertices = 5;
    lines.push_back(line);
  }
}

// ---- The nozzle

void TYCGrandparentNewHose::HoseDrag_OnPointerDown() {
  grab.KeepPlaying();
  Sort(hoseDragSorting);
  StartAllMovement();
  CallRepeatedly("CheckPlants", 2, 3);
}

void TYCGrandparentNewHose::HoseDrag_OnPointerDrag(Sender, Vector2 position) {
  if (HasCalls("StopMove")) HoseDrag_OnPointerDown();  // another finger has let go of it
  constexpr Vector2 far{INFINITY, INFINITY};
  Vector2 least = minPosition ? Vector2(minPosition->Position()) : far * -1;
  Vector2 most = maxPosition ? Vector2(maxPosition->Position()) : far;
  hoseDrag->SetWorldPosition({Clamp(position.x, least.x, most.x), Clamp(position.y, least.y, most.y)});
}

void TYCGrandparentNewHose::HoseDrag_OnPointerUp() {
  GoBackToPosition();
  Sort(hoseDefaultSorting);
  // Until then CheckPlants goes on too, so running water still works for a while after the
  // release.
  CallLater("StopMove", 4);
}

void TYCGrandparentNewHose::GoBackToPosition() { hoseDrag->SetWorldPosition(hoseDefaultPos->Position()); }

void TYCGrandparentNewHose::Sort(int order) {
  hoseDrag->SetSortingOrder(order);
  if (auto group = lineParent->GetComponent<SortingGroup>()) group->sortingOrder = order - 1;
}

// ---- The water

void TYCGrandparentNewHose::SwitchWater() {
  isOn = !isOn;
  ShowWater(isOn, waterParticle, water, *hoseSwitch);
}

void TYCGrandparentNewHose::CheckPlants() {
  if (!isOn || !castTarget) return;
  for (auto& hit : Physics::CircleCastAll(castTarget->Position(), castRadius, {}, Physics::unlimited, castMask)) {
    if (!hit.collider) continue;
    // A hole must sit on the collider's own object, while a pet is also found from a collider on
    // one of its parts.
    if (auto hole = hit.collider->GetComponent<Extensions::TYESeedHole>()) {
      for (int step = 0; step < 10; ++step) hole->Grow();
    } else if (auto pet = hit.collider->GetComponentAbove<Extensions::TYEPetController>()) {
      pet->ResetDirtPatterns();
      pet->removeShampooPS();
    }
  }
}

// ---- The links

void TYCGrandparentNewHose::StartAllMovement() {
  CancelCalls();
  canMove = true;
  for (auto& link : links) link->SetType(BodyType::Dynamic);
}

void TYCGrandparentNewHose::StopMove() {
  CancelCalls();
  canMove = false;
  StopAllMovement();
  // OnLateFrame draws no more once canMove is false, so the places that were just clamped need
  // this last drawing.
  UpdateLineRenderersSegmentsPositions();
}

void TYCGrandparentNewHose::StopAllMovement() {
  float left = hoseSwitch->WorldPositionX(), right = hoseDefaultPos->Position().x;
  for (auto& link : links) {
    Vector2 place = link->transform.Position();
    // The tap has to be the left bound: with it at -2 and the nozzle's place at 3, a link that
    // swung to 3.4 is put at 3 before it turns static.
    link->transform.SetPosition({Clamp(place.x, left, right), place.y, 0});
    link->SetType(BodyType::Static);
  }
}

void TYCGrandparentNewHose::OnLateFrame() {
  if (canMove) UpdateLineRenderersSegmentsPositions();
}

// What would hang below the ground lies on it, towards the hose's beginning.
Vector3 TYCGrandparentNewHose::DrawnPlace(const RigidBody& link) const {
  constexpr float bend = 0.4f;
  // Goes smoothly from almost 0 far below the ground to nearly the height itself far above. A link
  // 0.3 under the ground gets (-0.3 + 0.5) / 2 = 0.1, so it is drawn 0.1 over it, and is moved
  // sideways by (0.3 + 0.5) / 2 = 0.4, but not past the hose's beginning.
  auto bendOff = [](float height) { return (height + std::hypot(height, bend)) / 2; };
  Vector2 place = link.transform.Position();
  float left = lineStartBody->transform.Position().x - place.x, height = place.y - minYOffset;
  return {place.x + std::copysign(std::min(bendOff(-height), std::abs(left)), left), minYOffset + bendOff(height), 0};
}

void TYCGrandparentNewHose::UpdateLineRenderersSegmentsPositions() {
  for (size_t i = 0; i < links.size(); ++i) {
    bool isLast = i + 1 == links.size();
    // With 3 links the lines run from the nozzle to link 1, on to link 2, and from there to the
    // beginning; the nozzle stands in for link 0.
    lines[i]->positions = {i == 0 && !isLast ? hoseDrag->WorldPosition3() : DrawnPlace(*links[i]),
                           isLast ? lineStartBody->transform.Position() : DrawnPlace(*links[i + 1])};
  }
}

}
