#include "extensions/toys/museum.h"

#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/queries.h"

namespace Tillory::Extensions {

void TYEMuseumPen::OnStarted() {
  if (!scriblingSound) TYCDebugLogDisplayer::OwnPrinter("Ac is null, please contact me.");
}

void TYEMuseumPen::OnPointerDrag(Sender, Vector2) {
  bool isOverBook =
      std::ranges::any_of(Physics::OverlapPointAll(WorldPosition(), Layers::Mask("L_INTERACTIVE")), [](auto& under) {
        return under->object.name == "BookMuseumStanding" && under->template GetComponent<TYClickableObject>();
      });
  if (isOverBook == soundIsPlaying) return;
  Scribble(isOverBook);
  SetLocalRotation(isOverBook ? 90 : 0);
}

void TYEMuseumPen::OnPointerUp(Sender, Vector2) {
  Scribble(false);
  if (!GetComponentAbove<TYSocket>()) SetLocalRotation(0);
}

void TYEMuseumPen::Scribble(bool isWriting) {
  soundIsPlaying = isWriting;
  isWriting ? ac.Play() : ac.Stop();
  PlayOrStop(GetComponentBelow<ParticleSystem>(), isWriting);  // the ink
}

void TYEPharaohOpeningEyes::OnStarted() {
  jewelSocket->OnReceivedObject.Add(*this, &TYEPharaohOpeningEyes::HandleReceive);
  moveThis->object.SetActive(!sendItAway);
}

void TYEPharaohOpeningEyes::HandleReceive() {
  if (jewelSocket->Count() != jewelSocket->maxAcceptedItems) return;
  if (!std::exchange(hasPlayed, true)) {
    PlaySound(explosionSound, 1);
    if (auto effect = GetComponentBelow<ParticleSystem>()) effect->Play();
  }
  sendItAway = false;
  moveThis->SetLocalPosition({});
  moveThis->object.SetActive(true);
}

// Also when it comes out of a bag.
void TYEEarthGlobe::OnEnabled() {
  StopAllRoutines();
  StartRoutine(ChangingSpritesBetweenSeconds());
}

Routine TYEEarthGlobe::ChangingSpritesBetweenSeconds() {
  auto picture = GetComponentBelow<SpriteRenderer>();
  if (!Needs(picture && !sprites.empty(), "its pictures")) co_return;
  for (size_t shown = 0; picture && !sprites.empty(); ++shown) {
    picture->sprite = sprites[shown % sprites.size()];
    co_await Seconds(0.1f);
  }
}

}
