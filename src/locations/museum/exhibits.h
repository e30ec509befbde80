#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"

// What the museum shows, and what a child does with it.
namespace Tillory::Custom {

// A cave's wall. A chalk that is held over it draws one thing after the other, and the older ones fade. A chalk has a
// TYEDataHolder that says "museum_chalk" and its number.
class TYCMuseumCaveDrawing : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<SceneObject>> pools;  // below each are the drawings of one chalk: five
  std::vector<Ref<AudioClip>> audioo;              // a sound for each chalk

 private:
  using Drawings = std::vector<Ref<SpriteRenderer>>;
  void OnStarted();
  void OnHoldOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position);
  void OnFrame();
  void Begin(const Drawings& drawings);
  Routine UnDraw(Ref<SpriteRenderer> stamp);

  std::vector<Drawings> pool;
  Ref<ParticleSystem> ps;
  Ref<SpriteRenderer> drawing;   // it appears
  Ref<TYDraggableObject> chalk;  // over the wall in this frame
  Vector2 chalkPos;
  size_t chalkIndex = 0, poolIndex = 0;
  OwnSound audioControl{*this};
};

// A wall on which each press draws one more stick man. The game is never saved with one.
class TYCMuseumDrawStickmans : public TYInteractive {
 public:
  std::vector<Ref<SpriteRenderer>> drawings;  // at least two
  Ref<AudioClip> clickSound;
  int32_t lastRandNum = 0;

  bool IsEnabledAll() const;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnBeforeSave();
};

// Shows one slide after the other until it is pressed again.
class TYCMuseumProjector : public TYInteractive {
 public:
  [[needed]] Ref<Transform> animationTransform;  // its children are the slides
  [[needed]] Ref<Transform> defaultTransform;    // shown between the shows
  float animSpeed = 2;                           // seconds for a slide
  bool loop = true;                              // or else the screen is empty after the last one
  bool isPlaying = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { Show(); }
  void Show();
  Routine StartAnimation();
};

// A button that starts a piece of music, unless that plays already. An effect below it shows that it plays.
class TYCMuseumPlaySwitchingMusic : public TYInteractive {
 public:
  Ref<AudioClip> clickSound, switchingSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine ShowNotes();

  OwnSound ac{*this, switchingSound};
};

// Rumbles all the time. A press makes it erupt, and then it needs a rest.
class TYCMuseumVolcano : public TYInteractive {
 public:
  Ref<AudioClip> volcanoExplosionSound, volcanoBgSound;
  [[needed]] Ref<Transform> volcanoExplosion;  // the effect is on it or below
  bool isOnCooldown = false;
  float cooldownTime = 4;
  float loopVolume = 1, explosionVolume = 1;

  void ResetBox();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave();
  Ref<ParticleSystem> Effect() const { return volcanoExplosion->GetComponentBelow<ParticleSystem>(); }

  OwnSound ac{*this, volcanoBgSound, {.loop = true}};
};

}
