/*
 * Runs a wire that breaks and a warning light with its button. Timer, fifth tap and extinguished
 * fire all lead to Break, which starts a ten-second countdown to a fire; mending the wire in time
 * prevents it. After the countdown the next break is set for a minute later.
 */
#include "locations/airport/wire.h"

#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/household/fire.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportShortcircuit

void TYCAirportShortcircuit::OnStarted() {
  clickable = GetComponentBelow<TYClickableObject>();
  fireScript = GetComponentBelow<Extensions::TYEFire>();
  // Without both of them nothing is listened to or timed, so the other methods use them unchecked.
  if (!Needs(clickable, "a clickable") || !Needs(fireScript, "a fire")) return;
  clickable->OnPointerDown.Add(*this, &TYCAirportShortcircuit::Clicked);
  fireScript->OnFireStart.Add(*this, &TYCAirportShortcircuit::FireStarted);
  fireScript->OnFireEnd.Add(*this, &TYCAirportShortcircuit::FireExtinguished);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCAirportShortcircuit::ChangedRoom);
  if (wireCut->IsActiveSelf()) inst->Play();  // left like that
  StartRoutine(Waits());
}

void TYCAirportShortcircuit::ChangedRoom(RoomInformations& room) {
  if (room.RoomName != "Cockpit") return StopAllRoutines();
  StartRoutine(Waits());
}

// A minute in the cockpit and another one anywhere, and a minute after each time.
Routine TYCAirportShortcircuit::Waits() {
  co_await Seconds(60);
  BreakInAMinute();
}

void TYCAirportShortcircuit::BreakInAMinute() {
  // Leaves one call waiting at most; asking again starts the minute afresh.
  CancelCalls();
  CallLater("MaybeLightFire", 60);
}

void TYCAirportShortcircuit::MaybeLightFire() { isFireBurning ? BreakInAMinute() : Break(); }

void TYCAirportShortcircuit::Break() {
  CancelCalls();
  // Mended at 3 seconds and broken by taps at 6, the wire would otherwise catch fire at 10 from
  // the old countdown.
  StopRoutine(breaking);
  breaking = StartRoutine(Shortcircuited());
}

Routine TYCAirportShortcircuit::Shortcircuited() {
  inst->Play();
  ShowWhole(false);
  co_await Seconds(10);
  if (wireCut->IsActiveSelf()) fireScript->FireUp();
  BreakInAMinute();
}

void TYCAirportShortcircuit::ShowWhole(bool isWhole) {
  wireFull->SetActive(isWhole);
  wireCut->SetActive(!isWhole);
}

void TYCAirportShortcircuit::Clicked() {
  if (wireFull->IsActiveSelf()) {
    if (++timesClicked == 5) Break();
  } else if (!isFireBurning) {
    // Only mending makes the wire whole again, so each mended wire takes five new taps.
    timesClicked = 0;
    ShowWhole(true);
    inst->Stop();
  }
}

void TYCAirportShortcircuit::FireExtinguished() {
  if (!std::exchange(isFireBurning, false)) return;  // it says so once for each flame
  // Putting the fire out doesn't mend the wire: ten more seconds, and it burns again.
  Break();
}

// ---- TYCAirportFireButton

void TYCAirportFireButton::OnStarted() {
  bul = flashingLight->IsActiveSelf();
  // Must be read before Show lowers the button, which counts from here each time and so doesn't
  // sink further with every tap.
  raised = button->transform.LocalPosition();
  RestsHere(button->transform);
  Show();
}

void TYCAirportFireButton::OnPointerDown(Sender, Vector2) {
  bul = !bul;
  Show();
}

void TYCAirportFireButton::Show() {
  flashingLight->SetActive(bul);
  button->transform.SetLocalPosition(raised - Vector3(0, bul ? 0.07f : 0, 0));
  Tween::Stop(*flashingLight, {.name = "FadeAnim"});
  // The fade swells up to the alpha it finds, so one stopped halfway must be reset first.
  if (auto lamp = flashingLight->GetComponent<SpriteRenderer>()) lamp->color.a = 1;
  if (bul) Tween::ColorFrom(*flashingLight, {.alpha = 0, .time = 1.5f, .looptype = Loop::pingPong, .name = "FadeAnim"});
}

}
