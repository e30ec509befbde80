#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

// The knob of a burner: while it is on, the food there steams, also in a pan. The steam is a copy of the first effect
// on or below the knob. It cooks nothing.
class TYCHomeOven : public TYInteractive {
 public:
  Ref<TYSocket> socket;             // of the whole hob
  [[needed]] Ref<Transform> place;  // what is below it stands on this burner
  float delay = 1;                  // seconds until it steams
  bool isOn = false;
  std::vector<Ref<SceneObject>> psList;    // the steam that shows; a save ends it
  std::vector<Ref<TYSocket>> foodSockets;  // of the pans on the hob

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Hear(TYSocket& holder);
  void Socket_OnReceivedObject(TYSocket&, TYDraggableObject& toy);
  void Socket_OnRemovedObject(TYSocket&, TYDraggableObject& toy);
  void Food_OnRemoved(Sender food, TYSocket& holder);
  Routine PlayEffect(Ref<TYDraggableObject> toy);
  void RemoveFromStove(TYDraggableObject& toy);
  void OnBeforeSave();

  Ref<Extensions::TYEInstantiateParticleSystem> psInst;
};

// Lets kettles whistle while their burner is lit. A kettle is a toy with a TYEOnReceiveRotation.
class TYCHomeOvenWhistle : public TYBehaviour {
 public:
  struct Oven {
    Ref<Extensions::TYEInstantiateParticleSystem> particleInstantiater;  // the flames: lit while they are emitted
    Ref<Transform> position;
  };

  [[needed]] Ref<TYSocket> mySocket;
  float checkTime = 5;  // seconds between two looks at a kettle
  std::vector<Oven> myOvens;

 private:
  void OnStarted();
  void OnEnabled();
  void MySocket_OnReceivedObject(TYSocket&, TYDraggableObject& toy);
  void MySocket_OnRemovedObject(TYSocket&, TYDraggableObject& toy);
  Routine CheckMyDraggable(Ref<TYDraggableObject> kettle);
  void StopCheck(const TYDraggableObject& kettle);
  bool IsHeated(const TYDraggableObject& kettle) const;

  std::vector<std::pair<Ref<TYDraggableObject>, RoutineHandle>> checks;
};

}
