#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

class ITrimmable;

// Held over a grown plant, they snip three times; a bush has a new shape then.
class TYEScissors : public TYInteractive {
 public:
  Ref<AudioClip> scissorSound;
  [[needed]] Ref<SpriteRenderer> scissorSprite;  // the blade that moves
  TYSocketTag socket;                            // only its offset: where they are, from the plant
  bool isOver = false;
  bool alreadyCalled = false;

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { EndVisit(); }  // the snips go on

 private:
  void OnStarted() { EndVisit(); }
  Routine YMove(Ref<ITrimmable> plant);
  void EndVisit();

  OwnSound scissorSoundAc{*this, scissorSound, {.is3D = false}};
};

}
