/*
 * Turns each particle of the neighbouring ParticleSystem into one textured quad. Draw first
 * gathers the pictures to choose from, either the material's own or those of the sprites, and then
 * places, turns, stretches and tints a quad for each particle. Particles of a local system are
 * kept in its own space, so both Bounds and Draw bring them into the world through the system's
 * placement.
 */
#include "engine/effects/particle_renderer.h"

#include "engine/drawing/material.h"
#include "engine/drawing/paint.h"
#include "engine/effects/particle_system.h"

namespace Tillory {

Bounds ParticleRenderer::Bounds() const {
  auto system = GetComponent<ParticleSystem>();
  if (!system || system->particles.empty()) return {transform.Position(), {}};
  const ParticleSystem::Placement placement = system->FindPlacement();
  const bool isLocal = system->IsLocal();
  Vector2 low, high;
  bool isFirst = true;
  for (auto& particle : system->particles) {
    Vector2 at = isLocal ? placement.ToWorld(particle.position) : particle.position;
    // Half its diagonal, and some more when it is stretched.
    float reach = std::abs(particle.size) * (isLocal ? placement.size : 1) * 0.75f * std::max(particle.height, 1.f);
    // Stretching lengthens one axis, but the reach is used in all directions, so the heading
    // doesn't matter. A reach of 1.5 with lengthScale 3, speed 4 and velocityScale 0.5 becomes 4.5
    // + 2 = 6.5.
    if (renderMode == ParticleRenderMode::Stretch)
      reach = reach * std::max(lengthScale, 1.f) + particle.velocity.Length() * velocityScale;
    Vector2 from = at - Vector2{reach, reach}, to = at + Vector2{reach, reach};
    low = isFirst ? from : Vector2{std::min(low.x, from.x), std::min(low.y, from.y)};
    high = isFirst ? to : Vector2{std::max(high.x, to.x), std::max(high.y, to.y)};
    isFirst = false;
  }
  float z = transform.Position().z;
  return Tillory::Bounds::MinMax({low, z}, {high, z});
}

bool ParticleRenderer::TakeChange() {
  auto system = GetComponent<ParticleSystem>();
  bool isEmpty = !system || system->particles.empty();
  return !isEmpty || std::exchange(wasEmpty, isEmpty) != isEmpty;
}

namespace {
// A picture that particles show.
struct ParticlePicture {
  const Surface* surface;
  uint16_t left, low, right, high;
  Vector2 half;  // of its size; the longer side of the whole is 1

  ParticlePicture(const Texture::Place& place, const Texture* texture, const Rect& rect) : surface(place.surface) {
    // The other fields stay unset then. Draw drops such pictures before it reads them.
    if (!surface) return;
    Vector2 share{1 / static_cast<float>(surface->Width()), 1 / static_cast<float>(surface->Height())};
    // The texture may lie on the surface in another size. If 256 pixels lie in a part 128 wide,
    // the scale is 0.5, and a rect that starts at 64 starts 32 pixels into that part.
    Vector2 scale = texture ? Vector2{place.part.width / static_cast<float>(texture->Width()),
                                      place.part.height / static_cast<float>(texture->Height())}
                            : Vector2{1, 1};
    Vector2 from = (place.part.Min() + rect.Min() * scale) * share,
            to = (place.part.Min() + rect.Max() * scale) * share;
    left = Vertex::Share(from.x);
    low = Vertex::Share(from.y);
    right = Vertex::Share(to.x);
    high = Vertex::Share(to.y);
    // A rect of 64 by 32 gives 0.5 by 0.25, so a particle's size is the length of its longer side.
    // The 1 keeps an empty rect from dividing by zero.
    half = Vector2{rect.width, rect.height} / std::max({rect.width, rect.height, 1.f}) / 2;
  }
};
}

void ParticleRenderer::Draw(Painter& painter) const {
  auto system = GetComponent<ParticleSystem>();
  if (!system || system->particles.empty() || renderMode == ParticleRenderMode::None) return;
  const Sprite* first = sprites.empty() ? nullptr : sprites[0].Get();
  Paint paint(painter, *this, sharedMaterial.Get(), first ? first->texture.Get() : nullptr);
  std::vector<ParticlePicture> pictures;
  bool isOther = !first || paint.texture != first->texture.Get();  // the material has a picture of its own
  if (isOther) {
    Rect all{0, 0, 1, 1};
    // Without a texture a single unit serves as the picture, which makes the particles square.
    if (paint.texture)
      all = {0, 0, static_cast<float>(paint.texture->Width()), static_cast<float>(paint.texture->Height())};
    pictures.emplace_back(paint.place, paint.texture, all);
  } else {
    for (auto& sprite : sprites) {
      const Texture* texture = sprite ? sprite->texture.Get() : nullptr;
      if (texture) pictures.emplace_back(texture->Find(), texture, sprite->rect);
    }
  }
  // Must come before the check for an empty list, which in turn guards the remainder by the list's
  // size below.
  std::erase_if(pictures, [](auto& picture) { return !picture.surface; });
  if (pictures.empty()) return;

  const ParticleSystem::Placement placement = system->FindPlacement();
  const bool isLocal = system->IsLocal(), isStretched = renderMode == ParticleRenderMode::Stretch;
  // A plain color equal to the default one changes nothing, so the lookup for each particle is
  // skipped.
  const bool isColored =
      system->colorOverLifetime.mode != MinMaxGradientMode::Color || !(system->colorOverLifetime.colorMax == Color());
  auto draw = [&](const Particle& particle) {
    // Luck stays with a particle, so it keeps its picture from frame to frame as long as the list
    // is the same.
    const ParticlePicture& picture = pictures[particle.luck % pictures.size()];
    Color color = particle.color;
    if (isColored) {
      // The low 16 bits as a share from 0 to 1, so that a random color doesn't flicker.
      float share = static_cast<float>(particle.luck & 0xFFFF) / 0xFFFF;
      color = color * system->colorOverLifetime.At(particle.age / particle.lifetime, share);
    }
    Vector2 half = picture.half * (particle.size * (isLocal ? placement.size : 1));
    half.y *= particle.height;
    Vector2 at = isLocal ? placement.ToWorld(particle.position) : particle.position;
    Vector2 along{std::cos(particle.rotation.z), std::sin(particle.rotation.z)};
    if (particle.rotation.x != 0 || particle.rotation.y != 0) {
      // It tumbles like paper, and its back lies in the shade.
      float high = std::cos(particle.rotation.x), wide = std::cos(particle.rotation.y);
      // A tilt of 60 degrees around x halves the height. Beyond 90 degrees the cosine turns
      // negative and mirrors the quad, and just one negative factor means that the back is seen.
      half = half * Vector2{wide, high};
      if (high * wide < 0) color = Color{color.r * 0.8f, color.g * 0.8f, color.b * 0.8f, color.a};
    }
    if (isStretched) {
      Vector2 velocity = isLocal ? placement.rotation * (particle.velocity * placement.spaceScale) : particle.velocity;
      float speed = velocity.Length();
      // Up becomes the opposite of the flight: falling with (0, -5) gives along (1, 0) and up (0,
      // 1). A particle that hardly moves keeps its own rotation, as its heading would be
      // meaningless.
      if (speed > 1e-4f) along = Vector2{-velocity.y, velocity.x} / speed;
      // Half of the extra length, because half.y is measured from the middle.
      half.y = half.y * lengthScale + speed * velocityScale / 2;
    }
    Vector2 right = along * half.x, up = Vector2{-along.y, along.x} * half.y;
    // Right and up are half sides, hence the 2: a pivot of 0.5 moves the quad by half its size.
    at += right * (2 * pivot.x) + up * (2 * pivot.y);
    Color32 mixed = paint.Mix(color);
    painter.AddQuad(*picture.surface, {{at - right - up, picture.left, picture.low, mixed},
                                       {at + right - up, picture.right, picture.low, mixed},
                                       {at + right + up, picture.right, picture.high, mixed},
                                       {at - right + up, picture.left, picture.high, mixed}});
  };
  // They are kept in the order in which they came.
  const auto& all = system->particles;
  // Quads added later lie on top, so going backwards puts the oldest in front. The other modes all
  // keep the order of arrival.
  if (sortMode == ParticleSortMode::OldestInFront) {
    std::for_each(all.rbegin(), all.rend(), draw);
  } else {
    std::for_each(all.begin(), all.end(), draw);
  }
}

}
