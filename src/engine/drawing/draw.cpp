#include "engine/drawing/draw.h"

#include "engine/drawing/painter.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/stage.h"
#include "engine/objects/boundary.h"

namespace Tillory {

static bool isScreenDrawn = false;

// The screen is black where no camera shows anything.
static void ClearScreen() {
  Painter& painter = Painter::Shared();
  painter.Begin(Screen::Canvas(), {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())},
                {});
  painter.Clear({0, 0, 0, 1});
}

static void ShowCameras(bool isRegular, bool isDrawn) {
  Stage& stage = Stage::Get();
  if (isDrawn && Screen::OpenGraphics()) ClearScreen();
  stage.Update();
  for (auto& camera : stage.Cameras()) {
    if (!camera) continue;  // a notice of an earlier one did away with it
    Guard(&camera->object, [&] { camera->Draw(isRegular, isDrawn); });
  }
}

void DrawFrame() { DrawFrame(Screen::HasWindow()); }

void DrawFrame(bool isWanted) {
  isScreenDrawn = isWanted;
  ShowCameras(true, isScreenDrawn);
  Stage::Get().TellWhatChanged();
  if (!isScreenDrawn) return;
  Screen::Present();
  Pictures::ForgetUnseen();
}

void DrawMissing() {
  if (std::exchange(isScreenDrawn, true)) return;
  ShowCameras(false, true);
  Pictures::ForgetUnseen();
}

}
