/*
 * Plays take-offs and landings on the tower's screen, where a large and a small plane move before
 * sky, ground and clouds. The button goes through TakePlaneAlong, which brings the cockpit into
 * step, and the lever straight to TakeAction. Both lead to TakeActionButWait, which turns inAir,
 * waits for TakeOff or Land and then lets the other planes go on. The clouds and the change from
 * sky to ground run as routines of their own, whose handles are kept so that they can be stopped.
 */
#include "locations/airport/tower_screen.h"

#include <cmath>
#include <numbers>

#include "core/motions.h"
#include "locations/airport/background_planes.h"
#include "locations/airport/cockpit.h"

namespace Tillory::Custom::Airport {

// How planes gather speed and lose it, and how often the ground passes in a leg.
static float Gather(float share) { return 1 - std::cos(share * share * std::numbers::pi_v<float> / 2); }
// Quick at first, then slower: half the time covers 0.71 of the way, where Gather has covered only
// 0.08.
static float Lose(float share) { return std::sin(share * std::numbers::pi_v<float> / 2); }
// Nine rounds from 0 up to 1 in each leg: a share of 0.5 gives 4.5, so it is halfway through the
// fifth.
static float Passing(float share) { return std::fmod(9 * share, 1.f); }

static void SetPlace(const Ref<SpriteRenderer>& layer, float x, float y) {
  layer->transform.SetLocalPosition({x, y, layer->transform.LocalPosition().z});
}
static void SetHeight(const Ref<SpriteRenderer>& layer, float y) {
  SetPlace(layer, layer->transform.LocalPosition().x, y);
}
static void Turn(const Ref<Transform>& plane, float degrees) { plane->SetLocalEulerAngles({0, 0, degrees}); }

// ---- TYCAirportControlRoomPlaneManager

// However it was left, nothing is under way now.
void TYCAirportControlRoomPlaneManager::OnStarted() {
  isTransitioning = false;
  topScreenBG->sprite = inAir ? skySpr : landSpr;
  topScreenBG->SetEnabled(true);
  SetHeight(topScreenBG, centerY);
  topScreenDynamic->SetEnabled(inAir);
  SetPlace(topScreenDynamic, lerpPosA, inAir ? scrollDownBotPos : centerY);
  // The same poses in which TakeOff and Land leave the large plane.
  inAir ? Pose(flyPos2, -18) : Pose(landingPos1, 0);
  Turn(miniplane, 0);
  clouds->SetLocalPosition({cloudPosA, centerY + 0.354f, clouds->LocalPosition().z});
  landLight->SetActive(false);
  flyLight->SetActive(false);
  if (inAir) drift = StartRoutine(CloudGecci());
}

Ref<TYCAirportSpeedLever> TYCAirportControlRoomPlaneManager::Plane() const {
  // Kept once found. Until then each call searches again, and the caller has to reckon with null.
  if (!plane) {
    if (auto lever = SceneObject::Find("Varnolo")) plane = lever->GetComponent<TYCAirportSpeedLever>();
  }
  return plane;
}

void TYCAirportControlRoomPlaneManager::TakePlaneAlong() {
  bool takesOff = !inAir;
  // A cockpit that is already where the screen is going isn't asked again.
  if (auto cockpit = Plane(); cockpit && cockpit->inAir != takesOff) {
    if (!cockpit->engine) TYCAirportEngineButton::GlobalEngineTakeAction();
    cockpit->TakeAction();
  }
  TakeAction();
}

void TYCAirportControlRoomPlaneManager::TakeAction() {
  StopRoutine(actionCoroutine);
  // The change of ground is a routine of its own and would run on into the new action.
  StopRoutine(landingState);
  actionCoroutine = StartRoutine(TakeActionButWait());
}

void TYCAirportControlRoomPlaneManager::PreActionStuff(bool willTakeOff) {
  if (!willTakeOff) return;
  airplane->SetLocalScale({1, 1, 1});
  // The absolute value makes it face forward whichever way it faced, and keeps its size.
  Vector3 scale = miniplane->LocalScale();
  miniplane->SetLocalScale({std::abs(scale.x), scale.y, scale.z});
}

void TYCAirportControlRoomPlaneManager::ShowLights(bool takesOff) {
  landLight->SetActive(!takesOff);
  flyLight->SetActive(takesOff);
}

void TYCAirportControlRoomPlaneManager::Pose(Vector2 place, float degrees) {
  airplane->SetLocalPosition({place, airplane->LocalPosition().z});
  Turn(airplane, degrees);
}

Routine TYCAirportControlRoomPlaneManager::TakeActionButWait() {
  isTransitioning = true;
  co_await NextFrame();
  // Turned before the motion, so inAir means the goal while a flight is under way. For a landing
  // this also ends the loop in CloudGecci.
  inAir = !inAir;
  auto engines = airplane->GetComponent<TYCAirportSoundsManager>();
  if (engines) engines->Play(0);
  PreActionStuff(inAir);
  co_await (inAir ? TakeOff() : Land());
  if (engines) engines->Stop(0);
  landLight->SetActive(false);
  flyLight->SetActive(false);
  otherPlanes->Restart();
  isTransitioning = false;
}

Routine TYCAirportControlRoomPlaneManager::TakeOff() {
  topScreenBG->SetEnabled(false);
  topScreenDynamic->SetEnabled(true);
  topScreenDynamic->sprite = landLoopSpr;
  co_await Over(animationTime, [&](float share) {
    float speed = Gather(share);
    // Across evenly, but up with gathering speed: halfway through the leg the plane has only 0.08
    // of its climb, and so seems to roll first.
    Pose({Lerp(landingPos1.x, flyPos1.x, share), Lerp(landingPos1.y, flyPos1.y, speed)}, Lerp(0.f, -6.f, speed));
    SetPlace(topScreenDynamic, Lerp(lerpPosB, lerpPosA, Passing(speed)), centerY);
    Turn(miniplane, Lerp(0.f, -3.16f, speed));
  });
  topScreenBG->SetEnabled(true);
  topScreenBG->sprite = skySpr;
  co_await Over(animationTime2, [&](float share) {
    // The ground has sunk out of the picture at a share of 0.625, as 1.6 * 0.625 = 1, and the
    // plane climbs on before the sky.
    float speed = Gather(share), sinking = std::min(1.6f * share, 1.f);
    Pose({Lerp(landingPos2.x, flyPos2.x, share), Lerp(landingPos2.y, flyPos2.y, speed)}, Lerp(-6.f, -18.f, speed));
    Turn(miniplane, Lerp(-3.16f, -9.32f, share));
    SetHeight(topScreenBG, Lerp(scrollDownTopPos, centerY, sinking));
    SetPlace(topScreenDynamic, Lerp(lerpPosB, lerpPosA, Passing(share)), Lerp(centerY, scrollDownBotPos, sinking));
  });
  // The clouds of an earlier flight may still be drifting off, and two routines would pull at the
  // same ones.
  StopRoutine(drift);
  drift = StartRoutine(CloudGecci());
  // Only the small plane still levels out, but isTransitioning stays on, so the button waits for
  // this leg too.
  co_await Over(animationTime2, [&](float share) { Turn(miniplane, Lerp(-9.32f, 0.f, share)); });
}

Routine TYCAirportControlRoomPlaneManager::Land() {
  // Mirrored for the way back, which is why the angles of this flight are positive.
  airplane->SetLocalScale({-1, 1, 1});
  Vector3 scale = miniplane->LocalScale();
  miniplane->SetLocalScale({-std::abs(scale.x), scale.y, scale.z});
  topScreenBG->SetEnabled(true);
  topScreenDynamic->SetEnabled(true);
  bool isGroundNear = false;
  co_await Over(animationTime2, [&](float share) {
    float slowing = Lose(share);
    Pose({Lerp(flyPos2.x, landingPos2.x, share), Lerp(flyPos2.y, landingPos2.y, slowing)}, Lerp(15.f, 8.f, slowing));
    // The exchange lets this start once, in the first frame at or past 0.68. It isn't awaited, so
    // it goes on beside the next leg. With an animationTime2 of 2 it has a lead of 0.64 seconds
    // but lasts 1 longer than that leg, and would outlive it by 0.36.
    if (share >= 0.68f && !std::exchange(isGroundNear, true)) landingState = StartRoutine(TopScreenLandingState2());
    Turn(miniplane, Lerp(9.32f, 3.16f, slowing));
  });
  topScreenDynamic->sprite = landLoopSpr;
  co_await Over(animationTime, [&](float share) {
    float slowing = Lose(share);
    Pose({Lerp(flyPos1.x, landingPos1.x, share), Lerp(flyPos1.y, landingPos1.y, slowing)}, Lerp(8.f, 0.f, slowing));
    Turn(miniplane, Lerp(3.16f, 0.f, slowing));
  });
  StopRoutine(landingState);  // or it would lift the ground out of the picture again
  topScreenBG->sprite = landSpr;
  SetHeight(topScreenBG, centerY);
  topScreenDynamic->SetEnabled(false);
}

// The sky rises out of the picture, and the ground comes up.
Routine TYCAirportControlRoomPlaneManager::TopScreenLandingState2() {
  co_await Over(animationTime + 1, [&](float share) {
    // The change is complete when slowing reaches 0.5, after a third of the time. The ground goes
    // on passing, slower and slower.
    float slowing = Lose(share), rising = std::min(2 * slowing, 1.f);
    SetHeight(topScreenBG, Lerp(centerY, scrollDownTopPos, rising));
    SetPlace(topScreenDynamic, Lerp(lerpPosA, lerpPosB, Passing(slowing)), Lerp(scrollDownBotPos, centerY, rising));
  });
}

// The clouds pass while the plane is in the air; after that they drift back and rise.
Routine TYCAirportControlRoomPlaneManager::CloudGecci() {
  float share = 0, height = centerY + 0.354f;
  auto put = [&] { clouds->SetLocalPosition({Lerp(cloudPosA, cloudPosB, share), height, clouds->LocalPosition().z}); };
  while (inAir) {
    // A crossing takes 4 seconds at any frame rate, and then starts over from cloudPosA.
    share = std::fmod(share + 0.25f * Clock::FrameSeconds(), 1.f);
    put();
    co_await NextFrame();
  }
  // Another 4 seconds after the landing has begun, in which the clouds rise by 0.4 in all.
  for (float left = 1; left > 0; left -= 0.25f * Clock::FrameSeconds()) {
    share = std::max(share - 0.25f * Clock::FrameSeconds(), 0.f);
    height += 0.1f * Clock::FrameSeconds();
    put();
    co_await NextFrame();
  }
}

void TYCAirportControlRoomPlaneManager::SetSticker(int index) {
  // Stickers are the children 1 to 5 of both planes. Only currentSticker can be hidden, so
  // RemoveSticker has to come before a change to another.
  currentSticker = std::clamp(index, 1, 5);
  ShowSticker(true);
}

void TYCAirportControlRoomPlaneManager::RemoveSticker() {
  if (currentSticker >= 1 && currentSticker <= 5) ShowSticker(false);
}

void TYCAirportControlRoomPlaneManager::ShowSticker(bool isShown) {
  for (auto& shown : {airplane, miniplane}) {
    // A plane with fewer children is passed over: sticker 5 needs six of them.
    if (shown->ChildCount() > currentSticker) shown->Child(currentSticker).object.SetActive(isShown);
  }
}

void TYCAirportControlRoomPlaneManager::SetColor(Color color) {
  if (instance) instance->airplaneSpr->color = instance->miniplaneSpr->color = color;
}

// ---- The tower's button and lever

void TYCAirportControlRoomPlaneButton::OnPointerDown(Sender, Vector2) {
  auto screen = TYCAirportControlRoomPlaneManager::Instance();
  // A press counts only when the screen is at rest and in the other state.
  if (!screen || screen->isTransitioning || screen->inAir == isTakeOffButton) return;
  screen->PreActionStuff(isTakeOffButton);
  auto& others = *screen->otherPlanes;
  // A flight already waiting for its turn isn't announced by sound a second time.
  if (!others.restrictFlight) Core::PlaySound(actionSound);
  screen->ShowLights(isTakeOffButton);
  if (others.isInFlight) {  // that one comes first, and then tells the screen
    others.restrictFlight = true;
    return;
  }
  others.Reset();
  screen->TakePlaneAlong();
}

void TYCAirportControlRoomPlaneLever::OnPointerDown(Sender, Vector2) {
  auto screen = TYCAirportControlRoomPlaneManager::Instance();
  if (!screen) return;
  screen->otherPlanes->Reset();
  screen->PreActionStuff(screen->inAir);
  // The lever works during a flight as well, since TakeAction stops the one under way. It leaves
  // the cockpit as it is.
  screen->TakeAction();
}

void TYCAirportPlaneSkinSaver::SetColor(Color color) {
  if (instance) instance->paintColor = color;
}

}
