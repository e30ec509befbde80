/*
 * Carries food in one of two forms: a bite, which is just a sprite and colour shown by foodSprite,
 * or a whole thing, which hangs below foodSprite as a child. What the cutlery hovers over and
 * which form it has decide what happens: empty, it takes from jars, bowls and plates; a bite is
 * eaten at a mouth; a whole thing is put on a bare plate; a bin takes either. RemoveBite returns
 * foodSprite to the empty look that was stored by OnCreated.
 */
#include "extensions/food/silverware.h"

#include "core/sockets/hovering.h"
#include "core/sound/sound_manager.h"
#include "core/toys/draggable.h"
#include "extensions/food/bowls.h"
#include "extensions/food/food_item.h"
#include "extensions/food/plate.h"

namespace Tillory::Extensions {

void TYESilverware::OnCreated() {
  TYInteractive::OnCreated();
  // A scale that is already stored is kept. Were a bite of soup showing now, its 0.1 by 0.2 would
  // be taken for the empty scale.
  if (emptyScale.x == 0) {
    emptyScale = foodSprite->transform.LocalScale();
    emptyColor = foodSprite->color;
  }
  if (auto toy = Draggable()) toy->OnDestroyEvent.Add(*this, &TYESilverware::HandleLeavingPlay);
}

bool TYESilverware::isEmpty() const {
  // Without a foodSprite it does not count as empty, so nothing tries to fill it.
  if (!foodSprite || foodObj()) return false;
  return !foodSprite->sprite || foodSprite->sprite->name.find("transparent") != std::string::npos;
}

Ref<SceneObject> TYESilverware::foodObj() const {
  if (!foodSprite || foodSprite->transform.ChildCount() == 0) return nullptr;
  return foodSprite->transform.Child(0).object;
}

void TYESilverware::CheckEatingSound() {
  // A sound that came with the bite is kept; "Default" only fills the gap.
  if (eatingSound || !TYSoundManager::Instance()) return;
  for (auto& entry : TYSoundManager::Instance()->consumingSounds) {
    if (entry.name == "Default") eatingSound = entry.audio;
  }
}

// ---- At mouths and in jars

void TYESilverware::OnOverHoverHold(TYDraggableObject& toy, TYHovering& hovering) {
  if (!foodSprite) return;
  CheckEatingSound();
  if (!isEmpty()) {
    if (IsMouth(hovering) && toy.TimeHoverSocket() > consumeDelay && !foodObj()) Feed(toy, hovering);
    return;
  }
  auto source = hovering.GetComponent<TYEIFoodItem>();
  if (!source) return;
  // Bites come first; a whole thing is spawned only for a type that gets no bites here.
  if (source->CheckType(type)) return TakeBite(*source);
  if (!source->CheckTypeFood(type) || !source->SpawnFood()) return;
  if (auto thing = source->GetTemplate()) {
    // From here on foodObj finds it, so isEmpty is false and no second one is spawned while the
    // hovering goes on.
    thing->transform.SetParent(&foodSprite->transform);
    thing->transform.SetLocalPosition({});
  }
}

void TYESilverware::Feed(TYDraggableObject& toy, TYHovering& mouth) {
  // The sound is cleared as it is played, so the next bite brings its own or gets the default.
  PlaySound(std::exchange(eatingSound, nullptr), 1);
  // The particles take the bite's colour, so this comes before RemoveBite resets it.
  TYEFoodParticle::ShowFoodParticle({mouth.WorldPosition(), 0}, toy.SortingLayerID(), toy.SortingOrder() + 1,
                                    foodSprite->color);
  RemoveBite();
}

void TYESilverware::TakeBite(TYEIFoodItem& food) {
  auto* item = dynamic_cast<TYEFoodItem*>(&food);
  // Bites that don't show would leave it empty, and it would take another one each frame.
  if (item && (!item->IsEdible() || !item->Needs(item->foodSprite, "foodSprite"))) return;
  eatingSound = food.GetFoodSound();
  auto bite = food.GetItem(true);
  if (!bite) return;
  foodSprite->sprite = bite;
  foodSprite->SetEnabled(true);
}

// ---- Over bins, bowls and plates

void TYESilverware::OnOverSocketHold(TYDraggableObject& toy, TYSocket& socket) {
  if (!foodSprite) return;
  auto plate = socket.GetComponent<TYEPlate>();
  if (plate) CheckEatingSound();
  if (toy.TimeHoverSocket() <= dipDelay) return;
  if (socket.socketTag.name == trashCanTag) return ThrowAway(socket);
  auto owner = socket.DraggableParent();
  // Only empty cutlery stops at a bowl; when it carries something, the plate is asked instead.
  if (auto bowl = owner ? owner->GetComponent<TYEBowl>() : nullptr; bowl && isEmpty()) return DipInto(*bowl);
  if (plate) DipInto(*plate);
}

void TYESilverware::DipInto(TYEBowl& bowl) {
  if (!bowl.CheckType(type)) return;
  if (auto piece = bowl.GetItem(0.05f)) ShowBite(*piece);
}

void TYESilverware::DipInto(TYEPlate& plate) {
  // Whoever carries a thing can only put it down here. If the socket refuses it, hasPutDown stays
  // false and the next call tries again.
  if (auto carried = foodObj()) {
    auto toy = carried->GetComponent<TYDraggableObject>();
    if (!toy || !plate.IsBare() || !plate.CheckType(type, false)) return;
    hasPutDown = PutInto(*plate.PlateSocket(), *toy);
    return;
  }
  if (!isEmpty() || hasPutDown) return;
  // Food on the plate goes before soup, and soup is for the three kinds of spoon alone.
  if (auto food = plate.GetComponentBelow<TYEIFoodItem>(); food && food->CheckType(type)) return TakeBite(*food);

  bool isSpoon = type == CulteryType::SPOON || type == CulteryType::BIGSPOON || type == CulteryType::SMALLSPOON;
  auto soup = plate.hasSoup && plate.soupInstance ? plate.soupInstance->GetComponentBelow<SpriteRenderer>() : nullptr;
  if (!isSpoon || !soup) return;
  ShowBite(*soup);
  // ShowBite leaves the scale as it is, so soup sets its own, which lasts until RemoveBite.
  foodSprite->transform.SetLocalScale({0.1f, 0.2f, 0});
  // This comes last, since the final portion destroys the picture that ShowBite copies from.
  plate.scaleSoup();
}

void TYESilverware::ShowBite(const SpriteRenderer& lender) {
  foodSprite->sprite = lender.sprite;
  foodSprite->color = lender.color;
  foodSprite->SetEnabled(true);
}

void TYESilverware::ThrowAway(const Ref<TYSocket>& trash) {
  if (!foodSprite) return;
  // A carried thing goes into the bin if that accepts it. Otherwise, and when the cutlery leaves
  // play and there is no bin, it is destroyed.
  if (auto carried = foodObj()) {
    auto toy = carried->GetComponent<TYDraggableObject>();
    if (toy && trash && PutInto(*trash, *toy)) return;
    if (auto thing = toy ? Ref<TYBehaviour>(toy) : carried->GetComponent<TYBehaviour>()) thing->DestroyMe();
  }
  RemoveBite();
}

void TYESilverware::RemoveBite() {
  foodSprite->sprite = nullptr;
  foodSprite->color = emptyColor;
  foodSprite->transform.SetLocalScale(emptyScale);
}

}
