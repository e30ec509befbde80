#pragma once
#include "core/response.h"
#include "core/sockets/sensitive.h"

namespace Tillory::Test {

// Writes down, for all of its kind, what it hears of its socket, and what it finds there in its first frame.
class StartWitness : public TYResponse {
 public:
  static inline std::string story;

  bool subscribesLate = false;  // in OnStarted

 protected:
  void OnCreated() override;
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;

 private:
  void OnStarted();
  void OnFrame();

  bool hasLooked = false;
};

// Sends its toy back to its start when the game is left, and points at a place that notices toys.
class Tidier : public TYBehaviour {
 public:
  Ref<ISensitive> place;
  Ref<TYResponse> response;

 private:
  void OnBeforeSave();
};

// Swings for ever about the angle that it has at the start.
class Pendulum : public TYBehaviour {
 public:
  [[not_saved]] float restingAngle = -1;

 private:
  void OnStarted();
  void OnFrame();
};

}
