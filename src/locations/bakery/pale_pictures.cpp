/*
 * Draws a faint likeness of a toy at each place where it could go. Show does nothing while the
 * list of places stays the same; otherwise it clears the old pictures and has Copy build a holder
 * under each place. Clear also forgets the places, so that the next Show draws anew.
 */
#include "locations/bakery/pale_pictures.h"

#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

void PalePictures::Show(const Component& toy, const Places& places, float alpha, std::string_view without) {
  // Only the places are compared: another toy or alpha with the same places shows after a Clear.
  if (places == shownAt) return;
  Clear();
  shownAt = places;
  for (auto& place : places) {
    if (place) shown.push_back(Copy(toy, *place, alpha, without));
  }
}

SceneObject& PalePictures::Copy(const Component& toy, Transform& place, float alpha, std::string_view without) {
  SceneObject& holder = SceneObject::CreateInactive("Pale", &place);
  holder.SetDoNotSave(neverSaved);
  auto& group = holder.AddComponent<SortingGroup>();
  group.SetSortingLayerName("S_INTERACTIVE");
  // The group is drawn as one at this order; the orders of the parts count only among themselves.
  group.sortingOrder = 20000;
  for (auto& picture : toy.GetComponentsBelow<SpriteRenderer>()) {
    if (!picture->IsEnabled() || !picture->sprite || picture->object.name == without) continue;
    Transform& copy = SceneObject::Create(picture->object.name, &holder.transform).transform;
    copy.SetLocalPosition(toy.transform.ToLocal(picture->transform.Position()));
    copy.SetLocalRotation(toy.transform.Rotation().Inverse() * picture->transform.Rotation());
    Vector3 whole = toy.transform.Scale(), part = picture->transform.Scale();
    // Taken relative to the toy: a part of scale 3 on a toy of scale 2 gets 1.5, and the place
    // then adds its own scale. The toy's scale must not be zero.
    copy.SetLocalScale({part.x / whole.x, part.y / whole.y, 1});
    auto& pale = copy.object.AddComponent<SpriteRenderer>();
    pale.sprite = picture->sprite;
    pale.color = picture->color.WithAlpha(alpha);
    pale.flipX = picture->flipX;
    pale.flipY = picture->flipY;
    pale.sharedMaterial = picture->sharedMaterial;
    pale.sortingOrder = picture->sortingOrder;
  }
  holder.SetActive(true);
  return holder;
}

void PalePictures::Clear() {
  shownAt.clear();
  for (auto& each : std::exchange(shown, {})) {
    // A holder is a child of its place and may have gone with it.
    if (each) Destroy(each);
  }
}

}
