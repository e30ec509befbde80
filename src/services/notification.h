#pragma once
#include "engine/interface/element.h"
#include "services/backend/records.h"

namespace Tillory {

// A banner that slides in at the upper edge of its canvas, and out again.
class [[not_saved]] NotificationPopup : public InterfaceElement {
 public:
  static inline Ref<NotificationPopup> Instance;
  bool isVisible = false;

  void Show();
  void Hide();

 private:
  void OnCreated() { Instance = *this; }
  Routine MoveTo(Vector2 position);
};

// Holds the place of the notices that come from outside, in all scenes. There are none.
class [[not_saved]] Notification : public Behaviour {
 public:
  static inline Ref<Notification> Instance;
  std::vector<std::string> values;
  Optional<Vessant::games_id> gameID;

  void Show() {}
  void Hide() {}

 private:
  void OnCreated();
};

}
