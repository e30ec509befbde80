/*
 * Gathers text typed between Begin() and End() in one string, which Take() hands over and empties;
 * text that arrives while nobody is typing is dropped.
 */
#include "engine/input/typing.h"

#include <SDL.h>

#include <utility>

#include "engine/drawing/screen.h"

namespace Tillory {

static std::string typedText;
static bool isTyping = false;

void Typing::Begin() {
  isTyping = true;
  typedText.clear();
  if (Screen::HasWindow()) SDL_StartTextInput();
}

void Typing::End() {
  isTyping = false;
  if (Screen::HasWindow()) SDL_StopTextInput();
}

std::string Typing::Take() { return std::exchange(typedText, {}); }

void Typing::Add(std::string_view text) {
  if (isTyping) typedText += text;
}

}
