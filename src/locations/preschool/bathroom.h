#pragma once
#include "core/interactive.h"
#include "core/sockets/socket.h"
#include "extensions/food/water_filler.h"
#include "extensions/household/toilet_brush.h"

namespace Tillory {
class Sprite;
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

// Water runs, or is shut. Each press says which.
class TYCPreschoolTap : public TYInteractive {
 public:
  [[needed]] Ref<Sprite> onSprite, offSprite;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Show(bool isOn);
};

}

namespace Tillory::Custom::Preschool {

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

class TYCPreschoolFlushToiletOnRemove : public ToiletFlush {};

// Only while the child looks at the bathroom.
class TYCDaycareRemoveFromToilet : public ToiletFlush {
 private:
  bool IsHeard() const override;
};

// Beside the tap of a sink: it is heard while its filler runs. Without one, each press at an empty basin begins or ends
// the sound.
class TYCPreschoolSinkSound : public TYBehaviour {
 public:
  Ref<AudioClip> sound;
  Ref<TYSocket> socket;  // the basin
  Ref<Extensions::TYEWaterFiller> waterFiller;

 private:
  Routine OnStarted();
  void HandlePointerDown();
  void PlaySound() { audioController.KeepPlaying(); }
  void StopSound() { audioController.Stop(); }

  OwnSound audioController{*this, sound, {.loop = true}};
};

}
