/*
 * Handles a cart with three probes and a small screen beside a bed. On the cart, a probe's drag
 * events pass through Examine, which picks a picture and sound for the socket under it, and Show,
 * which swaps them in; letting go clears them and flies the probe back to the tray. The bedside
 * screen works apart from this: a tap toggles its film and looping sound, depending on whether its
 * socket holds somebody.
 */
#include "locations/hospital/monitor_machine.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom::Hospital {

// ---- The cart

static constexpr int probeOrder = 200;

Routine TYCHospitalMonitorMachine::OnStarted() {
  tray = GetComponentBelow<TYSocket>();
  noise.SetVolume(0.4f);
  probes = {{{monitor1.GetTarget<TYDraggableObject>(), pos1},
             {monitor2.GetTarget<TYDraggableObject>(), pos2},
             {monitor3.GetTarget<TYDraggableObject>(), pos3}}};
  co_await EndOfStart();
  // Everything is checked before the first handler is added, so a missing part leaves no probe
  // half connected.
  for (auto& probe : probes) {
    if (!Needs(probe.toy, "a monitor") || !Needs(probe.home, "a pos") || !Needs(tray, "a tray")) co_return;
  }
  for (auto& probe : probes) {
    probe.toy->lockPosition = false;
    PutAway(probe);
    probe.toy->OnPointerDown.Add(*this, &TYCHospitalMonitorMachine::HandleDown);
    probe.toy->OnOverSocketEnter.Add(*this, &TYCHospitalMonitorMachine::HandleHold);
    probe.toy->OnOverSocketHold.Add(*this, &TYCHospitalMonitorMachine::HandleHold);
    probe.toy->OnOverSocketExit.Add(*this, &TYCHospitalMonitorMachine::HandleExit);
    probe.toy->OnPointerUp.Add(*this, &TYCHospitalMonitorMachine::HandleUp);
    probe.toy->roomIgnoreInterogations.Add(*this, &TYCHospitalMonitorMachine::RefusesRoom);
  }
}

static void Touchable(const TYDraggableObject& probe, bool isTouchable) {
  for (auto& collider : probe.GetComponents<Collider>()) SwitchOnOrOff(collider, isTouchable);
}

// Only one is in use at a time: the others wait on the cart.
void TYCHospitalMonitorMachine::HandleDown() {
  for (auto& probe : probes) {
    if (!probe.toy || probe.toy->IsMoving()) continue;  // in this finger, or in another one
    // The waiting probes lose their colliders here and get them back at the end of FlyHome.
    Touchable(*probe.toy, false);
    tray->Receive(probe.toy);
    probe.toy->SetSortingOrder(15);
  }
}

// Enter and hold events both come here, so the finding can change while the probe moves within one
// socket. Show ignores repeats.
void TYCHospitalMonitorMachine::HandleHold(TYDraggableObject& probe, TYSocket& socket) {
  Show(Examine(probe, socket), socket);
}

TYCHospitalMonitorMachine::Finding TYCHospitalMonitorMachine::Examine(const TYDraggableObject& probe,
                                                                      TYSocket& socket) {
  using Tags = TYTagsDefinitions::DefaultSocketTags;
  bool isHead = socket.socketTag.IsEqual(Tags::CharHat), isBody = socket.socketTag.IsEqual(Tags::CharOutfit);
  if (probes[0].toy == probe && isBody) return {R_screen1, &heart};
  if (probes[1].toy == probe) {
    constexpr float waist = -0.5f;  // from the neck
    if (isHead) return {R_screen21};
    // With the socket at height 2, a probe at 1.6 is 0.4 below and gives R_screen2; at 1.4 it is
    // 0.6 below and gives R_screen3.
    if (isBody) return {probe.WorldPositionY() - socket.WorldPositionY() >= waist ? R_screen2 : R_screen3};
  }
  auto outfit = socket.FirstToy();
  if (probes[2].toy == probe && isBody && outfit) {
    auto machine = outfit->GetComponent<StateMachine>();
    // An outfit without a state machine counts as not pregnant and gives R_screen4 with the noise.
    bool isPregnant = machine && machine->GetBool("preg");
    return isPregnant ? Finding{R_screen5, &baby} : Finding{R_screen4, &noise};
  }
  return {};
}

void TYCHospitalMonitorMachine::Show(const Finding& finding, const Ref<TYSocket>& where) {
  // Both picture and socket are compared: the same picture over another socket beeps again, but
  // holding still over one does not.
  if (finding.picture == shown && where == examined) return;
  ShowThing(shown, false);
  for (OwnSound* sound : {&heart, &baby, &noise}) {
    // The sound that the new finding also uses is spared, so it runs on without a break from one
    // socket to the next.
    if (sound != finding.sound) sound->Stop();
  }
  shown = finding.picture;
  examined = where;
  // An empty finding ends here, after the old picture is hidden and all three sounds are stopped,
  // and so makes no beep.
  if (!shown) return;
  shown->SetActive(true);
  Core::PlaySound(beepSound, 0.5f);
  if (finding.sound) finding.sound->KeepPlaying();
}

void TYCHospitalMonitorMachine::HandleUp(TYDraggableObject& released, Vector2) {
  Show({}, {});
  for (auto& probe : probes) {
    if (probe.toy == released) StartRoutine(FlyHome(probe));
  }
}

// The probe is taken by value, so the routine has its own references for as long as the flight
// lasts.
Routine TYCHospitalMonitorMachine::FlyHome(Probe probe) {
  TYCDebugLogDisplayer::OwnPrinter("started ", probe.toy->object.name);
  bool isBack = tray->Receive(probe.toy);  // at once, or a save could find it on the floor
  probe.toy->SetSortingOrder(probeOrder);
  Touchable(*probe.toy, false);
  constexpr float flightsPerSecond = 5.5f;
  // The flight time is 1 / 5.5, about 0.18. The toy may be gone by the time it ends, hence the
  // check after it.
  co_await MoveTo(probe.toy, probe.home->Position(), 1 / flightsPerSecond);
  if (!probe.toy) co_return;
  TYCDebugLogDisplayer::OwnPrinter("back recieve tyo=", isBack ? "True" : "False", " name=", probe.toy->object.name);
  PutAway(probe);
  // All the probes become touchable together, and only after the landing, which undoes what
  // HandleDown did to the waiting ones.
  for (auto& each : probes) {
    if (each.toy) Touchable(*each.toy, true);
  }
}

// The tray receives the toy first, so the place and sorting order set afterwards are the ones that
// stand.
void TYCHospitalMonitorMachine::PutAway(const Probe& probe) {
  tray->Receive(probe.toy);
  probe.toy->SetWorldPosition(probe.home->Position());
  probe.toy->UpdateSorting(probeOrder, SpriteLayer::S_INTERACTIVE);
}

// ---- The screen by a bed

void TYCHospitalMonitor::OnStarted() {
  film = GetComponentBelow<Extensions::TYESpriteAnimation>();
  auto socket = R_socket.GetTarget<TYSocket>();
  auto face = GetComponentBelow<TYClickableObject>();
  if (!Needs(film, "a film") || !Needs(socket, "R_socket") || !Needs(face, "something to tap")) return;
  // A film already running goes on with its sound if the socket has a first toy; otherwise the
  // screen starts dark and silent.
  if (film->IsPlaying() && socket->FirstToy())
    PlaySound();
  else
    StopAnim();
  socket->OnRemovedObject.Add(*this, &TYCHospitalMonitor::StopAnim);
  face->OnPointerDown.Add(*this, &TYCHospitalMonitor::HandleClick);
}

void TYCHospitalMonitor::HandleClick() {
  auto socket = R_socket.GetTarget<TYSocket>();
  // Who is off screen still lies there.
  if (!socket || socket->Count() == 0 || film->IsPlaying()) return StopAnim();
  PlaySound();
  film->PlayAnimation();
}

void TYCHospitalMonitor::StopAnim() {
  film->StopAnimation();
  // Stopping the film is not enough for a dark screen: the picture is taken off the renderer as
  // well.
  if (film->spriteRenderer) film->spriteRenderer->sprite = nullptr;
  StopSound();
}

// The stored mute flag is applied after the start, so a SetMute made while there was no source
// still takes effect.
void TYCHospitalMonitor::PlaySound() {
  loop.KeepPlaying();
  SetMute(mute);
}

void TYCHospitalMonitor::SetMute(bool isMute) {
  mute = isMute;
  auto controller = loop.Controller();
  if (controller && controller->Source()) controller->Source()->mute = mute;
}

}
