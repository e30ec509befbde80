/*
 * Runs a cycle of burying things and digging them up. Surface and buried sockets are paired by
 * index, and the heap's picture is the record that a spot is covered; Cover changes both pictures
 * and the concealment below in one go. Emptying the first socket starts the burying: GenerateItem
 * picks a spawner and waits, GenerateAfterLoad lets it spawn, and taking the new toy from its
 * socket leads back to GenerateItem. Spawners leave the list as their turn comes, so the cycle
 * ends. A second class refills a single spawner after a delay.
 */
#include "locations/police/sand_pit.h"

#include "core/listen_once.h"
#include "core/pool/click_spawner.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom::Police {

// ---- Digging

static SceneObject& Hole(const TYSocket& spot) { return spot.transform.Child(0).object; }
static SceneObject& Heap(const TYSocket& spot) { return spot.transform.Child(1).object; }
static bool IsCovered(const TYSocket& spot) { return Heap(spot).GetComponent<SpriteRenderer>()->IsEnabled(); }

void TYCPoliceSand::OnStarted() {
  // The handlers go by index from one list to the other, so with lists of unequal length none of
  // them is attached.
  if (outsideSocket.size() != insideSocket.size()) return ComplainOnce("each spot needs a place below it");
  for (size_t i = 0; i < outsideSocket.size(); ++i) {
    auto &spot = outsideSocket[i], &buried = insideSocket[i];
    if (!Needs(spot, "its spots") || !Needs(buried, "what lies below its spots")) return;
    spot->OnReceivedObject.Add(*this, &TYCPoliceSand::Socket_OnReceivedObject);
    buried->OnReceivedObject.Add(*this, &TYCPoliceSand::InsideSocketsReceive);
    // Sets the state that the heap already shows, so that the concealment below matches it.
    Cover(*spot, IsCovered(*spot));
  }
  for (auto& clickable : GetComponentsBelow<TYClickableObject>())
    clickable->OnPointerDown.Add(*this, &TYCPoliceSand::ClickPointerDown);
  firstSocket->SetCollider(false);
  firstSocket->OnRemovedObject.Add(*this, &TYCPoliceSand::FirstSocket_OnRemovedObject);
  // With a burial already pending at the start, the wait is drawn from 10 to 15 rather than from
  // 60 to 90.
  if (isInRoutine) {
    CallLater("GenerateAfterLoad", static_cast<float>(Random::Range(10, 15)));
  } else if (dobSpawner) {
    ListenOnce(dobSpawner->OnRemovedFromSocket, *this, &TYCPoliceSand::DobSpawner_OnRemovedFromSocket);
  }
}

void TYCPoliceSand::ClickPointerDown(Sender sender, Vector2) {
  auto spot = sender.As<Component>()->GetComponentAbove<TYSocket>();
  if (!spot || !std::ranges::count(outsideSocket, spot) || spot->FirstToy()) return;
  Burst(*spot);
  PlaySound(clickSound, {.is3D = true, .target = spot->transform});
  Cover(*spot, true);
}

void TYCPoliceSand::Socket_OnReceivedObject(TYSocket& spot, TYDraggableObject&) {
  if (!spot.IsPlayingSoundThisReceive()) return;  // it sat there already
  // This has to be asked before Cover hides the heap. A spot that is open already gets the sound
  // without the burst.
  if (IsCovered(spot)) Burst(spot);
  PlaySound(sandSound, {.is3D = true, .target = spot.transform});
  Cover(spot, false);
}

void TYCPoliceSand::Burst(const TYSocket& spot) {
  particle->transform.SetPosition(Heap(spot).transform.Position());
  particle->Play();
}

// Only an open spot takes what is to be buried.
void TYCPoliceSand::Cover(TYSocket& spot, bool isCovered) {
  Hole(spot).GetComponent<SpriteRenderer>()->SetEnabled(!isCovered);
  Heap(spot).GetComponent<SpriteRenderer>()->SetEnabled(isCovered);
  // The spot has to be in outsideSocket, or the index would lie past the end of insideSocket.
  auto place = std::ranges::find(outsideSocket, Ref(spot)) - outsideSocket.begin();
  SetConcealed(*insideSocket[static_cast<size_t>(place)], isCovered);
}

void TYCPoliceSand::InsideSocketsReceive(TYSocket& buried, TYDraggableObject&) {
  // What arrives under a covered spot has to be concealed too, so the state of the spot with the
  // same index is applied once more.
  auto place = std::ranges::find(insideSocket, Ref(buried)) - insideSocket.begin();
  SetConcealed(buried, IsCovered(*outsideSocket[static_cast<size_t>(place)]));
}

// ---- Burying

void TYCPoliceSand::FirstSocket_OnRemovedObject() {
  if (isInRoutine || dobSpawner) return;  // it has been given back, and taken again
  GenerateItem();
}

void TYCPoliceSand::GenerateItem() {
  dobSpawner = nullptr;
  // With no spawner left the flag is false and no call is booked, which ends the cycle.
  isInRoutine = !spawners.empty();
  if (!isInRoutine) return;
  randomNumber = Random::Range(0, std::max(1, static_cast<int32_t>(spawners.size()) - 1));
  CallLater("GenerateAfterLoad", static_cast<float>(Random::Range(60, 90)));
}

void TYCPoliceSand::GenerateAfterLoad() {
  isInRoutine = false;
  if (spawners.empty()) return;
  // The clamp keeps a stored number inside the list: 4 with three spawners left gives index 2.
  auto place = spawners.begin() + Clamp(randomNumber, 0, static_cast<int32_t>(spawners.size()) - 1);
  // Copied out first, since erasing makes the iterator invalid.
  Ref<TYClickSpawner> spawner = *place;
  spawners.erase(place);
  // A spawner that is gone or yields nothing has left the list by now, so each retry has one fewer
  // to try and the retries come to an end.
  if (!spawner || !spawner->GenerateNewItem()) return GenerateItem();
  dobSpawner = spawner->SpawnedDraggable();
  dobSpawner->OnRemovedFromSocket.Add(*this, &TYCPoliceSand::DobSpawner_OnRemovedFromSocket);
}

void TYCPoliceSand::DobSpawner_OnRemovedFromSocket() {
  // This has to come before GenerateItem, which clears dobSpawner and with it the way to the toy.
  dobSpawner->OnRemovedFromSocket.Remove(*this, &TYCPoliceSand::DobSpawner_OnRemovedFromSocket);
  GenerateItem();
}

// ---- TYCPoliceSandSpawner

void TYCPoliceSandSpawner::OnStarted() {
  if (!Needs(Fill(spawner), "a spawner beside it")) return;
  spawner->OnDraggableAdded.Add(*this, &TYCPoliceSandSpawner::Spawner_OnDraggableAdded);
  CallLater("GenerateAfterLoad", 4);
}

void TYCPoliceSandSpawner::Spawner_OnDraggableAdded() {
  isGenerating = true;
  CallLater("GenerateItem", 20);
}

void TYCPoliceSandSpawner::GenerateItem() {
  auto place = spawner->spawnTarget ? spawner->spawnTarget->GetComponent<TYSocket>() : nullptr;
  // A target without a socket, or one that accepts multiple objects, does not count as taken.
  bool isTaken = place && !place->AcceptMultipleObjects() && place->Count() >= place->maxAcceptedItems;
  if (isTaken) return CallLater("GenerateItem", 20);  // something else lies there
  spawner->GenerateNewItem();
  isGenerating = false;
}

// What was out of play when the game was left.
void TYCPoliceSandSpawner::GenerateAfterLoad() {
  auto waiting = spawner->GetComponentBelow<TYDraggableObject>(true);
  if (waiting && !fsm) fsm = waiting->GetComponentBelow<StateMachine>(true);
  wasDestroyed = fsm && fsm->GetBool("wasDestroyed");
  if (waiting && (wasDestroyed || isGenerating)) GenerateItem();
}

}
