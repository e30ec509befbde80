#pragma once
#include "core/pool/click_spawner.h"
#include "core/touch/clickable.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// A piñata on its rope: blows with a stick and taps crack it, until it bursts and candies fly out. It comes back.
class TYCBakeryPinatav2 : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> pinataSockets;             // notices what is dragged across it
  [[needed]] Ref<TYClickableObject> pinataClickable;  // its body, which swings
  Ref<SceneObject> candySceneObject;                  // only stored
  std::vector<Ref<SceneObject>> candies;              // only stored
  Ref<Extensions::TYEInstantiateParticleSystem> explosionInst, hitInst, tapInst;
  Ref<AudioClip> destroyPinataSound, hitSound;
  int32_t destroyCount = 3;         // blows left; it is three each time that it is new
  float respawnTime = 15;           // seconds
  bool isPlayingAnimation = false;  // the stick recoils, and strikes no other blow
  [[needed]] Ref<TYClickSpawner> candySpawner;

  Event<> OnPinataDestroyed;

 private:
  void OnStarted();
  void OnDisabled() { EndRecoil(); }
  void OnBeforeSave() { EndRecoil(); }
  void PinataSockets_OnDraggableDragOverMe(Sender, TYDraggableObject& stick, Vector2 position);
  void PinataClickable_OnPointerDown(Sender, Vector2 position);
  void Shake(Vector2 from);
  Routine Recoil(float degrees);
  void EndRecoil();
  void ResetAnimation() { isPlayingAnimation = false; }

  void ResetPinata();
  void CandySpawner_OnDraggableSpawned(Sender, TYDraggableObject& candy);
  void RespawnPinata();
  void Show(bool isThere);

  Ref<TYDraggableObject> recoiling;
};

}

namespace Tillory::Custom::Bakery {

// A small piñata that drops a candy with each tap, and all the others at once when its machine says so.
class TYCBakeryPinata : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> pinata, pinataHolderTop;  // gone for a while after that
  [[needed]] Ref<SceneObject> candyInstance;            // a prefab
  Ref<TYClickableObject> clickable;
  int32_t spawnCounter = 5;  // the burst drops one less

  void spawnCandies();

 private:
  void OnStarted();
  void GenerateNewItem();
  void SetPinataBack() { Show(true); }
  void Show(bool isThere);
};

}
