/*
 * Holds four separate cleaning tools that share no state: a mop, a vacuum, a window cleaner and a
 * toilet brush. Each turns touch, hover or socket events into its own effect. What a press or an
 * entry begins, the matching release or exit ends, so sounds, sprays, sorting and parents don't
 * outlast it.
 */
#include "extensions/household/cleaning.h"

#include "core/lower_case.h"
#include "core/reports/logging.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "core/sound/sound_manager.h"
#include "core/start/game_manager.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/household/breaker.h"
#include "extensions/household/tools.h"

namespace Tillory::Extensions {

// ---- Mop

void TYEMop::OnStarted() {
  if (auto manager = TYSoundManager::Instance()) {
    auto& sounds = manager->giftSounds;
    // Found by name in any case of letters; if there is none, the mop's sound gets no clip here.
    auto own = std::ranges::find_if(sounds, [](auto& each) { return ToLower(each.name) == "mopsound"; });
    if (own != sounds.end()) aud.SetClip(own->audio);
  }
  if (particle && particle->ParticleSystem()) particle->ParticleSystem()->main.startColor = waterColor;
}

void TYEMop::OnPointerDown(Sender, Vector2) { SetLifted(true); }

void TYEMop::OnPointerDrag(Sender, Vector2) {
  // Drips and sound need both a moving mop and floor under its head; the sound stops as soon as
  // one is missing.
  if (!Draggable()->IsMoving() || !IsFloorAt(particle->WorldPosition())) return StopSound();
  if (auto drips = particle->ParticleSystem()) drips->Emit(1);
  PlaySound();
}

void TYEMop::OnPointerUp(Sender, Vector2) {
  SetLifted(false);
  StopSound();
}

// Without its group the drips stay down on the floor.
void TYEMop::SetLifted(bool isLifted) {
  Draggable()->SortingGroup().SetEnabled(!isLifted);
  if (auto picture = Draggable()->Sprites()->MainSprite())
    picture->SetSortingLayerID(SortingLayerOf(isLifted ? SpriteLayer::S_DRAGGABLE : SpriteLayer::S_INTERACTIVE));
}

// ---- Vacuum

void TYEVacum::OnStarted() {
  if (auto game = TYGameManager::Instance()) game->focused.Add(*this, &TYEVacum::BeforeReset);
  if (button) button->OnPointerUp.Add(*this, &TYEVacum::HandleClick);
  // With a loop sound it begins switched off, whatever was stored. Without one, the stored value
  // stands and a press or release doesn't change it.
  if (vacuumLoopSound) isRunning = false;
}

void TYEVacum::Run(bool runs) {
  isRunning = runs;
  if (!runs) return vacuumAC.Stop();
  vacuumAC.Play();
  if (auto motor = vacuumAC.Controller()) {
    motor->SetDistance(21);
    motor->SetMaxDistance(26);
    motor->SetSpread(0.5f);
  }
}

void TYEVacum::OnPointerDown(Sender, Vector2) {
  // With a button the press does nothing, as HandleClick alone switches it then.
  if (!button && vacuumLoopSound) Run(true);
}

// A drag is told before the toy has followed it, so the last one of a move would miss.
void TYEVacum::OnPointerHold(Sender, Vector2) {
  if (isRunning) TYEBreaker::SweepUpAt(VacumPoint());
}

void TYEVacum::OnPointerUp(Sender, Vector2) {
  if (!button && vacuumLoopSound) Run(false);
}

// ---- Window cleaner

void TYEWindowCleaner::OnOverHoverEnter(TYDraggableObject&, TYHovering& hovering) {
  // This has to be asked first: a name with "windowleft" also contains "window" and would count as
  // the other half.
  if (HasWord(hovering.object.name, "windowleft"))
    Spray(leftSide);
  else if (HasWord(hovering.object.name, "window") || HasWord(hovering.hoverTag.name, "windowarea"))
    Spray(!leftSide);
}

void TYEWindowCleaner::Spray(bool flip) {
  if (flip) Draggable()->Sprites()->SetMirror(FlipDirection::FlipX);
  // Going from one window region to the next can come here while it still sprays; two routines
  // would pull the trigger against each other.
  StopAllRoutines();
  StartRoutine(YSpray());
}

Routine TYEWindowCleaner::YSpray() {
  constexpr float speed = 0.15f, squeezed = -12;
  // It has no end of its own and runs until Spray or NoSpray stops all routines.
  for (bool presses = true;; presses = !presses) {
    for (float progress = 0; progress < 1;) {
      progress = DoubleProgress(progress, 1 / speed);
      if (handle) handle->SetLocalAngle(presses ? LerpAngle(0, squeezed, progress) : LerpAngle(squeezed, 0, progress));
      co_await NextFrame();
    }
    // Mist and sound come only when the trigger is fully pressed, at -12 degrees, and not when it
    // is back at 0.
    if (!presses) continue;
    if (auto mist = GetComponentBelow<ParticleSystem>()) mist->Play();
    PlaySound(spraySound, 1);
  }
}

void TYEWindowCleaner::NoSpray() {
  StopAllRoutines();
  if (!Draggable()->HaveASocketParent()) Draggable()->Sprites()->SetMirror(FlipDirection::None);  // a hand knows best
  // The routine may have been stopped halfway through a press, so the trigger is put back by hand.
  if (handle) handle->SetLocalAngle(0);
  if (auto mist = GetComponentBelow<ParticleSystem>()) {
    mist->Clear();
    mist->Stop();
  }
}

// ---- Toilet brush

void TYEToiletBrush2::OnStarted() {
  if (Needs(Draggable(), "its toy")) Draggable()->lockPosition = false;
}

void TYEToiletBrush2::OnOverSocketHold(TYDraggableObject& brush, TYSocket& socket) {
  if (!socket.HasTag(socketTag) || !socket.Collider()) return;
  float half = socket.Collider()->Bounds().size.y / 2;
  TYCDebugLogDisplayer::OwnPrinter("Size Y: ", half, " mPos: ", mouseY);
  // As a child of the socket, the brush has its local height measured from the socket, which the
  // clamp below needs.
  transform.SetParent(&socket.transform);
  // With a half height of 0.5, a brush at 0.4 whose finger moves up by 0.3 stops at 0.5 and not at
  // 0.7.
  SetLocalPosition({socket.LocalPositionX(), Clamp(LocalPositionY() + mouseY - prevMouseY, -half, half)});
  brush.UpdateSorting(socket.SortingOrder(), SpriteLayer::S_INTERACTIVE);
  // Each move counts once; without this, a finger at rest would go on pushing the brush.
  prevMouseY = mouseY;
}

// Undoes the parent set in the hold, so that the brush no longer moves with the socket.
void TYEToiletBrush2::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  if (socket.HasTag(socketTag)) TYUtilities::FreeTransform(*this);
}

}
