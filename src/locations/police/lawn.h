#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/pets/pet_parts.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Core {
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYEObjectAnimation;
}

// Pets leave heaps on a lawn, and a machine has bags for them.
namespace Tillory::Custom::Police {

// Beside a floor: a pet that has come down there leaves something a minute or two later, once each time.
class TYCPolicePoop : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;
  std::vector<Ref<TYDraggableObject>> currentDraggables;  // only stored

 private:
  struct Waiting {
    Ref<TYDraggableObject> pet;
    RoutineHandle routine;
  };

  void OnStarted();
  void OnCollisionC(Sender, const Contact& collision);
  Routine SpawnPoop(Ref<TYDraggableObject> pet);
  void PetDraggable_OnPointerDown(Sender pet, Vector2 position);

  std::vector<Waiting> currentPets;
};

// The ring of a machine with four bags: it is lit while one of them is out.
class TYCPoliceBagMachineRing : public TYBehaviour {
 public:
  RSceneObject spawner;
  Ref<AudioClip> sound;

  void LightUp();
  void GoOut();

 private:
  Routine OnStarted();
  void Show(bool isLit);

  OwnSound ac{*this, sound, {.loop = true}};
};

// On each bag: with the last one that comes back the ring goes out.
class TYCPolicePoopDestroy : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;
  RSceneObject anim;  // the ring

 private:
  void OnStarted();
  void Draggable_OnDestroyEvent();
};

// On a bag: it takes in the first heap that it is held over, and comes back to its machine empty.
class HeapBag : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> empty, full;  // how it looks
  Ref<AudioClip> fillSound;

 protected:
  void OnOverHoverEnter(TYDraggableObject& sender, TYHovering& heap) override;

 private:
  void OnStarted();
  void Fill(bool isFull);
  void BeEmptied() { Fill(false); }
};

// Beside a socket: it takes no pets but those of the kinds that are on. Beside a toy: the same, for pets that hold it.
class TYCAllowPet : public Extensions::TYESocketVeto {
 public:
  bool dog = false, cat = false, bird = false, hamster = false, lizard = false, sloth = false, bunny = false;

 private:
  void OnStarted();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
  bool IgnoreSocket(TYSocket& socket);
  bool IgnorePet(Extensions::PetBodyType kind) const;
};

}
