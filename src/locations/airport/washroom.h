#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/toilet_brush.h"

namespace Tillory {
class Sprite;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Airport {

// ---- Toilets and bin

// A lever that tips and swings back.
class TYCAirportFlushToilet : public TYInteractive {
 public:
  float defaultRotation = 0, targetRotation = 32;  // degrees

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { SetLocalRotation(defaultRotation); }
  Routine PlayAnimation();

  RoutineHandle flush;
};

// On the socket of a bowl that is scrubbed, unless its lid is shut.
class TYCAirportToiletBrush : public Extensions::BrushBowl {
 public:
  [[needed]] Ref<AudioClip> loopSound;
  float minY = 0, maxY = 0;      // of the brush, from the socket
  Ref<TYClickableObject> click;  // the lid: each tap shuts or opens it
  bool isOn = false;             // it is shut

 private:
  void OnStarted();
  void Click_OnPointerDown() { isOn = !isOn; }
  bool TakesBrushes() const override { return !isOn; }
};

// Does nothing but hold this.
class TYCAirportToiletPaperSprites : public TYBehaviour {
 public:
  std::vector<Ref<Sprite>> sprites;
  std::vector<float> nrOfPieces;
  Ref<TYClickableObject> clickable;
};

// The lid of a bin, which takes things only while it is open. It shuts by itself after a while.
class TYCAirportTrashLid : public TYInteractive {
 public:
  bool open = false;
  float openAngle = 0, closedAngle = 0;
  Ref<AudioClip> openSound, closeSound;
  RComponent RTrashSocket;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void LetThingsIn();  // or not
  void OpenClose();

  TapBlock block;
  OwnSound opening{*this, openSound}, closing{*this, closeSound};
};

// ---- Shower, tub and mat

// A door that slides along with the finger. A tap sends it to its other end.
class TYCApartmentHomelessDoor : public TYInteractive {
 public:
  float maxX = 0, minX = 0;  // from what it hangs on

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  float pressedX = 0;
  bool isDragged = false;
  RoutineHandle sliding;
};

// On the socket of a shower: rinses the shampoo off who stands there while it runs.
class TYCApartmentShowerBubbleDestroyer : public TYBehaviour {
 public:
  RSceneObject RShowerFsm;  // its machine says so: "isRunning"

 private:
  void OnStarted();
  void SocketReceive() { Rinse(); }
  void Rinse();
};

// On the water of a tub, or above it: every now and then all who lie there are clean, as long as it flows.
class TYCApartmentShowerBubbleDestroyer1 : public TYBehaviour {
 public:
  RComponent bathtubSocket;
  Ref<Extensions::TYECharacterController> charContr;  // who came last
  Ref<SceneObject> cleanParticleTemplate;             // only stored
  bool hasChar = false;                               // somebody lies there

 private:
  void OnStarted();
  void SocketReceive(TYSocket& tub, TYDraggableObject& toy);
  void SocketRemove(TYSocket& tub, TYDraggableObject& toy);
  bool ShowerIsOn() const;
  void CheckShampoo();

  Ref<Extensions::TYEInstantiateParticleSystem> part;
};

// On a socket: who steps on it loses their flippers, if they are called scuba.
class TYCRemoceScubaShoes : public TYBehaviour {
 private:
  void OnStarted();
  void Receive(TYSocket&, TYDraggableObject& toy);
};

}
