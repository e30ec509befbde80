#pragma once
#include <span>

#include "engine/effects/mesh.h"

namespace Tillory {

class Transform;

// A whole mesh or one of its parts, where an object stands.
struct [[not_saved]] MeshPiece {
  Ref<Mesh> mesh;
  Ref<Transform> place;  // none: as it is
  int32_t part = -1;     // below 0: all
};

// Adds the pieces to a mesh as one more part, at their places in the world. Missing and damaged ones are left out.
void MergeMeshes(Mesh& into, std::span<const MeshPiece> pieces);

}
