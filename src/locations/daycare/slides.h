#pragma once
#include "core/response.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/sockets/slide_ride.h"

namespace Tillory::Custom {

// Ways in the own measure of a socket, whose scale fits them to the picture.
class DaycareSlide : public Extensions::SlideRide {
 protected:
  DaycareSlide() = default;
  struct Leg {
    Vector2 end;
    float seconds;
  };
  Way Along(std::initializer_list<Leg> legs) const;
};

// On the socket at the top of the big slide.
class TYCBigSlide : public DaycareSlide {
 public:
  Ref<AudioClip> sound;

 private:
  void OnStarted() { TakeRiders(); }
  std::optional<Way> WayOf(TYDraggableObject& rider) override;
  void HasSetOff(TYDraggableObject&) override { sliding.Play(); }

  OwnSound sliding{*this, sound};
};

// On the socket at the top of the climbing frame: people climb down a ladder, or slide, as the child has built it.
// Without any of the pieces nobody can stay up there.
class TYCDaycareSlide : public DaycareSlide {
 public:
  Ref<AudioClip> sound;
  [[needed]] Ref<SceneObject> socket2;  // that holds the piece

 private:
  void OnStarted();
  void Socket_OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& rider);
  std::optional<Way> WayOf(TYDraggableObject& rider) override;
  void HasSetOff(TYDraggableObject&) override { sliding.Play(); }
  bool HasLadder() const;
  bool HasPiece(std::string_view name) const;

  OwnSound sliding{*this, sound};
};

// On the socket that holds a piece of the climbing frame. Ladders lean; and only with a piece the other socket takes
// anybody.
class TYCBridgeControler : public TYResponse {
 public:
  [[needed]] Ref<TYSocket> socket2;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& piece) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& piece) override;

 private:
  void OnStarted();
};

// A tube that swallows whoever is put before it, and drops them out of its other end. That has a fixed place in the
// world.
class TYCDaycareTubeSlide : public DaycareSlide {
 public:
  [[needed]] Ref<TYSocket> socket;  // before its entrance
  Ref<AudioClip> slide;

 private:
  void OnStarted() { TakeRiders(socket); }
  std::optional<Way> WayOf(TYDraggableObject& rider) override;
  void HasSetOff(TYDraggableObject&) override { sliding.Play(); }
  void IsOnTheWay(TYDraggableObject& rider, float second) override;
  void HasArrived(TYDraggableObject& rider, bool isSeen) override;

  OwnSound sliding{*this, slide};
};

}
