/*
 * Cuts cakes, makes them whole again and keeps a socket supplied with them. A slicer's
 * prefabsToSpawn lists its slices by identifier and itemsLeft counts those still uncut; slices
 * that are about are matched to their cake by that list. HoldToCut turns each press into a cut or
 * a carry and sends the cake home after its last slice. CakeDispenser waits whenever its socket
 * loses a cake, then has HandOutWholeCake choose the next, whose slices are called back before it
 * goes out.
 */
#include "extensions/food/sliced_cake.h"

#include "core/motions.h"
#include "core/pool/pool_manager.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/in_use.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/content_display.h"

namespace Tillory::Extensions {

Ref<TYClickSpawner> SlicerOf(const Component& cake) { return cake.GetComponentBelow<TYClickSpawner>(true); }

static int16_t SliceCount(const TYClickSpawner& slicer) { return static_cast<int16_t>(slicer.prefabsToSpawn.size()); }

// A negative count means no limit. With 8 slices, -1 and 8 are whole and 7 is cut.
bool IsWhole(const TYClickSpawner& slicer) { return slicer.itemsLeft < 0 || slicer.itemsLeft >= SliceCount(slicer); }

// ---- Whole again

static std::vector<Ref<TYDraggableObject>> SlicesAbout(const TYClickSpawner& slicer) {
  std::vector<Ref<TYDraggableObject>> slices;
  for (auto& identifier : TYUtilities::FindAllComponentsOfType<TYIdentifier>()) {
    // A slice directly under the pool is at home already; one lying anywhere else counts as about.
    bool isHome = identifier->transform.Parent() == slicer.poolTransform;
    if (isHome || !std::ranges::count(slicer.prefabsToSpawn, identifier->ID)) continue;
    if (auto slice = identifier->GetComponent<TYDraggableObject>()) slices.push_back(slice);
  }
  return slices;
}

void CallSlicesBack(TYClickSpawner& slicer) {
  slicer.CreateEarly();  // a cake that was saved in its pool has yet to be switched on
  // SlicesAbout returns a list of its own, so slices can go home while it is walked.
  for (auto& slice : SlicesAbout(slicer)) {
    if (slice) slice->DestroyMe();
  }
  slicer.itemsLeft = SliceCount(slicer);
  if (auto display = slicer.GetComponent<TYESpawnerContentDisplay>()) display->Refresh();
}

bool HandOutWholeCake(TYClickSpawner& dispenser) {
  auto cakes = TYPoolManager::GetObjectsFromChild(dispenser.prefabsToSpawn, dispenser.poolTransform);
  if (cakes.empty() || !dispenser.canSpawn || dispenser.itemsLeft == 0) return false;
  // Makes a test that a cake passes if isOut holds for none of its slices that are about. A cake
  // without a slicer passes as well.
  auto hasNo = [](auto isOut) {
    return [isOut](auto& cake) {
      auto slicer = SlicerOf(cake->transform);
      return !slicer || std::ranges::none_of(SlicesAbout(*slicer), isOut);
    };
  };
  // The first search wants a cake with no slice about at all. The second puts up with slices that
  // lie around, but not with one in use, since calling it back would take it from somebody.
  auto next = std::ranges::find_if(cakes, hasNo([](auto&) { return true; }));
  if (next == cakes.end()) next = std::ranges::find_if(cakes, hasNo([](auto& slice) { return IsInUse(*slice); }));
  if (next == cakes.end()) return false;
  auto& cake = *next;
  if (auto slicer = SlicerOf(cake->transform)) CallSlicesBack(*slicer);
  // It hands out the first on its list.
  auto& order = dispenser.prefabsToSpawn;
  // With A, B, C on the list and B chosen, this rotation gives B, A, C, and the one after the
  // spawning gives A, C, B.
  auto place = std::ranges::find(order, cake->template GetComponent<TYIdentifier>()->ID);
  std::rotate(order.begin(), place, place + 1);
  bool isOut = dispenser.GenerateNewItem();
  std::rotate(order.begin(), order.begin() + 1, order.end());  // the other kinds come before it next time
  return isOut;
}

// ---- CakeDispenser

Routine CakeDispenser::OnStarted() {
  if (!Needs(spawner = GetComponent<TYClickSpawner>(), "a spawner")) co_return;
  auto socket = spawner->spawnTarget ? spawner->spawnTarget->GetComponent<TYSocket>() : nullptr;
  if (!Needs(socket, "a socket to fill")) co_return;
  spawner->OnDraggableAdded.Add(*this, &CakeDispenser::TakeBack);
  socket->OnRemovedObject.Add(*this, &CakeDispenser::SpawnLater);
  co_await EndOfStart();  // it has its cake back
  SpawnNew();
}

// The spawner counts down what it hands out.
void CakeDispenser::TakeBack() {
  // A count of -1 means no limit and must stay: adding 1 would make it 0, which hands out nothing.
  if (spawner->itemsLeft >= 0) ++spawner->itemsLeft;
  SpawnLater();
}

void CakeDispenser::SpawnLater() {
  // A cake that leaves and one that comes home both ask for the next. Only the latest call is
  // kept, and the wait starts afresh with it.
  CancelCalls();
  CallLater("SpawnNew", SecondsToNextCake());
}

void CakeDispenser::SpawnNew() {
  bool hasCake = static_cast<bool>(spawner->spawnTarget->GetComponent<TYSocket>()->FirstToy());
  if (!hasCake && !HandOutWholeCake(*spawner)) SpawnLater();  // its guests are still eating
}

// ---- HoldToCut

Ref<TYDraggableObject> HoldToCut::Cake() const { return GetComponent<TYDraggableObject>(); }

void HoldToCut::OnCreated() {
  auto slicer = Slicer();
  button = slicer ? slicer->GetComponent<TYClickableObject>() : nullptr;
  if (!Needs(button, "a slicer with a button") || !Needs(Cake(), "a toy")) return;
  // It hears of a press before the slicer does, which would cut at a mere touch.
  button->OnPointerDown.Add(*this, &HoldToCut::Press);
  button->OnPointerHold.Add(*this, &HoldToCut::Hold);
  slicer->OnDraggableSpawned.Add(*this, &HoldToCut::TakeSlice);
  Cake()->OnDestroyEvent.Add(*this, &HoldToCut::OnWentHome);
}

// This switches only the slicer's collider, so the cake stays but a finger no longer reaches the
// knife.
void HoldToCut::SetCuttable(bool isCuttable) {
  if (auto slicer = Slicer()) slicer->SetCollider(isCuttable);
}

void HoldToCut::Press(Sender, Vector2 finger) {
  // The slicer hears of this press next and must not cut yet. Hold lets it spawn for the length of
  // one call.
  Slicer()->canSpawn = false;
  pressedAt = finger;
  pressTime = Clock::Now();
  isDone = false;
  StartRoutine(Wobble());
}

Ref<Transform> HoldToCut::Pictures() const {
  auto slicer = Slicer();
  auto display = slicer ? slicer->GetComponent<TYESpawnerContentDisplay>() : nullptr;
  return display ? display->stateObjectsParent : nullptr;
}

void HoldToCut::OnStarted() {
  if (auto pictures = Pictures()) RestsHere(*pictures);
}

// It is touched, and says so.
Routine HoldToCut::Wobble() {
  auto pictures = Pictures();
  co_await Over(pictures, 0.25f, [pictures](float share) {
    // A quarter of the way through, the pictures are 1.08 wide and 0.92 high, at three quarters
    // the reverse, and at the end 1 by 1 again.
    float swing = 0.08f * std::sin(share * 2 * pi);
    pictures->SetLocalScale({1 + swing, 1 - swing, 1});
  });
}

void HoldToCut::OnDisabled() {
  // A wobble that is cut off midway would leave the pictures stretched.
  if (auto pictures = Pictures()) pictures->SetLocalScale({1, 1, 1});
}

void HoldToCut::Hold(Sender, Vector2 finger) {
  constexpr float rest = 0.5f, patience = 0.3f;
  if (isDone) return;
  // Distance is tested before time: a finger that has moved 0.6 carries the cake, however long it
  // has been down, while one still within 0.5 after 0.3 seconds cuts. isDone allows one outcome
  // for each press.
  if (Distance(finger, pressedAt) > rest) {
    isDone = true;
    TakeAlong(finger);
  } else if (Clock::Now() >= pressTime + patience) {
    isDone = true;
    auto slicer = Slicer();
    slicer->canSpawn = true;
    slicer->GeneratePrefab(finger);
    slicer->canSpawn = false;
  }
}

void HoldToCut::TakeAlong(Vector2 finger) {
  auto toy = Carried();
  if (!toy || toy->IsMoving()) return;
  // The grip is measured from where the press began, as the finger has moved on since. A cake at x
  // 2 pressed at 1.5 has a grip of 0.5, so with the finger at 3 it goes to 3.5 and keeps its place
  // under it.
  Vector2 grip = toy->WorldPosition() - pressedAt;
  toy->SetPointerOffset(grip);
  TYCameraManager::Instance()->SetDraggable(button.As<IInput>(), *toy, finger);
  toy->SetWorldPosition(finger + grip);
}

void HoldToCut::TakeSlice(Sender, TYDraggableObject& slice) {
  slice.SetScale({1, 1});
  // OnSlice comes before OnEaten, so a derived class handles the last slice before its cake is
  // sent home.
  OnSlice(slice);
  if (Slicer()->itemsLeft == 0) OnEaten();
}

void HoldToCut::OnEaten() { Cake()->DestroyMe(); }

void HoldToCut::OnWentHome() {
  // The cake will be handed out again, so what a derived class may have changed on it is put back:
  // full size, its colliders on and the slicer open to fingers.
  SetScale({1, 1});
  SetColliders(true);
  SetCuttable(true);
}

// ---- SliceOfCake

void SliceOfCake::OnStarted() {
  for (auto& slicer : TYUtilities::FindAllComponentsOfType<TYClickSpawner>()) {
    // The search ends at the first slicer that lists this slice's identifier.
    if (std::ranges::count(slicer->prefabsToSpawn, IdentifierID())) return slicer->CreateEarly();
  }
}

}
