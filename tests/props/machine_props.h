#pragma once
#include "extensions/behaviours/motion/sliding_parts.h"
#include "extensions/household/toilet_brush.h"
#include "extensions/household/tube.h"

namespace Tillory::Test {

// Takes no taps on the way. Its first child is the box that slides down.
class DeskDrawer : public TYBehaviour {
 public:
  bool isOpen = false;

  void Tap();

 private:
  void OnStarted();

  Extensions::SlidingParts box;
};

// Its trunk runs from the object of this to the end.
class ElephantTrunk : public Extensions::TubeHolder {
 public:
  Ref<Transform> end;
  float length = 3;
  float floor = -10;  // from here

 private:
  void OnStarted();
};

// The brush goes up and down in the socket on its object.
class ScrubbedBowl : public Extensions::BrushBowl {
 public:
  float minY = 0, maxY = 0;
  Ref<AudioClip> loop;

 private:
  void OnStarted();
};

}
