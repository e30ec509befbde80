#include "extensions/behaviours/pictures/photo.h"

#include "core/motions.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/camera.h"
#include "save/stream/saved_references.h"

namespace Tillory::Custom {

struct TakenPhotograph {
  Ref<Sprite> sprite;
  Ref<Component> latestOf;
};

bool KeptPhotograph::IsKept(const Ref<Sprite>& photograph) {
  return std::ranges::any_of(All(), [&](auto* keeper) { return keeper->photograph == photograph; });
}

// They outlive who took them, when a load replaces that room while the print lies in another.
static void ReleaseUnseenPhotographs(std::vector<TakenPhotograph>& taken) {
  auto renderers = Scene::Current().FindAll<SpriteRenderer>(true);
  std::erase_if(taken, [&](TakenPhotograph& photo) {
    if (!photo.sprite) return true;
    if (photo.latestOf || KeptPhotograph::IsKept(photo.sprite)) return false;
    if (std::ranges::any_of(renderers, [&](auto& shown) { return shown->sprite == photo.sprite; })) return false;
    Texture::Release(photo.sprite->texture);
    Sprite::Release(photo.sprite);
    return true;
  });
}

static Ref<Sprite> TakePhotograph(Component& taker, Camera& camera, int width, int height, float quality) {
  Rect whole{0, 0, std::trunc(static_cast<float>(width) * quality), std::trunc(static_cast<float>(height) * quality)};
  if (whole.width < 1 || whole.height < 1) return nullptr;
  static std::vector<TakenPhotograph> taken;
  ReleaseUnseenPhotographs(taken);

  camera.SetEnabled(true);
  camera.targetTexture = Texture::Create(static_cast<int>(whole.width), static_cast<int>(whole.height));
  camera.Render();
  auto sprite = Sprite::Create(std::exchange(camera.targetTexture, nullptr), whole, {0.5f, 0.5f},
                               quality * TYCMallPhoto::defaultPixelsPerUnit);
  for (auto& photo : taken) {
    if (photo.latestOf == taker) photo.latestOf = nullptr;
  }
  taken.push_back({sprite, taker});
  return sprite;
}

static Ref<SpriteRenderer> PictureOfPrint(const Ref<TYDraggableObject>& print) {
  auto sprites = print ? print->Sprites() : nullptr;
  return sprites ? sprites->MainSprite() : nullptr;
}

void TYCMallPhoto::OnStarted() {
  if (!ids.empty()) return;
  for (auto& picture : std::exchange(templates, {}))
    ids.push_back(picture ? FastSerializer::AssetReferences::GetHash(*picture) : 0);
}

void TYCMallPhoto::Capture(Ref<TYDraggableObject> draggable, float quality) {
  auto picture = PictureOfPrint(draggable);
  if (!picture) return;
  int width = static_cast<int>(noSpriteWidth), height = static_cast<int>(noSpriteHeight);
  if (picture->sprite) GetSpriteSizes(*picture->sprite, width, height);
  draggable->SetActive(false);  // it isn't in its own picture
  if (auto sprite = Capture(width, height, quality)) picture->sprite = sprite;
  draggable->SetActive(true);
}

Ref<Sprite> TYCMallPhoto::Capture(int width, int height, float quality) {
  if (rCamera.IsAssigned()) cam = rCamera.Target()->GetComponent<Camera>();
  if (!Needs(cam, "rCamera")) return nullptr;
  auto sprite = TakePhotograph(*this, *cam, width, height, quality);
  if (handleCameraEnabled) cam->SetEnabled(false);
  if (sprite && !ids.empty()) {
    size_t index = static_cast<size_t>(currentIdIndex) % ids.size();
    sprite->name = Text(ids[index]);  // a save takes it for the picture of that number
    currentIdIndex = static_cast<int32_t>((index + 1) % ids.size());
  }
  return sprite;
}

void TYCMallPhoto::GetSpriteSizes(const Sprite& sprite, int& width, int& height) {
  width = static_cast<int>(sprite.rect.width * defaultPixelsPerUnit / sprite.pixelsPerUnit);
  height = static_cast<int>(sprite.rect.height * defaultPixelsPerUnit / sprite.pixelsPerUnit);
}

void TYCMallTavik::Capture(Camera& camera, TYDraggableObject& draggable) {
  auto picture = PictureOfPrint(draggable);
  if (!picture || !picture->sprite) return;
  Rect rect = picture->sprite->rect;
  picture->sprite = Capture(camera, static_cast<int>(rect.width), static_cast<int>(rect.height));
}

Ref<Sprite> TYCMallTavik::Capture(Camera& camera, int width, int height) {
  auto sprite = TakePhotograph(*this, camera, width, height, 1);
  camera.SetEnabled(false);
  return sprite;
}

RoutineHandle TYCMallTavik::StartMove(Transform& ball, Vector2 moveFrom, Vector2 moveTo, float duration) {
  ball.SetPosition({moveFrom, 0});
  return StartRoutine(MoveTo(ball, moveTo, duration));
}

}
