#pragma once
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/on_click_scale.h"

// Small things that change when something is touched or put somewhere.
namespace Tillory::Custom {

// Is there while anything lies in any of some sockets: a flag over a boat that has riders.
class TYCFrosk1ActiveBySocket : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> target;
  [[needed]] std::vector<Ref<TYSocket>> sockets;

 private:
  void OnStarted();
  void Show();
};

// Always begins with the same picture when it is switched on.
class TYCFrosk1SelfActiveSprite : public TYBehaviour {
 public:
  Ref<Sprite> onEnableSprite;

 private:
  void OnEnabled();
};

// Grows and shrinks at a tap, or when something comes into a socket. It is small after each load.
class TYCFrosk1OnClickScale : public TYCHomeOnClickScale {
 public:
  float cooldown = 0;  // seconds in which it ignores further taps
  RComponent additionalRSocket;
  bool socketIsActive = true;

 protected:
  void OnStarted() override;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnAfterLoad();
  void HandleReceived(TYSocket& socket, TYDraggableObject& toy);

  double unlockTime = 0;
};

}
