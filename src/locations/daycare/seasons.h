#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// A dial: a tap turns it by a quarter, and then it is the next season outside. An open door is shut meanwhile.
class TYCDaycareSeasonSelector : public TYInteractive {
 public:
  Ref<AudioClip> sound;                            // while it turns
  [[needed]] std::vector<Ref<SceneObject>> lists;  // what else changes with each season
  RSceneObject door;                               // has a TYEClickObjectAnimation
  [[needed]] std::vector<Ref<SceneObject>> seasons;
  int32_t selectedSeason = 0;
  RSceneObject wheel;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Show();
  Routine Change();

  bool isTurning = false;
  Ref<Extensions::TYEClickObjectAnimation> clickAnimation;
  OwnSound turning{*this, sound, {.loop = true}};
};

}
