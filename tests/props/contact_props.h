#pragma once
#include "engine/engine.h"
#include "engine/physics/contact.h"

namespace Tillory::Test {

// Writes down whom it touches: "Ball began Floor", "Ball sees Door" for triggers; what it does about it can be set.
class Feeler : public Behaviour {
 public:
  static std::vector<std::string> lines;
  static std::string Take();  // everything since the last time, separated by commas

  bool tellsPersisting = false;
  Ref<SceneObject> destroy;  // as soon as it touches anything
  Contact last;

 private:
  void OnContactBegan(const Contact& contact) { Write(" began ", contact); }
  void OnContactPersists(const Contact& contact);
  void OnContactEnded(const Contact& contact) { Write(" ended ", contact); }
  void OnTriggerBegan(Collider& other) { Write(" sees ", other); }
  void OnTriggerPersists(Collider& other);
  void OnTriggerEnded(Collider& other) { Write(" lost ", other); }
  void Write(const char* what, const Contact& contact);
  void Write(const char* what, const Collider& other);
};

}
