/*
 * Moves the parts of a prop between two fixed local places, at once or by tweens, and keeps what
 * lies behind, in or before them in step. Stand and Slide both go through Open, which sets what
 * can be reached and ends tweens that are under way, and through Park, which sets the height of
 * parked places. Slide also notes in end when the last part will arrive, and by that Pull refuses
 * a tap on the way.
 */
#include "extensions/behaviours/motion/sliding_parts.h"

#include "core/rest.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

void SlidingParts::Add(const Ref<SceneObject>& part, Vector2 shut, Vector2 open) {
  if (part) parts.push_back({part, shut, open});
}

void SlidingParts::AddShut(const Ref<SceneObject>& part, Vector2 way) {
  if (!part) return;
  RestsHere(part->transform);
  Add(part, part->transform.LocalPosition(), part->transform.LocalPosition() + way);
}

void SlidingParts::AddBehind(const Ref<Collider>& collider) { behind.push_back(collider); }
void SlidingParts::AddContents(const Ref<SceneObject>& place) { contents.push_back(place); }
void SlidingParts::AddParked(const Ref<SceneObject>& place, float height) { parked.emplace_back(place, height); }

void SlidingParts::Open(bool isOpen) {
  for (auto& collider : behind) SwitchOnOrOff(collider, isOpen);
  for (auto& place : contents) {
    if (place) SetWithinReach(*place, isOpen);
  }
  for (auto& part : parts) {
    if (part.object) Tween::Stop(*part.object, {.kind = TweenKind::Move});
  }
}

void SlidingParts::Park(bool isOpen, float delay) {
  constexpr float outOfSight = 99;
  for (auto& [place, openHeight] : parked) {
    if (!place) continue;
    Tween::Stop(*place, {.kind = TweenKind::Move});
    Vector3 local = place->transform.LocalPosition();
    float height = isOpen ? openHeight : outOfSight;
    // A shutting slide passes the time it still needs, so that a parked place leaves only when the
    // parts have covered it.
    if (delay > 0)
      Tween::MoveTo(*place, {.y = height, .time = 0, .delay = delay, .islocal = true});
    else
      place->transform.SetLocalPosition({local.x, height, local.z});
  }
}

void SlidingParts::Stand(bool isOpen) {
  Open(isOpen);
  Park(isOpen, 0);
  end = 0;
  for (auto& [part, shut, open] : parts) {
    // Only x and y are set; the part keeps its own z and so its depth.
    if (part) part->transform.SetLocalPosition({isOpen ? open : shut, part->transform.LocalPosition().z});
  }
}

void SlidingParts::Slide(bool isOpen, TweenSettings motion) {
  Open(isOpen);
  motion.islocal = true;
  end = Clock::Now();
  for (auto& [part, shut, open] : parts) {
    if (!part) continue;
    Vector2 from = part->transform.LocalPosition(), place = isOpen ? open : shut;
    // With a speed, each part takes its own time: 1.8 units at speed 0.9 last 2 seconds. The
    // latest arrival counts for end.
    float seconds = motion.speed ? Distance(from, place) / *motion.speed : motion.time;
    end = std::max(end, Clock::Now() + motion.delay + seconds);
    motion.x = place.x, motion.y = place.y;
    Tween::MoveTo(*part, motion);
    // The first part that exists carries the callback; the later ones get the same settings
    // without it.
    motion.oncomplete.clear();
  }
  Park(isOpen, isOpen ? 0 : static_cast<float>(end - Clock::Now()));
}

bool SlidingParts::Pull(bool& isOpen) {
  if (AreSliding()) return false;
  // The flag turns only once the tap is accepted, so it agrees with the way the parts are going.
  isOpen = !isOpen;
  Slide(isOpen, {.time = 0.3f, .easetype = Ease::linear});
  return true;
}

}
