#pragma once
#include <cstdint>
#include <deque>
#include <unordered_set>
#include <vector>

#include "engine/math.h"

namespace Tillory {

struct ContactPair;
class SolverBody;

// A collider as its contacts know it. It must stay in its place until the table has forgotten it.
struct ContactSide {
  int32_t id = 0;  // in order of creation, never used again
  int layer = 0;
  void* owner = nullptr;
  SolverBody* body = nullptr;  // while it is solid
  std::vector<ContactPair*> pairs;
  bool isIgnoring = false;  // has or had ignored pairs
  uint8_t checked = 0;      // bit 0: its solid pairs, bit 1: its trigger pairs
  size_t checkedPlace = 0;
};

// Two colliders that touch; the older one comes first.
struct ContactPair {
  ContactSide* sides[2];
  bool isTrigger;
  uint32_t seen = 0;  // the step that saw it last
  // Of solid pairs, as the last step saw them.
  int pointCount = 0;
  Vector2 points[4];
  Vector2 relativeVelocity;  // of the second as seen from the first, before the impact
  int slots[2];              // where it stands in the lists of its sides
  bool isKnown[2] = {};      // which of them have been told that it began

  ContactSide& Other(const ContactSide& side) const { return *sides[sides[0] == &side]; }
};

// Pairs of colliders whose contacts are ignored, by their ids. Made for millions of them, and for being told the same
// ones again and again.
class IgnoredPairs {
 public:
  bool Add(int32_t a, int32_t b);  // false when it was known
  bool Remove(int32_t a, int32_t b);
  bool Has(int32_t a, int32_t b) const { return !slots.empty() && slots[Find(Key(a, b))] != 0; }
  // The collider is gone; its pairs go when room is needed.
  void Forget(int32_t id) { gone.insert(id); }
  size_t Count() const { return count; }

 private:
  static uint64_t Key(int32_t a, int32_t b);
  size_t Home(uint64_t key) const { return (key * 0x9E3779B97F4A7C15u >> 20) & (slots.size() - 1); }
  size_t Find(uint64_t key) const;
  void MakeRoom();

  std::vector<uint64_t> slots;  // 0 is free
  size_t count = 0;
  std::unordered_set<int32_t> gone;
};

// Which colliders touch, compared from step to step: what changed and changed back between two steps is no news.
class ContactTable {
 public:
  ContactTable() = default;
  ContactTable(const ContactTable&) = delete;

  void BeginStep() { ++step; }
  // The two touch in this step.
  ContactPair& See(ContactSide& a, ContactSide& b, bool isTrigger);
  // This step looks at all pairs of the side that are of this kind: those that it does not see have ended.
  void Check(ContactSide& side, bool isTrigger);
  void EndStep();
  // What the step brought. Read it before any side is forgotten, then drop it.
  std::vector<ContactPair*> began, persisting, ended;
  void DropNews();

  // Takes one away that is about to be destroyed, with all its pairs.
  void Forget(ContactSide& side);

  // One entry for each layer: those that it meets.
  uint32_t layers[32] = {};
  IgnoredPairs ignored;
  bool MayMeet(const ContactSide& a, const ContactSide& b) const {
    return (layers[a.layer] >> b.layer & 1) && !(a.isIgnoring && b.isIgnoring && ignored.Has(a.id, b.id));
  }

 private:
  void Detach(ContactPair& pair);

  uint32_t step = 0;
  std::deque<ContactPair> pool;
  std::vector<ContactPair*> unused;
  std::vector<ContactSide*> checked;
};

}
