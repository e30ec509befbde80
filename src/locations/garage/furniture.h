#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory {
class BoxCollider;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// A sign of two sides, beside its pictures: a door elsewhere can be opened only while the first one shows.
class TYCGarageDoorSigen : public TYBehaviour {
 public:
  [[needed]] Ref<BoxCollider> bc2d;  // the door's

 private:
  void OnStarted();
  void Anim_onStartAnimReached();
  void Anim_onEndAnimReached();
};

// A laptop, beside its pictures: its screen shines while it is wide open.
class TYCGarageLeptopOn : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> screen;

 private:
  void OnStarted();
  void Anim_onStartAnimReached() { screen->SetActive(false); }
  void Anim_onEndAnimReached() { screen->SetActive(true); }
};

// A pair of doors that tease: a press on one moves the other.
class TYCGarageOpenCloseDoor : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> clickable1, clickable2;
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> anim1, anim2;

 private:
  void OnStarted();
  void Clickable1_OnPointerDown();
  void Clickable2_OnPointerDown();
};

// A door that slides to the side. What lies beside it in the content is behind it.
class TYCGarageFridgeDoor : public TYInteractive {
 public:
  float startPos = 0, targetPos = 0;  // its local x when it is shut and open

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  bool open = false;
  Extensions::SlidingParts leaf;
};

// Beside a socket: its things stand in a row, which closes up when one is taken.
class TYCGarageFileCabinet : public TYBehaviour {
 public:
  [[needed]] std::vector<Vector2> listOfPos;  // in the world

 private:
  void OnStarted();
  void PutInRow(TYSocket& socket, TYDraggableObject& moved);
};

// Beside a socket: what is put there leans to the side.
class TYCGarageJuiceSocket : public TYBehaviour {
 private:
  void OnStarted();
  void Socket_OnReceivedObject(Sender sender, TYDraggableObject& draggable);
};

}
