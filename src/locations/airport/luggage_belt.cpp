/*
 * Moves suitcases over an X-ray belt and shows what the scan finds. The lever's pose sets the
 * belt's direction through HoldingRight, HoldingLeft and StopSound, and the belt's OnFrame reads
 * it to move what lies in its socket. The scan happens once, just before the socket takes a
 * suitcase: it stores isOk and sets the verdict picture. The beacon later reads isOk when the
 * suitcase's trigger collider reaches it, so the scan has to come first.
 */
#include "locations/airport/luggage_belt.h"

#include "core/lower_case.h"
#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/stacking/scanned_suitcase.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportLuggageCheck

static constexpr float besideSuitcase = -1.72f;  // where the verdict stands: above one that lies on its side
static constexpr float besideAnother = 1.45f;    // from the middle of one to that of the next

// The picture of the verdict, among those of the suitcase.
static Ref<SpriteRenderer> VerdictOn(const TYDraggableObject& suitcase) {
  // The verdict is looked for under the suitcase's first child only, so that child's place in the
  // order matters.
  auto pictures = suitcase.transform.ChildCount() > 0 ? suitcase.transform.Child(0).Find("Verdict") : nullptr;
  return pictures ? pictures->GetComponent<SpriteRenderer>() : nullptr;
}

void TYCAirportLuggageCheck::OnStarted() {
  holdingRight = holdingLeft = false;
  for (auto& picture : spritesToChange) {
    ShowThing(picture, false);
  }
  auto belt = conveyorSocket.GetTarget<TYSocket>();
  if (!Needs(belt, "conveyorSocket")) return;
  belt->OnBeforeReceivedObject.Add(*this, &TYCAirportLuggageCheck::BeforeReceive);
  belt->OnRemovedObject.Add(*this, &TYCAirportLuggageCheck::SocketRemove);
}

void TYCAirportLuggageCheck::BeforeReceive(TYSocket& belt, TYDraggableObject& thing) {
  auto suitcase = thing.GetComponent<TYEScannedSuitcase>();
  // Both the component and the name count, and the name is matched with its capital S. Anything
  // else is discarded.
  if (!suitcase || thing.object.name.find("Suitcase") == std::string::npos)
    return belt.Discard(thing.Handle<TYDraggableObject>());
  // The beacon answers to this collider alone, so it has to be on before the suitcase gets there.
  if (suitcase->triggerCollider) suitcase->triggerCollider->SetEnabled(true);
  auto verdict = VerdictOn(thing);
  // Tested even when there is no verdict picture, because the test also sets isOk for the beacon.
  auto& shown = TestTheLuggage(*suitcase);
  if (!verdict) return;
  verdict->sprite = shown;
  verdict->transform.SetLocalPosition({besideSuitcase, verdict->transform.LocalPosition().y, 0});
}

const Ref<Sprite>& TYCAirportLuggageCheck::TestTheLuggage(TYEScannedSuitcase& suitcase) const {
  auto hollow = suitcase.GetComponentBelow<TYSocket>(true);
  auto packed = hollow ? hollow->Toys() : std::vector<Ref<TYDraggableObject>>();
  // One forbidden thing is enough to fail. An empty suitcase passes, so the beacon turns green for
  // it, though its picture is emptySprite.
  suitcase.isOk =
      std::ranges::none_of(packed, [&](auto& thing) { return HasWord(thing->object.name, forbiddenNames); });
  return packed.empty() ? emptySprite : suitcase.isOk ? goodSprite : badSprite;
}

void TYCAirportLuggageCheck::SocketRemove(Sender, TYDraggableObject& thing) {
  // Off the belt a suitcase shows no verdict; isOk keeps its last value.
  if (auto verdict = VerdictOn(thing)) verdict->sprite = nullptr;
}

void TYCAirportLuggageCheck::Run(int direction) {
  holdingRight = direction > 0;
  holdingLeft = direction < 0;
  // Both sets are told each time, so a change from right to left also stops the films of the other
  // way, and 0 stops them all.
  for (auto& film : normalAnims) holdingRight ? film->PlayTheAnimation() : film->StopAnimation();
  for (auto& film : reverseAnims) holdingLeft ? film->PlayTheAnimation() : film->StopAnimation();
  if (!direction) return aud.Stop();
  TYCDebugLogDisplayer::OwnPrinter(holdingRight ? "holding right" : "holding left");
  aud.KeepPlaying();
}

void TYCAirportLuggageCheck::OnFrame() {
  if (!holdingRight && !holdingLeft) return;
  auto belt = conveyorSocket.GetTarget<TYSocket>();
  if (!belt) return;
  // The first one stops at the end of the belt, and each of the others behind the one before it.
  const float way = holdingRight ? 1 : -1;
  // Places are multiplied by way, so that forward is always the larger number and one comparison
  // serves both directions. With minPos at -5 the end to the left is 5, and a suitcase at -4
  // counts as 4.
  float end = holdingRight ? maxPos : -minPos;
  // This is a copy: it can be sorted, and the loop can remove suitcases from the belt while it
  // runs.
  auto suitcases = belt->Toys();
  std::ranges::stable_sort(suitcases, std::greater(), [&](auto& suitcase) { return way * suitcase->WorldPositionX(); });
  for (auto& suitcase : suitcases) {
    float place = WorldToLocal(suitcase->WorldPosition()).x;
    bool moves = way * place <= end;
    // The next one must stay this far behind. With an end of 5 and the first at 4, the limit falls
    // to 2.55: a second at 2 moves, one at 3 waits. The minimum keeps a suitcase beyond the end
    // from raising the limit.
    end = std::min(end, way * place - besideAnother);
    if (moves) {
      if (auto scanned = suitcase->GetComponent<TYEScannedSuitcase>()) scanned->isStuck = false;
      // On the belt a suitcase lies on its side, so its own up points along the belt.
      Vector2 step = suitcase->transform.Up() * Clock::FrameSeconds();
      suitcase->SetWorldPosition(suitcase->WorldPosition() + (holdingRight ? step : -step));
    }
    auto hall = mainHallwayPos.GetTarget<TYSocket>();
    // The hall is asked before the belt lets go, so a suitcase it refuses stays in the belt's
    // socket.
    if (!holdingLeft || place > mostLeftPosition || !hall || !hall->CanRecieve(*suitcase)) continue;
    belt->Remove(suitcase);
    hall->Receive(suitcase);
  }
}

// ---- TYCAirportConveyorLever

static constexpr float leastSwipe = 0.25f;

void TYCAirportConveyorLever::OnStarted() {
  if (!Needs(HasPoses(), "three positions")) return;
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCAirportConveyorLever::ChangedRoom);
  Put(0);
}

void TYCAirportConveyorLever::OnPointerDown(Sender, Vector2 position) {
  if (!HasPoses()) return;
  mouseDown = position;
  Vector2 touch = WorldToLocal(position);
  auto nearest = std::ranges::min_element(buttonPositions, {}, [&](auto& place) { return (touch - place).Length(); });
  // The places are in the order left, rest, right, so the index less one gives -1, 0 or 1.
  int touched = static_cast<int>(nearest - buttonPositions.begin()) - 1;
  Put(!touched && !pose ? 1 : touched);  // a tap on the knob at rest moves it, too
}

void TYCAirportConveyorLever::OnPointerUp(Sender, Vector2 position) {
  float way = position.x - mouseDown.x;
  // The slide counts from the pose that the press has just set. A tap at rest gives 1, and sliding
  // on to the left by 0.3 brings it back to 0.
  if (HasPoses() && std::abs(way) >= leastSwipe) Put(std::clamp(pose + (way > 0 ? 1 : -1), -1, 1));
}

void TYCAirportConveyorLever::Put(int direction) {
  pose = direction;
  // The children stand in the same order as the places: -1 shows child 0.
  for (int i = 0; i < 3; ++i) transform.Child(i).object.SetActive(i == direction + 1);
  direction > 0   ? luggageCheck->HoldingRight()
  : direction < 0 ? luggageCheck->HoldingLeft()
                  : luggageCheck->StopSound();
}

// ---- TYCAirportRotatingLight

void TYCAirportRotatingLight::OnStarted() {
  if (lightToRotate)
    Tween::RotateBy(*lightToRotate, {.z = 1, .time = rotateTime, .easetype = Ease::linear, .looptype = Loop::loop});
  ChangeColor(yellowImage, yellowColor);
}

// Whose collider for belts it is, or none.
static Ref<TYEScannedSuitcase> SuitcaseOf(Collider& other) {
  auto suitcase = other.GetComponentAbove<TYEScannedSuitcase>();
  // A suitcase's other colliders are ignored, or one suitcase could be counted more than once.
  return suitcase && suitcase->triggerCollider == other.Handle<Collider>() ? suitcase : nullptr;
}

void TYCAirportRotatingLight::OnTriggerBegan(Collider& other) {
  auto suitcase = SuitcaseOf(other);
  auto toy = suitcase ? suitcase->GetComponent<TYDraggableObject>() : nullptr;
  // A suitcase that is merely carried past is not in the belt's socket and changes nothing.
  if (!toy || !conveyorSocket || toy->CurrentSocketParent() != conveyorSocket) return;
  luggages.push_back(suitcase);
  suitcase->isOk ? ChangeColor(greenImage, greenColor) : ChangeColor(redImage, redColor);
  Core::PlaySound(suitcase->isOk ? scannerGoodSound : scannerBadSound, {.is3D = true, .target = transform});
}

void TYCAirportRotatingLight::OnTriggerEnded(Collider& other) {
  // Suitcases that no longer exist are dropped as well, or the list might never empty and the
  // light never turn yellow again.
  std::erase_if(luggages, [&](auto& inside) { return !inside || inside == SuitcaseOf(other); });
  if (luggages.empty()) ChangeColor(yellowImage, yellowColor);
}

void TYCAirportRotatingLight::ChangeColor(const Ref<Sprite>& image, const Color& color) {
  lightSide1->sprite = lightSide2->sprite = image;
  lightToColor->color = color;
}

}
