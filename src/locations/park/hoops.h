#pragma once
#include "engine/time/tween.h"
#include "locations/park/game.h"
#include "locations/park/streak.h"

// Balls are flicked into hoops that slide to and fro.
namespace Tillory::Custom {

class TYCFrosk1BasketballClock;
class TYCFrosk1BasketballNet;
class TYCFrosk1SpawnAnimation;

// Balls, hoops and the clock lie below it, and find it there.
class TYCFrosk1BasketballGame : public TYCFrosk1Game {
 public:
  [[not_saved]] std::vector<Ref<TYCFrosk1BasketballNet>> nets;
  [[not_saved]] Ref<TYCFrosk1BasketballClock> clock;
  [[not_saved]] Ref<AudioClip> scoreTwoSound;   // at the third basket in a row and all that follow
  [[not_saved]] Ref<AudioClip> scoreMoreSound;  // at the second one
  [[not_saved]] float streakTime = 1;           // seconds from one to the next, at most

  using TYCFrosk1Game::AddPoint;
  void StartGame() override;
  void StopGame() override;
  void AddPoint(int32_t value, Vector3 moveFrom) override;
  void SetNetsMove(bool value);
  void SetClockActive(bool value);

 protected:
  void OnStarted() override;

 private:
  void HandleRoomChanged();

  Streak scoreStreak;
};

// Pops up anywhere in the booth while a game is played, and gives time to who hits it.
class TYCFrosk1BasketballClock : public TYBehaviour {
 public:
  // Where in the world: its booth stands there.
  static constexpr Vector2 limitsX{605.537f, 611.f}, limitsY{0.5f, 5.98f};
  static inline Ref<TYCFrosk1BasketballGame> game;

  [[not_saved]] int32_t timeBonus = 5;               // seconds
  [[not_saved]] float showDelay = 5, hideDelay = 5;  // seconds until it comes, and until it goes
  [[not_saved]] Ref<AudioClip> hitSound;
  [[not_saved]] std::vector<Ref<Collider>> colliders2D;       // or else all on it and below
  [[not_saved]] Ref<TYCFrosk1SpawnAnimation> spawnAnimation;  // or else its own

  static bool IsGamePlaying();
  void SetSelfActive(bool value);  // whether it can be hit; it shows by its scale
  void ShowInvoke();
  void Show();
  void Hide();

 private:
  void OnStarted();
  void OnTriggerBegan(Collider& other);
  void HideInvoke();
  void PlaySpawnAnimation();
  void PlayHideAnimation();
  void OnScaled();

  bool setActive = false;
  bool canBeHit = false;
};

// A hoop. It scores when a ball falls through, and its net swings when one strikes it.
class TYCFrosk1BasketballNet : public TYBehaviour {
 public:
  struct HitAnimation {
    Ref<SceneObject> target;
    Vector3 defaultRotation, rotation_ping, rotation_pong;  // at rest, and at both ends of a swing
    float forceDecrementInPercent = 0;                      // by which each swing is slower than the last one
    float forceMultiplier = 0;                              // degrees a second, for a strike by one unit a second
    float minForceToAnimate = 0;                            // a slower swing to the first end isn't begun
    Ease easeType{};
    [[not_saved]] bool isPlaying = false;
  };
  struct ScoreAnimation {
    Ref<SceneObject> target;
    Vector3 scaleAmount;
    float time = 0;  // seconds
    [[not_saved]] bool isPlaying = false;
  };

  static inline Ref<TYCFrosk1BasketballGame> game;

  [[not_saved]] Vector3 limitLeft, limitRight;  // where in the world it turns back
  [[not_saved]] float speed = 1;
  [[not_saved]] Ease easyType = Ease::linear;
  [[not_saved]] bool moveFromStart = false;  // without a game, too
  [[not_saved]] HitAnimation hitAnimation;
  [[not_saved]] ScoreAnimation scoreAnimation;
  [[not_saved]] int32_t pointValue = 1;
  [[not_saved]] std::vector<Ref<AudioClip>> bounceSounds;
  [[not_saved]] float bounceSoundsCooldown = 0.1f;  // seconds

  void MoveRight() { Slide(limitRight, "MoveLeft"); }
  void MoveLeft() { Slide(limitLeft, "MoveRight"); }
  void StopMove();
  void StartMove(bool moveFromRandomPosition);
  Vector3 GetRandomPosition() const;

  // For its own tweens.
  void RotatePing(float speed);
  void RotatePong(float speed);
  void FinishScoreAnimation() { scoreAnimation.isPlaying = false; }

 private:
  void OnStarted();
  void OnTriggerBegan(Collider& other);
  void OnContactBegan(const Contact& contact);
  void Slide(const Vector3& end, std::string_view next);
  void PlayScoreAnimation();
  void PlayHitAnimation(float force);
  void Swing(const Vector3& end, float speed, float leastSpeed, std::string_view next);
  void PlayBounceSound();

  double nextBounceSound = 0;
};

// A zone around the hoops. A ball that comes into it passes through some colliders from now on and bumps into others,
// and is drawn elsewhere: in front of the hoops on its way up, and between their fronts and backs on its way down.
class TYCFrosk1BasketballLevel : public TYBehaviour {
 public:
  [[not_saved]] std::vector<Ref<Collider>> addColliders, ignoreColliders;
  [[not_saved]] Ref<SceneObject> addNet, ignoreNet;  // these go to other layers, for all balls
  [[not_saved]] std::string collisionLayerMask, ignoreLayerMask;
  [[not_saved]] int32_t sortingOrder = 0;

 private:
  void OnTriggerBegan(Collider& other);
};

}
