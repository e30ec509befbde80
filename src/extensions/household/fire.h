#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Extensions {

// Flames that grow, shrink and go out: the effects on its object and below it. Whatever its health, it shows none until
// its owner lights it, also after a restart. Its box, by which extinguishers find it, is on while it burns.
class TYEFire : public TYBehaviour {
 public:
  float fireHealth = 1;               // 0 is out, 1 full; the size with which its particles begin
  float extinguishSpeed = 0.01f;      // what a pass takes, once for each effect
  Ref<ParticleSystem> smokeParticle;  // only stored
  bool resetFire = false;             // what is left of it grows back
  float fireresetDelay = 0;           // seconds after the last pass
  Ref<AudioClip> sound;

  Delegate OnFireStart;  // it has its full size
  Delegate OnFireEnd;    // may come once for each effect

  void FireUp();
  void StopFire(float speed);  // each effect takes so much of its health, five times a second
  void Extinguish();           // one pass

  Ref<TYEFire> Parent() const { return parent; }
  void SetFireParent(const Ref<TYEFire>& fire) { parent = fire; }

 private:
  void OnCreated();
  void OnEnabled();
  Routine YFireUp();
  Routine YStopFire(float speed);
  void Lower(float amount);
  void GoOut();
  void RestartFire();
  Routine YRestartFire();
  void SetBox(bool isOn);

  std::vector<Ref<ParticleSystem>> particles;
  bool isLit = false;
  RoutineHandle growing;
  Ref<TYEFire> parent;
  OwnSound aud{*this, sound, {.loop = true}};
};

// Lights a fire when something is put into the socket beside it, and again at the start if it was left burning.
class TYEFirePlaceSocket : public TYBehaviour {
 public:
  [[needed]] Ref<TYEFire> fire;

 private:
  void OnStarted();
  void HandleReceived(TYSocket& socket, TYDraggableObject&);
};

// A tap lights it, the next one blows it out.
class TYECandle : public TYBehaviour {
 public:
  [[needed]] Ref<SpriteRenderer> candleSprite;  // the flame
  [[needed]] Ref<TYClickableObject> candleClick;
  bool animated = false;  // it flickers
  Ref<AudioClip> onSound, offSound;
  float animSpeed = 0.5f, lightUpSpeed = 6;  // shares of its height a second
  bool isLit = false;

  // Shows what isLit says; with start it does nothing.
  void CandleLight(bool start, bool sound);

 private:
  void OnEnabled();
  void OnStarted();
  void HandleClick();
  void HandleDestroyed();
  Routine LitCandle();
};

}
