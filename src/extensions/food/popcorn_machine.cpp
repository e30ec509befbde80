/*
 * Fills the box in a socket level by level while fingers are kept off it. FillBox claims the box
 * and sets two things going: Fill, which calls itself again each second until it releases the box
 * at level 5, and Reset, which ends the run after 5 seconds. Both find the box through FilledBox,
 * and a save ends the run early by the same closing steps.
 */
#include "extensions/food/popcorn_machine.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

static void LetFingersTake(TYEPopcornBox& box, bool mayBeTaken) {
  auto physics = box.GetComponent<TYPhysics>();
  if (physics && physics->DraggableCollider()) physics->DraggableCollider()->SetEnabled(mayBeTaken);
}

void PopcornMachine::ListenToSocket() {
  auto socket = BoxSocket();
  if (!Needs(socket, "a socket for boxes")) return;
  socket->OnReceivedObject.Add(*this, &PopcornMachine::HandleReceived);
  socket->OnRemovedObject.Add(*this, &PopcornMachine::HandleRemoved);
}

// Inside, the box's pictures are sorted among those of the machine.
void PopcornMachine::HandleReceived(Sender, TYDraggableObject& box) { box.SortingGroup().SetEnabled(false); }
void PopcornMachine::HandleRemoved(Sender, TYDraggableObject& box) { box.SortingGroup().SetEnabled(true); }

bool PopcornMachine::FillBox(PopcornColour colour, const Ref<Sprite>& heap) {
  auto socket = BoxSocket();
  auto box = socket && socket->FirstToy() ? socket->GetComponentBelow<TYEPopcornBox>() : nullptr;
  // Nothing has been changed yet when this refuses, so a caller can simply try again later.
  if (IsRunning() || !box || box->currLevel != 0) return false;
  IsRunning() = true;
  FilledBox() = box;
  box->selectedPopcorn = colour;
  if (box->popcorn) box->popcorn->sprite = heap;
  LetFingersTake(*box, false);
  ShowRunning(true);
  CallLater("Reset", 5);
  // The first level comes at once, so levels 1 to 5 fall on seconds 0 to 4, and the box is
  // released a second before Reset forgets it.
  Fill();
  return true;
}

void PopcornMachine::Fill() {
  auto box = FilledBox();
  if (!box) return;
  auto socket = BoxSocket();
  // A box that has left the socket gets no more and is released with what it has.
  if (!socket || !box->transform.IsBelow(socket->transform)) return ReleaseBox();
  box->popcornState(box->currLevel + 1);
  box->currLevel < 5 ? CallLater("Fill", 1) : ReleaseBox();
}

// What has its colour in its name there hands the popcorn out.
void PopcornMachine::ReleaseBox() {
  // There must be a FilledBox here; Fill and OnBeforeSave check that first.
  auto& box = *FilledBox();
  LetFingersTake(box, true);
  // An empty box keeps its spawners shut, as there is nothing to take out.
  if (box.currLevel == 0) return;
  using enum TYEPopcornBox::whatPopCornIsSelected;
  auto word = box.selectedPopcorn == blue ? "Blue" : box.selectedPopcorn == red ? "Red" : "Yellow";
  for (auto& part : box.GetComponentsBelow<BoxCollider>()) {
    if (part->object.name.find(word) != std::string::npos) part->SetEnabled(true);
  }
}

void PopcornMachine::Reset() {
  IsRunning() = false;
  ShowRunning(false);
  if (auto physics = FilledBox() ? FilledBox()->GetComponent<TYPhysics>() : nullptr) physics->SetEnabled(true);
  FilledBox() = nullptr;
}

// The box keeps what it has by now, and that can be taken out.
void PopcornMachine::OnBeforeSave() {
  // A Reset still waiting would cut short a run that is started after the save.
  CancelCalls();
  if (FilledBox()) ReleaseBox();
  Reset();
}

}
