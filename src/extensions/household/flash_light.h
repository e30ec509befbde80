#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// Comes on in somebody's hand and goes out when it is taken away. In a hand a tap switches it.
class TYEFlashLight : public TYInteractive {
 public:
  TYSocketTag leftHand, rightHand;  // the first enterClip of the two is the sound of its switch
  [[needed]] Ref<SpriteRenderer> lightSprite;

 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnTapped(TYDraggableObject& sender) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  bool IsHand(const TYSocket& socket) const;
  void Switch(bool isOn);

  OwnSound aud{*this};
};

}
