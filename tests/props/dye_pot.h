#pragma once
#include "core/response.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// A pot of paint: a toy that is dipped into it comes out coloured.
class TYCDyePot : public TYResponse {
 public:
  Color color;
  float dippingSeconds = 2;
  [[needed]] Ref<AudioClip> splash;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;

 private:
  Routine Dye(Ref<TYDraggableObject> toy);
};

}
