#pragma once
#include "core/interactive.h"
#include "core/pick.h"
#include "core/touch/clickable.h"
#include "engine/effects/particle_system.h"

// What the park's particles do beyond flying.
namespace Tillory::Custom {

// Emits single particles, so many a round, each with a colour of its own.
class TYCFrosk1ParticlesEmmitter : public TYBehaviour {
 public:
  struct Wave {
    int32_t count = 30;  // in each duration
    float delay = 0, duration = 2;
    bool hasRandomColor = true;
    std::vector<Color> colors;  // any one of them, or any colour at all
  };
  struct SubEmiters {
    std::vector<Ref<ParticleSystem>> items;  // any one of them, for each particle
    int32_t type = 2;                        // 2: as it is gone
    int32_t properties = 1;
  };

  [[not_saved]] Ref<ParticleSystem> ps;
  std::vector<Wave> waves;  // side by side
  SubEmiters subEmitters;

  void StopEmitAllWave() { StopAllRoutines(); }

 private:
  void OnStarted();
  void OnEnabled();
  Routine Emit(Wave wave);
  void ChooseSubEmitter();
};

// Makes a held button draw an effect after the finger. Its owner sets the listener, and removes it.
struct EffectTriggerer {
  std::string name;
  Ref<TYClickableObject> clickable;
  Ref<ParticleSystem> particleSystemPrefab;
  Ref<Transform> particleSystemParent;
  Ref<Transform> colorEnd;  // it begins left of this

  void SetListener();
  void RemoveListener();
};

// Beside such a button: the effect under the finger.
class [[not_saved]] Effect : public TYInteractive {
 public:
  EffectTriggerer triggerer;

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnDestroyed() { Release(); }
  void Release();

  Ref<Transform> particleSystem;
};

// A touch pops the particles below it. They fly in the world.
class TYCFrosk1OnClickParticle : public TYBehaviour {
 public:
  bool isEnabled = false;

  void EnableListener(float delay);
  void DisableListener(float delay);
  void ModifyListener(float delay);  // the opposite

 private:
  void OnStarted() { ps = GetComponentBelow<ParticleSystem>(); }
  Routine Switch(float delay);
  void HandlePointerDown(Vector2 place);
  void Pop(const Particle& particle);

  Ref<ParticleSystem> ps;
};

class TYCFrosk1ParticleTapEnabler : public TYBehaviour {
 public:
  [[not_saved]] Ref<TYCFrosk1OnClickParticle> particleTap;

 private:
  void OnStarted();
};

// Shows an effect where a toy touches the ground, until it is lifted.
class TYCFrosk1GroundParticleSystem : public TYBehaviour {
 public:
  Ref<SceneObject> ps;  // what is copied; it is switched off itself
  float delay = 0;

 private:
  struct Item {
    Ref<TYDraggableObject> toy;
    Ref<SceneObject> effect;
  };
  void OnContactBegan(const Contact& contact);
  void OnContactEnded(const Contact& contact);
  Routine Play(Ref<SceneObject> effect);

  std::vector<Item> items;
};

// Destroys an effect when its last particle has gone.
class TYCFrosk1DestroyDeadPS : public TYBehaviour {
 public:
  std::string hint = "Destroy particle system what has this script if the particle system has no particles.";
  bool checkFromStart = true;
  bool destroyOnStart = false;  // after the delay, whatever is left of it
  float destroyDelay = 0;

  void StartCheck() { StartRoutine(Check()); }

 private:
  void OnStarted();
  Routine Check();
};

class TYCFrosk1DestroyParticle : public TYBehaviour {
 public:
  std::vector<Ref<AudioClip>> sounds;

  void DestroyMe(float delay);  // with one of the sounds
};

}
