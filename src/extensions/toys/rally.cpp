#include "extensions/toys/rally.h"

#include "core/optional_parts.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/visibility.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

// ---- The ball

Vector2 CalculateBezier(Vector2 start, Vector2 control, Vector2 end, float t) {
  return Lerp(Lerp(start, control, t), Lerp(control, end, t), t);
}

Motion Fly(const Ref<Transform>& ball, const Ref<Transform>& start, const Ref<Transform>& end, float height,
           float seconds) {
  Vector2 control;
  if (start && end) control = Lerp(Vector2(start->Position()), Vector2(end->Position()), 0.5f) + Vector2{0, height};
  auto step = [=](float share) {
    ball->SetPosition({CalculateBezier(start->Position(), control, end->Position(), share), 0});
  };
  return Over(ball, seconds, step).While([=] { return start && end; });
}

void RallyTable::Play(const Ref<SceneObject>& ball, float height, float secondsOfFlight) {
  flight = StartRoutine(Rally(ball->transform, height, secondsOfFlight));
}

void RallyTable::StopPlaying() { StopRoutine(std::exchange(flight, {})); }

Routine RallyTable::Rally(Ref<Transform> ball, float height, float secondsOfFlight) {
  for (size_t i = 0;; i = i + 2 < pointsList.size() ? i + 1 : 0) {
    auto start = pointsList[i], end = pointsList[i + 1];
    BallLeaves(start, end);
    // A toy keeps its foot below it; what is only a ball leads with its lower side.
    if (start && end && start != end && ball && !ball->GetComponent<TYDraggableObject>())
      ball->SetAngle(end->Position().x > start->Position().x ? 90 : -90);
    if (!co_await Fly(ball, start, end, height, secondsOfFlight)) break;
    BallArrived();
  }
  StopPlaying();
}

// ---- The players

void RallyEnd::OnStarted() {
  table = GetComponentAbove<RallyTable>();
  if (Needs(table, "a table above it")) TYSharing::Instance().onSaved.Add(*this, &RallyEnd::HandleSaved);
}

bool RallyEnd::CanPlay() const {
  if (!character || character->IsInMenu()) return false;
  auto marker = character->Visibility();
  return marker && marker->isVisibleStatus == TYEVisibility::VisibleStatus::Visible;
}

std::vector<Ref<TYDraggableObject>> RallyEnd::HeldThings() const {
  std::vector<Ref<TYDraggableObject>> held;
  if (!character || !character->transform.IsBelow(transform)) return held;
  for (auto& hand : character->socketData.Hands()) std::ranges::copy(hand->Toys(), std::back_inserter(held));
  return held;
}

void RallyEnd::OnReceivedObject(TYSocket&, TYDraggableObject& draggable) {
  ForgetCharacter();
  character = draggable.GetComponent<TYECharacterController>();
  if (character) {
    for (auto& hand : character->socketData.Hands())
      HearComingAndGoing(*hand, *this, &RallyEnd::HandleHandUpdate, &RallyEnd::HandleHandUpdate);
    character->OnBecameInvisible.Add(*this, &RallyEnd::CharacterBecameInvisible);
    if (auto marker = character->Visibility()) marker->onVisibility.Add(*this, &RallyEnd::CharacterSeen);
  }
  HandleHandUpdate();
}

void RallyEnd::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  ForgetCharacter();
  HandleHandUpdate();
}

void RallyEnd::ForgetCharacter() {
  auto player = std::exchange(character, nullptr);
  if (!player) return;
  for (auto& hand : player->socketData.Hands()) {
    hand->OnReceivedObject.Remove(*this, &RallyEnd::HandleHandUpdate);
    hand->OnRemovedObject.Remove(*this, &RallyEnd::HandleHandUpdate);
  }
  player->OnBecameInvisible.Remove(*this, &RallyEnd::CharacterBecameInvisible);
  if (auto marker = player->Visibility()) marker->onVisibility.Remove(*this, &RallyEnd::CharacterSeen);
}

void RallyEnd::HandleHandUpdate() {
  if (table) table->SetPath(*this);
}

// At the start, too, when nobody has been parked yet. Their things need a moment to be back in their hands.
void RallyEnd::CharacterSeen(bool isVisible) {
  if (isVisible) CallLater("DelayedCallSetPath", 0.2f);
}

// Both may have come into view at once.
void RallyEnd::DelayedCallSetPath() {
  if (table && !table->IsPlaying()) table->SetPath(*this);
}

void RallyEnd::CharacterBecameInvisible() {
  ForgetRackets();
  if (!table) return;
  table->StopPlaying();
  for (auto& other : table->GetComponentsBelow<RallyEnd>()) {
    if (other != *this && other->CanPlay()) table->SetPath(other);
  }
}

void RallyEnd::OnDraggableEnterOverMe(TYSocket&, TYDraggableObject&, Vector2) { ShowThing(placeholder, true); }

void RallyEnd::OnDraggableExitOverMe(TYSocket&, TYDraggableObject&, Vector2) { ShowThing(placeholder, false); }

}
