#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/sockets/occupied_sounds.h"
#include "extensions/pets/pet_parts.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Custom {

// Heard now and then, and only so far, while its socket holds something: barks from a pen.
class TYCMallReceiveSound : public Extensions::NearbySounds {};

// A pen takes only pets of certain kinds.
class TYCMallPetFilter : public Extensions::TYESocketVeto {
 public:
  Ref<TYSocket> socket;
  std::vector<Extensions::PetBodyType> bodies;

 private:
  void OnStarted() { Guard(socket); }
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// The sign of each pen shows the kind of pet that came last.
class TYCMallPetLogo : public TYBehaviour {
 public:
  struct Item {
    RComponent socket;
    Ref<SpriteRenderer> logo;
  };
  struct PetLogo {
    Extensions::PetBodyType pet = Extensions::PetBodyType::Dog;
    Ref<Sprite> newLogo;
    int32_t sortingOrder = 0;
  };

  std::vector<Item> items;
  std::vector<PetLogo> pets;
  std::vector<Ref<Sprite>> lastStates;

  void RestoreStates();  // the signs show lastStates, in their order, which are then forgotten

 private:
  void OnStarted();
  void ListenToPens();
  void Socket_OnReceivedObject(Sender sender, TYDraggableObject& toy);
};

}
