#pragma once
#include "core/response.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Custom {

// A table that wraps what is put on it into one of its boxes. The next thing has to wait until that is taken away.
class TYCWeddingGiftWrapper : public TYResponse {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;
  Ref<AudioClip> sound;
  bool isWrapping = false;  // only stored

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& toy) override;

 private:
  void OnStarted();
  bool IsIgnored(TYDraggableObject& toy, Vector2 position);
  bool IsRefused(const TYDraggableObject& toy) const;
  void HandleSpawned(Sender sender, TYDraggableObject& box);

  Ref<TYDraggableObject> wrapItemDrag;
};

// Wraps two presents when the game starts for the first time, and is gone then.
class TYCWeddingGiftBoxes : public TYBehaviour {
 public:
  Ref<TYDraggableObject> giftBox1, giftBox2, itemToWrap1, itemToWrap2;

 private:
  void OnStarted();
  void DestroyMeNow() { Destroy(this); }
};

}
