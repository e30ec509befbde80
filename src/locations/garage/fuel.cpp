/*
 * Fills cars with petrol and oil, from cans held over funnels or from the nozzle of a pump. A
 * funnel's mouth is switched on while the funnel sits in its own socket. A can held over the
 * funnel of its name snaps to that mouth, tilts and pours on each held frame; what it pours
 * reaches the car through the socket found above the funnel. The nozzle works on the filler it is
 * held over and runs a counter until that is full or the nozzle leaves.
 */
#include "locations/garage/fuel.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "locations/garage/car.h"
#include "locations/garage/probe.h"
#include "locations/garage/service.h"

namespace Tillory::Custom {

// ---- Funnels

Ref<Collider> TYCGarageGasFunell::Mouth() const {
  // The mouth is the second child of the first child; a funnel built otherwise has none, and gets
  // null.
  if (transform.ChildCount() == 0 || transform.Child(0).ChildCount() < 2) return nullptr;
  return transform.Child(0).Child(1).GetComponent<Collider>();
}

void TYCGarageGasFunell::SetOpen(bool isOpen) {
  if (auto mouth = Mouth()) mouth->SetEnabled(isOpen);
}

void TYCGarageGasFunell::OnStarted() {
  // A funnel may already sit in its socket at the start, so its state is read here and not left to
  // the socket events.
  auto socket = Draggable() ? Draggable()->HoldingSocket() : nullptr;
  SetOpen(socket && socket->object.name == socketname);
}

void TYCGarageGasFunell::OnBeforeSocketReceive(TYDraggableObject&, TYSocket& socket) {
  if (socket.object.name == socketname) SetOpen(true);
}

void TYCGarageGasFunell::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) { SetOpen(false); }

// ---- Cans

void PouringCan::OnPointerHold(Sender, Vector2 finger) {
  auto funnel = FindBelowTool<TYCGarageGasFunell>(*Draggable(), finger, "CarFunnel");
  if (!funnel) {
    // This abandons a running oil fill, so the next one begins its five seconds anew. Letting go
    // calls SetTilted alone and leaves the fill running.
    StopAllRoutines();
    return SetTilted(false);
  }
  if (funnel->object.name != funellName) return;
  SetWorldPosition(funnel->Mouth()->transform.Position());
  SetTilted(true);
  Pour(*funnel);
}

void PouringCan::SetTilted(bool isTilted) {
  auto pictures = Draggable() ? Draggable()->Sprites() : nullptr;
  // Turns the pictures and not the can itself.
  if (pictures) pictures->SetLocalRotation(isTilted ? 90.f : 0.f);
  if (isTilted) {
    SoundCtrl.KeepPlaying();
    if (stream) stream->Play();
  } else {
    SoundCtrl.Stop();
    if (stream) stream->Stop();
  }
}

void TYCGarageGasContainer::Pour(TYCGarageGasFunell& funnel) {
  if (auto socket = funnel.GetComponentAbove<TYCGarageGassFunellSocket>()) socket->fill->StartFill();
}

void TYCGarageOilContainer::Pour(TYCGarageGasFunell& funnel) {
  // Pour comes on each held frame; without this check each would start a fill of its own.
  if (!filling.IsRunning()) filling = StartRoutine(FillIn(funnel.Handle<TYCGarageGasFunell>()));
}

Routine TYCGarageOilContainer::FillIn(Ref<TYCGarageGasFunell> funnel) {
  co_await Seconds(5);
  // Looked up after the wait, because the funnel may have gone or left its socket by then; in that
  // case no oil is given.
  auto socket = funnel ? funnel->GetComponentAbove<TYCGarageOilFunellSocket>() : nullptr;
  if (!socket) co_return;
  socket->oil = true;
  socket->car->RepairOil();
}

// ---- The petrol pump

void TYCGarageGiveGas::OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) {
  car = socket.GetComponent<TYCGarageGasFillUp>();
  if (!car) return;
  for (int i = 0; i < 9; ++i) car->StartFill();  // nobody holds still for the minute that one takes
  StartRoutine(Give(socket.Handle<TYSocket>()));
}

Routine TYCGarageGiveGas::Give(Ref<TYSocket> socket) {
  if (!car || car->gasLvl >= 100) co_return;
  flow.KeepPlaying();
  while (car && car->gasLvl < 100) {
    // The counter rises by one each frame, whatever the fuel level does.
    SetCost(cost + 1);
    co_await NextFrame();
    // The filler is fetched again after each frame, since car or socket may have vanished; null
    // ends the loop.
    car = socket ? socket->GetComponent<TYCGarageGasFillUp>() : nullptr;
  }
  flow.Stop();
  PlaySound(full);
}

void TYCGarageGiveGas::Halt() {
  // This ends Give in the middle of its loop, so the sound has to be stopped here too. The cost
  // stays and counts on at the next filler.
  StopAllRoutines();
  flow.Stop();
}

// The first digit has none before it, and counts on.
void TYCGarageGiveGas::SetCost(int value) {
  cost = value;
  // Goes from the last digit to the first: 123 shows as 0 0 1 2 3, and 123456 as 12 3 4 5 6.
  for (size_t i = costText.size(); i-- > 0; value /= 10) {
    if (costText[i]) costText[i]->text = std::to_string(i == 0 ? value : value % 10);
  }
}

}
