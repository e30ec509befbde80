#include "extensions/behaviours/pictures/particle_triggers.h"

#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/effects/particle_renderer.h"
#include "engine/time/timed.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

// ---- Once with each tap

void TYEOnClickParticleSystem::OnStarted() {
  Fill(draggable);
  Fill(clickable);
}

void TYEOnClickParticleSystem::OnTapped(TYDraggableObject&) {
  if (draggable) PlayParticleSystem(true, TapPosition().x, TapPosition().y);
}

void TYEOnClickParticleSystem::OnPointerDown(Sender, Vector2 position) {
  if (clickable) PlayParticleSystem(true, position.x, position.y);
}

void TYEOnClickParticleSystem::PlayParticleSystem(bool callEvent, float posX, float posY) {
  if (callEvent) OnPlayParticleSystem(*this);
  PlaySound(sound);
  auto copy = CopyEffect(ps, {posX, posY, 0}, {.parent = transform, .keepsRotation = !setRotationZero});
  if (auto own = GetComponent<SortingGroup>()) {
    auto putInFront = [&](auto drawn) {
      drawn->SetSortingLayerID(own->SortingLayerID());
      drawn->sortingOrder = own->sortingOrder + 1;
    };
    if (auto group = copy->GetComponent<SortingGroup>())
      putInFront(group);
    else if (auto renderer = copy->GetComponent<ParticleRenderer>())
      putInFront(renderer);
  }
  Timed::Start(DestroyCreatedPs(copy, EffectDuration(*copy)));  // also when the prop is put away meanwhile
  OnCreateParticleSystem(*copy, {posX, posY});
}

Routine TYEOnClickParticleSystem::DestroyCreatedPs(Ref<SceneObject> createdPs, float delay) {
  co_await Seconds(delay);
  Destroy(createdPs);
}

// ---- From one tap to the next

void TYCOnClickParticleSystemLoop::OnStarted() {
  if (!sound)
    TYCDebugLogDisplayer::OwnPrinter("MISSING SOUND ON SCRIPT: TYCOnClickParticleSystemLoop on ", object.name);
  Fill(ps);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCOnClickParticleSystemLoop::HandleRoomChanged);
  OnEnabled();
}

// It goes on as it was left.
void TYCOnClickParticleSystemLoop::OnEnabled() {
  if (!ps || !ps->isPlaying) return;
  ps->Play();
  if (auto* room = TYCameraManager::Instance()->CurrentRoom()) HandleRoomChanged(*room);
}

void TYCOnClickParticleSystemLoop::OnTapped(TYDraggableObject&) { Toggle(); }

void TYCOnClickParticleSystemLoop::OnPointerDown(Sender, Vector2) {
  if (Clickable()) Toggle();
}

void TYCOnClickParticleSystemLoop::Toggle() {
  if (!Needs(ps, "a TYEInstantiateParticleSystem")) return;
  ps->isPlaying = !ps->isPlaying;
  if (ps->isPlaying) {
    audioController.Play();
    ps->Play();
    OnPlayParticleSystem(*this);
  } else {
    audioController.Stop();
    ps->Stop();
    OnStopParticleSystem(*this);
  }
}

void TYCOnClickParticleSystemLoop::HandleRoomChanged(TYGeneralGameManager::RoomInformations& room) {
  if (room.RoomName != currentRoom.RoomName)
    audioController.Stop();
  else if (ps && ps->isPlaying && object.IsActive())
    audioController.KeepPlaying();
}

// ---- Over and in sockets

bool EffectAtSockets::IsListed(const TYSocket& socket) const { return std::ranges::count(mySockets, socket.socketTag); }

void EffectAtSockets::SwitchEffect(bool isOn) { PlayOrStop(myPs, isOn); }

void TYEHoverParticleSystem::OnOverSocketDrag(TYDraggableObject&, TYSocket& socket) { SwitchEffect(IsListed(socket)); }

void TYEHoverParticleSystem::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  if (IsListed(socket)) SwitchEffect(false);
}

void TYEHoverParticleSystem::OnPointerUp(Sender, Vector2) { SwitchEffect(false); }

void TYEOnReceiveParticleSystem::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (!IsListed(socket)) return;
  SetCarrier(socket.GetComponentAbove<TYDraggableObject>());
  SwitchEffect(true);
  DrawInFrontOf(socket);
}

void TYEOnReceiveParticleSystem::OnPointerDrag(Sender, Vector2) { DrawInFrontOf(Draggable()); }
void TYEOnReceiveParticleSystem::HandleCarrierDrag() { DrawInFrontOf(carrier); }

void TYEOnReceiveParticleSystem::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (!IsListed(socket)) return;
  SetCarrier(nullptr);
  SwitchEffect(false);
}

void TYEOnReceiveParticleSystem::SetCarrier(const Ref<TYDraggableObject>& value) {
  if (carrier) carrier->OnPointerDrag.Remove(*this, &TYEOnReceiveParticleSystem::HandleCarrierDrag);
  carrier = value;
  if (carrier) carrier->OnPointerDrag.Add(*this, &TYEOnReceiveParticleSystem::HandleCarrierDrag);
}

void TYEOnReceiveParticleSystem::DrawInFrontOf(const Ref<IRequireOrderAndLayerUpdate>& thing) {
  auto renderer = Effect() ? Effect()->GetComponent<ParticleRenderer>() : nullptr;
  if (!renderer || !thing) return;
  renderer->sortingOrder = thing->SortingOrder() + 1;
  renderer->SetSortingLayerID(thing->SortingLayerID());
}

// ---- Effects that take themselves away

void DestroyParticle::OnEnabled() {
  auto systems = GetComponentsBelow<ParticleSystem>();
  if (systems.empty()) return Destroy(&object);
  auto parent = transform.Parent();
  auto wearer = parent ? parent->GetComponentAbove<TYECharacterController>() : nullptr;
  if (wearer && !std::exchange(start, true)) wearer->OnStateChanged.Add(*this, &DestroyParticle::HandleStateChanged);
  aud.SetLoop(loop);
  aud.Play();
  float longest = 0;
  for (auto& system : systems) longest = std::max(longest, system->main.duration);
  CallLater("DestroyThis", longest);
}

void DestroyParticle::HandleStateChanged(CharState state) {
  if (state == CharState::Sleeping) DestoryMe();
}

void DestroyParticle::DestoryMe() {
  CancelCalls("DestroyThis");
  for (auto& system : GetComponentsBelow<ParticleSystem>()) {
    system->emission.enabled = false;
    system->Stop();
  }
  CallLater("DestroyThis", 0.5f);
}

void DestroyParticle::DestroyThis() { Destroy(&object); }

}
