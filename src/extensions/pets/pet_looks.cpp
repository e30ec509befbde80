/*
 * Changes how a pet looks by recolouring its layers, laying a dirt picture over the body and
 * hanging copies of a bubble effect on head and body. Dye and UnDye both go through Layer, which
 * finds the body and head pictures of one index. Dirt lives in _dirtPatterns, made on first need,
 * and foam keeps the copies together with any mesh made for them. addShampoo schedules
 * removeShampooPS, which takes off the dirt, then the foam, and stops the sound.
 */
#include "engine/drawing/sorting_group.h"
#include "engine/effects/particle_system.h"
#include "extensions/pets/pet_controller.h"
#include "extensions/pets/pet_data.h"

// A pet's colours, its coat, its dirt and the foam that washes it off.
namespace Tillory::Extensions {

// ---- Colours and coat

std::vector<Ref<SpriteRenderer>> TYEPetController::Layer(int patternIndex) const {
  std::vector<Ref<SpriteRenderer>> layer;
  // A negative index becomes a huge one here and finds nothing.
  auto index = static_cast<size_t>(patternIndex);
  for (auto* renderers : {&visualData.bodyRenderers, &visualData.headRenderers}) {
    // Body and head may differ in their number of layers; whichever lacks this one is left out.
    if (index < renderers->size() && (*renderers)[index]) layer.push_back((*renderers)[index]);
  }
  return layer;
}

void TYEPetController::Dye(int patternIndex, int paletteIndex) {
  auto data = TYEPetDataHolder::Instance();
  // The pattern index has no upper check: for a layer the pet lacks nothing is coloured, yet
  // OnChangeColor is still called.
  if (!data || patternIndex < 0 || paletteIndex < 0 || paletteIndex >= std::ssize(data->colorPalette)) return;
  for (auto& renderer : Layer(patternIndex)) renderer->color = data->colorPalette[static_cast<size_t>(paletteIndex)];
  OnChangeColor(*this);
}

void TYEPetController::UnDye(int patternIndex, bool lerp) {
  if (patternIndex < 0 || patternIndex >= std::ssize(colorShades)) return;
  Color shade = colorShades[static_cast<size_t>(patternIndex)];
  for (auto& renderer : Layer(patternIndex)) {
    // Without lerp, or while the pet is inactive, the shade is there at once. Otherwise each
    // picture that differs gets a fade of its own.
    if (!lerp || !object.IsActive()) {
      renderer->color = shade;
    } else if (renderer->color != shade) {
      StartRoutine(LerpColor(renderer, renderer->color, shade));
    }
  }
}

void TYEPetController::ResetDye(bool lerp) {
  for (int layer = 0; layer < std::ssize(colorShades); ++layer) UnDye(layer, lerp);
}

// By the clock, since a frame may be longer than a step.
Routine TYEPetController::LerpColor(Ref<SpriteRenderer> renderer, Color currentColor, Color newColor) {
  // Steps of 0.02 seconds, each adding 0.02 / 3 to the progress, make about 150 steps or three
  // seconds.
  constexpr float smoothness = 0.02f, increment = smoothness / 3;
  float progress = 0;
  // The renderer is checked again after every wait, as it may be gone by then.
  for (float due = 0; renderer && progress < 1; due += Clock::FrameSeconds()) {
    // Makes up for the time that has passed. The first frame takes one step and leaves due at
    // -0.02; a frame of 0.05 seconds brings it to 0.03, which gives two steps and leaves -0.01.
    for (; due >= 0 && progress < 1; due -= smoothness, progress += increment)
      currentColor = Lerp(currentColor, newColor, progress);
    // The last step sets the exact colour, so no rounding remains.
    renderer->color = progress < 1 ? currentColor : newColor;
    co_await NextFrame();
  }
}

void TYEPetController::ApplyPatterns(const Ref<Sprite>& sitPattern, const Ref<Sprite>& standPattern) {
  // Index 1 is the coat's pattern. This changes the stored lists; the renderers get them with the
  // next ChangeToStand or ChangeToSit.
  if (visualData.standSprites.size() > 1) visualData.standSprites[1] = standPattern;
  if (visualData.sitSprites.size() > 1) visualData.sitSprites[1] = sitPattern;
}

// ---- Dirt

static Ref<SpriteRenderer> FurOf(const std::vector<Ref<SpriteRenderer>>& layers) {
  return layers.empty() ? nullptr : layers.front();
}

void TYEPetController::SetDirtPatterns() {
  auto fur = FurOf(visualData.bodyRenderers);
  // The standing pattern is required even for a sitting pet: without it there is no dirt at all.
  if (!standDirtPattern || !fur || !visualData.bodyTransform) return;
  // Built once; later calls, as after a change of posture, just swap the picture below.
  if (!_dirtPatterns) {
    _dirtPatterns = SceneObject::Create("DirtGO", &*visualData.bodyTransform);
    _dirtPatterns->transform.SetLocalPosition(fur->transform.LocalPosition());
    _dirtPatterns->AddComponent<SpriteRenderer>().sharedMaterial = fur->sharedMaterial;
    auto& group = _dirtPatterns->AddComponent<SortingGroup>();
    group.SetSortingLayerName("S_INTERACTIVE");
    group.sortingOrder = bodyType == PetBodyType::Hamster ? 15 : 50;
  }
  auto dirt = _dirtPatterns->GetComponent<SpriteRenderer>();
  // Every posture but sitting uses the standing pattern. If the sitting one is missing, the
  // picture stays as it was.
  auto pattern = _charState == CharState::Sitting ? sitDirtPattern : standDirtPattern;
  if (dirt && pattern) dirt->sprite = pattern;
}

// Out of sight and of saves at once, and gone with the frame.
static void RemoveFromPet(const Ref<SceneObject>& part) {
  if (!part) return;
  part->SetDoNotSave(neverSaved);
  part->SetActive(false);
  Destroy(part);
}

// The member is emptied as well, so the next SetDirtPatterns builds a new object.
void TYEPetController::ResetDirtPatterns() { RemoveFromPet(std::exchange(_dirtPatterns, nullptr)); }

// ---- Foam

void TYEPetController::addShampoo(const Ref<SceneObject>& bubbles, const Ref<AudioClip>& bubbleSound,
                                  float resetAfter) {
  auto head = FurOf(visualData.headRenderers), body = FurOf(visualData.bodyRenderers);
  if (!bubbles || !head || !body) return;
  auto lather = [&](SpriteRenderer& part, Vector2 place) -> SceneObject& {
    SceneObject& copy = Copy(*bubbles, &part.transform);
    copy.SetDoNotSave(neverSaved);
    copy.transform.SetLocalPosition(place);
    if (bodyType == PetBodyType::Hamster || bodyType == PetBodyType::Bird)
      copy.transform.SetLocalScale({0.3f, 0.3f, 0.3f});
    // Recorded here so that ClearFoam can find the copy; its mesh, if it gets one, is added below.
    foam.push_back({copy, {}});
    return copy;
  };
  // The head is lathered before the body, because the code below takes foam.back() for the body's
  // copy.
  if (auto group = lather(*head, {}).GetComponent<SortingGroup>()) group->sortingOrder = 1021;

  constexpr Vector2 onDog{-0.1f, 0.2f}, onCat{0.1f, 0.2f};
  Vector2 place = bodyType == PetBodyType::Dog ? onDog : bodyType == PetBodyType::Cat ? onCat : Vector2{};
  if (auto system = lather(*body, place).GetComponentBelow<ParticleSystem>(true)) {
    // The foam goes no later than its effect ends: asked for 5 seconds with an effect of 3, it
    // stays 3.
    resetAfter = std::min(resetAfter, system->main.duration);
    if (body->sprite) {
      // All over the body, wherever the effect has its cap for a head.
      system->transform.SetPosition(foam.back().bubbles->transform.Position());
      system->shape.size = {1, 1, 1};
      system->shape.enabled = true;
      system->shape.type = ParticleShapeType::Mesh;
      // The mesh follows the outline of the body's present sprite. It is kept in the foam entry,
      // since ClearFoam has to release it.
      system->shape.mesh = foam.back().shape = Mesh::Create(*body->sprite);
    }
  }
  if (bubbleSound) _shampooAudio.Play(bubbleSound);
  CallLater("removeShampooPS", resetAfter);
}

void TYEPetController::removeShampooPS() {
  // When called ahead of time, this keeps the scheduled call from coming as well.
  CancelCalls("removeShampooPS");
  // Has to be asked before ClearFoam, which empties the list: afterwards there would be no foam to
  // find and the dirt would stay.
  if (hasShampooPS()) ResetDirtPatterns();
  ClearFoam();
  _shampooAudio.Stop();
}

// Also while its room is switched off, or the time would run out there and leave it dirty.
bool TYEPetController::hasShampooPS() const {
  return std::ranges::any_of(
      foam, [](const Foam& each) { return each.bubbles && each.bubbles->GetComponentBelow<ParticleSystem>(true); });
}

void TYEPetController::ClearFoam() {
  // The list is emptied before the loop, so foam holds no entry whose parts are being removed.
  for (auto& [bubbles, shape] : std::exchange(foam, {})) {
    RemoveFromPet(bubbles);
    // Only a body's copy can have a mesh, made in addShampoo; the head's entry has none.
    if (shape) Mesh::Release(shape);
  }
}

}
