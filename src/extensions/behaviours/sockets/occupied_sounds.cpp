/*
 * Plays random clips after random pauses while a socket is occupied. An arrival starts a chain in
 * which each PlaySound books the next one, and EndSound breaks it by cancelling the calls that
 * wait.
 */
#include "extensions/behaviours/sockets/occupied_sounds.h"

#include "core/pick.h"
#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/sound/audio_controller.h"
#include "core/sound/sound_manager.h"
#include "core/toys/draggable.h"

namespace Tillory::Extensions {

void OccupiedSounds::OnStarted() {
  if (socket && !sounds.empty())
    HearComingAndGoing(*socket, *this, &OccupiedSounds::HandleReceived, &OccupiedSounds::EndSound);
}

void OccupiedSounds::HandleReceived(Sender, TYDraggableObject&) {
  // Looked at on arrival alone: switching check later neither ends a running chain nor starts one.
  if (!check || !check->IsActiveSelf()) StartSound();
}

void OccupiedSounds::StartSound() { CallLater("PlaySound", Random::Range(delays.x, delays.y)); }

void OccupiedSounds::PlaySound() {
  if (sounds.empty() || !TYSoundManager::Instance()) return;
  auto clip = Pick(sounds);
  if (auto sound = TYSoundManager::Instance()->Play(clip, {.volume = 1, .is3D = true, .target = transform}))
    Tune(*sound);
  // Booked even if no sound came, so one failed try doesn't end the chain; the early return above
  // does.
  StartSound();
}

void NearbySounds::HandleReceived(Sender sender, TYDraggableObject& toy) {
  TYCDebugLogDisplayer::OwnPrinter(toy.object.name);
  OccupiedSounds::HandleReceived(sender, toy);
}

void NearbySounds::Tune(TYAudioController& sound) {
  sound.SetDistance(distance.x);
  sound.SetMaxDistance(distance.y);
}

}
