#pragma once
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// A place for one building on the town map. Trees stand there while it has none, or the map hides the one that it has.
class GPSPlot : public Behaviour {
 public:
  [[needed]] Ref<SpriteRenderer> trees;

 private:
  void OnStarted();
  void OnLateFrame();

  Ref<SpriteRenderer> buildingPicture;
};

// Keeps the window of the slider beside it as wide as the screen, so that a narrow one reaches the ends of the town.
class GPSScreenWindow : public Behaviour {
 private:
  void OnFrame();
};

}
