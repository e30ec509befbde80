/*
 * Keeps a picture that may live in several places at once and finds the one that counts. The
 * sources are a mirrored texture, a baked picture, a list of straight pixels and a surface with
 * premultiplied ones; reading goes through NeedPixels, showing through Find and drawing through
 * NeedTarget. Each copies from the others only when it must. A camera's drawing can also be put
 * off with Await, and is made up for by the first read or paint, or by DrawAwaited.
 */
#include "engine/drawing/texture.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/image_files.h"
#include "engine/drawing/made_assets.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/pictures.h"

namespace Tillory {

static constexpr int largestTexture = 4096;

// Only the size is set here: 0 by 5000 becomes 1 by 4096. The clear pixels are made when
// NeedPixels is first called.
Ref<Texture> Texture::Create(int width, int height, std::string_view name) {
  auto texture = New<Texture>();
  texture->name = name;
  texture->width = Clamp(width, 1, largestTexture);
  texture->height = Clamp(height, 1, largestTexture);
  return MadeAssets::Keep(std::move(texture));
}

void Texture::Release(const Ref<Texture>& texture) { MadeAssets::Release(texture.Target()); }

// Defined here because the header only declares Surface, and the unique_ptr needs the whole type
// to delete it.
Texture::~Texture() = default;

void Texture::SetBaked(int index) {
  const BakedPicture& baked = Pictures::At(index);
  picture = index;
  name = baked.textureName;
  width = static_cast<int>(baked.size.x);
  height = static_cast<int>(baked.size.y);
}

static std::vector<Ref<Texture>> awaitedTextures;

void Texture::Await(Camera& camera) {
  // With a camera pending, the texture is in the list already and only the camera changes. A
  // second entry, left after a read has drawn it early, does nothing, as DrawPending then finds no
  // camera.
  if (!pending) awaitedTextures.push_back(*this);
  pending = camera;
}

void Texture::DrawAwaited() {
  while (!awaitedTextures.empty()) {
    Ref<Texture> texture = awaitedTextures.back();
    awaitedTextures.pop_back();  // now, since it may show the others
    if (texture) texture->DrawPending();
  }
}

void Texture::DrawPending() const {
  if (!pending) return;
  // Taken out before the drawing, so that calls of DrawPending during it return at once instead of
  // starting over.
  Camera& camera = *std::exchange(pending, nullptr);
  // It may draw elsewhere by now.
  auto target = std::exchange(camera.targetTexture, const_cast<Texture*>(this));
  camera.DrawMissing();
  camera.targetTexture = target;
}

void Texture::Mirror(const Ref<Texture>& other) {
  if (other == this) return;
  // Has to come before the mirror is set, since NeedTarget drops the mirror when something is
  // drawn here.
  DrawPending();
  // Goes straight to the source: if B mirrors A, mirroring B stores A. If the source turns out to
  // be this texture, the next line clears it, or Find would call itself forever.
  mirrored = other ? other->mirrored ? other->mirrored : other : nullptr;
  if (mirrored == this) mirrored = nullptr;
  pixels.clear();
}

std::vector<Color32>& Texture::NeedPixels() const {
  DrawPending();
  if (!pixels.empty()) return pixels;
  if (mirrored) {
    std::vector<Color32> other = mirrored->Pixels();
    for (int y = 0; y < height; ++y) {
      // Picks the nearest lower row and column. Stretching a width of 2 over 4 takes the columns
      // 0, 0, 1, 1.
      size_t row = static_cast<size_t>(y * mirrored->height / height) * static_cast<size_t>(mirrored->width);
      for (int x = 0; x < width; ++x) {
        pixels.push_back(other[row + static_cast<size_t>(x * mirrored->width / width)]);
      }
    }
    return pixels;
  }
  if (picture >= 0) {
    pixels = Pictures::Pixels(Pictures::At(picture), 0, 0, width, height);
  } else if (surface) {
    pixels = surface->Read(0, 0, width, height);
    for (auto& pixel : pixels) pixel = Straight(pixel);
  } else {
    pixels.assign(static_cast<size_t>(width) * height, Color32(0, 0, 0, 0));
  }
  return pixels;
}

// Calls the function for each row that two rectangles share: the first pixel in the texture, in the part, the length.
template <class F>
static void ForSharedRows(const Texture& texture, int x, int y, int width, int height, F function) {
  // With x = -2 and a width of 5, columns 0 to 2 of the texture are shared; they start at column 2
  // of the part and are 3 long. Without an overlap, left is not below right and no row is visited.
  int left = std::max(x, 0), right = std::min(x + width, texture.Width());
  for (int row = std::max(y, 0); row < std::min(y + height, texture.Height()) && left < right; ++row)
    function(static_cast<size_t>(row) * texture.Width() + left, static_cast<size_t>(row - y) * width + (left - x),
             right - left);
}

std::vector<Color32> Texture::Pixels(int x, int y, int columns, int rows) const {
  DrawPending();
  bool isWithin = x >= 0 && y >= 0 && columns > 0 && rows > 0 && x + columns <= width && y + rows <= height;
  // What comes from a file is there again whenever it is asked for.
  if (isWithin && picture >= 0 && pixels.empty() && !mirrored) {
    // Reads just this part and leaves the pixel list empty, so that a glance at a baked picture
    // doesn't hold all of it in memory.
    return Pictures::Pixels(Pictures::At(picture), x, y, columns, rows);
  }
  auto& all = NeedPixels();
  if (isWithin && columns == width && rows == height) return all;
  std::vector<Color32> part(static_cast<size_t>(std::max(columns, 0)) * std::max(rows, 0), Color32(0, 0, 0, 0));
  ForSharedRows(*this, x, y, columns, rows,
                [&](size_t from, size_t to, int count) { std::copy_n(&all[from], count, &part[to]); });
  return part;
}

void Texture::SetPixels(int x, int y, int columns, int rows, const std::vector<Color32>& part) {
  if (columns <= 0 || rows <= 0 || part.size() < static_cast<size_t>(columns) * rows)
    return LogWarning("Too few pixels for a part of the texture ", name);
  // Loads all of the present picture first, so the pixels around the part keep their colours when
  // it is uploaded.
  auto& all = NeedPixels();
  ForSharedRows(*this, x, y, columns, rows,
                [&](size_t to, size_t from, int count) { std::copy_n(&part[from], count, &all[to]); });
}

void Texture::Upload() {
  if (pixels.empty()) return;
  // The pixels hold all there is to show by now, so the older sources are dropped; otherwise Find
  // would still prefer them.
  picture = -1;
  mirrored = nullptr;
  if (!surface) return;  // it is made from the pixels when it is first drawn
  std::vector<Color32> mixed(pixels.size());
  std::transform(pixels.begin(), pixels.end(), mixed.begin(), [](Color32 pixel) { return Premultiplied(pixel); });
  surface->Write(0, 0, width, height, mixed.data());
}

void Texture::Copy(const Texture& from, int fromX, int fromY, int columns, int rows, int x, int y) {
  // Pixels() returns a copy, so a texture can copy between overlapping parts of itself.
  SetPixels(x, y, columns, rows, from.Pixels(fromX, fromY, columns, rows));
}

std::string Texture::EncodePng() const { return Tillory::EncodePng(width, height, Pixels()); }
std::string Texture::EncodeJpg(int quality) const { return Tillory::EncodeJpg(width, height, Pixels(), quality); }

bool Texture::Decode(std::string_view file) {
  DecodedImage image = DecodeImage(file);
  if (image.pixels.empty()) return false;
  // Nothing was touched until the file proved readable. The surface goes too, as its size may no
  // longer fit; Find makes a new one from the pixels.
  pending = nullptr;
  mirrored = nullptr;
  picture = -1;
  width = image.width;
  height = image.height;
  pixels = std::move(image.pixels);
  surface = nullptr;
  return true;
}

void Texture::Paint(const Vector2 (&corners)[4], const Color& color) {
  // Puts the camera's picture beneath the quad; NeedTarget would merely forget a camera still
  // pending.
  DrawPending();
  Surface& target = NeedTarget();
  Painter& painter = Painter::Shared();
  // The matrix turns 0 to 1 into -1 to 1: a corner at 0.25 lands at -0.5.
  painter.Begin(target, {0, 0, static_cast<float>(width), static_cast<float>(height)}, {{2, 0}, {0, 2}, {-1, -1}});
  Color32 mixed = Premultiplied(color);
  Vertex vertices[4];
  for (int i = 0; i < 4; ++i) vertices[i] = {corners[i], 0, 0, mixed};
  painter.AddQuad(painter.White(), vertices);
  painter.End();
}

Texture::Place Texture::Find() const {
  if (mirrored) return mirrored->Find();
  if (picture >= 0) {
    const BakedPicture& baked = Pictures::At(picture);
    return {Pictures::Page(baked),
            {static_cast<float>(baked.x), static_cast<float>(baked.y), static_cast<float>(baked.width),
             static_cast<float>(baked.height)}};
  }
  if (!surface) {
    std::vector<Color32> mixed = NeedPixels();
    for (auto& pixel : mixed) pixel = Premultiplied(pixel);
    surface = std::make_unique<Surface>(width, height, mixed.data());
  }
  return {surface.get(), {0, 0, static_cast<float>(width), static_cast<float>(height)}};
}

Surface& Texture::NeedTarget() {
  if (picture >= 0 || mirrored) {
    // Fetches what is shown now before its source is forgotten, so that new drawing goes on top of
    // it. The old surface may hold something else and is made anew by Find.
    NeedPixels();
    picture = -1;
    mirrored = nullptr;
    surface = nullptr;
  }
  pending = nullptr;
  Find();
  pixels.clear();  // from now on the surface knows better
  return *surface;
}

}
