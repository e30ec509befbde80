#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/touch/tap_block.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Cinema {

// A ghost that hovers wherever a child lets it go. It is off while it is in its chest.
class TYCCinemaGhostHovering : public TYInteractive {
 public:
  bool hover = false;         // it is out, and nobody holds it
  RComponent parentForGhost;  // it stays below this, so that its room saves it

  void LetOut(Vector2 place);
  void PutAway(const Vector3& place);  // also out of a hand
  Ref<SpriteRenderer> Picture() const { return GetComponentBelow<SpriteRenderer>(true); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine GhostHover();
  void StayInRoom();

  bool isOut = false;
};

// A chest with a ghost in it. One tap lets it out, wherever it went the next one calls it back, and so does every save.
class TYCCinemaGhostChest : public TYInteractive {
 public:
  bool isFaded = false;  // the ghost is out
  RComponent ghost;      // its TYDraggableObject
  Ref<AudioClip> ghostScream;
  bool fadeOnce = true;  // only stored
  bool canChange = true;
  Vector3 backup;                                      // where the ghost rests, in the world
  Ref<Extensions::TYEClickObjectAnimation> clickAnim;  // its lid, or else the one on its object

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave();
  Routine fadeIn(bool FadeIn);
  void CanChange() { canChange = true; }
  Ref<TYCCinemaGhostHovering> Ghost() const;

  RoutineHandle fading;
};

// An owl that flaps its wings and calls, and then needs a rest. Its animator has the states "Owl" and "Default".
class TYCCinemaOwl : public TYInteractive {
 public:
  Ref<AudioClip> onClick1, wingsClapping, onClick2;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void StopAnim() { Play("Default"); }
  void Play(std::string_view state);
  void Say(const Ref<AudioClip>& call);

  TapBlock rest;
};

}
