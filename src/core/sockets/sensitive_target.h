#pragma once
#include "core/behaviour.h"
#include "core/pool/identifier.h"
#include "core/toys/tags.h"

namespace Tillory::Core {

class ISensitive;

// Which kinds of place a spot serves.
enum class SensitiveTarget : uint8_t { None = 0, Socket = 1, Hover = 2 };

// A spot inside a socket or hover region: one seat of a sofa, one hook of a rack. A place that has spots notices only
// the toys that one of them accepts; a socket puts a toy on the spot that accepts it.
class TYSensitiveTargetBase : public TYBehaviour {
 public:
  SensitiveTarget targets = SensitiveTarget::None;
  bool animate = false;  // a toy glides here
  float yOffset = 0;     // of the spot from its object
  float radius = 0.5f;   // 0 reaches everywhere

  virtual bool ValidateDraggable(TYDraggableObject& draggable, Vector2 pointerPosition) = 0;

  Vector2 Anchor() const { return WorldPosition() + Vector2{0, yOffset}; }
  bool IsComppatibleWith(SensitiveTarget kinds) const;
  bool ShouldValidate(const ISensitive& region) const;
  std::vector<Ref<TYDraggableObject>> DraggablesList() const;  // the toys that are parked here

 protected:
  // Whoever overrides it calls this one first.
  virtual void OnCreated();

  bool IsDraggableInRadius(TYDraggableObject& draggable, Vector2 pointerPosition) const;
  // Whether the circle around a point meets an upright box.
  bool Intersects(Vector2 circle, Vector2 boxSize, Vector2 box) const;
};

// Accepts the one toy with its number.
class TYSimpleSensitiveTarget : public TYSensitiveTargetBase {
 public:
  TYIdentifierHolder ID;

  bool ValidateDraggable(TYDraggableObject& draggable, Vector2 pointerPosition) override;
};

// Accepts toys that carry its tag.
class TYTaggedSensitiveTarget : public TYSensitiveTargetBase {
 public:
  TYTagsDefinitions::SensitiveType tagName;
  bool discardLast = false;  // a new toy pushes out those that sit here

  bool ValidateDraggable(TYDraggableObject& draggable, Vector2 pointerPosition) override;

 protected:
  void OnCreated() override;

 private:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& draggable);
};

}
