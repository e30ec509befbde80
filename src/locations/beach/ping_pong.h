#pragma once
#include "extensions/toys/rally.h"

namespace Tillory {
class SortingGroup;
class SpriteRenderer;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEPingPongRacket;
}

// A table that folds, and whoever stands at its ends.
namespace Tillory::Custom {

class TYCPingPongTableSocket : public Extensions::RallyEnd {
 public:
  Ref<Transform> socketSidePoint;                           // where the ball meets the table at this end
  std::vector<Ref<Extensions::TYEPingPongRacket>> rackets;  // in the player's hands
  Vector2 defaultPointPosition;                             // of that point, in the world

  std::vector<Ref<Extensions::TYEPingPongRacket>> GetRacketsInSocket() const;

 protected:
  void ForgetRackets() override { rackets.clear(); }
};

class TYCPingPongTable;

// One half of it. A tap folds it up, and the next one down.
class TYCPingPongTableSide : public TYBehaviour {
 public:
  bool closed = false;                    // folded up
  [[needed]] Ref<Transform> closedPoint;  // where the ball meets it then
  Vector2 defaultPointPosition;
  Ref<SpriteRenderer> net;  // the right half lies behind it, and stands in front of it
  [[needed]] Ref<TYCPingPongTableSocket> thisSideSocket;
  Ref<TYCPingPongTableSide> otherSide;  // only stored

 private:
  void OnStarted();
  void HandleOnPointerDown();
  void HandleClosed() { SetClosed(true); }
  void HandleOpened() { SetClosed(false); }
  void SetClosed(bool isClosed);
  void SetOrder(int fromNet);

  Ref<TYCPingPongTable> table;
};

// Two with rackets play across it, one alone against the half that is folded up, or else from racket to racket.
class TYCPingPongTable : public Extensions::RallyTable {
 public:
  bool foldable = false;
  Ref<AudioClip> ballSound;
  int32_t ballSpeed = 1;   // half the flights of a second
  int32_t ballHeight = 2;  // the ball rises half as high
  [[needed]] Ref<TYCPingPongTableSocket> leftSocket, rightSocket;
  [[needed]] Ref<SceneObject> ballPrefab;
  Ref<TYCPingPongTableSide> leftSide, rightSide;

  Event<> OnPingPongStart;  // from one point to another: not when a ball hops on a single racket

  void SetPath(Ref<Extensions::RallyEnd> end) override;
  void StopPlaying() override;

 protected:
  void BallLeaves(const Ref<Transform>& start, const Ref<Transform>& end) override;
  void BallArrived() override { ResetPoint(lastStart); }

 private:
  void OnStarted();
  std::vector<Ref<Transform>> FindPath(const TYCPingPongTableSocket& near, const TYCPingPongTableSocket& far) const;
  void PlayPingPong();
  void RandomizePoint(const Ref<Transform>& point) const;
  void ResetPoint(const Ref<Transform>& point);

  Ref<SceneObject> ball;
  Ref<Transform> lastStart;
  float shift = 0;  // by which the last point on the table was put back
  OwnSound ac{*this, ballSound};
};

}
