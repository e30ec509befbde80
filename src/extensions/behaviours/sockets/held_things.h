#pragma once
#include "core/interactive.h"

// Small differences in how a toy is held.
namespace Tillory::Extensions {

// Shows something only while a finger holds it: the beam of a torch.
class TYEOnHoldObject : public TYInteractive {
 public:
  Ref<SceneObject> myObject;

 protected:
  void OnPointerDown(Sender, Vector2) override { Show(true); }
  void OnPointerUp(Sender, Vector2) override { Show(false); }

 private:
  void OnStarted();
  void Show(bool isShown);
};

// Takes both hands of whoever is given it: the other one drops what it holds, and takes nothing meanwhile.
class TYETwoHandObject : public TYInteractive {
 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;
};

// A picture to hang up. While it is carried it meets nothing, whoever switches its body on.
class TYEWallPicture : public TYInteractive {
 public:
  std::vector<Ref<Collider>> limits;  // only stored
  float limitIncrement = 0;           // likewise

 protected:
  void OnPointerDrag(Sender sender, Vector2 position) override;
};

}
