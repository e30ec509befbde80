#pragma once
#include "engine/interface/element.h"
#include "services/backend/records.h"

namespace Tillory {

// A banner that slides in at the upper edge of its canvas, and out again.
class [[not_saved]] NotificationPopup : public InterfaceElement {
 public:
  static Ref<NotificationPopup> Instance() { return instance; }
  bool isVisible = false;

  void Show();
  void Hide();

 private:
  void OnCreated() { instance = *this; }
  Routine MoveTo(Vector2 position);

  static inline Ref<NotificationPopup> instance;
};

// Holds the place of the notices that come from outside, in all scenes. There are none.
class [[not_saved]] Notification : public Behaviour {
 public:
  static Ref<Notification> Instance() { return instance; }
  std::vector<std::string> values;
  Optional<Vessant::games_id> gameID;

  void Show() {}
  void Hide() {}

 private:
  void OnCreated();

  static inline Ref<Notification> instance;
};

}
