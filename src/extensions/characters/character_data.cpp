#include "extensions/characters/character_data.h"

#include "core/shapes/convex_hull.h"
#include "core/toys/physics_link.h"
#include "engine/content/resources.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/shoes.h"

namespace Tillory::Extensions {

static std::array<PosedPart, 17> PartsOfDoll(const TYECharacterController& character) {
  constexpr std::string_view visual = "visualData", socket = "socketData";
  const CharacterVisualData& pictures = character.visualData;
  const CharacterSocketData& slots = character.socketData;
  return {{{visual, "headRenderer", pictures.headRenderer},
           {visual, "rightShoe", pictures.rightShoe},
           {visual, "leftShoe", pictures.leftShoe},
           {visual, "bodyRenderer", pictures.bodyRenderer},
           {socket, "leftHand", slots.leftHand},
           {socket, "rightHand", slots.rightHand},
           {socket, "hat", slots.hat},
           {socket, "mouth", slots.mouth},
           {socket, "shoes", slots.shoes},
           {socket, "outfit", slots.outfit},
           {socket, "wig", slots.wig},
           {socket, "neck", slots.neck},
           {socket, "mask", slots.mask},
           {socket, "glasses", slots.glasses},
           {socket, "accesory", slots.accesory},
           {socket, "gloveLeft", slots.gloveLeft},
           {socket, "gloveRight", slots.gloveRight}}};
}

// ---- From the table

using DollBuild = TYECharacterDataHolder::Build;

// Who stands or lies has their origin at the soles, who sits has it on the seat.
static float NeckHeight(const DollBuild& build, CharState state) {
  return build.scale * (state == CharState::Sitting ? build.seat : build.sole.y + 0.03f);
}

static std::vector<TYECharacterDataHolder::ComponentData> LayOutDoll(const DollBuild& build, CharState state) {
  float neck = NeckHeight(build, state), body = build.scale, head = build.headScale;
  Vector2 sole = state == CharState::Sitting ? build.sittingSole : build.sole, hand = build.hand * body;
  std::vector<TYECharacterDataHolder::ComponentData> parts;
  auto put = [&](const char* record, const char* name, float x, float y, float scale) {
    parts.push_back({{x, y, 0}, {}, {scale, scale, 1}, {record, name}});
  };
  auto slot = [&](const char* name, float x, float aboveNeck, float scale) {
    put("socketData", name, x, neck + aboveNeck, scale);
  };
  put("visualData", "headRenderer", 0, neck, head);
  put("visualData", "rightShoe", -sole.x / build.shoeScale, 0, 1);  // in the shoe slot
  put("visualData", "leftShoe", sole.x / build.shoeScale, 0, 1);
  put("visualData", "bodyRenderer", 0, neck, body);
  slot("leftHand", hand.x, -hand.y, 1);
  slot("rightHand", -hand.x, -hand.y, 1);
  slot("hat", 0, 0.7f * head, head);
  slot("mouth", 0, 0.17f * head, head);
  slot("shoes", 0, -sole.y * body, build.shoeScale * body);
  slot("outfit", 0, 0, 1);
  slot("wig", 0, 0, head);
  slot("neck", 0, 0, build.shoeScale * body);
  slot("mask", 0, 0.4f * head, head);
  slot("glasses", 0, 0.4f * head, head);
  slot("accesory", 0, 0, build.shoeScale * body);
  slot("gloveLeft", hand.x, -hand.y, 1);
  slot("gloveRight", -hand.x, -hand.y, 1);
  return parts;
}

static std::vector<Vector2> OutlineOfDoll(const DollBuild& build, CharState state) {
  float neck = NeckHeight(build, state), head = build.headScale;
  Vector2 sole = (state == CharState::Sitting ? build.sittingSole : build.sole) * build.scale;
  Vector2 hand = build.hand * build.scale;
  std::vector<Vector2> points;
  for (float side : {-1.f, 1.f}) {
    points.push_back({side * (sole.x + 0.3f * build.scale), neck - sole.y - 0.05f});
    points.push_back({side * (hand.x + 0.12f), neck - hand.y});
    points.push_back({side * 0.64f * head, neck + 0.75f * head});
    points.push_back({side * 0.34f * head, neck + 1.12f * head});
  }
  return ConvexHull::MakeConvexHull(points);
}

void TYECharacterDataHolder::DeriveLayouts() {
  if (std::exchange(isDerived, true)) return;
  for (auto& build : builds) {
    for (auto gender : {CharacterGender::Male, CharacterGender::Female}) {
      for (auto state : {CharState::Standing, CharState::Sitting, CharState::Sleeping})
        positionInfos.allStates.push_back({build.type, gender, state, LayOutDoll(build, state)});
      statesSprites.push_back({build.type, gender, build.scale, build.sitting, build.standing,
                               OutlineOfDoll(build, CharState::Sitting), OutlineOfDoll(build, CharState::Standing)});
    }
  }
}

void TYECharacterDataHolder::HandleAwake() {
  ManagerSingleton::HandleAwake();
  DeriveLayouts();
}

Ref<TYECharacterDataHolder> TYECharacterDataHolder::Get() {
  auto data = Instance() ? Instance() : Resources::Load<TYECharacterDataHolder>("TYECharacterDataHolder");
  if (data) data->DeriveLayouts();
  return data;
}

// ---- Applying

void TYECharacterDataHolder::GetData(TYECharacterController& character) const {
  positionInfos.LoadData(character);
  LoadSprites(character);
  FitToSockets(character);
}

void TYECharacterDataHolder::GetData(TYEShoes& shoes) const {
  auto character = shoes.Character();
  if (!character) return;
  character->charState() == CharState::Sleeping ? shoes.shoesStates.SleepSetup() : shoes.shoesStates.NormalSetup();
  CharacterVisualData& pictures = character->visualData;
  pictures.rightShoe = shoes.shoesStates.RightRenderer;
  pictures.leftShoe = shoes.shoesStates.LeftRenderer;
  GetData(*character);
  pictures.rightShoe = pictures.leftShoe = nullptr;
}

bool TYECharacterDataHolder::StateSave::IsFor(const TYECharacterController& character) const {
  return charType == character.bodyType && charGender == character.gender && charState == character.charState();
}

void TYECharacterDataHolder::PositionInfos::LoadData(TYECharacterController& character) const {
  auto layout = std::ranges::find_if(allStates, [&](auto& each) { return each.IsFor(character); });
  if (layout != allStates.end()) ApplyPose(layout->data, PartsOfDoll(character));
}

std::optional<TYECharacterDataHolder::Pose> TYECharacterDataHolder::PositionInfos::GetDataOnly(
    const TYECharacterController& character, std::string_view name) const {
  auto layout = std::ranges::find_if(allStates, [&](auto& each) { return each.IsFor(character); });
  if (layout == allStates.end()) return {};
  for (auto& entry : layout->data) {
    if (!entry.path.empty() && entry.path.back() == name)
      return Pose{entry.localPosition, entry.localRotation.EulerAngles(), entry.localScale};
  }
  return {};
}

const TYECharacterDataHolder::SpritesSave* TYECharacterDataHolder::FindSprites(CharacterBodyType type,
                                                                               CharacterGender gender) const {
  auto found = std::ranges::find_if(statesSprites,
                                    [&](auto& each) { return each.charType == type && each.charGender == gender; });
  return found == statesSprites.end() ? nullptr : &*found;
}

void TYECharacterDataHolder::LoadSprites(TYECharacterController& character) const {
  const SpritesSave* body = FindSprites(character.bodyType, character.gender);
  if (!body) return;
  CharacterVisualData& pictures = character.visualData;
  pictures.sitSprite = body->sitting;
  pictures.standSprite = body->standing;
  if (pictures.bodyRenderer) pictures.bodyRenderer->transform.SetLocalScale({body->scale, body->scale, body->scale});
  auto outline = character.GetComponent<PolygonCollider>();
  if (!outline) return;
  outline->SetPathCount(1);
  outline->SetPath(0, character.charState() == CharState::Sitting ? body->sittingPoints : body->standingPoints);
}

// Here and not in their prefab, since somebody may be given another body.
void TYECharacterDataHolder::FitToSockets(TYECharacterController& character) const {
  using enum TYTagsDefinitions::DefaultSocketTags;
  auto build = std::ranges::find(builds, character.bodyType, &Build::type);
  auto toy = character.DraggableObject();
  if (build == builds.end() || !toy) return;
  // They feel for seats with their hips and legs, and with the same box in each posture, or they would sit down and get
  // up in turn at its edge.
  float standing = NeckHeight(*build, CharState::Standing), height = std::max(0.6f * standing, 0.8f);
  toy->Physics()->boxSize = {0.6f, height};
  toy->Physics()->boxOffset = {0, height / 2 + NeckHeight(*build, character.charState()) - standing};
  // A bed's socket lies on the pillow, below the sleeper's neck.
  for (TYSocketTag& entry : toy->socketTags) {
    if (entry.rotate == 0) continue;
    if (entry.socketTag.IsEqual(CharSleepAreaLeft) || entry.socketTag.IsEqual(CharSleepAreaRight))
      entry.offset = {std::copysign(NeckHeight(*build, CharState::Sleeping), entry.rotate), 0.42f * build->headScale};
  }
  std::erase_if(toy->socketTags, [](auto& entry) {
    return entry.socketTag.IsEqual(CharLeftHand) || entry.socketTag.IsEqual(CharRightHand);
  });
  toy->socketTags.insert(toy->socketTags.end(), build->inHands.begin(), build->inHands.end());
}

// ---- Recording

void TYECharacterDataHolder::PositionInfos::SetData(TYECharacterController& character) {
  StateSave layout{character.bodyType, character.gender, character.charState(), RecordPose(PartsOfDoll(character))};
  std::erase_if(allStates, [&](auto& each) { return each.IsFor(character); });
  allStates.push_back(std::move(layout));
}

std::vector<Vector2> TYECharacterDataHolder::GetSpritePointsForPoligon(const Transform& target,
                                                                       const SpriteRenderer& renderer) {
  return OutlineOfPicture(target, renderer);
}

PolygonCollider& TYECharacterDataHolder::UpdatePolygonColliders(Transform& transform, PolygonCollider& collider,
                                                                const std::vector<Ref<SpriteRenderer>>& renderers) {
  collider.SetPathCount(1);
  collider.SetPath(0, OutlineAround(transform, renderers));
  return collider;
}

}
