#pragma once
#include "core/interactive.h"
#include "core/motions.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/routine.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEWaterFiller;
}

// The flat above the restaurant.
namespace Tillory::Custom::Street {

// A view in which the times of day follow each other, and now and then it rains.
class CTYStreetBedroomWeather : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<SceneObject>> dayCycles;  // three pictures
  [[needed]] Ref<SceneObject> rain, rainBg;
  float waitTime = 0;    // seconds between two changes
  float rainChance = 0;  // of 1

  Routine ChangeWeather();

 private:
  void OnStarted();

  size_t dayTime = 0;
};

// Three posters, each with a socket on its object: it shows long after something has been put there, until that goes.
class TYCStreetCalendar : public TYBehaviour {
 public:
  [[needed]] Ref<SpriteRenderer> firstPoster, secondPoster, thirdPoster;

 private:
  void OnStarted();
  void Receive(Sender socket, TYDraggableObject& toy);
  void Remove(Sender socket, TYDraggableObject& toy);
  Routine WaitReceive(Ref<SpriteRenderer> poster);
};

// A puddle below a tap: it spreads while water runs and no glass stands there, and dries afterwards.
class TYCStreetPuddle : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> button;
  [[needed]] Ref<TYSocket> glassSocket;
  [[needed]] Ref<Transform> puddle;
  [[needed]] Ref<Extensions::TYEWaterFiller> waterController;
  float fillTime = 0, decayTime = 0;

  Routine PlayAnim();

 protected:
  TYCStreetPuddle() = default;
  virtual bool& IsOn() = 0;
  virtual Routine Fill() = 0;
  virtual Routine Dry() = 0;

 private:
  Routine OnStarted();
  void HandleClick();
  void OnSocketReceive();
};

// It spreads, and then rises. Its heights are local ones.
class TYCStreetAnotherPuddle : public TYCStreetPuddle {
 public:
  float yTop = 0, yBot = 0;
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  Routine Fill() override;
  Routine Dry() override;

 private:
  Motion Rise(float height, float seconds);
};

// It only gets higher.
class TYCStreetVerticalPuddle : public TYCStreetPuddle {
 public:
  float yScale = 0;
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  Routine Fill() override;
  Routine Dry() override;
};

// A rug that is pulled back from a hidden door. What lies on either falls as that moves away, and the rug stays where
// it is while the door is open.
class TYCStreetBedroomRugColliderHandler : public TYBehaviour {
 public:
  RSceneObject aboveRugCollider, belowRugCollider, hiddenDoorCollider;  // surfaces: they are there in turn
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> hiddenDoor;
  bool open = false, hiddenDoorOpened = false;

 private:
  void OnStarted();
  void HandleTap() { StartRoutine(DoStuff()); }
  Routine DoStuff();
  void ShowSurfaces();

  Ref<Extensions::TYEClickObjectAnimation> anim;
};

// Keeps what lies in a socket within the height of that.
class TYCStreetUnderRugSocket : public TYBehaviour {
 private:
  void OnStarted();
  void HandleReceive(Sender socket, TYDraggableObject& toy);
  void HandelDiscard(Sender socket, TYDraggableObject& toy);
};

// A lamp whose light is the picture on its own object, or several.
class TYCStreetLight : public TYInteractive {
 public:
  std::vector<Ref<SpriteRenderer>> renderers;
  bool multipleRendering = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// A light that runs along a row of places; a tap starts it and puts it out. It halts when the camera goes elsewhere.
class TYCStreetArrowLight : public TYInteractive {
 public:
  [[needed]] Ref<Transform> lightSprite;
  std::vector<Vector3> poses;  // local ones
  float waitTime = 0;

  Routine BlinkLight();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void ChangedRoom() { StopRoutine(BlinkRoutine); }

  RoutineHandle BlinkRoutine;
  size_t index = 0;
};

}
