#include "extensions/stacking/draggable_shifter.h"

#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "extensions/characters/character_controller.h"
#include "extensions/stacking/shifter_data.h"
#include "save/sharing.h"
#include "save/travel/share_item.h"

namespace Tillory::Extensions {

void TYEDraggableShifter::OnCreated() {
  TYInteractive::OnCreated();
  if (!Needs(Fill(draggable), "its toy")) return;
  draggable->socketIgnoreInterogations.Add(*this, &TYEDraggableShifter::ShouldIgnoreSocket);
  draggable->OnDestroyEvent.Add(*this, &TYEDraggableShifter::HandleDestroy);
  // Its wearer may hide it before its own start.
  TYSharing::Instance().onBeforeSave.Add(*this, &TYEDraggableShifter::HandleBeforeSave);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYEDraggableShifter::OnAfterLoad);
  if (auto game = TYGameManager::Instance(); game && !game->enableSharing) OnAfterLoad();
}

// A toy that is switched off gives its pictures their usual pose.
void TYEDraggableShifter::OnEnabled() {
  auto data = TYEShifterDataHolder::Instance();
  if (inited && selectedSocket && data) data->UpdateDraggableShifter(*this);
}

// ---- Over a socket

int TYEDraggableShifter::GetShifter(const TYSocket& socket) const {
  auto data = TYEShifterDataHolder::Instance();
  if (!Needs(data, "managers/shifters")) return -1;
  for (int id : shifterIDs) {
    int index = data->GetIndexByID(id);
    if (index >= 0 && socket.HasTag(data->shifters[static_cast<size_t>(index)].socketTag)) {
      return data->GetIfValidShifterAndNode(index, 0) ? index : -1;
    }
  }
  return -1;
}

bool TYEDraggableShifter::ShouldIgnoreSocket(TYSocket& socket) {
  if (selectedSocket) return true;
  auto owner = socket.GetComponentAbove<TYECharacterController>();
  if (owner && BehaviorFor(owner->charState()) == CharacterBehavior::Discard) return true;
  int shifter = GetShifter(socket);
  return shifter >= 0 && TYEShifterDataHolder::Instance()->IsShifterFull(socket, shifter);
}

// When it is let go, this comes just before the socket is asked to take it.
void TYEDraggableShifter::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  RestoreSocket();
  draggableLastPosition = WorldPosition();
  int shifter = GetShifter(socket);
  if (shifter < 0 || !object.IsActive() || TYSharing::Instance().BeforeSave()) return;
  TYEShifterDataHolder& data = *TYEShifterDataHolder::Instance();
  if (data.shifters[static_cast<size_t>(shifter)].keepInSocket || data.IsShifterFull(socket, shifter)) return;
  if (socket.AcceptMultipleObjects() && !socket.DiscardLastItem) return;  // perhaps only for another such toy
  liftedSocket = socket;
  socketMaxItems = std::exchange(socket.maxAcceptedItems, -1);
  socketDiscarding = std::exchange(socket.DiscardLastItem, false);
  overSocket = StartRoutine(RestoreSocketSoon());
}

Routine TYEDraggableShifter::RestoreSocketSoon() {
  co_await NextFrame();
  overSocket = {};
  RestoreSocket();
}

void TYEDraggableShifter::RestoreSocket() {
  StopRoutine(std::exchange(overSocket, {}));
  if (auto socket = std::exchange(liftedSocket, nullptr)) {
    socket->maxAcceptedItems = socketMaxItems;
    socket->DiscardLastItem = socketDiscarding;
  }
}

void TYEDraggableShifter::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  Release();
  Vector2 official = WorldPosition(), letGo = std::exchange(draggableLastPosition, {}).value_or(official);
  int shifter = GetShifter(socket);
  if (shifter < 0) return;
  TYEShifterDataHolder& data = *TYEShifterDataHolder::Instance();
  if (data.IsShifterFull(socket, shifter)) return socket.Discard(draggable);
  SetWorldPosition(letGo);
  auto place = data.AddDraggableShifterToList(*this, socket, shifter);
  RestoreSocket();
  if (!place) return SetWorldPosition(official);
  selectedSocket = socket;
  inShifter = shifter;
  inModule = place->module;
  FollowCharacter();
}

// ---- On a person

void TYEDraggableShifter::FollowCharacter() {
  if (character) character->OnStateChanged.Remove(*this, &TYEDraggableShifter::Behaviour);
  if (!FillFromParent(character)) return;
  auto share = GetComponent<TYShareItem>();
  object.SetDoNotSave(share && share->enabledSharing ? 0 : object.DoNotSave() | Core::staysBehind);
  character->OnStateChanged.Add(*this, &TYEDraggableShifter::Behaviour);
  Behaviour(character->charState());
}

TYEDraggableShifter::CharacterBehavior TYEDraggableShifter::BehaviorFor(CharState state) const {
  if (state == CharState::Standing) return behaveStand;
  if (state == CharState::Sitting) return behaveSit;
  return state == CharState::Sleeping ? behaveSleep : CharacterBehavior::None;
}

void TYEDraggableShifter::Behaviour(CharState state) {
  if (!character || state == CharState::None) return;
  CharacterBehavior behavior = BehaviorFor(state);
  SetActive(behavior != CharacterBehavior::Hide);
  if (behavior == CharacterBehavior::None) TYEShifterDataHolder::Instance()->UpdateDraggableShifter(*this);
  if (behavior == CharacterBehavior::Discard) FallOff();
  OnBehaviour(*this);
}

void TYEDraggableShifter::FallOff() {
  SetActive(true);
  if (draggable->HaveASocketParent()) return selectedSocket->Discard(draggable);
  Release();
  TYUtilities::FreeTransform(*this);
  SetWorldRotation(0);
  draggable->ResetTransScaleAndRotationToDefault();
  draggable->BeginDrop();
}

// ---- Leaving, and saves

void TYEDraggableShifter::Release() {
  if (inShifter < 0) return;
  if (auto data = TYEShifterDataHolder::Instance()) data->RemoveDraggableShifterFromEntireList(*this);
  selectedSocket = nullptr;
  inShifter = inModule = -1;
  if (auto wearer = std::exchange(character, nullptr)) {
    wearer->OnStateChanged.Remove(*this, &TYEDraggableShifter::Behaviour);
  }
  object.SetDoNotSave(0);
}

// Beside its socket, nobody else would undo the pose of its place.
void TYEDraggableShifter::HandleDestroy() {
  if (inShifter < 0) return;
  Release();
  draggable->ResetTransScaleAndRotationToDefault();
}

void TYEDraggableShifter::HandleBeforeSave() {
  RestoreSocket();
  inited = false;
  if (character) SetActive(true);  // what is saved hidden would never hear of the load
  if (auto data = TYEShifterDataHolder::Instance()) data->RemoveDraggableShifterBeforeSave(*this);
}

void TYEDraggableShifter::OnAfterLoad() {
  auto data = TYEShifterDataHolder::Instance();
  if (std::exchange(inited, true) || !data) return;
  // It may come from an app that knows more shifters than this one.
  if (!selectedSocket || !data->GetIfValidShifterAndNode(inShifter, inModule)) return Release();
  data->AddDraggableShifterToListAfterLoad(*this, selectedSocket, inShifter, inModule);
  FollowCharacter();
}

}
