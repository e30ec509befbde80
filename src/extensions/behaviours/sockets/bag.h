#pragma once
#include "core/behaviour.h"

namespace Tillory {
class WorldText;
}

namespace Tillory::Extensions {

// A toy that others are packed into: each is shrunk, and turned if it is long, until it fits. One too many falls out
// again. Its socket lies somewhere below it, at the origin of its parent, and has no limit of its own.
//
// A toy with a TYEDataHolder whose `bools` is set says itself how it lies in a bag: `floats` 45.05 is at 45 degrees and
// half its size, and `boolsArray` tells whether the box for fingers follows in width and in height.
class TYEBag : public TYBehaviour {
 public:
  float socketOffset = 0;  // how high the middle of a toy lies; flat toys that are lower than this stand on end
  Ref<AudioClip> fullSound, recieveSound;
  int32_t itemNum = 0;
  float width = 0, height = 0;  // inside; 0 is that of the socket's box
  float speed = 7.7f;           // moves a second

  Ref<TYSocket> socket();
  void Setup();  // fits all that it holds anew
  bool SetDestroyable();
  bool Socket_DraggableIgnoreInterogations(TYDraggableObject& toy, Vector2 position);
  // Bodies that the toy carries, not its own.
  static void SetComponents(TYDraggableObject& toy, bool enabled);

  // The count, which only the checked build shows.
  Ref<WorldText> GetTextNum();
  void SetNum();
  void SetNum(int num);

 private:
  void OnCreated();
  Routine OnStarted();
  void OnDisabled() { EndFull(); }
  void HandleLoad();
  void HandleRecieve(Sender sender, TYDraggableObject& toy);
  void HandleRemove(Sender sender, TYDraggableObject& toy);
  void HandleDestroy();

  Routine YFull(Ref<TYDraggableObject> toy);
  void EndFull();
  void StartFitting(TYDraggableObject& toy);
  void StopFitting(const TYDraggableObject& toy);
  Routine YRecieve(Ref<TYDraggableObject> toy);

  struct Fitting {
    Ref<TYDraggableObject> toy;
    RoutineHandle routine;
  };
  std::vector<Fitting> fittings;  // that are under way
  Ref<TYSocket> _socket;
  Ref<TYDraggableObject> draggable;
  OwnSound aud{*this, fullSound}, aud2{*this, recieveSound};
  Ref<WorldText> rtext;
};

}
