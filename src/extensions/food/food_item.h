#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/food/eating.h"

namespace Tillory::Core {
class TYAudioController;
}

namespace Tillory::Extensions {

// Something to eat: it goes bite by bite at a mouth or on cutlery, and can be cooked. On an object that is no toy, such
// as a scoop on a cone, it shows its states on the first picture below it.
class TYEFoodItem : public TYInteractive, public TYEIFoodItem {
 public:
  enum class CookType : int32_t { CookWithColor = 0, CookWithSprite = 10, Drink = 50, Passive = 100 };
  using DelegateCurrentState = Event<float>;

  Ref<Sprite> foodSprite;  // a bite of it, on cutlery
  bool shrink = false;     // it gets smaller, in place of bites; its main picture is then an object of its own
  Color eatParticleColor;
  float consumeDelay = 1.5f;                       // seconds for a bite; or how fast it shrinks
  std::vector<Ref<Sprite>> foodSprites;            // from whole to nearly gone; or else the one that it shows
  std::vector<Ref<SceneObject>> foodSceneObjects;  // or pieces, of which the last goes first
  int32_t currentState = 0;                        // counts down to 0; -1 is eaten up, and at the beginning whole
  bool eatOnlyIfCooked = false;
  std::vector<CulteryType> canTakeWith;
  CookType cookType = CookType::CookWithColor;
  bool isCooked = false;
  bool respawnFull = true;
  bool isOnlyFood = false;             // it stays on a plate, which takes no other food then
  bool destroyAfterLastState = false;  // or else the last picture stays
  GeneralConsumingSound generalConsumeSound = GeneralConsumingSound::Default;
  Ref<AudioClip> customConsumeSound;  // for the kind Custom
  bool stopPlayingSound = false;      // a bite ends the sound of the one before
  bool destroyForever = false;        // it doesn't come back when it leaves play

  Delegate OnConsumed;                  // the last bite
  DelegateCurrentState OnStateChanged;  // every other one, with the share that is eaten
  Delegate OnCooked;

  // ---- Eating

  bool IsEdible() const { return isCooked || !eatOnlyIfCooked; }
  int WholeState() const;
  void ConsumeFood(bool silent);
  void BiteAt(TYHovering& mouth);               // with crumbs, unless it is eaten up
  void CallOnOverHoverHold(TYHovering& hover);  // as if the toy that it is, or lies on, were held there
  void Reset(int bitesTaken);                   // raw again
  void UpdateSprite();

  // ---- Cooking

  void CookFood(bool withParticle);
  void PlayCookingParticleSystem();

  // ---- For cutlery

  bool CheckType(CulteryType type) const override { return std::ranges::count(canTakeWith, type) > 0; }
  bool CheckTypeFood(CulteryType) const override { return false; }
  bool SpawnFood() override { return false; }
  Ref<Sprite> GetItem(bool silent) override;
  Ref<SceneObject> GetTemplate() const override { return nullptr; }
  Ref<AudioClip> GetFoodSound() const override;

 protected:
  void OnCreated() override;
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  Ref<SpriteRenderer> Picture();
  void Shrink();
  void PlayConsumingSound();
  void HandleDestroy();

  Routine Cook();
  void FinishCooking();
  void EndCooking();
  void OnBeforeSave();
  void Tint(Color color);
  void SetTouchable(bool touchable);

  bool SocketIgnoreDraggables(TYDraggableObject& toy, Vector2 position);
  void HandleSocketRemove(TYSocket& socket, TYDraggableObject& toy);
  void HandleLeftSocket();

  Ref<TYDraggableObject> draggableObject;  // on its own object
  Ref<TYAudioController> audioController;
  bool isCooking = false;
  bool isStuckToPlate = false;
};

}
