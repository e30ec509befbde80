#pragma once
#include <string>
#include <vector>

#include "engine/content/asset.h"

namespace Tillory {

class FontFace;

// What texts are written in. Each character comes from the first face that has it.
class Font : public Asset {
 public:
  // Files of the installed font packages, such as "Comfortaa-Bold.ttf". Baking cuts them to the characters that the
  // game's texts use.
  std::vector<std::string> faces;

  // The first font of the game, for texts that name none. None, and one warning, when the game has no font.
  static Ref<Font> Default();

  // Those that can be used; a missing or damaged one is left out, with one warning.
  const std::vector<FontFace*>& Faces() const;
  // The face that has a character. When none has it, the first face, whose empty box then stands for it, and one
  // warning.
  FontFace& FaceOf(char32_t character) const;

 private:
  mutable std::vector<FontFace*> found;
  mutable bool isSearched = false;
};

}
