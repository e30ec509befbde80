/*
 * Draws a frame by letting each camera of the Stage draw in turn, over a black screen. Cameras are
 * asked also when nobody looks, so that their notices go out and what came into view is known.
 * isScreenDrawn remembers whether the frame reached the screen, which lets DrawMissing make up for
 * it later.
 */
#include "engine/drawing/draw.h"

#include "engine/drawing/painter.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/stage.h"

namespace Tillory {

static bool isScreenDrawn = false;

// The screen is black where no camera shows anything.
static void BeginScreen() {
  Painter& painter = Painter::Shared();
  painter.BeginPicture(Screen::Canvas());
  painter.Begin(Screen::Canvas(), {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())},
                {});
  painter.Clear({0, 0, 0, 1});
}

void DrawFrame() { DrawFrame(Screen::HasWindow()); }

void DrawFrame(bool isWanted) {
  isScreenDrawn = isWanted;
  Stage& stage = Stage::Get();
  const bool isDrawn = isWanted && Screen::OpenGraphics();
  if (isDrawn) BeginScreen();
  stage.Update();
  for (auto& camera : stage.Cameras()) {
    // A notice of an earlier one may have done away with it.
    if (camera) camera->Draw(true, isWanted);
  }
  if (isDrawn) Painter::Shared().EndPicture();
  stage.TellWhatChanged();
  // Not isWanted: a listener may have called DrawMissing meanwhile, and then there is a picture to
  // present.
  if (!isScreenDrawn) return;
  Screen::Present();
  Pictures::ForgetUnseen();
}

void DrawMissing() {
  // A second call within the same frame finds the flag set and draws nothing.
  if (std::exchange(isScreenDrawn, true)) return;
  const bool isDrawn = Screen::OpenGraphics();
  if (isDrawn) BeginScreen();
  for (auto& camera : Stage::Get().Cameras()) {
    if (!camera->targetTexture) camera->DrawMissing();
  }
  if (isDrawn) Painter::Shared().EndPicture();
  Pictures::ForgetUnseen();
}

}
