#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// What breaks when it is let go high up, fades away, and comes back whole: an egg, a cup.
class TYEFragile : public TYInteractive {
 public:
  bool IsVanishing() const { return isVanishing; }

 protected:
  TYEFragile() = default;
  void OnCreated() override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnGroundDroped(TYDraggableObject& sender, const Contact& contact) override;

  virtual void Land(float height) = 0;  // below where a finger let it go
  virtual void Renew() = 0;             // it leaves play, in whatever way

  void Break(const Ref<Sprite>& pieces, float lyingSeconds, float fadingSeconds);
  // It can't be touched from now on, and leaves play when the time is over, or before the game is saved.
  void Vanish(float lyingSeconds, float fadingSeconds);

  Ref<SpriteRenderer> Picture() const { return GetComponentBelow<SpriteRenderer>(true); }
  void Show(const Ref<Sprite>& sprite);
  void SetAlpha(float alpha);

 private:
  Routine FadeAway(float lyingSeconds, float fadingSeconds);
  void OnBeforeSave();
  void HandleLeavingPlay();
  std::string FadeTag() const { return Text("fadeaway", InstanceId()); }

  std::optional<float> releaseY;  // until it has landed
  bool isVanishing = false;
};

}
