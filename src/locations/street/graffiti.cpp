/*
 * Lets spray cans paint a wall and fingers rub it clean, tints an effect with a colour read from
 * the screen, and draws a line on a slate. On the wall, hover events and finger drags meet in
 * UpdateTexture, which blends a patch of pixels into a drawing made at first use. For the colour,
 * one component reads the pixel at the end of the frame and its neighbour fetches it shortly
 * after. The slate belongs to one finger at a time.
 */
#include "locations/street/graffiti.h"

#include "core/lower_case.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/input/touches.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Custom::Street {

static const Color32 clearPixel{0, 0, 0, 0};

static bool IsSprayCan(const TYDraggableObject& toy) { return HasWord(toy.object.name, "graffitispray"); }

// ---- The wall

void TYCStreetGraffitiDraw::OnStarted() {
  auto hover = GetComponent<TYHovering>();
  if (!hover) return;
  hover->OnDraggableEnterRegion.Add(*this, &TYCStreetGraffitiDraw::DraggableEntered);
  hover->OnDragOverRegion.Add(*this, &TYCStreetGraffitiDraw::DraggableDrag);
  hover->OnDraggableLeaveRegion.Add(*this, &TYCStreetGraffitiDraw::DraggableLeft);
}

void TYCStreetGraffitiDraw::OnDestroyed() {
  // The sprite shows the texture, so it goes first. Both are null as long as nobody has asked for
  // the drawing.
  if (shown) Sprite::Release(shown);
  if (_renderTexture) Texture::Release(_renderTexture);
}

void TYCStreetGraffitiDraw::DraggableEntered(Sender, TYDraggableObject& can, Vector2) {
  if (IsSprayCan(can)) updateTimer = 0;
}

void TYCStreetGraffitiDraw::DraggableDrag(Sender, TYDraggableObject& can, Vector2 position) {
  if (!IsSprayCan(can)) return;
  auto data = can.GetComponent<Extensions::TYEDataHolder>();
  if (!data) return TYCDebugLogDisplayer::OwnPrinterError("Detected grafitty but without data holder!!");
  graffitiIndex = data->ints;
  UpdateTexture(position, false);
}

void TYCStreetGraffitiDraw::UpdateTexture(Vector2 position, bool clear) {
  // Rubbing needs no picture, so the index matters only for spraying.
  if (!clear && (graffitiIndex < 0 || graffitiIndex >= std::ssize(graffityTextures))) return;
  auto box = GetComponent<BoxCollider>();
  if (!Needs(box, "its box") || !Needs(box->Size().x * box->Size().y, "its box's size")) return;
  if (!Needs(eraserTexture, "eraserTexture") || !Needs(brushTexture, "brushTexture")) return;
  const Print& mask = clear ? Read(eraser, eraserTexture) : Read(brush, brushTexture);
  if (!clear && !Needs(graffityTextures[static_cast<size_t>(graffitiIndex)], "one of graffityTextures")) return;
  if (!clear) Read(picture, graffityTextures[static_cast<size_t>(graffitiIndex)]);

  Vector2 offset = position - WorldPosition();
  // The offset counts from the lower left corner: 2.3 units along a box 4.6 wide is half of it,
  // column 230 of 460. At the far edge this gives 460, which leaves a width of 0 and nothing to
  // blend.
  int left = static_cast<int>(Clamp01(offset.x / box->Size().x) * TextureWidth);
  int bottom = static_cast<int>(Clamp01(offset.y / box->Size().y) * TextureHeight);
  // The patch is cut off at the edge of the drawing: from column 440, an eraser 50 wide reaches
  // only 20. The eraser's size counts for spraying too.
  int width = std::min(eraserTexture->Width(), TextureWidth - left);
  int height = std::min(eraserTexture->Height(), TextureHeight - bottom);
  auto drawing = GetTexture2D();
  if (width > 0 && height > 0) {
    auto pixels = drawing->Pixels(left, bottom, width, height);
    for (int y = 0; y < height; ++y) {
      for (int x = 0; x < width; ++x) {
        Color32& pixel = pixels[static_cast<size_t>(y) * width + x];
        // The mask is read from the patch's own corner, but the picture from the place on the
        // wall, so that separate strokes uncover parts of one picture that fit together.
        Color goal = clear ? clearPixel : picture.At(left + x, bottom + y);
        // Spraying multiplies both alphas: a brush of 0.5 over a picture of 0.5 moves the pixel a
        // quarter of the way. Where the picture is clear, the wall keeps what it has.
        float share = Color(mask.At(x, y)).a * (clear ? 1 : goal.a);
        if (share > 0) pixel = Lerp(pixel, goal, share);
      }
    }
    drawing->SetPixels(left, bottom, width, height, pixels);
  }
  // SetPixels has stored the change, but it shows only after the upload. With a setting of 3,
  // every third call uploads, along with what the two before it changed.
  if (++updateTimer < updateEveryXDrag) return;
  drawing->Upload();
  updateTimer = 0;
}

Color32 TYCStreetGraffitiDraw::Print::At(int x, int y) const {
  return x < of->Width() && y < of->Height() ? pixels[static_cast<size_t>(y) * of->Width() + x] : clearPixel;
}

const TYCStreetGraffitiDraw::Print& TYCStreetGraffitiDraw::Read(Print& print, const Ref<Texture>& texture) {
  // One print keeps one texture, so the pixels are fetched again only when another is asked for,
  // as when a different can comes along.
  if (print.of != texture) print = {texture, texture->Pixels()};
  return print;
}

Ref<Texture> TYCStreetGraffitiDraw::GetTexture2D() {
  if (!_renderTexture) SetupRenderTexture();
  return _renderTexture;
}

void TYCStreetGraffitiDraw::SetupRenderTexture() {
  _renderTexture = Texture::Create(TextureWidth, TextureHeight, "graffiti");
  // The sprite hangs from its lower left corner, to match the offsets in UpdateTexture.
  shown = Sprite::Create(_renderTexture, {0, 0, TextureWidth, TextureHeight}, {0, 0});
  SceneObject& drawing = SceneObject::Create("Drawing", &transform);
  drawing.SetDoNotSave(neverSaved);
  auto& renderer = drawing.AddComponent<SpriteRenderer>();
  renderer.sprite = shown;
  renderer.sortingOrder = 1;
}

// ---- The paint chart

void TYCStreetGetColor::OnPointerDown(Sender, Vector2 position) {
  if (auto camera = Camera::Main()) StartRoutine(CalculateColor(camera->WorldToScreen(position)));
}

Routine TYCStreetGetColor::CalculateColor(Vector2 pixel) {
  // The screen can be read only once the frame has been drawn. If nothing comes back, the earlier
  // colour stays.
  co_await EndOfFrame();
  auto read = Screen::Read(static_cast<int>(pixel.x), static_cast<int>(pixel.y), 1, 1);
  if (!read.empty()) resultColor = read[0];
}

void TYCStreetOnClickChangePSColor::OnPointerDown(Sender, Vector2) { StartRoutine(ChangePSColor()); }

Routine TYCStreetOnClickChangePSColor::ChangePSColor() {
  co_await Seconds(0.1f);  // by then the colour is known
  auto color = GetComponent<TYCStreetGetColor>();
  auto inst = GetComponent<Extensions::TYEInstantiateParticleSystem>();
  if (!Needs(color, "a TYCStreetGetColor beside it") || !Needs(inst, "an effect beside it")) co_return;
  auto puff = inst->ParticleSystem();
  if (!puff) co_return;
  puff->main.startColor = color->resultColor;
  puff->Play();
}

// ---- The slate

void TYCStreetGraffityEraser::OnStarted() { lineRend->SetPositionCount(0); }

void TYCStreetGraffityEraser::OnPointerDown(Sender sender, Vector2 position) {
  int finger = TYCameraManager::Instance()->SpeakingFinger();
  // Another finger is turned away only while the first still touches the screen. If that one
  // vanished without a release, the slate is free again.
  if (drawingFinger != finger && Touches::Find(drawingFinger)) return;
  drawingFinger = finger;
  lineRend->SetPositionCount(0);
  // The line is empty now, so this sets its first point right under the finger.
  OnPointerDrag(sender, position);
}

void TYCStreetGraffityEraser::OnPointerDrag(Sender, Vector2 position) {
  if (TYCameraManager::Instance()->SpeakingFinger() != drawingFinger) return;
  constexpr float step = 0.1f;
  auto& points = lineRend->positions;
  // Points closer than a tenth of a unit to the last one are left out, which keeps the list short
  // while a finger rests.
  if (points.empty() || Distance(Vector2(points.back()), position) > step) points.push_back(position);
}

void TYCStreetGraffityEraser::OnPointerUp(Sender, Vector2) {
  // Only the finger that draws can free the slate; -1 stands for none.
  if (TYCameraManager::Instance()->SpeakingFinger() == drawingFinger) drawingFinger = -1;
}

}
