#pragma once
#include "core/interactive.h"
#include "extensions/characters/wearables/clothing.h"
#include "extensions/characters/wearables/poly_interactive.h"
#include "extensions/characters/wearables/wearing.h"
#include "extensions/pets/pet_parts.h"

namespace Tillory::Extensions {

class TYEPetController;

// A figure of one kind in one pose, which is dressed like a pet.
class TYEPetMannequin : public TYBehaviour {
 public:
  PetBodyType bodyType = PetBodyType::Dog;
  ClothStateType outfitState = ClothStateType::Standing;
  PetSocketData socketData;

 private:
  void OnCreated();
  void RemoveItem(TYSocket& sender, TYDraggableObject& draggable);
};

// How a thing looks on one kind. Several may name the same objects.
struct PetWearableVariants {
  PetBodyType petType = PetBodyType::Dog;
  Ref<SceneObject> wearableStand, wearableSit;
};

// What a pet wears: a hat, a collar, a coat. It stands and sits with its pet, and doesn't show while that sleeps.
class TYEPetWearable : public TYInteractive, public IPetWearable {
 public:
  // A pet has been put into an outfit, and not by a load.
  static inline Event<TYEPetWearable&> ShouldSendFirebaseEvent;

  TYSocketTag type;                       // only stored
  Ref<SceneObject> folded;                // while nobody wears it
  std::vector<PetWearableVariants> worn;  // pets of other kinds don't take it

  bool ShouldIgnoreSocket(TYSocket& socket);
  bool IgnoresSocket(TYSocket& socket) override { return ShouldIgnoreSocket(socket); }
  Ref<SceneObject> Folded() const override { return folded; }
  void UpdateLook(bool doPhysics);
  void UpdateLookToFolded();
  // Whether that is the look to show.
  bool CheckBodyTypeAndState(PetBodyType bodyType, CharState state) const;
  bool CheckBodyType(PetBodyType bodyType) const;
  bool CheckState(CharState state) const;
  void StartFadeIn() { fade.In(); }
  void StartFadeOut() { fade.Out(); }

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnEnabled() { StartFadeIn(); }
  void OnStarted() { UpdateLook(true); }
  void OnDisabled() { preview.End(); }
  void OnStateChanged() { UpdateLook(true); }

  bool FindAnimal(const TYSocket& socket);
  void PutOn(TYSocket& socket);
  void ComeOff(TYSocket& socket);

  Ref<TYDraggableObject> draggable;
  Ref<TYEPetController> pet;  // that it is on, or held over
  Ref<TYEPetMannequin> manequin;
  WearPreview preview{*this};
  WearFade fade{*this, {.out = 2}};
};

}
