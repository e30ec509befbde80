#pragma once
#include "core/toys/sprites.h"
#include "extensions/household/curtain.h"

namespace Tillory::Custom {

// A curtain in a gloomy room: the first pull or tap lifts the gloom, for good.
class TYCHomeCurtainDarkness : public Extensions::TYECurtainSliding {
 public:
  Ref<TYSprites> darkness;  // is tinted white, so its pictures are dark themselves

 protected:
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void LiftGloom();
};

}
