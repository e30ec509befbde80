#pragma once
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

// Of a person or a pet: the shampoo goes, and a pet's dirt, and they sparkle.
void RinseClean(const Component& body);
void Sparkle(const Component& body);            // unless they do already
void WashFace(TYECharacterController& person);  // of make-up, lipstick and stickers

}

namespace Tillory::Custom {

// Rinses shampoo, make-up and stickers off who stands in it, not left of the place's origin, and the dirt off a pet.
// Under a hat the shampoo stays. The water is somebody else's to show.
class TYCHomeShower : public TYBehaviour {
 public:
  Ref<TYSocket> place;
  Ref<TYClickableObject> switcher;
  float removeDuration = 1;  // seconds that shampoo takes
  bool isTurnedOn = false;
  Ref<SceneObject> cleanParticleTemplate;  // only stored

 private:
  using Person = Ref<Extensions::TYECharacterController>;

  void OnStarted();
  void Switcher_OnPointerDown();
  void Place_OnReceivedObject(Sender, TYDraggableObject& toy);
  void CheckShampoo();
  void Rinse(const Person& person);
  Routine RemoveBubbles(Person person);

  std::vector<std::pair<Person, RoutineHandle>> rinses;
};

// A tub: while any tap is open its water rises layer by layer, and a while after the last one is shut it sinks.
class TYCHomeWaterLevel : public TYBehaviour {
 public:
  std::vector<Ref<TYClickableObject>> clickables;  // the taps
  std::vector<Flag> isOn;                          // of each tap
  std::vector<Ref<Transform>> waters;              // the lowest first; each is full at a height scale of 1
  std::vector<float> speed;                        // of each layer, by frame; it sinks at a quarter of that
  float increaseDelay = 0.5f, decreaseDelay = 15;
  bool isIncreasing = false;
  bool hasListeners = false;  // only stored

 private:
  void OnStarted();
  void Clickable_OnPointerDown(Sender tap, Vector2);
  Routine ChangeLevel(bool rises);
};

}
