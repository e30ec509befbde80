#pragma once
#include "core/response.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Street {

// A place for something to take away: a while after it is gone comes the next one.
class TYCStreetFoodPackager : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;  // puts them into the place
  [[needed]] Ref<TYSocket> packageSocket;  // the place
  Ref<TYDraggableObject> package;          // that lies there
  float spawnTime = 5;                     // seconds

 private:
  Routine OnStarted();
  void HandlePackageReceive(Sender sender, TYDraggableObject& received);
  void HandlePackageRemove();
  void AwaitNext();
  Routine Spawn();

  RoutineHandle coming;
};

// A counter that fills each empty plate or bowl on it: at once, and again every half a minute.
class TYCStreetBowlSocketRespawner : public TYResponse {
 public:
  [[needed]] Ref<TYClickSpawner> bowlFoodSpawner, plateFoodSpawner;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& dish) override;

 private:
  void OnStarted();
  Routine CheckSometimes();
  void CheckBowlsInSocket();
  void Refill(TYDraggableObject& dish);
};

// What is put into it goes back to where it came from.
class TYCStreetCookieJarReturnToPool : public TYResponse {
 public:
  std::string draggableName;  // only stored

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& cookie) override;
};

// Plates that stand here take no food.
class TYCStreetPlateInSocketDisabler : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& plate) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& plate) override;

 private:
  static void SetPlaces(TYDraggableObject& plate, bool enabled);
};

// On the object that shows a fridge's door by turns. There is a board for magnets on its outside, and shelves within.
class TYCStreetFridgeMagnets : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> fridgeSocket1, fridgeSocket2;
  [[needed]] Ref<SceneObject> socket;  // the board; it lies at the door's hinge
  float scale = 1;                     // its width while the door is half open

  void Activate(bool isShut);
  void ScaleDown() { socket->transform.SetLocalScale({scale, 1, 1}); }
  void ScaleUp() { socket->transform.SetLocalScale({1, 1, 1}); }
  bool IsOpen() const;  // or on the way there

 private:
  void OnStarted() { Activate(!IsOpen()); }
};

// On the picture of the door that shows for a moment whenever it opens or shuts.
class TYCStreetFridgeDoor : public TYBehaviour {
 public:
  [[needed]] Ref<TYCStreetFridgeMagnets> magnetScript;

 private:
  void OnEnabled();
  void OnDisabled();
};

}
