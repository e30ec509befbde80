#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Police {

// The gate of a safe. A key in its slot frees the handle, and a finger on that slides the gate; taken out while it is
// shut, the key locks it again. Its places are local ones.
class TYCPoliceSafeGate : public TYBehaviour {
 public:
  float maxX = 0, minX = 0;  // shut, and wide open
  RSceneObject redLight, greenLight;
  RSceneObject boxColl;   // goes where the gate is
  Ref<SceneObject> poly;  // the boards behind it: toys for the safe alone find them, and only while it is open
  float clampY = 0;
  Ref<AudioClip> sound;

 private:
  void OnStarted();
  void KeySocket_OnReceivedObject(Sender sender, TYDraggableObject& key);
  void KeySocket_OnRemovedObject();
  void DragPoint_OnPointerDown(Sender sender, Vector2 position);
  void DragPoint_OnPointerDrag(Sender sender, Vector2 position);
  void DragPoint_OnPointerHold();
  void DragPoint_OnPointerUp() { aud.Stop(); }
  bool IsUnlocked() const;
  void SetUnlocked(bool isUnlocked);
  void Follow();
  bool IsAtEnd() const;

  Ref<TYClickableObject> dragPoint;
  Vector2 dragPos;
  float distance = 0;
  OwnSound aud{*this, sound, {.loop = true}};
};

}
