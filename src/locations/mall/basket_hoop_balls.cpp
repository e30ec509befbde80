/*
 * Carries balls from the throw to the tray or the gate. ReceiveBall starts a flight with a rising
 * arc; Advance moves it and, when a leg is over, picks the next: the fall, perhaps a bounce off
 * the rim, then RollOn from ledge to ledge. A flight's level and count decide how far down it
 * goes. It drops out of flights when its ball is caught, gone or at rest.
 */
#include "core/listen_once.h"
#include "core/reports/logging.h"
#include "core/toys/draggable.h"
#include "locations/mall/basket_hoop.h"
#include "save/sharing.h"

// How balls fly, bounce and roll.
namespace Tillory::Custom {

static float BallRadius(const Transform& ball) {
  auto collider = ball.GetComponent<Collider>();
  return collider ? collider->Bounds().size.y / 2 : 0;
}

static void LetBallBeTouched(const Transform& ball, bool canBe) {
  if (auto collider = ball.GetComponent<Collider>()) collider->SetEnabled(canBe);
}

static int HandoversOfBall(const Transform& ball) {
  auto toy = ball.GetComponent<TYDraggableObject>();
  return toy ? toy->Handovers() : 0;
}

// No socket goes on listing a ball that has left it.
static void HandBallTo(Transform& ball, const Ref<Transform>& parent) {
  if (!parent) return;
  auto toy = ball.GetComponent<TYDraggableObject>();
  if (auto socket = toy ? toy->HoldingSocket() : nullptr) {
    // The rotation is put back after the removal, so that leaving the socket doesn't change how
    // the ball lies.
    Quaternion spun = ball.Rotation();
    socket->ForceRemove(toy);
    ball.SetRotation(spun);
  }
  ball.SetParent(parent);
}

Ref<Transform> TYCMallBasketHoop::Gate() const {
  return cover.sortingGroup ? Ref<Transform>(cover.sortingGroup->transform) : nullptr;
}

bool TYCMallBasketHoop::IsMoving(const Transform& ball) const {
  return std::ranges::any_of(flights, [&](auto& flight) { return flight.ball == ball; });
}

void TYCMallBasketHoop::ThrowToy(Sender, TYDraggableObject& toy) { ReceiveBall(toy.transform); }

void TYCMallBasketHoop::ReceiveBall(Transform& ball) {
  if (!Needs(net.transform, "net")) return;
  Watch(ball);
  // The further the ball is from its parent's middle, the faster it spins, and the side gives the
  // direction.
  Flight flight{.ball = ball, .stage = Flight::Stage::Rising, .spin = ball.LocalPosition().x};
  BeginArc(flight, 1);
  Launch(flight);
}

void TYCMallBasketHoop::Watch(Transform& ball) {
  if (auto toy = ball.GetComponent<TYDraggableObject>())
    ListenOnce(toy->OnPointerDown, *this, &TYCMallBasketHoop::TakenOut);
}

// Wherever it was on its way, it has its own size in the hand.
void TYCMallBasketHoop::TakenOut(TYDraggableObject& toy, Vector2) {
  toy.transform.SetLocalScale({1, 1, 1});
  toy.SetWorldRotation(0);
}

void TYCMallBasketHoop::Launch(const Flight& flight) {
  std::erase_if(flights, [&](auto& other) { return other.ball == flight.ball; });
  flights.push_back(flight);
  if (TYSharing::Instance().BeforeSave()) OnBeforeSave();
}

void TYCMallBasketHoop::Advance(float seconds) {
  // The old list is walked while a fresh one fills, so a flight that is over is simply not put
  // back.
  for (auto& flight : std::exchange(flights, {})) {
    if (Advance(flight, seconds)) flights.push_back(flight);
  }
}

bool TYCMallBasketHoop::Advance(Flight& flight, float seconds) {
  if (!flight.ball) return false;
  Transform& ball = *flight.ball;
  // The toy has changed hands since the leg began. The flight ends without moving it, or it would
  // pull the ball away.
  if (HandoversOfBall(ball) != flight.handovers) return false;  // caught

  flight.elapsed += seconds;
  bool hasArrived = flight.elapsed >= flight.seconds;
  // A leg of zero seconds counts as arrived, so nothing is divided by zero, and a late frame ends
  // exactly at the goal.
  float share = hasArrived ? 1 : flight.elapsed / flight.seconds;
  ball.SetPosition({Lerp(flight.from, flight.to, share), 0});
  ball.SetLocalScale({Lerp(flight.fromScale, flight.toScale, share), 1});
  ball.SetLocalEulerAngles(ball.LocalEulerAngles() + throwRotation * flight.spin);
  if (!hasArrived) return true;

  if (flight.stage == Flight::Stage::Rising) {
    flight.stage = Flight::Stage::Falling;
    BeginArc(flight, -1);
    return true;
  }
  if (flight.stage == Flight::Stage::Falling) return Land(flight);
  if (flight.stage == Flight::Stage::Bouncing && !isActive) flight.count = cover.index;
  return RollOn(flight);
}

void TYCMallBasketHoop::BeginLeg(Flight& flight, Vector2 to, Vector2 scale, float seconds) const {
  // Noted anew for each leg, so a handover that Land makes in between isn't taken for a catch.
  flight.handovers = HandoversOfBall(*flight.ball);
  flight.from = flight.ball->Position();
  flight.fromScale = flight.ball->LocalScale();
  flight.to = to;
  flight.toScale = scale;
  flight.seconds = seconds;
  flight.elapsed = 0;
}

void TYCMallBasketHoop::BeginArc(Flight& flight, float direction) const {
  Vector2 place = flight.ball->Position();
  // An arc covers a third of what is left to the net: from x 0 with the net at 9, the ball rises
  // to 3 and falls to 5.
  Vector2 end{(2 * place.x + net.transform->Position().x) / 3, place.y + direction * upForce};
  BeginLeg(flight, end, scaleTo, throwDuration / 2);
}

bool TYCMallBasketHoop::Land(Flight& flight) {
  Transform& ball = *flight.ball;
  Vector2 place = ball.Position(), bottom{place.x, place.y - BallRadius(ball)};
  bool isBasket = net.collider && net.collider->Contains(bottom);
  HandBallTo(ball, isBasket ? net.transform : Gate());
  sounds.Play(sounds.backboard);

  if (isBasket) {
    TYCDebugLogDisplayer::OwnPrinter("ball in net");
    sounds.Play(sounds.ballInNet);
    if (isActive) Score();
  } else if (edge.collider && edge.collider->Contains(bottom)) {
    flight.stage = Flight::Stage::Bouncing;
    flight.spin = RollingSpin(place + edge.push);
    BeginLeg(flight, place + edge.push, ball.LocalScale(), edge.duration);
    return true;
  }
  bool hasLedge = cover.index >= 0 && cover.index < std::ssize(targets);
  auto ledge = hasLedge ? targets[static_cast<size_t>(cover.index)].transform : nullptr;
  bool isAboveGate = ledge && bottom.y >= ledge->Position().y;
  // Without a game, baskets and balls no lower than the waiting ledge stop there. A miss below it
  // rolls on to the tray.
  if (!isActive && (isBasket || isAboveGate)) flight.count = cover.index;
  return RollOn(flight);
}

bool TYCMallBasketHoop::RollOn(Flight& flight) {
  Transform& ball = *flight.ball;
  flight.stage = Flight::Stage::Rolling;
  LetBallBeTouched(ball, true);
  Vector2 place = ball.Position();
  float radius = BallRadius(ball);
  // From the top with a count of 2, ledges 0, 1 and 2 are used up and level ends as 3. If
  // cover.index is 2, that means the gate below. Ledges passed over count as well.
  while (flight.level < std::ssize(targets) && flight.count >= 0) {
    const Target& ledge = targets[static_cast<size_t>(flight.level++)];
    --flight.count;
    if (!ledge.transform) continue;
    Vector2 top = ledge.transform->Position();
    // A ball of radius 0.5 at height 4.5 rests on a ledge at 4: as 4 is above 3.999, that ledge is
    // passed over and the ball goes on to a lower one.
    if (top.y >= place.y - radius - 0.001f) continue;
    Vector2 end{place.x + (top.x > place.x ? -1 : 1) * ledge.horizontalForce, top.y + radius};
    flight.spin = RollingSpin(end);
    BeginLeg(flight, end, ledge.transform->LocalScale(), ledge.duration * Distance(place, end));
    // It can't be touched during this leg; the next RollOn allows it again.
    LetBallBeTouched(ball, false);
    return true;
  }

  if (!ball.GetComponent<TYDraggableObject>()) ball.SetEulerAngles({});  // its arrow shows the way to swipe
  if (flight.level == cover.index + 1) {
    TYCDebugLogDisplayer::OwnPrinter("COVER INDEX");
    HandBallTo(ball, Gate());
  } else {
    HandBallTo(ball, ballArea->transform);
    if (auto toy = ball.GetComponent<TYDraggableObject>()) ballArea->Receive(toy, {.playSound = false});
  }
  return false;
}

void TYCMallBasketHoop::ReleaseBalls() {
  for (auto& flight : flights) flight.count = INT32_MAX;  // on their way to a gate that is open now
  if (!Gate()) return;
  std::vector<Ref<Transform>> kept;
  // They are collected first, since handing them over changes the gate's children. Missed balls
  // still in flight hang there too and keep their own way.
  for (Transform* ball : Gate()->Children()) {
    if (!IsMoving(*ball)) kept.push_back(*ball);
  }
  for (auto& ball : kept) {
    HandBallTo(*ball, ballArea->transform);
    // The search can begin at the ledge they wait on, as RollOn passes over the one they rest on.
    Flight flight{.ball = ball, .level = std::max(cover.index, 0)};
    if (RollOn(flight)) Launch(flight);
  }
}

}
