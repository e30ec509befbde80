/*
 * Moves the content within the view by dragging, by gliding on afterwards or to a given share of
 * the way. Dragging and gliding ask Overshoot how far a move would carry the content past its
 * ends, and the moves go through Move, which holds still the axes that are switched off.
 * OnPointerDrag builds up the speed that OnLateFrame uses in the frames without a drag.
 */
#include "engine/interface/scroll_view.h"

#include "engine/interface/pointers.h"

namespace Tillory {

// In the view's own coordinates, with the corners sorted so that mirrored content has no negative
// size. Without content it is the view itself, which never overshoots.
Rect ScrollView::ContentBox() const {
  if (!content) return Rectangle().Rect();
  Rect box = content->Rect();
  Vector2 a = transform.ToLocal(content->transform.ToWorld(Vector3(box.Min())));
  Vector2 b = transform.ToLocal(content->transform.ToWorld(Vector3(box.Max())));
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

// Along one axis: content that is smaller than the view stays at its start.
static float ScrollOvershoot(float low, float length, float viewLow, float viewLength, bool startsHigh) {
  float high = low + length, viewHigh = viewLow + viewLength;
  if (length <= viewLength) return startsHigh ? high - viewHigh : low - viewLow;
  // For a view from 0 to 100 and content 150 long: from -30 it covers the view and gives 0, from
  // 20 it gives 20, from -80 it ends at 70 and gives -30. Subtracting the result closes the gap.
  return low > viewLow ? low - viewLow : high < viewHigh ? high - viewHigh : 0;
}

Vector2 ScrollView::Overshoot(Vector2 move) const {
  if (movementType == ScrollMovement::Unrestricted) return {};
  Rect box = ContentBox(), view = Rectangle().Rect();
  return {horizontal ? ScrollOvershoot(box.x + move.x, box.width, view.x, view.width, false) : 0,
          vertical ? ScrollOvershoot(box.y + move.y, box.height, view.y, view.height, true) : 0};
}

void ScrollView::Move(Vector2 move) {
  if (!horizontal) move.x = 0;
  if (!vertical) move.y = 0;
  // A move of nothing ends here, so listeners hear nothing while the content rests.
  if (!content || move == Vector2{}) return;
  Vector3 place = transform.ToLocal(content->transform.Position());
  content->transform.SetPosition(transform.ToWorld(place + Vector3(move)));
  OnScrolled(*this);
}

Vector2 ScrollView::NormalizedPosition() const {
  Rect box = ContentBox(), view = Rectangle().Rect();
  float across = box.width - view.width, along = box.height - view.height;
  // 0 is left or bottom, 1 is right or top. Content without room to scroll reports its start, 0
  // across and 1 along.
  return {across > 0 ? (view.x - box.x) / across : 0, along > 0 ? (view.y - box.y) / along : 1};
}

void ScrollView::SetNormalizedPosition(Vector2 share) {
  if (!IsFinite(share)) return LogWarning(object, ": a scroll position that is no number");
  Rect box = ContentBox(), view = Rectangle().Rect();
  float across = std::max(box.width - view.width, 0.f), along = std::max(box.height - view.height, 0.f);
  Vector2 from{view.x - across * share.x, view.y - along * share.y};
  if (box.height <= view.height) from.y = view.y + view.height - box.height;
  // Otherwise an earlier glide would carry the content away from the place just set.
  speed = {};
  Move(from - box.Min());
}

void ScrollView::OnPointerDrag(const Pointer& pointer) {
  draggedIn = Clock::Frame();
  float scale = transform.Scale().x;
  Vector2 move = scale != 0 ? Vector2(transform.DirectionToLocal(Vector3(pointer.moved))) / scale : Vector2{};
  Vector2 beyond = Overshoot(move);
  if (movementType == ScrollMovement::Clamped) {
    move = move - beyond;
  } else if (!(beyond == Vector2{})) {
    // The further it is pulled beyond its end, the less it follows.
    Vector2 view = Rectangle().Size();
    auto resist = [](float move, float beyond, float length) {
      // In a view of 200, a pull that ends 50 beyond follows by half, and from 100 on not at all.
      // Pulling back follows in full.
      return move * (beyond * move > 0 ? std::max(1 - 2 * std::abs(beyond) / std::max(length, 1.f), 0.f) : 1);
    };
    move = {resist(move.x, beyond.x, view.x), resist(move.y, beyond.y, view.y)};
  }
  Move(move);
  float seconds = Clock::RealFrameSeconds();
  // Half of the new speed is mixed in each time. A finger that rests brings moves of zero, so the
  // speed dies down before it is lifted.
  if (seconds > 0) speed = Lerp(speed, move / seconds, 0.5f);
}

void ScrollView::OnLateFrame() {
  if (draggedIn == Clock::Frame() || !content) return;
  float seconds = Clock::RealFrameSeconds();
  Vector2 beyond = Overshoot({});
  if (!glides) speed = {};
  constexpr float slowingEachSecond = 0.05f, springEachSecond = 1e-5f;
  // The power of the frame's seconds makes it independent of the frame rate: a twentieth of the
  // speed is left after one second.
  speed = speed * std::pow(slowingEachSecond, seconds);
  if (speed.Length() < 1) speed = {};
  // Beyond an end the spring below works alone on that axis.
  if (beyond.x != 0) speed.x = 0;
  if (beyond.y != 0) speed.y = 0;
  Vector2 move = speed * seconds;
  if (movementType == ScrollMovement::Clamped) {
    move = move - Overshoot(move);
  } else if (beyond.Length() < 0.1f) {
    move = move - beyond;
  } else {
    // After a tenth of a second about a third of the way back is left. The last bit is closed at
    // once by the branch above, since this would never quite arrive.
    move = move - beyond * (1 - std::pow(springEachSecond, seconds));
  }
  Move(move);
}

}
