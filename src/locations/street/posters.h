#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

// Each answers the button on its own object.
namespace Tillory::Custom::Street {

// Somebody put together of three parts: each tap draws other ones.
class TYCStreetEntrancePosters : public TYInteractive {
 public:
  // The last picture of a part is never drawn, unless it is the only one.
  [[needed]] std::vector<Ref<Sprite>> topSprites, midSprites, botSprites;
  [[needed]] Ref<SpriteRenderer> topSR, midSR, botSR;

  void ChangePosters();

 protected:
  void OnPointerDown(Sender, Vector2) override { ChangePosters(); }

 private:
  void OnStarted();
};

// Shows another picture for a moment: a cat that winks.
class TYCStreetPosterChangeSprite : public TYInteractive {
 public:
  float timeToWait = 1;  // how long the other one stays
  float waitBefore = 0;
  [[needed]] Ref<Sprite> sprite;

  Routine Wait();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave();

  Ref<SpriteRenderer> sR;
  Ref<Sprite> origSprite;
};

class TYCStreetPosterShaker : public TYInteractive {
 public:
  float shakeAmount = 0;  // degrees

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
};

}
