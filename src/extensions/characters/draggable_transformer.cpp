#include "extensions/characters/draggable_transformer.h"

#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/wearing.h"

namespace Tillory::Extensions {

// A toy that is switched off forgets the pose of its pictures.
void TYEDraggableTransformer::OnEnabled() {
  if (Fill(draggable) && draggable->HaveASocketParent()) Apply(*draggable->CurrentSocketParent());
}

void TYEDraggableTransformer::OnStarted() {
  if (!Fill(draggable)) {
    return TYCDebugLogDisplayer::OwnPrinter("<color=red><b>A TYDraggableTransformer needs a TYDraggableObject on ",
                                            object.name, "</b></color>");
  }
  if (transformators.empty()) {
    TYCDebugLogDisplayer::OwnPrinter("<color=red><b>TYEDraggableTrabsform needs at least one transformator set up on ",
                                     object.name, "</b></color>");
  }
  draggable->OnOverSocketRecieve.Add(*this, &TYEDraggableTransformer::OnReceived);
  draggable->OnRemovedFromSocket.Add(*this, &TYEDraggableTransformer::OnRemoved);
  draggable->socketIgnoreInterogations.Add(*this, &TYEDraggableTransformer::IgnoreInterogation);
  if (isInSocket) return;  // who made it has applied it already
  Show(nullptr);
  auto parent = transform.Parent();
  auto previewedIn = parent && WearPreview::IsCopy(object) ? parent->GetComponent<TYSocket>() : nullptr;
  if (previewedIn) Apply(*previewedIn);
}

const DT_TransformModule* TYEDraggableTransformer::CheckBeforeTransform(const TYSocket& socket) const {
  auto owner = socket.GetComponentAbove<TYECharacterController>();
  for (auto& record : transformators) {
    if (!socket.HasTag(record.socketTag)) continue;
    if (record.checkCharacterBodyType && !(owner && owner->bodyType == record.bodyType)) continue;
    if (record.checkCharacterGender && !(owner && owner->gender == record.characterGender)) continue;
    if (record.checkCharacterState && !(owner && owner->charState() == record.characterState)) continue;
    return &record;
  }
  return nullptr;
}

bool TYEDraggableTransformer::IgnoreInterogation(TYSocket& socket) {
  auto* record = CheckBeforeTransform(socket);
  return record && record->ignoreThisSocket;
}

void TYEDraggableTransformer::Apply(TYSocket& socket) {
  if (!Fill(draggable)) return;
  if (!std::exchange(isInSocket, true)) RecordStart(socket);
  ChangeTransform(CheckBeforeTransform(socket));
  auto parent = socket.transform.Parent();
  auto isNoSocket = [](Transform& above) { return !above.GetComponent<TYSocket>(); };
  Follow(parent ? TYUtilities::IterateParents<TYECharacterController>(*parent, isNoSocket) : nullptr);
}

void TYEDraggableTransformer::RecordStart(const TYSocket& socket) {
  auto sprites = draggable->Sprites();
  Vector2 position = applyAsOverride || !sprites ? draggable->LocalPosition() : sprites->LocalPosition();
  auto isInForce = [&](auto& record) { return socket.HasTag(record.socketTag) && record.position == position; };
  // One that was saved in its socket comes back overridden, and knows where it was before.
  if (!socket.IsPlayingSoundThisReceive() && std::ranges::any_of(transformators, isInForce)) return;
  oPosition = draggable->LocalPosition();
  oRotation = draggable->LocalRotation();
  oScale = draggable->Scale().x;
  if (!sprites) return;
  oPosition2 = sprites->LocalPosition();
  oRotation2 = sprites->LocalRotation();
  oScale2 = sprites->Scale().x;
}

static void PoseOverridden(TYBehaviour& target, Vector2 position, float rotation, float scale) {
  target.SetLocalPosition(position);
  target.SetLocalRotation(rotation);
  target.SetScale({scale, scale});
}

void TYEDraggableTransformer::ChangeTransform(const DT_TransformModule* record) {
  if (!record) return;
  Ref<TYBehaviour> target = applyAsOverride ? Ref<TYBehaviour>(draggable) : Ref<TYBehaviour>(draggable->Sprites());
  if (target) PoseOverridden(*target, record->position, record->rotation, record->scale);
  Show(defaultGO ? record->go : nullptr);
  draggable->Physics()->UpdateDragCollider();
}

void TYEDraggableTransformer::CharacterStateChanged() {
  if (auto socket = draggable->HoldingSocket()) ChangeTransform(CheckBeforeTransform(*socket));
}

void TYEDraggableTransformer::OnRemoved() {
  if (!std::exchange(isInSocket, false)) return;
  PoseOverridden(*draggable, transform.Parent() ? oPosition : draggable->LocalPosition(), oRotation, oScale);
  if (auto sprites = draggable->Sprites()) PoseOverridden(*sprites, oPosition2, oRotation2, oScale2);
  Show(nullptr);
  draggable->Physics()->UpdateDragCollider();
  Follow(nullptr);
}

// One look at a time; none is the usual one.
void TYEDraggableTransformer::Show(const Ref<SceneObject>& look) {
  for (auto& record : transformators) {
    if (record.go) record.go->SetActive(record.go == look);
  }
  ShowThing(defaultGO, !look || look == defaultGO);
}

void TYEDraggableTransformer::Follow(const Ref<TYECharacterController>& wearer) {
  if (character) character->OnStateChanged.Remove(*this, &TYEDraggableTransformer::CharacterStateChanged);
  character = wearer;
  if (character) character->OnStateChanged.Add(*this, &TYEDraggableTransformer::CharacterStateChanged);
}

}
