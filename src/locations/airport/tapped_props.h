#pragma once
#include "core/interactive.h"
#include "core/start/general_game_manager.h"
#include "core/touch/tap_block.h"
#include "engine/drawing/world_text.h"

namespace Tillory::Custom {
class TYCMallAnim;
}

namespace Tillory::Custom::Airport {

// Speaks now and then, while the camera is in its room.
class TYCAirportAnnouncerSounds : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<AudioClip>> sounds;
  float minWaitTime = 0, maxWaitTime = 0;
  TYGeneralGameManager::RoomInformations allowedRoom;

 private:
  void OnStarted();
  void TYCameraManager_Instance_onRoomChanged(TYGeneralGameManager::RoomInformations& shown);
  Routine PlayTheSound();

  OwnSound voice{*this};
};

// A bear that waves.
class TYCAirportBear : public TYInteractive {
 public:
  [[needed]] Ref<Transform> bearHand;
  float lowAngle = 0, highAngle = 0;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine WaveHand();

  TapBlock isAnimating;
};

// A frame through which another picture slides at each tap. It is the first object above its pictures.
class TYCAirportBillboardImageChange : public TYInteractive {
 public:
  std::vector<Ref<SceneObject>> ads;  // two or more
  int32_t index = 0, helpMyIndex = 0;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Put(const Ref<SceneObject>& picture, float height);
  void ResetPos();
};

// Fills a label from the language tables.
class TYCAirportBillboardText : public TYBehaviour {
 public:
  [[needed]] Ref<WorldText> text;
  std::string transKey;

 private:
  void OnStarted();
};

// A tap lets something pass again and again, and the next one holds it. It rests while its room isn't shown.
class TYCAirportGlobeMover : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> globe;
  Vector3 endPos;  // local places of what moves
  float maxTurnTime = 0;
  Vector3 spawnPos;
  TYGeneralGameManager::RoomInformations room;
  bool toMove = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void TYCameraManager_Instance_onRoomChanged(TYGeneralGameManager::RoomInformations& shown);
  Routine YStartAnimation();
};

// Each tap plays the next state of its animator, with a sound of its own.
class TYCAiportSequenceAnimations : public TYInteractive {
 public:
  [[needed]] Ref<TYCMallAnim> anim;
  [[needed]] std::vector<std::string> states;
  std::vector<Ref<AudioClip>> stateSounds;
  int32_t currentState = 0;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnRoomChanged(TYGeneralGameManager::RoomInformations& shown);
};

}
