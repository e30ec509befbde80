#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory {
class StateMachine;
}
namespace Tillory::Core {
class TYClickableObject;
class TYClickSpawner;
}

// Three grains are an egg, and an egg in the incubator is a chick.
namespace Tillory::Custom::FarmHouse {

// A hen. The first hover region below her is her beak, the first spawner has her eggs.
class TYCFarmHouseHen : public TYBehaviour {
 public:
  int32_t count = 0;  // what she has eaten up since the last egg

 private:
  void OnStarted();
  void Hover_OnDraggableEnterRegion(Sender, TYDraggableObject& food, Vector2);
  void Hover_OnDraggableLeaveRegion(Sender, TYDraggableObject& food, Vector2);
  void HandleConsumed();

  Ref<TYClickSpawner> eggSpawner;
};

// Beside a socket: it notices only eggs, which are food with "egg" in its name.
class TYCFarmHouseOnlyEggs : public TYBehaviour {
 private:
  void OnStarted();
  bool HandleIgnore(TYDraggableObject& toy, Vector2);
};

// A chick: it eats up what is put into the first socket below it, and is home before every save.
class TYCFarmHouseChicken : public TYBehaviour {
 private:
  void OnStarted();
  void FoodSocket_OnReceivedObject(Sender, TYDraggableObject& food);
  void HandleBeforeSave();
};

// Marks a spawner of chicks.
class TYCFarmHouseChickenSpawner : public TYBehaviour {};

// Three eggs under a lid. The green button shuts it and counts down, and what lay in there hatches; the red one stops
// that.
class TYCFarmHouseIncubator : public TYBehaviour {
 public:
  RComponent rTextLabel;
  [[needed]] Ref<StateMachine> lid;  // "isDown" tells whether it is shut; "OnPointerDown" moves it
  [[needed]] Ref<TYClickableObject> greenButton, redButton;
  int32_t timerSeconds1 = 0, timerSeconds2 = 0;  // the tens and the ones that it shows
  bool isOn = false;
  [[needed]] Ref<TYClickSpawner> spawner1, spawner2, spawner3;
  RSceneObject rsocket1, rsocket2, rsocket3;  // hatch by the third, the second and the first spawner
  Ref<AudioClip> loopSound, hatchSound;

 private:
  Routine OnStarted();
  void GreenButton_OnPointerDown();
  void RedButton_OnPointerDown();
  Routine StartIncubator();
  void Rock(int secondsGone);
  void Hatch();
  void Stop();
  bool IsLidDown();
  void MoveLid(bool down);
  void Lock();
  void ShowTime(int seconds);
  std::vector<Ref<TYSocket>> Sockets() const;

  OwnSound loopAC{*this, loopSound, {.loop = true}};
  RoutineHandle counting;
  std::vector<Ref<Collider>> locked;
};

}
