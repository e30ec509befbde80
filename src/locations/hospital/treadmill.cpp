/*
 * Makes whoever comes into the socket run: the machine above the mask and the sound are switched
 * on, and a routine moves the socket up and down and holds the mask to the runner's mouth in each
 * frame. Leaving ends the routine and puts everything back to rest. The resting state is set
 * before the listening begins.
 */
#include "locations/hospital/treadmill.h"

#include "core/optional_parts.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "engine/effects/line_renderer.h"
#include "engine/machines/state_machine.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::Hospital {

using Extensions::TYECharacterController;

Routine TYCHospitalThreadmill::OnStarted() {
  socket = GetComponentBelow<TYSocket>();
  auto face = mask.Target();
  if (!Needs(socket, "a socket") || !Needs(face, "mask")) co_return;
  for (auto& line : end->GetComponentsBelow<LineRenderer>(true)) {
    line->SetWidths(width, width);
    if (material) line->sharedMaterials = {material};
  }
  // A mask without children is itself the end of the tube.
  HangTube(*end, face->transform.ChildCount() ? face->transform.Child(0) : face->transform, {.length = 2.2f});
  Switch(false);
  SetMask(nullptr);
  HearComingAndGoing(*socket, *this, &TYCHospitalThreadmill::HandleRecieve, &TYCHospitalThreadmill::HandleRemove);
}

void TYCHospitalThreadmill::HandleRecieve(TYSocket&, TYDraggableObject& toy) {
  Switch(true);
  // Two routines would both move the socket and the mask, so the old one ends first.
  StopRoutine(running);
  // A toy that is no character gives null here, and Run ends at once.
  running = StartRoutine(Run(toy.GetComponent<TYECharacterController>()));
}

void TYCHospitalThreadmill::HandleRemove() {
  StopRoutine(running);
  // The routine may have been stopped in the middle of a step, with the socket still raised.
  socket->SetLocalPosition({0, 0});
  SetMask(nullptr);
  Switch(false);
}

void TYCHospitalThreadmill::Switch(bool runs) {
  isOn = runs;
  auto above = mask.IsAssigned() ? mask.Target()->transform.Parent() : nullptr;
  if (auto machine = above ? above->GetComponent<StateMachine>() : nullptr) machine->Send(runs ? "True" : "False");
  if (runs)
    aud.Play();
  else
    aud.Stop();
}

// The socket goes up and down with them. Who is parked meanwhile runs on when they are back.
Routine TYCHospitalThreadmill::Run(Ref<TYECharacterController> runner) {
  constexpr float height = 0.05f, stepSeconds = 0.18f;
  for (float time = 0; runner; time += Clock::FrameSeconds()) {
    // It counts from 0 to 2 and starts again, and the smaller of it and its rest to 2 makes an
    // even rise and fall: 0.025 after 0.09 s, 0.05 after 0.18 s, and 0 again after 0.36 s.
    float step = std::fmod(time / stepSeconds, 2.f);
    socket->SetLocalPosition({0, height * std::min(step, 2 - step)});
    SetMask(runner->StandIn() ? nullptr : runner);
    co_await NextFrame();
  }
}

void TYCHospitalThreadmill::OnBeforeSave() {
  // Otherwise the height of a step would be saved as the socket's place. Run sets it again in its
  // next frame.
  if (socket) socket->SetLocalPosition({0, 0});
}

void TYCHospitalThreadmill::SetMask(const Vector3& position) {
  if (mask.IsAssigned()) mask.Target()->transform.SetPosition(position);
}

void TYCHospitalThreadmill::SetMask(const Ref<TYECharacterController>& runner) {
  constexpr Vector3 outOfSight{0, -7, 0};  // the tube there would cross other rooms
  // A runner without a mouth is treated like none.
  auto mouth = runner ? runner->socketData.mouth : nullptr;
  ShowThing(mask, static_cast<bool>(mouth));
  if (end) end->object.SetActive(static_cast<bool>(mouth));
  SetMask(mouth ? mouth->WorldPosition3() : outOfSight);
}

}
