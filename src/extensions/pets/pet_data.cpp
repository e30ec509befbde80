/*
 * Works out poses and outlines for each kind of pet from the few measurements in builds, then
 * applies them to single pets and plays their voices. DerivePoses runs once, from HandleAwake or
 * Get, and appends to positionInfos and statesSprites; lookups take the first match, so entries
 * already there win over derived ones. GetData is the way in for a pet: pose first, then its own
 * mouth and hat offsets, the outline if asked for, and last the bed sockets.
 */
#include "extensions/pets/pet_data.h"

#include <array>

#include "core/pick.h"
#include "core/shapes/convex_hull.h"
#include "core/sound/sound_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/content/resources.h"
#include "engine/physics/collider.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Extensions {

// Pairs each live part with the owner and name it has in a pose. LayOutPet writes the same
// strings, so a name changed here has to change there too. Shoes are listed but get no derived
// pose.
static std::array<PosedPart, 11> PartsOfPet(const TYEPetController& pet) {
  constexpr std::string_view visual = "visualData", socket = "socketData";
  const PetVisualData& pictures = pet.visualData;
  const PetSocketData& slots = pet.socketData;
  return {{{visual, "bodyTransform", pictures.bodyTransform},
           {visual, "headTransform", pictures.headTransform},
           {visual, "rightShoe", pictures.rightShoe},
           {visual, "leftShoe", pictures.leftShoe},
           {socket, "hat", slots.hat},
           {socket, "mouth", slots.mouth},
           {socket, "shoesFront", slots.shoesFront},
           {socket, "shoesBack", slots.shoesBack},
           {socket, "outfit", slots.outfit},
           {socket, "neck", slots.neck},
           {socket, "glasses", slots.glasses}}};
}

// ---- From the table

using PetBuild = TYEPetDataHolder::Build;

// Gives 1 or -1 and never 0, so it can mirror any x by multiplication.
static float FacingOf(const PetBuild& build) { return std::copysign(1.f, build.chin.x); }

static Vector2 ChinOf(const PetBuild& build, CharState state) {
  // Asleep the head stretches forward and down to the pillow: a chin at 0.48 with scale 1 goes to
  // 0.64, one at -0.48 to -0.64.
  if (state == CharState::Sleeping) return {build.chin.x + FacingOf(build) * 0.16f * build.scale, 0.1f};
  return state == CharState::Sitting ? build.sittingChin : build.chin;
}

// Asleep it lies flat, its cheek on the pillow.
static std::vector<PartPose> LayOutPet(const PetBuild& build, CharState state) {
  bool sits = state == CharState::Sitting, sleeps = state == CharState::Sleeping;
  Vector2 chin = ChinOf(build, state);
  // The sign follows the facing, so a pet that looks left is the mirror image of one that looks
  // right.
  Quaternion tilt = Quaternion::Angle(sleeps ? -16 * FacingOf(build) : 0);
  // Zero except for a sitting sloth. It moves the head itself; the slots on the head are measured
  // from the chin without it.
  float slouch = sits && build.type == PetBodyType::Sloth ? TYEPetController::slothSlouch : 0;
  std::vector<PartPose> parts{{{}, {}, {1, sleeps ? 0.7f : 1, 1}, {"visualData", "bodyTransform"}},
                              {chin + Vector2{0, slouch}, tilt, {1, 1, 1}, {"visualData", "headTransform"}}};
  // Heights count in head sizes up from the chin and turn with the tilt, so a hat stays on top of
  // a sleeping head. Standing, the default build has its hat at 0.62 + 0.76 = 1.38.
  auto onHead = [&](const char* name, float height) {
    float size = build.headScale;
    parts.push_back({Vector3(chin) + tilt * Vector3{0, height * size, 0}, tilt, {size, size, 1}, {"socketData", name}});
  };
  // Places are given for a pet of scale 1 that looks right, and x is mirrored for the other side.
  // At scale 0.5 and looking left, the front shoes go to 0.34 * -1 * 0.5 = -0.17. Standing places
  // serve for sleep as well.
  auto onBody = [&](const char* name, Vector2 standing, Vector2 sitting) {
    Vector2 place = (sits ? sitting : standing) * Vector2{FacingOf(build), 1} * build.scale;
    parts.push_back({place, {}, {build.scale, build.scale, 1}, {"socketData", name}});
  };
  onHead("neck", 0);
  onHead("mouth", 0.16f);
  onHead("glasses", 0.44f);
  onHead("hat", 0.76f);
  onBody("outfit", {0, 0.6f}, {0, 0.5f});
  onBody("shoesFront", {0.34f, 0}, {0.22f, 0});
  onBody("shoesBack", {-0.36f, 0}, {-0.27f, 0});
  return parts;
}

// Sitting it reaches as far to either side, since benches measure from its middle.
static std::vector<Vector2> OutlineOfPet(const PetBuild& build, CharState state) {
  bool sits = state == CharState::Sitting;
  Vector2 chin = ChinOf(build, state);
  // Sitting, the reach covers the head on whichever side it is: by default 0.1 + 0.52 = 0.62,
  // against 0.76 standing.
  float head = build.headScale, reach = sits ? std::abs(chin.x) + 0.52f * head : 0.76f * build.scale;
  std::vector<Vector2> points;
  for (float side : {-1.f, 1.f}) {
    points.push_back({side * reach, -0.04f});
    points.push_back({side * reach, 0.96f * build.scale});
    points.push_back(chin + Vector2{side * 0.52f, -0.3f} * head);
    points.push_back(chin + Vector2{side * 0.52f, 0.7f} * head);
    points.push_back(chin + Vector2{side * 0.3f, 0.95f} * head);
  }
  // The hull drops points that fall inside it, so the body's box and the head's corners may
  // overlap and come in any order.
  return ConvexHull::MakeConvexHull(points);
}

void TYEPetDataHolder::DerivePoses() {
  // The flag is set before the work, so a second call adds nothing. Builds changed after the first
  // call have no effect on poses or outlines.
  if (std::exchange(isDerived, true)) return;
  for (auto& build : builds) {
    for (auto state : {CharState::Standing, CharState::Sitting, CharState::Sleeping})
      positionInfos.allStates.push_back({build.type, state, LayOutPet(build, state)});
    // Sitting comes before standing, as in the fields of SpritesSave.
    statesSprites.push_back(
        {build.type, OutlineOfPet(build, CharState::Sitting), OutlineOfPet(build, CharState::Standing)});
  }
}

void TYEPetDataHolder::HandleAwake() {
  ManagerSingleton::HandleAwake();
  DerivePoses();
}

Ref<TYEPetDataHolder> TYEPetDataHolder::Get() {
  auto data = Instance() ? Instance() : Resources::Load<TYEPetDataHolder>("TYEPetDataHolder");
  // Derives here as well, so that callers get poses whether they reach the manager or the asset;
  // after the first time this costs nothing.
  if (data) data->DerivePoses();
  return data;
}

// ---- Poses

void TYEPetDataHolder::GetData(TYEPetController& pet, bool updatePolygonColliders) const {
  // The pose has to come first: the offsets below are added to wherever mouth and hat are, so they
  // must count from the pose.
  positionInfos.LoadData(pet);
  if (auto mouth = pet.socketData.mouth) mouth->SetLocalPosition(mouth->LocalPosition() + pet.mouthOffset);
  if (auto hat = pet.socketData.hat) hat->SetLocalPosition(hat->LocalPosition() + pet.hatOffset);
  if (updatePolygonColliders) LoadSprites(pet);
  FitToBeds(pet);
}

bool TYEPetDataHolder::StateSave::IsFor(const TYEPetController& pet) const {
  return charType == pet.bodyType && charState == pet.charState();
}

void TYEPetDataHolder::PositionInfos::LoadData(TYEPetController& pet) const {
  // Without an entry for this kind and posture the parts stay as they are. CharState::None gets no
  // derived entry.
  auto pose = std::ranges::find_if(allStates, [&](auto& each) { return each.IsFor(pet); });
  if (pose != allStates.end()) ApplyPose(pose->data, PartsOfPet(pet));
}

void TYEPetDataHolder::PositionInfos::SetData(TYEPetController& pet) {
  // All entries for this kind and posture go, derived ones too. Since the first match counts, an
  // older one left in the list would hide the new one at the end.
  std::erase_if(allStates, [&](auto& each) { return each.IsFor(pet); });
  allStates.push_back({pet.bodyType, pet.charState(), RecordPose(PartsOfPet(pet))});
}

void TYEPetDataHolder::LoadSprites(TYEPetController& pet) const {
  auto found = std::ranges::find(statesSprites, pet.bodyType, &SpritesSave::charType);
  // An unknown kind, a pet without a draggable or one in no posture keeps the collider it has.
  if (found == statesSprites.end() || !pet.DraggableObject() || pet.charState() == CharState::None) return;
  auto outline = pet.DraggableObject()->Physics()->DraggableCollider().As<PolygonCollider>();
  if (!outline) return;
  outline->SetPathCount(1);
  // Sleeping has no outline of its own and uses the standing one.
  outline->SetPath(0, pet.charState() == CharState::Sitting ? found->sittingPoints : found->standingPoints);
}

// A bed's socket lies where the pillow meets the blanket: the head goes to one side of it, and the rest to the other.
void TYEPetDataHolder::FitToBeds(TYEPetController& pet) const {
  using enum TYTagsDefinitions::DefaultSocketTags;
  auto build = std::ranges::find(builds, pet.bodyType, &Build::type);
  if (build == builds.end() || !pet.DraggableObject()) return;
  // How far the pet's middle lies from the socket. The default build has its sleeping chin at
  // 0.64, so this is 0.64 - 0.3 = 0.34, whichever way it looks.
  float back = std::abs(ChinOf(*build, CharState::Sleeping).x) - 0.3f * build->headScale;
  // Taken by reference, because the pet's own tags are changed in place; tags for anything but
  // sleep areas are passed over.
  for (TYSocketTag& entry : pet.DraggableObject()->socketTags) {
    bool isLeft = entry.socketTag.IsEqual(CharSleepAreaLeft);
    if (!isLeft && !entry.socketTag.IsEqual(CharSleepAreaRight)) continue;
    entry.offset = {isLeft ? back : -back, -0.05f};
    // Turns the head towards the side of the bed: a pet that looks right is flipped in a left area
    // and not in a right one, and the reverse holds for one that looks left.
    entry.flipping = isLeft == (FacingOf(*build) > 0) ? FlipDirection::FlipX : FlipDirection::None;
  }
}

PolygonCollider& TYEPetDataHolder::UpdatePolygonColliders(Transform& transform, PolygonCollider& collider,
                                                          const std::vector<Ref<SpriteRenderer>>& renderers) {
  auto outline = OutlineAround(transform, renderers);
  if (outline.empty()) return collider;
  // Sets a single path, so that none from a former outline remains beside the new one.
  collider.SetPathCount(1);
  collider.SetPath(0, outline);
  return collider;
}

// ---- Voices

const TYEPetDataHolder::PetSettings* TYEPetDataHolder::GetPetSettings(const TYEPetController& pet) const {
  auto found = std::ranges::find(settings, pet.bodyType, &PetSettings::bodyType);
  // Points into settings, so it holds only until that list changes.
  return found == settings.end() ? nullptr : &*found;
}

// Gives null without a sound manager or when the manager hands out no controller. Callers pass the
// controller on, which is how a looping voice can be stopped later.
static Ref<TYAudioController> PlayPetVoice(TYEPetController& pet, const Ref<AudioClip>& clip, bool loops) {
  auto sounds = TYSoundManager::Instance();
  auto voice = sounds ? sounds->AllocForCustomUse(clip, loops, true, pet.transform) : nullptr;
  if (!voice) return nullptr;
  voice->SetLoop(loops);
  voice->SetVolume(1);
  voice->Play();
  return voice;
}

Ref<TYAudioController> TYEPetDataHolder::PlayPickupSound(TYEPetController& pet) const {
  const PetSettings* own = GetPetSettings(pet);
  // An empty list is turned away first, since the pick below is used as an index.
  if (!own || own->tapSounds.empty()) return nullptr;
  int chosen = PickPlace(own->tapSounds);
  return PlayPetVoice(pet, own->tapSounds[static_cast<size_t>(chosen)], false);
}

Ref<TYAudioController> TYEPetDataHolder::PlaySoundInHand(TYEPetController& pet) const {
  const PetSettings* own = GetPetSettings(pet);
  return own ? PlayPetVoice(pet, own->handSound, true) : nullptr;
}

}
