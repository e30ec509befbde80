#pragma once
#include "engine/interface/control.h"

namespace Tillory {

class InterfaceText;

// A line that can be written into with the keyboard, after a tap on it.
class [[not_recorded]] InputField : public Control {
 public:
  Ref<InterfaceText> label;
  Ref<Graphic> placeholder;    // to be seen while it is empty
  int32_t characterLimit = 0;  // 0: none
  Event<InputField&> OnChanged, OnEndEdit;
  [[property(text, Content, SetContent)]] const std::string& Content() const { return text; }
  void SetContent(const std::string& value);

  void Focus();
  void EndEdit();
  // As if it came from the keyboard: "\b" takes a letter away, "\n" ends the edit.
  void Type(const std::string& letters);

 private:
  void OnCreated() { Show(); }
  void OnFrame();
  void OnDisabled() override;
  void OnPointerClick();
  void Show();

  std::string text;
  bool isFocused = false;
};

}
