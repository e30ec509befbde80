#include "extensions/food/crafting.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/time/timed.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/bottle.h"
#include "extensions/food/food_item.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

static bool NamesIngredient(const std::string& name, const std::string& ingredient) {
  return !ingredient.empty() && HasWord(name, ingredient);
}

static Ref<ParticleSystem> StoppedEffectIn(const Ref<SceneObject>& holder) {
  if (!holder) return nullptr;
  auto maker = holder->GetComponentBelow<TYEInstantiateParticleSystem>();
  auto effect = maker ? maker->ParticleSystem() : holder->GetComponentBelow<ParticleSystem>();
  if (effect) effect->Stop();
  return effect;
}

void TYECrafting::OnCreated() {
  if (snapLiquidTo == Vector2()) snapLiquidTo = {-0.02f, 0.48f};
  if (!Needs(FillFromCildren(hovering), "a hover region")) return;
  hovering->OnDraggableEnterRegion.Add(*this, &TYECrafting::OnDraggableEnter);
  hovering->OnDraggableLeaveRegion.Add(*this, &TYECrafting::OnDraggableLeave);
  hovering->OnDraggableDropOverRegion.Add(*this, &TYECrafting::OnDraggableDrop);
}

void TYECrafting::OnStarted() {
  if (fillObject && canCraft && IsEmptyInventory()) fillObject->SetActive(false);
  HideEffects();
  psSolid = StoppedEffectIn(solidParticleSystem);
  psLiquid = StoppedEffectIn(liquidParticleSystem);
}

// ---- What is held over it

TYECrafting::Ingredient* TYECrafting::IsValidIngredient(const TYDraggableObject& draggable) {
  for (auto& recipe : recipes) {
    for (auto& ingredient : recipe.ingredients) {
      if (NamesIngredient(draggable.object.name, ingredient.name)) return &ingredient;
    }
  }
  return nullptr;
}

TYECrafting::Ingredient* TYECrafting::Accepted(const TYDraggableObject& toy) {
  auto food = toy.GetComponent<TYEFoodItem>();
  bool isUsedEgg = NamesIngredient(toy.object.name, "egg") && (!food || food->currentState == 0);
  return canCraft && !isUsedEgg ? IsValidIngredient(toy) : nullptr;
}

static void SetConsumable(TYDraggableObject& toy, bool consumable) {
  if (auto food = toy.GetComponent<TYEFoodItem>()) food->SetEnabled(consumable);
  if (auto bottle = toy.GetComponent<TYEBottle>()) bottle->SetEnabled(consumable);
}

void TYECrafting::OnDraggableEnter(Sender, TYDraggableObject& toy, Vector2) {
  SetConsumable(toy, false);
  auto* ingredient = Accepted(toy);
  if (!ingredient || !ingredient->liquid || !toy.Sprites() || spinners.contains(toy.InstanceId())) return;
  spinners[toy.InstanceId()] = {toy};
  StopStream();
  Timed::Start(Pour(toy, *ingredient), MotionTag());
}

void TYECrafting::OnDraggableLeave(Sender, TYDraggableObject& toy, Vector2) {
  SetConsumable(toy, true);
  if (auto found = spinners.find(toy.InstanceId()); found != spinners.end()) found->second.pours = false;
}

void TYECrafting::OnDraggableDrop(Sender, TYDraggableObject& toy, Vector2) {
  auto* ingredient = Accepted(toy);
  if (!ingredient || ingredient->liquid || TYSharing::Instance().BeforeSave()) return;
  flying.push_back(toy);
  Timed::Start(Throw(toy), MotionTag());
}

// ---- Throwing and pouring

Routine TYECrafting::Throw(Ref<TYDraggableObject> toy) {
  toy->Physics()->SetSimulated(false);
  Vector2 start = toy->WorldPosition();
  bool hasArrived = co_await Over(toy, 0.4f, [&](float share) {
    toy->SetWorldPosition(Lerp(start, WorldPosition(), share) + Vector2{0, std::sin(share * pi) * 0.5f});
    toy->SetWorldRotation(share * 180);
    toy->SetScale({1 - share, 1 - share});
  });
  std::erase(flying, toy);
  if (hasArrived) Swallow(toy);
}

void TYECrafting::Swallow(Ref<TYDraggableObject> toy) {
  if (!toy) return;
  ReceiveIngredient(toy->object.name, toy);
  throwingAc.SetPitch(0.25f);
  throwingAc.Play();
  SetWorldRotation(0);
  if (psSolid) psSolid->Play();
  toy->SetWorldRotation(0);
  toy->DestroyMe();
}

Routine TYECrafting::Pour(Ref<TYDraggableObject> toy, Ingredient ingredient) {
  int32_t id = toy->InstanceId();
  auto sprites = toy->Sprites();
  auto pours = [&] { return toy && toy->IsMoving() && spinners[id].pours; };
  auto followMouth = [&] {
    if (!psLiquid) return;
    psLiquid->transform.SetPosition(sprites->WorldPosition3() +
                                    sprites->transform.Rotation() * Vector3{ingredient.psOffset, 0});
  };

  float side = toy->WorldPositionX() < WorldPositionX() ? -1 : 1;
  if (psLiquid) {
    psLiquid->main.startColor = ingredient.tint;
    auto& drift = psLiquid->velocityOverLifetime.x;
    drift = -side * std::abs(drift.Constant());
  }
  toy->lockPosition = true;
  toy->SetWorldPosition(WorldPosition() + snapLiquidTo + Vector2{side * ingredient.psOffset.y, 0});
  float upright = sprites->WorldRotation();
  auto tilt = [&](float share) {
    sprites->SetWorldRotation(LerpAngle(upright, side * 90, share));
    followMouth();
    if (psLiquid && share > 0.7f && !psLiquid->IsEmitting()) psLiquid->Play();
  };
  if (co_await Over(1 / 1.2f, tilt).While(pours)) {
    ReceiveIngredient(toy->object.name, toy);
    pouringAc.Play();
    while (pours()) co_await NextFrame();
  }

  StopStream();
  if (toy) toy->lockPosition = false;
  if (sprites) co_await TurnTo(sprites, 0, 1 / 2.6f);
  spinners.erase(id);
}

void TYECrafting::StopStream() {
  pouringAc.Stop();
  if (!psLiquid) return;
  psLiquid->Stop();
  psLiquid->Clear();
}

void TYECrafting::OnBeforeSave() {
  Timed::Kill(MotionTag());
  StopStream();
  for (auto& toy : std::exchange(flying, {})) Swallow(toy);
  for (auto& [id, spinner] : std::exchange(spinners, {})) {
    if (!spinner.toy) continue;
    spinner.toy->lockPosition = false;
    spinner.toy->Sprites()->SetLocalRotation(0);
    SetConsumable(*spinner.toy, true);
  }
}

// ---- Recipes

void TYECrafting::ReceiveIngredient(const std::string& ingredient, Ref<TYDraggableObject> draggable) {
  if (ingredient.empty()) return;
  for (int index = 0; auto& recipe : recipes) {
    for (auto& each : recipe.ingredients) {
      if (!each.gotit && NamesIngredient(ingredient, each.name)) ProcessIngredient(each, draggable);
    }
    if (ProcessRecipe(index++)) return;
  }
}

static Color ColorOfIngredient(TYDraggableObject& toy, bool isPoured) {
  if (auto liquid = isPoured ? toy.GetComponentBelow<TYELiquidItem>() : nullptr) return liquid->color;
  auto food = toy.GetComponentBelow<TYEFoodItem>();
  Color color = food ? food->eatParticleColor : Color();
  return color.a == 0 ? color.WithAlpha(1) : color;
}

void TYECrafting::ProcessIngredient(Ingredient& ingredient, const Ref<TYDraggableObject>& toy) {
  ingredient.gotit = true;
  if (ingredient.type == IngredientTintType::NoTint) return;
  if (fillObject) {
    fillObject->SetActive(true);
    Color color = ingredient.tint == Color{0, 0, 0, 0} ? Color() : ingredient.tint;
    if (toy && ingredient.type == IngredientTintType::AutoTint) color = ColorOfIngredient(*toy, ingredient.liquid);
    for (auto& picture : fillObject->GetComponentsBelow<SpriteRenderer>()) picture->color = color;
  }
  EventIngredientComplete(ingredient.name);
}

bool TYECrafting::ProcessRecipe(int index) {
  if (index < 0 || index >= std::ssize(recipes)) return false;
  Recipe& recipe = recipes[static_cast<size_t>(index)];
  if (!std::ranges::all_of(recipe.ingredients, &Ingredient::gotit)) return false;
  ClearInventory();
  lastRecipeNumber = index + 1;
  ShowThing(recipe.result, true);
  StopRoutine(shownEffect);
  shownEffect = StartRoutine(FX(recipe.effect));
  canCraft = false;
  EventRecipeComplete(recipe.name);
  return true;
}

Routine TYECrafting::FX(Effect effect) {
  HideEffects();
  co_await NextFrame();
  co_await NextFrame();
  PlaySound(effect.audio ? effect.audio : globalEffect.audio, {.volume = 1.f, .is3D = true, .target = transform});
  auto shown = effect.go ? effect.go : globalEffect.go;
  if (!shown) co_return;
  shown->SetActive(true);
  for (auto& particles : shown->GetComponentsBelow<ParticleSystem>()) particles->Play();
  co_await Seconds(effect.length > 0 ? effect.length : globalEffect.length);
  HideEffects();
}

void TYECrafting::HideEffects() {
  ShowThing(globalEffect.go, false);
  for (auto& recipe : recipes) {
    if (recipe.effect.go) recipe.effect.go->SetActive(false);
  }
}

bool TYECrafting::IsEmptyInventory() const {
  return std::ranges::all_of(recipes,
                             [](auto& recipe) { return std::ranges::none_of(recipe.ingredients, &Ingredient::gotit); });
}

void TYECrafting::ClearInventory() {
  for (auto& recipe : recipes) {
    for (auto& ingredient : recipe.ingredients) ingredient.gotit = false;
  }
}

void TYECrafting::ResetAll() {
  ShowThing(fillObject, false);
  ClearInventory();
  canCraft = true;
}

TYECrafting::Recipe* TYECrafting::GetLastRecipe() {
  bool isKnown = lastRecipeNumber > 0 && lastRecipeNumber <= std::ssize(recipes);
  return isKnown ? &recipes[static_cast<size_t>(lastRecipeNumber - 1)] : nullptr;
}

}
