#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/math.h"

namespace Tillory {

class TiltedView;

// Pixels in the graphics memory: a page of pictures, or something to draw into. The lowest row comes first; colours
// are multiplied by their alpha. Make one only when something is drawn: a run that shows nothing opens no graphics.
class Surface {
 public:
  // Clear when no pixels are given.
  Surface(int width, int height, const Color32* pixels = nullptr);
  ~Surface();
  Surface(const Surface&) = delete;
  Surface& operator=(const Surface&) = delete;

  int Width() const { return width; }
  int Height() const { return height; }
  void Write(int x, int y, int width, int height, const Color32* pixels);
  // The same where nothing was ever shown from: what shows other parts needn't be drawn first, or again.
  void WriteUnseen(int x, int y, int width, int height, const Color32* pixels);
  std::vector<Color32> Read(int x, int y, int width, int height) const;

 private:
  friend class Painter;
  friend struct Screen;
  unsigned NeedTarget() const;
  // Before its pixels change.
  void NoteChange() const;
  // What has only been noted for it is drawn now.
  void DrawNoted() const;

  int width, height;
  unsigned texture = 0;
  mutable unsigned target = 0;
  mutable uint64_t state = 0;      // another one whenever its pixels change; no two surfaces share one
  mutable uint64_t drawnMark = 0;  // of all that was drawn into it, if that is known
  mutable uint64_t pictureShowingIt = 0;
};

struct Vertex {
  Vector2 position;  // in the world, or wherever the painter's view lies
  uint16_t u, v;     // 0 to 65535 across the surface
  Color32 color;     // multiplied by its alpha

  static uint16_t Share(float share) { return static_cast<uint16_t>(Clamp01(share) * 65535 + 0.5f); }
};
Color32 Premultiplied(const Color& color);
Color32 Straight(Color32 premultiplied);

// How the pixels of a surface become those of the picture. What the values are is the shader's own business.
struct Look {
  enum Shader : uint8_t { Plain, Shaded, CutOff, Liquid, Coverage, Count };
  // Show and Hide draw a mask: red, green and blue are one each.
  enum Blend : uint8_t { Over, Show, Hide };
  Shader shader = Plain;
  Blend blend = Over;
  Vector4 values[3];
  bool operator==(const Look&) const = default;
};

// What a mask lets through: the product of red, green and blue, wherever the target is drawn to. Beyond its box it goes
// on as at its rim.
struct MaskCover {
  const Surface* surface = nullptr;
  Rect box;               // pixels of the target; the surface begins with them
  bool isWindow = false;  // nothing shows outside of the box
  bool operator==(const MaskCover&) const = default;
};

struct DrawList;
struct PixelBox;

// Lays triangles over what is there, in the order in which they are added wherever they overlap. It draws when a view
// ends, and not at all when the same was drawn there before.
class Painter {
 public:
  Painter();
  ~Painter();
  // One is enough: nobody draws while somebody else does.
  static Painter& Shared();

  // Draws into a part of the target, in pixels. The view turns positions into -1 to 1 across that part.
  void Begin(const Surface& target, const Rect& part, const Matrix2D& view);
  void Clear(const Color& color);
  void End();
  // From now on nothing is drawn outside of this box, in the world; without one all is again.
  void Clip(const Rect* box);
  // How large a unit is in the picture at hand.
  float PixelsPerUnit() const { return pixelsPerUnit; }

  // Between these, what goes into that target is only noted. In the end it is compared with what went there the last
  // time, and drawn anew only where it differs.
  void BeginPicture(const Surface& target);
  void EndPicture();
  // The next picture is drawn whole.
  void ForgetPicture();
  // All that the last picture has changed: what else differs between these states of its surface is unknown.
  struct Patch {
    uint64_t stateBefore = 0, stateAfter = 0;
    std::vector<PixelBox> boxes;
  };
  const Patch& LastPatch() const;
  // For tests: each picture that was patched or left as it is must be the same as one that is drawn whole, pixel for
  // pixel. An error in the log tells when it isn't.
  static inline bool provesPictures = false;

  // While a tilted camera draws: positions are to be projected with it.
  const TiltedView* tilt = nullptr;

  // For all that is added from now on, until it ends.
  void SetLook(const Look& look);
  void SetMask(const MaskCover& mask);

  // Room for a mesh: write all its vertices, and its indices, each increased by `first`. At most 65,536 of each.
  struct Mesh {
    Vertex* vertices;
    uint16_t* indices;
    uint16_t first;
  };
  Mesh Add(const Surface& surface, int vertexCount, int indexCount);
  // Four corners, one after the other around it.
  void AddQuad(const Surface& surface, const Vertex (&corners)[4]);
  // For what has a colour only; u and v don't matter.
  const Surface& White();

  // For who measures: told of all that goes to the graphics, three indices a triangle.
  struct DrawCall {
    const Vertex* vertices;
    std::span<const uint16_t> indices;
    Matrix2D view;
    Rect part, clip;  // pixels of the target
  };
  std::function<void(const DrawCall&)> onDrawCall;

 private:
  friend class Surface;
  // Something that the picture at hand shows is about to change: draws what was noted so far.
  void DrawNoted();
  bool IsNoting(const Surface& target) const;
  void Draw(const Surface& target, const DrawList& list, const std::vector<PixelBox>& boxes, int firstMesh = 0,
            size_t firstPass = 0);
  void DrawChosen(const DrawList& list, size_t pass, const PixelBox& shown);
  void Prove(const Surface& target, const DrawList& list);

  struct Graphics;
  std::unique_ptr<Graphics> graphics;
  const Surface* target = nullptr;  // of the view at hand
  Rect part;
  Matrix2D view;
  float pixelsPerUnit = 1;
};

}
