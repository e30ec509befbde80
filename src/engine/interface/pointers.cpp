/*
 * Turns the touches of a frame into calls of the OnPointer methods on interface objects.
 * HandleInterfacePointers first looks up what lies below each touch and keeps the answers in
 * interfaceHits, which IsOverInterfaceElement shares until the next frame. A touch that begins on
 * something that hears it opens an entry in interfacePresses, and the later phases of that finger
 * go to the objects of this entry, wherever the finger is by then. Handlers may change the scene
 * and both lists, so the code works on copies and looks things up again after calling them.
 */
#include "engine/interface/pointers.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/drawn_place.h"
#include "engine/drawing/screen.h"
#include "engine/input/touches.h"
#include "engine/interface/canvas.h"
#include "engine/interface/graphic.h"
#include "engine/interface/scroll_view.h"
#include "engine/objects/boundary.h"

namespace Tillory {

// What is smaller than a child's finger can be touched as if it were as large.
static constexpr float fingerMillimetres = 9;
// A finger that moves so far wants to drag.
static constexpr float tapMillimetres = 2;

static bool HearsPointer(const Component& component, std::string_view method) {
  return component.IsEnabled() && component.Class().FindMethod(method);
}

// The nearest object on or above an element that hears one of the methods.
static SceneObject* FindHearer(SceneObject* element, std::initializer_list<std::string_view> methods) {
  // Starts at the element itself, so its own methods win over those of its parents. One of the
  // methods is enough.
  for (Transform* at = element ? &element->transform : nullptr; at; at = at->ParentPointer()) {
    for (auto& component : at->object.Components()) {
      for (auto method : methods) {
        if (HearsPointer(*component, method)) return &at->object;
      }
    }
  }
  return nullptr;
}

static void TellPointer(const Ref<SceneObject>& hearer, std::string_view method, const Pointer& pointer) {
  if (!hearer || !hearer->IsActive()) return;
  // A handler may remove or disable the components after it, so each is checked again right before
  // its call. A hearer that is null or inactive is passed over, which lets callers hand in
  // whatever they have.
  for (auto& component : hearer->GetComponents<Component>()) {
    if (!component || !HearsPointer(*component, method)) continue;
    Guard(component.Get(), [&] { Call(*component, method, Value::Borrow(pointer)); });
  }
}

namespace {
// Looks through a canvas from the front to the back.
struct ElementSearch {
  Vector2 place;
  Vector2 finger;  // half the size that fingers need
  SceneObject* found = nullptr;
  SceneObject* near = nullptr;  // too small, but meant
  float distance = 0;

  // Goes depth first, from the last child to the first and through the children before the
  // object's own graphics. True ends the whole search. Outside the rectangle of an enabled
  // ScrollView its children are skipped, so what is scrolled out of sight can't be touched, while
  // its own graphics are still tried.
  bool Look(const Transform& from) {
    auto view = from.object.GetComponent<ScrollView>();
    if (!view || !view->IsEnabled() || view->Rectangle().Contains(place)) {
      for (int i = from.ChildCount(); i-- > 0;) {
        Transform& child = from.Child(i);
        // A canvas inside another is left out here, since FindInterfaceElement goes through all
        // canvases by themselves.
        if (!child.object.IsActiveSelf() || child.object.GetComponent<Canvas>()) continue;
        if (Look(child)) return true;
      }
    }
    for (auto& component : from.object.Components()) {
      if (!component->IsEnabled() || !component->Class().IsA(ClassTable<Graphic>::info)) continue;
      auto& graphic = static_cast<Graphic&>(*component);
      if (!graphic.takesPointers) continue;
      if (graphic.Rectangle().Contains(place)) {
        found = &from.object;
        return true;
      }
      LookAround(graphic);
    }
    return false;
  }

  void LookAround(const Graphic& graphic) {
    const RectTransform& rectangle = graphic.Rectangle();
    Matrix2D at = graphic.transform.Flat();
    Vector2 half = Vector2{at.right.Length(), at.up.Length()} * rectangle.Size() / 2;
    // How much the element lacks on each axis to be as large as a finger: with half a finger 0.5
    // and half a width 0.3, the margin is 0.2. One that is large enough both ways gets no margin
    // and is left.
    Vector2 missing{std::max(finger.x - half.x, 0.f), std::max(finger.y - half.y, 0.f)};
    if (missing == Vector2{} || !rectangle.Contains(place, missing)) return;
    float away = (place - Vector2(rectangle.WorldCenter())).Length();
    // The nearest centre wins, and of equal ones the first found, which lies further in front. The
    // walk up the tree comes last, after the cheap tests.
    if ((near && away >= distance) || !FindHearer(&graphic.object, {"OnPointerDown", "OnPointerClick"})) return;
    near = &graphic.object;
    distance = away;
  }
};

// isOver is kept apart from the element, so the answer for this frame stays the same when a
// handler destroys the element.
struct InterfaceHit {
  int fingerId;
  bool isOver;
  Ref<SceneObject> element;
};

// element hears down, exit and up, clicked hears the click and dragged the drag. element and
// clicked start as the same object and are both cleared when a drag takes over.
struct InterfacePress {
  int fingerId;
  Ref<SceneObject> element, clicked, dragged;
  Vector2 start;
  bool isInside = true, isDrag = false;
};
}
static std::vector<InterfaceHit> interfaceHits;  // of this frame
static std::vector<InterfacePress> interfacePresses;

SceneObject* FindInterfaceElement(Vector2 pixel) {
  std::vector<Canvas*> canvases;
  for (auto& canvas : Canvas::All()) {
    auto caster = canvas ? canvas->GetComponent<GraphicRaycaster>() : nullptr;
    if (caster && caster->IsActiveAndEnabled()) canvases.push_back(canvas.Get());
  }
  // Sorted from front to back, so the first canvas with a hit decides.
  std::stable_sort(canvases.begin(), canvases.end(),
                   [](Canvas* a, Canvas* b) { return DrawnPlace(a->object).Compare(DrawnPlace(b->object)) > 0; });
  for (Canvas* canvas : canvases) {
    auto seenBy = canvas->SeenBy();
    if (!seenBy) continue;
    // From millimetres to pixels, halved, then to units of the world by the camera's height: 90
    // pixels with a size of 5 on 900 pixels give 45 * 10 / 900 = 0.5.
    float half = Screen::Millimetres(fingerMillimetres) / 2 * seenBy->size * 2 / seenBy->PixelRect().height;
    ElementSearch search{canvas->ScreenToWorld(pixel), {half, half}};
    search.Look(canvas->transform);
    // A small button beside the finger wins over a plain panel right below it, but not over
    // something that hears a press itself. A panel that hears nothing still hides the canvases
    // behind it.
    if (search.near && !FindHearer(search.found, {"OnPointerDown", "OnPointerClick"})) return search.near;
    if (search.found) return search.found;
  }
  return nullptr;
}

// The first question about a finger settles the answer for the frame, and a later one with another
// position gets the same. The reference lasts until the next finger is added, so callers copy it
// or read it at once.
static const InterfaceHit& HitOf(int fingerId, Vector2 position) {
  auto known = std::ranges::find(interfaceHits, fingerId, &InterfaceHit::fingerId);
  if (known != interfaceHits.end()) return *known;
  SceneObject* element = FindInterfaceElement(position);
  return interfaceHits.emplace_back(InterfaceHit{fingerId, element != nullptr, element});
}

bool IsOverInterfaceElement(int fingerId, Vector2 position) { return HitOf(fingerId, position).isOver; }

static Pointer PointerOf(const Touch& touch, const Ref<SceneObject>& element) {
  Pointer pointer{touch.deviceFinger == Touches::mouse ? -1 : touch.fingerId, touch.position};
  if (auto canvas = element ? Canvas::Of(element->transform) : nullptr) {
    pointer.world = canvas->ScreenToWorld(touch.position);
    // Both ends are converted and then subtracted, so the way is in units of the canvas. Without a
    // canvas both stay zero.
    pointer.moved = pointer.world - Vector2(canvas->ScreenToWorld(touch.position - touch.delta));
  }
  return pointer;
}

static void PressElement(const Touch& touch, const InterfaceHit& hit) {
  SceneObject* element = hit.element.Get();
  // The two may differ: a button in a list hears the press and the list around it the drag. If
  // nobody hears either, no press is kept and the finger's later phases are ignored.
  SceneObject* pressed = FindHearer(element, {"OnPointerDown", "OnPointerClick"});
  SceneObject* dragged = FindHearer(element, {"OnPointerDrag"});
  if (!pressed && !dragged) return;
  interfacePresses.push_back({touch.fingerId, pressed, pressed, dragged, touch.position});
  InterfacePress press = interfacePresses.back();
  Pointer pointer = PointerOf(touch, press.element ? press.element : press.dragged);
  TellPointer(press.element, "OnPointerDown", pointer);
  TellPointer(press.dragged, "OnPointerDrag", pointer);
}

// What a finger that is down has done since. False when it is over.
static bool FollowPress(InterfacePress& press, const Touch& touch, const InterfaceHit& hit) {
  Pointer pointer = PointerOf(touch, press.element ? press.element : press.dragged);
  // What counts is what the finger hits now, not the pressed rectangle, so something that covers
  // it also makes the finger leave. Coming back before lifting makes a click possible again.
  bool isInside = press.element && hit.element && hit.element->transform.IsBelow(press.element->transform);
  if (std::exchange(press.isInside, isInside) && !isInside) TellPointer(press.element, "OnPointerExit", pointer);

  // Up comes before the click. A cancelled touch gets its up but no click.
  if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled) {
    TellPointer(press.element, "OnPointerUp", pointer);
    if (touch.phase == TouchPhase::Ended && isInside) TellPointer(press.clicked, "OnPointerClick", pointer);
    return false;
  }
  // Once set, isDrag stays, even if the finger returns to its start.
  if (!press.isDrag && Distance(touch.position, press.start) > Screen::Millimetres(tapMillimetres)) {
    press.isDrag = true;
    // Whoever scrolls a list doesn't press what is in it.
    if (press.dragged && press.element && !(press.dragged == press.element)) {
      TellPointer(std::exchange(press.element, nullptr), "OnPointerUp", pointer);
      press.clicked = nullptr;
    }
  }
  if (!press.isDrag) pointer.moved = {};
  TellPointer(press.dragged, "OnPointerDrag", pointer);
  return true;
}

void HandleInterfacePointers() {
  // Cleared even without touches, so answers of the last frame don't live on.
  interfaceHits.clear();
  if (Touches::All().empty()) return;
  // All are found before the first handler changes anything.
  std::vector<Touch> touches(Touches::All().begin(), Touches::All().end());
  std::vector<InterfaceHit> hits;
  // Copied, since a handler that asks about another finger makes interfaceHits grow.
  for (auto& touch : touches) hits.push_back(HitOf(touch.fingerId, touch.position));
  for (size_t i = 0; i < touches.size(); ++i) {
    const Touch& touch = touches[i];
    if (touch.phase == TouchPhase::Began) {
      // A press left over under the same id would be found before the new one.
      std::erase_if(interfacePresses, [&](auto& press) { return press.fingerId == touch.fingerId; });
      PressElement(touch, hits[i]);
      continue;
    }
    auto known = std::ranges::find(interfacePresses, touch.fingerId, &InterfacePress::fingerId);
    if (known == interfacePresses.end()) continue;
    InterfacePress press = *known;  // handlers may press others
    bool goesOn = FollowPress(press, touch, hits[i]);
    // Sought again, since handlers may have moved or erased the entry. If it is gone, the followed
    // copy is dropped.
    known = std::ranges::find(interfacePresses, touch.fingerId, &InterfacePress::fingerId);
    if (known == interfacePresses.end()) continue;
    if (goesOn) {
      *known = press;
    } else {
      interfacePresses.erase(known);
    }
  }
}

}
