#pragma once
#include "core/interactive.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_clip.h"
#include "extensions/household/washable.h"

// How cars are cleaned by hand.
namespace Tillory::Extensions {

// A car's body, beside its car: rubbed long enough, it loses its mud. It may take four times its cleanTime.
class TYEPolygonCar : public TYEPolygon {
 public:
  bool MoveWashParticle(Vector2 point) override;
  void ShowCleanParticle() override;

 private:
  Routine YCheckParticle();

  RoutineHandle checkRoutine;
};

}

namespace Tillory::Custom {

// A window that foams under a sponge.
class TYCPolygonWindow : public Extensions::TYEPolygon {
 public:
  bool MoveWashParticle(Vector2 point) override;
  void ShowCleanParticle() override;
};

// Scratches on a car, for wax to polish away.
class TYCGarageScrech : public TYBehaviour {
 public:
  bool scrached = false;
  [[needed]] Ref<SpriteRenderer> scrach1, scrach2;

  void Fade();  // a little
};

// Fades the scratches that it is rubbed over.
class TYCGarageWax : public TYInteractive {
 public:
  Ref<AudioClip> glassSound;

 protected:
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { glassSoundCtrl.Stop(); }

 private:
  OwnSound glassSoundCtrl{*this, glassSound};
};

// Beside a socket: something can't be touched while the socket is full.
class TYCGarageWaxSocket : public TYResponse {
 public:
  [[needed]] Ref<BoxCollider> bc2d;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

// Runs while it is held over a car.
class TYCGarageBuffer : public TYInteractive {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> ps;
  [[needed]] Ref<SceneObject> sprite1, sprite2, sprite3;  // its pad as it turns; at rest the first one shows
  Ref<AudioClip> Sound;

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { Rest(); }

 private:
  void OnStarted() { Rest(); }
  void OnDisabled() { Rest(); }
  void Rest();
  Routine InUse();
  void ShowPad(const Ref<SceneObject>& shown);

  bool started = false;
  OwnSound SoundCtrl{*this, Sound, {.loop = true}};
};

// Sprays while it is held with its nozzle over a car, whose mud fades.
class TYCGarageWaterMachine : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> point;  // the nozzle
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> ps;

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { ps->Stop(); }
};

}
