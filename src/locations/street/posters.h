#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"

// Each answers the button on its own object.
namespace Tillory::Custom::Street {

// Somebody put together of three parts: each tap draws other ones.
class TYCStreetEntrancePosters : public TYBehaviour {
 public:
  // The last picture of a part is never drawn, unless it is the only one.
  [[needed]] std::vector<Ref<Sprite>> topSprites, midSprites, botSprites;
  [[needed]] Ref<SpriteRenderer> topSR, midSR, botSR;

  void ChangePosters();

 private:
  void OnStarted();
};

// Shows another picture for a moment: a cat that winks.
class TYCStreetPosterChangeSprite : public TYBehaviour {
 public:
  float timeToWait = 1;  // how long the other one stays
  float waitBefore = 0;
  [[needed]] Ref<Sprite> sprite;

  Routine Wait();

 private:
  void OnStarted();
  void OnBeforeSave();
  void Clicked();

  Ref<SpriteRenderer> sR;
  Ref<Sprite> origSprite;
};

class TYCStreetPosterShaker : public TYBehaviour {
 public:
  float shakeAmount = 0;  // degrees

 private:
  void OnStarted();
  void Clicked();
};

}
