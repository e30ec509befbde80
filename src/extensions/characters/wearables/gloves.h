#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

// A glove, or a pair. A pair is one toy: it sits on the left hand, and a copy of it on the right one.
class TYEGloves : public TYEClothItem {
 public:
  bool twoHanded = false;
  bool disableHandSocket = false;         // the hand in it holds nothing
  Ref<Sprite> inAirSprite, hangedSprite;  // only stored
  bool behindClothing = false;
  Ref<AudioClip> soundOnPlacementOnChar;

  void SetScale(const Ref<TYSocket>& socket);  // as large as that hand; for none, its own size
  void UpdateColliders();
  void ToCharacterState() { UpdateColliders(); }
  void OnStateChanged(CharState state);  // the right hand turns when its owner sits down
  void ActAsPreview(TYSocket& socket, bool) override { SetScale(socket); }

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnDisabled() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void PutCopyOn(TYSocket& rightSlot);

  bool isCopy = false;
  Ref<TYDraggableObject> takenPair;  // which the finger gets in place of the copy
  Ref<TYSocket> lockedHand;
  WearPreview otherPreview{*this};  // of a pair, on the other hand
  OwnSound placementSound{*this, soundOnPlacementOnChar};
};

}
