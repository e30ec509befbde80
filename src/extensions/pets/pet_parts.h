#pragma once
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "engine/drawing/sprite_renderer.h"

// The pictures and the slots of a pet.
namespace Tillory::Extensions {

enum class PetBodyType : int32_t { Dog, Cat, Hamster, Bird, Lizard, Sloth, Bunny };

// Body and head are drawn in layers: 0 is the fur, 1 the pattern of the coat; a cat's bib is a third.
struct PetVisualData {
  std::vector<Ref<Sprite>> standSprites, sitSprites;  // one for each layer of the body
  std::vector<Ref<Sprite>> headSprites;               // only stored
  Ref<Transform> bodyTransform, headTransform;
  std::vector<Ref<SpriteRenderer>> bodyRenderers, headRenderers;
  Ref<SpriteRenderer> hairRenderer;  // only stored
  Ref<SpriteRenderer> rightShoe, leftShoe;
  Ref<SpriteRenderer> eyesCloseRenderer, eyesOpenRenderer;

  void OpenEyes();
  void CloseEyes();
  bool AreEyesOpen() const { return eyesOpenRenderer && eyesOpenRenderer->IsEnabled(); }
  // Both open the eyes.
  void ChangeToStand();
  void ChangeToSit();
};

// Pets and their mannequins have these.
struct PetSocketData {
  Ref<TYSocket> hat;
  Ref<TYHovering> mouth;
  Ref<TYSocket> shoesFront, shoesBack, outfit, neck, glasses;
};

}
