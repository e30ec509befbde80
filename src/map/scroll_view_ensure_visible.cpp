/*
 * Turns an item's place into a normalized scroll position and moves the scroll view there, at once
 * or with a tween. Centring works out the goal and hands it on to the scrolling, whose jump and
 * tween both set the position through the same callback. Without a scroll view nothing moves.
 */
#include "map/scroll_view_ensure_visible.h"

#include "engine/time/tween.h"

namespace Tillory::Custom {

void ScrollViewEnsureVisible::CenterOnItem(const RectTransform& target, float time, std::string onCompleteMethod,
                                           const Value& onCompleteMethodParams, std::string onStartMethod,
                                           const Value& onStartMethodParams) {
  if (!Needs(_scrollView, "a scroll view beside it") || !Needs(_scrollView->content, "its content")) return;
  RectTransform& view = _scrollView->Rectangle();
  Vector2 way = GetWorldPointInWidget(view, GetWidgetWorldPoint(*Viewport)) -
                GetWorldPointInWidget(view, GetWidgetWorldPoint(target));
  // The normalized position runs over the part of the content that doesn't fit. With 1000 of
  // content in a view of 200, room is 800; an item 80 to the right of the middle gives way.x =
  // -80, which raises goal.x by 0.1.
  Vector2 room = _scrollView->content->Size() - view.Size();
  Vector2 goal = GetScrollPosition();
  // Without room on an axis there is nothing to divide by, so that axis keeps its position.
  if (_scrollView->horizontal && room.x != 0) goal.x -= way.x / room.x;
  if (_scrollView->vertical && room.y != 0) goal.y -= way.y / room.y;
  if (_scrollView->movementType != ScrollMovement::Unrestricted) goal = {Clamp01(goal.x), Clamp01(goal.y)};
  ScrollToPosition(goal, time, onCompleteMethod, onCompleteMethodParams, onStartMethod, onStartMethodParams);
}

void ScrollViewEnsureVisible::ScrollToPosition(Vector2 newNormalizedPosition, float time, std::string onCompleteMethod,
                                               const Value& onCompleteMethodParams, std::string onStartMethod,
                                               const Value& onStartMethodParams) {
  // A tween still running here would go on writing its own positions, even after a jump.
  Tween::Stop(object);
  if (std::abs(time) < 1e-6f) return TweenOnUpdateCallBack(newNormalizedPosition);
  Ref<SceneObject> parent = transform.Parent() ? &transform.Parent()->object : nullptr;
  // The update is found by its name, so the string has to change with the method.
  Tween::ValueTo(object, GetScrollPosition(), newNormalizedPosition,
                 {.time = time,
                  .easetype = Ease::easeInSine,
                  .onstart = onStartMethod,
                  .onstarttarget = parent,
                  .onstartparams = onStartMethodParams,
                  .onupdate = "TweenOnUpdateCallBack",
                  .oncomplete = onCompleteMethod,
                  .oncompletetarget = parent,
                  .oncompleteparams = onCompleteMethodParams});
}

Vector2 ScrollViewEnsureVisible::GetScrollPosition() const {
  return _scrollView ? _scrollView->NormalizedPosition() : Vector2();
}

void ScrollViewEnsureVisible::TweenOnUpdateCallBack(Vector2 pos) {
  if (_scrollView) _scrollView->SetNormalizedPosition(pos);
}

}
