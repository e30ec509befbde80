#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// The base of hearts that fly to the bar when they are tapped, and are counted there. Picture and collider lie on their
// own object.
class FlyingHeart : public TYInteractive {
 public:
  [[not_saved]] float animationSpeed = 13;  // of its flight, in units a second

  void SendToMenu();
  virtual void Fade(float speed);  // a copy swells, pales and is gone
  void HideSprites() { SwitchSprites(false); }
  void ShowSprites() { SwitchSprites(true); }

 protected:
  FlyingHeart() = default;
  void OnPointerDown(Sender, Vector2) override { SendToMenu(); }
  virtual void Leave(bool isCounted) = 0;  // it is there, or has found no bar

 private:
  Routine YGoToMenu();
  Routine IE_Fade(float speed);
  void SwitchSprites(bool shown);
};

// One that hides in a room and shows from time to time.
class TYEHeart : public FlyingHeart {
 public:
  static inline std::vector<Ref<TYEHeart>> activeHearts, innactiveHearts;  // of all rooms: those that show, the others

  static void GenereateHearts();  // three more show, but five at most, and none without a gift to win
  static void Disable();          // all of them, for good

  void EnableMe();
  void Fade(float speed) override;

 protected:
  void OnCreated() override;
  void Leave(bool isCounted) override;

 private:
  void OnDisabled() { Enlist(nullptr); }
  void OnDestroyed() { Enlist(nullptr); }
  void Enlist(std::vector<Ref<TYEHeart>>* list);  // and in no other

  Vector3 _startPosition;
};

// A heart of the daily reward on its way to the bar. It is only a picture: the window counts it.
class TYEDayHeart : public Behaviour {
 public:
  float animationSpeed = 4;

  void SendToMenu() { StartRoutine(YGoToMenu()); }

 private:
  void OnStarted() { SendToMenu(); }
  Routine YGoToMenu();
};

}
