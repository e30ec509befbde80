#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {

// The base of toilets that are scrubbed: whatever is called "toiletbrush" goes up and down behind the rim while it is
// held over the bowl.
//
//   void TYCAirportToiletBrush::OnStarted() {
//     ScrubIn({.socket = GetComponent<TYSocket>(), .minY = minY, .maxY = maxY, .loop = loopSound});
//   }
//
// The brush carries the socket's tag with onlyDetectHover=true. The home's brush does all this by itself.
class BrushBowl : public TYBehaviour {
 protected:
  BrushBowl() = default;

  struct Bowl {
    Ref<TYSocket> socket;
    float minY = 0, maxY = 0;  // of the brush, in the world
    int orderBelow = 2;        // how far it is drawn behind the socket; the rim lies between the two
    Ref<AudioClip> loop;       // while it scrubs
    bool inAnyCase = false;    // a "ToiletBrush", too
  };
  void ScrubIn(const Bowl& bowl);
  virtual bool TakesBrushes() const { return true; }  // asked all the time

 private:
  bool IsBrush(const TYDraggableObject& toy) const;
  void Lead(Sender, TYDraggableObject& toy, Vector2);
  void Release(Sender, TYDraggableObject& toy, Vector2);
  Routine Scrub();

  Bowl bowl;
  OwnSound sound{*this, bowl.loop, {.loop = true}};
  RoutineHandle scrubbing;
  bool isLed = false;  // since the last frame
};

}
