#pragma once
#include "core/touch/sorting.h"
#include "engine/interface/graphic.h"

// What the gift screen, the daily window and their prizes do alike.
namespace Tillory::Core {

inline constexpr int frontmostOrder = 32767;

// Switches off the graphics of a window, which take touches however small it is, and later those very ones on again.
class HiddenGraphics {
 public:
  void SetVisible(const SceneObject& window, bool visible);

 private:
  std::vector<Ref<Graphic>> disabled;
};

void PlayRewardSound(std::string_view name);
// A copy that plays in front of everything, and is gone after so long. None without a template.
Ref<SceneObject> Celebrate(const Ref<SceneObject>& effect, const Vector3& position, float seconds);
// All its sprites, and the groups that they are drawn in.
void PutOnLayer(SceneObject& gift, SpriteLayer layer);
// One more heart, or seven fewer: saved at once.
void AddHearts(int count);

}
