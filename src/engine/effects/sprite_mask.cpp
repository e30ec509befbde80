/*
 * Finds out what the masks above an object let through, and draws their shapes where a plain box
 * of pixels can't tell it. FindChain collects a mask and those above it, EffectOn compares a box
 * with their bounds, and Prepare fills the cover with either a window or a surface with one colour
 * channel for each mask. EffectOn and Prepare each do their measuring once for a picture number
 * and keep it in members. Prepare reads the open area that EffectOn has measured, so EffectOn must
 * come first for the same picture.
 */
#include "engine/effects/sprite_mask.h"

#include "engine/drawing/stage.h"
#include "engine/effects/mesh_renderer.h"

namespace Tillory {

// Counts the enabled masks, so that FindAbove needn't climb the hierarchy while there are none.
// Enabling and disabling have to stay in balance for that.
static int liveMasks = 0;

void SpriteMask::OnEnabled() {
  ++liveMasks;
  Stage::Get().NoteGroups();
}
void SpriteMask::OnDisabled() {
  --liveMasks;
  Stage::Get().NoteGroups();
  surface = nullptr;
}

SpriteMask* SpriteMask::FindAbove(const Transform& transform) {
  if (liveMasks == 0) return nullptr;
  // Begins at the parent: a mask on the object itself doesn't count, which also lets FindChain go
  // on from a mask without finding it again.
  for (const Transform* at = transform.ParentPointer(); at; at = at->ParentPointer()) {
    for (auto& component : at->object.Components()) {
      if (component->IsEnabled() && component->Class().IsA(ClassTable<SpriteMask>::info))
        return static_cast<SpriteMask*>(component.get());
    }
  }
  return nullptr;
}

// ---- Its shape

static Rect MaskBox(const SpriteMask& mask) {
  // This pivot is a share of the size: (0.5 0.5) with a size of (2 4) gives a box from (-1 -2) to
  // (1 2). That of a sprite is in pixels, and is divided into units below.
  if (mask.type != SpriteMaskType::Sprite)
    return {-mask.pivot.x * mask.size.x, -mask.pivot.y * mask.size.y, mask.size.x, mask.size.y};
  if (!mask.sprite) return {};
  Vector2 low = -mask.sprite->pivot / mask.sprite->pixelsPerUnit, size = mask.sprite->Size();
  return {low.x, low.y, size.x, size.y};
}

Bounds SpriteMask::Bounds() const {
  Rect box = MaskBox(*this);
  Vector3 low = box.Min(), high = box.Max();
  if (type == SpriteMaskType::CustomMesh) {
    auto filter = GetComponent<MeshFilter>();
    if (!filter || !filter->mesh) return {transform.Position(), {}};
    Tillory::Bounds mesh = filter->mesh->Bounds();
    low = mesh.Min();
    high = mesh.Max();
  }
  Tillory::Bounds world{transform.ToWorld(low), {}};
  // Once the object is turned, any corner may be the outermost, so the low and the high one alone
  // wouldn't span it.
  for (auto& corner : {Vector3{low.x, high.y}, Vector3{high.x, low.y}, high})
    world.Encapsulate(transform.ToWorld(corner));
  return world;
}

void SpriteMask::DrawShape(Painter& painter, const Color32& channel) const {
  if (type == SpriteMaskType::CustomMesh) {
    auto filter = GetComponent<MeshFilter>();
    const Mesh* mesh = filter ? filter->mesh.Get() : nullptr;
    if (!mesh || !mesh->IsWhole()) return;
    for (size_t i = 0; i < mesh->triangles.size(); i += 3) {
      // Every triangle brings its own three vertices on the white surface, as only its shape
      // matters and corners needn't be shared.
      auto added = painter.Add(painter.White(), 3, 3);
      for (size_t corner = 0; corner < 3; ++corner) {
        Vector2 place = transform.ToWorld(mesh->vertices[static_cast<size_t>(mesh->triangles[i + corner])]);
        added.vertices[corner] = {place, 0, 0, channel};
        added.indices[corner] = static_cast<uint16_t>(added.first + corner);
      }
    }
    return;
  }
  Texture::Place place{&painter.White(), {0, 0, 1, 1}};
  const Texture* picture = type == SpriteMaskType::Sprite    ? (sprite ? sprite->texture.Get() : nullptr)
                           : type == SpriteMaskType::Texture ? texture.Get()
                                                             : nullptr;
  // A rectangle keeps the white place from above. A mask of type None has no picture and ends
  // here, as does a sprite or texture that is missing.
  if (type != SpriteMaskType::Rectangle) {
    if (!picture) return;
    place = picture->Find();
    if (!place.surface) return;
  }
  Rect part = place.part;
  if (type == SpriteMaskType::Sprite) {
    // The rectangle of a sprite counts in pixels of its picture, which may take up another size on
    // the surface. If a picture 100 wide is held in 50, the scale is 0.5, and a sprite from 20
    // with a width of 40 begins 10 into the part and is 20 wide.
    Vector2 scale{part.width / static_cast<float>(picture->Width()),
                  part.height / static_cast<float>(picture->Height())};
    Vector2 low = part.Min() + sprite->rect.Min() * scale;
    part = {low.x, low.y, sprite->rect.width * scale.x, sprite->rect.height * scale.y};
  }
  auto u = [&](float x) { return Vertex::Share(x / static_cast<float>(place.surface->Width())); };
  auto v = [&](float y) { return Vertex::Share(y / static_cast<float>(place.surface->Height())); };
  Rect box = MaskBox(*this);
  Vector2 low = box.Min(), high = box.Max(), from = part.Min(), to = part.Max();
  Matrix2D flat = transform.Flat();
  painter.AddQuad(*place.surface, {{flat.Point(low), u(from.x), v(from.y), channel},
                                   {flat.Point({high.x, low.y}), u(to.x), v(from.y), channel},
                                   {flat.Point(high), u(to.x), v(to.y), channel},
                                   {flat.Point({low.x, high.y}), u(from.x), v(to.y), channel}});
}

// ---- What it lets through

std::vector<const SpriteMask*> SpriteMask::FindChain(const SceneObject* only) const {
  std::vector<const SpriteMask*> masks;
  // From the innermost mask outwards, and no more than three, because Prepare has one colour
  // channel for each. A mask of type None takes up no place, but those above it still count.
  for (const SpriteMask* at = this; at && masks.size() < 3; at = FindAbove(at->transform)) {
    // A photograph leaves out what lies above the object that it is of.
    if (only && !at->transform.IsBelow(only->transform)) break;
    if (at->type != SpriteMaskType::None) masks.push_back(at);
  }
  return masks;
}

static Rect Common(const Rect& a, const Rect& b) {
  // Without any overlap the width or height comes out negative, which callers take for nothing: 0
  // to 1 and 3 to 4 give a left of 3 and a width of -2.
  float left = std::max(a.x, b.x), low = std::max(a.y, b.y);
  return {left, low, std::min(a.Max().x, b.Max().x) - left, std::min(a.Max().y, b.Max().y) - low};
}

SpriteMask::Effect SpriteMask::EffectOn(const Rect& box, const SceneObject* only, int64_t picture) {
  // Outside of shown everything is hidden, inside of open everything is visible, and what lies
  // between has to be cut. Both begin as good as endless, so a chain without masks hides nothing.
  if (std::exchange(measured, picture) != picture) {
    constexpr float far = 1e6f;
    shown = open = {-far, -far, 2 * far, 2 * far};
    for (auto* mask : FindChain(only)) {
      Tillory::Bounds bounds = mask->Bounds();
      Rect around{bounds.Min().x, bounds.Min().y, bounds.size.x, bounds.size.y};
      Matrix2D place = mask->transform.Flat();
      bool isPlain = mask->type == SpriteMaskType::Rectangle && place.right.y == 0 && place.up.x == 0;
      // An inverted mask hides its inside, so its bounds say nothing about what is hidden further
      // out.
      if (!mask->inverted) shown = Common(shown, around);
      // Only upright rectangles fill their bounds entirely. Any other mask empties the open area
      // for good: its right edge is then at most -1 and its left at least 0, whatever masks
      // follow.
      open = isPlain && !mask->inverted ? Common(open, around) : Rect{0, 0, -1, -1};
    }
  }
  // Allows for rounding, so that a box exactly as large as the mask still counts as within it and
  // needn't be cut.
  constexpr float hardly = 0.001f;
  auto isWithin = [](const Rect& inner, const Rect& outer) {
    return inner.x > outer.x - hardly && inner.y > outer.y - hardly && inner.Max().x < outer.Max().x + hardly &&
           inner.Max().y < outer.Max().y + hardly;
  };
  Rect rest = Common(box, shown);
  if (rest.width < 0 || rest.height < 0) return Effect::Hides;
  return isWithin(box, open) ? Effect::Shows : Effect::Cuts;
}

void SpriteMask::Prepare(Painter& painter, const Rect& part, const Matrix2D& view, const SceneObject* only,
                         int64_t picture) {
  if (std::exchange(prepared, picture) == picture) return;
  cover = {};
  auto masks = FindChain(only);
  if (masks.empty()) return;
  Vector2 half{part.width / 2, part.height / 2};
  // An upright rectangle needs no picture: it holds the pixels whose middle lies in it.
  if (open.width >= 0 && view.right.y == 0 && view.up.x == 0) {
    Vector2 from = part.Center() + view.Point(open.Min()) * half, to = part.Center() + view.Point(open.Max()) * half;
    // Finds the first pixel whose middle isn't below the edge: 2.3 gives 2, and 2.6 gives 3. Since
    // both edges round alike, two rectangles that touch never share a pixel.
    auto pixel = [](float value, float low, float high) { return std::ceil(Clamp(value, low, high) - 0.5f); };
    float left = pixel(from.x, part.x, part.Max().x), low = pixel(from.y, part.y, part.Max().y);
    cover.box = {left, low, pixel(to.x, part.x, part.Max().x) - left, pixel(to.y, part.y, part.Max().y) - low};
    cover.isWindow = true;
    return;
  }

  // Outside of this box all is as at its rim: hidden by one that shows its inside, or else shown.
  Vector2 low = part.Min(), high = part.Max();
  bool hasShowing = std::ranges::any_of(masks, [](auto*mask) { return !mask->inverted; }), isFirst = true;
  for (auto* mask : masks) {
    // If any mask shows its inside, all beyond it is hidden anyway, so only such masks count and
    // their boxes are intersected. If all are inverted, the box must hold every one of them, so
    // they are united.
    if (mask->inverted == hasShowing) continue;
    Tillory::Bounds box = mask->Bounds();
    Vector2 from = part.Min() + half + view.Point(box.Min()) * half, to = from;
    for (Vector2 corner : {Vector2(box.Max()), {box.Min().x, box.Max().y}, {box.Max().x, box.Min().y}}) {
      Vector2 at = part.Min() + half + view.Point(corner) * half;
      from = {std::min(from.x, at.x), std::min(from.y, at.y)};
      to = {std::max(to.x, at.x), std::max(to.y, at.y)};
    }
    if (isFirst)
      low = from, high = to;
    else if (hasShowing)
      low = {std::max(low.x, from.x), std::max(low.y, from.y)}, high = {std::min(high.x, to.x), std::min(high.y, to.y)};
    else
      low = {std::min(low.x, from.x), std::min(low.y, from.y)}, high = {std::max(high.x, to.x), std::max(high.y, to.y)};
    isFirst = false;
  }
  auto cut = [](float value, float from, float to) { return std::floor(Clamp(value, from, to)); };
  // The margin keeps the rim clear of the shapes, unless the part itself ends there: 10.4 to 20.7
  // becomes 8 to 23. The upper side adds one more since it is rounded down as well. At least one
  // pixel remains even if the boxes don't meet.
  low = {cut(low.x - 2, part.x, part.Max().x - 1), cut(low.y - 2, part.y, part.Max().y - 1)};
  high = {cut(high.x + 3, low.x + 1, part.Max().x), cut(high.y + 3, low.y + 1, part.Max().y)};
  cover.box = {low.x, low.y, high.x - low.x, high.y - low.y};

  int width = static_cast<int>(cover.box.width), height = static_cast<int>(cover.box.height);
  // A surface that is large enough is used again. Sizes go up to the next multiple of 64, 130 to
  // 192 for instance, so that a mask which grows a little doesn't need a new one each time.
  if (!surface || surface->Width() < width || surface->Height() < height)
    surface = std::make_unique<Surface>((width + 63) / 64 * 64, (height + 63) / 64 * 64);
  cover.surface = surface.get();
  cover.isWindow = hasShowing;

  // From the world to the box.
  Rect all{0, 0, cover.box.width, cover.box.height};
  // The view maps the part to -1 to 1, and now the box has to fill that range. With a part from 0
  // to 100 and a box from 20 to 70, the scale is 2 and the shift 0.2: pixel 20, at -0.6 before,
  // comes to -1, and pixel 70, at 0.4, to 1.
  Vector2 scale{part.width / all.width, part.height / all.height};
  Vector2 shift{(part.width + 2 * (part.x - low.x)) / all.width - 1,
                (part.height + 2 * (part.y - low.y)) / all.height - 1};
  Matrix2D boxView{view.right * scale, view.up * scale, view.origin * scale + shift};
  // A mask that shows its inside begins hidden and draws what is visible; an inverted one begins
  // shown and takes its shape away. Channels without a mask stay shown, so they hide nothing.
  auto isShownAtFirst = [&](size_t i) { return i >= masks.size() || masks[i]->inverted ? 1.f : 0.f; };
  painter.Begin(*surface, all, boxView);
  painter.Clear({isShownAtFirst(0), isShownAtFirst(1), isShownAtFirst(2)});
  const Color32 channels[] = {{255, 0, 0}, {0, 255, 0}, {0, 0, 255}};
  // The place in the chain is also the channel, here as in the clearing above, so both must use
  // the same order.
  for (size_t i = 0; i < masks.size(); ++i) {
    painter.SetLook({.shader = Look::Coverage, .blend = masks[i]->inverted ? Look::Hide : Look::Show});
    masks[i]->DrawShape(painter, channels[i]);
  }
  painter.End();
}

}
