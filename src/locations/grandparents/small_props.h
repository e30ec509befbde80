#pragma once
#include "core/interactive.h"
#include "engine/drawing/material.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
class TYEStackable;
}

namespace Tillory::Custom {

namespace Grandparents {

// A jewellery box. It plays while it is open, and only then gives and takes jewels.
class TYCGrandparentsJewelryBox : public TYBehaviour {
 public:
  Ref<AudioClip> music;
  bool isOpen = false;

 private:
  void OnStarted();
  void HandleOnPointerUp();
  void FollowLid();

  Ref<Extensions::TYEObjectAnimation> lidAnim;
  Ref<TYSocket> socket;
  OwnSound ac{*this, music, {.loop = true}};
};

// A door bell. Its own picture shows while it rings.
class TYCGrandparentsDoorBell : public TYInteractive {
 public:
  Ref<AudioClip> bellSound;

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { Light(false); }
  Routine RingDoorBell();
  void Light(bool isLit);
};

// A rack that sorts: what comes joins the pile of its kind, or begins one.
class TYCGrandparentsStackInSocket : public TYBehaviour {
 public:
  // The kinds that have a pile, and the lowest of each.
  std::vector<std::string> stackIDS;
  std::vector<Ref<Extensions::TYEStackable>> parentStackables;

 private:
  void OnStarted();
  void HandleOnReceivedObject(Sender, TYDraggableObject& item);
  void HandleOnRemovedObject(Sender, TYDraggableObject& item);

  Ref<TYSocket> socket;
};

// A tap plays the state "Play" of the animator beside it.
class TYCGrandparentsPlayAnimation : public TYInteractive {
 public:
  bool isPlaying = false;  // taps do nothing

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;
};

// Gives all pictures of some objects one material.
class TYCSetSpritesMaterial : public Behaviour {
 public:
  [[needed]] Ref<Material> spriteMat;
  [[needed]] std::vector<Ref<SceneObject>> templates;

 private:
  void OnStarted();
};

}

// For animators and buttons.
class TYCPlaySound : public Behaviour {
 public:
  [[needed]] Ref<AudioClip> sound;

  void PlaySound() { Core::PlaySound(sound); }
};

}
