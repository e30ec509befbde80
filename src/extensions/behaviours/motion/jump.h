#pragma once
#include "core/pool/references.h"
#include "core/toys/placement.h"
#include "engine/drawing/sprite.h"

namespace Tillory::Custom {

// A trampoline: whatever lands on it bounces until it is taken off. Who is one too many is thrown off sideways.
class TYCHomeJump : public TYBehaviour {
 public:
  Ref<TYPlacementCollider> placement;  // only a surface that is springy itself sounds
  int32_t limit = 0;
  float power = 500;
  float gravity = 2, linearDrag = 2;  // of what bounces
  float duration = 1;                 // the sound is cut off after nine tenths of it
  Vector2 distance;                   // only stored
  Ref<AudioClip> sound;
  RComponent spriteRenderer;  // nothing bounces without it
  Ref<Sprite> defaultSprite, newSprite;
  float spriteChangeDuration = 0.1f;
  std::vector<Ref<TYDraggableObject>> items;  // that count as being on it

  Event<> OnAddObject;

 private:
  Routine OnStarted();
  void Bounce(Sender, const Contact& contact);
  Routine KeepFlight(Ref<TYDraggableObject> item);
  void SetFlight(TYDraggableObject& item) const;
  void Track(TYDraggableObject& item);
  void Release(TYDraggableObject& item);
  void HandlePress(Sender item, Vector2);
  void HandleBecameVisible(Sender person);
  void Show(const Ref<Sprite>& sprite);
  void ChangeMySpriteToDefault() { Show(defaultSprite); }
  void CutSound() { boing.Stop(); }

  float placementLength = 0;
  OwnSound boing{*this, sound};
};

}
