/*
 * Drains the SDL event queue and sorts what it finds into two streams. Text and pointer input go
 * straight to Typing and Touches, while news about the window is collected and returned to the
 * caller. On the way, positions become real pixels counted from the lower left corner, for which
 * the size of the window named in the event is looked up.
 */
#include "engine/input/window_events.h"

#include <SDL.h>

#include "engine/input/touches.h"
#include "engine/input/typing.h"

namespace Tillory {

// The system counts from the upper left corner, and on some screens in points of several pixels.
static Vector2 ToPixels(uint32_t windowId, Vector2 share) {
  int width = 0, height = 0;
  // An unknown window leaves both sizes at 0, so the position comes out as the corner 0, 0.
  if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSizeInPixels(window, &width, &height);
  return {share.x * static_cast<float>(width), (1 - share.y) * static_cast<float>(height)};
}

// Mouse positions come in whole points, fingers as shares of the window. Dividing by the size in
// points gives such a share, so that both take the same way through ToPixels().
static Vector2 MouseToPixels(uint32_t windowId, int x, int y) {
  int width = 0, height = 0;
  if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
  // Keeps the division below from meeting a size of 0.
  if (width <= 0 || height <= 0) return {};
  // y + 1 takes the lower edge of the point, so that the lowest row becomes 0. In a window 100
  // points and 200 pixels high, y = 99 gives share 1 and pixel 0; y = 0 gives share 0.01 and pixel
  // 198.
  return ToPixels(windowId, {static_cast<float>(x) / static_cast<float>(width),
                             static_cast<float>(y + 1) / static_cast<float>(height)});
}

static void ReadWindowEvent(const SDL_WindowEvent& event, std::vector<WindowNotice>& notices) {
  switch (event.event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      notices.push_back(WindowNotice::Focused);
      break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      notices.push_back(WindowNotice::Unfocused);
      break;
    case SDL_WINDOWEVENT_MINIMIZED:
      notices.push_back(WindowNotice::Minimised);
      break;
    case SDL_WINDOWEVENT_RESTORED:
      notices.push_back(WindowNotice::Restored);
      break;
    case SDL_WINDOWEVENT_SIZE_CHANGED:
    case SDL_WINDOWEVENT_DISPLAY_CHANGED:  // whose pixels may be smaller
      notices.push_back(WindowNotice::Resized);
      break;
    case SDL_WINDOWEVENT_SHOWN:
    case SDL_WINDOWEVENT_EXPOSED:
      notices.push_back(WindowNotice::Uncovered);
      break;
  }
}

std::vector<WindowNotice> ReadWindowEvents() {
  std::vector<WindowNotice> notices;
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    switch (event.type) {
      case SDL_QUIT:
        notices.push_back(WindowNotice::Quit);
        break;
      case SDL_APP_WILLENTERBACKGROUND:
        notices.push_back(WindowNotice::Minimised);
        break;
      case SDL_APP_DIDENTERFOREGROUND:
        notices.push_back(WindowNotice::Restored);
        break;
      case SDL_WINDOWEVENT:
        ReadWindowEvent(event.window, notices);
        break;
      case SDL_TEXTINPUT:
        Typing::Add(event.text.text);
        break;
      case SDL_KEYDOWN:
        // Stands before the test for repeats, so that holding the key goes on deleting. Enter and
        // back come after it and count once for each press.
        if (event.key.keysym.sym == SDLK_BACKSPACE) Typing::Add("\b");
        if (event.key.repeat) break;
        if (event.key.keysym.sym == SDLK_RETURN || event.key.keysym.sym == SDLK_KP_ENTER) Typing::Add("\n");
        if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK) Touches::PressBack();
        break;

      // A finger also moves the system's mouse, which would make two touches of one.
      case SDL_MOUSEMOTION:
        if (event.motion.which == SDL_TOUCH_MOUSEID) break;
        Touches::Move(Touches::mouse, MouseToPixels(event.motion.windowID, event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEBUTTONDOWN:
        // Other buttons are ignored here and on release, so the mouse makes at most one touch.
        if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) break;
        Touches::Down(Touches::mouse, MouseToPixels(event.button.windowID, event.button.x, event.button.y));
        break;
      case SDL_MOUSEBUTTONUP:
        if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) break;
        Touches::Up(Touches::mouse);
        break;

      case SDL_FINGERDOWN:
        Touches::Down(event.tfinger.fingerId, ToPixels(event.tfinger.windowID, {event.tfinger.x, event.tfinger.y}));
        break;
      case SDL_FINGERMOTION:
        Touches::Move(event.tfinger.fingerId, ToPixels(event.tfinger.windowID, {event.tfinger.x, event.tfinger.y}));
        break;
      case SDL_FINGERUP:
        Touches::Up(event.tfinger.fingerId);
        break;
    }
  }
  return notices;
}

}
