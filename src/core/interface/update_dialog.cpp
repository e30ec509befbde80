/*
 * Hides a dialog on creation and puts given textures on its own image and its two buttons.
 */
#include "core/interface/update_dialog.h"

#include "engine/content/scenes.h"
#include "engine/interface/image.h"

namespace Tillory {

void UpdateDialog::OnCreated() {
  instance = *this;
  // The parent is kept, and the dialog below it goes along.
  if (auto parent = transform.Parent()) Scenes::Keep(parent->object);
  object.SetActive(false);
}

void UpdateDialog::SetImage(const Ref<SceneObject>& button, const Ref<Texture>& texture) {
  auto image = button ? button->GetComponent<Image>() : nullptr;
  // Without an image or a texture the old picture stays.
  if (!Needs(image, "a button's image") || !texture) return;
  Rect whole{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
  image->sprite = Sprite::Create(texture, whole, {0.5f, 0.5f}, 1);
}

}
