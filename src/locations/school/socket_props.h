#pragma once
#include "core/pool/references.h"
#include "core/response.h"
#include "core/sockets/hovering.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// What does something while a socket holds a thing, or when one is held over it or handed out.
namespace Tillory::Custom {

// A ball on a string swings between two places as long as somebody stands in one of them.
class TYCSchoolMovingBall : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> left, right;
  RSceneObject stringWithBall;

 private:
  void OnStarted();
  void Watch();
  Routine Swing();

  bool isPlaying = false;
};

// A lamp in whose light a pot can be sown. Elsewhere its seed hole is shut.
class TYCSchoolPlantGrowing : public Extensions::TapSwitch {
 public:
  RSceneObject offIndicator, lightray;
  Ref<TYSocket> potSocket;
  bool isOn = false;

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;

 private:
  void PotSocket_OnReceivedObject(Sender, TYDraggableObject& pot) { OpenPot(pot, isOn); }
  void PotSocket_OnRemovedObject(Sender, TYDraggableObject& pot) { OpenPot(pot, false); }
  static void OpenPot(TYDraggableObject& pot, bool isOpen);
};

// A podium: a fanfare for whoever steps onto it.
class TYCSchoolSocketAcceptPlaySound : public TYResponse {
 public:
  Ref<AudioClip> sound;
  bool loop = false;  // until they step down
  Ref<Extensions::TYEInstantiateParticleSystem> part;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;

 private:
  void OnStarted() { audContr.SetLoop(loop); }

  OwnSound audContr{*this, sound};
};

// A test paper: a pen that is held over it gives a mark in its own colour, by its name.
class TYCSchoolWriteOnPaper : public TYBehaviour {
 public:
  RSceneObject blueGrade, redGrade, yellowGrade;

 private:
  void OnStarted();
  void HoverArea_OnDraggableEnterRegion(Sender sender, TYDraggableObject& pen, Vector2 position);
};

// Beside a spawner: heard whenever it hands something out.
class TYCSchoolPlaySoundOnTrayFoodSpawn : public TYBehaviour {
 public:
  Ref<AudioClip> spwnSound;

 private:
  void OnStarted();
  void Spwner_OnDraggableSpawned();
};

}
