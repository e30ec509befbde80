#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// A heart that hides in a room and shows from time to time. Tapped, it flies to the bar and is counted. Its picture and
// its collider lie on its own object.
class TYEHeart : public TYInteractive {
 public:
  static inline std::vector<Ref<TYEHeart>> activeHearts, innactiveHearts;  // of all rooms: those that show, the others

  [[not_saved]] float animationSpeed = 13;  // of its flight, in units a second

  static void GenereateHearts();  // three more show, but five at most, and none without a gift to win
  static void Disable();          // all of them, for good

  void EnableMe();
  void SendToMenu();
  void Fade(float speed);  // a copy swells, pales and is gone
  void HideSprites() { SwitchSprites(false); }
  void ShowSprites() { SwitchSprites(true); }

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender, Vector2) override { SendToMenu(); }

 private:
  void OnDisabled() { Enlist(nullptr); }
  void OnDestroyed() { Enlist(nullptr); }
  Routine YGoToMenu();
  Routine IE_Fade(float speed);
  void Enlist(std::vector<Ref<TYEHeart>>* list);  // and in no other
  void SwitchSprites(bool shown);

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
