#pragma once
#include "engine/interface/rect_transform.h"
#include "engine/interface/scroll_view.h"

namespace Tillory::Custom {

// Beside a scroll view: scrolls it until one of its items is in the middle.
class ScrollViewEnsureVisible : public Behaviour {
 public:
  [[needed]] Ref<RectTransform> Viewport;  // whose middle that is

  // The methods are those of its parent's components. With a time of 0 it jumps, and calls neither.
  void CenterOnItem(const RectTransform& target, float time, std::string onCompleteMethod = {},
                    const Value& onCompleteMethodParams = {}, std::string onStartMethod = {},
                    const Value& onStartMethodParams = {});
  void ScrollToPosition(Vector2 newNormalizedPosition, float time, std::string onCompleteMethod = {},
                        const Value& onCompleteMethodParams = {}, std::string onStartMethod = {},
                        const Value& onStartMethodParams = {});
  Vector2 GetScrollPosition() const;
  void TweenOnUpdateCallBack(Vector2 pos);

  static Vector3 GetWidgetWorldPoint(const RectTransform& target) { return target.WorldCenter(); }
  static Vector3 GetWorldPointInWidget(const RectTransform& target, const Vector3& worldPoint) {
    return target.transform.ToLocal(worldPoint);
  }

 private:
  void OnCreated() { _scrollView = GetComponent<ScrollView>(); }

  Ref<ScrollView> _scrollView;
};

}
