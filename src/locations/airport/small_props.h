#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/sockets/socket.h"
#include "core/start/general_game_manager.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory {
class Animator;
}
namespace Tillory::Custom::Airport {

// Shows or hides things when something is put into the socket beside it, or taken out; the other way hides them again.
class TYCAirportActivateGOInSocket : public TYBehaviour {
 public:
  bool activate = false;
  bool onReceived = false;
  std::vector<RSceneObject> gosToActivate;
  Ref<AudioClip> sound;

 private:
  void OnStarted();
  void Received(TYSocket& socket, TYDraggableObject&) { Switch(onReceived, socket.IsPlayingSoundThisReceive()); }
  void Removed() { Switch(!onReceived, true); }
  void Switch(bool isEvent, bool isHeard);

  OwnSound ac{*this, sound};
};

// Shows something while the door beside it is open: the light in a fridge.
class TYCAirportActivateWhileOpenADoor : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> whatToDeactivate;

 protected:
  void OnPointerDown(Sender, Vector2) override { StartRoutine(Clicked()); }

 private:
  void OnStarted();
  Routine Clicked();
};

// An animation that plays only while the camera is in certain rooms.
class TYCAirportAnimationCulling : public TYBehaviour {
 public:
  std::vector<TYGeneralGameManager::RoomInformations> allowedRooms;
  [[needed]] Ref<Animator> animator;

 private:
  void OnStarted();
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& room);
};

// A tap changes its picture, for a time or until the next one.
class TYCAirportChangeSpriteOnClick : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> spriteRenderer;
  Ref<Sprite> onSprite, offSprite;
  float timeToChangeBack = 0;
  bool isOn = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Turn();
  Routine TurnBack();
};

// What lies behind a door of pictures can be touched only while it is open.
class TYCAirportDisableAComponentWithObjectAnimation : public TYInteractive {
 public:
  RComponent colliderToDeactivate;

 protected:
  void OnPointerDown(Sender, Vector2) override { StartRoutine(Clicked()); }

 private:
  Routine Clicked();
};

// A tap makes it grow or move to its other state; on the way it takes no taps.
class [[not_saved]] TwoStates : public TYInteractive {
 protected:
  TwoStates() = default;
  void OnPointerDown(Sender sender, Vector2 position) override;
  virtual void OnStarted() { Put(State()); }
  virtual bool& State() = 0;
  virtual float Seconds() const = 0;
  virtual void Put(float share) = 0;  // 0 is closed, 1 open

 private:
  Routine Change();

  bool isAnimating = false;
};

class TYCAirportOnClickScale : public TwoStates {
 public:
  Vector2 closedScale, openScale;
  bool isOpen = false;
  float animationSeconds = 1;

 private:
  bool& State() override { return isOpen; }
  float Seconds() const override { return animationSeconds; }
  void Put(float share) override { SetScale(Lerp(closedScale, openScale, share)); }
};

class TYCAirportOnClickTranslate : public TwoStates {
 public:
  Vector2 closedPos, openPos;
  bool isOpen = false;
  float animationSeconds = 1;

 private:
  bool& State() override { return isOpen; }
  float Seconds() const override { return animationSeconds; }
  void Put(float share) override { SetLocalPosition(Lerp(closedPos, openPos, share)); }
};

}
