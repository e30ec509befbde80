#pragma once
#include "core/motions.h"
#include "extensions/household/hose.h"
#include "locations/park/game.h"

namespace Tillory {
class SpriteRenderer;
}

// The strength tester: a marker runs up and down a column, and a blow of the hammer says how high the bar grows.
namespace Tillory::Custom {

class TYCMallButton;

// What lights the lamps that it passes on its way up.
class TYCFrosk1HammerGameIndicator : public Behaviour {
 public:
  bool isMovingUp = false;
};

class TYCFrosk1HammerGameAim : public TYCFrosk1HammerGameIndicator {
 public:
  [[not_saved, needed]] Ref<Transform> limit_lower, limit_upper;  // no power, and all of it
  [[not_saved]] float speed = 1;                                  // units a second
  [[not_saved]] Ease easetype = Ease::linear;
  [[not_saved]] Ref<AudioClip> aimLoopSound;

  float Power() const;  // from 0 to 1
  void SetEnabled(bool value) { value ? StartMove() : StopMove(); }
  void PauseMove();

 private:
  void StartMove();
  void StopMove();
  Motion GoTo(const Transform& limit);
  Routine Run();
  Routine GoDown();

  OwnSound loop{*this, aimLoopSound, {.loop = true}};
  RoutineHandle moving;
};

// Grows as far as the blow was strong.
class TYCFrosk1HammerGameScore : public TYCFrosk1HammerGameIndicator {
 public:
  Event<> onReset, onFinish;              // it begins to shrink; it is gone
  [[not_saved]] float animationTime = 1;  // seconds, each way
  [[not_saved]] Ease easetype = Ease::linear;
  [[not_saved]] float afkTime = 3;  // seconds at full length
  [[not_saved]] Ref<AudioClip> startScoreSound;

  bool IsHit() const { return isHit; }
  void PlayAnimation(float power);
  void ResetImmediate();

 private:
  Routine Show(float power);
  Routine Shrink(float delay);

  bool isHit = false;
  RoutineHandle showing;
};

// It strikes where it is let go over a pad, or else goes back to its rack.
class TYCFrosk1HammerGameHammer : public TYInteractive {
 public:
  Event<> onTakeHammer, onResetHammer, onHitHammer;
  float hitTime = 1;                                             // seconds
  [[not_saved, needed]] Ref<TYSocket> defaultPlace;              // the rack
  [[not_saved, needed]] Ref<Transform> limit_left, limit_right;  // the lower left and the upper right corner
  [[not_saved]] float defaultRotation = 0, overHitareaRotation = 45;
  [[not_saved]] Vector3 hitRotateFrom, hitRotateTo;
  [[not_saved]] Ease easetype = Ease::linear;
  [[not_saved]] float hitTriggerDelay = 1;  // the share of hitTime after which the blow lands
  [[not_saved]] Ref<AudioClip> prepareSound, hitSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnBeforeSave();
  bool Hit();
  void Reset();
  void AddToPlace();
  void Tilt(float degrees);
  Routine Strike();

  Ref<TYSocket> hitSocket;  // over which it is held
  RoutineHandle striking;
};

class TYCFrosk1HammerGameLight : public Behaviour {
 private:
  void OnStarted();
  void OnTriggerBegan(Collider& other);
  void OnTriggerEnded(Collider& other);
  void SetLightsEnabled(bool value);

  std::vector<Ref<SpriteRenderer>> sprites;
};

class TYCFrosk1HammerGameMachine : public TYBehaviour {
 public:
  [[not_saved, needed]] Ref<TYCFrosk1HammerGameAim> aim;
  [[not_saved, needed]] Ref<TYCFrosk1HammerGameHammer> hammer;
  [[not_saved, needed]] Ref<TYCFrosk1HammerGameScore> score;
  [[not_saved, needed]] Ref<TYSocket> hitArea;
  [[not_saved]] Ref<TYCMallButton> button;

 private:
  void OnStarted();
  void Hammer_OnTake();
  void Hammer_OnReset() { aim->SetEnabled(false); }
  void Hammer_OnHit();
  void Score_onFinish();
  void SetHitAreaEnabled(bool isOn);
};

class TYCFrosk1HammerGameHose : public Extensions::TYEHose {
 public:
  Vector2 endOffset;

  void MoveRope(Vector2 endPosition) override { TYEHose::MoveRope(endPosition + endOffset); }
};

// A game in which the aim swings to and fro. Content scores: what hangs from the aim calls AddPoint.
class TYCFrosk1HammerGamePrototype : public TYCFrosk1Game {
 public:
  [[not_saved, needed]] Ref<SceneObject> aim;
  [[not_saved]] Vector3 startRotation{0, 0, 40}, endRotation{0, 0, -40};
  [[not_saved]] float speed = 1;  // degrees a second
  [[not_saved]] Ease easyType = Ease::easeInQuad;

  void StartGame() override;
  void StopGame() override;

 protected:
  void PlayButton_OnPointerDown(Sender sender, Vector2 position) override;
};

}
