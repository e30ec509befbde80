#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "locations/garage/service.h"

// What cars are decorated with.
namespace Tillory::Custom {

// On a socket: the strip on which the stickers wait, each in its own place, behind a window that is narrower.
class TYCGarageStickerScroller : public TYResponse {
 public:
  static constexpr int lastPage = 5;

  [[needed]] std::vector<Vector3> pos;        // on the strip
  [[needed]] std::vector<std::string> names;  // of the stickers, in the same order
  [[needed]] Ref<Transform> scroller;         // the strip; a spot of the socket
  int32_t scrollPos = 0;                      // columns that are hidden on the left

  bool ScrollBy(int columns);  // false at either end
  void ShowLastPage();         // at once
  void TakeBack(TYDraggableObject& sticker);

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;

 private:
  Routine OnStarted();
  bool IgnoreInterogation(TYDraggableObject& toy, Vector2 position) const;
  Vector2 Place() const;
  void ShowPage();

  bool isReady = false;
};

// A button beside the window.
class TYCGarageScroller : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> arrow;     // shows while the strip moves
  [[needed]] Ref<SceneObject> scroller;  // the strip
  bool right = false;                    // it moves to the right, back to its beginning

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { arrow->SetActive(false); }
  Routine ShowArrow();
};

// A sticker of the strip that is won: then its page shows.
class TYCGarageStickerGiftFixer : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> giftItem;
  [[needed]] Ref<Transform> scroller;

 private:
  void OnStarted();
  void HandleGiftAllocated();
};

// A sticker. On a car it leaves its picture, and another one of its kind is on the strip.
class TYCGarageSticker : public TYBehaviour {
 public:
  [[needed]] Ref<Sprite> stickerClosedSprite, stickerOpenSprite;
  Ref<TYCGarageStickerScroller> strip;  // that it came from
};

// On a socket of a car: shows the last sticker that was put there.
class TYCGarageStickerSocket : public TYCGaragePlace {
 public:
  [[needed]] Ref<SpriteRenderer> stickerClosed;
  Ref<SpriteRenderer> stickerOpen;  // on a door: how it looks while that is open

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

// A decoration. While it is held, the cars that stand in the paint shop show faintly where it goes.
class TYCGarageCarDecor : public TYInteractive {
 public:
  int32_t placeOfSocketInSprites = 0;  // among the children of a car's first child
  [[needed]] Ref<Sprite> decSprite;
  RSceneObject carSpot;  // holds the cars

 protected:
  void OnPointerHold(Sender, Vector2) override { ShowPreview(decSprite, 0.4f); }
  void OnPointerUp(Sender, Vector2) override { ShowPreview(nullptr, 1); }

 private:
  void OnDisabled() { ShowPreview(nullptr, 1); }
  void ShowPreview(const Ref<Sprite>& picture, float alpha) const;
};

}
