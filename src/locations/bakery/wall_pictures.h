#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// A picture frame that shows the next memory at each tap.
class TYCBakeryMemories : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Sprite>> sprites;
  Ref<AudioClip> sound;
  int32_t currInt = 0;  // which one it shows

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine ChangeWallpaper();
  void OnBeforeSave();

  OwnSound _audio{*this, sound};
  RoutineHandle memory;  // one comes up
};

}

namespace Tillory::Custom::Bakery {

// A picture that is another one at each start.
class TYCDisplayRandomImage : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<Sprite>> imageList;

 private:
  void OnStarted();
};

}
