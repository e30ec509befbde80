#pragma once
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class Animator;
class Sprite;
}

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// A bowl over a burner. A tap on the flame lights it; then whatever vial is put into the bowl boils, and goes off.
class TYCSchoolAlchemyMachine : public TYResponse {
 public:
  struct VialAndReaction {
    RSceneObject vial;
    Ref<Extensions::TYEInstantiateParticleSystem> part;  // one called "violet" cracks the glass; none is a rainbow
    Color vialColor{0, 0, 0, 0};                         // of what boils; without alpha it has all colours
    Ref<AudioClip> reactionSound;
  };

  std::vector<VialAndReaction> vials;  // the bowl takes no others
  [[needed]] Ref<Animator> rainbowAnim;
  RComponent fire;  // its button, with a picture and, below it, the flame
  Ref<Sprite> fireOn, fireOff;
  RSceneObject inBowlReaction, inBowlReactionRainbow, brokenGlass;
  Ref<AudioClip> fireLoop, vialInSocket;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& vial) override;
  void OnRemovedObject(TYSocket&, TYDraggableObject&) override { StopReaction(); }

 private:
  void OnStarted();
  bool IgnoreInterogation(TYDraggableObject& toy, Vector2) { return !FindRow(toy); }
  const VialAndReaction* FindRow(const TYDraggableObject& toy) const;
  Ref<Extensions::TYEInstantiateParticleSystem> Flame() const;
  bool IsLit() const;
  void Fire_OnPointerDown();
  Routine DoReaction(VialAndReaction row);
  void StopReaction();
  void HideBubbling();
  void FixGlass();

  OwnSound _audioController{*this, fireLoop, {.loop = true}}, reactionController{*this, vialInSocket};
};

}
