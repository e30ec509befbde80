/*
 * Records where the parts of a body are and puts them there again, and makes outlines from their
 * pictures. The path written by RecordPose, record and then name, is what ApplyPose looks parts up
 * by, so a pose can be applied to another body with the same names.
 */
#include "extensions/characters/poses.h"

#include "core/shapes/convex_hull.h"

namespace Tillory::Extensions {

void ApplyPose(const std::vector<PartPose>& pose, std::span<const PosedPart> parts) {
  for (auto& entry : pose) {
    if (entry.path.size() != 2) continue;
    auto part = std::ranges::find(parts, entry.path[1], &PosedPart::name);
    // The search goes by name alone and the record is compared on the first hit, so names must be
    // unique among the parts.
    if (part == parts.end() || part->record != entry.path[0] || !part->component) continue;
    Transform& placed = part->component->transform;
    placed.SetLocalPosition(entry.localPosition);
    placed.SetLocalRotation(entry.localRotation);
    placed.SetLocalScale(entry.localScale);
  }
}

std::vector<PartPose> RecordPose(std::span<const PosedPart> parts) {
  std::vector<PartPose> pose;
  for (auto& [record, name, component] : parts) {
    if (!component) continue;
    const Transform& part = component->transform;
    pose.push_back(
        {part.LocalPosition(), part.LocalRotation(), part.LocalScale(), {std::string(record), std::string(name)}});
  }
  return pose;
}

std::vector<Vector2> OutlineOfPicture(const Transform& target, const SpriteRenderer& renderer) {
  if (!renderer.sprite || renderer.sprite->outlines.empty()) return {};
  std::vector<Vector2> points = renderer.sprite->outlines.front();
  Vector2 scale = renderer.transform.LocalScale(), offset = renderer.transform.Position() - target.Position();
  // Scale 0.5 and offset (3, 0) take the point (1, 2) to (3.5, 1).
  for (Vector2& point : points) point = point * scale + offset;
  return points;
}

std::vector<Vector2> OutlineAround(Transform& body, const std::vector<Ref<SpriteRenderer>>& renderers) {
  Quaternion turn = body.Rotation();
  // Offsets are taken in the world, so a tilted body would tilt them; its rotation is put back
  // below.
  body.SetRotation({});
  std::vector<Vector2> points;
  for (auto& renderer : renderers) {
    if (renderer) std::ranges::copy(OutlineOfPicture(body, *renderer), std::back_inserter(points));
  }
  body.SetRotation(turn);
  return ConvexHull::MakeConvexHull(points);
}

}
