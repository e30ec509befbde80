#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Extensions {
class TYECup;
}

namespace Tillory::Custom {

// A tap over a basin. It fills the cup that is held under it or stands there.
class TYCBakeryFaucet : public TYInteractive {
 public:
  [[needed]] Ref<Transform> faucet;  // its handle
  bool isOn = false;
  [[needed]] Ref<SpriteRenderer> water;                  // in the basin
  float maxY = 0, minY = 0;                              // its height there, while it runs and when it has drained
  [[needed]] Ref<AudioClip> waterSound, pourSound;       // into the basin, and into a cup
  Ref<Extensions::TYEInstantiateParticleSystem> psInst;  // the stream: a cup's water has its colour
  [[needed]] Ref<TYSocket> glassSocket;                  // under the spout
  float rotation = 0;                                    // degrees of the open handle
  Vector2 glassPosition;  // of a cup that is held there, in the world; or else where its socket is

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave() { StandWater(); }
  Routine PlayAnimation();
  Routine WaterFader(float endY, float endAlpha, float delay);
  void StandWater();
  void Run(bool runs);
  void GlassSocket_OnDraggableHoldOverMe(Sender, TYDraggableObject& toy, Vector2);
  void GlassSocket_OnDraggableExitOverMe(Sender, TYDraggableObject& toy, Vector2);
  void Pour(const Ref<Extensions::TYECup>& cup);
  void StopPouring();
  void HandleOnIsFull() { pouring.Stop(); }
  void PourIntoWhatStandsThere();

  RoutineHandle turning, fading;
  Ref<Extensions::TYECup> filled;
  OwnSound ac{*this, waterSound, {.loop = true}}, pouring{*this, pourSound, {.loop = true}};
};

// Beside a socket: it notices cups alone.
class TYCBakeryFaucetSocket : public Extensions::TYESocketVeto {
 private:
  void OnCreated();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

}
