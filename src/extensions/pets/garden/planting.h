#pragma once
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

// What plants have in common, and what seed bags and seed boxes do alike.
namespace Tillory::Extensions {

// A plant that scissors trim. They find it by a collider on the layer Default, on its object or below it.
class ITrimmable {
 public:
  virtual ~ITrimmable() = default;
  virtual bool WaitsForScissors() const = 0;  // it is grown, and hasn't been trimmed
  virtual void Trim() = 0;                    // after three snips
};

// The jolts with which a plant shows that it has grown. What is jolted has its full size before and after.
class Jolts {
 public:
  // At its end the method of that name is called on the plant.
  void Start(SceneObject& part, float seconds, Ref<SceneObject> plant = {}, std::string_view method = {});
  void Settle();  // all are over at once, and call nothing

 private:
  std::vector<Ref<SceneObject>> parts;
};

// Unless it is watered again, the method of that name is called when the time is up.
void PutOffWithering(Component& plant, std::string_view method, float seconds);
void GrowBy(Transform& part, const Vector3& step);
// One step for all that grows in that soil.
void WaterPlants(TYSocket& soil);
// Heard from where it stands.
void PlaySoundAt(Component& place, const Ref<AudioClip>& clip);

inline constexpr float sowingAngle = 130;
// Downwards, from something that is tipped to that angle.
void ScatterSeeds(const Ref<TYEInstantiateParticleSystem>& seeds);
// Returns for how many seconds; 0 without an effect.
float Burst(const Ref<TYEInstantiateParticleSystem>& effect);
void ShowPictures(TYDraggableObject& toy, bool areShown);
void SetTouchable(TYDraggableObject& toy, bool isTouchable);

}
