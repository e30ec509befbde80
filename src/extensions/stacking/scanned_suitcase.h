#pragma once
#include "core/touch/clickable.h"

namespace Tillory::Extensions {

// A suitcase for four small things or two large ones. A tap opens it, takes out what came last, and shuts it when it is
// empty. What is packed is shown by the picture of its slot, and lies too small to be seen in the socket, which belongs
// below topOpen and must not let toys glide.
class TYEScannedSuitcase : public Behaviour {
 public:
  // A thing that is packed.
  struct Module {
    Ref<SceneObject> visual;
    Ref<TYDraggableObject> draggable;
    int32_t size = 0;

    void Insert() const;
    void Free() const;    // its slot is empty, and the toy as it was
    void Remove(float aside) const;  // and it falls out
  };

  Ref<SceneObject> topClosed, topOpen;  // topClosed is the first child of its Sprites
  Ref<AudioClip> soundClose, soundOpen;
  Ref<Collider> triggerCollider;        // for belts and scanners: on from when it lands until it is picked up
  Ref<TYClickableObject> lidClickable;  // shuts it
  std::vector<Ref<SceneObject>> smallContent, largeContent;  // four and two; a large slot covers two small ones
  float maxSmallSurface = 0;                                 // width times height
  bool isOpen = false;
  bool isStuck = false;  // a trigger touches it that has "trigger" and "suitcase" in its name
  bool isOk = false;     // for scanners to note
  std::vector<Module> modules;

  void Open();
  void Close();
  int GetSize(const Ref<TYDraggableObject>& toy) const;  // 1 small, 2 large, 0 none
  Ref<SceneObject> GetVisual(int size) const;            // of the first free slot, or none
  bool ShouldSocketIgnore(TYDraggableObject& toy, Vector2 position);

 private:
  void OnCreated();
  void AfterLoad();
  Routine CloseSocket();
  void Show(bool open);

  void OnTapped();
  void OnPointerDown(Sender sender, Vector2 position);
  void OnDragged(Sender sender, Vector2 position);
  void CloseIfOpen();
  void OnLanded() { SwitchTrigger(true); }
  void SwitchTrigger(bool isOn);
  void OnTriggerBegan(Collider& other);
  void OnTriggerEnded(Collider& other);

  void OnSocketReceived(Sender sender, TYDraggableObject& toy);
  void OnSocketRemoved(Sender sender, TYDraggableObject& toy);
  void FreeAbandonedSlots();

  Ref<TYDraggableObject> draggable;
  Ref<TYSocket> socket;
  double lastTap = -1;
  Vector2 pointerDownPosition;
};

}
