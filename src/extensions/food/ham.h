#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/toys/tags.h"

namespace Tillory::Extensions {

class TYEFire;

// A fire pit with a spit. It takes the fire from the burning plank, keeps it for 15 seconds, and roasts what hangs over
// it meanwhile.
class TYECookHam : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> firePlace;
  [[needed]] Ref<TYSocket> hamPlace;
  Ref<TYDraggableObject> globalDHO;  // only stored
  Ref<SceneObject> plank;            // gets its fire back

  bool IsBurning() const;

 private:
  void OnStarted();
  void FirePlaceReiceve(Sender, TYDraggableObject& tyo);
  void Burn(TYEFire& fire);
  void HamPlaceReiceve(Sender, TYDraggableObject& tyo);
  void HamPlaceRemoved() { StopAllRoutines(); }
  Routine CookHam(Ref<TYDraggableObject> ham);
  void KillFire();
};

// Beside a food item that is on show: once somebody has bitten it, it doesn't go back onto its stand until it has been
// thrown away.
class TYEHamMuseum : public TYInteractive {
 public:
  TYTagsDefinitions::SensitiveType trashCan;
  RSceneObject hamSocket;
  bool hasBeenEaten = false;

 protected:
  void OnCreated() override;
  void OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) override;

 private:
  void HasBeenEatenFromIt();
  bool CanBePlacedBack(TYSocket& socket);  // yes: it ignores that socket
};

}
