#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Custom {

// Its socket takes what has one of these words in its name, such as glasses. To the right of its middle they hang
// upside down.
class TYCWeddingSocketReceiveNameRotate : public TYResponse {
 public:
  [[needed]] std::vector<std::string> accepts;  // in any case

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& toy) override;

 private:
  void OnStarted();
  bool DraggableInterogation(TYDraggableObject& toy, Vector2 position);
};

// Its socket can be found only while it is empty: a vase for one bouquet.
class TYCWeddingDisableBxclIfFull : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket&, TYDraggableObject&) override { SwitchBox(); }
  void OnRemovedObject(TYSocket&, TYDraggableObject&) override { SwitchBox(); }

 private:
  void OnStarted() { SwitchBox(); }
  void SwitchBox();
};

// What lies in a cabinet can be reached only while its door of several pictures is open.
class TYCWeddingCabinetSocket : public TYBehaviour {
 public:
  RComponent door;

 private:
  void OnStarted();
  void AnimStartReached();
  void AnimEndReached();
};

// A drawer that comes out a little, with all that lies in it.
class TYCWeddingDrawers : public TYInteractive {
 public:
  [[needed]] Ref<Transform> movingDrawer, socket;
  Ref<AudioClip> open, close;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave() { drawer.Stand(isOpen); }

  bool isOpen = false;
  Extensions::SlidingParts drawer;
};

}
