#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/household/toilet_paper.h"

namespace Tillory::Custom::Hotel {

// The till on the desk: a few taps open its drawer, and the next one shuts it and prints a bill. No other tap counts
// until that is taken.
class TYCHotelRegister : public TYInteractive {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;  // of the bills, with a socket at its spawnTarget
  Ref<AudioClip> openSound, closeSound, billSpawn;
  int32_t nrOfClicks = 0;  // it takes one more
  RSceneObject door;       // the drawer
  bool canChange = false;
  int32_t clickSum = 0;
  bool spawnCustomAngle = false;
  float customAngle = 0;  // degrees, of a new bill
  bool isOpen = false;
  bool firstStart = false;  // it is over

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Print();
  Routine YMove();
  void ChangeSprite(bool isShown);
  void Socket_OnRemovedObject() { canChange = true; }

  Ref<TYSocket> socket;  // where the bill lies
};

// A computer: taps on its keyboard bring the next picture to its screen.
class TYCComputer : public TYBehaviour {
 public:
  [[needed]] Ref<SpriteRenderer> screen;
  [[needed]] std::vector<Ref<Sprite>> screens;
  [[needed]] Ref<TYClickableObject> keyboard;
  int32_t numClick = 1;  // taps for each picture
  int32_t curScreen = 0;

  void NextScreen();
  void SetScreen();

 private:
  void OnStarted();
  void HandleClick();

  int clickNum = 0;
};

class TYCHotelPaperHolder : public Extensions::TYEToiletPaperHolder {};

}
