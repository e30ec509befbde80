/*
 * Colours a character's hair when the dye is dragged over a socket with the right tag. The socket
 * leads to the character above it, whose visual data tell whether a change is due. If so, an
 * effect and a sound start, and the colour goes to the added hair in the wig slot and then to the
 * character.
 */
#include "extensions/behaviours/sockets/hair_color.h"

#include "core/lower_case.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/wig.h"

namespace Tillory::Extensions {

// What else is hair of all that the wig slot holds.
static std::vector<Ref<SpriteRenderer>> FindAddedHair(const TYSocket& slot) {
  std::vector<Ref<SpriteRenderer>> found;
  for (auto& toy : slot.Toys()) {
    auto wig = toy->GetComponent<TYEWig>();
    if (wig && wig->actAsHairExtension && toy->Sprites()) found.push_back(toy->Sprites()->MainSprite());
    if (!HasWord(toy->object.name, "hair_roller")) continue;
    // The curl is the second child of the roller's first child, so that one needs at least two
    // children.
    if (toy->NumOfChilds() > 0 && toy->transform.Child(0).ChildCount() > 1)
      found.push_back(toy->transform.Child(0).Child(1).GetComponent<SpriteRenderer>());
  }
  return found;
}

void TYEHairColor::OnOverSocketDrag(TYDraggableObject&, TYSocket& socket) {
  auto character = socket.HasTag(myTag) ? socket.GetComponentAbove<TYECharacterController>() : nullptr;
  if (!character) return;
  CharacterVisualData& looks = character->visualData;
  Color color = removeColor ? looks.originalHairColor : myColor;
  // Hair that has the colour already is passed over, or further calls over the same head would
  // start the effect and sound again.
  if (!looks.hairRenderer || looks.hairRenderer->color == color) return;

  createdPs = ShowEffect(ps, socket.WorldPosition3(), {.parent = socket.transform, .color = color});
  PlaySound(effectSound);
  looks.isHairColorChanged = !removeColor;
  std::vector<Ref<SpriteRenderer>> hair;
  if (auto slot = character->socketData.wig) hair = FindAddedHair(*slot);
  for (auto& each : hair) {
    if (each) each->color = color;
  }
  character->ChangeHairColor(color);
}

void TYEHairColor::OnDestroyed() {
  // The effect hangs from the socket and not from the dye, so it wouldn't go along with it.
  if (createdPs) Destroy(createdPs);
}

}
