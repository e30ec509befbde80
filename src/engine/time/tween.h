#pragma once
#include <optional>
#include <string>

#include "engine/math.h"
#include "engine/objects/value.h"

namespace Tillory {

class SceneObject;

// How a change spreads over its time. Scene data holds the numbers.
// clang-format off
enum class Ease {
  easeInQuad, easeOutQuad, easeInOutQuad, easeInCubic, easeOutCubic, easeInOutCubic,
  easeInQuart, easeOutQuart, easeInOutQuart, easeInQuint, easeOutQuint, easeInOutQuint,
  easeInSine, easeOutSine, easeInOutSine, easeInExpo, easeOutExpo, easeInOutExpo,
  easeInCirc, easeOutCirc, easeInOutCirc, linear, spring,
  easeInBounce, easeOutBounce, easeInOutBounce, easeInBack, easeOutBack, easeInOutBack,
  easeInElastic, easeOutElastic, easeInOutElastic, punch
};
// clang-format on

// The share of the change that is done after a share of the time.
float ApplyEase(Ease ease, float share);

enum class Loop {
  none,
  loop,     // jumps back to the start after each pass
  pingPong  // returns the way it came
};

struct TweenSettings {
  // The goal, or the amount of a change; coordinates that aren't given are left alone.
  std::optional<Vector3> value;
  std::optional<float> x, y, z;
  std::optional<Color> color;
  std::optional<float> alpha;
  float time = 1;
  std::optional<float> speed;  // units or degrees a second, in place of a time
  float delay = 0;
  Ease easetype = Ease::easeOutExpo;
  Loop looptype = Loop::none;
  bool islocal = false;
  std::string name;
  // Methods called by name on every component of the target that has them; the target is the tweened object unless
  // another one is given.
  std::string onstart;
  Ref<SceneObject> onstarttarget;
  Value onstartparams;
  std::string onupdate;
  Ref<SceneObject> onupdatetarget;
  Value onupdateparams;
  std::string oncomplete;  // with a loop, after every pass
  Ref<SceneObject> oncompletetarget;
  Value oncompleteparams;
  bool ignoretimescale = false;

  bool operator==(const TweenSettings&) const = default;
};

enum class TweenKind : uint8_t { Move, Rotate, Scale, Punch, Shake, Color, Value };

struct TweenFilter {
  std::optional<TweenKind> kind;
  std::optional<std::string_view> name;
  bool childrenToo = false;
};

// Changes a property of an object over time:
//   Tween::MoveTo(object, {.x = 3, .time = 0.5f, .easetype = Ease::linear, .oncomplete = "HandleArrived"});
// A newer tween of the same kind and form takes over from the older one when it begins; an equal one changes nothing.
// Tweens go on when the routines of whoever started them are stopped. They stand still while their object is inactive.
class Tween {
 public:
  using Settings = const TweenSettings&;

  static void MoveTo(SceneObject& object, Settings settings);
  static void MoveBy(SceneObject& object, Settings settings);     // along the object's own axes
  static void MoveFrom(SceneObject& object, Settings settings);   // goes there at once and comes back
  static void RotateTo(SceneObject& object, Settings settings);   // degrees, the shorter way round
  static void RotateBy(SceneObject& object, Settings settings);   // full turns
  static void RotateAdd(SceneObject& object, Settings settings);  // degrees
  static void RotateFrom(SceneObject& object, Settings settings);
  static void ScaleTo(SceneObject& object, Settings settings);
  static void ScaleBy(SceneObject& object, Settings settings);
  static void ScaleFrom(SceneObject& object, Settings settings);
  // A jolt that swings out, or a tremble that calms down.
  static void PunchRotation(SceneObject& object, Settings settings);
  static void PunchScale(SceneObject& object, Settings settings);
  static void ShakePosition(SceneObject& object, Settings settings);
  static void ShakeRotation(SceneObject& object, Settings settings);
  static void ShakeScale(SceneObject& object, Settings settings);
  // What the object's renderers show: .color, or .alpha alone.
  static void ColorTo(SceneObject& object, Settings settings);
  static void ColorFrom(SceneObject& object, Settings settings);
  // Hands each value on the way to onupdate.
  static void ValueTo(SceneObject& object, float from, float to, Settings settings);
  static void ValueTo(SceneObject& object, Vector2 from, Vector2 to, Settings settings);
  static void ValueTo(SceneObject& object, const Vector3& from, const Vector3& to, Settings settings);
  static void ValueTo(SceneObject& object, const Color& from, const Color& to, Settings settings);

  // Those of an object, or of the whole game: all, or those of one kind or name. A stopped tween leaves its object
  // where it is and calls nothing.
  static void Stop(const SceneObject& object, const TweenFilter& which = {});
  static void Pause(const SceneObject& object, const TweenFilter& which = {});
  static void Resume(const SceneObject& object, const TweenFilter& which = {});
  static void StopAll(const TweenFilter& which = {});
  static void PauseAll(const TweenFilter& which = {});
  static void ResumeAll(const TweenFilter& which = {});
};

void RunTweens();

}
