#pragma once
#include <string>
#include <vector>

#include "engine/math.h"

namespace Tillory {

class Surface;

// What the player looks at. Without a window it is only a size, and nothing is drawn until someone wants to see it.
struct Screen {
  static int Width();
  static int Height();
  static float DotsPerInch();
  // A length on the glass, in pixels.
  static float Millimetres(float millimetres) { return millimetres * DotsPerInch() / 25.4f; }
  static void SetSize(int width, int height, float dotsPerInch);

  // False, with the reason in the log, when there is no display.
  static bool OpenWindow(const std::string& title);
  static bool HasWindow();
  static void SetTitle(const std::string& title);
  // The window has another size now.
  static void TakeWindowSize();
  // The window may have lost what it showed.
  static void NoteLoss();
  static void Close();

  // What the cameras have drawn last, as the player sees it; drawn now if nobody has wanted it before.
  static std::vector<Color32> Read(int x, int y, int width, int height);
  static std::vector<Color32> Read() { return Read(0, 0, Width(), Height()); }
  // The same as a PNG file.
  static std::string Picture();

  // For the drawing itself. False when the graphics can't be opened, which is logged once.
  static bool OpenGraphics();
  static bool HasGraphics();
  static Surface& Canvas();
  // Shows what was drawn, unless the window shows it already.
  static void Present();
};

}
