#pragma once
#include "core/interactive.h"
#include "extensions/characters/character_kinds.h"

namespace Tillory::Extensions {

class TYECharacterController;

// A toy that takes one of several places in certain sockets, as TYEShifterDataHolder lays them out. On a person it
// stays, hides or falls off as they stand, sit and sleep.
class TYEDraggableShifter : public TYInteractive {
 public:
  enum class CharacterBehavior : int32_t { None, Hide, Discard };

  std::vector<int32_t> shifterIDs;  // the first that fits a socket counts
  CharacterBehavior behaveSit = CharacterBehavior::None;
  CharacterBehavior behaveStand = CharacterBehavior::None;
  CharacterBehavior behaveSleep = CharacterBehavior::Hide;
  Ref<TYDraggableObject> draggable;
  std::vector<Ref<TYSocket>> disabledSockets;  // only stored
  // Where it sits, if anywhere.
  Ref<TYSocket> selectedSocket;
  int32_t inShifter = -1, inModule = -1;

  Delegate OnAdded, OnRemoved, OnBehaviour;

  void Behaviour(CharState state);
  void FallOff();  // also while it is hidden
  void OnAddedToShifter() { OnAdded(*this); }
  void OnRemovedFromShifter() { OnRemoved(*this); }

 protected:
  void OnCreated() override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerDown(Sender, Vector2) override { Release(); }
  void OnRemovedFromSocket(TYDraggableObject&, TYSocket&) override { Release(); }

 private:
  void OnEnabled();
  void OnDisabled() { RestoreSocket(); }
  void OnDestroyed() { Release(); }
  int GetShifter(const TYSocket& socket) const;
  CharacterBehavior BehaviorFor(CharState state) const;
  bool ShouldIgnoreSocket(TYSocket& socket);
  Routine RestoreSocketSoon();
  void RestoreSocket();
  void FollowCharacter();
  void Release();
  void HandleDestroy();
  void HandleBeforeSave();
  void OnAfterLoad();

  Ref<TYECharacterController> character;
  std::optional<Vector2> draggableLastPosition;  // where it was let go
  // A socket that is made to take it though it is full, and how that was before.
  Ref<TYSocket> liftedSocket;
  int32_t socketMaxItems = 0;
  bool socketDiscarding = false;
  RoutineHandle overSocket;
  bool inited = false;  // since the last load
};

}
