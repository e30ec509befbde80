/*
 * What falls onto the sea is straightened, splashes, gets its ring and dips, and then bobs up to
 * its floating height or, as a fish, disappears. A surfboard also gets pointer handlers, which
 * steer it along the surface while it has a rider; its height and last place are kept in its own
 * data holder between the calls. Two helpers decide what the surface stops. One lets toys released
 * low pass through it, the other lifts what reaches the floor above the surface, makes the surface
 * solid for it again and drops it.
 */
#include "locations/beach/water.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/physics/contact.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/characters/character_controller.h"
#include "locations/beach/heart.h"

namespace Tillory::Custom {

constexpr float dipSeconds = 0.1f, riseSeconds = 2;
constexpr float dipShare = 0.75f;     // of its own height
constexpr float hiddenShare = 0.25f;  // of a thing that floats
constexpr float endMargin = 1.5f;
constexpr float passingHeight = 0.5f;  // what is let go less than this above the surface falls through
// A board's height is kept as a whole number, to four decimals: 1.25 becomes 12500. Whoever reads
// it must divide by the same factor.
constexpr float boardHeightFactor = 10000;
// Stands in the place of the last x until the first hold. It is compared exactly, so it must lie
// beyond any x that a board can reach.
constexpr float boardJustRose = -10000;

static float SpriteWidth(const TYDraggableObject& toy) { return TYUtilities::CalculateBoundsFromRenderers(toy).width; }

static Ref<Extensions::TYEDataHolder> BoardData(const TYDraggableObject& toy) {
  auto data = toy.GetComponent<Extensions::TYEDataHolder>();
  return data && HasWord(data->strings, "surfboard") ? data : nullptr;
}

static bool IsRidden(const TYDraggableObject& board) {
  auto seat = board.GetComponentBelow<TYSocket>(true);
  return seat && seat->FirstToy();
}

static bool IsFish(const TYDraggableObject& toy) { return toy.object.tag == "fish"; }

// ---- Into the water

void TYCWater::Catch(TYDraggableObject& toy) {
  // This comes first, as the width and the heights below are measured from the toy as it stands.
  toy.SetLocalRotation(0);
  toy.UpdateSorting(0, SpriteLayer::S_INTERACTIVE);
  // Only the right end is guarded. If it lies at 20, a toy 3 wide may float no farther than 20 -
  // 1.5 - 1.5 = 17.
  float end = GetComponent<EdgeCollider>()->Points()[1].x - SpriteWidth(toy) / 2 - endMargin;
  if (toy.LocalPositionX() > end) toy.SetLocalPositionX(end);
  Splash(toy);
  AddWaterEffect(toy, FloatingHeight(toy));
  StartRoutine(Dip(toy, FloatingHeight(toy)));
}

void TYCWater::Splash(const TYDraggableObject& toy) {
  if (!water_splash) return;
  auto& splash = Copy(*water_splash, transform.ParentPointer());
  splash.object.SetDoNotSave(neverSaved);
  splash.transform.SetPosition({toy.WorldPositionX(), WorldPositionY(), toy.WorldPositionZ()});
  splash.SetActive(true);
  splash.PlayTheAnimation();
  // The copy lives as long as its pictures last: 12 of them at 0.05 seconds make 0.6.
  Destroy(&splash.object, static_cast<float>(splash.objects.size()) * splash.frameSpeed);
}

// Where it comes to rest, of what touches the surface now. People float by their bodies, whatever their hats are like.
float TYCWater::FloatingHeight(TYDraggableObject& toy) const {
  auto person = toy.GetComponent<Extensions::TYECharacterController>();
  if (!person) {
    auto picture = toy.Sprites() ? toy.Sprites()->MainSprite() : nullptr;
    Rectangle bounds = TYUtilities::CalculateBoundsFromRenderers(toy, picture);
    // How far the lowest point lies from the toy's own position, mostly below zero. With the
    // surface at 0.5 and a toy 2 high, held by its middle, this is -1 and the result is 0.5 + 1 -
    // 0.5 = 1. Its foot is then at 0, a quarter of its height under water.
    float bottom = bounds.y - bounds.height / 2 - toy.WorldPositionY();
    return WorldPositionY() - bottom - hiddenShare * bounds.height;
  }
  auto type = person->bodyType;
  bool hasRing = std::ranges::any_of(toy.GetComponentsBelow<TYDraggableObject>(),
                                     [](auto& part) { return part->object.tag == "floater"; });
  // Children and babies come first, so a ring makes no difference to them. It lifts others by
  // 0.15.
  float deeper = type == CharacterBodyType::Child || type == CharacterBodyType::Baby ? 0 : hasRing ? 0.15f : 0.3f;
  float body = person->visualData.bodyRenderer->Bounds().size.y;
  // Half of the body is under water, and a little more. For a body 2 high whose position is 1
  // above its foot, without a ring and with the surface at 0.5, that is 0.5 + 1 - 1 - 0.3 = 0.2.
  return WorldPositionY() + toy.WorldPositionY() - toy.Physics()->Bottom() - (dipShare - hiddenShare) * body - deeper;
}

Routine TYCWater::Dip(Ref<TYDraggableObject> toy, float height) {
  float depth = IsFish(*toy) ? 1 : dipShare * TYUtilities::CalculateBoundsFromRenderers(*toy).height;
  if (auto person = toy->GetComponent<Extensions::TYECharacterController>())
    depth = dipShare * person->visualData.bodyRenderer->Bounds().size.y;
  Vector2 place = toy->WorldPosition();
  // If the move does not come to its end, nothing more is done with the toy: it neither rises nor
  // swims away.
  if (!co_await MoveTo(toy, place - Vector2{0, depth}, dipSeconds)) co_return;
  if (IsFish(*toy)) {
    SwimAway(*toy);
  } else {
    co_await MoveTo(toy, {place.x, height}, riseSeconds, Ease::easeOutElastic);
  }
}

// ---- Fish and hearts

void TYCWater::SwimAway(TYDraggableObject& fish) {
  // About every second fish leaves a heart. It needs the place of the fish, so it is given before
  // the fish goes.
  if (Random::Range(0.f, 1.f) > 0.5f) TYCHeart::Give(heartPrefab, fish.WorldPosition(), 1.3f);
  if (auto grip = fish.Physics()->DraggableCollider()) grip->SetEnabled(true);
  fish.DestroyMe();
}

// ---- What floats

Ref<Transform> TYCWater::Rings() const {
  auto container = waterEffectsContainer.Target();
  return container ? Ref<Transform>(container->transform) : nullptr;
}

void TYCWater::AddWaterEffect(TYDraggableObject& toy, float height) {
  OpenWater::AddWaterEffect(toy, height);
  auto board = BoardData(toy);
  if (!board) return;
  board->ints = static_cast<int32_t>(height * boardHeightFactor);
  board->floats = boardJustRose;
  // The handlers come off before they are added, so a board that still has them does not get them
  // twice.
  ForgetBoard(toy);
  toy.OnPointerDown.Add(*this, &TYCWater::HandleDown);
  toy.OnPointerHold.Add(*this, &TYCWater::HandleHold);
  toy.OnPointerUp.Add(*this, &TYCWater::HandleUp);
}

void TYCWater::EndMotion(TYDraggableObject& toy, float height) {
  IsFish(toy) ? SwimAway(toy) : OpenWater::EndMotion(toy, height);
}

// ---- Surfers

void TYCWater::HandleDown(TYDraggableObject& board, Vector2) {
  auto spray = board.GetComponentBelow<Extensions::TYEInstantiateParticleSystem>(true);
  if (spray && IsRidden(board)) spray->Play();
}

void TYCWater::HandleHold(TYDraggableObject& board, Vector2 position) {
  auto data = BoardData(board);
  if (!data) return;
  // A board without a rider is not steered. Only its waves are hidden.
  if (!IsRidden(board)) return SetSurfboardWaves(*data, false, false, false);
  auto edge = GetComponent<EdgeCollider>();
  // The points count from the position of the water. With the water at 0, an edge from -10 to 30
  // and limits of 2, a surfer keeps between -8 and 28.
  float left = WorldPositionX() + edge->Points()[0].x + leftLimit;
  float right = WorldPositionX() + edge->Points()[1].x - rightLimit;
  float x = Clamp(position.x, left, right);
  // The finger decides only the x. The height is the one stored when the board came to float.
  board.SetWorldPosition({x, static_cast<float>(data->ints) / boardHeightFactor});
  auto placement = GetComponent<TYPlacementCollider>();
  board.UpdateSorting(placement->Order(), board.SortingLayerID());
  // The first hold has no earlier x to compare with, so the board neither tilts nor shows a wave.
  // After that, with a last x of 3, a finger at 4 tilts it by 5, one at 2 by -5 with the wave
  // mirrored, and one at 3 counts as standing. So does a finger beyond the limits, since the
  // clamped x no longer changes.
  bool isFirst = data->floats == boardJustRose, isMoving = !isFirst && data->floats != x;
  bool isReverse = data->floats > x;
  if (!isFirst && board.Sprites()) board.Sprites()->SetLocalRotation(!isMoving ? 0.f : isReverse ? -5.f : 5.f);
  SetSurfboardWaves(*data, !isFirst && !isMoving, isMoving, isReverse);
  // This has to follow the comparisons above, which need the x of the call before.
  data->floats = x;
}

// It stays where it was let go, at its own height.
void TYCWater::HandleUp(TYDraggableObject& board, Vector2) {
  auto data = BoardData(board);
  if (!data) return;
  SetSurfboardWaves(*data, false, false, false);
  surfboardAC.Stop();
  ForgetBoard(board);
  // Without a rider the handlers stay off until AddWaterEffect is called for the board again.
  if (!IsRidden(board)) return;
  board.StopFalling();
  board.Physics()->SetKinematic(true);
  auto placement = GetComponent<TYPlacementCollider>();
  board.SetCurrentPlacementParent(placement);
  TYUtilities::SetParent(board, placement);
  float height = static_cast<float>(data->ints) / boardHeightFactor;
  board.SetWorldPositionY(height);
  if (board.Sprites()) board.Sprites()->SetLocalRotation(0);
  // This hooks the handlers again that ForgetBoard has just taken off, and marks the board as just
  // risen for the next hold.
  AddWaterEffect(board, height);
  board.SetSortingOrder(0);
}

void TYCWater::ForgetBoard(TYDraggableObject& board) {
  board.OnPointerDown.Remove(*this, &TYCWater::HandleDown);
  board.OnPointerHold.Remove(*this, &TYCWater::HandleHold);
  board.OnPointerUp.Remove(*this, &TYCWater::HandleUp);
}

void TYCWater::SetSurfboardWaves(const Extensions::TYEDataHolder& board, bool isStanding, bool isMoving,
                                 bool isReverse) {
  if (isMoving) surfboardAC.KeepPlaying();
  // While the board stands still the loop is only muted, and goes on from there when it moves.
  // HandleUp is what stops it.
  surfboardAC.SetVolume(isMoving ? 0.5f : 0);
  auto show = [&](size_t place, bool isShown) {
    auto wave = place < board.sceneObjectsArray.size() ? board.sceneObjectsArray[place] : nullptr;
    if (!wave) return;
    wave->SetActive(isShown);
    // The picture of the board may be tilted, but the wave stays level.
    wave->transform.SetRotation({});
    if (place == 1) wave->transform.SetLocalScale({isReverse ? -1.f : 1.f, 1, 1});
  };
  show(0, isStanding);
  show(1, isMoving);
}

// ---- Through the surface

static void LetPass(TYDraggableObject& toy, OpenWater& water, bool passes) {
  // With passes the two ignore each other, and without it they touch again, so the same call also
  // undoes an earlier one.
  auto foot = toy.Physics() ? toy.Physics()->SupportCollider() : nullptr;
  if (foot) IgnoreContacts(*foot, *water.GetComponent<Collider>(), passes);
}

void TYCWaterHelper::OnStarted() {
  draggedObjects.clear();
  waterColliders = Scene::Current().FindAll<TYCWater>(true);
}

void TYCWaterHelper::OnFrame() {
  if (!TYCameraManager::Instance()) return;
  std::vector<Ref<TYDraggableObject>> held;
  for (auto& each : TYCameraManager::Instance()->GetCurrentObjects()) {
    auto toy = each.As<TYDraggableObject>();
    if (!toy) continue;
    held.push_back(toy);
    // Only a toy that was not in hand in the last frame is hooked, or CheckStuff would be added
    // anew in each frame.
    if (std::ranges::find(draggedObjects, toy) == draggedObjects.end())
      toy->OnPointerUp.Add(*this, &TYCWaterHelper::CheckStuff);
  }
  draggedObjects = std::move(held);
}

void TYCWaterHelper::CheckStuff(TYDraggableObject& toy, Vector2) {
  toy.OnPointerUp.Remove(*this, &TYCWaterHelper::CheckStuff);
  // If it stayed in the list and were taken again before the next frame, OnFrame would hold it for
  // an old one and not hook it.
  std::erase(draggedObjects, Ref(toy));
  for (auto& water : waterColliders) {
    // With the surface at 0.5, a foot at 0.9 is only 0.4 above it and falls through, while one at
    // 1.2 lands. Each release decides anew for every surface.
    if (water) LetPass(toy, *water, toy.Physics()->Bottom() - water->WorldPositionY() < passingHeight);
  }
}

}

namespace Tillory::Custom::Beach {

constexpr float riseSpeed = 5, riseAbove = 0.4f;
constexpr float leastFoot = 0.55f;  // flat things, too, come out of the water, whose surface lies at 0.5

Routine TYCBeachBottomCollider::OnStarted() {
  waterColliders = Scene::Current().FindAll<OpenWater>(true);
  auto floor = GetComponent<TYPlacementCollider>();
  if (!Needs(floor, "its placement")) co_return;
  floor->OnCollision.Add(*this, &TYCBeachBottomCollider::HandleCollision);
  co_await EndOfStart();
  for (Transform* child : transform.Children()) {  // left on their way up
    auto toy = child->GetComponent<TYDraggableObject>();
    // Move makes its toy kinematic, and by that a rise that was broken off is known and begun
    // again.
    if (toy && toy->Physics()->Kinematic()) StartRoutine(Move(toy));
  }
}

void TYCBeachBottomCollider::HandleCollision(Sender, const Contact& contact) {
  auto toy = contact.otherObject ? contact.otherObject->GetComponent<TYDraggableObject>() : nullptr;
  // A toy on its way may touch the floor again, and must not get a second Move.
  if (toy && !toy->IsMoving()) StartRoutine(Move(toy));
}

// Then it drops onto the surface, and floats.
Routine TYCBeachBottomCollider::Move(Ref<TYDraggableObject> toy) {
  toy->StopFalling();
  toy->Physics()->SetKinematic(true);
  float height = TYUtilities::CalculateBoundsFromRenderers(*toy).height / 2 + riseAbove;
  // The position at which its foot is at 0.55. A toy 2 high goes to 1.4 by the line above. One
  // only 0.1 high, held by its middle, would get 0.45 and stay in the water, so it goes to 0.6
  // instead.
  float least = leastFoot + toy->WorldPositionY() - toy->Physics()->Bottom();
  Vector2 goal{toy->WorldPositionX(), std::max(height, least)};
  if (!co_await MoveTo(toy, goal, std::abs(goal.y - toy->WorldPositionY()) / riseSpeed)) co_return;
  toy->BeginDrop();
  toy->RestoreIgnoredCollidersFromInterval();  // or it would fall past those who float there, for ever
  // CheckStuff may have let it through on its way down. Unless that is undone, it would sink again
  // as soon as it drops.
  for (auto& water : waterColliders) {
    if (water) LetPass(*toy, *water, false);
  }
}

}
