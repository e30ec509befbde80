#pragma once
#include "core/interactive.h"
#include "core/toys/person.h"

namespace Tillory::Extensions {

// Somebody. Whoever is let go below the rooms stands in the open drawer from then on, and whoever is pulled up out of
// it is back in the house.
class TYECharacterController : public TYInteractive, public IPerson {
 public:
  // Next to where they are, or else in front; at once, or else gliding.
  void ForceAddToMenu(bool toClosest, bool snap) override;
  // Into a room, far from all others, so that the room's save holds them. From there they return by themselves.
  void PullOutFromMenu() override;
  bool IsInMenu() const;
  bool FeetsBelowGround();

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  static constexpr float farAway = -999;

  void OnStarted() { ReturnToMenu(); }
  void OnLateFrame();
  void OnDestroyed();
  void ReturnToMenu();
  void CheckMenu();
  void CloseGap();

  Ref<SceneObject> empty;  // keeps a place free in the drawer while they are held over it
};

}
