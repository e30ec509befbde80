#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// A tool that changes step by step while it is held over somebody or something: a brush fills with fur.
class TYESceneObjectDetector : public TYInteractive {
 public:
  std::vector<Ref<Sprite>> states;  // its looks, the clean one first
  float changeSpritesInterval = 1;  // seconds
  bool detectCharacters = true, detectPets = true;
  std::string detectObjectPartialName;  // also whatever has this in its name
  Vector2 offset;                       // from its pivot to where it feels
  Ref<AudioClip> sound;                 // with each new look
  LayerMask layerName;                  // where it feels
  int32_t state = 0;                    // counts on beyond the last look

  bool ObjectDetected(const Collider& hitCollider) const;
  void Reset();  // the step that it was at doesn't come
  // A TYEDataHolder with `bools` beside it leaves its foot where it is.
  void UpdateColliders();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Ref<Collider> FindTarget() const;
  void ChangeSprite();
  void Draggable_OnDestroyEvent();
  bool ShowState();  // false when it has no such look

  Ref<SpriteRenderer> _mainSpriteRenderer;
  OwnSound _audio{*this, sound};
};

}
