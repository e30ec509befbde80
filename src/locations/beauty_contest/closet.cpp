/*
 * The curtains of a closet slide between gathered and shut. A tap starts Slide, which hides the
 * gathered curtains, moves all pieces at once and ends in Rest, where everything gets its final
 * place. Which objects are active then decides what the next tap can do.
 */
#include "locations/beauty_contest/closet.h"

#include "core/motions.h"
#include "core/touch/clickable.h"

namespace Tillory::Custom::BeautyContest {

void TYCBeautyContestClosetCurtains::OnStarted() {
  auto listen = [this](SceneObject& curtain, auto handler) {
    if (auto clickable = curtain.GetComponent<TYClickableObject>(); Needs(clickable, "a curtain to touch"))
      clickable->OnPointerDown.Add(*this, handler);
  };
  listen(*staticCurtainLeft, &TYCBeautyContestClosetCurtains::HandleCurtainsClose);
  listen(*staticCurtainRight, &TYCBeautyContestClosetCurtains::HandleCurtainsClose);
  listen(*openCurtainsCollider, &TYCBeautyContestClosetCurtains::HandleCurtainsOpen);
}

// With each piece, its place when the closet is shut, and the gathered curtain that it belongs to.
template <class Action>
void TYCBeautyContestClosetCurtains::ForPieces(Action action) {
  auto side = [&](auto& pieces, auto& places, SceneObject& gathered) {
    // Pieces and places go in pairs: of three pieces with two places, the third is left alone.
    for (size_t piece = 0; piece < std::min(pieces.size(), places.size()); ++piece) {
      if (pieces[piece] && places[piece]) action(*pieces[piece], places[piece]->Position(), gathered);
    }
  };
  side(movingCurtainsLeft, movingCurtainTargetPositionsLeft, *staticCurtainLeft);
  side(movingCurtainsRight, movingCurtainTargetPositionsRight, *staticCurtainRight);
}

void TYCBeautyContestClosetCurtains::Move(bool shuts) {
  // A tap during the slide is dropped. Slide and Rest both read isShut, so it must not change
  // between them.
  if (sliding.IsRunning()) return;
  isShut = shuts;
  sliding = StartRoutine(Slide());
}

Routine TYCBeautyContestClosetCurtains::Slide() {
  staticCurtainLeft->SetActive(false);
  staticCurtainRight->SetActive(false);
  ForPieces([this](SceneObject& piece, Vector2 shutPlace, SceneObject& gathered) {
    piece.SetActive(true);
    StartRoutine(MoveTo(piece, isShut ? shutPlace : Vector2(gathered.transform.Position()), moveDuration));
  });
  co_await Seconds(moveDuration);
  Rest();
}

void TYCBeautyContestClosetCurtains::Rest() {
  ForPieces([this](SceneObject& piece, Vector2 shutPlace, SceneObject& gathered) {
    Vector2 place = isShut ? shutPlace : Vector2(gathered.transform.Position());
    // The places have no depth, so each piece keeps its own.
    piece.transform.SetPosition({place, piece.transform.Position().z});
    piece.SetActive(isShut);
  });
  openCurtainsCollider->SetActive(isShut);
  staticCurtainLeft->SetActive(!isShut);
  staticCurtainRight->SetActive(!isShut);
}

void TYCBeautyContestClosetCurtains::OnBeforeSave() {
  if (!sliding.IsRunning()) return;
  // This ends the motions of the single pieces too, which could otherwise still shift them after
  // Rest. What is saved is the state the slide was heading for.
  StopAllRoutines();
  Rest();
}

}
