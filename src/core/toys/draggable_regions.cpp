#include "core/shapes/containment.h"
#include "core/sockets/hovering.h"
#include "core/sockets/sensitive_target.h"
#include "core/sockets/socket.h"
#include "core/sound/sound_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/free_place.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "save/sharing.h"

// What a toy does over sockets and hover regions, and what they do with it.
namespace Tillory::Core {

TYDraggableObject::Surroundings TYDraggableObject::TrackRegions(Vector2 position) {
  auto region = Physics()->GetSensitiveUnderMe(*this, position, false, 0.15f);
  auto inputs = Physics()->IsOverIInputs(position);
  if (region) {
    std::erase_if(inputs,
                  [&](auto& input) { return !TYUtilities::IsAInFront(input->SortingGroup(), region->SortingGroup()); });
  }
  Ref<IRequireOrderAndLayerUpdate> front = inputs.empty() ? nullptr : inputs.front();
  if (region && front) {
    auto cover = std::ranges::find_if(
        inputs, [&](auto& input) { return Physics2DExtensions::IsInsideSceneObject(region->object, input->object); });
    if (cover != inputs.end()) {
      auto toy = cover->template As<TYDraggableObject>();
      auto around = region->transform.Parent();
      if (TYUtilities::IsChildOf(**cover, *region) || (toy && toy->HaveASocketParent())) {
        front = nullptr;
      } else {
        front = *cover;
        if (!around || !TYUtilities::IsChildOf(**cover, *around)) region = nullptr;
      }
    } else if (TYUtilities::IsAInFront(region->SortingGroup(), front->SortingGroup())) {
      front = nullptr;
    }
  }

  auto socket = region.As<TYSocket>();
  auto hover = region.As<TYHovering>();
  if (socket && !ContainsSocketTag(socket->socketTag)) region = socket = nullptr;
  if (hover && !ContainsHoverTag(hover->hoverTag)) region = hover = nullptr;

  if (region == currentSensitive) {
    currentHoverObject = hover;
    if (region) region->HoldOverRegion(*this, *this, position);
    if (hover && isMoving) OnOverHoverHold(*this, *hover);
  } else {
    auto oldHover = std::exchange(currentHoverObject, nullptr);
    if (auto old = std::exchange(currentSensitive, nullptr)) old->LeaveRegion(*this, *this, position);
    if (oldHover) OnOverHoverExit(*this, *oldHover);
    if (region && isMoving) {
      currentSensitive = region;
      currentHoverObject = hover;
      region->EnterRegion(*this, *this, position);
      if (hover && isMoving) OnOverHoverEnter(*this, *hover);
    }
  }
  return {socket, front.As<IInput>()};
}

void TYDraggableObject::TrackSocket(Ref<TYSocket> socket, Vector2 position) {
  auto old = currentSocketParent;
  if (socket && socketIgnoreInterogations.Ask(*socket)) socket = nullptr;
  if (socket) socket->RemoveNulls();
  if (socket && !socket->IsFitting(*Physics())) socket = nullptr;

  if (old && !(socket == old)) {
    OnOverSocketExit(*this, *old);
    if (old) old->LeaveRegion(*this, *this, position);
  }
  if (socket && !(socket == old)) {
    OnOverSocketEnter(*this, *socket);
  } else if (socket) {
    // It is the current region too, and has been held over once already in this frame.
    OnOverSocketHold(*this, *socket);
    if (socket) socket->HoldOverRegion(*this, *this, position);
  }
  if (!isMoving) return;

  SetCurrentSocketTag(socket ? ContainsSocketTag(socket->socketTag) : nullptr);
  if (!currentSocketTag) {
    if (old) old->LeaveRegion(*this, *this, position);
    socket = nullptr;
  }
  if (currentSocketParent == old) currentSocketParent = socket;
}

bool TYDraggableObject::GiveToSocket(Vector2 position) {
  auto socket = currentSocketParent;
  if (socket && currentSocketTag && !currentSocketTag->onlyDetectHover) {
    OnOverSocketUp(*this, *socket);
    if (socket) OnOverSocketExit(*this, *socket);
    bool returns = !hasMoved && socket == origin.socket;
    auto* record = socket && !returns ? socket->GetHoverData(*this) : nullptr;
    auto target = record ? record->activeTarget.As<TYTaggedSensitiveTarget>() : nullptr;
    if (auto* entry = target ? ContainsSocketTag(target->tagName) : nullptr) SetCurrentSocketTag(entry);
    // While it is received its own entry may change.
    auto entry = currentSocketTag;
    ReceiveSettings settings{.tagData = entry ? &*entry : nullptr};
    if (returns) settings.sensitiveTarget = origin.spot;
    if (socket && entry && !TYSharing::Instance().BeforeSave() && socket->Receive(*this, settings)) {
      PlayPointerSound(pointerUp);
      OnPointerUp(*this, position);
      Send("OnPointerUp");
      DropOnRegion(position);
      return true;
    }
  }
  currentSocketParent = nullptr;
  currentSocketTag.reset();
  DropOnRegion(position);
  return false;
}

void TYDraggableObject::DropOnRegion(Vector2 position) {
  auto region = std::exchange(currentSensitive, nullptr);
  if (region) region->LeaveRegion(*this, *this, position);
  if (region) region->DropOverRegion(*this, *this, position);
}

void TYDraggableObject::SetCurrentSocketTag(const TYSocketTag* entry) {
  if (entry) {
    currentSocketTag = *entry;
  } else {
    currentSocketTag.reset();
  }
}

// ---- Called by sockets

void TYDraggableObject::PreReceivedBySocket(TYSocket& socket, const TYSocketTag* tagData) {
  currentSocketParent = socket;
  SetCurrentSocketTag(tagData ? tagData : ContainsSocketTag(socket.socketTag));
  OnBeforeSocketReceieve(*this, socket);
  RefitDragCollider();
}

void TYDraggableObject::ReceivedBySocket(TYSocket& socket, const TYSocketTag* tagData, bool playSound) {
  currentSocketParent = socket;
  SetCurrentSocketTag(tagData ? tagData : ContainsSocketTag(socket.socketTag));
  if (currentSocketTag && playSound) PlayReceiveSound(socket);
  MakeRoomFor(*this, playSound);
  OnOverSocketRecieve(*this, socket);
}

void TYDraggableObject::PlayReceiveSound(TYSocket& socket) {
  auto sounds = TYSoundManager::Instance();
  if (!sounds) return;
  Ref<AudioClip> clip = socket.recieveClip;
  if (!clip) {
    if (auto* data = sounds->GetDropData(dropSound)) clip = data->clip;
  }
  auto sound = clip ? sounds->AllocForCustomUse(clip, true, true, transform) : nullptr;
  if (!sound) return;
  sound->SetPitch(dropPitch);
  sound->SetVolume(socket.recieveVolume);
  sound->Play();
  Destroy(&sound->object, 2);
}

void TYDraggableObject::TriggerRemovedFromSocket(TYSocket& socket) { OnRemovedFromSocket(*this, socket); }

}
