/*
 * Runs a launch from a button: a loop sound, a control panel and a countdown start together and
 * stop together. The button keeps whether it is on, and the countdown keeps the frame and the
 * timing. When the frames are through, the countdown looks up the button and calls EndLaunch,
 * which switches it off and stops everything as a second press would. Both stopping and starting
 * the countdown end its running routine first, so two never count at once.
 */
#include "locations/museum/rocket_launch.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/scene.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/behaviours/taps/paged_list.h"

namespace Tillory::Custom {

// ---- The button

Routine TYCMuseumLaunchButton::OnStarted() {
  if (isOn) Switch();
  co_await EndOfStart();
  StopEverything();
}

void TYCMuseumLaunchButton::Switch() {
  isOn = !isOn;
  // This flips each picture instead of setting it, so it has to change together with isOn; two
  // calls give the first look back.
  for (auto& picture : GetComponentsBelow<SpriteRenderer>()) picture->SetEnabled(!picture->IsEnabled());
}

void TYCMuseumLaunchButton::OnPointerDown(Sender, Vector2) {
  Switch();
  if (!isOn) return StopEverything();
  ac.Play();
  if (auto panel = ControlPanel()) panel->PlayAnimation();
  if (auto countDown = CountDown()) {
    // The countdown's object is switched on before its routine starts, and StopEverything takes
    // the two steps in the opposite order.
    countDown->SetActive(true);
    countDown->StartAnimation();
  }
}

void TYCMuseumLaunchButton::StopEverything() {
  ac.Stop();
  Rewind(ControlPanel());  // or the rocket would stay askew
  if (auto countDown = CountDown()) {
    countDown->StopAnimation();
    countDown->SetActive(false);
  }
}

void TYCMuseumLaunchButton::EndLaunch() {
  // Switch would turn a button on that is already off, hence the check.
  if (isOn) Switch();
  StopEverything();
}

Ref<Extensions::TYEClickObjectAnimation> TYCMuseumLaunchButton::ControlPanel() const {
  return rControlPanel.Target() ? rControlPanel.Target()->GetComponent<Extensions::TYEClickObjectAnimation>() : nullptr;
}

Ref<TYCMuseumCountDown> TYCMuseumLaunchButton::CountDown() const {
  return rCountDown.Target() ? rCountDown.Target()->GetComponent<TYCMuseumCountDown>() : nullptr;
}

// ---- The countdown

void TYCMuseumCountDown::StartAnimation() {
  StopAllRoutines();
  StartRoutine(PlayingAnimation());
}

void TYCMuseumCountDown::StopAnimation() {
  StopAllRoutines();
  // No child has the index -1, so all frames are hidden.
  Show(-1);
  curr = 0;
}

void TYCMuseumCountDown::SetToFirstState() {
  StopAnimation();
  Show(0);
}

void TYCMuseumCountDown::SetToEndState() {
  StopAnimation();
  Show(animations->ChildCount() - 1);
}

Routine TYCMuseumCountDown::PlayingAnimation() {
  int count = animations->ChildCount();
  for (curr = 0; curr < count; ++curr) {
    Show(curr);
    // There may be fewer sounds than frames; the frames beyond them are silent.
    if (curr < static_cast<int>(sounds.size())) PlaySound(sounds[curr], {.is3D = true, .target = transform});
    // With ten frames the rocket flies on at index 8, while the last frame is still to come. With
    // a single frame it does not fly.
    if (curr == count - 2) FlyOn();
    co_await Seconds(animSpeed);
  }
  // This stays the last step: EndLaunch stops the button's countdown, and with it the routine that
  // is running here.
  if (auto button = rButton.Target()) {
    if (auto launch = button->GetComponentAbove<TYCMuseumLaunchButton>()) launch->EndLaunch();
  }
}

void TYCMuseumCountDown::Show(int frame) {
  for (int i = 0; i < animations->ChildCount(); ++i) animations->Child(i).object.SetActive(i == frame);
}

void TYCMuseumCountDown::FlyOn() {
  PlaySound(moveForwardsound, {.is3D = true, .target = transform.Parent()});
  auto lists = Scene::Current().FindAll<TYEScrollableObjectList>(true);
  auto planets = std::ranges::find_if(lists, [](auto& list) { return list->object.name == "PlanetsScroll"; });
  // Without the list the sound is still heard, but the flames are left out too.
  if (planets == lists.end()) return;
  (*planets)->ShowNext(*this, {});
  auto flames =
      particle.Target() ? particle.Target()->GetComponentBelow<Extensions::TYEInstantiateParticleSystem>() : nullptr;
  if (flames) flames->Play();
}

}
