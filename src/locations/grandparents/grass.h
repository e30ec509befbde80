#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// Grass that can be cut down, and stands there again after a while.
class TYCGrandparentsGrassSprite : public TYBehaviour {
 public:
  [[needed]] Ref<SpriteRenderer> trimmed;  // shows until it begins to grow
  [[needed]] Ref<Transform> growThis;
  float delayToGrow = 0;
  bool canBeCut = true;

  Delegate CanBeCut;  // it has grown

  bool CutGrass();  // returns whether it can be cut now, so always false
  void StartGrowing();

 private:
  void OnStarted();
  Routine YGrowing();
};

namespace Grandparents {

// What is told to cut that grass, by the machine of a button, say.
class TYCGrandparentsGrassSocket : public TYBehaviour {
 public:
  RComponent grassSprite [[needed]];  // any component of the grass
  bool canBeCut = true;

  void CutGrass();

 private:
  void OnStarted();
  void HandleCanBeCut();

  Ref<TYCGrandparentsGrassSprite> grass;
};

}

}
