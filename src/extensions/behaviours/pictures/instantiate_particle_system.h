#pragma once
#include "core/touch/sorting.h"
#include "engine/effects/particle_system.h"

namespace Tillory::Extensions {

// A prop's own effect: steam over a pot, drops under a tap. It is made anew below the prop at every start, and no save
// holds it. The prefabs of effects/own suit it:
//   TYEInstantiateParticleSystem particleTemplate=effects/own/steam
class TYEInstantiateParticleSystem : public TYBehaviour {
 public:
  Ref<SceneObject> particleTemplate;
  float particleScale = 1;  // for a template with a ParticleScaler
  bool playOnCreated = false;
  bool zeroRotation = false;
  bool isPlaying = false;             // for those who play it, so that they know after a restart
  bool applyToChildren = false;       // the further systems are coloured too
  std::vector<Color> childrenColors;  // theirs, where it isn't that of the first
  Color color{0, 0, 0, 0};            // of the first system; this one leaves all as they are
  [[not_saved]] Ref<Tillory::ParticleSystem> particleSys;

  // None without a template, and before it is created.
  Ref<Tillory::ParticleSystem> ParticleSystem() const { return particleSys; }
  operator Ref<Tillory::ParticleSystem>() const { return particleSys; }
  // These do nothing without an effect, and leave isPlaying alone.
  void Play();
  void Stop();

 private:
  void OnCreated();
  void Instantiate();
  void Recolor();
};

// On the root of an effect: makes its particles larger and faster. Its systems say scalingMode=Shape, or they would
// grow with the object a second time.
class ParticleScaler : public Behaviour {
 public:
  float particleScale = 1;
  bool alsoScaleSceneobject = true;

  // Multiplies what the systems have now: 2 and then 3 make them six times as large.
  void Scale(float scale);

 private:
  void OnCreated() { prevScale = particleScale; }

  float prevScale = 1;
};

// Lets an effect be sorted as things that can be touched are.
class TYEUpdateParticleSorting : public IRequireOrderAndLayerUpdate {};

// Makes the effect on its object reach higher or begin wider.
class CustomizableParticleSystem : public Behaviour {
 public:
  bool modifyHeight = false;
  bool isRandom = false;  // particles live between two times, and not all alike
  float startLifeTimeConstant = 0;
  Vector2 startLifeTimeMinMax;
  bool modifyWidth = false;
  float radius = 0;

  // Where this object is now; the effect doesn't go along with it from then on.
  void PlayParticleEffect();

 private:
  void OnStarted();
  Ref<ParticleSystem> Effect() const;
};

}
