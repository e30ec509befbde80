#pragma once
#include <span>

#include "engine/drawing/sprite_renderer.h"

// How the data assets of people and of pets record where the parts of a body are, and put them there again.
namespace Tillory::Extensions {

// A part that a pose moves, and the members that lead to it from its controller: "socketData", "hat".
struct PosedPart {
  std::string_view record, name;
  Ref<Component> component;
};

struct PartPose {
  Vector3 localPosition;
  Quaternion localRotation;
  Vector3 localScale{1, 1, 1};
  std::vector<std::string> path;
};

// Both leave out what the body doesn't have.
void ApplyPose(const std::vector<PartPose>& pose, std::span<const PosedPart> parts);
std::vector<PartPose> RecordPose(std::span<const PosedPart> parts);

// Of one picture, from the target's place.
std::vector<Vector2> OutlineOfPicture(const Transform& target, const SpriteRenderer& renderer);
// One convex outline around several, as if the body stood upright.
std::vector<Vector2> OutlineAround(Transform& body, const std::vector<Ref<SpriteRenderer>>& renderers);

}
