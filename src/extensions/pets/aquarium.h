#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

// The pictures of fish look to the left.
namespace Tillory::Custom {

// A tank to look at: some of its fish swim from wall to wall, and dart about after a tap.
class TYCHomeAquarium : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> aquarium;    // the water, with its pivot in the middle
  std::vector<Ref<SpriteRenderer>> fishes;    // each with a TYESpriteAnimation
  Vector2 activeFishCount;                    // the least and the most that show
  float speedMin = 0.001f, speedMax = 0.01f;  // shares of the way, by frame
  bool boostEnabled = false;
  float boostMin = 0.01f, boostMax = 0.02f;
  float boostDuration = 1;  // seconds

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine OnStarted();
  Routine Launch(Ref<SpriteRenderer> fish, float speed);
  Vector2 Leeway(const SpriteRenderer& fish) const;  // how far from the middle it may be
  float ExtraStep();
  void StopBoost();

  bool boost = false;
  float boostPower = 0;  // what is left of a boost, for all fish together
};

// A fish to carry. Let go anywhere but over a socket, it is back in its tank. As a gift it is of the type Nothing.
class TYCHomeFish : public TYInteractive {
 public:
  Vector2 speedIntervall;        // the least and the most, by frame
  Ref<TYSocket> aquariumSocket;  // it swims in the box of that
  bool isMoving = false;

  void Activate();  // it swims, and is fetched home for that
  void Deactivate();

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnDisabled() { StopMove(); }
  void GiftAllocated();
  void GoHome();
  void StartMove();
  void StopMove();
  Routine Move();
  bool IsSetUp();
  Bounds Leeway();  // the places where all of it is in the water

  float speed = 0;
};

}
