/*
 * Moves the beach's animals with coroutines that shift a transform, switch pictures and wait
 * between legs. The fish, the shark and the butterfly start endless loops from OnEnabled, which
 * first stops the routines left over, so that no two loops pull at one body. A tap on one of these
 * replaces its running routine or routines with a new one. The crab and the snail share one walk
 * and differ in the hooks that it calls. The coral and the mermaid play a show once and take no
 * further tap while it runs.
 */
#include "locations/beach/sea_animals.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/rest.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sorting_group.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

// ---- Fish

constexpr float dartLength = 2;

Ref<Extensions::TYEObjectAnimation> TYCBeachFish::Fins() const {
  return GetComponent<Extensions::TYEObjectAnimation>();
}

void TYCBeachFish::OnStarted() {
  if (!Needs(Fins(), "its fins")) return;
  // Whole bounds leave out the upper one, as the butterfly's pick of a perch also relies on, so
  // the speed is 1 or 2 units a second. Until then it is 0, which OnEnabled takes as not started
  // yet.
  speed = static_cast<float>(Random::Range(1, 3));
  OnEnabled();
}

void TYCBeachFish::OnEnabled() {
  StopAllRoutines();
  if (speed > 0) motion = StartRoutine(Swim());
}

Routine TYCBeachFish::Swim() {
  while (true) {
    // This jumps the fish to the start of its next pass before the rest, so it waits there with
    // still fins.
    SetPositions();
    Fins()->StopAnimation();
    co_await Seconds(Random::Range(startTime, endTime + 1));
    Fins()->PlayTheAnimation();
    // Dividing the distance by the speed keeps the pace even: 12 units at speed 2 take 6 seconds.
    co_await MoveLocalTo(transform, {endPosition, LocalPositionY()}, std::abs(endPosition - LocalPositionX()) / speed);
  }
}

// Prepares one pass and flips the side for the next. With limits -6 and 6 and left true, the fish
// is put at -6, mirrored to face right, and sent to 6, and the next pass begins at 6. As the flip
// comes at once, a fish enabled again in mid-pass starts from the side it was heading for.
void TYCBeachFish::SetPositions() {
  SetScale({left ? -1.f : 1.f, 1});
  SetLocalPosition({left ? leftPosition : rightPosition, Random::Range(bottomPosition, topPosition)});
  endPosition = left ? rightPosition : leftPosition;
  left = !left;
}

void TYCBeachFish::OnPointerUp(Sender, Vector2) {
  AddBubbles();
  StopRoutine(motion);
  motion = StartRoutine(SpeedUp());
}

Routine TYCBeachFish::SpeedUp() {
  if (!Fins()->isPlaying) Fins()->PlayTheAnimation();  // it was resting
  // The picture faces left at scale 1, so a positive scale means that ahead is towards a smaller
  // x.
  float ahead = Scale().x > 0 ? -dartLength : dartLength;
  // The dart goes at twice the usual speed: its 2 units take 1 second at speed 1 and half a second
  // at speed 2.
  co_await MoveLocalTo(transform, {LocalPositionX() + ahead, LocalPositionY()}, dartLength / (2 * speed));
  SetScale({endPosition > LocalPositionX() ? -1.f : 1.f, 1});  // it may have shot past the end
  co_await MoveLocalTo(transform, {endPosition, LocalPositionY()}, std::abs(endPosition - LocalPositionX()) / speed);
  // The handle passes to the new loop, so the next tap stops the routine that really moves the
  // fish.
  motion = StartRoutine(Swim());
}

void TYCBeachFish::AddBubbles() {
  if (!ps) return;
  // The bubbles are copied at the first tap and played again at later ones. The copy stays out of
  // saves, since a tap that finds none makes it anew.
  if (!instantiatedPs) {
    instantiatedPs = Copy(*ps, &transform);
    instantiatedPs->SetDoNotSave(neverSaved);
  }
  if (auto particles = instantiatedPs->GetComponentBelow<ParticleSystem>(true)) particles->Play();
}

// ---- Shark

constexpr float leastDive = 10, longestDive = 20;  // seconds

void TYCBeachShark::OnStarted() {
  RestsHere(transform);
  home = LocalPositionX();
  hasStarted = true;
  OnEnabled();
}

void TYCBeachShark::OnEnabled() {
  // Before OnStarted has run, home is still 0 and the patrol would go round the wrong place.
  if (!hasStarted) return;
  StopAllRoutines();
  // Starting the descent at 1 puts the shark under at once, without a visible dive.
  Show(false, 1);
  StartRoutine(SharkPatrol());
  dive = StartRoutine(Dive());
}

Routine TYCBeachShark::SharkPatrol() {
  // With home at 3 and thisLength 2 the goals are 1, 5, 1 and so on. The time equals the distance,
  // so it swims one unit a second, also on a first leg that starts off centre.
  for (float side = -1;; side = -side) {
    SetScale({-side, 1});
    float goal = home + side * thisLength;
    co_await MoveLocalTo(transform, {goal, LocalPositionY()}, std::abs(goal - LocalPositionX()));
  }
}

// Begins with a wait out of sight, so whoever starts it has to hide the shark first.
Routine TYCBeachShark::Dive() {
  while (true) {
    co_await Seconds(Random::Range(leastDive, longestDive));
    PlaySound(sharkSound, {.volume = 0.3f, .is3D = true, .target = transform, .distance = 0.5f});
    Show(true);
    co_await Seconds(Random::Range(leastDive, longestDive));
    Show(false);
  }
}

void TYCBeachShark::Show(bool isInView, float from) {
  SetCollider(isInView);
  if (auto animator = GetComponent<Animator>(); Needs(animator, "its animator"))
    animator->Play(isInView ? "Ascending" : "Descending", from);
}

void TYCBeachShark::OnPointerUp(Sender, Vector2) {
  PlaySound(sharkSubmergeSound, {.volume = 0.5f, .is3D = true, .target = transform, .distance = 0.5f});
  // Only the dive starts over, while the patrol goes on. The old routine would bring the shark up
  // on its own schedule; the new one keeps it down for another 10 to 20 seconds.
  StopRoutine(dive);
  Show(false);
  dive = StartRoutine(Dive());
}

// ---- Coral

void TYCBeachCoralAnimation::OnStarted() {
  auto frames = GetComponent<Extensions::TYEObjectAnimation>();
  if (!Needs(frames, "its frames")) return;
  frames->onEndAnimReached.Add(*this, &TYCBeachCoralAnimation::Anim_onEndAnimReached);
  // The film can come to rest at either end, and both must give the collider back, or the coral
  // would stay deaf to taps.
  frames->onStartAnimReached.Add(*this, &TYCBeachCoralAnimation::Anim_onEndAnimReached);
}

void TYCBeachCoralAnimation::OnPointerDown(Sender, Vector2) {
  if (auto collider = GetComponent<Collider>()) SwitchOff(*collider);
  GetComponent<Extensions::TYEObjectAnimation>()->PlayTheAnimation();
}

void TYCBeachCoralAnimation::Anim_onEndAnimReached() {
  if (auto collider = GetComponent<Collider>()) SwitchOn(*collider);
}

// ---- Butterfly

constexpr float flightSpeed = 2;
constexpr int flyingOrder = 30000;

void TYCBeachButterfly::OnStarted() {
  auto button = GetComponentBelow<TYClickableObject>();
  if (!Needs(button, "its button") || !Needs(pathContainer->ChildCount() > 0, "its perches")) return;
  button->OnPointerUp.Add(*this, &TYCBeachButterfly::HandleOnPointerUp);
  body = button->transform;
  OnEnabled();
}

void TYCBeachButterfly::OnEnabled() {
  StopAllRoutines();
  // The added 1 lets the end itself be drawn: 3 and 5 give 3, 4 or 5 seconds. No body means that
  // OnStarted has not succeeded.
  if (body) StartRoutine(FlyTo(Random::Range(timeBetweenFlightsStart, timeBetweenFlightsEnd + 1)));
}

void TYCBeachButterfly::HandleOnPointerUp() {
  // The old loop has to go, or two would move the body. The new one skips only its first wait and
  // draws its later delays itself.
  StopAllRoutines();
  StartRoutine(FlyTo(0));
}

Routine TYCBeachButterfly::FlyTo(int delay) {
  auto collider = body->GetComponent<Collider>();
  auto wings = GetComponentBelow<Extensions::TYEObjectAnimation>();
  auto group = body->GetComponent<SortingGroup>();
  while (true) {
    co_await Seconds(static_cast<float>(delay));
    // The present perch may be drawn again, which makes a flight of no length.
    Transform& perch = pathContainer->Child(Random::Range(0, pathContainer->ChildCount()));
    Vector2 goal = perch.Position(), start = body->Position();
    body->SetLocalScale({goal.x > start.x ? -1.f : 1.f, 1, 1});
    if (collider) SwitchOff(*collider);
    if (group) group->sortingOrder = flyingOrder;
    PlaySound(butterflySound, {.volume = 0.5f, .delay = 0.5f, .is3D = true, .target = body});
    if (wings) wings->PlayTheAnimation();
    co_await MoveTo(body, goal, Distance(start, goal) / flightSpeed, Ease::easeInOutQuad);
    if (collider) SwitchOn(*collider);
    auto perchGroup = perch.GetComponent<SortingGroup>();
    // In the air it is sorted at 30000; on landing it takes the order of its perch, and keeps
    // 30000 if the perch has no group.
    if (group && perchGroup) group->sortingOrder = perchGroup->sortingOrder;
    if (wings) wings->StopAnimation();
    delay = Random::Range(timeBetweenFlightsStart, timeBetweenFlightsEnd + 1);
  }
}

// ---- Crab and snail

void WalksAside::OnStarted() {
  RestsHere(transform);
  home = LocalPositionX();
}

void WalksAside::OnPointerUp(Sender, Vector2) {
  // Flipping first lets a tap in mid-walk turn the animal round. A crab on its way from 0 to -2
  // that is tapped at -1 heads for 0 again. The stopped walk never reaches its Arrive, so the new
  // one ends the state.
  isOn = !isOn;
  StopAllRoutines();
  StartRoutine(Walk());
}

Routine WalksAside::Walk() {
  Begin(isOn);
  float goal = home + (isOn ? Way() : 0);
  co_await MoveLocalTo(transform, {goal, LocalPositionY()}, WalkSeconds(std::abs(goal - LocalPositionX())));
  Arrive();
}

static void PlayState(const Component& animal, std::string_view state) {
  if (auto animator = animal.GetComponent<Animator>(); animal.Needs(animator, "its animator")) animator->Play(state);
}

void TYCCrab::Begin(bool isOut) {
  PlaySound(sound, {.is3D = true, .target = transform});
  PlayState(*this, isOut ? "crab_left" : "crab_right");
}

void TYCCrab::Arrive() { PlayState(*this, "default"); }

void TYCSnail::Begin(bool isOut) {
  PlaySound(tapSound, {.is3D = true, .target = transform});
  // The crawling sound loops until Arrive stops it.
  ac.Play();
  SetScale({isOut ? -1.f : 1.f, 1});
  PlayState(*this, "snail_wake_up");
}

void TYCSnail::Arrive() {
  ac.Stop();
  PlayState(*this, "snail_sleep");
}

// ---- Mermaid

constexpr float showSeconds = 5;

void TYCBeachMermaid::OnStarted() {
  CloseMouth();  // she may have been left in the middle of a song
  CallLater("StartAnimation", 10);
}

void TYCBeachMermaid::CloseMouth() {
  auto frames = GetComponent<Extensions::TYEObjectAnimation>();
  if (frames) frames->StopAnimation(), frames->ResetAnimation();
}

void TYCBeachMermaid::OnPointerUp(Sender, Vector2) {
  CancelCalls("StartAnimation");
  StartAnimation();
}

void TYCBeachMermaid::StartAnimation() {
  // The exchange gives the former value, so a call during a show changes nothing. The flag falls
  // only at the end of Show.
  if (std::exchange(isPlaying, true)) return;
  StartRoutine(Show());
}

Routine TYCBeachMermaid::Show() {
  auto frames = GetComponent<Extensions::TYEObjectAnimation>();
  auto effect = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  if (auto collider = GetComponent<Collider>()) SwitchOffFor(*collider, showSeconds);
  if (frames) frames->PlayTheAnimation();
  if (effect) effect->Play();
  if (!mermaidSong.empty()) {
    auto song = Pick(mermaidSong);
    PlaySound(song, {.volume = 0.4f, .is3D = true, .target = transform});
  }
  co_await Seconds(showSeconds);
  CloseMouth();
  if (effect) effect->Stop();
  isPlaying = false;
}

}
