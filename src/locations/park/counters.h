#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/time/tween.h"

namespace Tillory {
class ParticleSystem;
class WorldText;
}
namespace Tillory::Extensions {
class TYEDataHolder;
class TYEInstantiateParticleSystem;
}

// What a booth's game counts with.
namespace Tillory::Custom {

class TYCFrosk1Game;

// A counter to which its values fly: a text such as +5 goes from the place of a hit to here, and counts as it arrives.
class TYCFrosk1Transaction : public TYBehaviour {
 public:
  [[not_saved]] Ref<SceneObject> transactionTemplate;  // with a WorldText; without a template values count at once
  [[not_saved]] Ref<Transform> transactionInstanceParent;
  [[not_saved]] Ease easeType = Ease::linear;
  [[not_saved]] float transactionSpeed = 2;  // units a second
  [[not_saved]] bool useColors = false;
  [[not_saved]] Color positiveValueColor, negativeValueColor;

  virtual void Add(int32_t value) = 0;
  void Add(int32_t value, Vector3 moveFrom);

 protected:
  TYCFrosk1Transaction() = default;

 private:
  Routine Fly(Ref<SceneObject> text, int32_t value);
};

class TYCFrosk1Points : public TYCFrosk1Transaction {
 public:
  [[not_saved]] Ref<WorldText> textField;
  [[not_saved]] std::string defaultText;  // before the first point
  [[not_saved]] std::string afterText = "p";
  [[not_saved]] Ref<TYCFrosk1Game> game;  // counts only while that is played

  using TYCFrosk1Transaction::Add;
  void Add(int32_t value) override;
  void Reset();
  int32_t CurrentPoints() const { return currentPoints; }
  virtual Ref<WorldText> TextField() const;

 private:
  void OnStarted() { Reset(); }
  void Show(const std::string& text);

  int32_t currentPoints = 0;
};

// Counts a game's seconds down. It needs its text: without one the game ends as it begins.
class TYCFrosk1Timer : public TYCFrosk1Transaction {
 public:
  Delegate onTimerFinish;  // also when it is stopped
  [[not_saved]] Ref<WorldText> textField;
  [[not_saved]] std::string defaultText;  // while it rests

  using TYCFrosk1Transaction::Add;
  void Add(int32_t value) override;
  void StartTimer(float time);
  void StopTimer();

 private:
  void OnStarted() { Show(defaultText); }
  Routine CountDown(float time);
  void SetTime(float seconds);
  void Show(const std::string& text);

  bool isTimerRunning = false;
  RoutineHandle countDown;
  float currentTime = 0;
};

// The best score of all. It outlasts a restart in a TYEDataHolder, which lies below the room's SaveHierarchy.
class TYCFrosk1HighScore : public TYBehaviour {
 public:
  int32_t highScore = 0;
  [[not_saved]] Ref<WorldText> textField;
  [[not_saved]] RComponent rDataHolder;
  [[not_saved]] Ref<TYEInstantiateParticleSystem> instantiateParticleSystem;  // plays at a new one

  void UpdateHighScore(int32_t value);
  void ResetHighScore();

 private:
  void OnStarted();
  void HandleAfterLoad();
  void Show();

  Ref<TYEDataHolder> dataHolder;
};

}
