#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"

// A nap: mattresses out of their store, pillows, and who lies there.
namespace Tillory::Custom {

// A mattress. While somebody lies on it their blanket is there, and neither it nor its pillow can be taken away. While
// it is carried, a marker shows where it may lie.
class TYCCharacterSocket : public TYInteractive {
 public:
  Ref<TYSocket> cabinet;  // only stored
  RSceneObject placeHolder;
  [[needed]] Ref<SceneObject> blanket;
  [[needed]] Ref<SceneObject> pilowsocket;
  [[needed]] Ref<SceneObject> character;  // its place for a sleeper

 protected:
  void OnPointerDrag(Sender, Vector2) override { ShowMarker(true); }
  void OnPointerUp(Sender, Vector2) override { ShowMarker(false); }

 private:
  Routine OnStarted();
  void OnDisabled() { ShowMarker(false); }
  void OnBeforeSave() { ShowMarker(false); }
  void ShowMarker(bool isShown);
  void TuckIn();
  Routine LockAtRest(Ref<TYDraggableObject> mattress);

  Ref<TYSocket> charSocket;
  RoutineHandle locking;
};

// The store: mattresses lie in it folded, one above the other. It takes none on which somebody sleeps.
class TYCDaycareMatress : public TYResponse {
 public:
  std::vector<Vector2> listOfPos;  // from the first one on, in the world

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& mattress) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& mattress) override;

 private:
  void OnStarted();
  bool IsInUse(TYDraggableObject& mattress, Vector2) const;
  void Fold(TYDraggableObject& mattress, bool isFolded);

  std::vector<Ref<TYDraggableObject>> listOfMat;
};

// Where a pillow lies on a mattress: it is flat there.
class TYCDaycarePilowSocket : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& pillow) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& pillow) override;
};

}
