#include "core/pool/pool_manager.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"

namespace Tillory::Core {

// What is just leaving play: those who hear of it may ask for the same again.
struct LeavingPlay {
  static inline std::vector<Ref<SceneObject>> all;
  explicit LeavingPlay(SceneObject& object) { all.push_back(object); }
  LeavingPlay(const LeavingPlay&) = delete;
  ~LeavingPlay() { all.pop_back(); }
};

static void TakeOutOfHands(TYDraggableObject& toy) {
  if (auto physics = toy.Physics()) {
    physics->SetSimulated(true);
    for (auto& collider : {physics->SupportCollider(), physics->DraggableCollider()}) {
      if (collider) collider->SetEnabled(true);
    }
  }
  toy.CountHandover();
  if (auto socket = toy.HaveASocketParent() ? toy.CurrentSocketParent() : toy.HoldingSocket()) socket->Remove(toy);
  // The finger lets it go where it is: no socket below takes it, and it doesn't fly or glide away.
  if (auto below = toy.CurrentSocketParent()) {
    toy.SetCurrentSocketParent(nullptr);
    toy.OnOverSocketExit(toy, *below);
  }
  toy.IgnoreThisThrow();
  toy.IgnoreSamePositionCheck();
  if (TYCameraManager::Instance()) TYCameraManager::Instance()->DropDraggable(toy);
  toy.StopFalling();
}

void TYBehaviour::DestroyMe() {
  if (std::ranges::count(LeavingPlay::all, Ref(object))) return;
  LeavingPlay leaving(object);
  if (auto toy = GetComponent<TYDraggableObject>()) {
    TakeOutOfHands(*toy);
    // A preview or a second glove is only a likeness: the home that it knows is its original's.
    if (object.DoNotSave() == neverSaved) return SetActive(false), Destroy(&object);
  }
  TYUtilities::FreeTransform(*this);
  transform.SetLocalScale({1, 1, 1});
  OnDestroyEvent(*this);
  TYPoolManager::Instance()->DestroySceneObject(*this);
}

}
