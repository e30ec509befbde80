/*
 * Declares components and data whose public fields cover many value types: numbers, text, enums,
 * vectors, nested structs, lists and references. Cupboard gathers them in one component, and Tray
 * appears in it plain, optional and in a list.
 */
#pragma once
#include "engine/content/asset.h"
#include "engine/engine.h"

namespace Tillory::Test {

class Visitor {
 public:
  virtual ~Visitor() = default;
};

// Settings that several props share.
class Recipe : public Asset {
 public:
  float minutes = 1;
  std::vector<std::string> steps;
  Ref<SceneObject> dish;
};

// The values are 0, 2 and 4, so a number can't serve as an index here.
enum class Heat { Off, Low = 2, High = 4 };

struct Tray {
  Vector2 place;
  float size = 1;
  Ref<SceneObject> thing;
};

// Takes every kind of value that content can hold.
class Cupboard : public Behaviour, public Visitor {
 public:
  bool isOpen = false;
  int count = 0;
  uint8_t small = 0;
  double exact = 0;
  std::string label;
  Heat heat = Heat::Off;
  Vector2 flat;
  Vector3 place;
  Quaternion turn;
  Color paint;
  Color32 trim;
  LayerMask layers;
  // Starts with size 3, not with Tray's own default of 1.
  Tray top{{}, 3, {}};
  Optional<Tray> bottom;
  std::vector<Tray> slots;
  std::vector<int> numbers;
  std::vector<Tillory::Flag> flags;
  Ref<SceneObject> thing;
  Ref<Transform> spot;
  Ref<Cupboard> next;
  Ref<Visitor> visitor;
  Ref<Recipe> recipe;
  std::vector<Ref<Cupboard>> others;
  [[property(doubled, Doubled, SetDoubled)]] int Doubled() const { return half * 2; }
  // Halving drops the remainder: 7 is kept as 3, and Doubled then returns 6.
  void SetDoubled(int value) { half = value / 2; }
  Event<> OnOpened;

 private:
  int half = 0;
};

}
