#pragma once
#include "core/behaviour.h"
#include "engine/animation/animator.h"

namespace Tillory::Custom {

// A rocking chair: it moves while somebody sits in it, and else rests in the state "default".
class TYCHomeOnSitAnimation : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  [[needed]] Ref<Animator> animator;
  std::string stateName;       // begins a quarter of the way in
  std::string startStateName;  // only stored

 private:
  void OnStarted();
  void Move();
  void Rest();
  void OnBeforeSave() { Rest(); }
};

}

namespace Tillory::Custom::Bakery {

// Beside a socket: where people of each size are in it.
class TYCCharCustomSocketPositions : public Behaviour {
 public:
  bool setAdults = true;  // or else they are where the socket has put them
  Vector2 adultsPositions;
  bool setTeens = true;
  Vector2 teensPositions;
  bool setKids = true;
  Vector2 kidsPositions;
  bool setBabies = true;
  Vector2 babiesPositions;

 private:
  void OnStarted();
  void Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& toy);
};

}
