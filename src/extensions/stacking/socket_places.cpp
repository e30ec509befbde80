/*
 * Separate behaviours that control which toys a socket takes and how they sit there. Those on a
 * socket subscribe to its events, and some also answer its question whether to ignore a toy, where
 * true means refusal. The scaling one sits with the toy and resizes its pictures as sockets
 * receive it. The last one shows half-transparent copies of a pressed toy at the spots meant for
 * it, and keeps a list of them so that they can be removed. They share no state with one another.
 */
#include "extensions/stacking/socket_places.h"

#include "core/lower_case.h"
#include "core/sockets/sensitive_target.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/in_use.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "save/travel/share_item.h"

namespace Tillory::Extensions {

// ---- TYEPositionInSocket

Routine TYEPositionInSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!socket) co_return;
  socket->draggableIgnoreInterogations.Add(*this, &TYEPositionInSocket::ShouldBeIgnored);
  socket->OnReceivedObject.Add(*this, &TYEPositionInSocket::HandleReceive);
  while (!rmgList.empty() && !rmgList.front().receivedID.IsAssigned()) co_await NextFrame();
  // Toys already inside get their places too. This follows the wait because FindPair compares IDs,
  // which must have been assigned by then.
  for (auto& toy : GetComponentsBelow<TYDraggableObject>()) HandleReceive(*this, *toy);
}

const TYEPositionInSocket::RSceneObjectTransformPair* TYEPositionInSocket::FindPair(
    const TYDraggableObject& draggable) const {
  auto identifier = draggable.GetComponent<TYIdentifier>();
  // A toy without an identifier matches no pair, so the socket ignores it.
  auto found = std::ranges::find_if(
      rmgList, [&](auto& pair) { return identifier && pair.receivedID.ObjectID == identifier->ID; });
  return found == rmgList.end() ? nullptr : &*found;
}

bool TYEPositionInSocket::ShouldBeIgnored(TYDraggableObject& draggable, Vector2) { return !FindPair(draggable); }

Ref<Transform> TYEPositionInSocket::GetTransformFromRSceneObject(const TYDraggableObject& draggable) const {
  auto* pair = FindPair(draggable);
  return pair ? pair->receivedTransform : nullptr;
}

void TYEPositionInSocket::HandleReceive(Sender, TYDraggableObject& draggable) {
  auto place = GetTransformFromRSceneObject(draggable);
  if (!place) return;
  // The position is taken in world space, so the place may hang under another parent. Rotation and
  // scale are copied as local values.
  draggable.transform.SetPosition(place->Position());
  draggable.transform.SetLocalRotation(place->LocalRotation());
  draggable.transform.SetLocalScale(place->LocalScale());
}

// ---- TYEOrderedSocketPositions

void TYEOrderedSocketPositions::OnCreated() {
  auto socket = GetComponent<TYSocket>();
  if (!socket) return;
  socket->OnReceivedObject.Add(*this, &TYEOrderedSocketPositions::HandleReceivedObject);
  socket->OnRemovedObject.Add(*this, &TYEOrderedSocketPositions::OrderObjects);
  socket->OnDiscardObject.Add(*this, &TYEOrderedSocketPositions::OrderObjects);
  // A socket takes back only its own children. Then they return to their places.
  for (auto& place : positions) {
    if (!place) continue;
    for (Transform* child : place->Children()) {
      if (child->GetComponent<TYDraggableObject>()) child->SetParent(&transform);
    }
  }
}

void TYEOrderedSocketPositions::HandleReceivedObject(Sender, TYDraggableObject& draggable) {
  if (draggable.HaveASocketParent()) FindPlace(draggable);  // unless a listener has sent it on
}

void TYEOrderedSocketPositions::FindPlace(TYDraggableObject& draggable) {
  // Takes the first place without a toy and skips unset entries. If all are taken, the toy stays
  // where the socket has put it.
  auto free = std::ranges::find_if(positions, [](auto& place) { return place && CountToysOn(*place) == 0; });
  if (free != positions.end()) PlaceObject(draggable, *free);
}

void TYEOrderedSocketPositions::OrderObjects() {
  // Going upwards matters, as each move frees the place the next toy needs. With the first of
  // three places empty, the second toy moves to the first and then the third to the second. A toy
  // moves one place at most in a call.
  for (size_t i = 0; i + 1 < positions.size(); ++i) {
    if (positions[i + 1]) PlaceObject(positions[i + 1]->GetComponentBelow<TYDraggableObject>(), positions[i]);
  }
}

void TYEOrderedSocketPositions::PlaceObject(const Ref<TYDraggableObject>& draggable, const Ref<Transform>& position) {
  // An occupied place is left alone, which lets OrderObjects try every neighbouring pair without
  // stacking toys.
  if (!draggable || !position || CountToysOn(*position) > 0) return;
  // The parent is set first, because the values that follow are relative to it.
  draggable->transform.SetParent(position);
  draggable->SetLocalPosition({});
  draggable->transform.SetLocalRotation({});
  draggable->SetScale({1, 1});
}

// ---- TYERotateInSocket

void TYERotateInSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!socket) return;
  socket->OnReceivedObject.Add(*this, &TYERotateInSocket::HandleRecieve);
  if (onlyAcceptList) socket->draggableIgnoreInterogations.Add(*this, &TYERotateInSocket::IgnoreDraggable);
}

bool TYERotateInSocket::IgnoreDraggable(TYDraggableObject& draggable, Vector2) {
  // With an empty rotateList this is true for every toy, so the socket takes none.
  return std::ranges::none_of(
      rotateList, [&](auto& entry) { return draggable.object.name.find(entry.containName) != std::string::npos; });
}

void TYERotateInSocket::HandleRecieve(Sender, TYDraggableObject& draggable) {
  // The first matching entry decides, so the order of rotateList counts. A toy that matches none
  // keeps its rotation.
  auto found =
      std::ranges::find_if(rotateList, [&](auto& entry) { return HasWord(draggable.object.name, entry.containName); });
  if (found != rotateList.end()) draggable.SetLocalRotation(found->rotate);
}

// ---- TYEScaleInSocket

void TYEScaleInSocket::OnStarted() {
  // The handlers rely on draggable, so without it none is subscribed and the component switches
  // itself off.
  if (!Fill(draggable)) return SetEnabled(false);
  draggable->OnBeforeSocketReceieve.Add(*this, &TYEScaleInSocket::BeforeReceive);
  draggable->OnOverSocketRecieve.Add(*this, &TYEScaleInSocket::AfterReceive);
  draggable->OnRemovedFromSocket.Add(*this, &TYEScaleInSocket::Removed);
  draggable->OnDestroyEvent.Add(*this, &TYEScaleInSocket::Refit);
}

// A toy that is switched off gives its pictures their usual size.
void TYEScaleInSocket::OnEnabled() {
  if (draggable && draggable->HaveASocketParent()) ScaleMe(*draggable->CurrentSocketParent());
}

void TYEScaleInSocket::BeforeReceive(Sender, TYSocket& socket) {
  // This and AfterReceive test the same flag the opposite way, so one reception scales the toy
  // through just one of them.
  if (beforeReceive) ScaleMe(socket);
}

void TYEScaleInSocket::AfterReceive(Sender, TYSocket& socket) {
  if (!beforeReceive) ScaleMe(socket);
}

void TYEScaleInSocket::ScaleMe(TYSocket& socket) {
  // A socket whose tag is not in modules leaves the pictures at their present size.
  auto found = std::ranges::find(modules, socket.socketTag, &Module::socketTag);
  if (found != modules.end() && Needs(found->scale, "a module's scale")) Resize(found->scale);
}

void TYEScaleInSocket::Resize(float scale) {
  if (!draggable || !draggable->Sprites()) return;
  draggable->Sprites()->SetScale({scale, scale});
  // The drag collider has to follow the new size of the pictures, so it is updated after the scale
  // is set.
  Refit();
}

void TYEScaleInSocket::Refit() { draggable->Physics()->UpdateDragCollider(); }

// ---- TYEPlaceInSocket

// No release will come.
void TYEPlaceInSocket::OnDisabled() { RemoveGhosts(); }

void TYEPlaceInSocket::OnPointerDown(Sender, Vector2) {
  // A second press without a release between would otherwise leave the earlier ghosts standing.
  RemoveGhosts();
  auto identifier = GetComponent<TYIdentifier>();
  for (auto& holder : Scene::Current().FindAll<TYSocket>()) {
    if (!holder->HasTag(socket.socketTag)) continue;
    auto spots = holder->GetComponentsBelow<TYSimpleSensitiveTarget>();
    // A spot belongs to this toy when it refers to the toy's identifier. A socket gets one ghost
    // at most, at the first such spot.
    auto own = std::ranges::find_if(spots, [&](auto& spot) { return spot->ID == identifier; });
    if (own != spots.end()) MakeGhost(*holder, (*own)->transform);
  }
}

void TYEPlaceInSocket::MakeGhost(TYSocket& holder, const Transform& spot) {
  SceneObject& ghost = Copy(object, &holder.transform);
  ghost.SetDoNotSave(neverSaved);
  // Listed at once, since RemoveGhosts finds ghosts only through this list.
  destroyGoGP.push_back(ghost);
  // No finger, pool or other app may take it for the real one.
  for (auto& collider : ghost.GetComponentsBelow<Collider>(true)) DestroyNow(collider);
  for (auto& share : ghost.GetComponentsBelow<TYShareItem>(true)) DestroyNow(share);
  for (auto& identifier : ghost.GetComponentsBelow<TYIdentifier>(true)) DestroyNow(identifier);
  for (auto& effect : ghost.GetComponentsBelow<TYEInstantiateParticleSystem>(true)) {
    // Destroying one effect's object can take other effects below it along, hence the test. For an
    // effect on the ghost itself null is passed, so that the ghost is not destroyed with it.
    if (effect) DestroyNow(&effect->object == &ghost ? nullptr : &effect->object);
  }
  for (auto& picture : ghost.GetComponentsBelow<SpriteRenderer>(true)) picture->color.a = 0.5f;
  if (auto pictures = ghost.GetComponentBelow<TYSprites>(true)) {
    pictures->transform.SetLocalRotation(spot.LocalRotation());
    // Clears a scale the toy's pictures had when copied, so that the spot alone sets the size.
    // Pictures at 0.5 on a spot of 0.8 would otherwise show at 0.4.
    pictures->SetScale({1, 1});
  }
  if (auto toy = ghost.GetComponent<TYDraggableObject>()) toy->UpdateSorting(1, holder.SortingLayerID());
  // The ghost is a direct child of the holder, so these local values put it on the spot when the
  // spot is one too.
  ghost.transform.SetLocalPosition(spot.LocalPosition());
  ghost.transform.SetLocalScale(spot.LocalScale());
}

void TYEPlaceInSocket::RemoveGhosts() {
  // The list is emptied before the loop, so a later call does not destroy the same ghosts again.
  for (auto& ghost : std::exchange(destroyGoGP, {})) Destroy(ghost);
}

}
