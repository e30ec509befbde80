#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/stacking/socket_veto.h"

// What goes on a pizza, and what shows one.
namespace Tillory::Custom {

namespace Bakery {

class TYCCreatePizzaHandler;

// A mill over the dough: as long as a finger holds it, it turns and lets its ingredient fall.
class TYCPizzaIngredientsHandler : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> pizzaDoughSocket;
  float psDuration = 0;                                          // seconds that its effect and its sound last
  Ref<Extensions::TYEInstantiateParticleSystem> psInstantiator;  // or else the first one on or below it
  std::string ingredient;
  Ref<AudioClip> sound;
  [[needed]] Ref<Transform> grinderHandle;

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine PlayHandleAnimation();
  void Grind();

  RoutineHandle handleAnimation;
  OwnSound audioController{*this, sound};
};

// A bottle of sauce. Held over a pizza it tips, pours, and is back in its place.
class TYCPizzaSauceHandler : public TYInteractive {
 public:
  TYHoverTag hoverTag;  // where it is filled
  TYSocketTag socketTag;
  [[needed]] Ref<SceneObject> sauce;  // what shows in the bottle
  std::string ingredient = "Ketchup";
  Ref<Extensions::TYEInstantiateParticleSystem> psInstance;
  Ref<AudioClip> sound;

 protected:
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hover) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void RotationComplete();
  void AddIngredient();
  void Reset();

  Ref<TYCCreatePizzaHandler> _pizzaHandler;  // that is being poured on
  int handovers = 0;                         // as the pouring began
  RoutineHandle tipping;
};

// Beside a socket: it notices pizzas alone.
class TYCBkaeryAcceptOnlyPizzaSocket : public Extensions::TYESocketVeto {
 private:
  void OnCreated();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

}

// A picture on the wall that shows another pizza at each tap.
class TYCPizzaRoomChangePizzas : public TYInteractive {
 public:
  int32_t currentIndex = 0;
  [[needed]] std::vector<Ref<Sprite>> sprites;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// A pizza for show: a tap pulls a slice out of it three times, and the cheese pulls it back.
class TYCBakeryPizzaAnimation : public TYInteractive {
 public:
  [[needed]] Ref<Transform> cheese, pizzaSlice;
  Vector3 pizzaEndPosition;  // of the slice, beside its own
  float cheeseEndScale = 1;  // its height then

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine StartAnimation();

  Vector3 pizzaDefaultPosition;
  float cheeseDefaultScale = 1;
  RoutineHandle pizzaAnimation;
};

}
