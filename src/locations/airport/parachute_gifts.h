#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Airport {

class TYCAirportPaintUnlockableSaver;
class TYCAirportStickerUnlockableSaver;

// A crate sails down on a parachute, again and again. A tap opens it: there is a heart in it, a new colour for the
// paint machine or a new sticker. It lands where its parent stands.
class TYCAirportGiftParachute : public TYInteractive {
 public:
  std::vector<Color> newColors;  // only stored, like the next
  std::vector<Ref<Sprite>> newStickers;
  RComponent heartTemplate;  // a heart that stands nearby, and then shows itself
  float timeToMoveDown = 5;
  float waitTime = 60;                         // before it comes
  float rotateToLeft = 7, rotateToRight = -7;  // degrees, as it swings
  float rotateToTime = 2;                      // from one side to the other
  Ref<Extensions::TYEInstantiateParticleSystem> particleInst;
  Ref<AudioClip> landingSound, poofSound;
  std::vector<Ref<SceneObject>> stickerUnlockables, colourUnlockables;  // hidden gifts, in the order in which they come
  std::vector<Ref<SceneObject>> blankUnlockables;                       // its labels: a colour, a sticker, a heart

 private:
  enum class Kind { Colour, Sticker, Heart };
  static constexpr float height = 12.15f;  // from which it comes

  void OnStarted();
  void OnPointerDown(Sender, Vector2) override;
  std::vector<Ref<SceneObject>>* Gifts();  // of its kind; none for hearts
  Routine StartDropping();
  Routine Swing();
  Routine ClickedBox();
  void GiveGift();

  Kind kind = Kind::Heart;
  OwnSound landingAud{*this, landingSound}, poofAud{*this, poofSound, {.is3D = false}};
};

// What was in the crate floats in the air until it is tapped. Then it flies into the paint machine, which has it from
// then on.
class TYCAirportGiftFromParachute : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> stuffToUnlock;       // its first child is how it looks locked, its second one unlocked
  Ref<TYCAirportPaintUnlockableSaver> paintSaver;  // one of these
  Ref<TYCAirportStickerUnlockableSaver> stickerSaver;
  [[not_saved]] Vector2 pos{-3.7f, 3.4f};  // where it flies, beside its parent

 private:
  void OnStarted();
  void OnPointerDown(Sender, Vector2) override;
  int Number() const;
  bool IsGiven() const;
  Routine Fly();
  Routine FlyAway();
};

}
