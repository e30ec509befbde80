#pragma once
#include "core/behaviour.h"
#include "extensions/toys/water.h"

namespace Tillory::Custom {

// The base of waters. Beside it lie a placement and its edge, the surface. What falls onto that belongs to it, and has
// a ring around it, until somebody takes it. Every save finds it where it comes to rest.
class OpenWater : public TYBehaviour, public Extensions::IWater {
 protected:
  OpenWater() = default;
  virtual void Catch(TYDraggableObject& toy) = 0;  // it hangs there now, with its foot on the surface
  virtual Ref<SceneObject> Wave() const = 0;       // the ring: its pictures can be made wider
  virtual Ref<Transform> Rings() const = 0;        // they lie below it
  virtual void AddWaterEffect(TYDraggableObject& toy, float height);  // where it will float, in the world
  virtual void EndMotion(TYDraggableObject& toy, float height);

 private:
  struct Floating {
    Ref<TYDraggableObject> toy;
    float height;
    Ref<SceneObject> ring;
  };

  Routine OnStarted();
  void OnFrame();
  void OnBeforeSave();
  void HandleCollision(Sender, const Contact& contact);
  bool IsHere(const Floating& each) const;

  std::vector<Floating> floating;
};

}
