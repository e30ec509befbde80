#pragma once
#include "core/interactive.h"
#include "core/sockets/socket.h"
#include "extensions/household/toilet_brush.h"

namespace Tillory::Extensions {

// The base of toilets that flush when somebody gets up.
class ToiletFlush : public TYBehaviour {
 public:
  Ref<AudioClip> flushSound;
  [[needed]] Ref<TYSocket> toiletSocket;

 protected:
  ToiletFlush() = default;
  virtual bool IsHeard() const { return true; }

 private:
  void OnStarted();
  void HandleSocketRemove();
};

}

namespace Tillory::Custom {

// The seat of a toilet: whoever sits there is heard now and then.
class TYCPreschoolSitOnToilet : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<AudioClip>> sounds;

 private:
  void OnStarted();
  void OnSocketRecieved();
  void OnSocketRemoved();
  void OnBeforeSave() { OnSocketRemoved(); }
  void PlayAudio();

  OwnSound ac{*this};
  float pause = 0;  // between two sounds
};

// On the socket of a bowl that is scrubbed.
class TYCPreschoolToiletBrush : public Extensions::BrushBowl {
 public:
  [[needed]] Ref<AudioClip> loopSound;
  float minY = 0, maxY = 0;  // of the brush, in the world

 private:
  void OnStarted();
};

}
