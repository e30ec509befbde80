#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "engine/ground/ground.h"
#include "engine/interface/slider.h"
#include "engine/interface/text.h"
#include "map/roads/generate_map.h"

namespace Tillory {

// Something on the road map that a finger can hold. Places are in the world.
class [[not_saved]] MapItem : public Behaviour {
 public:
  virtual void MouseDown(Vector3 pos, Vector3 gPos) = 0;  // on itself, and on the ground
  virtual void MouseUp(Vector3 pos) = 0;
  virtual void MouseHold(Vector3 pos) = 0;

 protected:
  MapItem() = default;
};

// The car of the road map: it finds its own way along the roads to where the child drags it, or taps.
class [[not_saved]] MapCar : public MapItem {
 public:
  enum class CarDirection { Vertical, Horizontal };

  [[needed]] Ref<GenerateMap> map;
  [[needed]] Ref<SceneObject> target;                     // the marker that it drives to
  Ref<SpriteRenderer> frontRenderer, backRenderer;        // driving towards the viewer, and away
  Ref<SpriteRenderer> forwardRenderer, backwardRenderer;  // to the right, and to the left
  std::vector<Ref<SceneObject>> wheels;
  CarDirection carDirection = CarDirection::Horizontal;
  float carSpeed = 20;
  bool follow = false;       // the camera does
  bool followPath = false;   // it drives
  bool following = false;    // it has moved in this frame
  bool getCamFocus = false;  // the camera follows the car, not the marker
  bool navigateByClick = false;
  bool navigateCamReturn = false;
  bool blockFollow = false;
  float targetMinDistance = 2;  // a finger that is nearer doesn't move it
  [[needed]] Ref<Toggle> navigateWithClick, navigateReturnCam, followTheCar;
  [[needed]] Ref<Slider> carStartDistance;
  Ref<InterfaceText> carStartText;

  void MouseDown(Vector3 pos, Vector3 gPos) override;
  void MouseHold(Vector3 pos) override;
  void MouseUp(Vector3 pos) override;
  // Puts the marker there and looks for the way. Whether a new one waits to be driven.
  bool SearchTo(Vector3 goal);

  // Moves the point onto the nearest road line; to the origin when there is none.
  const GenerateMap::PathLine* GetClosestPointFromAll(Vector3& point) const;
  // The same for a point that comes along a line: it changes over only at that line's ends.
  const GenerateMap::PathLine* GetClosestPointFromEnds(Vector3& point, const GenerateMap::PathLine& path) const;

  // For its controls.
  void NavigateByClick();
  void NavigateReturn();
  void FollowTheCar();
  void CarStartDistance();

 private:
  void OnStarted();
  void OnFrame() { FollowPath(); }
  void OnLateFrame();
  void FollowPath();
  const vMapNode& GetValidNode(const vMapNode& node) const;
  void TurnCar();
  vMapGrid* Grid() const;

  Ref<GlidingBody> rigidbody;
  Vector3 deltaLerped;  // where it was, from where it is
  Vector3 lastPos, lastCarPosition;
  Vector3 offset;  // from the finger
  size_t targetIndex = 0;
};

// Puts the buildings below it on the blocks of the road map, row by row.
class [[not_saved]] MapBuildings : public Behaviour {
 private:
  void OnStarted();
};

// Has the pictures of a building drawn in the order in which they stand below it.
class [[not_saved]] MapBuilding : public Behaviour {
 public:
  int32_t sortingOrder = 0;

 private:
  void OnStarted();
};

}
