/*
 * Collects what the device reports and turns it into touches that stay the same for a whole frame.
 * Down(), Move() and Up() only queue happenings; BeginFrame() applies them in order, and leaves
 * for the next frame what a touch can't show yet. The list of fingers that are down is ahead of
 * the touches: it changes with each report, not with the frame.
 */
#include "engine/input/touches.h"

#include "engine/input/pointer_notices.h"
#include "engine/interface/pointers.h"
#include "engine/time/clock.h"

namespace Tillory {

namespace {
struct Happening {
  enum Kind : uint8_t { Down, Move, Up, Cancel } kind;
  int64_t finger;
  Vector2 position;
};

struct InputState {
  std::vector<Touch> touches;
  std::vector<int64_t> down;  // fingers on the screen, as far as they count
  std::vector<Happening> pending;
  Touches::InterfaceTest interfaceTest = nullptr;
  Vector3 acceleration;
  Vector2 pointer, hover;
  float pointerAxis = 0;
  bool multiTouch = true, backPressed = false, backNoted = false;
} inputState;
}

static bool HasEnded(const Touch& touch) { return touch.phase >= TouchPhase::Ended; }

std::span<const Touch> Touches::All() { return inputState.touches; }
Vector2 Touches::Pointer() { return inputState.pointer; }
float Touches::PointerAxis() { return inputState.pointerAxis; }
bool Touches::BackPressed() { return inputState.backPressed; }
Vector3 Touches::Acceleration() { return inputState.acceleration; }
void Touches::SetAcceleration(const Vector3& acceleration) { inputState.acceleration = acceleration; }
void Touches::PressBack() { inputState.backNoted = true; }
void Touches::SetInterfaceTest(InterfaceTest test) { inputState.interfaceTest = test; }

const Touch* Touches::Find(int fingerId) {
  for (const Touch& touch : inputState.touches) {
    if (touch.fingerId == fingerId) return &touch;
  }
  return nullptr;
}

bool Touches::IsOverInterface(int fingerId) {
  const Touch* touch = Find(fingerId);
  // The mouse can be asked about without a touch, as it also hovers; an unknown finger is over
  // nothing.
  if (!inputState.interfaceTest || (!touch && fingerId != mouse)) return false;
  // While it is down, the mouse is the first touch.
  if (!touch && !inputState.touches.empty()) touch = &inputState.touches.front();
  return inputState.interfaceTest(touch ? touch->fingerId : fingerId, touch ? touch->position : inputState.pointer);
}

static bool IsFingerDown(int64_t finger) { return std::ranges::find(inputState.down, finger) != inputState.down.end(); }

void Touches::Down(int64_t finger, Vector2 position) {
  // A finger that is ignored here isn't in the list, so its moves and its end are ignored, too.
  if (IsFingerDown(finger) || (!inputState.multiTouch && !inputState.down.empty())) return;
  inputState.down.push_back(finger);
  inputState.pending.push_back({Happening::Down, finger, position});
}

void Touches::Move(int64_t finger, Vector2 position) {
  if (finger == mouse) inputState.hover = position;
  if (IsFingerDown(finger)) inputState.pending.push_back({Happening::Move, finger, position});
}

void Touches::Up(int64_t finger) {
  if (std::erase(inputState.down, finger)) inputState.pending.push_back({Happening::Up, finger});
}

static void CancelFinger(int64_t finger) {
  std::erase(inputState.down, finger);
  // What was queued no longer counts. If the finger's touch has been shown, the game gets a cancel
  // for it; if its beginning was still queued, the game never hears of it.
  std::erase_if(inputState.pending, [&](const Happening& happening) { return happening.finger == finger; });
  for (const Touch& touch : inputState.touches) {
    if (touch.deviceFinger == finger && !HasEnded(touch)) inputState.pending.push_back({Happening::Cancel, finger});
  }
}

void Touches::CancelAll() {
  inputState.pending.clear();
  inputState.down.clear();
  for (const Touch& touch : inputState.touches) CancelFinger(touch.deviceFinger);
}

void Touches::SetMultiTouch(bool enabled) {
  // The newest fingers are cancelled first, so the one that came down earliest goes on.
  inputState.multiTouch = enabled;
  while (!enabled && inputState.down.size() > 1) CancelFinger(inputState.down.back());
}

// False when it has to wait for the next frame, since a touch shows only one beginning or end in each.
static bool ApplyHappening(const Happening& happening) {
  auto touch = std::ranges::find(inputState.touches, happening.finger, &Touch::deviceFinger);
  if (happening.kind == Happening::Down) {
    // An ended touch of the same finger is still listed for this frame, and without multi-touch
    // any other touch blocks a new one.
    if (touch != inputState.touches.end() || (!inputState.multiTouch && !inputState.touches.empty())) return false;
    // The lowest free number: with 0 and 1 in use, once 0 is gone the next finger gets 0 again.
    int id = 0;
    while (Touches::Find(id)) ++id;
    inputState.touches.push_back({.fingerId = id, .position = happening.position, .deviceFinger = happening.finger});
    return true;
  }
  // Nothing is left that this could change, so it counts as done.
  if (touch == inputState.touches.end()) return true;
  // A quick tap whose down and up arrive together thus begins in one frame and ends in the next.
  if (touch->phase == TouchPhase::Began || HasEnded(*touch)) return false;
  if (happening.kind == Happening::Move) {
    // Several moves add up within a frame. From 10 to 14 and back to 10 gives 0, and the touch
    // counts as stationary.
    touch->delta += happening.position - touch->position;
    touch->position = happening.position;
    touch->phase = touch->delta == Vector2() ? TouchPhase::Stationary : TouchPhase::Moved;
  } else {
    touch->phase = happening.kind == Happening::Up ? TouchPhase::Ended : TouchPhase::Cancelled;
  }
  return true;
}

void Touches::BeginFrame() {
  auto& touches = inputState.touches;
  // They were shown for one frame. This must come before the happenings, or the same finger
  // couldn't come down again in this one.
  std::erase_if(touches, HasEnded);
  for (Touch& touch : touches) {
    touch.phase = TouchPhase::Stationary;
    touch.delta = {};
  }
  std::vector<Happening> later;
  for (const Happening& happening : inputState.pending) {
    // Once one happening of a finger waits, all its later ones must, or an up could overtake its
    // down. Other fingers go on.
    bool waits = std::ranges::find(later, happening.finger, &Happening::finger) != later.end();
    if (waits || !ApplyHappening(happening)) later.push_back(happening);
  }
  inputState.pending = std::move(later);
  for (Touch& touch : touches) touch.deltaTime = Clock::RealFrameSeconds();

  Vector2 before = inputState.pointer;
  if (touches.empty()) {
    inputState.pointer = inputState.hover;
    // With no touch the pointer follows the mouse: 20 to the right gives 1.
    inputState.pointerAxis = 0.05f * (inputState.pointer.x - before.x);
  } else {
    // A finger that comes down elsewhere hasn't moved there.
    inputState.pointer = touches.front().position;
    inputState.pointerAxis = 0.05f * touches.front().delta.x;
    // The pointer then stays where the finger lifted, and doesn't jump back to an old place of the
    // mouse.
    if (touches.front().deviceFinger != mouse) inputState.hover = inputState.pointer;
  }
  // Noted at any time between frames, it is true for exactly one frame.
  inputState.backPressed = std::exchange(inputState.backNoted, false);
  // Both need the finished touches and pointer of this frame, so they come last.
  HandleInterfacePointers();
  SendPointerNotices();
}

}
