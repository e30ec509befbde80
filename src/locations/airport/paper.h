#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickSpawner;
}
namespace Tillory::Custom::Airport {

// A pack that hands out sheets, and shows how many are left. A sheet that is put back is blank again.
class TYCAirportPaperPack : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;
  RSceneObject unopenedState, fullState, halfState, emptyState;
  Ref<Sprite> blankPaper;

 private:
  void OnStarted();
  void ReceivedPaper(Sender sender, TYBehaviour& thing);
  void ChangeSprite();
};

// Prints a picture on a blank sheet, "Blank_Paper". Whatever else is put into it falls out.
class TYCAirportPrinter : public TYResponse {
 public:
  [[needed]] Ref<SpriteRenderer> led;
  Ref<Sprite> ledOn, ledOff;
  [[needed]] Ref<SpriteRenderer> printerSpr;
  std::vector<Ref<Sprite>> printAnimSprites;
  Ref<Sprite> emptySprite, printedPaper;
  Ref<AudioClip> printingSound;

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& draggable) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& draggable) override;

 private:
  Routine PrintingProcess(Ref<TYDraggableObject> sheet);
};

// A sticker that unrolls at a tap.
class TYCAirportStickerApplying : public TYInteractive {
 public:
  bool apply = false;

 protected:
  void OnPointerDown(Sender, Vector2) override { StartRoutine(Apply()); }

 private:
  void OnStarted();
  Routine Apply();

  Ref<SpriteRenderer> spriteR;
};

}
