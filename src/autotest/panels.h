#pragma once
#include "engine/objects/scene_object.h"

namespace Tillory {

class Button;

// Beside the game manager. With "autotest on" in the device's settings it puts up the panels for those who check the
// game, and does so anew after each load, which replaces the rooms that their lists point into.
class [[not_saved]] AutoTest_Switch : public Behaviour {
 private:
  Routine OnStarted();
  void TakeDown() { DestroyNow(panels); }

  Ref<SceneObject> panels;
};

// On their canvas: shows one page at a time.
class [[not_saved]] AutoTest_Pages : public Behaviour {
 public:
  std::vector<Ref<SceneObject>> pages;

  void Show(int32_t index);
};

// A click calls that method with the number.
void CallOnClick(const Ref<Button>& button, Component& target, std::string_view method, size_t index);
// A button like the template, at the end of the list, whose first text says the caption.
Button& AddListButton(Button& pattern, Transform& list, std::string_view caption);
void ClearButtonList(Transform& list);

}
