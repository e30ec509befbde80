#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/cup.h"

namespace Tillory::Custom {

// A tap makes juice of the fruit in it, and each further tap pours one of five cups.
class TYCStoresBlender : public TYInteractive {
 public:
  struct FruitsAndColors {
    std::string fruitName;  // a part of the fruit's name
    Color fruitColor;
  };

  std::vector<FruitsAndColors> fruits;  // an "apple" has the colour of its picture
  [[needed]] Ref<TYSocket> blenderSocket, cupSocket;
  Ref<SceneObject> liquidLevel;  // the juice in the jug, pivoted at its foot
  Ref<Extensions::TYEInstantiateParticleSystem> partInst;
  Ref<AudioClip> onSound;  // it blends for as long as this lasts
  Ref<AudioClip> pourSound;
  Color liquidColor;
  [[property(CurrentLevel, CurrentLevel, SetCurrentLevel)]] int32_t CurrentLevel() const { return level; }
  void SetCurrentLevel(int32_t value);

  Event<> OnPourJuice;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  static constexpr int32_t refills = 10, levelsOfCup = 2;

  void OnStarted();
  Routine WorkingBlender(Ref<TYDraggableObject> fruit);
  Color JuiceOf(const TYDraggableObject& fruit) const;
  void Pour(Extensions::TYECup& cup);
  void StopPouring();
  void OnBeforeSave();

  OwnSound motor{*this, onSound}, gurgle{*this, pourSound};
  Ref<Extensions::TYECup> filling;
  int32_t level = 0;
};

}
