#pragma once
#include "core/toys/tags.h"
#include "extensions/food/eating.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Extensions {

class TYEFoodItem;

// On a hover region: a jar that never runs out. Cutlery gets a bite, or a whole thing from the spawner below it.
class TYEFoodItemNoSprite : public TYBehaviour, public TYEIFoodItem {
 public:
  Ref<Sprite> foodSprite;
  GeneralConsumingSound generalConsumeSound = GeneralConsumingSound::Default;
  std::vector<CulteryType> canTakeFoodWith;
  std::vector<CulteryType> canTakeWith;

  bool CheckType(CulteryType type) const override { return std::ranges::count(canTakeWith, type) > 0; }
  bool CheckTypeFood(CulteryType type) const override { return std::ranges::count(canTakeFoodWith, type) > 0; }
  bool SpawnFood() override;
  Ref<Sprite> GetItem(bool) override { return foodSprite; }
  Ref<Sprite> GetFoodItem() const { return foodSprite; }
  Ref<SceneObject> GetTemplate() const override;
  Ref<AudioClip> GetFoodSound() const override { return ConsumingClip(generalConsumeSound); }

 private:
  void OnStarted();

  Ref<TYClickSpawner> spawner;
};

// The food on its object is whole again from time to time.
class TYEFoodRefiller : public Behaviour {
 public:
  float refillInterval = 60;

 private:
  void OnCreated();
  void OnDestroyed();
  void RefillFoodItem();
};

// Food or a drink from a tray. A drink that is let go spills and goes back, unless a socket may keep it.
class TYEFoodItemFromTray : public TYBehaviour {
 public:
  Ref<SceneObject> showWhenInAir;  // while it is held
  bool isLiquid = false;
  Ref<SceneObject> destroySceneObject;  // shown while it goes; of a template, a copy when it is gone
  float destroyDelay = 0, destroyLength = 0;
  std::vector<TYTagsDefinitions::SensitiveType> allowInSocketTags;  // it can't be taken out of these again

 private:
  void OnStarted();
  void HandlePickedUp();
  void HandleReleased();
  Routine Disappear();
  void OnBeforeSave();
  void Leave();
  void EndDisappearing();
  bool HasOwnEffect() const;

  Ref<TYEFoodItem> food;
  Ref<TYDraggableObject> draggable;
  bool isDisappearing = false;
};

}
