#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Custom {

// A stall whose places are filled again soon after each start and each pause, if its plate is there.
class TYCCinemaResetSpawners : public TYBehaviour {
 public:
  RComponent plate;  // the plate's TYIdentifier

 private:
  void OnStarted();
  void HandleAfterLoad();
  void DoAfterLoad();
};

}

namespace Tillory::Custom::Cinema {

// Beside a spawner of banknotes: each lies aslant.
class TYCCinemaBillSpawnerFixer : public TYBehaviour {
 private:
  void OnStarted();
  void SpawnerSpawn(Sender spawner, TYDraggableObject& bill);
};

// Beside a socket: only there can things be piled up. A pile that is taken away falls apart, and none is taken in.
class TYCCinemaDisableStack : public TYBehaviour {
 private:
  void OnStarted();
  void Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& item);
  void Socket_OnRemovedObject(TYSocket& socket, TYDraggableObject& item);
  void HandleHeldOver(Sender, TYDraggableObject& item, Vector2);
  void LetStack(TYDraggableObject& item);
  void HandleDropped(Sender item, const Contact& contact);
  void HandlePlaced(Sender item, Collider& ground);
};

}
