#include "save/travel/travelling.h"

#include "engine/content/baked.h"
#include "engine/content/resources.h"
#include "engine/objects/registry.h"

namespace Tillory::Core {

// What all things are made of, also those of later apps, and what code adds to toys and people if a save holds it: the
// random child finds what is missing here.
static constexpr std::string_view plainClasses[] = {"Transform",
                                                    "RigidBody",
                                                    "CapsuleCollider",
                                                    "EdgeCollider",
                                                    "PolygonCollider",
                                                    "HingeJoint",
                                                    "TargetJoint",
                                                    "DistanceJoint",
                                                    "AudioSource",
                                                    "WorldText",
                                                    "SpriteMask",
                                                    "ParticleRenderer",
                                                    "TYELimitSocketInteractionToOne",
                                                    "TYCMallMaskOrder"};  // the boutique's baskets in older saves

static std::vector<bool> ReadTravellingClasses() {
  std::vector<bool> all(ClassInfo::All().size());
  const std::string list = ReadBaked(Resources::Folder() + "/travelling");
  for (ByteReader reader(list); reader.Left() > 0;) {
    if (auto number = reader.Take<uint16_t>(); number < all.size()) all[number] = true;
  }
  for (auto name : plainClasses) all[ClassInfo::Find(name)->first] = true;
  return all;
}

bool MayTravel(const ClassInfo& type) {
  static const std::vector<bool> all = ReadTravellingClasses();
  return all[type.first];
}

}
