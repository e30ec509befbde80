#pragma once
#include "engine/interface/control.h"

namespace Tillory {

class Button;
class InterfaceText;

// Shows one of several texts; a tap opens the list of all.
class [[not_recorded]] Dropdown : public Control {
 public:
  std::vector<std::string> options;
  Ref<InterfaceText> label;  // what is chosen; the list looks like it
  Event<Dropdown&> OnChanged;
  [[property(value, Value, SetValue)]] int32_t Value() const { return value; }
  void SetValue(int32_t index);
  // After a change of the options.
  void Show();
  void Open();
  void Close();

 private:
  void OnCreated() { Show(); }
  void OnDisabled() override;
  void OnPointerClick();
  void Choose(Button& option);

  int32_t value = 0;
  Ref<SceneObject> list;
};

}
