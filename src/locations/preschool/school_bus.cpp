/*
 * Drives a bus along x between 0, the stop at 11.5 and 27.4, out of view. A tap on the lights
 * starts CallBus, which runs Come or Go to its end and sets the lamps before and after; its
 * waiting flag ignores further taps until then. Where the bus is can be read from its position
 * alone, so a restart finds it out. The window slides by itself and shares nothing with the bus.
 */
#include "locations/preschool/school_bus.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

static constexpr float wayToStop = 11.5f, wayOutOfView = 27.4f;

// ---- The bus

// One that was saved on its way is where it began, or at the stop.
void TYCPreschoolBusController::OnStarted() {
  if (Instance() != this) return Destroy(&object);
  SetLocalPositionX(IsAtStop() ? wayToStop : 0);
  if (IsAtStop()) acIdle.Play();
}

// The borders lie halfway between the places: from 5.75 to 19.45 counts as the stop. Saved at 8,
// the bus starts again at 11.5; saved at 21, it is back at 0.
bool TYCPreschoolBusController::IsAtStop() const {
  return LocalPositionX() > wayToStop / 2 && LocalPositionX() < (wayToStop + wayOutOfView) / 2;
}

Routine TYCPreschoolBusController::Come() {
  while (doorAnim && doorAnim->isPlaying) co_await Seconds(0.1f);
  acIdle.Play();
  PlaySound(arrive);
  co_await Seconds(0.5f);
  co_await Drive(0, wayToStop, Ease::easeOutQuad);
  co_await Seconds(0.2f);
  for (auto& seat : GetComponentsBelow<TYSocket>()) {
    if (!seat->FirstToy()) continue;
    PlaySound(children);
    break;
  }
  co_await OpenDoor(true);
}

Routine TYCPreschoolBusController::Go() {
  PlaySound(leave);
  co_await OpenDoor(false);
  co_await Seconds(0.2f);
  co_await Drive(wayToStop, wayOutOfView, Ease::easeInQuad);
  acIdle.Stop();
  SetLocalPositionX(0);
}

Routine TYCPreschoolBusController::OpenDoor(bool isOpen) {
  if (!Needs(doorAnim, "doorAnim")) co_return;
  while (doorAnim && doorAnim->isPlaying) co_await Seconds(0.1f);  // a child has tapped it
  // PlayAnimation turns the door either way, so it is played only when the door isn't yet as
  // wanted.
  if (doorAnim && doorAnim->IsOpen() != isOpen) doorAnim->PlayAnimation();
  while (doorAnim && doorAnim->isPlaying) co_await Seconds(0.1f);
}

Routine TYCPreschoolBusController::Drive(float from, float to, Ease ease) {
  co_await Over(
      *this, 1, [=, this](float share) { SetLocalPositionX(Lerp(from, to, share)); }, ease);
}

// ---- Its lights

Routine TYCPreschoolBusLights::OnStarted() {
  co_await EndOfStart();
  auto bus = TYCPreschoolBusController::Instance();
  Show(false, bus && bus->IsAtStop());
}

void TYCPreschoolBusLights::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  if (!waiting && TYCPreschoolBusController::Instance()) StartRoutine(CallBus());
}

Routine TYCPreschoolBusLights::CallBus() {
  auto bus = TYCPreschoolBusController::Instance();
  waiting = true;
  Show(true, false);
  // Asked before the trip, since the answer changes on the way; it also decides about the green
  // lamp afterwards.
  bool comes = !bus->IsAtStop();
  co_await (comes ? bus->Come() : bus->Go());
  Show(false, comes);
  waiting = false;
}

void TYCPreschoolBusLights::Show(bool isRed, bool isGreen) {
  auto lamps = transform.Children();
  if (lightStates.size() < 4 || lamps.size() < 2) return ComplainOnce("it needs two lamps, and two pictures for each");
  auto light = [&](size_t lamp, bool isLit) {
    auto picture = lamps[lamp]->GetComponent<SpriteRenderer>();
    // The second lamp takes picture 2 * 1 + 1 = 3 when lit and picture 2 when not.
    if (picture) picture->sprite = lightStates[2 * lamp + (isLit ? 1 : 0)];
  };
  light(0, isRed);
  light(1, isGreen);
}

// ---- A window

void TYCPreschoolBusWindow::OnStarted() {
  constexpr Vector2 down{0, -1};
  // More than halfway down counts as open: saved at -0.7 it stands at -1, saved at -0.3 it is
  // shut.
  opened = LocalPositionY() < down.y / 2;
  pane.Add(object, {}, down);
  pane.Stand(opened);
}

void TYCPreschoolBusWindow::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  if (pane.AreSliding()) return;
  pane.Slide(opened = !opened, {.time = 0.8f, .easetype = Ease::easeOutQuad});
}

}
