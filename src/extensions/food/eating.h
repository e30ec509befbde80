#pragma once
#include "core/behaviour.h"
#include "core/sound/sound_types.h"
#include "core/toys/tags.h"
#include "engine/drawing/sprite.h"

// What all that is eaten and drunk has in common.
namespace Tillory::Extensions {

inline constexpr std::string_view animalMouthTag = "Animals\\AnimalMouth";
inline constexpr std::string_view plateTag = "Consumables\\Plate";
inline constexpr std::string_view trashCanTag = "Miscs\\TrashCan";

enum class CulteryType : int32_t {
  SPOON,
  FORK,
  KNIFE,
  BIGSPOON,
  BIGFORK,
  BIGKNIFE,
  SMALLSPOON,
  SMALLFORK,
  SMALLKNIFE,
  SLICER
};

// What cutlery takes from.
class TYEIFoodItem {
 public:
  virtual bool CheckType(CulteryType type) const = 0;      // it gets a bite
  virtual bool CheckTypeFood(CulteryType type) const = 0;  // it gets a whole thing
  virtual bool SpawnFood() = 0;
  virtual Ref<Sprite> GetItem(bool silent) = 0;      // takes the bite; none when there is none
  virtual Ref<SceneObject> GetTemplate() const = 0;  // the thing that was just spawned
  virtual Ref<AudioClip> GetFoodSound() const = 0;

 protected:
  ~TYEIFoodItem() = default;
};

class TYEFoodParticle : public TYBehaviour {
 public:
  // A burst of crumbs.
  static void ShowFoodParticle(Vector3 position, int sortingLayerID, int sortingOrder, Color color);
};

bool IsMouth(const TYHovering& region);  // of a person or an animal
// At a mouth, in front of whoever has it.
void ShowCrumbsAt(TYHovering& mouth, Color color);
// One of those that the sound manager has for the kind, or none.
Ref<AudioClip> ConsumingClip(GeneralConsumingSound kind);
// Into a socket, whether the toy has its tag or not. It must lie in no other.
bool PutInto(TYSocket& socket, TYDraggableObject& toy);
// Unlike what is only destroyed, it is neither seen nor saved for the rest of the frame.
void DestroyUnsaved(const Ref<SceneObject>& object);

}
