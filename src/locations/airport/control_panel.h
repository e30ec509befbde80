#pragma once
#include "core/interactive.h"
#include "core/sound/own_sound.h"

// What the tower's controllers work with.
namespace Tillory::Custom::Airport {

// Three places for screens, and more screens than that. Two arrows shift all three through the list, and a button below
// each place brings the next screen that no other one shows.
class TYCAirportControlPanel : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> arrowLeft, arrowRight, button1, button2, button3;
  std::vector<Ref<SceneObject>> screens;   // three or more; what isn't shown lies at the middle of its parent
  [[needed]] Ref<SceneObject> screenPoss;  // its first three children are the places

 private:
  void OnStarted();
  void ClickedLeftArrow() { Shift(-1); }
  void ClickedRightArrow() { Shift(1); }
  void ClickedButton0() { ChangeScreen(0); }
  void ClickedButton1() { ChangeScreen(1); }
  void ClickedButton2() { ChangeScreen(2); }
  void Shift(int step);
  void ChangeScreen(int place);
  int SafeIndex(int index) const;
  void PopulateScreens();

  std::array<int, 3> shown{0, 1, 2};
};

// Lamps that change twice a second: either two lights jump between places, or two of a row are lit.
class TYCAirportControlPanelLights : public TYBehaviour {
 public:
  bool teleport = false;
  std::vector<Ref<SceneObject>> lightPoses;  // two or more
  Ref<SceneObject> light1, light2;           // those that jump

 private:
  Routine OnStarted();
};

// Crackles when the finger lifts, and is silent while it presses.
class TYCAirportMicrophoneParticlePlayer : public TYInteractive {
 public:
  Ref<AudioClip> staticSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  OwnSound sound{*this, staticSound};
};

}
