#pragma once
#include "core/interactive.h"
#include "core/start/manager.h"
#include "extensions/behaviours/pictures/picture_row.h"

// A nest: when four eggs have hatched, the mother bird celebrates, and flowers open around her.
namespace Tillory::Custom {

// Hatches at a tap. Its picture tells how far it is, also after a restart. Its first child is the chick's eyelid.
class TYCPreschoolEgg : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Sprite>> frames;  // from the whole egg to the chick
  float animationSpeed = 0.2f;                 // seconds for each
  Ref<AudioClip> sound;
  float activateIn = 1;  // seconds from the end of a celebration to the next egg

  bool IsHatched() const;
  void Despawn(float timer);  // after so many seconds there is a new egg

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Hatch();
  Routine ResetEgg(float timer);
  Routine Spawn();

  Ref<SpriteRenderer> spr;
  BlinkingEye eye{*this};
  RoutineHandle change;
  bool clickable = false;
};

// Her first child is her eyelid.
class TYCPreschoolMotherBird : public SceneSingleton<TYCPreschoolMotherBird> {
 public:
  [[needed]] Ref<Transform> decorations;       // the flowers lie below it
  [[needed]] Ref<Transform> eggs;              // and the eggs below this
  [[needed]] std::vector<Ref<Sprite>> frames;  // from her resting look to her happiest
  Ref<AudioClip> soundOnAllEggsHatch;
  float despawnTime = 8;  // seconds that a celebration lasts
  float animationSpeed = 0.15f;

  void EggHatched();

 private:
  Routine OnStarted();
  void Blossom();
  Routine PlayAnim();

  BlinkingEye eye{*this};
  int eggsHatched = 0;
};

// A bud that opens, and closes after a while.
class TYCPreschoolFlower : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<Sprite>> frames;  // from the bud to the open flower
  float animationSpeed = 0.15f;

  void TriggerBlossom(float timer);  // it stays open for so many seconds

 private:
  void OnStarted();
  Routine Blossom(float timer);
  Routine UnBlossom();
  Routine Turn(int to);

  RoutineHandle motion;
};

}
