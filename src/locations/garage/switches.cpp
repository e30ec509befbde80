/*
 * Turns taps into things that run, show or rest. The switches keep their state in a flag that Show
 * applies to effect, lamp or sign. The screen counts through its images, the coffee machine and
 * the cooldown run for a set time, and the street lamp mends itself by a delayed call.
 */
#include "locations/garage/switches.h"

#include "core/optional_parts.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/frame_steps.h"

namespace Tillory::Custom {

static void ShowWhetherPlaying(Extensions::TYEInstantiateParticleSystem& effect) {
  // isPlaying is the wanted state here, and the effect is made to follow it.
  effect.isPlaying ? effect.Play() : effect.Stop();
}

void TYCGarageAC::Show() { ShowWhetherPlaying(*ps); }

void TYCGarageRadio::Show() {
  ShowWhetherPlaying(*ps);
  ShowThing(LED, ps->isPlaying);
}

void TYCGarageClickableSceneObjectOnOff::OnStarted() {
  // Read before the base starts, as on is false until then whatever GO shows.
  on = GO->IsActiveSelf();
  TapSwitch::OnStarted();
}

// ---- The coffee machine

void TYCGarageCoffeeMachineParticle::OnPointerDown(Sender, Vector2) { StartRoutine(PartSys()); }

Routine TYCGarageCoffeeMachineParticle::PartSys() {
  ps->Play();
  co_await Seconds(2);
  // The effect may have gone during the two seconds.
  if (ps) ps->Stop();
}

// ---- The screen

void TYCGarageScreenCtrl::OnStarted() {
  auto shown = std::ranges::find_if(images, [](auto& image) { return image && image->IsActiveSelf(); });
  // With no image active, count stays 0 and the first one shows.
  if (shown != images.end()) count = static_cast<int>(shown - images.begin());
  Show();
}

void TYCGarageScreenCtrl::OnPointerDown(Sender, Vector2) {
  // With three images, 2 is followed by 0. The list must not be empty, or this divides by zero.
  count = (count + 1) % static_cast<int>(images.size());
  Show();
}

void TYCGarageScreenCtrl::Show() {
  Extensions::FrameSteps::Show(images, count, false);
  count != 0 ? glassSoundCtrl.KeepPlaying() : glassSoundCtrl.Stop();
}

// ---- The street lamp

static constexpr float secondsUntilMended = 60;

void TYCGarageStreetLamps::OnStarted() {
  BreakingLamp::OnStarted();
  isWorking = !lightBroke || !lightBroke->IsEnabled();
  // A lamp that starts out broken waits its full 60 seconds anew.
  if (!isWorking) Broke();
}

void TYCGarageStreetLamps::Broke() { CallLater("WorkingAgain", secondsUntilMended); }

// Its pictures may lie elsewhere, and outlast it.
void TYCGarageStreetLamps::OnDestroyed() {
  if (!isWorking) WorkingAgain();
}

// ---- TYCClickCooldown

void TYCClickCooldown::OnPointerDown(Sender, Vector2) {
  auto touched = Clickable() ? GetComponent<Collider>() : nullptr;
  if (touched) SwitchOffFor(*touched, time > 0 ? time : 0.5f);
}

}
