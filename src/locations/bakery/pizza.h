#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/food/sliced_cake.h"

namespace Tillory::Extensions {
class TYEFoodItem;
}

namespace Tillory::Custom::Bakery {

// Dough on its board. It is covered with what a child likes, baked, and gives six slices; when they are all eaten, it
// is dough again. Its main ingredient, the one that its recipe names, says which kind of pizza it becomes.
class TYCCreatePizzaHandler : public TYInteractive {
 public:
  struct Recipe {
    std::vector<std::string> ingredientsRequired;     // one of them is enough, and the last one present counts
    std::vector<std::string> ingredientsNotRequired;  // only stored
  };
  struct FoodSprites {
    std::string name;                      // has that of the main ingredient in it
    std::vector<Ref<Sprite>> foodSprites;  // whole, then with one slice less, and so on
  };

  // A layer for each ingredient, with its name; before them the dough itself.
  [[needed]] Ref<SceneObject> toppings;
  [[needed]] Ref<SceneObject> spawners;  // the slices of each kind, each with a part of its ingredient's name
  [[needed]] Ref<TYSocket> socket;       // takes what is dropped on the dough
  std::vector<Recipe> recipes;           // the first that fits
  std::vector<FoodSprites> foodSprites;
  bool cooked = false;
  std::vector<std::string> ingredients;  // in the order in which they came
  int32_t slicesEaten = 0;
  Color slicesTint;  // of a burnt one

  Event<TYCCreatePizzaHandler&> OnPizzaCooked;

  bool AddIngredient(std::string name);  // false when no layer shows it
  bool SearchRecipe();
  void CookPiza();
  void Reset();

 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& oven) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& oven) override;

 private:
  void OnStarted();
  void Socket_OnReceivedObject(Sender, TYDraggableObject& topping);
  void BecomeItsKind();
  void RebuildCookedPizza();
  Ref<TYClickSpawner> Slicer() const;  // that of its kind
  void OpenSlicers();
  void SliceSpawner_OnDraggableSpawned(Sender, TYDraggableObject& slice);
  void Slice_OnDestroyEvent();
  void Draggable_OnDestroyEvent();
  void HideToppings();
  void ToggleFoodVisibility(bool show);

  Ref<Extensions::TYEFoodItem> foodItem;
  std::string _mainIngredient;
};

// A slice finds its way home also when its pizza has gone before it.
class TYCPizzaSlice : public Extensions::SliceOfCake {};

}
