#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Custom::Airport {

// Two whole seats in one place, to sit and to lie in, with a button for each. Who sits there changes with them.
class TYCAirportVIPSeat : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> seatBtn, layBtn;
  [[needed]] Ref<SceneObject> seatSeating, seatLaying;  // each has its socket on it or below
  Ref<Transform> seatPockets;                           // 1.21 farther left while one lies
  RSceneObject seatSeatingSprite, seatLayingSprite;
  RSceneObject seatOnSpr, seatOffSpr, layOnSpr, layOffSpr;  // the buttons, lit and dark
  bool isSeat = true;

 private:
  void OnStarted();
  void OnSeatClicked() { Change(true); }
  void OnLayClicked() { Change(false); }
  void Change(bool sits);
  void Show();
  void DoCheckAgainOnChange();
};

// A chair whose back goes down at a press, and up again with the next one.
class TYCAirportReclinerChair : public TYBehaviour {
 public:
  float reclinerRotUp = 0, reclinerRotDown = 0;  // degrees
  RSceneObject layButtonOn, sitButtonOn;
  [[needed]] Ref<TYClickableObject> clickable;
  [[needed]] Ref<SceneObject> socketGOSit, socketGOSleep;
  RSceneObject recliner;
  Ref<SceneObject> blanket;
  [[needed]] Ref<TYSocket> socketSit, socketSleep;
  bool sit = false;  // true while it is down

 private:
  void OnStarted();
  void ClickedButton();
  void Show();
  void DoCheckAgainOnChange();
};

}
