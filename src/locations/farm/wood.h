#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory {
class ParticleSystem;
}
namespace Tillory::Core {
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// From the big log to the fire. Things are known by their names: "Axe_", "Log_big" and "Log".
namespace Tillory::Custom::FarmHouse {

// A chopping block. An axe that is put on the log there splits it into three. On the bare block it stays stuck.
class TYCLogAndAxeSocket : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> axeSocket;       // on top of a log; its box is on only while one lies there
  [[needed]] Ref<TYSocket> logorAxeSocket;  // the block
  Ref<TYClickSpawner> logSpawner1, logSpawner2, logSpawner3;
  Ref<Extensions::TYEInstantiateParticleSystem> puffPart, splinterPart;
  float resetPosForAxe = 0;                  // degrees, when it leaves either socket
  Vector2 axePosInLogSock, axePosInAxeSock;  // from these
  Ref<AudioClip> chopSound;

  bool LogOrAxe_SocketValidateDraggable(TYDraggableObject& toy, Vector2 position) const;  // true: not for it
  bool Axe_SocketValidateDraggable(TYDraggableObject& toy, Vector2 position) const;
  void PlaySound();  // with splinters
  void PlaySplinterParticle();

 private:
  void OnCreated();
  void OnStarted();
  void HandleDraggableHoldOverMe(Sender, TYDraggableObject& axe, Vector2);
  void LogorAxeSocket_OnReceivedObject(TYSocket&, TYDraggableObject& toy);
  void LogorAxeSocket_OnRemovedObject(TYSocket&, TYDraggableObject& toy);
  void AxeSocket_OnReceivedObject(TYSocket&, TYDraggableObject& axe);
  void AxeSocket_OnRemovedObject(TYSocket&, TYDraggableObject& axe);
  Routine Chop(Ref<TYDraggableObject> axe);
  void DestroyingLog();
  void SetLogTouchable(bool isTouchable);

  RoutineHandle chopping;
};

// A bucket for logs. One picture of a log shows for each that it holds.
class TYCLogBucket : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  std::vector<Ref<SpriteRenderer>> logSprites;
  int32_t index = 0;  // how many show

 private:
  void OnStarted();
  void OnFrame();
  void HandleRecievedObject(TYSocket&, TYDraggableObject& toy);
};

// A fireplace. A tap or a log lights it, another log makes it blaze, and after two minutes it has burnt down.
class TYCFirePlace : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<TYSocket> logSocket;
  std::vector<Ref<ParticleSystem>> particles;                           // small flames
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> partInst;  // likewise
  Ref<Extensions::TYEInstantiateParticleSystem> bigFire, bigFire1;
  Ref<AudioClip> sound;
  bool fireIsOn = false;

 private:
  void OnStarted() override;
  bool& IsOn() override { return fireIsOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &ac; }
  void HandleRecievedObject(TYSocket&, TYDraggableObject& toy);
  void SetBlazing(bool isBlazing);
  Routine StopFire();

  OwnSound ac{*this, sound, {.loop = true}};
};

}
