/*
 * Keeps the contact pairs, sorted by step into begun, persisting and ended, and a hash set of
 * pairs that ignore each other. See reports a touch, Check names a side whose contacts were looked
 * for, and EndStep ends the pairs of checked sides that weren't seen. DropNews then frees ended
 * pairs for reuse, so the news must be read before it.
 */
#include "engine/physics/contact_table.h"

#include <utility>

namespace Tillory {

// The smaller id fills the upper half, so 7 and 3 give 3 << 32 | 7 in either order. 0 marks a free
// slot.
uint64_t IgnoredPairs::Key(int32_t a, int32_t b) {
  if (a > b) std::swap(a, b);
  return static_cast<uint64_t>(static_cast<uint32_t>(a)) << 32 | static_cast<uint32_t>(b);
}

// Where the key is, or the free slot where it belongs.
size_t IgnoredPairs::Find(uint64_t key) const {
  size_t at = Home(key);
  while (slots[at] != 0 && slots[at] != key) at = (at + 1) & (slots.size() - 1);
  return at;
}

bool IgnoredPairs::Add(int32_t a, int32_t b) {
  uint64_t key = Key(a, b);
  if (!slots.empty() && slots[Find(key)] != 0) return false;
  // At most half the slots are filled, so Find meets a free one: with 64 slots the 33rd pair makes
  // room.
  if ((count + 1) * 2 > slots.size()) MakeRoom();
  slots[Find(key)] = key;
  ++count;
  return true;
}

bool IgnoredPairs::Remove(int32_t a, int32_t b) {
  if (!Has(a, b)) return false;
  // What was pushed on by the removed one moves up.
  size_t mask = slots.size() - 1, hole = Find(Key(a, b));
  for (size_t at = (hole + 1) & mask; slots[at] != 0; at = (at + 1) & mask) {
    // An entry whose home lies after the hole must stay, or Find would miss it. With the hole at
    // 6, an entry at 7 moves if its home is 5 (2 >= 1) and stays if it is 7 (0 < 1).
    if (((at - Home(slots[at])) & mask) < ((at - hole) & mask)) continue;
    slots[hole] = slots[at];
    hole = at;
  }
  slots[hole] = 0;
  --count;
  return true;
}

void IgnoredPairs::MakeRoom() {
  std::vector<uint64_t> old = std::move(slots);
  std::erase_if(old, [this](uint64_t key) {
    return key == 0 || gone.contains(static_cast<int32_t>(key >> 32)) || gone.contains(static_cast<int32_t>(key));
  });
  gone.clear();
  count = old.size();
  size_t size = 64;
  while (size < count * 4) size *= 2;
  slots.assign(size, 0);
  for (uint64_t key : old) slots[Find(key)] = key;
}

ContactPair& ContactTable::See(ContactSide& a, ContactSide& b, bool isTrigger) {
  // A floor touches hundreds of things, each of them a few.
  for (ContactPair* pair : a.pairs.size() < b.pairs.size() ? a.pairs : b.pairs) {
    if ((pair->sides[0] != &a || pair->sides[1] != &b) && (pair->sides[0] != &b || pair->sides[1] != &a)) continue;
    if (pair->isTrigger != isTrigger) continue;
    if (pair->seen != step) {
      pair->seen = step;
      pair->pointCount = 0;
      persisting.push_back(pair);
    }
    return *pair;
  }
  if (unused.empty()) unused.push_back(&pool.emplace_back());
  ContactPair& pair = *unused.back();
  unused.pop_back();
  bool isOrdered = a.id < b.id;
  pair = {.sides = {isOrdered ? &a : &b, isOrdered ? &b : &a}, .isTrigger = isTrigger, .seen = step};
  for (int i = 0; i < 2; ++i) {
    pair.slots[i] = static_cast<int>(pair.sides[i]->pairs.size());
    pair.sides[i]->pairs.push_back(&pair);
  }
  began.push_back(&pair);
  return pair;
}

void ContactTable::Check(ContactSide& side, bool isTrigger) {
  if (side.checked == 0) {
    side.checkedPlace = checked.size();
    checked.push_back(&side);
  }
  side.checked |= 1 << isTrigger;
}

void ContactTable::EndStep() {
  for (ContactSide* side : checked) {
    if (!side) continue;
    int kinds = std::exchange(side->checked, 0);
    // Backwards, as Detach fills the gap with the last pair, which has had its turn.
    for (size_t i = side->pairs.size(); i-- > 0;) {
      ContactPair* pair = side->pairs[i];
      if (pair->seen == step || !(kinds >> pair->isTrigger & 1)) continue;
      Detach(*pair);
      ended.push_back(pair);
    }
  }
  checked.clear();
}

void ContactTable::DropNews() {
  unused.insert(unused.end(), ended.begin(), ended.end());
  for (auto* news : {&began, &persisting, &ended}) news->clear();
}

void ContactTable::Forget(ContactSide& side) {
  DropNews();
  while (!side.pairs.empty()) {
    unused.push_back(side.pairs.back());
    Detach(*side.pairs.back());
  }
  // Emptied, not erased, so that the checkedPlace of other sides stays right.
  if (side.checked != 0) checked[side.checkedPlace] = nullptr;
  side.checked = 0;
  if (side.isIgnoring) ignored.Forget(side.id);
}

void ContactTable::Detach(ContactPair& pair) {
  for (int i = 0; i < 2; ++i) {
    auto& list = pair.sides[i]->pairs;
    ContactPair* last = list.back();
    // The last pair takes over the gap and must learn its new slot, or its own Detach would remove
    // another.
    last->slots[last->sides[1] == pair.sides[i]] = pair.slots[i];
    list[static_cast<size_t>(pair.slots[i])] = last;
    list.pop_back();
  }
}

}
