#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/toys/rally.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEDataHolder;
}

// The sports table of the gym, and what belongs to it.
namespace Tillory::Custom {

// One end of it. What is played with says in its data holder for which game it is: "tennis", "badminton" or "volley".
class TYCSchoolGamesSocket : public Extensions::RallyEnd {
 public:
  std::vector<Ref<Extensions::TYEDataHolder>> rackets;  // in the player's hands

  std::vector<Ref<Extensions::TYEDataHolder>> GetRacketsInSocket() const;
  Ref<TYDraggableObject> HeldVolleyball() const;
  Ref<Transform> LeftHand() const;

 protected:
  void ForgetRackets() override { rackets.clear(); }
};

// Two who stand at it play volleyball, badminton or tennis. A lever chooses the game: with it the net moves, and the
// locker shows another shelf.
class TYCSchoolPlaySports : public Extensions::RallyTable {
 public:
  enum class Games : int32_t { VolleyBall, Badminton, Tennis };

  Games currentGame = Games::VolleyBall;
  [[needed]] Ref<TYClickableObject> changeGame;
  RSceneObject lever, web;              // both at the height of the game
  std::vector<Ref<Transform>> sockets;  // the shelf of each game. Those that aren't there lie 10 units up.
  RComponent lockerDoor;                // its frames
  [[needed]] Ref<TYCSchoolGamesSocket> leftSocket, rightSocket;
  [[needed]] Ref<SceneObject> badmintonBall, tennisBall;
  float ballSpeed = 0.5f;  // half the flights of a second
  int32_t ballHeight = 1;
  Ref<SceneObject> ball;  // while they play
  Ref<AudioClip> tennis, badminton, volley;

  Games SetNextGame(Games myEnum);
  void SetPath(Ref<Extensions::RallyEnd> end) override;
  void StopPlaying() override;

 protected:
  void BallArrived() override;

 private:
  void OnStarted();
  void ChangeGame_OnPointerDown();
  Routine ChangeClosetSockets();
  void ShowShelf();
  void PlayVolleyball();
  void PlayWithRackets(const TYCSchoolGamesSocket& near, const TYCSchoolGamesSocket& far);
  void Serve(int32_t height);

  Ref<TYSocket> ballParent;  // the hand that still lists the volleyball while it flies
  bool isDropping = false;
};

// What is only there while they play.
class TYCSchoolForBalls : public TYBehaviour {};

// Takes things of this name whatever their size.
class TYCSchoolRacketsGoBack : public TYResponse {
 public:
  std::string draggableEnters;  // a part of it, in lower case

 protected:
  void OnDraggableEnterOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position) override;
  void OnDraggableExitOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position) override;

 private:
  bool IsMeant(const TYDraggableObject& draggable) const;
};

}
