/*
 * Turns a tap on and off, moves the water in its basin and fills a cup under the spout. A press
 * starts PlayAnimation(), which turns the handle, flips isOn and calls Run() for stream and sound.
 * A cup comes to Pour() either by standing in the socket or by being held over it, and filled
 * remembers which one it is until StopPouring() lets it go.
 */
#include "locations/bakery/faucet.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/food/cup.h"

namespace Tillory::Custom {

using Extensions::TYECup;

void TYCBakeryFaucet::OnStarted() {
  HearComingAndGoing(*glassSocket, *this, &TYCBakeryFaucet::PourIntoWhatStandsThere, &TYCBakeryFaucet::StopPouring);
  glassSocket->OnDraggableHoldOverMe.Add(*this, &TYCBakeryFaucet::GlassSocket_OnDraggableHoldOverMe);
  glassSocket->OnDraggableExitOverMe.Add(*this, &TYCBakeryFaucet::GlassSocket_OnDraggableExitOverMe);
  // Handle, basin and stream take the state of isOn at once, without the turning and fading that a
  // press brings.
  faucet->SetLocalAngle(isOn ? rotation : 0);
  StandWater();
  Run(isOn);
}

void TYCBakeryFaucet::OnPointerDown(Sender, Vector2) {
  if (!turning.IsRunning()) turning = StartRoutine(PlayAnimation());
}

Routine TYCBakeryFaucet::PlayAnimation() {
  constexpr float seconds = 0.5f;
  if (auto area = GetComponent<Collider>()) SwitchOffFor(*area, seconds);
  // Closing stops the stream before the handle moves; opening starts it only after the handle has
  // turned.
  if (isOn) Run(false);
  co_await TurnTo(faucet, isOn ? 0 : rotation, seconds);
  // Has to flip before Run(true), because PourIntoWhatStandsThere() fills nothing while isOn is
  // false.
  isOn = !isOn;
  if (isOn) Run(true);
  // An earlier fade may still be under way, and two of them would pull the water to different
  // heights.
  StopRoutine(fading);
  fading = StartRoutine(isOn ? WaterFader(maxY, 1, 0.2f) : WaterFader(minY, 0, 2));
}

void TYCBakeryFaucet::Run(bool runs) {
  runs ? ac.KeepPlaying() : ac.Stop();
  PlayOrStop(psInst, runs);
  runs ? PourIntoWhatStandsThere() : StopPouring();
}

// ---- The basin

Routine TYCBakeryFaucet::WaterFader(float endY, float endAlpha, float delay) {
  co_await Seconds(delay);
  co_await FadeTo(water, endAlpha, 0.2f);
  Vector3 start = water->transform.LocalPosition(), end{start.x, endY, start.z};
  co_await Over(water, 2, [this, start, end](float share) {
    water->transform.SetLocalPosition(share == 1 ? end : Slerp(start, end, share));
  });
}

void TYCBakeryFaucet::StandWater() {
  // Also runs before a save: the fade is cut off and the water put where it would have ended, so
  // that no halfway state is kept.
  StopRoutine(fading);
  water->color = {1, 1, 1, isOn ? 1.f : 0.f};
  Vector3 place = water->transform.LocalPosition();
  water->transform.SetLocalPosition({place.x, isOn ? maxY : minY, place.z});
}

// ---- Cups

void TYCBakeryFaucet::GlassSocket_OnDraggableHoldOverMe(Sender, TYDraggableObject& toy, Vector2) {
  auto cup = toy.GetComponent<TYECup>();
  if (!cup || glassSocket->FirstToy()) return;  // it has no place there beside another one
  if (!isOn) return StopPouring();
  // A glassPosition of (0, 0) counts as not set, and the cup then goes to the socket.
  toy.SetWorldPosition(glassPosition == Vector2() ? glassSocket->WorldPosition() : glassPosition);
  Pour(cup);
}

void TYCBakeryFaucet::GlassSocket_OnDraggableExitOverMe(Sender, TYDraggableObject& toy, Vector2) {
  // Another toy that leaves doesn't stop the filling of the cup that stands there.
  if (filled && filled == toy.GetComponent<TYECup>()) StopPouring();
}

void TYCBakeryFaucet::PourIntoWhatStandsThere() {
  auto toy = glassSocket->FirstToy();
  if (auto cup = toy ? toy->GetComponent<TYECup>() : nullptr; cup && isOn) Pour(cup);
}

void TYCBakeryFaucet::Pour(const Ref<TYECup>& cup) {
  // A repeated call for the same cup changes nothing. That holds for a full one too, as
  // HandleOnIsFull() ends only the sound and leaves filled set.
  if (filled == cup) return;
  StopPouring();
  filled = cup;
  if (auto stream = psInst ? psInst->ParticleSystem() : nullptr; stream && cup->Controller()) {
    cup->color = stream->main.startColor.UpperColor();
    cup->Controller()->SetColor(cup->color);
  }
  pouring.Play();
  // Subscribed before the filling starts, so that the end of it can't be missed.
  cup->OnIsFull.Add(*this, &TYCBakeryFaucet::HandleOnIsFull);
  cup->FillAll();
}

void TYCBakeryFaucet::StopPouring() {
  pouring.Stop();
  // Cleared before the cup is told to stop, so that a call coming back in here finds nothing left
  // to do.
  auto cup = std::exchange(filled, nullptr);
  if (!cup) return;
  cup->StopFilling();
  cup->OnIsFull.Remove(*this, &TYCBakeryFaucet::HandleOnIsFull);
}

void TYCBakeryFaucetSocket::OnCreated() { Guard(GetComponent<TYSocket>()); }
bool TYCBakeryFaucetSocket::IgnoreThis(TYDraggableObject& toy, Vector2) { return !toy.GetComponent<TYECup>(); }

}
