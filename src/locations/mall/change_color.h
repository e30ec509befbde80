#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// A shop window whose panels take other colours at each tap.
class TYCMallChangeColor : public TYInteractive {
 public:
  enum class Mode {
    Sequence,      // each takes the next of the palette
    Shuffle,       // the palette is shuffled and dealt
    Random,        // each draws its own
    UniqueRandom,  // no two alike, and none as before where that can be
    CommonRandom,  // all alike
  };

  std::vector<Ref<SpriteRenderer>> item;
  std::vector<Color> color;
  Mode mode = Mode::Sequence;
  bool addItemsColor = false;  // their own colours join the palette; cleared when they have
  bool addToBeggining = false;
  bool uniqueColors = false;  // one that the palette has already is moved to its front instead
  bool sameColorForChilds = false;
  int32_t index = 0;  // used last

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void PaintUnique();
  void SetColor(SpriteRenderer& picture, const Color& paint);
  std::vector<Ref<SpriteRenderer>> Items() const;  // without the missing ones
};

}
