#pragma once
#include "core/pool/constant_spawner.h"
#include "core/touch/clickable.h"

// What happens whenever a constant spawner brings something out.
namespace Tillory::Custom {

// Turns its own object: the flag of a letter box rises. Angles are the world's, in degrees.
class TYCHomeOnSpawnRotation : public TYBehaviour {
 public:
  float defaultRotation = 0;
  float newRotation = 0;
  Ref<TYConstantSpawner> mySpawner;
  Ref<TYClickableObject> resetterCliclable;  // a tap on it turns it back
  Ref<TYSocket> resetterSocket;              // what comes there turns it, and whatever leaves turns it back

 private:
  void OnStarted();
  void Turn() { SetWorldRotation(newRotation); }
  void TurnBack() { SetWorldRotation(defaultRotation); }
};

// Beside the spawner: its things grow to another size. Taken out of a socket they have their own again.
class TYCHomeOnSpawnScale : public TYBehaviour {
 public:
  [[needed]] float scale = 0;

 private:
  void OnStarted();
  void Resize(Sender, TYDraggableObject& toy);
};

// Beside the spawner: of its things the lower one is in front.
class TYCHomeOnSpawnSorting : public TYBehaviour {
 private:
  void OnStarted();
  void Sort(Sender, TYDraggableObject& toy);
};

// Nothing can be piled on a fresh plate until somebody has pressed it.
class TYCHomeSpawnedStackable : public TYBehaviour {
 public:
  std::vector<Ref<TYConstantSpawner>> spawners;
  std::vector<Ref<TYDraggableObject>> draggables;  // not pressed yet

 private:
  void OnStarted();
  void Close(Sender, TYDraggableObject& toy);
  void Open(Sender toy, Vector2);
};

// Takes a toy off the list of those that wait for their first press; from then on others may be piled on it.
void OpenForStacking(std::vector<Ref<TYDraggableObject>>& waiting, TYDraggableObject& toy);

}
