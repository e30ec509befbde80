/*
 * Slides a ruler to the top of whoever is put in its socket, and rolls an eye chart up and down at
 * a tap. The ruler's moves go through SlideRuler, which stops the slide before it. The chart gets
 * its length and the place of its rod from Unroll, and Show picks the object to see once it is at
 * rest.
 */
#include "locations/preschool/measuring.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

// ---- The ruler

void TYCPreschoolMeasurer::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  ruler = rRuler.GetTarget<Transform>();
  if (!Needs(ruler, "its ruler") || !Needs(socket, "its place to stand")) return;
  RestsHere(*ruler);
  rulerOriginalHeight = ruler->Position().y;
  HearComingAndGoing(*socket, *this, &TYCPreschoolMeasurer::HandleOnRecieved, &TYCPreschoolMeasurer::HandleOnRemoved);
}

void TYCPreschoolMeasurer::HandleOnRecieved(TYSocket& socket, TYDraggableObject& measured) {
  constexpr float range = 1.88f;
  auto outline = measured.GetComponent<PolygonCollider>();
  if (!outline) return;
  // The ruler stays between its start and 1.88 above it: from a start of 2, a top of 5 gives 3.88
  // and a top of 1 gives 2.
  float top = std::clamp(outline->Bounds().Max().y, rulerOriginalHeight, rulerOriginalHeight + range);
  SlideRuler(top, socket.IsPlayingSoundThisReceive() ? inSocketSound : nullptr);
}

void TYCPreschoolMeasurer::HandleOnRemoved() { SlideRuler(rulerOriginalHeight, outSocketSound); }

void TYCPreschoolMeasurer::SlideRuler(float targetHeight, const Ref<AudioClip>& sound) {
  ac.Stop();
  ac.Play(sound);
  StopRoutine(slide);
  slide = StartRoutine(MoveTo(ruler, {ruler->Position().x, targetHeight}, 1, Ease::easeOutQuad));
}

// ---- The eye chart

static constexpr float heightWhenRolledUp = 0.04f;

// It may have been left on its way.
void TYCPreschoolEyeBoard::OnStarted() {
  if (transform.ChildCount() < 3) return ComplainOnce("it has fewer than three parts");
  rollDown = transform.Child(0).object;
  rollUp = transform.Child(1).object;
  surface = transform.Child(2);
  lowest = rollDown->transform.LocalPosition().y;
  RestsHere(rollDown->transform);
  // A chart left halfway goes to one of its ends: a scale of 0.3 becomes 0.04, rolled up, and 0.7
  // becomes 1.
  rolledUp = surface->LocalScale().y < 0.5f;
  Unroll(rolledUp ? heightWhenRolledUp : 1);
  Show();
}

void TYCPreschoolEyeBoard::OnPointerDown(Sender, Vector2) {
  if (surface && !rolling.IsRunning()) rolling = StartRoutine(Roll());
}

Routine TYCPreschoolEyeBoard::Roll() {
  rolledUp = !rolledUp;
  PlaySound(rolledUp ? rollUpSound : rollDownSound);
  // The rod is shown while the chart moves either way, since it is the one that Unroll moves
  // along.
  rollDown->SetActive(true);
  rollUp->SetActive(false);
  // The way is negative when rolling up: from 1 it is 0.04 - 1 = -0.96, so a share of 0.5 gives
  // 0.52.
  float from = surface->LocalScale().y, way = (rolledUp ? heightWhenRolledUp : 1) - from;
  co_await Over(
      surface, 0.5f, [this, from, way](float share) { Unroll(from + way * share); }, Ease::easeInOutQuad);
  Show();
}

// The rod hangs at its lower edge.
void TYCPreschoolEyeBoard::Unroll(float share) {
  surface->SetLocalScale({surface->LocalScale().x, share, 1});
  if (!rollDown) return;
  Vector3 place = rollDown->transform.LocalPosition();
  rollDown->transform.SetLocalPosition({place.x, lowest * share, place.z});
}

void TYCPreschoolEyeBoard::Show() {
  rollDown->SetActive(!rolledUp);
  rollUp->SetActive(rolledUp);
}

}
