#pragma once
#include "engine/engine.h"

namespace Tillory {

class Texture;

// They do nothing: scenes put them on objects, and some code asks whether they are there.
class SkipMasking : public Behaviour {};
class SpriteMaskingPart : public Behaviour {};
class IncrementRenderQueue : public Behaviour {};
class TrackMouseMovement : public Behaviour {};
class TEMPGAME : public Behaviour {
 public:
  std::vector<Ref<SceneObject>> mapItems;
  std::vector<std::string> imageUrls;
  std::vector<Ref<Texture>> textures;
};

struct NumberOfMatresses {
  static inline int numOfMat = 0;
};

}
