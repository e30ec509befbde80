#pragma once
#include "core/interactive.h"
#include "core/start/general_game_manager.h"
#include "engine/objects/routine.h"

namespace Tillory {
class BoxCollider;
}

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Street {

class TYCStreetSpriteAnimation;

// A fish that idles, swims and now and then darts. Its picture looks to the left, and its collider is as long as it is.
class TYCStreetFishInTank : public TYBehaviour {
 public:
  [[needed]] Ref<BoxCollider> border;  // it turns at the sides of this
  float speed = 0.1f;                  // units a second

  void StartFish();
  void StopFish();
  void Scare() { panic = true; }  // it darts for two seconds
  void FleeFrom(Vector2 finger);

 private:
  void OnStarted();
  Routine DoStuff();
  Routine Idle();
  Routine Swim();
  Routine SwimFast();
  Routine Move(float seconds, float pace, bool bounces);
  void Turn();
  float Heading() const { return transform.Right().x < 0 ? 1.f : -1.f; }
  bool IsInside(float step) const;

  bool panic = false;
  RoutineHandle routineID;
  Ref<BoxCollider> bounds;
  Ref<TYCStreetSpriteAnimation> anim;
};

// The tank: its fish rest while another room is shown, and flee from a knock on the glass.
class TYCStreetFishManager : public TYInteractive {
 public:
  using RoomInformations = TYGeneralGameManager::RoomInformations;

  RoomInformations activeRoom;
  [[needed]] std::vector<Ref<TYCStreetFishInTank>> fishes;
  Ref<AudioClip> tapGlass;
  std::vector<Ref<AudioClip>> sounds;  // one of them, when a fish flees

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine OnStarted();
  void HandleOnRoomChanged(RoomInformations& room);
};

}
