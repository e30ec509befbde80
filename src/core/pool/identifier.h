#pragma once
#include "engine/engine.h"

namespace Tillory::Core {

enum class IdentifierFlags : uint8_t { None = 0, FlagsAreSet = 1, ShareItem = 2, GiftItem = 4 };
constexpr IdentifierFlags operator|(IdentifierFlags a, IdentifierFlags b) {
  return static_cast<IdentifierFlags>(static_cast<uint8_t>(a) | static_cast<uint8_t>(b));
}

// What other objects find this one by again after a save, a load or a journey to another app. All copies of one kind
// of pooled object share their ID.
class TYIdentifier : public Behaviour {
 public:
  // What content doesn't number has the number of its place there.
  int32_t ID = object.ContentId();

  void OnCreated();  // makes it known; a load calls it again once it has restored the ID

  void AddFlag(IdentifierFlags flag) { flags = flags | flag; }
  bool HaveFlag(IdentifierFlags flag) const { return (flags | flag) == flags; }
  void UpdateFlagsIfRequired();  // once

  // The first object with that ID, of the transform and all below it, or of the whole scene. Logs every object on the
  // way that has no identifier.
  static Ref<SceneObject> FindFromID(int32_t id, const Ref<Transform>& transform = {});
  static Ref<SceneObject> FindRecurent(const Transform& transform, int32_t id);

 private:
  void OnDestroyed();

  IdentifierFlags flags = IdentifierFlags::None;
  bool added = false;  // the pool knows it
};

// A number that stands for an object with that identifier.
struct TYIdentifierHolder {
  int32_t ObjectID = 0;

  int32_t ID() const { return ObjectID; }
  operator int32_t() const { return ObjectID; }
  bool operator==(const Ref<TYIdentifier>& identifier) const { return identifier && identifier->ID == ObjectID; }
};

}
