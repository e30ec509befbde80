#pragma once
#include "core/interactive.h"
#include "core/response.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEFire;
class TYESpawnerContentDisplay;
}

namespace Tillory::Custom {

namespace Bakery {

// The wood stove: a log or a tap makes it flare up.
class TYCFireHandler : public TYInteractive {
 public:
  [[needed]] Ref<Extensions::TYEFire> fireRefference;
  Ref<AudioClip> sound;
  Ref<Extensions::TYEClickObjectAnimation> stoveDoor;

  void PlaySound();  // for five seconds
  void StopSound() { _audio.Stop(); }

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnDestroyed();
  void onAfterLoad();
  void LogsSocket_OnReceivedObject(TYSocket& socket, TYDraggableObject&);
  void StoveDoor_onEndAnimReached();
  void FireRefference_OnFireStart() { _fireIsBurning = true; }
  void FireRefference_OnFireEnd();

  OwnSound _audio{*this, sound, {.loop = true}};
  bool _fireIsBurning = true;
};

// Each press stirs up dust under the finger.
class TYCParticleSystemDust : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> ps;  // one of effects/once
  bool setRotationZero = true;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}

// Over a pile of logs: a log that is dropped there is on the pile at once.
class TYCPizzaLogDestroyer : public TYResponse {
 public:
  [[needed]] Ref<Extensions::TYESpawnerContentDisplay> spawner;

 protected:
  void OnCreated() override;
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& log) override;

 private:
  bool HandleDraggableIgnore(TYDraggableObject& toy, Vector2);
};

}
