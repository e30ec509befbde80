#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/curve.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

// The machine that paints the plane and puts stickers on it.
namespace Tillory::Custom::Airport {

// The base of both of its panels: a strip of what there is to choose from. Two arrows move a frame along it, and the
// strip itself when the frame has come to its end. What it doesn't show is parked far below.
class ChoiceStrip : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> leftArrow, rightArrow, greenButton;
  RComponent rUnlockables [[needed]];  // the transform of what holds all choices
  Ref<Transform> unlockables;
  std::vector<Ref<Collider>> topButtonColliders;  // of the machine
  [[needed]] Ref<Transform> selector;             // the frame

  int SafeIndex(int index);
  int RewardIndex() { return SafeIndex(first + selectPos); }
  void SetIndices(const std::vector<int32_t>& indices);

 protected:
  static constexpr int slots = 5;

  void OnStarted();
  virtual void AfterLoad();
  virtual std::vector<int32_t>& Indices() = 0;  // the children of the holder that can be chosen
  virtual const std::vector<Ref<SceneObject>>& Places() const = 0;
  virtual void ClickedGreen() = 0;
  virtual void ShowChoice() = 0;  // on the small plane
  void Render();
  int ChosenNumber();                // -1 while there is nothing to choose
  Ref<Transform> Choice(int index);  // by its place on the list
  Ref<Transform> Chosen() { return Choice(RewardIndex()); }

 private:
  void ClickedLeft() { Populate(-1); }
  void ClickedRight() { Populate(1); }
  void Populate(int dir);
  int Shown();

  int first = 0;      // on the list, of the one in the first slot
  int selectPos = 0;  // the slot of the frame
};

// Mixes a colour and pours it into the paint gun. Whoever holds the gun over the plane paints it.
class TYCAirportPaintSelector : public ChoiceStrip {
 public:
  [[needed]] Ref<SpriteRenderer> miniPlane;
  [[needed]] Ref<SceneObject> mixingAnim;  // an animation; the pictures right below it take the colour
  [[needed]] Ref<SpriteRenderer> mixerBase;
  Ref<AudioClip> pourSound;
  std::vector<int32_t> colorIndices;
  std::vector<Ref<SceneObject>> colorPoses;
  RComponent rGunSocket [[needed]];
  RComponent rBigPlane, rBigPlaneMask;

  void RenderColors() { Render(); }

 private:
  void AfterLoad() override;
  std::vector<int32_t>& Indices() override { return colorIndices; }
  const std::vector<Ref<SceneObject>>& Places() const override { return colorPoses; }
  void ClickedGreen() override;
  void ShowChoice() override;
  Color ChosenColor();
  Ref<TYDraggableObject> Gun() const;
  static Ref<SpriteRenderer> Blob(TYDraggableObject& gun);
  Routine Mix(Ref<TYDraggableObject> gun);

  bool mixing = false;
  OwnSound aud{*this, pourSound};
};

// Puts a sticker on the plane. A choice that is switched off is the way back to none.
class TYCAirportStickerChanger : public ChoiceStrip {
 public:
  [[needed]] Ref<SceneObject> stickersOnPlane;  // of the small plane: a child for each choice
  std::vector<int32_t> stickerIndices;
  std::vector<Ref<SceneObject>> stickerPoses;
  RSceneObject rStickersOnBigPlane [[needed]];  // likewise
  Ref<AudioClip> sound;
  std::vector<Ref<SceneObject>> stickersOnSmallPlane;  // only stored
  // How a sticker comes onto the plane: it flies to the middle of what holds it.
  [[not_saved]] AnimationCurve curvePosX = AnimationCurve::Through({{0, 0.6f}, {0.7f, 0}, {1, 0}});
  [[not_saved]] AnimationCurve curvePosY = AnimationCurve::Through({{0, 0.5f}, {0.7f, 0}, {1, 0}});
  [[not_saved]] AnimationCurve curveScale = AnimationCurve::Through({{0, 0.2f}, {0.6f, 1.4f}, {0.8f, 0.9f}, {1, 1}});
  [[not_saved]] AnimationCurve curveRot = AnimationCurve::Through({{0, -70}, {0.7f, 8}, {1, 0}});
  [[not_saved]] float animDuration = 0.8f;

  void RenderStickers() { Render(); }

 private:
  void AfterLoad() override;
  std::vector<int32_t>& Indices() override { return stickerIndices; }
  const std::vector<Ref<SceneObject>>& Places() const override { return stickerPoses; }
  void ClickedGreen() override;
  void ShowChoice() override;
  void LoadStickersOnPlanes();
  void Pose(Transform& sticker, float share) const;
  Routine ChangeSticker(Ref<Transform> sticker);

  RoutineHandle changing;
  OwnSound aud{*this, sound};
};

// The base of what remembers which choices are open, and stands on what holds them all.
class UnlockedChoices : public TYBehaviour {
 public:
  std::vector<int32_t> unlockedIndices;  // in the order in which they were opened

  bool IsUnlocked(int index) const { return std::ranges::find(unlockedIndices, index) != unlockedIndices.end(); }
  void Unlock(int index);
  void UpdateIndices();

 protected:
  virtual Ref<ChoiceStrip> Strip() = 0;
};

class TYCAirportPaintUnlockableSaver : public UnlockedChoices {
 public:
  RComponent rPaint [[needed]];
  Ref<TYCAirportPaintSelector> paint;

 private:
  Ref<ChoiceStrip> Strip() override;
};

class TYCAirportStickerUnlockableSaver : public UnlockedChoices {
 public:
  RComponent rSticker [[needed]];
  Ref<TYCAirportStickerChanger> sticker;

 private:
  Ref<ChoiceStrip> Strip() override;
};

// The console: each of its three buttons opens a panel and closes the others.
class TYCAirportPainMachine : public TYBehaviour {
 public:
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> topButtonCar, topButtonPaint, topButtonSticker;  // up and down
  RSceneObject carChanger [[needed]], paintChanger [[needed]], paintUnlockables [[needed]];
  RSceneObject stickerChanger [[needed]], stickerUnlockables [[needed]];
  [[needed]] Ref<TYCAirportStickerChanger> stickerChangerScript;
  [[needed]] Ref<TYCAirportPaintSelector> paintChangerScript;
  // Of both the paint's and the stickers' panel.
  [[needed]] Ref<SceneObject> onScreenPlane, psGreenBtn, onScreenStickers;

 private:
  using Button = Ref<Extensions::TYEClickObjectAnimation>;
  void OnStarted();
  void ClickedCar() { Open(topButtonCar); }
  void ClickedPaint() { Open(topButtonPaint); }
  void ClickedSticker() { Open(topButtonSticker); }
  void Open(const Button& pressed);
};

// Brings a plane's colour and its stickers, which are its children, through a save.
class TYCAirportForwardPlanePimps : public TYBehaviour {
 public:
  RSceneObject rPaintablePlane [[needed]];
  Color planeColor{1, 1, 1, 1};
  std::vector<Ref<SceneObject>> stickerGos;
  std::vector<Flag> stickers;  // as many as it has

 private:
  void OnStarted();
  void OnBeforeSave();
  void OnLoad();
};

}
