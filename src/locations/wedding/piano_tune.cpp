/*
 * Plays a tune while a roll lies in the piano's socket, the roll's own clip or else the common
 * one. A routine shows the paper and watches the volume until the clip's time is up; taking the
 * roll out ends both early.
 */
#include "locations/wedding/piano_tune.h"

#include "core/optional_parts.h"
#include "core/rooms/full_view.h"
#include "core/toys/draggable.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/sounds/room_music.h"

namespace Tillory::Custom {

void TYCWeddingPianoPlayOnSocketRec::OnReceivedObject(TYSocket&, TYDraggableObject& roll) {
  PlaysMusic(*this, true);
  auto own = roll.GetComponentBelow<AudioSource>(true);
  // An earlier tune's routine would hide the paper in the middle of this one.
  StopRoutine(playing);
  playing = StartRoutine(Play(own && own->Clip() ? own->Clip() : sound));
}

Routine TYCWeddingPianoPlayOnSocketRec::Play(Ref<AudioClip> clip) {
  if (!clip) co_return;
  tune.Play(clip);
  ShowPaper(true);
  // Time runs on while the tune is muted, so it comes back further along and not where it fell
  // silent.
  for (const double end = Clock::Now() + clip->Length(); Clock::Now() < end; co_await NextFrame())
    tune.SetVolume(FullView::IsAnyOn() ? 0 : 1);  // a child plays the piano itself
  ShowPaper(false);
}

void TYCWeddingPianoPlayOnSocketRec::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  StopRoutine(playing);
  tune.Stop();
  // The stopped routine no longer gets to hide it.
  ShowPaper(false);
  PlaysMusic(*this, false);
}

void TYCWeddingPianoPlayOnSocketRec::ShowPaper(bool isShown) { ShowThing(paper, isShown); }

}
