/*
 * Turns touches into the state and the calls of buttons and toggles. A change of state ends in
 * Shade(), which tints the graphic; a use tells the listeners in code first and then runs the
 * calls that content has set, through MakeControlCalls().
 */
#include "engine/interface/control.h"

#include <charconv>

#include "engine/interface/pointers.h"
#include "engine/objects/boundary.h"

namespace Tillory {

void Control::SetInteractable(bool value) {
  interactable = value;
  if (!value) isPressed = false;
  Shade();
}

void Control::OnPointerDown(const Pointer&) {
  isPressed = interactable;
  Shade();
}

void Control::OnPointerUp(const Pointer&) {
  isPressed = false;
  Shade();
}

void Control::OnDisabled() {
  isPressed = false;
  Shade();
}

void Control::Shade() {
  Ref<Graphic> shown = graphic ? graphic : GetComponent<Graphic>();
  if (!shown) return;
  shown->SetShade(!interactable ? Color{1, 1, 1, 0.5f} : isPressed ? Color{0.8f, 0.8f, 0.8f, 1} : Color{});
}

// Only text that is a number to its last character becomes one: "2.5" is passed as a number, "2px"
// as text. Empty text stands for the control's own value.
static Value ArgumentOfCall(const std::string& text, const Value& otherwise) {
  if (text.empty()) return otherwise;
  if (text == "true" || text == "false") return text == "true";
  double number = 0;
  const char* end = text.data() + text.size();
  auto [stop, error] = std::from_chars(text.data(), end, number);
  return stop == end && error == std::errc() ? Value(number) : Value(text);
}

// The list is taken by value, so a called method may change the control's own list while this loop
// runs.
void MakeControlCalls(const Component& caller, std::vector<ControlCall> calls, const Value& value) {
  for (const ControlCall& call : calls) {
    if (!call.target) {
      LogWarning(caller.object, ": nobody to call ", call.method, " on");
      continue;
    }
    call.target->Tell(call.method, ArgumentOfCall(call.argument, value));
  }
}

void Button::OnPointerDown(const Pointer& pointer) {
  Control::OnPointerDown(pointer);
  if (Interactable()) OnPressed(*this);
}

void Button::OnPointerClick() {
  if (!Interactable()) return;
  OnClicked(*this);
  MakeCalls(*this);
}

void Toggle::SetOn(bool value) {
  if (value == isOn) return;
  isOn = value;
  ShowMark();
  // Before creation the value and the mark are set without telling anybody.
  if (!IsCreated()) return;  // content says how it begins
  OnChanged(*this);
  MakeCalls(isOn);
}

void Toggle::OnPointerClick() {
  if (Interactable()) SetOn(!isOn);
}

void Toggle::ShowMark() {
  if (mark) mark->SetEnabled(isOn);
}

}
