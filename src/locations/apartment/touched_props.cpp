/*
 * Moves and sounds a piano note under a finger, and plays a knock on glass. The note's resting
 * place is read once at the start, and both letting go and saving lead back to it.
 */
#include "locations/apartment/touched_props.h"

#include "core/pick.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/time/tween.h"

namespace Tillory::Custom::Apartment {

void TYCApartmentMusicNotesPiano::OnStarted() { startPos = LocalPosition3(); }

void TYCApartmentMusicNotesPiano::OnPointerHold(Sender, Vector2) {
  // Holding calls this repeatedly; waiting for the sound to end sets the pace of notes and
  // colours.
  if (aud.IsPlaying()) return;
  aud.Play();
  if (auto sr = GetComponent<SpriteRenderer>(); Needs(sr, "a picture")) sr->color = Pick(noteColors);
  Tween::MoveTo(object, {.y = moveToY, .time = timeToMove, .islocal = true});
}

void TYCApartmentMusicNotesPiano::OnPointerUp(Sender, Vector2) {
  Tween::MoveTo(object, {.y = startPos.y, .time = timeToMove, .islocal = true});
  aud.Stop();
}

// Where it is saved is where it will rest.
void TYCApartmentMusicNotesPiano::OnBeforeSave() {
  // Stopped first, or the tween would move the note away from its rest again.
  Tween::Stop(object);
  transform.SetLocalPosition(startPos);
  aud.Stop();
}

void TYCApartmentTapOnGlass::OnPointerDown(Sender, Vector2) {
  PlaySound(tapSound, {.volume = 1, .is3D = true, .target = transform});
}

}
