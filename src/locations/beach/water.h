#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "locations/beach/open_water.h"

namespace Tillory::Extensions {
class TYEDataHolder;
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// The surface of the sea, an edge from left to right. What falls onto it dips under and bobs up again: it floats, with
// a ring around it, until somebody takes it. A fish swims away, and may leave a heart. Somebody on a surfboard can be
// steered along it.
//
// A surfboard is a toy with a TYEDataHolder: "surfboard" among its strings, and the pictures of its wave when it stands
// still and when it moves. Its effect plays as somebody sets off.
class TYCWater : public OpenWater {
 public:
  Ref<AudioClip> splashSound;  // only stored: the surface itself sounds
  Ref<AudioClip> surfboardMovingSound;
  float volume = 1;  // only stored
  Ref<SceneObject> wave;
  RSceneObject waterEffectsContainer;
  Ref<Extensions::TYEObjectAnimation> water_splash;
  float leftLimit = 0, rightLimit = 0;  // surfers keep so far from the ends
  Ref<SceneObject> heartPrefab;

 private:
  void Catch(TYDraggableObject& toy) override;
  Ref<SceneObject> Wave() const override { return wave; }
  Ref<Transform> Rings() const override;
  void AddWaterEffect(TYDraggableObject& toy, float height) override;
  void EndMotion(TYDraggableObject& toy, float height) override;
  void Splash(const TYDraggableObject& toy);
  Routine Dip(Ref<TYDraggableObject> toy, float height);
  void SwimAway(TYDraggableObject& fish);
  float FloatingHeight(TYDraggableObject& toy) const;

  void HandleDown(TYDraggableObject& board, Vector2 position);
  void HandleHold(TYDraggableObject& board, Vector2 position);
  void HandleUp(TYDraggableObject& board, Vector2 position);
  void ForgetBoard(TYDraggableObject& board);
  void SetSurfboardWaves(const Extensions::TYEDataHolder& board, bool isStanding, bool isMoving, bool isReverse);

  OwnSound surfboardAC{*this, surfboardMovingSound, {.loop = true}};
};

// What is let go below a surface, or hardly above it, falls through; all else lands on it.
class TYCWaterHelper : public TYBehaviour {
 public:
  std::vector<Ref<TYDraggableObject>> draggedObjects;  // in hands now

 private:
  void OnStarted();
  void OnFrame();
  void CheckStuff(TYDraggableObject& toy, Vector2 position);

  std::vector<Ref<TYCWater>> waterColliders;
};

}

namespace Tillory::Custom::Beach {

// The floor below the water: what sinks to it rises again.
class TYCBeachBottomCollider : public TYBehaviour {
 private:
  Routine OnStarted();
  void HandleCollision(Sender, const Contact& contact);
  Routine Move(Ref<TYDraggableObject> toy);

  std::vector<Ref<OpenWater>> waterColliders;
};

}
