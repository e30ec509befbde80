#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/sockets/slide_ride.h"

namespace Tillory::Custom::Bakery {

// On the socket at the top of a slide: people go down, and stand up at its foot with a splash. That lies 0.32 to the
// right and 1.15 below, in the socket's own measure: its scale fits this to the picture.
class TYCBakerySlide : public Extensions::SlideRide {
 public:
  Ref<AudioClip> slideSound, endSlideSound;

 private:
  void OnStarted();
  void Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& toy);
  void Socket_OnRemovedObject() { sliding.Stop(); }
  std::optional<Way> WayOf(TYDraggableObject& rider) override;
  void HasArrived(TYDraggableObject& rider, bool isSeen) override;

  OwnSound sliding{*this, slideSound};
};

}
