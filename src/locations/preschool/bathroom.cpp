/*
 * Gives a toilet, a brush, a tap and a sink their sounds and pictures. Sockets report who comes
 * and goes, which starts and ends the sitter's sounds and sets off the flush. The sink follows its
 * water filler if it has one, and otherwise takes presses itself.
 */
#include "locations/preschool/bathroom.h"

#include "core/pick.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/sockets/coming_and_going.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// ---- The toilet

void TYCPreschoolSitOnToilet::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "its socket"))
    HearComingAndGoing(*socket, *this, &TYCPreschoolSitOnToilet::OnSocketRecieved,
                       &TYCPreschoolSitOnToilet::OnSocketRemoved);
}

void TYCPreschoolSitOnToilet::OnSocketRecieved() {
  // Drawn once for each sitting: the first sound comes after 1 second, and the later ones keep
  // this same distance.
  pause = Random::Range(1.5f, 4.f);
  CallLater("PlayAudio", 1);
}

void TYCPreschoolSitOnToilet::PlayAudio() {
  if (!sounds.empty()) ac.Play(Pick(sounds));
  // Books itself again even when there are no sounds, until OnSocketRemoved cancels it. The pause
  // runs from the start of a sound, not from its end.
  CallLater("PlayAudio", pause);
}

void TYCPreschoolSitOnToilet::OnSocketRemoved() {
  CancelCalls("PlayAudio");
  ac.Stop();
}

void TYCPreschoolToiletBrush::OnStarted() {
  ScrubIn({.socket = GetComponent<TYSocket>(),
           .minY = minY,
           .maxY = maxY,
           .orderBelow = 3,
           .loop = loopSound,
           .inAnyCase = true});
}

// ---- The tap

// Water that was left running into something is shut by now.
void TYCPreschoolTap::OnStarted() {
  // A tap without a filler above it keeps the picture it has.
  if (auto filler = GetComponentAbove<Extensions::TYEWaterFiller>())
    Show(filler->isPlaying && !filler->socket->FirstToy());
}

void TYCPreschoolTap::OnPointerDown(Sender, Vector2) {
  auto picture = GetComponent<SpriteRenderer>();
  // The picture itself is the state: whatever is not onSprite counts as off, so a press turns it
  // on.
  Show(picture && picture->sprite != onSprite);
}

void TYCPreschoolTap::Show(bool isOn) {
  if (auto picture = GetComponent<SpriteRenderer>()) picture->sprite = isOn ? onSprite : offSprite;
}

}

namespace Tillory::Custom::Preschool {

void ToiletFlush::OnStarted() { toiletSocket->OnRemovedObject.Add(*this, &ToiletFlush::HandleSocketRemove); }

void ToiletFlush::HandleSocketRemove() {
  if (IsHeard()) PlaySound(flushSound, 1);
}

bool TYCDaycareRemoveFromToilet::IsHeard() const {
  auto camera = TYCameraManager::Instance();
  // The name has to match to the letter, capitals included. Without a camera or a current room the
  // answer is no.
  return camera && camera->CurrentRoom() && camera->CurrentRoom()->RoomName == "BathRoom";
}

// ---- The sink

Routine TYCPreschoolSinkSound::OnStarted() {
  // The press handler is for a sink without a filler; with one, the filler's two events decide,
  // and a press is not listened to here.
  if (!waterFiller) {
    auto clickable = GetComponent<TYClickableObject>();
    if (clickable) clickable->OnPointerDown.Add(*this, &TYCPreschoolSinkSound::HandlePointerDown);
    co_return;
  }
  waterFiller->OnStartParticle.Add(*this, &TYCPreschoolSinkSound::PlaySound);
  waterFiller->OnStopParticle.Add(*this, &TYCPreschoolSinkSound::StopSound);
  co_await EndOfStart();
  // Water that runs already may have sent its start event before anyone listened, so it is looked
  // up here. The filler is tested again because the routine has waited in between.
  if (waterFiller && waterFiller->particle && waterFiller->particle->IsPlaying()) PlaySound();  // it was left running
}

void TYCPreschoolSinkSound::HandlePointerDown() {
  // With a toy in the socket a press changes nothing, whether the sound is on or off.
  if (socket && !socket->FirstToy()) audioController.IsPlaying() ? StopSound() : PlaySound();
}

}
