/*
 * Changes places, turns, scales, colours or plain values over time. The functions of Tween only
 * add a RunningTween to one list, and RunTweens() moves them on; a From tween alone touches its
 * object as soon as it is made. Each tween waits out its delay, makes an older one of the same
 * kind and form yield, reads its start in Begin() and then goes through Show() until it ends or
 * loops. Callbacks may start and stop tweens in the middle of a pass, so stopping only sets a
 * flag, and entries are erased after the pass.
 */
#include "engine/time/tween.h"

#include <cmath>
#include <memory>
#include <vector>

#include "engine/drawing/renderer.h"
#include "engine/objects/scene_object.h"
#include "engine/time/due.h"

namespace Tillory {

// ---- Eases

static float EaseInBounce(float share) {
  // Four parabolas, each lower than the one after it.
  float t = 1 - share;
  // steepness is 2.75 squared, which makes neighbouring arcs meet at 1: at t = 2 * unit the second
  // gives 0.25 + 0.75 and the third 0.0625 + 0.9375.
  constexpr float steepness = 7.5625f, unit = 1 / 2.75f;
  float middle = t < unit ? 0 : t < 2 * unit ? 1.5f * unit : t < 2.5f * unit ? 2.25f * unit : 2.625f * unit;
  float height = t < unit ? 0 : t < 2 * unit ? 0.75f : t < 2.5f * unit ? 0.9375f : 0.984375f;
  // Turned round in time and in height, so the bounces come at the start and not at the end.
  return 1 - (steepness * (t - middle) * (t - middle) + height);
}

// Each family is given by its first half; the others are made from it.
static float EaseIn(Ease family, float t, float overshoot) {
  switch (family) {
    case Ease::easeInQuad:
      return t * t;
    case Ease::easeInCubic:
      return t * t * t;
    case Ease::easeInQuart:
      return t * t * t * t;
    case Ease::easeInQuint:
      return t * t * t * t * t;
    case Ease::easeInSine:
      return 1 - std::cos(t * pi / 2);
    case Ease::easeInExpo:
      // exp2(-10) is about 0.001 and not 0, so the start is set by hand.
      return t <= 0 ? 0 : std::exp2(10 * (t - 1));
    case Ease::easeInCirc:
      return 1 - std::sqrt(std::max(0.f, 1 - t * t));
    case Ease::easeInBounce:
      return EaseInBounce(t);
    case Ease::easeInBack:
      // Backs away first: below 0 until t is about 0.63, and lowest near 0.42 with about -0.1.
      return t * t * ((overshoot + 1) * t - overshoot);
    case Ease::easeInElastic:
      // The shift of 0.075 is a quarter of the period of 0.3, so that it ends on a peak: -sin(-pi
      // / 2) is 1.
      return t <= 0 ? 0 : -std::exp2(10 * (t - 1)) * std::sin((t - 1 - 0.075f) * 2 * pi / 0.3f);
    default:
      return t;
  }
}

// Starts at 0, swings with a period of 0.3 and loses half its height with each tenth of the time.
static float Swing(float t) { return std::exp2(-10 * t) * std::sin(t * 2 * pi / 0.3f); }

float ApplyEase(Ease ease, float t) {
  if (ease == Ease::linear) return t;
  if (ease == Ease::punch) return Swing(t);
  if (ease == Ease::spring) {
    float rest = 1 - t;
    // At t = 0 both summands are 0, and at t = 1 rest is 0 and only t remains. In between it
    // overshoots, to about 1.05 at t = 0.5.
    return (std::sin(t * pi * (0.2f + 2.5f * t * t * t)) * std::pow(rest, 2.2f) + t) * (1 + 1.2f * rest);
  }
  // Relies on the order of the enum: families stand in threes of in, out and both, counted from 0
  // before linear and from easeInBounce after it. half is the place within the three.
  int number = static_cast<int>(ease), first = ease < Ease::linear ? 0 : static_cast<int>(Ease::easeInBounce);
  int half = (number - first) % 3;
  auto family = static_cast<Ease>(number - half);
  switch (half) {
    case 0:
      return EaseIn(family, t, 1.70158f);
    case 1:
      // The first half run backwards and upside down: for the quadratic family t = 0.25 gives 1 -
      // 0.75 * 0.75 = 0.4375.
      return 1 - EaseIn(family, 1 - t, 1.70158f);
    default:
      // Two copies of half the size that meet at 0.5. Halving would halve the overshoot too, and
      // the larger factor brings it back to about a tenth.
      return t < 0.5f ? EaseIn(family, t * 2, 2.59491f) / 2 : 1 - EaseIn(family, 2 - t * 2, 2.59491f) / 2;
  }
}

// ---- One tween

namespace {

// Kind and form together decide which tweens replace each other. Position, Rotation and Scale are
// there for punches and shakes, so that a punch of the scale doesn't end one of the rotation. The
// last four tell CallUpdate() which type to hand out.
enum class TweenForm : uint8_t { To, From, By, Add, Position, Rotation, Scale, Number, Flat, Deep, Color };
enum class TweenProperty : uint8_t { Position, Rotation, Scale, Color, Value };

// A renderer's colour on its way.
struct Tint {
  Ref<Component> renderer;
  const FieldInfo* field;
  Color from, to;

  // The renderer must still exist: Begin() and Show() check it before they come here.
  Color Read() const {
    FieldAccess access(*field, renderer.Get());
    return *static_cast<const Color*>(access.Get());
  }
  void Write(const Color& color) const {
    FieldAccess access(*field, renderer.Get());
    *static_cast<Color*>(access.Get()) = color;
    access.Store();
  }
};

class RunningTween {
 public:
  RunningTween(SceneObject& object, TweenKind kind, TweenForm form, TweenProperty property,
               const TweenSettings& settings, const Vector4& from = {}, const Vector4& to = {});
  void Advance();
  bool Matches(const SceneObject* on, const TweenFilter& which) const;

  // Set when the delay is over and the start has been claimed. Until then the tween makes no other
  // one yield.
  bool isBegun = false;
  // Time that passes meanwhile isn't added to elapsed, so the tween goes on where it was held.
  bool isPaused = false;
  // Final: nothing sets it back, and the end of the next pass erases the tween.
  bool isStopped = false;

 private:
  bool HasGoal() const { return form == TweenForm::To || form == TweenForm::From; }
  bool TakesOver();
  float Begin();
  void Show(float share, float progress);
  void ShowGoal(float share);
  void ShowOffset(const Vector3& offset);
  void CallUpdate(float share);
  void CallBack(const std::string& method, const Ref<SceneObject>& target, const Value& argument) const;

  Vector3 Given(const Vector3& otherwise) const;
  Vector3 Read() const;
  void Write(const Vector3& value) const;
  void FindTints();
  Color GivenColor(const Color& otherwise) const;

  Ref<SceneObject> object;
  TweenKind kind;
  TweenForm form;
  TweenProperty property;
  // True in the rounds of a ping-pong that lead from the goal back to the start.
  bool goesBack = false;
  TweenSettings settings;
  int64_t created = Clock::Frame();
  // Seconds into the current round; a delay of 2 makes it begin at -2.
  double elapsed;
  // Length of a round. Known only after Begin(), since a speed needs the distance first.
  float seconds = 0;

  // With a goal: from where to where. Otherwise the goal is the amount, and the start is where the object would be
  // without this tween: what others change meanwhile, `written` tells from its own work.
  Vector3 start, goal, written;
  Quaternion startTurn, writtenTurn;
  Vector4 fromValue, toValue;
  // Filled by the constructor for From and by Begin() for To.
  std::vector<Tint> tints;
};

// Holds pointers, so that a tween in the middle of Advance() stays in its place when its callback
// starts another and the vector grows.
std::vector<std::unique_ptr<RunningTween>> tweens;

RunningTween::RunningTween(SceneObject& object, TweenKind kind, TweenForm form, TweenProperty property,
                           const TweenSettings& settings, const Vector4& from, const Vector4& to)
    : object(object),
      kind(kind),
      form(form),
      property(property),
      settings(settings),
      elapsed(-settings.delay),
      fromValue(from),
      toValue(to) {
  if (form != TweenForm::From) return;
  // It goes there at once, and has its whole time for the way back.
  if (property != TweenProperty::Color) {
    // Where the object stands becomes the goal, and the given place is taken up even before a
    // delay has passed. Begin() later reads the start from there.
    goal = Read();
    Write(Given(goal));
    return;
  }
  FindTints();
  for (auto& tint : tints) {
    tint.to = tint.Read();
    tint.Write(GivenColor(tint.to));
  }
}

void RunningTween::Advance() {
  SceneObject* target = object.Get();
  if (!target) isStopped = true;
  // A missing object has just set isStopped, so target isn't used when it is null. An inactive
  // object holds the tween up without using up its time.
  if (isStopped || isPaused || !target->IsActive()) return;
  // The frame in which it was made isn't counted, since that time had passed before.
  if (created != Clock::Frame())
    elapsed += settings.ignoretimescale ? Clock::RealFrameSeconds() : Clock::FrameSeconds();
  if (elapsed < -dueTolerance) return;

  if (!isBegun) {
    if (!TakesOver()) return;
    isBegun = true;
    float distance = Begin();
    // 6 units at a speed of 3 take 2 seconds. At speed 0 the time is infinite and the tween never
    // arrives; with no distance either it is NaN, which counts as over below.
    seconds = settings.speed ? distance / std::max(*settings.speed, 0.f) : settings.time;
    CallBack(settings.onstart, settings.onstarttarget, settings.onstartparams);
    // The callback may have stopped this tween or destroyed the object.
    if (isStopped || !object) return;
  }

  // Negated so that NaN is over as well. A length of 0 is over at once, which spares the next line
  // a division by 0.
  bool isOver = !(elapsed < seconds - dueTolerance);
  float progress = isOver ? 1 : Clamp01(static_cast<float>(elapsed) / seconds);
  if (goesBack) progress = 1 - progress;
  // An ease may miss 0 and 1 by a little at its ends, so these two are passed on as they are.
  Show(progress <= 0 || progress >= 1 ? progress : ApplyEase(settings.easetype, progress), progress);
  if (!isOver || isStopped) return;

  if (settings.looptype == Loop::none) {
    isStopped = true;
  } else {
    // The rest goes into the next round: 1.03 of 1 second leaves 0.03. After a whole round too
    // much it begins at 0, so that a stall doesn't set off several rounds in a row.
    elapsed = elapsed < 2 * seconds ? elapsed - seconds : 0;
    if (settings.looptype == Loop::pingPong) goesBack = !goesBack;
  }
  // Called after each round of a loop too, and last, when the state is already that of the next
  // round.
  CallBack(settings.oncomplete, settings.oncompletetarget, settings.oncompleteparams);
}

// Of two tweens of one kind and form the older one yields, unless the newer one asks for the same.
bool RunningTween::TakesOver() {
  for (auto& older : tweens) {
    // This tween is in the list as well, but it hasn't begun and is passed over. So are those
    // still in their delay.
    if (!older->isBegun || older->isStopped || older->kind != kind || older->form != form || older->object != object) {
      continue;
    }
    // A request repeated in each frame thus doesn't start the change over and over. A paused tween
    // yields even to its equal, so that asking again sets things moving.
    if (!older->isPaused && older->settings == settings && older->fromValue == fromValue && older->toValue == toValue) {
      isStopped = true;
      return false;
    }
    older->isStopped = true;
  }
  return true;
}

// Reads where the change starts and returns how far it goes.
float RunningTween::Begin() {
  auto distance = [](const Vector4& a, const Vector4& b) {
    return std::hypot(Distance({a.x, a.y, a.z}, Vector3{b.x, b.y, b.z}), a.w - b.w);
  };
  if (property == TweenProperty::Value) return distance(fromValue, toValue);
  if (property == TweenProperty::Color) {
    // For From the constructor has found them, and a second search would list each one twice.
    if (form == TweenForm::To) FindTints();
    float longest = 0;
    for (auto& tint : tints) {
      if (!tint.renderer) continue;
      tint.from = tint.Read();
      if (form == TweenForm::To) tint.to = GivenColor(tint.from);
      auto [r, g, b, a] = tint.from;
      // The longest way sets the time, so with a speed no renderer changes faster than asked.
      longest = std::max(longest, distance({r, g, b, a}, {tint.to.r, tint.to.g, tint.to.b, tint.to.a}));
    }
    return longest;
  }

  const Transform& transform = object->transform;
  if (HasGoal()) {
    // Read after the delay and not when the tween was made, as the object may have moved since.
    start = Read();
    if (form == TweenForm::To) goal = Given(start);
    if (property == TweenProperty::Rotation) {
      for (float Vector3::*axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        float way = goal.*axis - start.*axis;
        // Takes the shorter way round: from 350 to 10 the way is -340, which becomes 20, and the
        // start is written as -10. Ways of more than 360 are kept, so that 0 to 720 turns twice.
        if (std::abs(way) <= 360) way = std::remainder(way, 360.f);
        start.*axis = goal.*axis - way;
      }
    }
    return Distance(start, goal);
  }

  // The amount is added, for a scale too, and axes that aren't given add 0.
  goal = Given({});
  startTurn = writtenTurn = transform.LocalRotation();
  start = written = property == TweenProperty::Position ? transform.LocalPosition() : transform.LocalScale();
  // By counts in full turns, so 0.25 is 90 degrees; Add is in degrees.
  if (property == TweenProperty::Rotation && form == TweenForm::By) goal *= 360;
  // Measured before the amount is put into the parent's axes, so that a parent's scale doesn't
  // change what a speed means.
  float length = goal.Length();
  if (property == TweenProperty::Position) {
    // The amount is in the object's own axes, the work is done in its parent's.
    Vector3 end = transform.Position() + transform.Rotation() * goal;
    const Transform* parent = transform.ParentPointer();
    // The difference of two converted points is free of the parent's own position and leaves only
    // its turn and scale.
    goal = parent ? parent->ToLocal(end) - parent->ToLocal(transform.Position()) : end - transform.Position();
  }
  return length;
}

// share is eased and progress is not. Punches and shakes go by progress, so the ease type doesn't
// touch them.
void RunningTween::Show(float share, float progress) {
  if (property == TweenProperty::Value) {
    // Returns without the call at the end, because CallUpdate() already calls onupdate, with the
    // value in place of onupdateparams.
    CallUpdate(share);
    return;
  }
  if (property == TweenProperty::Color) {
    for (auto& tint : tints) {
      if (!tint.renderer) continue;
      // An ease that overshoots is held at the goal here, as colours beyond it are not shown.
      Color color = share >= 1 ? tint.to : Lerp(tint.from, tint.to, share);
      // When only an alpha is given, red, green and blue are read anew each time, so that others
      // can change them meanwhile.
      tint.Write(settings.color ? color : tint.Read().WithAlpha(color.a));
    }
  } else if (HasGoal()) {
    ShowGoal(share);
  } else if (kind == TweenKind::Punch) {
    // Swing(1) isn't quite 0, and without this the object would be left a little beside its place.
    ShowOffset(goal * (progress >= 1 ? 0 : Swing(progress)));
  } else if (kind == TweenKind::Shake) {
    // Shrinks to 0, so the shaking dies away: halfway, each axis draws between -0.5 and 0.5 of its
    // amount. The braces fix the order of the draws, which a seeded run needs to repeat itself.
    float reach = 1 - progress;
    ShowOffset(goal *
               Vector3{Random::Range(-reach, reach), Random::Range(-reach, reach), Random::Range(-reach, reach)});
  } else {
    ShowOffset(goal * share);
  }
  CallBack(settings.onupdate, settings.onupdatetarget, settings.onupdateparams);
}

void RunningTween::ShowGoal(float share) {
  // At 1 the goal is taken itself, so no rounding is left at the end.
  Vector3 value = share == 1 ? goal : Lerp(start, goal, share);
  // Angles read back in another form than they were written, so the other two are kept from the start.
  if (!settings.value && property != TweenProperty::Rotation) {
    Vector3 now = Read();
    // Axes that weren't given are read now, so two tweens can move x and y of one object side by
    // side.
    value = {settings.x ? value.x : now.x, settings.y ? value.y : now.y, settings.z ? value.z : now.z};
  }
  Write(value);
}

void RunningTween::ShowOffset(const Vector3& offset) {
  Transform& transform = object->transform;
  if (property == TweenProperty::Position) {
    // What differs from the last written value is the work of others and moves the base: written 3
    // and found 5, start grows by 2.
    start += transform.LocalPosition() - written;
    transform.SetLocalPosition(start + offset);
    // Read back and not taken from the sum, so that a rounding in the transform isn't mistaken for
    // somebody else's change.
    written = transform.LocalPosition();
  } else if (property == TweenProperty::Scale) {
    start += transform.LocalScale() - written;
    transform.SetLocalScale(start + offset);
    written = transform.LocalScale();
  } else {
    if (transform.LocalRotation() != writtenTurn) {
      // The turn that others added since the last frame is taken out and put before startTurn, in
      // the parent's axes. Normalizing keeps errors from adding up over many frames.
      startTurn = (transform.LocalRotation() * writtenTurn.Inverse() * startTurn).Normalized();
    }
    // Multiplied from the right, so it turns about the object's own axes.
    transform.SetLocalRotation(startTurn * Quaternion::Euler(offset));
    writtenTurn = transform.LocalRotation();
  }
}

void RunningTween::CallUpdate(float share) {
  // All four parts are mixed whatever the form, and the switch below uses those that it needs.
  auto mix = [&](float Vector4::*part) {
    return share == 1 ? toValue.*part : Lerp(fromValue.*part, toValue.*part, share);
  };
  float x = mix(&Vector4::x), y = mix(&Vector4::y), z = mix(&Vector4::z), w = mix(&Vector4::w);
  auto call = [&](const Value& value) { CallBack(settings.onupdate, settings.onupdatetarget, value); };
  switch (form) {
    case TweenForm::Flat:
      // The temporary lives to the end of the whole expression, and so through the callback.
      return call(Value::Borrow(Vector2{x, y}));
    case TweenForm::Deep:
      return call(Value::Borrow(Vector3{x, y, z}));
    case TweenForm::Color:
      return call(Value::Borrow(Color{x, y, z, w}));
    default:
      return call(x);
  }
}

void RunningTween::CallBack(const std::string& method, const Ref<SceneObject>& target, const Value& argument) const {
  if (method.empty()) return;
  // A target that was given and has gone gets no call, and the tweened object isn't called in its
  // place.
  bool isTargetGiven = target.InstanceId() != 0;
  if (SceneObject* called = isTargetGiven ? target.Get() : object.Get()) called->Tell(method, argument);
}

Vector3 RunningTween::Given(const Vector3& otherwise) const {
  // A single axis goes before the whole value, and that before the fallback: value (1, 2, 3) with
  // y = 5 gives (1, 5, 3).
  Vector3 rest = settings.value.value_or(otherwise);
  return {settings.x.value_or(rest.x), settings.y.value_or(rest.y), settings.z.value_or(rest.z)};
}

Vector3 RunningTween::Read() const {
  const Transform& transform = object->transform;
  switch (property) {
    case TweenProperty::Position:
      return settings.islocal ? transform.LocalPosition() : transform.Position();
    case TweenProperty::Rotation:
      return settings.islocal ? transform.LocalEulerAngles() : transform.EulerAngles();
    default:
      // A scale is local in any case, whatever islocal says.
      return transform.LocalScale();
  }
}

void RunningTween::Write(const Vector3& value) const {
  Transform& transform = object->transform;
  switch (property) {
    case TweenProperty::Position:
      return settings.islocal ? transform.SetLocalPosition(value) : transform.SetPosition(value);
    case TweenProperty::Rotation:
      return settings.islocal ? transform.SetLocalEulerAngles(value) : transform.SetEulerAngles(value);
    default:
      return transform.SetLocalScale(value);
  }
}

void RunningTween::FindTints() {
  for (auto& component : object->Components()) {
    const ClassInfo& type = component->Class();
    // Looks at the object's own components and not at its children. Renderers without a colour of
    // that name are left alone.
    const FieldInfo* field = type.IsA(ClassInfo::Of<Renderer>()) ? type.FindField("color") : nullptr;
    if (field && field->type->kind == TypeKind::Color) tints.push_back({*component, field, {}, {}});
  }
}

Color RunningTween::GivenColor(const Color& otherwise) const {
  Color color = settings.color.value_or(otherwise);
  // A separate alpha goes before the one in the colour, and with neither given the old one stays.
  return color.WithAlpha(settings.alpha.value_or(color.a));
}

bool RunningTween::Matches(const SceneObject* on, const TweenFilter& which) const {
  if (on) {
    const SceneObject* target = object.Get();
    // A tween whose object has gone belongs to no object, though a call for all objects can still
    // match it.
    if (!target || !(which.childrenToo ? target->transform.IsBelow(on->transform) : target == on)) return false;
  }
  // An empty name out of scene data must not reach the tweens that have none.
  return (!which.kind || *which.kind == kind) &&
         (!which.name || (!settings.name.empty() && *which.name == settings.name));
}

void StartTween(SceneObject& object, TweenKind kind, TweenForm form, TweenProperty property,
                const TweenSettings& settings) {
  tweens.push_back(std::make_unique<RunningTween>(object, kind, form, property, settings));
}

void StartValueTween(SceneObject& object, TweenForm form, const Vector4& from, const Vector4& to,
                     const TweenSettings& settings) {
  tweens.push_back(
      std::make_unique<RunningTween>(object, TweenKind::Value, form, TweenProperty::Value, settings, from, to));
}

template <class Change>
void ForTweens(const SceneObject* on, const TweenFilter& which, Change change) {
  // change must not start a tween, since a growing vector would break this loop.
  for (auto& tween : tweens) {
    if (!tween->isStopped && tween->Matches(on, which)) change(*tween);
  }
}

}

// What is stopped stays until the pass is over: it may be the one that made the call.
void RunTweens() {
  // Tweens that callbacks add from here on wait for the next pass.
  size_t count = tweens.size();
  // One that ends now has ended before its successor begins.
  for (bool isBegun : {true, false}) {
    for (size_t i = 0; i < count; ++i) {
      RunningTween& tween = *tweens[i];
      // One that begins in the second round isn't moved twice, as the round of the begun ones is
      // over.
      if (tween.isBegun == isBegun && !tween.isStopped) tween.Advance();
    }
  }
  std::erase_if(tweens, [](auto& tween) { return tween->isStopped; });
}

// ---- What the game calls

void Tween::MoveTo(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Move, TweenForm::To, TweenProperty::Position, settings);
}
void Tween::MoveBy(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Move, TweenForm::By, TweenProperty::Position, settings);
}
void Tween::MoveFrom(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Move, TweenForm::From, TweenProperty::Position, settings);
}
void Tween::RotateTo(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Rotate, TweenForm::To, TweenProperty::Rotation, settings);
}
void Tween::RotateBy(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Rotate, TweenForm::By, TweenProperty::Rotation, settings);
}
void Tween::RotateAdd(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Rotate, TweenForm::Add, TweenProperty::Rotation, settings);
}
void Tween::RotateFrom(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Rotate, TweenForm::From, TweenProperty::Rotation, settings);
}
void Tween::ScaleTo(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Scale, TweenForm::To, TweenProperty::Scale, settings);
}
void Tween::ScaleBy(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Scale, TweenForm::By, TweenProperty::Scale, settings);
}
void Tween::ScaleFrom(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Scale, TweenForm::From, TweenProperty::Scale, settings);
}
void Tween::PunchRotation(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Punch, TweenForm::Rotation, TweenProperty::Rotation, settings);
}
void Tween::PunchScale(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Punch, TweenForm::Scale, TweenProperty::Scale, settings);
}
void Tween::ShakePosition(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Shake, TweenForm::Position, TweenProperty::Position, settings);
}
void Tween::ShakeRotation(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Shake, TweenForm::Rotation, TweenProperty::Rotation, settings);
}
void Tween::ShakeScale(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Shake, TweenForm::Scale, TweenProperty::Scale, settings);
}
void Tween::ColorTo(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Color, TweenForm::To, TweenProperty::Color, settings);
}
void Tween::ColorFrom(SceneObject& object, Settings settings) {
  StartTween(object, TweenKind::Color, TweenForm::From, TweenProperty::Color, settings);
}
void Tween::ValueTo(SceneObject& object, float from, float to, Settings settings) {
  // A number travels in x of the vector, so that all types of value share one way through the
  // tween.
  StartValueTween(object, TweenForm::Number, {from}, {to}, settings);
}
void Tween::ValueTo(SceneObject& object, Vector2 from, Vector2 to, Settings settings) {
  StartValueTween(object, TweenForm::Flat, {from.x, from.y}, {to.x, to.y}, settings);
}
void Tween::ValueTo(SceneObject& object, const Vector3& from, const Vector3& to, Settings settings) {
  StartValueTween(object, TweenForm::Deep, {from.x, from.y, from.z}, {to.x, to.y, to.z}, settings);
}
void Tween::ValueTo(SceneObject& object, const Color& from, const Color& to, Settings settings) {
  StartValueTween(object, TweenForm::Color, {from.r, from.g, from.b, from.a}, {to.r, to.g, to.b, to.a}, settings);
}

void Tween::Stop(const SceneObject& object, const TweenFilter& which) {
  // The object stays as the last frame left it, and oncomplete isn't called.
  ForTweens(&object, which, [](RunningTween& tween) { tween.isStopped = true; });
}
void Tween::Pause(const SceneObject& object, const TweenFilter& which) {
  // Holds up a tween in its delay too, and the delay goes on after Resume().
  ForTweens(&object, which, [](RunningTween& tween) { tween.isPaused = true; });
}
void Tween::Resume(const SceneObject& object, const TweenFilter& which) {
  ForTweens(&object, which, [](RunningTween& tween) { tween.isPaused = false; });
}
void Tween::StopAll(const TweenFilter& which) {
  // Without an object the filter alone decides, and an empty one matches all tweens.
  ForTweens(nullptr, which, [](RunningTween& tween) { tween.isStopped = true; });
}
void Tween::PauseAll(const TweenFilter& which) {
  ForTweens(nullptr, which, [](RunningTween& tween) { tween.isPaused = true; });
}
void Tween::ResumeAll(const TweenFilter& which) {
  ForTweens(nullptr, which, [](RunningTween& tween) { tween.isPaused = false; });
}

}
