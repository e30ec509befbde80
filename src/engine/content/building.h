#pragma once
#include <vector>

#include "engine/objects/scene_object.h"

namespace Tillory {

class ByteReader;
class Scene;

// The objects of a baked file, in its order, with their members filled. The roots are still switched off, so nobody was
// told anything; `active` says which of them want to be on.
struct BuiltObjects {
  std::vector<SceneObject*> objects;
  std::vector<SceneObject*> roots;
  std::vector<bool> active;
};

// Builds in the given scene. `built` is filled from the start, so that what is built may refer to itself. False, and
// nothing stays behind, when the data are broken.
bool BuildObjects(ByteReader& reader, Scene& scene, BuiltObjects& built);

// Members of an object, as baked: a count, then the place of each among all members of its class, with its value.
void FillMembers(ByteReader& reader, Object& target);

}
