#pragma once
#include "core/behaviour.h"
#include "engine/physics/contact.h"

namespace Tillory::Custom {

// Feels what it bumps into: the tip of a claw.
class TYCFrosk1Detector : public TYBehaviour {
 public:
  DelegateCollision onContactEnter;

  float eventsDelay = 0;                                       // seconds from a contact to its event
  [[not_saved]] std::vector<Ref<Collider>> ignoreColliders2D;  // it passes through them
  [[not_saved]] LayerMask touchContactFilter{-1};              // what counts as touched

  std::vector<Ref<Collider>> Touched() const;

 private:
  void OnCreated();
  void OnContactBegan(const Contact& contact) { StartRoutine(Report(contact)); }
  Routine Report(Contact contact);
};

}
