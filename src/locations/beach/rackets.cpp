#include "locations/beach/rackets.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/drawing/sorting_group.h"
#include "extensions/characters/character_controller.h"
#include "extensions/toys/rally.h"

namespace Tillory::Custom {

using Tags = TYTagsDefinitions::DefaultSocketTags;

void TYCBeachRacket::OnStarted() {
  rackets = Scene::Current().FindAll<TYCBeachRacket>();
  SetRackets();
  if (ball && !TYUtilities::IsTemplate(*ball)) ball->SetActive(false);
  draggable = GetComponent<TYDraggableObject>();
  if (!Needs(draggable, "a toy that it is")) return;
  draggable->OnPointerDown.Add(*this, &TYCBeachRacket::HandleOnPointerDown);
  draggable->OnRemovedFromSocket.Add(*this, &TYCBeachRacket::HandleOnPointerDown);  // a sleeper drops it
  draggable->OnPointerUp.Add(*this, &TYCBeachRacket::HandleOnPointerUp);
}

void TYCBeachRacket::SetRackets() {
  if (rackets.size() > 2) {
    TYCDebugLogDisplayer::OwnPrinter(
        "<color=red>There are more than 2 rackets in the scene: </color> Remove all extra rackets");
    return;
  }
  for (auto& racket : rackets) {
    if (racket->object.name != object.name) otherRacket = racket;
  }
}

void TYCBeachRacket::HandleOnPointerDown() {
  inHand = false;
  DestroyBall();
  NullifyCharacter();
}

void TYCBeachRacket::HandleOnPointerUp() {
  auto socket = draggable->HoldingSocket();
  if (socket && (socket->socketTag.IsEqual(Tags::CharRightHand) || socket->socketTag.IsEqual(Tags::CharLeftHand))) {
    inHand = true;
    NullifyCharacter();
    character = socket->GetComponentAbove<Extensions::TYECharacterController>();
    if (character) {
      character->OnPointerDownEvent.Add(*this, &TYCBeachRacket::DestroyBall);
      character->OnBecameInvisible.Add(*this, &TYCBeachRacket::DestroyBall);
      character->OnBecameVisible.Add(*this, &TYCBeachRacket::Play);
      so = character->DraggableObject()->SortingOrder() + 1;
    }
  }
  Play();
}

void TYCBeachRacket::Play() {
  if (!otherRacket) return;
  DestroyBall();
  if (inHand && otherRacket->inHand) {
    auto made = SpawnBall(*this);
    if (!made) return;
    made->transform.SetParent(otherRacket->transform.ParentPointer());
    made->GetComponent<SortingGroup>()->sortingOrder = otherRacket->draggable->SortingOrder() + 1;
  } else if (inHand) {
    SpawnBall(*this);
  } else if (otherRacket->inHand) {
    SpawnBall(*otherRacket);
  }
}

// That of either racket.
void TYCBeachRacket::DestroyBall() {
  for (auto& racket : rackets) {
    if (!racket || !racket->spawnedBall) continue;
    racket->so = 0;
    Destroy(std::exchange(racket->spawnedBall, nullptr));
  }
}

void TYCBeachRacket::NullifyCharacter() {
  auto holder = std::exchange(character, nullptr);
  if (!holder) return;
  holder->OnPointerDownEvent.Remove(*this, &TYCBeachRacket::DestroyBall);
  holder->OnBecameInvisible.Remove(*this, &TYCBeachRacket::DestroyBall);
  holder->OnBecameVisible.Remove(*this, &TYCBeachRacket::Play);
}

Ref<SceneObject> TYCBeachRacket::SpawnBall(TYCBeachRacket& racket) {
  if (!ball) return nullptr;
  auto& made = Copy(*ball, racket.transform.ParentPointer());
  made.SetDoNotSave(neverSaved);
  made.transform.SetLocalPosition({});
  made.name = "RACKET_BALL";
  auto group = made.GetComponent<SortingGroup>();
  if (!group) group = made.AddComponent<SortingGroup>();
  group->SetSortingLayerName("S_INTERACTIVE");
  group->sortingOrder = racket.draggable->SortingOrder() + 1;
  made.SetActive(true);
  racket.spawnedBall = made;
  return made;
}

// ---- The ball

Routine TYCBeachRacketBall::OnStarted() {
  for (auto from = server, to = transform.Parent(); from && to; std::swap(from, to)) {
    PlaySound(hit, {.is3D = true, .target = transform});
    if (!co_await Extensions::Fly(transform, from, to, height, seconds)) co_return;
  }
}

}
