#pragma once
#include "core/motions.h"
#include "core/response.h"

// Ball games that go on by themselves while people stand in their places.
namespace Tillory::Extensions {

class RallyTable;
class TYECharacterController;

// Where a ball is on its arc: it leaves the start towards the control point.
Vector2 CalculateBezier(Vector2 start, Vector2 control, Vector2 end, float t);

// It flies from one point to the other, which may both move. The control point lies so far above the middle that they
// have now: the ball rises half as high.
Motion Fly(const Ref<Transform>& ball, const Ref<Transform>& start, const Ref<Transform>& end, float height,
           float seconds);

// One end of such a table: the place of one player. It tells the table when somebody comes or goes there, and when they
// take something into a hand.
class RallyEnd : public TYResponse {
 public:
  Ref<SceneObject> placeholder;           // shown while somebody is held over it
  Ref<TYECharacterController> character;  // who stands there

  bool CanPlay() const;                                    // somebody stands there, on the screen
  std::vector<Ref<TYDraggableObject>> HeldThings() const;  // in both their hands

 protected:
  RallyEnd() = default;
  virtual void ForgetRackets() = 0;

  void OnDraggableEnterOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position) override;
  void OnDraggableExitOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position) override;
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& draggable) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& draggable) override;

 private:
  void OnStarted();
  void OnBeforeSave() { ForgetRackets(); }
  void OnDestroyed() { ForgetCharacter(); }
  void ForgetCharacter();
  void HandleHandUpdate();
  void CharacterSeen(bool isVisible);
  void CharacterBecameInvisible();
  void DelayedCallSetPath();
  void HandleSaved() { CallLater("DelayedCallSetPath", 0.2f); }

  Ref<RallyTable> table;
};

// The base of such tables. The ball flies from point to point of its path, over and over.
class RallyTable : public TYBehaviour {
 public:
  virtual void SetPath(Ref<RallyEnd> end) = 0;  // what is held at that end has changed: the rally begins anew
  virtual void StopPlaying();                   // each save begins with it, too
  bool IsPlaying() const { return flight.IsRunning(); }

 protected:
  RallyTable() = default;
  virtual void BallLeaves(const Ref<Transform>&, const Ref<Transform>&) {}  // from there to there
  virtual void BallArrived() = 0;
  // Of two points or more. It ends with StopPlaying, also when the ball is taken away.
  void Play(const Ref<SceneObject>& ball, float height, float secondsOfFlight);

  std::vector<Ref<Transform>> pointsList;

 private:
  void OnBeforeSave() { StopPlaying(); }
  Routine Rally(Ref<Transform> ball, float height, float secondsOfFlight);

  RoutineHandle flight;
};

}
