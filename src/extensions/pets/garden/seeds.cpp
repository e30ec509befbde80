/*
 * Shows where a held box could be planted, and sows a sprout in the pot that it is dropped into.
 * The ghosts lie in static maps shared by the boxes: MyInit builds them, pressing shows those over
 * free pots, and letting go hides them. A drop starts YMove, which tips the box, calls Sow and
 * then either sends the box back through Reset or destroys it. isSowing holds from the drop until
 * the box leaves its pot, and tells the cleanup whether there is anything to undo.
 */
#include "extensions/pets/garden/seeds.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/physics_link.h"
#include "engine/objects/scene.h"

namespace Tillory::Extensions {

void TYESeeds::OnStarted() {
  if (!Needs(Draggable() && Draggable()->Sprites(), "a toy with pictures")) return SetEnabled(false);
  MyInit();
  // The socket handlers test Sprites, so until this is set they neither tilt the box nor sow.
  Sprites = Draggable()->Sprites();
}

// The flags are shared, so the end of one box makes the next MyInit of another build the ghosts
// again. The old ghosts stay in the maps until then.
void TYESeeds::OnDestroyed() { initiateDic = hasBeenInitiatedFlowerDic = hasBeenInitiatedBushDic = false; }

// ---- Ghosts

void TYESeeds::MyInit() {
  if (!std::exchange(initiateDic, true)) {
    for (Ghosts* ghosts : {&flowerDic, &bushDic}) {
      for (auto& [pot, ghost] : std::exchange(*ghosts, {})) Destroy(ghost);
    }
    hasBeenInitiatedFlowerDic = hasBeenInitiatedBushDic = false;
  }
  // Tested before the kind is marked as done, so a box without a template does not keep a later
  // one from building the ghosts.
  if (!plant || !plant->GetComponent<TYESprout>())
    return ComplainOnce("the plant's template is not in its place: it must lie inside the constant assets folder");
  if (std::exchange(isBush ? hasBeenInitiatedBushDic : hasBeenInitiatedFlowerDic, true)) return;
  for (auto& socket : Scene::Current().FindAll<TYSocket>()) {
    if (socket->HasTag(container.socketTag)) MakeGhost(*socket);
  }
}

void TYESeeds::MakeGhost(TYSocket& pot) {
  SceneObject& ghost = Copy(*plant, &pot.transform);
  ghost.SetDoNotSave(neverSaved);
  ghost.transform.SetLocalPosition({});
  auto sprout = ghost.GetComponent<TYESprout>();
  // The template may start small, but a ghost shows the plant at full size.
  if (sprout->growThis) sprout->growThis->SetLocalScale({1, 1, 1});
  if (!isBush) {
    sprout->SetFlowerScaleToOne();
    sprouts.push_back(sprout);
  }
  for (auto& picture : ghost.GetComponentsBelow<SpriteRenderer>()) picture->SetSharedMaterial(shaderMat);
  // No second finger waters, cuts or taps it.
  sprout->SetEnabled(false);
  for (auto& collider : ghost.GetComponentsBelow<Collider>()) collider->SetEnabled(false);
  ghost.SetActive(false);
  // It was copied below the pot to get its place. Left there, a ghost that is shown would count as
  // the pot's sprout in IsFreePot.
  ghost.transform.SetParent(pot.transform.Parent());
  Destroy(std::exchange(MyGhosts()[pot.InstanceId()], ghost));
}

bool TYESeeds::IsFreePot(const TYSocket& socket) const {
  // A limit of 0 marks a pot that is closed for now. What the socket already holds is not asked
  // here; ShowGhosts tests that itself.
  return socket.HasTag(container.socketTag) && socket.maxAcceptedItems != 0 && !socket.GetComponentBelow<TYESprout>();
}

void TYESeeds::OnPointerDown(Sender, Vector2) { ShowGhosts(); }
void TYESeeds::OnPointerUp(Sender, Vector2) { HideGhosts(); }

void TYESeeds::ShowGhosts() {
  MyInit();
  // Ghosts destroyed by a rebuild in MyInit leave empty entries behind, which the loop at the end
  // must not meet.
  std::erase_if(sprouts, [](auto& sprout) { return !sprout; });
  for (auto& socket : Scene::Current().FindAll<TYSocket>()) {
    if (!IsFreePot(*socket) || socket->Count() > 0) continue;
    // The lookup adds an empty entry for a pot without a ghost, such as one that came after the
    // ghosts were built.
    auto ghost = MyGhosts()[socket->InstanceId()];
    if (!ghost) {
      TYCDebugLogDisplayer::OwnPrinter(isBush ? "Bush Socket not Found." : "Flower Socket not Found.");
      continue;
    }
    ghost->SetActive(true);
    if (auto group = ghost->GetComponent<SortingGroup>()) group->sortingOrder = socket->SortingOrder() + 1;
  }
  if (!flower) return;
  // Boxes with different flowers share these ghosts, so the held box puts its own picture on them
  // at each press.
  for (auto& sprout : sprouts) sprout->SetFlowerSprites(flower);
}

void TYESeeds::HideGhosts() {
  for (auto& [pot, ghost] : MyGhosts()) {
    ShowThing(ghost, false);
  }
}

void TYESeeds::HideGhost(const TYSocket& pot) {
  if (auto ghost = MyGhosts()[pot.InstanceId()]) ghost->SetActive(false);
}

// ---- Sowing

void TYESeeds::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  if (!Sprites || !IsFreePot(socket)) return;
  Sprites->SetLocalRotation(container.rotate);
  SetWorldPosition(socket.WorldPosition() + container.offset);
}

void TYESeeds::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  // Only the tag counts here: the tilt has to be undone even if the pot is no longer free.
  if (Sprites && socket.HasTag(container.socketTag)) Sprites->SetLocalRotation(0);
}

void TYESeeds::OnOverSocketRecieve(TYDraggableObject& box, TYSocket& socket) {
  if (!socket.HasTag(container.socketTag)) return;
  if (!IsFreePot(socket) || !plant || !Sprites) return socket.Discard(box);
  // Nobody can pull the box out while it tips; OnRemovedFromSocket makes it touchable again.
  SetTouchable(box, false);
  // YMove reads the count after the burst. With a boomParticle, 2 seeds become 1 and the box goes
  // back; at the next drop 1 becomes 0 and it vanishes.
  --numberOfSeeds;
  isSowing = true;
  StartRoutine(YMove(socket));
}

Routine TYESeeds::YMove(Ref<TYSocket> pot) {
  co_await Over(Sprites, 0.6f, [this, start = Sprites->LocalPosition3()](float share) {
    // Maps 0..1 to 0.5..1, so the box starts half tipped and only the second half of the turn is
    // seen.
    share = (1 + share) / 2;
    Sprites->SetLocalPosition(Slerp(start, start + Vector3{0, 0.7f, 0}, share));
    Sprites->SetLocalRotation(Lerp(container.rotate, sowingAngle, share));
  });
  // The pot is tested again because it may have gone during the wait.
  if (pot) {
    Sow(*pot);
    // Two above the pot, since a flower sprout is sorted one above it.
    Draggable()->UpdateSorting(pot->SortingOrder() + 2, SpriteLayer::S_INTERACTIVE);
  }
  ScatterSeeds(seedParticle);
  seedingSoundController.Play();
  co_await Seconds(1.5f);
  seedingSoundController.Stop();
  PlaySound(boomSound, 1);
  float burstSeconds = Burst(boomParticle);
  if (boomParticle && numberOfSeeds != 0) co_return Reset();
  // The box stays alive but unseen until its burst has played out.
  ShowPictures(*Draggable(), false);
  if (boomParticle) co_await Seconds(burstSeconds);
  DestroyMe();
}

// The sprout is whole from the beginning: water or a save may come at any moment.
void TYESeeds::Sow(TYSocket& pot) {
  SceneObject& copy = Copy(*plant, &pot.transform);
  copy.transform.SetLocalPosition({});
  copy.transform.SetLocalRotation({});
  auto sprout = copy.GetComponent<TYESprout>();
  // A bush, or a plant from a box without a flower picture, stays as the template has it.
  if (!sprout || isBush || !flower) return;
  sprout->SetFlowerSprites(flower);
  if (draggableFlower) sprout->draggable = draggableFlower;
  // With pictures in this list the sprout grows by them instead of by its scale.
  if (!growSprites.empty()) sprout->growSprites = growSprites;
  if (auto group = copy.GetComponent<SortingGroup>()) group->sortingOrder = pot.SortingOrder() + 1;
}

void TYESeeds::Reset() {
  auto box = Draggable();
  // Leaving the socket runs the cleanup in OnRemovedFromSocket, which stops the routines, YMove
  // included. YMove therefore calls Reset as its last act.
  if (auto socket = box->HoldingSocket()) socket->Remove(box);
  box->Physics()->UpdateDragCollider();
  box->Physics()->UpdateSupportCollider();
  box->BeginDrop();
}

// However it leaves the pot.
void TYESeeds::OnRemovedFromSocket(TYDraggableObject& box, TYSocket&) {
  // A box that merely leaves a socket without sowing has nothing to undo.
  if (!std::exchange(isSowing, false)) return;
  StopAllRoutines();
  seedingSoundController.Stop();
  if (seedParticle) seedParticle->Stop();
  Sprites->SetLocalPosition({});
  Sprites->SetLocalRotation(0);
  ShowPictures(box, true);
  SetTouchable(box, true);
}

void TYESeeds::OnBeforeSave() {
  if (boomParticle) boomParticle->Stop();
  // A half-tipped box is not saved. A sprout it has already sown is an object of its own and
  // stays.
  if (isSowing) DestroyMe();
}

}
