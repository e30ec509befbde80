#pragma once
#include <map>

#include "core/behaviour.h"
#include "engine/effects/particle_system.h"

namespace Tillory::Extensions {

// A bowl for recipes. What is dropped over its hover region is thrown in, what is held over it is poured in; it knows
// both by their names. When a recipe has all its ingredients it shows the result, and takes no more until it is reset.
class TYECrafting : public TYBehaviour {
 public:
  enum class IngredientTintType : int32_t {
    AutoTint,  // the fill takes the colour of what went in
    Color,     // that of the ingredient
    NoTint     // it stays as it is, and nobody is told
  };
  struct Ingredient {
    std::string name;  // a part of the toy's, in any case. An egg must have a state left to eat
    bool liquid = false;
    IngredientTintType type = IngredientTintType::AutoTint;
    Color tint;
    bool gotit = false;
    Vector2 psOffset;  // the mouth of its bottle
  };
  struct Effect {
    Ref<SceneObject> go;  // is shown, and its particles play
    Ref<AudioClip> audio;
    float length = 0;  // seconds
  };
  struct Recipe {
    std::string name;
    Ref<SceneObject> result;
    Effect effect;
    std::vector<Ingredient> ingredients;
  };
  using DelegateCrafter = Event<Sender, const std::string&>;

  Ref<AudioClip> throwingReceiveSound, pouringReceiveSound;
  bool canCraft = true;
  Ref<SceneObject> fillObject;
  Vector2 snapLiquidTo;  // where a bottle pours from
  Ref<SceneObject> solidParticleSystem, liquidParticleSystem;
  Effect globalEffect;  // for what a recipe's lacks
  Ref<TYHovering> hovering;
  std::vector<Recipe> recipes;   // the first that is complete wins
  int32_t lastRecipeNumber = 0;  // counted from 1; 0 is none

  DelegateCrafter OnIngredientReceive, OnRecipeComplete;  // with its name

  Ingredient* IsValidIngredient(const TYDraggableObject& draggable);  // the first of its name, or nullptr
  void ReceiveIngredient(const std::string& ingredient, Ref<TYDraggableObject> draggable);
  bool ProcessRecipe(int index);  // completes it, if it has all
  bool IsEmptyInventory() const;
  void ClearInventory();
  void ResetAll();  // all but the last recipe
  Recipe* GetLastRecipe();
  void ResetLastRecipe() { lastRecipeNumber = 0; }
  void EventIngredientComplete(const std::string& ingredient) { OnIngredientReceive(*this, ingredient); }
  void EventRecipeComplete(const std::string& recipe) { OnRecipeComplete(*this, recipe); }

 private:
  void OnCreated();
  void OnStarted();
  Ingredient* Accepted(const TYDraggableObject& toy);
  void OnDraggableEnter(Sender sender, TYDraggableObject& toy, Vector2 position);
  void OnDraggableLeave(Sender sender, TYDraggableObject& toy, Vector2 position);
  void OnDraggableDrop(Sender sender, TYDraggableObject& toy, Vector2 position);

  Routine Throw(Ref<TYDraggableObject> toy);
  void Swallow(Ref<TYDraggableObject> toy);
  Routine Pour(Ref<TYDraggableObject> toy, Ingredient ingredient);
  void StopStream();
  void OnBeforeSave();
  std::string MotionTag() const { return Text("crafting", InstanceId()); }

  void ProcessIngredient(Ingredient& ingredient, const Ref<TYDraggableObject>& toy);
  Routine FX(Effect effect);
  void HideEffects();

  std::vector<Ref<TYDraggableObject>> flying;
  struct Spinner {
    Ref<TYDraggableObject> toy;
    bool pours = true;  // or else it turns back
  };
  std::map<int32_t, Spinner> spinners;  // by the toy's InstanceId
  RoutineHandle shownEffect;
  Ref<ParticleSystem> psSolid, psLiquid;
  OwnSound throwingAc{*this, throwingReceiveSound};
  OwnSound pouringAc{*this, pouringReceiveSound, {.loop = true}};
};

}
