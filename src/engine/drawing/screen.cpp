#include "engine/drawing/screen.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#if defined(__GLIBC__)
#include <malloc.h>
#endif

#include "engine/drawing/draw.h"
#include "engine/drawing/draw_list.h"
#include "engine/drawing/image_files.h"
#include "engine/drawing/painter.h"
#include "engine/log.h"

namespace Tillory {

namespace {
// The canvas the way windows keep their pictures, upside down and blue first. Without graphics hardware it takes the
// processor longer to turn and convert a whole picture than to draw what has changed in it: so only that is converted.
class WindowCopy {
 public:
  // Its framebuffer, once it holds what the canvas does after a patch.
  unsigned Update(unsigned canvas, int width, int height, const Painter::Patch& patch);
  void Forget() { *this = {}; }

 private:
  void Open();

  unsigned texture = 0, target = 0;
  int width = 0, height = 0;
  uint64_t known = 0;  // state of the canvas
};

struct ScreenState {
  int width = 1280, height = 720;
  float dotsPerInch = 160;
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  bool isShown = false, hasFailed = false;
  std::unique_ptr<Surface> canvas;
  uint64_t shownState = 0;  // of the canvas, as the window shows it
  WindowCopy copy;
};
}
static ScreenState& screenState = *std::make_unique<ScreenState>().release();  // the graphics are gone before it

int Screen::Width() { return screenState.width; }
int Screen::Height() { return screenState.height; }
float Screen::DotsPerInch() { return screenState.dotsPerInch; }

void Screen::SetSize(int width, int height, float dotsPerInch) {
  screenState.width = std::max(width, 1);
  screenState.height = std::max(height, 1);
  screenState.dotsPerInch = dotsPerInch > 0 ? dotsPerInch : 160;
}

static bool OpenContext(ScreenState& screen, const char* title, unsigned flags) {
#if defined(__GLIBC__)
  // The software rasteriser allocates and frees some megabytes for every frame, in small pieces. Getting them anew from
  // the system each time would take ten times as long as the drawing.
  mallopt(M_TRIM_THRESHOLD, 64 << 20);
  mallopt(M_TOP_PAD, 16 << 20);
  // Pages of pictures are large. Among all else they would leave holes, which nothing fills and the system never gets.
  mallopt(M_MMAP_THRESHOLD, 1 << 20);
#endif
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  constexpr int anywhere = SDL_WINDOWPOS_CENTERED;
  SDL_DisableScreenSaver();  // a child may only watch for a while
  screen.window = SDL_CreateWindow(title, anywhere, anywhere, screen.width, screen.height, SDL_WINDOW_OPENGL | flags);
  if (screen.window) screen.context = SDL_GL_CreateContext(screen.window);
  return screen.context;
}

bool Screen::OpenWindow(const std::string& title) {
  ScreenState& screen = screenState;
  if (!OpenContext(screen, title.c_str(), SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI)) {
    LogError("No display to show the game on: ", SDL_GetError());
    Close();
    return false;
  }
  screen.isShown = true;
  SDL_GL_SetSwapInterval(1);
  TakeWindowSize();
  return true;
}

bool Screen::HasWindow() { return screenState.isShown; }

void Screen::SetTitle(const std::string& title) {
  if (HasWindow()) SDL_SetWindowTitle(screenState.window, title.c_str());
}

void Screen::TakeWindowSize() {
  ScreenState& screen = screenState;
  if (!screen.isShown) return;
  int width = screen.width, height = screen.height;
  SDL_GL_GetDrawableSize(screen.window, &width, &height);
  float dotsPerInch = 0;
  SDL_GetDisplayDPI(std::max(SDL_GetWindowDisplayIndex(screen.window), 0), &dotsPerInch, nullptr, nullptr);
  SetSize(width, height, dotsPerInch);
}

void Screen::Close() {
  ScreenState& screen = screenState;
  screen.canvas = nullptr;
  screen.copy.Forget();  // it goes with the context
  if (screen.context) SDL_GL_DeleteContext(screen.context);
  if (screen.window) SDL_DestroyWindow(screen.window);
  screen.context = nullptr;
  screen.window = nullptr;
  screen.isShown = false;
}

bool Screen::HasGraphics() { return screenState.context; }

bool Screen::OpenGraphics() {
  ScreenState& screen = screenState;
  if (screen.context) return true;
  if (screen.hasFailed) return false;
  setenv("LIBGL_ALWAYS_SOFTWARE", "1", 0);  // the same pictures on every machine
  SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  if (OpenContext(screen, "", SDL_WINDOW_HIDDEN)) return true;
  LogWarning("Nothing can be drawn: ", SDL_GetError());
  Close();
  screen.hasFailed = true;
  return false;
}

Surface& Screen::Canvas() {
  auto& canvas = screenState.canvas;
  if (!canvas || canvas->Width() != Width() || canvas->Height() != Height())
    canvas = std::make_unique<Surface>(Width(), Height());
  return *canvas;
}

static constexpr int blueFirst = 0x80E1;  // GL_BGRA_EXT

void WindowCopy::Open() {
  if (!texture) {
    glGenTextures(1, &texture);
    glGenFramebuffers(1, &target);
  }
  glBindTexture(GL_TEXTURE_2D, texture);
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  while (glGetError() != GL_NO_ERROR) {
  }
  // Not all graphics can draw into the first kind.
  for (int format : {blueFirst, GL_RGBA}) {
    glTexImage2D(GL_TEXTURE_2D, 0, format, width, height, 0, static_cast<unsigned>(format), GL_UNSIGNED_BYTE, nullptr);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    if (glGetError() == GL_NO_ERROR && glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) break;
  }
}

unsigned WindowCopy::Update(unsigned canvas, int newWidth, int newHeight, const Painter::Patch& patch) {
  if (width != newWidth || height != newHeight) {
    width = newWidth;
    height = newHeight;
    known = 0;
    Open();
  }
  glBindFramebuffer(GL_READ_FRAMEBUFFER, canvas);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target);
  auto convert = [&](const PixelBox& box) {
    glBlitFramebuffer(box.left, box.low, box.right, box.high, box.left, height - box.low, box.right, height - box.high,
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
  };
  if (known == patch.stateBefore)
    std::ranges::for_each(patch.boxes, convert);
  else if (known != patch.stateAfter)
    convert({0, 0, width, height});
  known = patch.stateAfter;
  return target;
}

void Screen::Present() {
  ScreenState& screen = screenState;
  if (!screen.isShown || !screen.canvas) return;
  const Surface& canvas = *screen.canvas;
  canvas.DrawNoted();
  if (std::exchange(screen.shownState, canvas.state) == canvas.state) return;
  const Painter::Patch& patch = Painter::Shared().LastPatch();
  const int width = canvas.Width(), height = canvas.Height();
  const bool isPatched = patch.stateAfter == canvas.state && patch.boxes[0] != PixelBox{0, 0, width, height};
  unsigned from = canvas.NeedTarget();
  glDisable(GL_SCISSOR_TEST);
  if (isPatched) from = screen.copy.Update(from, width, height, patch);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  // While the game rests, the window may have got another size than its last picture.
  const bool isSameSize = width == Width() && height == Height();
  glBlitFramebuffer(0, 0, width, height, 0, isPatched ? Height() : 0, Width(), isPatched ? 0 : Height(),
                    GL_COLOR_BUFFER_BIT, isSameSize ? GL_NEAREST : GL_LINEAR);
  SDL_GL_SwapWindow(screen.window);
}

void Screen::NoteLoss() { screenState.shownState = 0; }

std::vector<Color32> Screen::Read(int x, int y, int width, int height) {
  if (width <= 0 || height <= 0) return {};
  DrawMissing();
  std::vector<Color32> pixels = Canvas().Read(x, y, width, height);
  for (auto& pixel : pixels) pixel.a = 255;
  return pixels;
}

std::string Screen::Picture() { return EncodePng(Width(), Height(), Read()); }

}
