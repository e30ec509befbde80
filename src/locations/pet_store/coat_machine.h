#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Extensions {
class TYEPetController;
}

namespace Tillory::Custom::Petstore {

// Gives a dog or a cat another coat. Two buttons leaf through the patterns, a screen shows the pet in each of them, and
// the third button puts on the one that it shows.
class TYCPetstorePatternChanger : public TYBehaviour {
 public:
  struct sitandstandPatterns {
    Ref<Sprite> sitPattern, standPattern;
  };
  struct PatternAndBodyPos {
    Vector2 patternPos, bodyPos;
  };

  std::vector<sitandstandPatterns> catPatterns, dogPatterns;  // the last one has no pictures: the plain coat
  PatternAndBodyPos dog, cat;                                 // where these two layers of the screen are
  [[needed]] Ref<SpriteRenderer> catBodyPattern;
  [[needed]] Ref<SpriteRenderer> pattern;
  [[needed]] Ref<SpriteRenderer> body;
  [[needed]] Ref<TYClickableObject> leftArrow;
  [[needed]] Ref<TYClickableObject> rightArrow;
  [[needed]] Ref<TYClickableObject> downArrow;
  int32_t current = 0;  // the pattern on the screen
  bool isSmthInSocket = false;
  [[needed]] Ref<TYSocket> socket;
  Ref<Extensions::TYEInstantiateParticleSystem> stars;
  Ref<AudioClip> sound;

 private:
  using Pet = Extensions::TYEPetController;

  void OnStarted();
  void HandleReceivedObj();
  void HandleRemovedObj(TYSocket& sender, TYDraggableObject& toy);
  void Pet_OnChangeColor();
  void HandleLeftArrow() { Browse(-1); }
  void HandleRightArrow() { Browse(1); }
  void HandleDownArrow();
  void OnBeforeSave() { EndFade(); }
  void OnDisabled() { EndFade(); }

  Ref<Pet> PetInside() const;
  const std::vector<sitandstandPatterns>& PatternsFor(const Pet& pet) const;
  void Browse(int step);
  void Colour(const Pet& pet);
  void ShowHead(const Pet& pet);
  Routine FadingInPattern(Ref<SpriteRenderer> coat);
  void EndFade();

  Ref<SceneObject> head;         // on the screen
  Ref<SpriteRenderer> fadingIn;  // the pet's new coat
  RoutineHandle fade;
};

}
