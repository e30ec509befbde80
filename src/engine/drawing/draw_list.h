#pragma once
#include <array>
#include <vector>

#include "engine/drawing/painter.h"

namespace Tillory {

// Pixels from the lower left one up to the upper right one, which isn't in it any more.
struct PixelBox {
  int left = 0, low = 0, right = 0, high = 0;

  bool operator==(const PixelBox&) const = default;
  bool IsEmpty() const { return left >= right || low >= high; }
  int64_t Area() const { return IsEmpty() ? 0 : int64_t{right - left} * (high - low); }
  PixelBox Within(const PixelBox& other) const {
    return {std::max(left, other.left), std::max(low, other.low), std::min(right, other.right),
            std::min(high, other.high)};
  }
  PixelBox Around(const PixelBox& other) const {
    return {std::min(left, other.left), std::min(low, other.low), std::max(right, other.right),
            std::max(high, other.high)};
  }
};

// All that is drawn into a surface, in its order. Two of them tell where their pictures differ.
struct DrawList {
  // What is the same within a draw call, besides the surface that is shown.
  struct Style {
    Look::Shader shader = Look::Plain;
    Look::Blend blend = Look::Over;
    MaskCover mask;
    uint64_t maskState = 0;
    PixelBox clip;
    bool operator==(const Style&) const = default;
  };
  using Values = std::array<Vector4, 3>;  // of a look

  struct Mesh {
    int batch, vertex, vertexCount, index, indexCount;
    int style, values;  // the latter are -1 for a look that has none
    unsigned texture;
    uint64_t state;  // of the surface
    bool IsLike(const Mesh& other) const { return texture == other.texture && style == other.style; }
  };
  // Vertices that are handed to the graphics together: the indices count from the first of them.
  struct Batch {
    int vertex, index;
  };
  // From the beginning of a view to the next one.
  struct Pass {
    Rect part;
    Matrix2D view;
    bool isCleared;
    Color32 background;
    int mesh;
    PixelBox Box() const;
  };

  std::vector<Vertex> vertices;  // and indices: there may be more of them than are in use
  std::vector<uint16_t> indices;
  std::vector<Mesh> meshes;
  std::vector<Batch> batches;
  std::vector<Values> values;
  std::vector<Style> styles;
  std::vector<Pass> passes;
  int vertexCount = 0, indexCount = 0;

  void Clear();
  Painter::Mesh Add(Mesh mesh);
  int EndOfPass(size_t pass) const;
  int EndOfBatch(size_t batch) const;

  // In the view of its pass.
  Rect Extent(const Mesh& mesh) const;
  // The pixels that a mesh can change.
  PixelBox Box(const Pass& pass, const Mesh& mesh) const;

  // A number that tells this picture from others.
  uint64_t Mark() const;
  // Boxes around all pixels that may differ from those of an earlier list. They don't overlap. It is the whole picture
  // when that is hardly more.
  std::vector<PixelBox> FindChanges(const DrawList& before, const PixelBox& whole) const;

 private:
  bool IsSame(const Mesh& mesh, const DrawList& other, const Mesh& others) const;
  bool IsClear(const Mesh& mesh) const;
};

}
