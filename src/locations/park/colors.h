#pragma once
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/food/water_filler.h"
#include "locations/park/effects.h"

// Things that change their colour.
namespace Tillory {
class TrailRenderer;
}
namespace Tillory::Core {
class TYSpawnerBase;
}

namespace Tillory::Custom {

class TYCFrosk1Trigger;
class TYCMallSoundManager;

// The base of those that take their time for it. A delay comes first; who stops its routines stops the change.
class TYCFrosk1Color : public TYBehaviour {
 public:
  using Renderer = Ref<SpriteRenderer>;
  RoutineHandle ColorTo(const Renderer& renderer, Color startColor, Color endColor, float duration, float delay);
  RoutineHandle FadeIn(const Renderer& renderer, float duration, float delay);
  RoutineHandle FadeOut(const Renderer& renderer, float duration, float delay);

 protected:
  TYCFrosk1Color() = default;

 private:
  Routine Change(Renderer renderer, Color startColor, Color endColor, float duration, float delay);
  RoutineHandle FadeTo(const Renderer& renderer, float alpha, float duration, float delay);
};

// Comes and goes with each switch of a trigger's object: a ghost in a mirror. It stands beside what is saved.
class TYCFrosk1FadeInFadeOut : public TYCFrosk1Color {
 public:
  enum class State : int32_t { FadeIn = -1, FadeOut = 1 };

  [[not_saved]] Ref<SpriteRenderer> target;
  [[not_saved]] float duration = 0, delay = 0;  // seconds
  [[not_saved]] State lastState = State::FadeOut;
  [[not_saved]] bool fadeInFadeOutOnEnable = false;
  [[not_saved]] bool setActiveFalseOnFinish = false;  // its own object, after each fade
  [[not_saved]] Ref<TYCFrosk1Trigger> trigger;

  void FadeIn() { Begin(State::FadeIn); }
  void FadeOut() { Begin(State::FadeOut); }
  void FadeInFadeOut() { Begin(lastState == State::FadeOut ? State::FadeIn : State::FadeOut); }

 private:
  void OnStarted();
  void OnEnabled();
  void OnDisabled() { StopAllRoutines(); }
  void Begin(State state);
  Routine Fade(State state);
};

// What a rainbow shows, and when: both fades are timed from the moment in which it is switched on.
struct Rainbow {
  Ref<SpriteRenderer> spriteRenderer;
  float fadeInDelay = 0, fadeInDuration = 0;
  std::vector<Ref<TrailRenderer>> onFinishResetTrails;
  float fadeOutDelay = 0, fadeOutDuration = 0;
  float afterFadeOutDuration = 0;  // then it switches its object off
};

// Switched on, it comes, stays for a while and goes. Meanwhile a finger draws effects along it. It stands beside what
// is saved.
class TYCFrosk1RainbowColor : public TYCFrosk1Color {
 public:
  [[not_saved]] Rainbow rainbow;
  [[not_saved]] std::vector<EffectTriggerer> effectTriggerers;

  void StartFadeOutRainbow();  // once more
  void ClearTrails();

 private:
  void OnEnabled();
  void OnDisabled();
  Routine FadeInRainbow();
  Routine FadeOutRainbow();
};

// Beside a filler: what it fills takes its colour, too, where that has a part of this name.
class TYCFroskWaterFillerColor : public TYCFrosk1Color {
 public:
  float fillDuration = 1;
  Color color;
  std::string targetName = "color";

 private:
  void OnStarted();
  void Tint();
  void StopTinting() { StopAllRoutines(); }  // it stays as it is by then

  Ref<TYEWaterFiller> waterFiller;
};

// Beside a filler: a picture that is there, or a lever that is turned, while its stream runs.
class TYCFrosk1WaterFillerButton : public TYBehaviour {
 public:
  enum class Behaviour : int32_t { SetEnable, Rotate };

  Ref<SpriteRenderer> spriteRenderer;
  Behaviour behaviour = Behaviour::SetEnable;
  Vector2 rotations;         // degrees: while it runs, and while it doesn't
  float rotationSpeed = 10;  // degrees a second

 private:
  void OnStarted();
  void ShowOn() { SetSpriteRenderer(true); }
  void ShowOff() { SetSpriteRenderer(false); }
  void SetSpriteRenderer(bool isOn);
};

// A lamp that shines in another colour for a moment when a button is pressed, or somebody takes a seat.
class TYCFrosk1OnTriggerColor : public TYBehaviour {
 public:
  std::vector<RSceneObject> RTargets;  // with a socket, or else a button
  Ref<SpriteRenderer> target;
  Color originalColor, onReceiveColor;
  float colorChangeDelay = 0, onReceiveColorDuration = 1;  // seconds
  Ref<TYCMallSoundManager> colorChangeSoundManager;

 private:
  void OnStarted();
  void OnAfterLoad();
  void OnDisabled() { EndChange(); }
  void OnBeforeSave() { EndChange(); }
  void BeginChange();
  Routine Change();
  void EndChange();

  RoutineHandle changeRoutine;
};

// Beside a spawner: the parts of this name of all that it hands out have its colour.
class TYCFrosk1SpawnerColor : public TYBehaviour {
 public:
  std::string findName = "color";
  Color newColor;

 private:
  void OnStarted();
  void Tint(Sender sender, TYDraggableObject& toy);
};

}
