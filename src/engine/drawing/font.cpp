/*
 * Finds the faces that a text's characters are drawn from. A font's files are looked up once, at
 * the first call of Faces, and FaceOf then goes through those that could be used in their order.
 */
#include "engine/drawing/font.h"

#include <set>

#include "engine/content/resources.h"
#include "engine/drawing/font_face.h"

namespace Tillory {

Ref<Font> Font::Default() {
  static Ref<Font> font;
  static std::string missedIn;
  if (font) return font;
  auto all = Resources::LoadAll<Font>("fonts");
  if (!all.empty()) return font = all.front();
  // Remembers the folder, so the warning comes once for each change of folder and not with each
  // text.
  if (std::exchange(missedIn, Resources::Folder()) != Resources::Folder())
    LogWarning("The game has no font: texts can't be seen");
  return nullptr;
}

const std::vector<FontFace*>& Font::Faces() const {
  if (!std::exchange(isSearched, true)) {
    for (auto& file : faces) {
      if (auto* face = FontFace::Find(file)) found.push_back(face);
    }
    if (found.empty()) LogWarning("The font ", name, " can't be used: its texts can't be seen");
  }
  return found;
}

FontFace& Font::FaceOf(char32_t character) const {
  for (auto* face : found) {
    if (face->Has(character)) return *face;
  }
  static std::set<char32_t> missed;
  if (missed.insert(character).second) {
    char code[16];
    std::snprintf(code, sizeof code, "U+%04X", static_cast<unsigned>(character));
    LogWarning("The font ", name, " has no character ", code);
  }
  // Needs a usable face: callers ask Faces first and go no further when it's empty.
  return *found.front();
}

}
