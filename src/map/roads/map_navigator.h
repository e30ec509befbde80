#pragma once
#include <optional>

#include "core/behaviour.h"
#include "engine/drawing/camera.h"
#include "map/roads/map_car.h"

namespace Tillory {

// The finger on the road map: it pans the camera, holds the car, or taps where the car is to go.
class [[not_saved]] MapNavigator : public TYBehaviour {
 public:
  static inline Ref<MapNavigator> instance;  // the one created last

  Ref<MapCar> car;
  Ref<Camera> cam;  // the main one
  float camDragSpeed = 0.1f, camReturnSpeed = 0.9f;
  float camDragEdgePercent = 0.5f;  // a car held this near the middle of the screen doesn't move the camera
  Vector2 minX, maxX, minZ, maxZ;   // of the camera: where it comes back to, and how far it can be pulled
  [[needed]] Ref<Slider> panStartDistance;
  Ref<InterfaceText> panStartText;

  // The position is 0 to 1 across the screen.
  GroundHit GetHitFromPort(Vector2 position, bool groundOnly) const;
  void MouseUp();
  void SetFarCameraPos(Vector3 newPos);
  void SetNearCameraPos();
  void PanStartDistance();

 private:
  void OnCreated();
  void OnFrame();
  void MouseDown(bool isOverInterface);
  void MouseHold();
  void GetPathFromMouseUp();
  GroundHit HitUnderFinger(bool groundOnly) const;

  Vector3 camNewPos;
  std::optional<Vector3> startPos;  // the ground that the finger was over last
  Vector2 mouseDownPosition;
  bool mouseDown = false, beganOnInterface = false;
  Ref<MapItem> currentItem;
  Ref<SceneObject> lastTargetBuilding;
};

// Writes it with two decimals into the label, if there is one, and returns it.
float ShowSliderValue(const Slider& slider, const Ref<InterfaceText>& label);

}
