#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"

// What keeps people clean, sweet and dry.
namespace Tillory::Extensions {

// Let go over a baby, it is swapped for the used one, which drops and fades. Back from the pool it is clean again.
class TYEDiaper : public TYInteractive {
 public:
  TYTagsDefinitions::DefaultSocketTags mySocketTag = TYTagsDefinitions::DefaultSocketTags::CharOutfit;  // or a hand
  Ref<SpriteRenderer> mySpriteRenderer;  // or else its first one
  Ref<Sprite> usedSprite;
  bool disableScriptAfterUse = true;  // a used one can't be used again

  void UpdateSprite(const Ref<Sprite>& newSprite);

 protected:
  void OnPointerDown(Sender, Vector2) override { currentSocket = nullptr; }
  void OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void MakeClean();
  void OnBeforeSave() { MakeClean(); }

  Ref<TYSocket> currentSocket;  // the last that it has touched since it was picked up
  Ref<Sprite> defaultSprite;
};

// Puffs now and then while it is held to somebody's body. Its effect is the first one on it or below it.
class TYEHotelPerfume : public TYInteractive {
 public:
  Ref<AudioClip> perfumeSound;

 protected:
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void ResetState() { alreadyCalled = false; }

  bool alreadyCalled = false;
};

// Opens in a hand; closes in its stand, and when it is picked up.
class TYEUmbrella : public TYInteractive {
 public:
  Ref<AudioClip> openingUmbrella, closingUmbrella;
  TYSocketTag leftHand, rightHand, umbrellaHolder;
  Ref<SceneObject> inHand;                // only stored
  [[needed]] Ref<Transform> flipThis;     // the open one, mirrored in a left hand
  [[needed]] Ref<SceneObject> notInHand;  // the closed one

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void Show(bool isOpen, bool isMirrored = false);
};

}
