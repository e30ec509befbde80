#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom::Apartment {

// A games console: a press starts a space game on the television, which plays by itself. The ship flies between the
// world's heights 3.2 and 3.65, and shoots one unit to the right.
class TYCApartmentGamesConsole : public TYInteractive {
 public:
  Ref<AudioClip> backgroundMusic;
  [[needed]] std::vector<Ref<AudioClip>> shootingSounds;
  [[needed]] Ref<SpriteRenderer> bgSprite, ship, fireMissile;
  RSceneObject dvdSocket;  // the disc player that shares the screen
  bool isOn = false;

  void StartStopPlay();
  void StopAnimation();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void RunGame();
  Routine ShootingAnimation();
  Routine MovingShip();

  OwnSound aud{*this, backgroundMusic, {.loop = true}};
};

// Plays a film on the console's television while a disc is in it; a press ejects the disc. Its object has a clickable
// and, after that, a socket.
class TYCApartmentDVDPlayer : public TYInteractive {
 public:
  Vector3 outsidePoint, insidePoint;  // of a disc in the socket
  RSceneObject screens;               // its machine hears "OnTrigger" to play and "OnSendClick" to stop
  bool isOn = false;
  RSceneObject ps;  // the console

  void StopAnimation();

 protected:
  void OnPointerDown(Sender, Vector2) override { StopAnimation(); }

 private:
  void OnStarted();
  void DvdSocketOnOnReceivedObject(Sender sender, TYDraggableObject& toy);
  void HandleRemoved(Sender sender, TYDraggableObject& toy);
  void Show(bool film);

  Ref<TYSocket> dvdSocket;
};

}
