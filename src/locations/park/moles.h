#pragma once
#include "core/motions.h"
#include "locations/park/game.h"

namespace Tillory {
class Sprite;
class SpriteRenderer;
}

// Moles pop out of their holes, and a finger sends them back. A clock on a mole's head gives time, a rain cloud takes
// some.
namespace Tillory::Custom {

class TYCFrosk1Mole;

// What the game and all its moles share. The game that is created last sets it.
class TYCFrosk1WhackAMoleSettings : public TYCFrosk1Game {
 public:
  static inline Event<TYCFrosk1Mole&> onHitMole;
  static inline Vector2 popupFrom{0, -0.4f}, popupTo{0, 1};  // in its hole: down, and up
  static inline float popupSpeed = 1, hideSpeed = 1;         // units a second
  static inline float afkTime = 1;                           // seconds that it stays up
  static inline float spawnIntervall = 1;                    // seconds from one mole to the next
  static inline float hideDelay = 0.1f;                      // seconds from a hit to its way down
  static inline Ref<Sprite> moleNormalSprite, moleHitSprite;
  static inline float timeBonusChance = 20;  // per cent
};

class TYCFrosk1WhacAMole : public TYCFrosk1WhackAMoleSettings {
 public:
  [[not_saved]] int32_t pointPerHit = 1;
  // Its own values of what is shared.
  [[not_saved]] Vector2 popupFromm{0, -0.4f}, popupToo{0, 0.2f};
  [[not_saved]] float popupSpeedd = 1, hideSpeedd = 1, afkTimee = 1, spawnIntervalll = 1, hideDelayy = 0.1f;
  [[not_saved]] Ref<Sprite> moleNormalSpritee, moleHitSpritee;
  [[not_saved]] int32_t timeBonusSecondss = 5;

  [[property(PopupSpeed, PopupSpeed, SetPopupSpeed)]] float PopupSpeed() const { return popupSpeedd; }
  void SetPopupSpeed(float value) { popupSpeed = popupSpeedd = value; }
  [[property(HideSpeed, HideSpeed, SetHideSpeed)]] float HideSpeed() const { return hideSpeedd; }
  void SetHideSpeed(float value) { hideSpeed = hideSpeedd = value; }
  [[property(AfkTime, AfkTime, SetAfkTime)]] float AfkTime() const { return afkTimee; }
  void SetAfkTime(float value) { afkTime = afkTimee = value; }
  [[property(SpawnIntervall, SpawnIntervall, SetSpawnIntervall)]] float SpawnIntervall() const {
    return spawnIntervalll;
  }
  void SetSpawnIntervall(float value) { spawnIntervall = spawnIntervalll = value; }

  void StartGame() override;
  void StopGame() override;

 private:
  void OnCreated();
  void HandleOnHitMoleEvent(TYCFrosk1Mole& mole);
  Routine Game();

  RoutineHandle gameRoutine;
};

// One mole, below its hole. It begins switched on, and hides as it starts.
class TYCFrosk1Mole : public TYBehaviour {
 public:
  bool isActive = false;
  // Above its head; it has both or none.
  [[not_saved]] Ref<SpriteRenderer> timeBonusSpriteRenderer, bombSpriteRenderer;
  [[not_saved]] Ref<AudioClip> baseHitSound, baseClockHitSound, baseBombHitSound;
  [[not_saved]] std::vector<Ref<AudioClip>> miscHitSounds, hideSounds;

  void Spawn();
  void Popup();
  void Hide();
  void Hit(float hideDelay);
  void Reset();
  void Stop() { StopRoutine(moving); }

  void SetTimeBonusEnabled(bool value);
  // 1 for a clock, -1 for a cloud.
  bool HasTimeBonus(int32_t& timeMultiplier) const;
  Vector3 TimeBonusSpriteRendererPosition() const;

 private:
  using Settings = TYCFrosk1WhackAMoleSettings;
  void OnStarted();
  void OnDestroyed();
  void OnPointerPressed(Vector2) { Hit(Settings::hideDelay); }
  void SetActiveEnabled(bool value);
  void SetSprite(const Ref<Sprite>& sprite);
  void PlayHitSounds();
  Motion GoTo(Vector2 place, float speed);
  Routine Rise();
  Routine Sink();
  Routine Flee(float delay);

  Ref<SpriteRenderer> spriteRenderer;
  bool canBeHit = false;
  RoutineHandle moving;
};

struct TYCFrosk1MoleFactory {
  static inline std::vector<Ref<TYCFrosk1Mole>> moles;
  static inline std::vector<Ref<TYCFrosk1Mole>> inactiveMoles;  // those that are down

  static Ref<TYCFrosk1Mole> GetRandomInactiveMole();
};

// Strikes where a mole was hit.
class TYCFrosk1WhacAMoleHammer : public TYBehaviour {
 public:
  bool isAnimating = false;
  [[not_saved]] Vector3 defaultRotateFrom, defaultRotateTo;
  [[not_saved]] Vector3 defaultOffset;  // from the mole
  [[not_saved]] float defaultTime = 1;
  [[not_saved]] float defaultDelay = 0.1f;
  [[not_saved]] Ease easeType = Ease::linear;

 private:
  void OnStarted();
  void OnHitMoleHandler(TYCFrosk1Mole& mole);
  void Show(bool isShown);
  Routine AttendHit(Vector3 place);

  Ref<SpriteRenderer> spriteRenderer;
  RoutineHandle swinging;
};

// Makes the moles quicker while a game lasts.
class TYCFrosk1WhacAMoleLevels : public TYBehaviour {
 public:
  [[not_saved, needed]] Ref<TYCFrosk1WhacAMole> game;
  [[not_saved]] float changeValue = 0.1f;
  [[not_saved]] int32_t changeCount = 5;
  [[not_saved]] float changeDelay = 10;  // seconds

 private:
  struct Speeds {
    float popupSpeed = 1, hideSpeed = 1, afkTime = 1, spawnIntervall = 1;
  };
  void OnStarted();
  void OnStartGame() { startLevels = StartRoutine(StartLevels()); }
  void OnStopGame();
  void Set(const Speeds& speeds);
  Routine StartLevels();

  Speeds speeds;  // as they are at the start
  RoutineHandle startLevels;
};

}
