/*
 * Ties the emptying of a bag to two sockets: the flow starts once both the stand and the bed are
 * filled, whichever comes first, and stops when either loses its toy. Each start colours the tube
 * and runs one routine, which writes its progress into the bag's own machine, so that a later
 * start goes on from there. A discarded bag is set back to full before it is destroyed.
 */
#include "locations/hospital/drip_stand.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/effects/line_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Custom {

template <class T>
static Ref<T> FindBelow(const RSceneObject& holder) {
  return holder.IsAssigned() ? holder.Target()->GetComponentBelow<T>(true) : nullptr;
}

// Keeps the order of the states, so that an index here is a step of the machine. A machine without
// states gives an empty list.
static std::vector<Ref<Sprite>> Pictures(StateMachine& bag) {
  std::vector<Ref<Sprite>> pictures;
  if (auto* states = bag.GetArray("states")) {
    for (auto& state : *states) pictures.push_back(state.object.As<Sprite>());
  }
  return pictures;
}

Ref<LineRenderer> TYCHospitalSetIV::Line() const { return FindBelow<LineRenderer>(ivline); }
Ref<ParticleSystem> TYCHospitalSetIV::Particle() const { return FindBelow<ParticleSystem>(partObj); }

void TYCHospitalSetIV::OnStarted() {
  UnsetLine();
  Guard(ivSocket);
  // What lies in them already is told of at the end of the start.
  HearComingAndGoing(*ivSocket, *this, &TYCHospitalSetIV::HandleRecieve, &TYCHospitalSetIV::HandleRemove);
  HearComingAndGoing(*bedSocket, *this, &TYCHospitalSetIV::HandleBedRecieve, &TYCHospitalSetIV::HandleRemove);
  ivSocket->OnDiscardObject.Add(*this, &TYCHospitalSetIV::HandleDiscard);
}

bool TYCHospitalSetIV::IgnoreThis(TYDraggableObject& toy, Vector2) {
  auto data = toy.GetComponent<Extensions::TYEDataHolder>();
  // True keeps the toy off the stand: it needs a holder, and a colour that isn't fully
  // transparent.
  return !data || data->colors.a == 0;
}

void TYCHospitalSetIV::HandleBedRecieve() {
  // A bag that was there first got no further than the check of the bed, so its arrival is played
  // again now.
  if (auto bag = ivSocket->FirstToy()) HandleRecieve(*this, *bag);
}

void TYCHospitalSetIV::HandleRecieve(Sender, TYDraggableObject& bag) {
  // One flow at a time: two of them would both count up the same bag.
  StopAllRoutines();
  if (bedSocket->Count() == 0) return;  // who is off screen still lies there
  SetLine(bag);
  StartRoutine(YFlow(bag));
}

void TYCHospitalSetIV::HandleRemove() {
  StopAllRoutines();
  UnsetLine();
}

void TYCHospitalSetIV::HandleDiscard(Sender, TYDraggableObject& bag) {
  // YFlow switches the grip off once a bag has begun. Without this, the full bag couldn't be
  // picked up again.
  if (auto grip = bag.Physics()->DraggableCollider()) grip->SetEnabled(true);
  if (auto machine = bag.GetComponent<StateMachine>()) {
    machine->SetInt("current", 0);
    auto pictures = Pictures(*machine);
    if (!pictures.empty()) bag.Sprites()->MainSprite()->sprite = pictures.front();
  }
  bag.DestroyMe();
}

// ---- The tube

void TYCHospitalSetIV::SetLine(TYDraggableObject& bag) {
  auto line = Line();
  auto tube = line ? line->transform.Parent() : nullptr;
  if (!tube) return;
  tube->object.SetActive(true);
  tube->SetPosition({bag.WorldPositionX(), tube->LocalPosition().y, 0});
  auto machine = bag.GetComponent<StateMachine>();
  int steps = machine ? machine->GetInt("max") : 0;
  // With "max" 3 the bag is empty at "current" 3, and the tube turns clear. The check for steps >
  // 0 comes first because it also rules out a missing machine.
  bool isEmpty = steps > 0 && machine->GetInt("current") == steps;
  auto data = bag.GetComponent<Extensions::TYEDataHolder>();
  Color color = isEmpty || !data ? Color{0, 0, 0, 0} : data->colors;
  line->SetColors(color, color);
}

void TYCHospitalSetIV::UnsetLine() {
  auto line = Line();
  if (auto tube = line ? line->transform.Parent() : nullptr) tube->object.SetActive(false);
}

// ---- The bag

Routine TYCHospitalSetIV::YFlow(Ref<TYDraggableObject> bag) {
  auto machine = bag->GetComponent<StateMachine>();
  if (!machine) co_return;
  int steps = machine->GetInt("max"), step = machine->GetInt("current");
  auto pictures = Pictures(*machine);
  // An empty bag has nothing left to do. The number of pictures must equal the steps, since show()
  // takes its index unchecked.
  if (step >= steps || std::ssize(pictures) != steps) co_return;
  auto show = [&](int at) {
    bag->Sprites()->MainSprite()->sprite = pictures[at];
    if (auto grip = bag->Physics()->DraggableCollider(); grip && machine->GetInt("current") > 0)
      grip->SetEnabled(false);
  };
  show(step);
  while (step < steps) {
    co_await Seconds(waitTime);
    // During the wait the bag may have been destroyed or another one may have taken its place.
    if (!bag || ivSocket->FirstToy() != bag) co_return;
    machine->SetInt("current", step + 1);
    // The picture stays one behind "current". A full bag with "max" 3 shows pictures 0, 0, 1, 2
    // while "current" goes 0, 1, 2, 3; the second 0 is the call that switches the grip off.
    show(step++);
  }
  SetLine(*bag);
}

}
