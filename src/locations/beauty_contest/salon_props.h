#pragma once
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/effects/particle_system.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Core {
class TYClickableObject;
class TYConstantSpawner;
}

namespace Tillory::Extensions {
class TYEWaterFiller;
}

namespace Tillory::Custom {

// On the socket of a long cushion: each kind of pet has its own place there, and one pet at a time.
class TYCBeautyContestPetsSocketPosition : public TYResponse {
 public:
  Vector3 dogPosition, catPosition, hamsterPosition, birdsPosition, lizardPosition, slothPosition, bunnyPosition;

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& toy) override;

 private:
  void OnStarted();
  bool IsTaken(TYDraggableObject& toy, Vector2 position);
};

// A drinks machine can be touched only while a cup stands in it.
class TYCBeautyContestWaterFiller : public TYBehaviour {
 public:
  RComponent rJuiceMachine;  // the box for the finger
  RComponent rCupSocket;

 private:
  void OnStarted();
  void HandleRecieve() { SwitchMachine(true); }
  void HandleRemoved() { SwitchMachine(false); }
  void SwitchMachine(bool isOn);
};

}

namespace Tillory::Custom::BeautyContest {

// A picture turns round while something is being poured.
class TYCBeautyContestFlipSpriteX : public TYBehaviour {
 public:
  bool disabledFlipState = false;
  RComponent rWaterFillerComponent, rSpriteToFlip;

 private:
  void OnStarted();
  void WaterFiller_OnStartParticle() { Flip(!disabledFlipState); }
  void WaterFiller_OnStopParticle() { Flip(disabledFlipState); }
  void Flip(bool isFlipped);
};

// The effect on or below it plays while something is being filled.
class TYCBeautyContestWaterFillerBubbles : public TYBehaviour {
 public:
  [[needed]] Ref<Extensions::TYEWaterFiller> waterFiller;

 private:
  void OnStarted();
  void HandleStartFill() { particleSys->Play(); }
  void HandleStopFill() { particleSys->Stop(); }

  Ref<ParticleSystem> particleSys;
};

// A drawer with two looks. What lies in sockets beside them is within reach only while it is open.
class TYCBeautyContestSalonDrawer : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> drawerClosedClickable, drawerOpenedClickable;
  [[needed]] Ref<SceneObject> closedDrawerSceneObject, openedDrawerSceneObject;
  [[needed]] Ref<AudioClip> openSound, closeSound;

 private:
  void OnStarted();
  void Handle_DrawerClosedClickable();
  void Handle_DrawerOpenedClickable();
  void Show(bool isOpen);
};

// What comes back to the spawner beside it lies straight again.
class TYCResetTransformOnSpawn : public TYBehaviour {
 public:
  [[not_saved]] Ref<TYConstantSpawner> spawner;  // or else the one beside it
  Vector2 scaleTo{1, 1};                         // only stored
  float rotationTo = 0;

 private:
  void OnStarted();
  void HandleDraggableAdded(Sender sender, TYBehaviour& item);
};

// Hums from one tap to the next. An effect below it blows meanwhile.
class TYCBeautyContestPlaySoundLoopOnClick : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<AudioClip> sound;
  float volume = 1, pitch = 1;
  bool playOnAwake = false;

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &soundAC; }

 private:
  bool isOn = false;
  OwnSound soundAC{*this, sound, {.loop = true}};
};

}
