#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// A chain of lamps that plays a pattern; a tap switches to the next one.
class TYCMallLightAnimation : public TYInteractive {
 public:
  enum class Style { Sequence, EachSecond, Fade, FadeEachSecond, SequenceFast };
  static constexpr int StylesCount = 5;

  std::vector<Ref<SpriteRenderer>> items;  // the lit lamps, in order
  Style style = Style::Sequence;
  float switchDelay = 0.4f;
  float fadeSwitchDelay = 1;  // seconds between the beginnings of two fades
  float fadeDuration = 2;
  bool isPlaying = false;
  bool playAtStart = false;
  bool playRandomAtStart = false;

  void Play();
  void Stop();
  void SetStyle(int value);  // unless there is no such one
  void SetStyle(Style value) { SetStyle(static_cast<int>(value)); }
  static bool ContainsStyle(Style value) { return value >= Style::Sequence && value <= Style::SequenceFast; }
  bool IsOutOfStyles() const { return static_cast<int>(style) >= StylesCount; }
  void SetAllEnable(bool value);
  void SetAllAlpha(int value);  // 0 or 1

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Fade(bool inTurns);
};

// A wall of lights whose columns dance for a while after a tap.
class TYCMallWaveEffect : public TYInteractive {
 public:
  struct Column {
    std::vector<Ref<SceneObject>> rows;  // the first ones are dark most often
  };

  std::vector<Column> columns;
  float duration = 10;
  float delay = 0.1f;  // seconds a step
  [[not_saved]] bool isPlaying = false;

  void Play();
  void Stop();  // all are lit

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnDisabled();
  Routine Walk(std::vector<Ref<SceneObject>> rows);
  Routine StopLater();
};

}
