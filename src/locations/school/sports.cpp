/*
 * Runs the gym's table: which game is on, who can play it and where the ball flies. Pulling the
 * lever moves currentGame on, changes net and shelves and calls SetPath, which ends the running
 * rally and tries to begin another. SetPath builds pointsList, the places the ball visits in turn,
 * from the hands or rackets at both ends, and Serve hands the ball to the base class. StopPlaying
 * undoes this through ball and ballParent, which are set just before a serve.
 */
#include "locations/school/sports.h"

#include <array>

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "extensions/toys/games.h"

namespace Tillory::Custom {

using Extensions::TYEClickObjectAnimation;
using Extensions::TYEDataHolder;

struct SportsGame {
  std::string_view name;  // on its rackets
  float netHeight, leverHeight;
};
// In the order of the enum Games, whose values are used as indices here, in the shelves and in the
// sounds of BallArrived. A new game needs its place in all of them.
static constexpr std::array<SportsGame, 3> sportsGames{
    {{"volley", 3.4f, 4.65f}, {"badminton", 2.9f, 4.34f}, {"tennis", 2.4f, 4.05f}}};

static bool IsForGame(const TYEDataHolder& thing, TYCSchoolPlaySports::Games game) {
  return HasWord(thing.strings, sportsGames[static_cast<size_t>(game)].name);
}

// ---- An end

std::vector<Ref<TYEDataHolder>> TYCSchoolGamesSocket::GetRacketsInSocket() const {
  // Takes in rackets of either game, also one that doesn't fit the current one. PlayWithRackets
  // sorts those out when it collects the points.
  std::vector<Ref<TYEDataHolder>> held;
  for (auto& thing : HeldThings()) {
    auto holder = thing->GetComponent<TYEDataHolder>();
    if (holder && !IsForGame(*holder, TYCSchoolPlaySports::Games::VolleyBall)) held.push_back(holder);
  }
  return held;
}

Ref<TYDraggableObject> TYCSchoolGamesSocket::HeldVolleyball() const {
  for (auto& thing : HeldThings()) {
    auto holder = thing->GetComponent<TYEDataHolder>();
    if (holder && IsForGame(*holder, TYCSchoolPlaySports::Games::VolleyBall)) return thing;
  }
  return nullptr;
}

Ref<Transform> TYCSchoolGamesSocket::LeftHand() const {
  auto hand = character ? character->socketData.leftHand : nullptr;
  return hand ? Ref(hand->transform) : nullptr;
}

// ---- The lever

void TYCSchoolPlaySports::OnStarted() {
  changeGame->OnPointerDown.Add(*this, &TYCSchoolPlaySports::ChangeGame_OnPointerDown);
  // The game after tennis is (2 + 1) % 3 = 0, volleyball. Going through SetNextGame also puts net
  // and lever at its height.
  currentGame = SetNextGame(Games::Tennis);
  ShowShelf();
  if (auto leftOver = GetComponentBelow<TYCSchoolForBalls>(true)) leftOver->DestroyMe();
}

void TYCSchoolPlaySports::ChangeGame_OnPointerDown() {
  if (auto touched = changeGame->GetComponent<Collider>()) SwitchOffFor(*touched, 1);
  currentGame = SetNextGame(currentGame);
  StartRoutine(ChangeClosetSockets());
  // Ends the rally of the old game and begins one of the new, if the things at the ends allow it.
  // The left end counts as the one that changed.
  SetPath(leftSocket);
}

TYCSchoolPlaySports::Games TYCSchoolPlaySports::SetNextGame(Games myEnum) {
  auto next = (static_cast<size_t>(myEnum) + 1) % sportsGames.size();
  auto lift = [](const RSceneObject& part, float height) {
    if (part.IsAssigned()) part.found->transform.SetLocalPosition({part.found->transform.LocalPosition().x, height, 0});
  };
  lift(web, sportsGames[next].netHeight);
  lift(lever, sportsGames[next].leverHeight);
  return static_cast<Games>(next);
}

// An open door shuts before the shelves change places, and opens again.
Routine TYCSchoolPlaySports::ChangeClosetSockets() {
  auto door = lockerDoor.GetTarget<TYEClickObjectAnimation>();
  while (door && door->isPlaying) co_await NextFrame();
  bool wasOpen = door && door->IsOpen();
  if (wasOpen) {
    door->PlayAnimation();
    co_await Seconds(0.3f);
  }
  // Reads currentGame only now, after the waits, so a lever pulled again meanwhile still gets the
  // latest shelf.
  ShowShelf();
  // PlayAnimation also serves to shut the door, so it is asked again whether it is open: a tap
  // during the wait may have opened it already.
  if (wasOpen && door && !door->IsOpen()) door->PlayAnimation();
}

void TYCSchoolPlaySports::ShowShelf() {
  for (size_t i = 0; i < sockets.size(); ++i) {
    if (sockets[i]) sockets[i]->SetLocalPosition({0, i == static_cast<size_t>(currentGame) ? 0.f : 10.f, 0});
  }
}

// ---- The rally

void TYCSchoolPlaySports::SetPath(Ref<Extensions::RallyEnd> end) {
  if (isDropping) return;  // a hand tells of the ball that this table takes out of it
  // Comes before anything is read from the hands, so that a volleyball in flight is dealt with
  // first and pointsList isn't changed under a running rally.
  StopPlaying();
  if (!leftSocket || !rightSocket) return;
  bool isRight = end == rightSocket;
  auto near = isRight ? rightSocket : leftSocket, far = isRight ? leftSocket : rightSocket;
  // Only this end is read anew. The other keeps the list from its own last change.
  near->rackets = near->GetRacketsInSocket();
  pointsList.clear();
  if (!near->CanPlay() || !far->CanPlay()) return;
  currentGame == Games::VolleyBall ? PlayVolleyball() : PlayWithRackets(*near, *far);
}

// From left hand to left hand.
void TYCSchoolPlaySports::PlayVolleyball() {
  auto server = leftSocket, receiver = rightSocket;
  // Whoever holds the ball serves. If neither does, the swap is harmless and the next check ends
  // it.
  if (!server->HeldVolleyball()) std::swap(server, receiver);
  auto toy = server->HeldVolleyball();
  if (!toy) return;
  pointsList = {server->LeftHand(), receiver->LeftHand(), server->LeftHand()};
  ballParent = toy->HoldingSocket();
  ball = toy->object;
  // Below the table while it flies. StopPlaying tells by this whether a finger has taken it since.
  toy->transform.SetParent(&transform);
  toy->UpdateSorting(5, SpriteLayer::S_INTERACTIVE);
  Serve(4);
}

// Whose things have changed begins. One with two rackets plays alone, if somebody watches.
void TYCSchoolPlaySports::PlayWithRackets(const TYCSchoolGamesSocket& near, const TYCSchoolGamesSocket& far) {
  auto pointsOf = [&](const TYCSchoolGamesSocket& end) {
    std::vector<Ref<Transform>> points;
    for (auto& thing : end.rackets) {
      auto racket =
          thing && IsForGame(*thing, currentGame) ? thing->GetComponent<Extensions::TYEPingPongRacket>() : nullptr;
      if (racket && racket->middle) points.push_back(racket->middle);
    }
    return points;
  };
  auto own = pointsOf(near), others = pointsOf(far);
  // With one racket at each end, a and b, the ball goes a, b, a. If the far end has two, b and c,
  // it goes a, b, a, c, a. Two rackets alone at the near end give a1, a2, a2, a1, and alone at the
  // far end b1, b2, b1.
  pointsList = near.rackets.empty() ? others : own;
  if (near.rackets.empty()) {
    if (others.size() == 2) pointsList.push_back(others[0]);
  } else if (far.rackets.empty()) {
    if (own.size() == 2) pointsList.insert(pointsList.end(), {own[1], own[0]});
  } else {
    for (auto& point : others) {
      pointsList.push_back(point);
      pointsList.push_back(Ref(pointsList[0]));
    }
  }
  // A flight needs two points. Returning here keeps a ball from being copied that nothing would
  // serve.
  if (pointsList.size() < 2) return;
  bool isTennis = currentGame == Games::Tennis;
  ball = Copy(isTennis ? *tennisBall : *badmintonBall, pointsList[0]->Position(), {}, &transform);
  ball->name = isTennis ? "TENNISBALL" : "BADMINTONBALL";
  Serve(1);
}

void TYCSchoolPlaySports::Serve(int32_t height) {
  // The speed is a divisor below. At 0.5 a flight takes 1 / (2 * 0.5) = 1 second. StopPlaying puts
  // away the ball that the caller has already set.
  if (ballSpeed <= 0) return ComplainOnce("its ball has no speed"), StopPlaying();
  ballHeight = height;
  Play(ball, static_cast<float>(height), 1 / (2 * ballSpeed));
}

void TYCSchoolPlaySports::BallArrived() {
  const std::array hits{volley, badminton, tennis};
  PlaySound(hits[static_cast<size_t>(currentGame)], {.is3D = true, .target = transform});
}

void TYCSchoolPlaySports::StopPlaying() {
  RallyTable::StopPlaying();
  // Both members are emptied before anything is dropped, so a nested call finds no ball and
  // returns.
  auto stopped = std::exchange(ball, nullptr);
  auto hand = std::exchange(ballParent, nullptr);
  if (!stopped) return;
  auto toy = stopped->GetComponent<TYDraggableObject>();
  if (!toy) return Destroy(stopped);
  if (!toy->transform.IsBelow(transform)) return;  // a finger has caught it
  // Letting go of the ball can make the hand report a change, and SetPath must not begin a new
  // rally in the middle of this.
  isDropping = true;
  hand ? hand->Discard(toy) : toy->BeginDrop();
  isDropping = false;
}

// ---- The rack

bool TYCSchoolRacketsGoBack::IsMeant(const TYDraggableObject& draggable) const {
  return HasWord(draggable.object.name, draggableEnters);
}

void TYCSchoolRacketsGoBack::OnDraggableEnterOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2) {
  // The flag belongs to the socket and not to the toy, so it is lifted only while a matching toy
  // is over it. Leaving sets it to true, whatever it was before.
  if (IsMeant(draggable)) sender.RemoveIfDraggableIsBigger = false;
}

void TYCSchoolRacketsGoBack::OnDraggableExitOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2) {
  if (IsMeant(draggable)) sender.RemoveIfDraggableIsBigger = true;
}

}
