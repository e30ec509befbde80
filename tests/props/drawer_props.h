#pragma once
#include "core/drawer/bottom_menu.h"
#include "core/interactive.h"

namespace Tillory::Test {

// A toy that lies in the drawer until it is picked up.
class PutAway : public Core::TYInteractive {
 protected:
  void OnPointerDown(Core::Sender sender, Vector2 position) override;

 private:
  void OnStarted();
};

// Tells the drawer where it belongs.
class Lodger : public Core::TYBehaviour, public Core::BottomMenu::IMenuLayoutElement {
 public:
  std::string group;
  Vector2 offset;

  Vector2 GetOffsetInMenu() const override { return offset; }
  std::string GetGroupString() const override { return group; }
};

// Counts what has arrived.
class Postman : public Behaviour {
 public:
  int arrivals = 0;
  void Arrive() { ++arrivals; }
};

}
