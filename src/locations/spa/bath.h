#pragma once
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

// Water, hot and cold.
namespace Tillory::Custom {

// A whirlpool. Between its two looks lies a way, which runs towards what isOn says.
class TYCSpaJacuzzi : public Extensions::TapSwitch {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> part;
  // Two looks each of two buttons: lit while it is on, and while it is off.
  RSceneObject buttonOnOn, buttonOnOff, buttonOffOn, buttonOffOff;
  Ref<AudioClip> loop;
  RComponent animLoopOff, animLoopOn, animGoingOn [[needed]];  // of TYEObjectAnimation
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void OnStarted() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void Show() override;
  OwnSound* SoundWhileOn() override { return &sound; }

 private:
  using Frames = Extensions::TYEObjectAnimation;
  void AnimGoingOn_onStartAnimReached() { ShowAtRest(false); }
  void AnimGoingOn_onEndAnimReached() { ShowAtRest(true); }
  void ShowAtRest(bool isOpen);

  OwnSound sound{*this, loop, {.loop = true}};
};

// Its water: what is held over it dissolves, and colours it by its name.
class TYCSpaJacuzziColor : public TYResponse {
 public:
  Ref<AudioClip> pouringSound;
  std::vector<RSceneObject> bubbles;  // what takes the colour: bubbles, and the water
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> part;
  // In the world: where the side tables are, from and to. What is held there goes beside them.
  Vector2 leftTableLimits, rightTableLimits;

  void ChangeColor(Color desiredColor);

 protected:
  void OnDraggableEnterOverMe(TYSocket& socket, TYDraggableObject& bomb, Vector2 position) override;

 private:
  void OnBeforeSave() { Drag_OnPointerUp(); }
  void AnimEndReached();
  void Drag_OnPointerUp();
  void Release(float cooldown);
  void CancelCooldown();

  OwnSound pouring{*this, pouringSound, {.loop = true}};
  Ref<TYDraggableObject> drag, dissolved;
  bool onCd = false;
};

// A place for a side table. Its shadow shows while one is held; while one stands here, things stay on it.
class TYCSpaJacuzziTable : public TYResponse {
 public:
  RComponent table1, table2;
  [[needed]] Ref<SpriteRenderer> tableInSocket;  // edges below it are the table's top

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& table) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& table) override;

 private:
  void OnStarted();
  void OnBeforeSave() { Table_OnPointerUp(); }
  void Table_OnPointerDown() { tableInSocket->SetEnabled(true); }
  void Table_OnPointerUp() { tableInSocket->SetEnabled(false); }
  void SetTop(bool isThere);
};

// A stove that hisses when a ladle comes over it. Its thermometer swings, and creeps back.
class TYCSpaSauna : public TYResponse {
 public:
  RSceneObject indicator [[needed]];
  Ref<Extensions::TYEInstantiateParticleSystem> burstPart;
  Ref<AudioClip> burstSound;

 protected:
  void OnDraggableEnterOverMe(TYSocket& socket, TYDraggableObject& ladle, Vector2 position) override;

 private:
  static constexpr float restAngle = 110;
  void OnBeforeSave();
  Routine IndicatorWorking();
  void Turn();

  float temperature = restAngle;
  RoutineHandle creeping;
};

// A TYCHomeSoundController beside its water is heard while that runs.
class TYCSpaShower : public Extensions::TapSwitch {
 public:
  bool isOn = false;
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> particle;
  RSceneObject rotateThis [[needed]];

  void CallChangeState(bool active);

 protected:
  bool& IsOn() override { return isOn; }
  bool SwitchesOnRelease() const override { return true; }
  void OnStarted() override;
  void Show() override;
  void Switched() override;

 private:
  Routine ChangeState(bool active);

  RoutineHandle turning;
};

}
