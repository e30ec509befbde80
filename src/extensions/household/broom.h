#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"

namespace Tillory::Extensions {

class TYEInstantiateParticleSystem;

// Pushed over the ground it swings to and fro, puffs dust wherever it turns or stops, and sweeps shards away.
class TYEBroom : public TYInteractive {
 public:
  Ref<TYEInstantiateParticleSystem> psInstance;
  float offsetY = 0;           // of its bristles, above its pivot
  float myAngle = 10;          // degrees to each side
  float myDuration = 0.2f;     // seconds from upright to a side
  int32_t movesAfterStop = 1;  // swings
  Ref<AudioClip> sound;
  float soundCooldown = 0.5f;

  Vector2 BrushPoint() const { return WorldPosition() + Vector2{0, offsetY}; }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void CreateSmoke();
  void ResetCooldown() { soundOnCooldown = false; }
  Routine MyMove();

  OwnSound ac{*this, sound};
  RoutineHandle swinging;
  bool soundOnCooldown = false;
  bool canPlay = true;  // or else the swinging winds down
  bool leftdir = false, moved = false;
  Vector2 prevPos;
};

// Wiggles over a spot of dust, which is gone after a while.
class TYEDuster : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> holdSprite;  // its first child lies at the tip
  [[needed]] Ref<SpriteRenderer> restSprite;
  Ref<AudioClip> dustSound;
  Vector2 offset;  // of its foot

 protected:
  void OnPointerDown(Sender, Vector2) override { ShowHeld(true); }
  void OnOverHoverEnter(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverDrag(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverExit(TYDraggableObject&, TYHovering&) override { StopDusting(); }
  void OnOverSocketExit(TYDraggableObject&, TYSocket&) override { aud.Stop(); }
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void HandleRotate();
  void ShowHeld(bool isHeld);
  Routine YDust();
  void StopDusting();

  Ref<ParticleSystem> part;  // the spot's
  OwnSound aud{*this, dustSound, {.loop = true, .is3D = false}};
};

}

namespace Tillory::Custom::Hotel {

// A spot of dust on a hover region. Wiped away, it grows back.
class TYEDust : public TYBehaviour {
 public:
  float respawnTimer = 5;            // seconds that it is gone
  bool infinite = false;             // it never goes
  Ref<ParticleSystem> dustParticle;  // it takes that of a TYEInstantiateParticleSystem below it
  [[not_saved]] float speed = 5;

  void Dust();

 private:
  void OnStarted();
  Routine YDust();
  void Respawn();
  Routine YRespawn();

  Ref<Collider> box;
  Ref<SpriteRenderer> sprite;
};

}
