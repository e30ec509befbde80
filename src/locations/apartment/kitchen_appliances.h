#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/household/door_machine.h"

namespace Tillory::Custom::Apartment {

// Shutting its door bakes what lies in it: raw food, or a toy with "mold" in its name, whose machine hears "isTrue".
class TYCApartmentOven : public Extensions::DoorMachine {
 public:
  Ref<AudioClip> workingSound;
  RSceneObject ovenGlowR;
  RSceneObject ovenDoorR;  // only stored
  [[needed]] Ref<TYSocket> ovenSocket;
  std::vector<Ref<Sprite>> timerSprites;  // three; the last one stays
  RSceneObject timerSRR;
  RSceneObject clickableObjectR;  // the door
  bool isOpen = false;

 protected:
  Ref<TYSocket> Shelf() const override { return ovenSocket; }
  Ref<SceneObject> Door() const override { return clickableObjectR.Target(); }
  bool IsOpen() const override { return isOpen; }
  bool IsLoaded() const override;
  OwnSound* Hum() override { return &aud; }
  void Show(int step) override;
  Routine Work() override;
  void Finish() override;
  void OnStarted() override;

 private:
  void OvenSocket_OnReceivedObject(Sender sender, TYDraggableObject& toy);
  void ClickableObject_OnPointerDown();

  OwnSound aud{*this, workingSound, {.loop = true}};
  Ref<Extensions::TYEClickObjectAnimation> doorFrames;  // from shut to open
};

// A hob, on the object of its knob. Its flame, the picture of its second child, cooks what lies in a pan: a toy with a
// socket, and "pan" or "Pan" in its name.
class TYCApartmentStoveFire : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> socket;
  Ref<SpriteRenderer> handle;  // mirrored while it is off

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnReceieved(Sender sender, TYDraggableObject& pan);
  void OnRemoved(Sender sender, TYDraggableObject& pan);
  void DraggableOnReceive(Sender sender, TYDraggableObject& food);

  Ref<SpriteRenderer> fireSprite;
};

// Beside its socket, which takes single dishes by their names and stands plates on edge. Its button starts and stops
// it, and with it an effect that lies below the button.
class TYCApartmentDishWasher : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> dishwasherTop;
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> dishwasherDoor;  // shut in its first frame
  Ref<AudioClip> soundWorking;
  float plateRotation = 0;
  float plateYpoint = 0;
  float dishScale = 1;

 private:
  void OnStarted();
  bool IsShut(TYDraggableObject&, Vector2) { return !dishwasherDoor->IsOpen(); }
  bool ValidateDraggable(TYDraggableObject& toy, Vector2 position);
  bool InterrogateDraggble(TYDraggableObject& toy, Vector2 position);
  void DishwasherTop_OnPointerDown();
  void Sock_OnReceivedObject(Sender sender, TYDraggableObject& dish);
  void Sock_OnRemovedObject(Sender sender, TYDraggableObject& dish);

  OwnSound aud{*this, soundWorking, {.loop = true}};
  Ref<TYSocket> sock;
  bool isOn = false;
};

}
