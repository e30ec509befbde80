#pragma once
#include "core/toys/person.h"

namespace Tillory::Test {

// The least that travels between apps as a character. It has no use for the drawer.
class Puppet : public Behaviour, public Core::IPerson {
 public:
  void ForceAddToMenu(bool, bool, bool) override {}
  void PullOutFromMenu() override {}
  Ref<SceneObject> StandIn() const override { return nullptr; }
  void ResetMarker() override {}
  void ForceUpdatePositions() override {}
};

}
