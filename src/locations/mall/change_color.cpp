/*
 * Recolours a list of panels from a shared palette at each tap. At start the panels' own colours
 * may first join that palette. A tap then hands out colours by the chosen mode, through SetColor,
 * which may paint the pictures below a panel too.
 */
#include "locations/mall/change_color.h"

#include "core/utilities.h"

namespace Tillory::Custom {

void TYCMallChangeColor::OnStarted() {
  if (!std::exchange(addItemsColor, false)) return;
  // Collected apart, so that several put at the front keep the order of the panels.
  std::vector<Color> added;
  for (auto& picture : Items()) {
    auto known = uniqueColors ? std::ranges::find(color, picture->color) : color.end();
    known == color.end() ? added.push_back(picture->color) : std::swap(color.front(), *known);
  }
  color.insert(addToBeggining ? color.begin() : color.end(), added.begin(), added.end());
}

void TYCMallChangeColor::OnPointerDown(Sender, Vector2) {
  if (!Needs(!color.empty(), "color")) return;
  int count = static_cast<int>(color.size());
  switch (mode) {
    case Mode::Sequence:
      for (auto& picture : Items()) {
        // The index carries over between taps: with 5 colours and 3 panels, a tap from 0 gives 1,
        // 2, 3 and the next one 4, 0, 1.
        index = index >= 0 && index < count - 1 ? index + 1 : 0;
        SetColor(*picture, color[index]);
      }
      break;
    case Mode::Shuffle:
      TYUtilities::Shuffle(color);
      for (int next = 0; auto& picture : Items()) SetColor(*picture, color[next++ % count]);
      break;
    case Mode::Random:
      for (auto& picture : Items()) SetColor(*picture, color[Random::Range(0, count)]);
      break;
    case Mode::UniqueRandom:
      PaintUnique();
      break;
    case Mode::CommonRandom:
      for (int drawn = Random::Range(0, count); auto& picture : Items()) SetColor(*picture, color[drawn]);
      break;
  }
}

void TYCMallChangeColor::PaintUnique() {
  auto left = color;
  for (auto& picture : Items()) {
    int count = static_cast<int>(left.size());
    // Panels beyond the number of colours keep theirs.
    if (count == 0) return;
    index = Random::Range(0, count);
    // Passes over the panel's present colour; counting the tries ends this when all that is left
    // equals it.
    for (int tried = 0; tried < count && left[index] == picture->color; ++tried) index = (index + 1) % count;
    SetColor(*picture, left[index]);
    left.erase(left.begin() + index);
  }
}

void TYCMallChangeColor::SetColor(SpriteRenderer& picture, const Color& paint) {
  picture.color = paint;
  if (!sameColorForChilds) return;
  for (auto& each : picture.GetComponentsBelow<SpriteRenderer>()) each->color = paint;
}

std::vector<Ref<SpriteRenderer>> TYCMallChangeColor::Items() const {
  auto present = item;
  std::erase(present, nullptr);
  return present;
}

}
