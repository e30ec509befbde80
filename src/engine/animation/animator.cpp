/*
 * Plays a controller's states on an object and those below it. AdvanceAnimators() runs Advance()
 * on the enabled animators: it lets time pass and follows transitions, writes the tracks' values
 * to their targets, then makes the calls that are due and tells the state's behaviours. Play()
 * only sets the state through Enter(); the picture changes in the next pass. Calls and behaviours
 * may run any code, so they come last and the animator's existence is asked again around them.
 */
#include "engine/animation/animator.h"

#include "engine/drawing/renderer.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/graphic.h"
#include "engine/objects/below.h"
#include "engine/objects/boundary.h"
#include "engine/time/due.h"

namespace Tillory {

static std::vector<Animator*> liveAnimators;  // nullptr where one left during a pass
// Switched off while their object stayed active. They keep their state until they are switched on
// again or the object is taken off.
static std::vector<Ref<Animator>> frozenAnimators;

void Animator::OnEnabled() { liveAnimators.push_back(this); }

void Animator::OnDisabled() {
  // Erasing the entry would shift the later ones under a running pass, and one would be skipped.
  std::ranges::replace(liveAnimators, this, nullptr);
  if (object.IsActive()) {
    frozenAnimators.push_back(*this);
  } else {
    Forget();
  }
}

// With known empty, Advance() enters the first state next time. The parameters go too, so that no
// old trigger starts a transition then.
void Animator::Forget() {
  known = nullptr;
  parameters.clear();
}

void AdvanceAnimators() {
  // Those that were switched off hear nothing when their object is taken off later.
  std::erase_if(frozenAnimators, [](const Ref<Animator>& animator) {
    if (!animator || animator->IsActiveAndEnabled()) return true;
    if (animator->object.IsActive()) return false;
    animator->Forget();
    return true;
  });
  // Those that come meanwhile join the next pass.
  for (size_t i = 0, count = liveAnimators.size(); i < count; ++i) {
    // Fetched by index in each round, as a push_back() meanwhile may move the vector's storage.
    Animator* animator = liveAnimators[i];
    if (animator) Guard(animator, [&] { animator->Advance(); });
  }
  std::erase(liveAnimators, nullptr);
}

// ---- What it is asked

const AnimatorState* Animator::Current() const {
  AnimatorController* controller = runtimeAnimatorController.Get();
  if (!controller || controller->states.empty()) return nullptr;
  // Before a controller's first entry, or after it was exchanged, the answer is its first state,
  // which is the one that Advance() will enter.
  return &controller->states[known == controller ? static_cast<size_t>(current) : 0];
}

const std::string& Animator::State() const {
  static const std::string none;
  const AnimatorState* state = Current();
  return state ? state->name : none;
}

float Animator::Length() const {
  const AnimatorState* state = Current();
  // A clip of 3 seconds in a state of speed 2 takes 1.5; the animator's own speed isn't counted.
  return state ? static_cast<float>(state->ClipSeconds() / state->speed) : 0;
}

float Animator::NormalizedTime() const {
  const AnimatorState* state = Current();
  return state && known == runtimeAnimatorController ? static_cast<float>(seconds / state->ClipSeconds()) : 0;
}

// Does nothing on an inactive object, without the note that Play() would log.
void Animator::SetState(std::string_view name) {
  if (object.IsActive()) Play(name);
}

void Animator::Play(std::string_view name) {
  int state = FindState(name);
  // When known is another controller, current is a place in that one's list, so comparing it would
  // mean nothing.
  if (state >= 0 && (known != runtimeAnimatorController || state != current)) Enter(state);
}

void Animator::Play(std::string_view name, float start) {
  int state = FindState(name);
  // A share of 0.5 in a clip of 2 seconds starts at second 1. A state of 0 or more also proves
  // that there is a controller.
  if (state >= 0) Enter(state, start * runtimeAnimatorController->states[static_cast<size_t>(state)].ClipSeconds());
}

int Animator::FindState(std::string_view name) {
  if (!object.IsActive()) {
    LogInfo(*this, ": can't play ", name, " while it is inactive");
    return -1;
  }
  int state = runtimeAnimatorController ? runtimeAnimatorController->FindState(name) : -1;
  if (state < 0 && logWarnings) LogWarning(*this, ": no state is called ", name);
  return state;
}

// Raises two marks for the next Advance(): isFresh makes the first picture show `start` itself,
// isResting puts back what the state leaves out. The count of entries lets TellBehaviours() notice
// a state that begins again.
void Animator::Enter(int state, double start) {
  known = runtimeAnimatorController;
  current = state;
  seconds = start;
  isFresh = isResting = true;
  ++entries;
}

void Animator::SetInteger(std::string_view parameter, int value) {
  auto place = std::ranges::find(parameters, parameter, &std::pair<std::string, int>::first);
  // insert() returns the new place; the old iterator may be invalid once the vector has grown.
  if (place == parameters.end()) place = parameters.insert(place, {std::string(parameter), 0});
  place->second = value;
}

int Animator::GetInteger(std::string_view parameter) const {
  auto place = std::ranges::find(parameters, parameter, &std::pair<std::string, int>::first);
  // A parameter that was never set counts as 0, so a transition that asks for 0 fits from the
  // start.
  return place == parameters.end() ? 0 : place->second;
}

// ---- One frame

void Animator::Advance() {
  const Ref<AnimatorController> controller = runtimeAnimatorController;
  if (!controller || controller->states.empty() || isInPlaybackMode) return;
  // Also after the controller was exchanged; the parameters are kept then.
  if (known != controller) Enter(0);
  if (bound != controller) {
    // Must come before the next line, since it fills the channels that the targets are counted by.
    // The targets start empty and are looked up below, as Enter() has raised isResting.
    controller->Prepare();
    targets.assign(controller->channels.size(), {});
    bound = controller;
  }
  calls.clear();
  float passed = updateMode == AnimatorUpdateMode::UnscaledTime ? Clock::RealFrameSeconds() : Clock::FrameSeconds();
  // A speed below 0 counts as 0, one above 1000 as 1000. With 0 as the first argument, std::max()
  // also turns NaN into 0.
  Follow(passed * std::min(std::max(0.f, speed), 1000.f));

  // Read only now, since Follow() may have changed the state.
  const auto place = static_cast<size_t>(current);
  const AnimatorState& state = controller->states[place];
  const AnimatorController::Plan& plan = controller->plans[place];
  const double length = state.ClipSeconds();
  // 5 seconds into a loop of 2 show second 1. A loop a hair before its end already shows its
  // beginning; without a loop the end is held.
  const double now = state.loop ? std::fmod(seconds + dueTolerance, length) : std::min(seconds, length);
  // Once for each entry. Targets that are missing or gone are looked up again here, so a part that
  // is added later is found only when a state is next entered.
  if (std::exchange(isResting, false)) {
    for (size_t channel = 0; channel < targets.size(); ++channel) {
      if (!targets[channel].part) FindTarget(channel);
    }
    for (size_t channel : plan.resting) {
      // front() exists because Prepare() drops tracks without keys.
      const AnimationKey& rest = controller->channels[channel].first->keys.front();
      Write(channel, rest, rest, 0);
    }
  }
  for (size_t i = 0; i < state.tracks.size(); ++i) {
    const AnimationTrack& track = state.tracks[i];
    auto isLater = [](double time, const AnimationKey& key) { return time + dueTolerance < key.time; };
    // Starting at the second key makes sure that next - 1 exists; before the first key the share
    // is clamped to 0. With keys at 0, 1 and 2 and now at 1.5, from is the key at 1, next the one
    // at 2, and the share 0.5.
    auto next = std::upper_bound(track.keys.begin() + 1, track.keys.end(), now, isLater);
    const AnimationKey& from = *(next - 1);
    if (track.stepped || next == track.keys.end()) {
      Write(plan.channels[i], from, from, 0);
    } else {
      Write(plan.channels[i], from, *next, Clamp01(static_cast<float>((now - from.time) / (next->time - from.time))));
    }
  }

  // From here on anything may happen to this one.
  const Ref<Animator> self = *this;
  if (fireEvents) {
    // Goes through a copy, as the member is gone if a called method destroys the animator. For the
    // same reason self is asked before object.
    for (const AnimationCall* call : std::vector(calls)) {
      if (!self || !object.IsActive()) return;
      Value argument;
      if (call->kind == AnimationArgument::Number) argument = call->number;
      if (call->kind == AnimationArgument::Text) argument = call->text;
      for (auto& component : object.GetComponents<Component>()) {
        // Itself it leaves out: "Play" is meant for the sound beside it.
        if (!component || component == this) continue;
        Guard(component.Get(), [&] { Call(*component, call->method, argument); });
      }
    }
  }
  // A call that took the object off has made the animator forget its state, so known may be empty
  // by now.
  if (self && known) TellBehaviours();
}

// Lets time pass, into the states that follow.
void Animator::Follow(double passed) {
  const std::vector<AnimatorState>& states = known->states;
  // The first transition that fits is taken, and just that one; a trigger is reset only by the
  // transition that uses it. One whose state doesn't exist is passed over.
  for (auto& transition : states[static_cast<size_t>(current)].transitions) {
    int next = known->FindState(transition.state);
    if (next < 0 || GetInteger(transition.parameter) != transition.value) continue;
    if (transition.isTrigger) ResetTrigger(transition.parameter);
    Enter(next);
    break;
  }
  // What begins in this frame is seen from its beginning.
  double from = seconds;
  if (std::exchange(isFresh, false)) {
    // NoteCalls() leaves out what lies at `from` itself. Two tolerances back, a call at the very
    // start still counts.
    from -= 2 * dueTolerance;
    passed = 0;
  }
  // Time left over at a state's end goes to the next one. At speed 2, 0.9 into a clip of 1 second,
  // 0.15 seconds lead to 1.2; the 0.2 beyond are worth 0.1 seconds to the next state.
  for (int changes = 0;; ++changes) {
    const AnimatorState& state = states[static_cast<size_t>(current)];
    seconds += passed * state.speed;
    NoteCalls(state, from, seconds);
    double beyond = seconds - state.ClipSeconds();
    int next = state.loop || state.next.empty() || beyond < -dueTolerance ? -1 : known->FindState(state.next);
    // The limit of 10 changes ends the loop when states follow each other in a ring and much time
    // has passed.
    if (next < 0 || changes == 10) return;
    Enter(next);
    // Enter() raised it, but this state already gets its time now; left on, it would stand still
    // for the next frame.
    isFresh = false;
    from = -2 * dueTolerance;
    passed = std::max(beyond, 0.0) / state.speed;
  }
}

// Those that lie behind `from`, up to `to`.
void Animator::NoteCalls(const AnimatorState& state, double from, double to) {
  if (state.calls.empty()) return;
  const double length = state.ClipSeconds();
  // Starts in the round that holds `from`, but at most 10 before that of `to`, so a long frame
  // doesn't pile up calls. With a length of 2, from 3 to 5, rounds 1 and 2 are tried: a call at
  // 0.5 is due at 4.5, while 2.5 has passed.
  double round = state.loop ? std::max({std::floor(from / length), std::floor(to / length) - 10, 0.0}) : 0;
  for (; round * length <= to + dueTolerance; ++round) {
    for (auto& call : state.calls) {
      double time = round * length + call.time;
      // Open at one end and closed at the other, so a call on the border of two frames is made
      // once.
      if (time > from + dueTolerance && time <= to + dueTolerance) calls.push_back(&call);
    }
    if (!state.loop) return;
  }
}

void Animator::TellBehaviours() {
  const Ref<AnimatorController> controller = known;
  const std::vector<Ref<AnimatorStateBehaviour>>& now = controller->states[static_cast<size_t>(current)].behaviours;
  if (now.empty() && told.empty()) return;
  const Ref<Animator> self = *this;
  // Entries are compared, not states, so a state that began again is left and entered anew. States
  // that were only passed through within a frame aren't told.
  const bool isNew = std::exchange(toldEntries, entries) != entries;
  auto tell = [&](const auto& behaviours, auto method) {
    for (auto& behaviour : std::vector(behaviours)) {
      if (self && behaviour) Guard(this, [&] { (behaviour.Get()->*method)(*this); });
    }
  };
  // In the frame of its entry a state hears OnStateEntered() instead.
  if (!isNew) return tell(now, &AnimatorStateBehaviour::OnStateFrame);
  // told is exchanged before the first behaviour runs, while the animator surely still exists.
  tell(std::exchange(told, now), &AnimatorStateBehaviour::OnStateLeft);
  tell(now, &AnimatorStateBehaviour::OnStateEntered);
}

// ---- What it changes

void Animator::FindTarget(size_t channel) {
  Target& target = targets[channel];
  AnimatorController::Channel& wanted = bound->channels[channel];
  const AnimationTrack& track = *wanted.first;
  Transform* found = FindBelow(transform, track.object);
  // The types stand in order of preference: the first one with a component that has the field
  // wins, so a SortingGroup comes before a renderer.
  auto findPart = [&](std::string_view field, std::initializer_list<const ClassInfo*> types) {
    for (const ClassInfo* type : types) {
      for (auto& component : found->object.Components()) {
        const FieldInfo* member = component->Class().IsA(*type) ? component->Class().FindField(field) : nullptr;
        if (member && !target.part) target.part = *component, target.field = member;
      }
    }
  };
  if (found) {
    const ClassInfo &renderer = ClassInfo::Of<Renderer>(), &graphic = ClassInfo::Of<Graphic>();
    switch (track.property) {
      case AnimatedProperty::Shown:
        findPart("enabled", {&renderer, &graphic});
        break;
      case AnimatedProperty::Sprite:
        findPart("sprite", {&renderer, &graphic});
        break;
      case AnimatedProperty::Color:
        findPart("color", {&renderer, &graphic});
        break;
      case AnimatedProperty::Order:
        findPart("sortingOrder", {&ClassInfo::Of<SortingGroup>(), &renderer});
        break;
      default:
        // These are written through the transform or its object, so no field is needed.
        target.part = *found;
    }
  }
  // The mark belongs to the controller, so a miss is logged once for all its animators. It is set
  // even if this one has its warnings off.
  if (target.part || std::exchange(wanted.isMissed, true) || !logWarnings) return;
  LogWarning(*this, found ? " has nothing to animate at " : " has no ", track.object.empty() ? "itself" : track.object);
}

void Animator::Write(size_t channel, const AnimationKey& from, const AnimationKey& to, float share) {
  Component* part = targets[channel].part.Get();
  if (!part) return;
  // The value must have exactly the field's type, as the cast checks nothing; hence the int32_t
  // and the Reference below.
  auto set = [&](const auto& value) {
    FieldAccess access(*targets[channel].field, part);
    *static_cast<std::remove_cvref_t<decltype(value)>*>(access.Get()) = value;
    access.Store();
  };
  Transform& moved = part->transform;
  switch (bound->channels[channel].first->property) {
    case AnimatedProperty::Active:
      return part->object.SetActive(from.number != 0);
    case AnimatedProperty::Shown:
      return part->SetEnabled(from.number != 0);
    case AnimatedProperty::Sprite:
      return set(Reference(from.sprite));
    case AnimatedProperty::Color:
      return set(Lerp(from.color, to.color, share));
    case AnimatedProperty::Order:
      return set(static_cast<int32_t>(from.number));
    case AnimatedProperty::Position:
      // Keys hold only x and y, so z is taken from the transform as it is.
      return moved.SetLocalPosition({Lerp(from.pair, to.pair, share), moved.LocalPosition().z});
    case AnimatedProperty::Angle:
      return moved.SetLocalAngle(Lerp(from.number, to.number, share));
    case AnimatedProperty::Scale:
      return moved.SetLocalScale({Lerp(from.pair, to.pair, share), moved.LocalScale().z});
  }
}

}
