#pragma once
#include "core/response.h"
#include "core/sockets/socket.h"

namespace Tillory::Extensions {

class TYECharacterController;

// Opens or closes somebody's eyes. Locked ones stay so, and don't blink.
void ShowEyes(TYECharacterController& person, bool areOpen, bool areLocked);

// The base of what lies beside a bed's socket: whoever is laid there falls asleep a moment later, and wakes up when
// they are taken out.
class SleepersEyes : public TYBehaviour {
 protected:
  SleepersEyes() = default;
  virtual Ref<TYSocket>& Bed() = 0;  // a member, which this fills
  virtual bool AreAwake() const { return false; }

 private:
  Routine OnStarted();
  void LieDown(TYSocket& bed, TYDraggableObject& toy);
  void GetUp(TYSocket& bed, TYDraggableObject& toy);
  Routine FallAsleep(Ref<TYSocket> bed, Ref<TYECharacterController> person);
};

// A bed for one or two. Its first socket takes whoever is dropped on it and passes them on to a free place, whose
// blanket is shown while they lie there. It goes on listing them, so it is full when the places are.
class TYEAutoPositionBed : public TYBehaviour {
 public:
  // Each has the socket of its place on it or below it. The second one is for those who come from above.
  Ref<SceneObject> firstBlanket, secondBlanket;

 private:
  struct Place {
    Ref<SceneObject> blanket;
    Ref<TYSocket> socket;
  };

  Routine OnStarted();
  void NoteSide(TYSocket& area, TYDraggableObject& toy, Vector2);
  void TuckIn(TYSocket& area, TYDraggableObject& toy);
  void HandleGotUp(TYSocket& socket, TYDraggableObject& toy);

  Ref<TYSocket> _sleepSocket;
  std::vector<Place> places;
  bool _addToBottomBlanket = false;
};

// Beside a socket: shows a blanket, say, while that holds anything.
class TYEShownWhileOccupied : public TYBehaviour {
 public:
  Ref<SceneObject> shown;

 private:
  Routine OnStarted();
  void Show();

  Ref<TYSocket> socket;
};

// The base of what lies beside a socket and covers whoever lies down there. Whoever gets up takes the blanket away.
class SleepersBlanket : public TYResponse {
 protected:
  SleepersBlanket() = default;
  virtual Ref<SceneObject> Blanket() const = 0;
  void OnReceivedObject(TYSocket& bed, TYDraggableObject& sleeper) override;
  void OnRemovedObject(TYSocket& bed, TYDraggableObject& sleeper) override;
};

}
