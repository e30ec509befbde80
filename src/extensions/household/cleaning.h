#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"

namespace Tillory {
class ParticleSystem;
}

namespace Tillory::Extensions {

class TYEInstantiateParticleSystem;

// Drips and swishes while it is pushed over the ground. Its sound is "mopsound" of the sound manager.
class TYEMop : public TYInteractive {
 public:
  Color waterColor{0, 0, 0, 0};
  [[needed]] Ref<TYEInstantiateParticleSystem> particle;  // lies at its head

  void PlaySound() { aud.KeepPlaying(); }
  void StopSound() { aud.Stop(); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void SetLifted(bool isLifted);

  OwnSound aud{*this};
};

// Sucks up shards. It runs while it is held or, if it has a button, from one tap on that to the next.
class TYEVacum : public TYInteractive {
 public:
  bool isRunning = false;
  Vector2 vacumPoint;  // its nozzle, from its pivot
  Ref<TYClickableObject> button;
  Ref<AudioClip> vacuumLoopSound;

  Vector2 VacumPoint() const { return WorldPosition() + vacumPoint; }
  void BeforeReset() { Run(false); }
  void HandleClick() { Run(!isRunning); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Run(bool runs);

  OwnSound vacuumAC{*this, vacuumLoopSound, {.loop = true}};
};

// A spray bottle that turns to a window and squirts at it again and again. A window is a hover region with "window" in
// its name or "windowarea" in its tag; its left half has "windowleft" in its name.
class TYEWindowCleaner : public TYInteractive {
 public:
  Ref<Transform> handle;  // the trigger
  Ref<AudioClip> spraySound;
  bool leftSide = false;  // it is mirrored at the left half, and not at the rest

  void Spray(bool flip);
  void NoSpray();

 protected:
  void OnPointerDown(Sender, Vector2) override { NoSpray(); }
  void OnOverHoverEnter(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverExit(TYDraggableObject&, TYHovering&) override { NoSpray(); }
  void OnPointerUp(Sender, Vector2) override { NoSpray(); }

 private:
  Routine YSpray();
};

// Held over the toilet's socket, which lies at local x 0, it only goes up and down in it.
class TYEToiletBrush2 : public TYInteractive {
 public:
  TYTagsDefinitions::SensitiveType socketTag;

 protected:
  void OnPointerDown(Sender, Vector2 position) override { mouseY = prevMouseY = position.y; }
  void OnPointerHold(Sender, Vector2 position) override { mouseY = position.y; }
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();

  float mouseY = 0, prevMouseY = 0;
};

}
