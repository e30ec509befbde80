#pragma once
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// The hole of a rabbit that pops up where its burrow is tapped, and eats carrots and turnips out of the hole. These are
// known by their names: "Food_001..." is a turnip, "Food_002..." a carrot.
class TYCPreschoolSpawnRabbit : public TYResponse {
 public:
  Ref<TYClickableObject> clickable;  // the burrow
  // It comes up with the first three, eats a carrot with the next three, and a turnip from the eighth on; the last one
  // is how it looks afterwards.
  [[needed]] std::vector<Ref<Sprite>> frames;
  [[needed]] Ref<Transform> rabbit;
  Ref<AudioClip> rabbitAppearAndEatSound;
  float animationSpeed = 0.2f;  // seconds for a picture
  bool isCarrot = false;
  bool isTurnip = false;

 protected:
  void OnReceivedObject(TYSocket&, TYDraggableObject&) override { LookForFood(); }

 private:
  void OnStarted();
  void HandlePointerDown(Sender, Vector2 position);
  Routine PeakABoo();
  void LookForFood();
  Routine PlayAnimation(Ref<TYDraggableObject> food);
  Routine Show(int from, int to);
  void Appear(Vector2 place);
  void Hide();

  Ref<SpriteRenderer> sprRenderer;
  OwnSound ac{*this, rabbitAppearAndEatSound};
  bool isAnimating = false;
};

}
