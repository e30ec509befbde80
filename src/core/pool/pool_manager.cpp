/*
 * Keeps identifiers in a list that is sorted only when somebody searches it, and takes objects out
 * of play. DestroySceneObject asks the listeners, then sends a guest home, switches off what is no
 * toy, or resets a toy and passes it to StartAnimation. From then on HandleUpdate advances it each
 * frame until Complete gives it back its collider and settles it where it lies. Before a save or a
 * load, Finish skips what is left of that and goes through the same Complete.
 */
#include "core/pool/pool_manager.h"

#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/free_place.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "save/doubles.h"
#include "save/sharing.h"
#include "save/travel/shared_objects.h"

namespace Tillory::Core {

// Too small to be seen, and yet no zero that colliders and measures would stumble over.
static constexpr Vector2 hiddenSize{0.0001f, 0.0001f};

void TYPoolManager::HandleAwake() {
  objects.clear();  // an earlier scene's
  destroyListeners.Clear();
  ManagerSingleton::HandleAwake();
  auto& saves = TYSharing::Instance();
  for (auto* event : {&saves.onBeforeSave, &saves.onBeforeLoad}) {
    // Removed first, so that waking again doesn't leave the handler there twice.
    event->Remove(*this, &TYPoolManager::BeforeSave);
    event->Add(*this, &TYPoolManager::BeforeSave);
  }
}

// ---- Finding

void TYPoolManager::AddItem(TYIdentifier& identifier) {
  objects.push_back({identifier.ID, identifier});
  requireSort = true;
}

// Searches under the present ID. If it was added as 5 and is 8 by now, its entry isn't found here,
// and stays until a sort that is due drops it for its empty reference.
void TYPoolManager::RemoveItem(TYIdentifier& identifier) {
  SortIfRequired();
  TYUtilities::BinarySearchRemove(
      objects, {identifier.ID, {}}, ByNumber, [&](auto& each) { return each.identifier == identifier; }, true);
}

void TYPoolManager::SortIfRequired() {
  if (!std::exchange(requireSort, false)) return;
  std::erase_if(objects, [](auto& each) { return !each.identifier; });  // went under another number
  // Stable: among copies with one number, the one that was added first is offered first.
  std::ranges::stable_sort(objects, ByNumber);
}

Ref<SceneObject> TYPoolManager::GetObject(int32_t objID) {
  if (objID == 0) return nullptr;
  SortIfRequired();
  for (auto& [ID, identifier] : TYUtilities::BinarySearchRange(objects, {objID, {}}, ByNumber)) {
    // The entry's number dates from when it was added, so the present one is compared too. Only
    // the object's own switch counts: one left on below a parent that is off is passed over.
    if (!identifier || identifier->ID != objID || identifier->object.IsActiveSelf()) continue;
    auto share = identifier->GetComponent<TYShareItem>();
    if (identifier->HaveFlag(IdentifierFlags::ShareItem) && share && !share->IsFromThisGame()) continue;
    return identifier->object;
  }
  return nullptr;
}

std::vector<Ref<TYIdentifier>> TYPoolManager::ChildIdentifiers(const Ref<Transform>& parent) {
  std::vector<Ref<TYIdentifier>> found;
  if (!parent) return found;
  for (Transform* child : parent->Children()) {
    if (auto identifier = child->GetComponent<TYIdentifier>()) found.push_back(identifier);
  }
  return found;
}

Ref<SceneObject> TYPoolManager::GetObjectFromChild(int32_t objectID, const Ref<Transform>& parent) {
  auto found = GetObjectsFromChild({objectID}, parent);
  return found.empty() ? nullptr : found.front();
}

// ---- Out of play

void TYPoolManager::DestroySceneObject(TYBehaviour& behaviour) {
  bool mayGoHome = true;
  if (auto listeners = destroyListeners.Snapshot()) {
    for (auto& listener : *listeners) {
      // All living listeners are called, even after one has said no, because each may have to take
      // note of what leaves.
      if (listener.IsAlive() && !listener(behaviour)) mayGoHome = false;
    }
  }
  auto share = behaviour.GetComponent<TYShareItem>();
  bool isGuest = share && !share->IsFromThisGame() && TYGameManager::Instance()->enableSharing;
  if (mayGoHome && isGuest && SendHome(*share)) return;

  auto toy = behaviour.GetComponent<TYDraggableObject>();
  if (!toy) return behaviour.SetActive(false);
  // A listener may have switched it off by now, as a spawner does with what it takes back. Such a
  // toy must not start an animation.
  if (!toy->object.IsActive()) return;
  // StartAnimation remembers the scale it finds as the size to grow to, so the scale has to be
  // right before it is called.
  if (auto pictures = toy->Sprites()) pictures->SetScale({1, 1});  // whatever it was shrunk by
  toy->ResetToInitialPosition(true);
  StartAnimation(*toy);
  // Or else it would be saved hidden and untouchable.
  if (TYSharing::Instance().BeforeSave()) {
    BringAllBack();
    toy->BeforeSave();
  }
}

// What it holds of another app's goes to that app, and what is from here stays.
bool TYPoolManager::SendHome(TYShareItem& item) {
  if (!SharedObjects::HasHome(item)) return false;
  // Passes are repeated until one takes nothing out. Each list is copied before the walk, since
  // Remove changes the socket's own. If the item is from app A, a shared toy from app B is taken
  // out, while one from A stays unless it counts as from here.
  for (bool hasFound = true; hasFound;) {
    hasFound = false;
    for (auto& socket : item.GetComponentsBelow<TYSocket>()) {
      for (auto& toy : std::vector(socket->DraggablesList())) {
        auto share = toy ? toy->GetComponent<TYShareItem>() : nullptr;
        bool isOthers = share && share->shareInformations.originGame != item.shareInformations.originGame;
        if (!toy || !(isOthers || Luggage::IsFromHere(*toy))) continue;
        socket->Remove(toy);
        toy->DestroyMe();
        hasFound = true;
      }
    }
  }
  return SharedObjects::SendHome(item);
}

// ---- Coming back

void TYPoolManager::StartAnimation(TYDraggableObject& draggable) {
  // It may have been on its way already.
  std::erase_if(objectAnimations, [&](auto& each) { return each.draggable == draggable; });
  ObjectIntroAnimation animation{.instanceCreationTime = Clock::Now(), .draggable = draggable};
  if (auto pictures = draggable.Sprites()) {
    animation.size = pictures->Scale();
    pictures->SetScale(hiddenSize);
    pictures->SetActive(false);
  }
  auto collider = draggable.Physics() ? draggable.Physics()->DraggableCollider() : nullptr;
  // Only a collider that was on is remembered, so Complete doesn't switch on one that was off
  // before.
  if (collider && collider->IsEnabled()) {
    collider->SetEnabled(false);
    animation.collider = collider;
  }
  objectAnimations.push_back(animation);
}

void TYPoolManager::HandleUpdate() {
  std::vector<ObjectIntroAnimation> finished;
  for (auto& each : objectAnimations) {
    // The finished one is moved out and leaves an entry without a draggable, which the next step
    // erases. Complete runs after that on a list of its own, so what it sets off can't disturb
    // this loop.
    if (!Advance(each)) finished.push_back(std::exchange(each, {}));
  }
  std::erase_if(objectAnimations, [](auto& each) { return !each.draggable; });
  Complete(finished);
}

bool TYPoolManager::Advance(ObjectIntroAnimation& animation) {
  auto pictures = animation.draggable ? animation.draggable->Sprites() : nullptr;
  // Without pictures there is nothing to grow, so it counts as finished at once, with no wait.
  if (!pictures) return false;
  if (Clock::Now() < animation.instanceCreationTime + ObjectIntroAnimation::startOffsetTime) {
    pictures->SetScale(hiddenSize);
    return true;
  }
  pictures->SetActive(!IsConcealed(animation.draggable->object));
  // The speed is itself the step of one frame and grows by 0.5 in a second. At 60 frames a second
  // the steps are 1/120, 2/120, 3/120 and so on, which add up to 1 after 15 frames.
  animation.speed += 0.5f * Clock::FrameSeconds();
  pictures->SetScale(TYUtilities::MoveTowards(pictures->Scale(), animation.size, animation.speed));
  return pictures->Scale() != animation.size;
}

void TYPoolManager::Complete(const std::vector<ObjectIntroAnimation>& finished) {
  for (auto& [begun, size, speed, draggable, collider] : finished) {
    if (!draggable) continue;
    if (collider) collider->SetEnabled(true);
    draggable->RefitDragCollider();
    // What it lies in notices it anew.
    for (auto& each : draggable->GetComponentsBelow<Collider>(true)) {
      // Flipped twice, each collider ends as it was, on or off.
      each->SetEnabled(!each->IsEnabled());
      each->SetEnabled(!each->IsEnabled());
    }
    // Where it didn't begin, another one may have come to lie meanwhile. Clothes begin on somebody, and not beside them.
    const bool beganOnGround = draggable->startSocket == -1;
    // With startXPos 4, a toy from the ground is home at 4.6 and has to stand aside at 5.2. One
    // that began in a socket is home only while a socket holds it.
    const bool isHome = draggable->HoldingSocket() ||
                        (beganOnGround && std::abs(draggable->WorldPositionX() - draggable->startXPos) < 1);
    if (!isHome) StandAside(*draggable);
  }
}

void TYPoolManager::Finish(const std::vector<ObjectIntroAnimation>& animations) {
  for (auto& [begun, size, speed, draggable, collider] : animations) {
    if (!draggable) continue;
    if (auto pictures = draggable->Sprites()) {
      pictures->SetActive(!IsConcealed(draggable->object));
      pictures->SetScale(size);
    }
    draggable->SetActive(true);
  }
  Complete(animations);
}

// The list is emptied before Finish runs, so no animation can be completed a second time by
// HandleUpdate.
void TYPoolManager::BringAllBack() { Finish(std::exchange(objectAnimations, {})); }

void TYPoolManager::BringBack(TYDraggableObject& draggable) {
  auto own = std::ranges::find(objectAnimations, Ref(draggable), &ObjectIntroAnimation::draggable);
  if (own == objectAnimations.end()) return;
  // Copied before the erase, which makes own invalid.
  std::vector finished{*own};
  objectAnimations.erase(own);
  Finish(finished);
}

void TYPoolManager::BeforeSave() {
  // This comes first, so that each toy's BeforeSave meets it at full size and with its collider
  // on.
  BringAllBack();
  for (auto& toy : Scene::Current().FindAll<TYDraggableObject>()) toy->BeforeSave();
}

}
