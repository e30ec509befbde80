#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/touch/tap_block.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// What hangs and stands in the hall between the shops.
namespace Tillory::Custom::BeautyContest {

// At each tap its flowers fade to the next colour.
class TYCBeautyContestFlowerShopLogo : public TYInteractive {
 public:
  float fadeTime = 0.2f;
  [[needed]] std::vector<Color> flowerColors;
  [[needed]] std::vector<Ref<SceneObject>> itemsToChange;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void YChangeColor();

  size_t currentColorIndex = 0;
  TapBlock fading;
};

// At a tap it rocks through its angles, and each time it leans to a side there is a burst. The first angle is its rest.
class TYCBeautyContestMakeupStoreLogo : public TYInteractive {
 public:
  [[needed]] std::vector<float> rotations;
  float timeBetweenSteps = 0;  // seconds for each degree
  [[needed]] Ref<SceneObject> objectToAnimate;
  Ref<Extensions::TYEInstantiateParticleSystem> psInstRight, psInstLeft;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Rock();

  RoutineHandle rocking;
};

// Swings once to and fro.
class TYCBeautyContestSwingPainting : public TYInteractive {
 public:
  RSceneObject itemToSwing;
  float totalDuration = 0;
  float minimumRotation = 0, maximumRotation = 0;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Swing(Ref<SceneObject> item);

  float originalRotation = 0;
  RoutineHandle swinging;
};

// A photograph that develops while it is held. Once it is there, it begins anew.
class TYCBeautyContestFadeInOnHold : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> spriteToFade;
  float fadeInTime = 0;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { StopAllRoutines(); }
};

// Two arrows turn its pages. Those that don't show wait far above.
class TYCBeautyContestStickerCabinet : public TYBehaviour {
 public:
  Ref<TYClickableObject> leftArrow, rightArrow;
  [[needed]] std::vector<RSceneObject> pagesToScroll;
  int32_t pageToStartOn = 0;

 private:
  void OnStarted();
  void OnPointerDownHandler(Sender sender, Vector2 position);
  void ShowPage(int page);

  int pageIndex = 0;
};

// A cabinet of goods of four kinds. Arrows slide its pages, and lead on from one kind to the next; so does its wheel,
// which points to the kind that shows.
class TYCBeautyContestCategoryCabinetController : public TYBehaviour {
 public:
  struct Category {
    Ref<SceneObject> categoryGO;  // only stored
    std::vector<Ref<SceneObject>> pages;
  };
  enum class MoveDirection { Left = 1, Right = -1 };

  float moveAmount = 0;    // how far a page slides
  float moveDuration = 0;  // seconds of that
  RSceneObject categoryWheel;
  RComponent categoryWheelBttn, leftButton, rightButton;
  Category baskets, wrappings, boxes, bows;
  Ref<AudioClip> wheelRotateSound;

  void MovePage(MoveDirection direction);
  void MoveCategory(MoveDirection direction);

 private:
  void OnEnabled();
  void OnStarted();
  void CategoryWheelBttn_OnPointerDown();
  void LeftButton_OnPointerDown();
  void RightButton_OnPointerDown();
  Routine Slide(Ref<SceneObject> outgoing, Ref<SceneObject> incoming, MoveDirection direction);
  Ref<SceneObject> Page() const;

  std::vector<Category> categories;  // those that have pages
  size_t categoryIndex = 0, pageIndex = 0;
  RoutineHandle sliding;
};

// What sticks out of a box shows only while there is something in it.
class TYCBeautyContestClickSpawnerEmptySprite : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;
  [[needed]] Ref<SpriteRenderer> spriteToDisable;

 private:
  void OnStarted();
  void HandleRanOutOfItems() { spriteToDisable->SetEnabled(false); }
  void HandleHaveItemsAgain() { spriteToDisable->SetEnabled(true); }
};

}
