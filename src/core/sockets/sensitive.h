#pragma once
#include <map>

#include "core/touch/sorting.h"

namespace Tillory::Core {

class TYSensitiveTargetBase;

// A place that notices the toys held over it: a socket, which takes them, or a hover region, which only listens.
class ISensitive : public IRequireOrderAndLayerUpdate {
 public:
  // What it knows of a toy that is over it.
  struct HoveringData {
    [[not_saved]] Ref<TYSensitiveTargetBase> activeTarget;  // the spot that it is aimed at
    float hoverTime = 0;
    Vector2 pointerPosition;
  };

  // Whoever answers yes makes it ignore the toy: draggableIgnoreInterogations.Add(*this, &TYCOven::IsRaw).
  Question<TYDraggableObject&, Vector2> draggableIgnoreInterogations;

  // The toy that is held calls these, with the finger's place in the world. It has left before it drops.
  virtual void DragOverRegion(Sender, TYDraggableObject&, Vector2) {}
  virtual void HoldOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position);  // each frame
  virtual void DropOverRegion(Sender, TYDraggableObject&, Vector2) {}
  virtual void EnterRegion(Sender sender, TYDraggableObject& draggable, Vector2 position);
  virtual void LeaveRegion(Sender sender, TYDraggableObject& draggable, Vector2 position);

  // Whether the toy carries the tag of this place.
  virtual bool IsFor(const TYDraggableObject& draggable) const = 0;

  std::vector<Ref<TYDraggableObject>> GetSensedObjects() const;    // the toys that are held over it
  HoveringData* GetHoverData(const TYDraggableObject& draggable);  // nullptr when it isn't over it
  float GetHoverTime(const TYDraggableObject& draggable);          // seconds
  // The spot that a toy goes to by itself, if there are any and one takes it.
  Ref<TYSensitiveTargetBase> GetTarget(TYDraggableObject& draggable);

  // Which of the places under a held toy gets it, if any. Only plain toys are asked what they ignore.
  static Ref<ISensitive> GetSensitive(Object& caller, Vector2 position, const std::vector<Ref<ISensitive>>& regions);
  // Whether the candidate wins: what is drawn in front does, but among neighbours one that is for the toy comes first.
  static bool FrontFirst(Object& caller, const Ref<ISensitive>& current, ISensitive& candidate);

 protected:
  // Whoever overrides it calls this one first.
  virtual void OnCreated();

  std::vector<Ref<TYSensitiveTargetBase>> sensitiveTargets;  // the spots inside it

 private:
  bool ShouldIgnoreDraggable(TYDraggableObject& draggable, Vector2 position);

  struct Sensed {
    Ref<TYDraggableObject> toy;
    HoveringData data;
  };
  std::map<int32_t, Sensed> sensedObjects;  // by the toy's InstanceId
};

}
