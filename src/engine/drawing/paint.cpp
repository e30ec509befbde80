/*
 * Works out which surface, tint and shader a renderer is drawn with, from its own values first and
 * its material's second. The constructor settles picture and tint, then the look, which it hands
 * to the painter if it isn't the plain one; the destructor takes that back. Mix uses the tint and
 * flags found there to colour the vertices.
 */
#include "engine/drawing/paint.h"

#include <set>

#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/sprite.h"

namespace Tillory {

namespace {
// Of a renderer, or else of its material.
struct PaintValues {
  const Material* material;
  const MaterialValues* own;

  const MaterialValues* Of(std::string_view name) const {
    if (own && own->Has(name)) return own;
    return material && material->Has(name) ? material : nullptr;
  }
  float Number(std::string_view name, float otherwise) const {
    auto* found = Of(name);
    return found ? found->Number(name) : otherwise;
  }
};
}

static void WarnOfShader(const std::string& shader) {
  static std::set<std::string> known;
  if (known.insert(shader).second) LogWarning("No shader is called ", shader);
}

Paint::Paint(Painter& painter, const Renderer& renderer, const Material* material, const Texture* picture,
             const Sprite* sprite)
    : texture(picture), painter(painter) {
  const PaintValues values{material, renderer.values.get()};
  if (values.material || values.own) {
    if (auto* found = values.Of("_MainTex")) {
      // A name that is set without a texture leaves the picture as it was.
      if (auto other = found->GetTexture("_MainTex")) texture = other.Get();
    }
    if (auto* found = values.Of("_Color")) tint = found->GetColor("_Color");
  }
  if (texture)
    place = texture->Find();
  else
    place = {&painter.White(), {0, 0, 1, 1}};
  // A renderer's own values change picture and tint even without a material, but a look needs one.
  if (!values.material || !place.surface) return;

  Look look;
  const std::string& shader = values.material->shader;
  if (shader == "Shaded") {
    look.shader = Look::Shaded;
    look.values[0] = {tint.r, tint.g, tint.b, tint.a};
    // The shader lays this colour on, so Mix must not multiply it in as well.
    tint = {};
  } else if (shader == "CutOff") {
    look.shader = Look::CutOff;
    look.values[0].x = Clamp01(values.Number("_Cutoff", 0));
  } else if (shader == "Liquid" && values.Number("_Cutoff", 1) <= 0) {
    place.surface = nullptr;  // an empty cup costs no draw calls
  } else if (shader == "Liquid" && sprite) {
    look.shader = Look::Liquid;
    // Mix then takes the tint alone and leaves out the renderer's colour.
    hasOwnColor = values.Of("_Color");
    // The sprite's rectangle on the surface.
    Vector2 surface{static_cast<float>(place.surface->Width()), static_cast<float>(place.surface->Height())};
    // Pixels of the surface for one of the texture. If 200 of the texture lie on 100, it is 0.5,
    // and a sprite that begins at 40 begins 20 into the part.
    Vector2 scale{place.part.width / static_cast<float>(texture->Width()),
                  place.part.height / static_cast<float>(texture->Height())};
    Vector2 low = place.part.Min() + sprite->rect.Min() * scale, high = place.part.Min() + sprite->rect.Max() * scale;
    look.values[0] = {low.x / surface.x, low.y / surface.y, high.x / surface.x, high.y / surface.y};
    float angle = values.Number("_Angle", 0);
    // Without _Cutoff it is full. Looked at from 30 degrees, the last value is 0.5; from 90 it is
    // 1.
    look.values[1] = {std::sin(angle), std::cos(angle), Clamp01(values.Number("_Cutoff", 1)),
                      std::sin(Clamp(values.Number("_Radian", 0), 0.f, 90.f) * degreesToRadians)};
    Vector2 size = sprite->Size();
    look.values[2] = {size.x, size.y, 0, 0};
  } else if (shader == "Glow") {
    // Needs no shader of its own: Mix sets alpha to 0, and the look stays plain.
    isGlow = true;
  } else if (shader != "Sprites/Default" && shader != "Liquid") {
    // Liquid without a sprite doesn't come here; it is drawn plainly and without a warning.
    WarnOfShader(shader);
  }
  isPlain = look.shader == Look::Plain;
  if (!isPlain) painter.SetLook(look);
}

Color32 Paint::Mix(const Color& color) const {
  Color32 mixed = Premultiplied(hasOwnColor ? tint : color * tint);
  if (isGlow) mixed.a = 0;  // adds its colour and covers nothing
  return mixed;
}

}
