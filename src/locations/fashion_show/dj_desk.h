#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/sockets/disc_show.h"

namespace Tillory::Custom {

// A button that gives the stage its colour, and shows that it is the chosen one: its own picture hides.
class TYCFashionShowLightColorChanger : public TYInteractive {
 public:
  RSceneObject lights;
  Color colorToChange;
  RSceneObject buttons;  // the pictures of all such buttons lie below it
  RSceneObject ownButton;
  Ref<AudioClip> clickSound;
  std::vector<RSceneObject> reflectorLights;

  void ChangeColor();

 protected:
  void OnPointerDown(Sender, Vector2) override { ChangeColor(); }
};

// The disc player of the DJ's desk: with a disc loudspeakers dance and sliders move, and "red", "green" or "blue" in
// its name presses that button.
class TYCFashionShowCdSocketChangeLights : public Extensions::DiscShow {
 public:
  Ref<TYCFashionShowLightColorChanger> red, green, blue;
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> particles;
  std::vector<RSceneObject> speakers;  // with a TYEClickObjectAnimation
  std::vector<DJButtons> buttonList;

 protected:
  void StartShow(TYDraggableObject& disc) override;
  void EndShow() override;

 private:
  Routine ButtonsMove();

  bool sideToGo = true;
  float waitTime = 0.3f;  // seconds of a slide
  RoutineHandle sliding;
};

}
