#pragma once
#include "core/pool/references.h"
#include "core/touch/clickable.h"
#include "engine/animation/animator.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

class TYELiquidItem;

// A tap or a drinks machine: a button fills what stands in its socket with its colour. Without anything there the
// stream runs until the next press, and may make a puddle.
class TYEWaterFiller : public TYBehaviour {
 public:
  struct WaterButton {
    Ref<TYClickableObject> button;
    Color color;
  };

  [[needed]] std::vector<WaterButton> buttons;
  Ref<Animator> anim;  // with the states "on" and "off"
  Ref<ParticleSystem> particle;
  [[needed]] Ref<TYSocket> socket;
  Ref<AudioClip> onSound, offSound;
  Ref<AudioClip> loopSound, emptyLoopSound;               // into something, and into nothing
  Ref<TYEInstantiateParticleSystem> particleInstantiate;  // in place of particle
  bool disablePuddle = true;
  RSceneObject puddleR;
  float puddleSpeed = 0.1f;          // of its scale, each frame; it dries half as fast
  float puddleIncreaseDelay = 0.1f;  // it begins to dry after ten times as long
  float puddleMaxScale = 0.5f;
  bool isPlaying = false;  // flips with every press, whatever that does

  Delegate OnStartFill, OnStopFill;
  Delegate OnStartParticle, OnStopParticle;

 protected:
  virtual void OnStarted();  // whoever overrides it calls this one
  virtual void HandleClickOnEmpty();
  virtual void HandleStep() {}  // a sip has gone from here into what stands there
  // It is full: the next press begins anew.
  virtual void EndPress() { PressFirstButton(false); }

 private:
  void OnDestroyed();

  void HandleClick(Sender sender, Vector2 position);
  void HandleRecieve(Sender sender, TYDraggableObject& toy);
  void HandleRemove();
  void PressFirstButton(bool forReal);

  Routine YFill(Ref<TYELiquidItem> container, Color color);
  void StopFill();
  void PlayParticle();
  void StopParticle();
  void Show(bool isOn);
  void PlaySound(bool isOn);
  std::string FillTag() const { return Text("waterfillerfill", InstanceId()); }

  Routine IncreasePuddle();
  Routine DecreasePuddle();
  bool IsStreaming() const { return particle && particle->IsPlaying(); }

  int pouring = -1;  // the button that fills
  Ref<TYELiquidItem> item;
  Ref<Transform> puddle;
  OwnSound onSoundController{*this, onSound};
  OwnSound loopSoundController{*this, loopSound, {.loop = true}};
  OwnSound emptyLoopSoundController{*this, emptyLoopSound, {.loop = true}};
  RoutineHandle decreasePuddleCorutine, increasePuddleCorutine;
};

// Beside a filler: its stream has the colour of the button that was pressed.
class TYEFillerStreamColor : public Behaviour {
 private:
  void OnStarted();
  void HandleClick(Sender sender, Vector2 position);

  Ref<TYEWaterFiller> filler;
};

}
