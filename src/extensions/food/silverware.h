#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/food/eating.h"

namespace Tillory::Extensions {

class TYEBowl;
class TYEPlate;

// A spoon, fork or knife: dipped into a jar, a bowl or a plate it takes a bite along to a mouth, or carries a whole
// thing to a plate.
class TYESilverware : public TYInteractive {
 public:
  using CulteryType = Extensions::CulteryType;

  CulteryType type = CulteryType::SPOON;
  [[needed]] Ref<SpriteRenderer> foodSprite;  // shows the bite; what it carries hangs below it
  float consumeDelay = 0.5f;                  // seconds at a mouth
  float dipDelay = 0.5f;                      // over a socket
  Ref<AudioClip> eatingSound;                 // of the next bite
  // How foodSprite is when it is empty; taken from it at the first start.
  Vector3 emptyScale;
  Color emptyColor;

  bool isEmpty() const;
  Ref<SceneObject> foodObj() const;  // what it carries

 protected:
  void OnCreated() override;
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverSocketEnter(TYDraggableObject&, TYSocket&) override { hasPutDown = false; }
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void CheckEatingSound();
  void Feed(TYDraggableObject& toy, TYHovering& mouth);
  void TakeBite(TYEIFoodItem& food);
  void DipInto(TYEBowl& bowl);
  void DipInto(TYEPlate& plate);
  void ShowBite(const SpriteRenderer& lender);
  void ThrowAway(const Ref<TYSocket>& trash);
  void HandleLeavingPlay() { ThrowAway(nullptr); }
  void RemoveBite();

  bool hasPutDown = false;  // on the plate that it is over: it takes no bite of that
};

}
