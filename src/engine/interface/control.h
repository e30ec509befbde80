#pragma once
#include <string>

#include "engine/interface/graphic.h"

namespace Tillory {

struct Pointer;

// What content lets a control do when it is used: a method of an object's components, by name.
struct ControlCall {
  Ref<SceneObject> target;
  std::string method;
  std::string argument;  // a number or a text; without one the method gets what the control is at, if it wants that
};
void MakeControlCalls(const Component& caller, std::vector<ControlCall> calls, const Value& value = {});

// Something that a finger works.
class [[not_recorded]] Control : public InterfaceElement {
 public:
  Ref<Graphic> graphic;  // darker while it is pressed, paler while it can't be; none: the one on its own object
  std::vector<ControlCall> calls;
  [[property(interactable, Interactable, SetInteractable)]] bool Interactable() const { return interactable; }
  void SetInteractable(bool value);

 protected:
  virtual void OnPointerDown(const Pointer& pointer);
  virtual void OnPointerUp(const Pointer& pointer);
  virtual void OnEnabled() { Shade(); }
  virtual void OnDisabled();
  void MakeCalls(const Value& value) { MakeControlCalls(*this, calls, value); }

 private:
  void Shade();

  bool interactable = true;
  bool isPressed = false;
};

class [[not_recorded]] Button : public Control {
 public:
  Event<Button&> OnPressed, OnClicked;

 private:
  void OnPointerDown(const Pointer& pointer) override;
  void OnPointerClick();
};

// On or off.
class [[not_recorded]] Toggle : public Control {
 public:
  Ref<Graphic> mark;  // to be seen while it is on
  Event<Toggle&> OnChanged;
  [[property(isOn, IsOn, SetOn)]] bool IsOn() const { return isOn; }
  void SetOn(bool value);

 private:
  void OnCreated() { ShowMark(); }
  void OnPointerClick();
  void ShowMark();

  bool isOn = false;
};

}
