#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/asset.h"
#include "engine/math.h"

namespace Tillory {

class Surface;
class Camera;

// A picture with readable pixels. Colours are straight, not multiplied by their alpha; the lowest row comes first.
// How it lies in the graphics memory is no business of the game.
class Texture : public Asset {
 public:
  // Clear; the engine keeps it until it is released.
  static Ref<Texture> Create(int width, int height, std::string_view name = {});
  static void Release(const Ref<Texture>& texture);
  ~Texture() override;

  int Width() const { return width; }
  int Height() const { return height; }

  std::vector<Color32> Pixels() const { return Pixels(0, 0, width, height); }
  // Parts outside read as clear, and writing there is lost.
  std::vector<Color32> Pixels(int x, int y, int width, int height) const;
  Color32 Pixel(int x, int y) const { return Pixels(x, y, 1, 1)[0]; }
  // What is set shows after Upload().
  void SetPixels(int x, int y, int width, int height, const std::vector<Color32>& pixels);
  void SetPixels(const std::vector<Color32>& pixels) { SetPixels(0, 0, width, height, pixels); }
  void SetPixel(int x, int y, Color32 color) { SetPixels(x, y, 1, 1, {color}); }
  void Upload();
  void Copy(const Texture& from, int fromX, int fromY, int width, int height, int x, int y);

  std::string EncodePng() const;
  std::string EncodeJpg(int quality = 75) const;
  // A PNG or JPG file takes the place of size and pixels, also while a sprite shows them. False, and no change, when it
  // can't be read.
  bool Decode(std::string_view file);

  // Shows what another one holds, stretched over its own size, until something is written or drawn here.
  void Mirror(const Ref<Texture>& other);

  // Lays a quad of plain colour over what is there; its corners are 0 to 1 across the texture.
  void Paint(const Vector2 (&corners)[4], const Color& color);

  // For the drawing itself: the surface that holds it, and where on it, in pixels.
  struct Place {
    const Surface* surface = nullptr;  // none when it has no picture
    Rect part;
  };
  Place Find() const;
  Surface& NeedTarget();
  void SetBaked(int index);
  // The camera would have drawn into it, had somebody looked. It does so as soon as something is drawn or read.
  void Await(Camera& camera);
  static void DrawAwaited();

 private:
  std::vector<Color32>& NeedPixels() const;
  void DrawPending() const;

  int width = 0, height = 0;
  int picture = -1;                     // its place among the baked ones, while nobody has changed it
  mutable std::vector<Color32> pixels;  // empty while the surface knows better, or the files
  mutable std::unique_ptr<Surface> surface;
  mutable Ref<Camera> pending;
  Ref<Texture> mirrored;
};

}
