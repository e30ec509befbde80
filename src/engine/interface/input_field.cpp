/*
 * Edits one line of text while the field has the focus. A tap begins the typing; from then on the
 * letters are fetched once a frame and worked into the text, until a line end, a touch outside or
 * disabling ends it.
 */
#include "engine/interface/input_field.h"

#include "engine/drawing/text_letters.h"
#include "engine/input/touches.h"
#include "engine/input/typing.h"
#include "engine/interface/canvas.h"
#include "engine/interface/text.h"

namespace Tillory {

// Counts whole letters, not bytes, for the limit.
static int CountLetters(std::string_view text) {
  int count = 0;
  for (; !text.empty(); ++count) TakeLetter(text);
  return count;
}

void InputField::SetContent(const std::string& value) {
  if (value == text) return;
  text = value;
  if (!IsCreated()) return;
  Show();
  OnChanged(*this);
  MakeCalls(text);
}

void InputField::Show() {
  if (label) label->text = isFocused ? text + "|" : text;
  if (placeholder) placeholder->SetEnabled(text.empty() && !isFocused);
}

void InputField::OnPointerClick() {
  if (Interactable()) Focus();
}

void InputField::Focus() {
  // A second tap changes nothing; beginning again would throw away letters not yet taken.
  if (std::exchange(isFocused, true)) return;
  Typing::Begin();
  Show();
}

void InputField::EndEdit() {
  if (!std::exchange(isFocused, false)) return;
  Typing::End();
  Show();
  OnEndEdit(*this);
}

void InputField::OnDisabled() {
  Control::OnDisabled();
  EndEdit();
}

void InputField::OnFrame() {
  if (!isFocused) return;
  auto canvas = Canvas::Of(transform);
  for (const Touch& touch : Touches::All()) {
    if (touch.phase == TouchPhase::Began && canvas && !Rectangle().Contains(canvas->ScreenToWorld(touch.position)))
      return EndEdit();
  }
  Type(Typing::Take());
}

void InputField::Type(const std::string& letters) {
  // Works on a copy, so that listeners hear of one change, however many letters came.
  std::string now = text;
  std::string_view left = letters;
  bool isOver = false;
  while (!left.empty() && !isOver) {
    std::string_view before = left;
    char32_t letter = TakeLetter(left);
    if (letter == '\b') {
      while (!now.empty() && (now.back() & 0xC0) == 0x80) now.pop_back();
      // The bytes that continue a letter are gone by now and this takes its first: "é" loses both
      // its bytes at once.
      if (!now.empty()) now.pop_back();
    } else if (letter == '\n') {
      // Letters after the line end are dropped.
      isOver = true;
    } else if (letter >= ' ' && letter != brokenLetter && (characterLimit <= 0 || CountLetters(now) < characterLimit)) {
      now += before.substr(0, before.size() - left.size());
    }
  }
  SetContent(now);
  // Comes after SetContent(), so that whoever hears of the end finds the finished text.
  if (isOver) EndEdit();
}

}
