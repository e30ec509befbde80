/*
 * Keeps a compact record, a seat, for each enabled renderer and makes the pictures of the cameras
 * from them. Update refreshes the seats of what moved or changed; Show then tests them against a
 * camera's view, sorts what is seen, drops what is hidden or masked away and lets the rest draw.
 * Visibility gathered by regular pictures is held in the seats until TellWhatChanged sends the
 * notices. Sorting groups are expanded recursively, so their members stay together in the order of
 * drawing.
 */
#include "engine/drawing/stage.h"

#include "engine/drawing/draw.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/sprite_mask.h"
#include "engine/objects/boundary.h"

namespace Tillory {

Stage& Stage::Get() {
  static auto* stage = std::make_unique<Stage>().release();  // objects of the last scene leave it at exit
  return *stage;
}

void Renderer::OnEnabled() { Stage::Get().Enter(*this); }
void Renderer::OnDisabled() { Stage::Get().Leave(*this); }

// Seats aren't searched here. The raised counter makes their stored group and mask outdated, and
// Sort looks them up again for those that are seen.
void SortingGroup::OnEnabled() { Stage::Get().NoteGroups(); }
void SortingGroup::OnDisabled() { Stage::Get().NoteGroups(); }

void Stage::Enter(Renderer& renderer) {
  if (renderer.seat >= 0) return;
  renderer.seat = static_cast<int>(seats.size());
  // Starting from the present visibility means that a renderer switched off and on again between
  // two rounds of notices, and still seen, causes none.
  seats.push_back({.renderer = &renderer, .wasSeen = renderer.isVisible});
  renderer.transform.Watch(Transform::Watcher::Drawing);
}

void Stage::Leave(Renderer& renderer) {
  if (renderer.seat < 0) return;
  // The last seat fills the gap, so leaving costs the same however many there are, but seats have
  // no lasting order and pointers to them don't survive it. The leaving renderer's own index is
  // reset only afterwards, because it may itself be the last one.
  seats[renderer.seat] = seats.back();
  seats[renderer.seat].renderer->seat = renderer.seat;
  seats.pop_back();
  renderer.seat = -1;
  if (renderer.isVisible) left.push_back(renderer);
}

std::vector<Ref<Camera>> Stage::Cameras() const {
  auto ordered = cameras;
  // Stable, so cameras of equal depth keep the order in which they were enabled.
  std::stable_sort(ordered.begin(), ordered.end(), [](auto& a, auto& b) { return a->depth < b->depth; });
  return ordered;
}

// The nearest enabled group on an object or above it.
static SortingGroup* FindSortingGroup(const Transform* from) {
  // Starts with the object itself. A null start gives no group, which ends the recursion of
  // MembersOf at the top of the hierarchy.
  for (; from; from = from->ParentPointer()) {
    for (auto& component : from->object.Components()) {
      if (component->IsEnabled() && component->Class().IsA(ClassTable<SortingGroup>::info))
        return static_cast<SortingGroup*>(component.get());
    }
  }
  return nullptr;
}

void Stage::UpdateSeat(Seat& seat) {
  Renderer& renderer = *seat.renderer;
  Bounds box = renderer.Bounds();
  seat.left = box.center.x - box.size.x / 2;
  seat.low = box.center.y - box.size.y / 2;
  seat.right = box.center.x + box.size.x / 2;
  seat.high = box.center.y + box.size.y / 2;
  seat.z = renderer.transform.Position().z;
  seat.layerBit = 1u << renderer.object.Layer();
  seat.rank = SortingLayers::Rank(renderer.layer, renderer.sortingOrder);
  seat.parent = renderer.transform.ParentPointer();
  seat.groupsKnown = groupsChanged;
  seat.group = FindSortingGroup(&renderer.transform);
  renderer.mask = SpriteMask::FindAbove(renderer.transform);
}

void Stage::Update() {
  Transform::TakeMoved(Transform::Watcher::Drawing, moved);
  for (auto& transform : moved) {
    // The object may have been destroyed since it moved.
    if (!transform) continue;
    transform->Position();  // or its next move would go unnoticed
    for (auto& component : transform->object.Components()) {
      if (!component->Class().IsA(ClassTable<Renderer>::info)) continue;
      int place = static_cast<Renderer&>(*component).seat;
      if (place < 0) continue;
      UpdateSeat(seats[place]);
      seats[place].isFresh = true;
    }
  }
  for (auto& seat : seats) {
    // Seats updated in the loop above are skipped once. The others are asked for changes that need
    // no movement, and their rank is read anew because the sprite renderer's change check doesn't
    // look at layer or sorting order.
    if (std::exchange(seat.isFresh, false)) continue;
    if (seat.renderer->TakeChange()) UpdateSeat(seat);
    seat.rank = SortingLayers::Rank(seat.renderer->layer, seat.renderer->sortingOrder);
  }
}

// It is a wall before the view, such as that of a game which is played in front of a room.
bool Stage::HidesAll(const Renderer& renderer, const Rect& view) const {
  const Seat& seat = seats[static_cast<size_t>(renderer.seat)];
  if (seat.left > view.x || seat.low > view.y || seat.right < view.x + view.width || seat.high < view.y + view.height ||
      renderer.mask || renderer.values || &renderer.Class() != &ClassTable<SpriteRenderer>::info)
    return false;
  // The exact class was compared above, so the cast holds; a derived class could draw something
  // else and is refused. A turned sprite is refused as well, because its box may cover the view
  // while its corners leave gaps.
  auto& shown = static_cast<const SpriteRenderer&>(renderer);
  Matrix2D place = renderer.transform.Flat();
  return shown.sprite && shown.color.a >= 1 && !shown.sharedMaterial && place.right.y == 0 && place.up.x == 0 &&
         Pictures::IsSolid(*shown.sprite);
}

void Stage::Show(Camera& camera, bool isRegular, bool isDrawn, const SceneObject* only) {
  if (isDrawn) Texture::DrawAwaited();  // they may be seen in it
  Rect view = camera.View();
  float depth = camera.transform.Position().z;
  // A camera at z -10 with distances 0.3 and 1000 sees from -9.7 to 990. Seats that just touch the
  // view or these limits count as inside.
  float nearest = depth + camera.nearDistance, farthest = depth + camera.farDistance;
  auto mask = static_cast<uint32_t>(camera.cullingMask.bits);
  tilt = TiltedView::Of(camera);
  seen.clear();
  for (auto& seat : seats) {
    bool isOutside = tilt ? !tilt->Sees(*seat.renderer)
                          : seat.left > view.x + view.width || seat.right < view.x || seat.low > view.y + view.height ||
                                seat.high < view.y || seat.z < nearest || seat.z > farthest;
    if (isOutside || !(seat.layerBit & mask)) continue;
    // Marked before anything is drawn and regardless of the object the picture is limited to, so
    // visibility is also known when no picture is made.
    if (isRegular) seat.isSeen = true;
    if (isDrawn && (!only || seat.renderer->transform.IsBelow(only->transform))) seen.push_back(&seat);
  }
  if (!isDrawn || !Screen::OpenGraphics()) return;
  Sort();
  Painter& painter = Painter::Shared();
  const Rect part = camera.PixelRect();
  const Matrix2D worldToView = tilt ? tilt->ToView() : camera.WorldToView();
  ++picture;
  if (!tilt) {
    // Searches from the front for the foremost wall and erases everything behind it. The base of a
    // reverse iterator points one past its element, hence the step back that keeps the wall
    // itself: of A, wall, B only A goes.
    auto wall = std::find_if(sorted.rbegin(), sorted.rend(), [&](auto* renderer) { return HidesAll(*renderer, view); });
    if (wall != sorted.rend()) sorted.erase(sorted.begin(), wall.base() - 1);
  }
  // What lies wholly inside its mask needs none, and what lies outside isn't drawn.
  masks.clear();
  for (auto* renderer : sorted) {
    SpriteMask* mask = tilt ? nullptr : renderer->mask;
    auto effect = SpriteMask::Effect::Shows;
    if (mask) {
      const Seat& seat = seats[static_cast<size_t>(renderer->seat)];
      // Only the part inside the view counts, so a mask that covers just what can be seen of a
      // renderer still counts as covering it.
      Vector2 low{std::max(seat.left, view.x), std::max(seat.low, view.y)};
      Vector2 high{std::min(seat.right, view.x + view.width), std::min(seat.high, view.y + view.height)};
      effect = mask->EffectOn({low.x, low.y, high.x - low.x, high.y - low.y}, only, picture);
    }
    if (effect == SpriteMask::Effect::Hides) continue;
    if (effect == SpriteMask::Effect::Shows) mask = nullptr;
    // All covers are prepared before the painter begins the camera's picture, as the drawing loop
    // below only switches between finished ones.
    if (mask) mask->Prepare(painter, part, worldToView, only, picture);
    // The list is compacted in place: the write position is the number of masks so far and never
    // overtakes the reading. Afterwards the mask at each index belongs to the renderer at the same
    // index.
    sorted[masks.size()] = renderer;
    masks.push_back(mask);
  }
  sorted.resize(masks.size());
  painter.Begin(camera.Target(), part, worldToView);
  if (camera.clear == CameraClear::Color) painter.Clear(camera.backgroundColor);
  painter.tilt = tilt ? &*tilt : nullptr;
  SpriteMask* current = nullptr;
  for (size_t i = 0; i < sorted.size(); ++i) {
    Renderer* renderer = sorted[i];
    // The mask is set only where it differs from that of the renderer before, so neighbours under
    // one mask share it.
    if (std::exchange(current, masks[i]) != masks[i]) painter.SetMask(masks[i] ? masks[i]->cover : MaskCover());
    Guard(renderer, [&] { renderer->Draw(painter); });
  }
  painter.tilt = nullptr;
  painter.End();
}

void Stage::TellWhatChanged() {
  // Changes are collected first and sent last: a handler may switch renderers on or off, which
  // would alter the seats and the list of those that left during the loops.
  std::vector<std::pair<Ref<Renderer>, bool>> changed;
  for (auto& renderer : std::exchange(left, {})) {
    if (!renderer || renderer->seat >= 0) continue;  // gone, or back again
    renderer->isVisible = false;
    changed.push_back({renderer, false});
  }
  for (auto& seat : seats) {
    bool isSeen = std::exchange(seat.isSeen, false);
    if (isSeen == std::exchange(seat.wasSeen, isSeen)) continue;
    seat.renderer->isVisible = isSeen;
    changed.push_back({*seat.renderer, isSeen});
  }
  for (auto& [renderer, isSeen] : changed) {
    if (renderer) renderer->object.Send(isSeen ? Notice::OnSeen : Notice::OnUnseen);
  }
}

// ---- The order of drawing

int Stage::MembersOf(SortingGroup* group) {
  if (!group) return 0;
  // Negative means not yet met in this picture. The group then gets a list of its own, numbered
  // from 1 because list 0 is for renderers without a group, and is entered as one item in the list
  // of the group around it. Groups without a seen renderer never get here.
  if (group->members < 0) {
    groups.push_back(group);
    group->members = static_cast<int>(groups.size());
    if (lists.size() <= groups.size()) lists.emplace_back();
    const Transform& transform = group->transform;
    // Must be finished before a list is accessed, since the recursion may add lists and move them
    // in memory. The search starts at the parent, or the group would find itself.
    int around = MembersOf(FindSortingGroup(transform.ParentPointer()));
    float depth = (tilt ? tilt->Project(transform.Position()) : transform.Position()).z;
    lists[around].push_back({SortingLayers::Rank(group->SortingLayerID(), group->sortingOrder), depth, group->members,
                             nullptr, &transform, transform.ParentPointer(), &group->sibling, &group->place});
  }
  return group->members;
}

void Stage::Sort() {
  if (lists.empty()) lists.emplace_back();
  for (auto* seat : seen) {
    Renderer& renderer = *seat->renderer;
    if (seat->groupsKnown != groupsChanged) {
      seat->groupsKnown = groupsChanged;
      seat->group = FindSortingGroup(&renderer.transform);
      renderer.mask = SpriteMask::FindAbove(renderer.transform);
    }
    // Written in place: there are many of them.
    Item& item = lists[MembersOf(seat->group)].emplace_back();
    item.rank = seat->rank;
    item.z = tilt ? tilt->Depth(renderer) : seat->z;
    item.renderer = &renderer;
    item.transform = &renderer.transform;
    item.parent = seat->parent;
    item.sibling = &seat->sibling;
    item.place = &renderer.place;
  }
  sorted.clear();
  Append(0);
  // The numbers hold for one picture only; left in place, they would make the next one skip
  // entering the groups into their surrounding lists.
  for (auto* group : groups) group->members = -1;
  groups.clear();
}

template <class Iterator, class Order>
static void SortUnlessSorted(Iterator begin, Iterator end, Order isBehind) {
  if (!std::is_sorted(begin, end, isBehind)) std::stable_sort(begin, end, isBehind);
}

void Stage::Append(int members) {
  std::vector<Item>& items = lists[members];
  // Lower ranks draw first, and within a rank the greater z does, so at equal rank z 5 comes
  // before z 2.
  auto isBehind = [](const Item& a, const Item& b) { return a.rank != b.rank ? a.rank < b.rank : a.z > b.z; };
  SortUnlessSorted(items.begin(), items.end(), isBehind);
  // Only where all else is equal the place in the hierarchy matters.
  for (Item *begin = items.data(), *last = begin + items.size(); begin != last;) {
    // The items are sorted already, so the first one not in front of the run's start ends nothing:
    // it is equal in rank and z and joins the run.
    Item* end = begin + 1;
    while (end != last && !isBehind(*begin, *end)) ++end;
    if (end - begin > 1) SortByHierarchy(begin, end);
    begin = end;
  }
  // A group's list is emptied into the result at the group's own position, so nothing from outside
  // can come between its members. No list is added during this recursion, so the reference to the
  // items stays valid.
  for (const Item& item : items) {
    if (item.renderer)
      sorted.push_back(item.renderer);
    else
      Append(item.members);
  }
  items.clear();
}

void Stage::SortByHierarchy(Item* begin, Item* end) {
  if (std::all_of(begin, end, [&](const Item& item) { return item.parent == begin->parent; })) {
    TransformList siblings = HierarchyPlace::Siblings(begin->parent);
    int32_t next = 0;  // is often the right one, when many are new
    for (Item* item = begin; item != end; ++item) {
      // The index found for a picture is stored with its seat or group and is the first guess for
      // the next. If the item before was child 4, child 5 is tried first.
      if (static_cast<size_t>(next) < siblings.size() && siblings[next] == item->transform) *item->sibling = next;
      HierarchyPlace::Find(item->transform, siblings, *item->sibling);
      next = *item->sibling + 1;
    }
    SortUnlessSorted(begin, end, [](const Item& a, const Item& b) { return *a.sibling < *b.sibling; });
  } else {
    // Every place has to be up to date before the first comparison, as the sort reads them in
    // pairs.
    for (Item* item = begin; item != end; ++item) item->place->Update(*item->transform);
    SortUnlessSorted(begin, end, [](const Item& a, const Item& b) { return *a.place < *b.place; });
  }
}

}
