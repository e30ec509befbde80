/*
 * Short shows that a tap starts. Each switches its own collider off so that no second tap cuts in.
 * The logo and the note do so for a fixed time that matches their routine, while the skeleton
 * waits until a film reports that it has reached its start or end.
 */
#include "locations/school/tap_shows.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/rest.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

// ---- Logo

void TYCSchoolLogoAnim::OnStarted() { RestsHere(transform); }

void TYCSchoolLogoAnim::OnPointerDown(Sender, Vector2) {
  // The sum of the three steps in DoScale, 1 + 2 + 1 times tweenTime. Change them together.
  if (auto collider = GetComponent<Collider>()) SwitchOffFor(*collider, 4 * tweenTime);
  StopAllRoutines();
  StartRoutine(DoScale());
}

Routine TYCSchoolLogoAnim::DoScale() {
  co_await ScaleTo(transform, {1.2f, 1.2f}, tweenTime);
  // From 1.2 to 0.8 is twice as far as the steps before and after, so it gets twice the time.
  co_await ScaleTo(transform, {0.8f, 0.8f}, 2 * tweenTime);
  co_await ScaleTo(transform, {1, 1}, tweenTime);
}

// ---- Note

constexpr Color inkColor{0.29f, 0.22f, 0.25f, 1}, ringingColor{0.93f, 0.35f, 0.27f, 1};
constexpr float fadeSeconds = 100 / 30.f;

void TYCSchoolPlayNote::OnStarted() {
  if (auto picture = GetComponent<SpriteRenderer>(); Needs(picture, "its picture")) picture->color = inkColor;
}

void TYCSchoolPlayNote::OnPointerDown(Sender, Vector2) {
  if (auto collider = GetComponent<Collider>()) SwitchOffFor(*collider, fadeSeconds);
  audioContr.Play();
  StopAllRoutines();
  StartRoutine(ChangeColorBack());
}

Routine TYCSchoolPlayNote::ChangeColorBack() {
  auto picture = GetComponent<SpriteRenderer>();
  if (!picture) co_return;
  picture->color = ringingColor;
  co_await TintTo(picture, inkColor, fadeSeconds);
}

// ---- Skeleton

void TYCSchoolSkeletonAnim::OnStarted() {
  for (auto& film : animations) {
    if (!Needs(film, "a film")) continue;
    film->onStartAnimReached.Add(*this, &TYCSchoolSkeletonAnim::OnEndAnimReached);
    film->onEndAnimReached.Add(*this, &TYCSchoolSkeletonAnim::OnEndAnimReached);
  }
  Show(-1);
}

void TYCSchoolSkeletonAnim::OnPointerDown(Sender, Vector2) {
  int r = PickPlace(animations);
  // Has to come before the collider is switched off: without a film nothing would report an end
  // and switch it on again.
  if (!animations[r]) return;
  SwitchOff(*GetComponent<Collider>());
  // Show stops and resets all films, the chosen one too, so it must come before the film is
  // played.
  Show(r);
  animations[r]->PlayTheAnimation();
  PlaySound(Pick(sounds), {.is3D = true, .target = transform});
}

void TYCSchoolSkeletonAnim::OnEndAnimReached() {
  Show(-1);
  // Leaves one call pending at most, so the half second counts from the last report.
  CancelCalls("ReEnableBoxCol");
  CallLater("ReEnableBoxCol", 0.5f);
}

void TYCSchoolSkeletonAnim::ReEnableBoxCol() { SwitchOn(*GetComponent<Collider>()); }

void TYCSchoolSkeletonAnim::Show(int film) {
  if (auto picture = GetComponentBelow<SpriteRenderer>(true)) picture->SetEnabled(film < 0);
  for (int i = 0; i < static_cast<int>(animations.size()); ++i) {
    if (!animations[i]) continue;
    animations[i]->StopAnimation();  // one that was saved while it played, too
    animations[i]->ResetAnimation();
    // With -1 no index matches, so all films are off and the own picture shows.
    animations[i]->SetActive(i == film);
  }
}

}
