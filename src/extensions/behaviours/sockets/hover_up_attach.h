#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"

namespace Tillory {
class BoxCollider;
}

namespace Tillory::Extensions {

// Sticks to the hover region over which it is let go, until it is picked up: a dummy or a thermometer in a mouth. What
// stuck to that person or pet there falls off.
class TYEOnHoverUpAttach : public TYInteractive {
 public:
  std::vector<TYTagsDefinitions::SensitiveType> hoverTags;
  Vector2 offset;  // in the region
  float z = 0;
  bool setParentBoxCollider = false;  // meanwhile the region notices nothing else
  Ref<AudioClip> clip;
  Ref<BoxCollider> mouthBoxCollider;  // that it has switched off
  bool attached = false;

  DelegateHovering OnAttach;
  Delegate OnDetach;

  void Attach(TYHovering& region);  // unless that is not for it, or belongs to somebody who sleeps
  void DetachAndDrop();

 protected:
  void OnCreated() override;
  virtual void OnStarted();
  void OnOverHoverUp(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnAir(TYDraggableObject& sender) override;
  void Detach();  // it stays where it is

 private:
  void HandleTakenAway();
};

}
