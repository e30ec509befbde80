#pragma once
#include "core/interactive.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/stacking/trash.h"

namespace Tillory::Custom {

// A bin whose lid opens for what is held over it, and for a tap. It shuts by itself.
class TYCBakeryTrashOwner : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> trashCanSocket;
  [[needed]] Ref<TYClickableObject> trashCanClickable;
  Ref<AudioClip> openedSound, closedSound;
  bool isOpened = false;
  [[needed]] Ref<SpriteRenderer> closedState, opennedState;

 private:
  void OnStarted();
  void Socket_OnDraggableEnterOverMe();
  void Socket_OnDraggableExitOverMe();
  void Socket_OnReceivedObject();
  void TrashCanClickable_OnPointerDown();
  void CloseCap();
  void Show(bool opened);
  void Sound(const Ref<AudioClip>& clip) { PlaySound(clip, {.volume = 1, .is3D = true, .target = transform}); }
};

// A hatch that buys everything back. It opens for what is held over it.
class TYCBakerySellingTrash : public Extensions::SwallowingSocket {
 public:
  [[needed]] Ref<TYSocket> sock;
  [[needed]] Ref<SpriteRenderer> trash;  // shown while something is held over it

 private:
  void OnStarted();
  void Open() { trash->SetEnabled(true); }
  void Shut() { trash->SetEnabled(false); }
};

}

namespace Tillory::Custom::Bakery {

// A bin for decorations: each tap sends one of them home.
class TYCBakeryTrash : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> decorSocket;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  Ref<Extensions::TYEInstantiateParticleSystem> ps;
};

}
