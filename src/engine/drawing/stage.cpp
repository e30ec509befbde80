#include "engine/drawing/stage.h"

#include "engine/drawing/draw.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/screen.h"
#include "engine/objects/boundary.h"

namespace Tillory {

Stage& Stage::Get() {
  static auto* stage = std::make_unique<Stage>().release();  // objects of the last scene leave it at exit
  return *stage;
}

void Renderer::OnEnabled() { Stage::Get().Enter(*this); }
void Renderer::OnDisabled() { Stage::Get().Leave(*this); }

void Stage::Enter(Renderer& renderer) {
  if (renderer.seat >= 0) return;
  renderer.seat = static_cast<int>(seats.size());
  renderer.isMoved = true;
  seats.push_back({0, 0, 0, 0, 0, 0, &renderer, false});
  renderer.transform.Watch(Transform::Watcher::Drawing);
}

void Stage::Leave(Renderer& renderer) {
  if (renderer.seat < 0) return;
  seats[renderer.seat] = seats.back();
  seats[renderer.seat].renderer->seat = renderer.seat;
  seats.pop_back();
  renderer.seat = -1;
  if (renderer.isVisible) left.push_back(renderer);
}

std::vector<Ref<Camera>> Stage::Cameras() const {
  auto ordered = cameras;
  std::stable_sort(ordered.begin(), ordered.end(), [](auto& a, auto& b) { return a->depth < b->depth; });
  return ordered;
}

void Stage::UpdateSeat(Seat& seat) {
  Renderer& renderer = *seat.renderer;
  Bounds box = renderer.Bounds();
  Vector3 low = box.Min(), high = box.Max();
  seat.left = low.x;
  seat.low = low.y;
  seat.right = high.x;
  seat.high = high.y;
  seat.z = box.center.z;
  seat.layerBit = 1u << renderer.object.Layer();
}

void Stage::Update() {
  Transform::TakeMoved(Transform::Watcher::Drawing, moved);
  for (auto& transform : moved) {
    if (!transform) continue;
    transform->Position();  // or its next move would go unnoticed
    for (auto& component : transform->object.Components()) {
      if (!component->Class().IsA(ClassTable<Renderer>::info)) continue;
      static_cast<Renderer&>(*component).isMoved = true;
    }
  }
  for (auto& seat : seats) {
    bool isChanged = seat.renderer->TakeChange();
    if (std::exchange(seat.renderer->isMoved, false) || isChanged) UpdateSeat(seat);
  }
}

void Stage::Show(Camera& camera, bool isRegular, bool isDrawn) {
  Rect view = camera.View();
  float depth = camera.transform.Position().z;
  float nearest = depth + camera.nearDistance, farthest = depth + camera.farDistance;
  auto mask = static_cast<uint32_t>(camera.cullingMask.bits);
  seen.clear();
  for (auto& seat : seats) {
    if (seat.left > view.x + view.width || seat.right < view.x || seat.low > view.y + view.height ||
        seat.high < view.y || seat.z < nearest || seat.z > farthest || !(seat.layerBit & mask))
      continue;
    if (isRegular) seat.isSeen = true;
    if (isDrawn) seen.push_back(seat.renderer);
  }
  if (!isDrawn || !Screen::OpenGraphics()) return;
  sorted.clear();
  Sort(seen, sorted);
  Painter& painter = Painter::Shared();
  painter.Begin(camera.Target(), camera.PixelRect(), camera.WorldToView());
  if (camera.clear == CameraClear::Color) painter.Clear(camera.backgroundColor);
  for (auto* renderer : sorted) renderer->Draw(painter);
  painter.End();
}

void Stage::TellWhatChanged() {
  std::vector<std::pair<Ref<Renderer>, bool>> changed;
  for (auto& renderer : std::exchange(left, {})) {
    if (!renderer || renderer->seat >= 0) continue;  // gone, or back again
    renderer->isVisible = false;
    changed.push_back({renderer, false});
  }
  for (auto& seat : seats) {
    bool isSeen = std::exchange(seat.isSeen, false);
    if (isSeen == seat.renderer->isVisible) continue;
    seat.renderer->isVisible = isSeen;
    changed.push_back({*seat.renderer, isSeen});
  }
  for (auto& [renderer, isSeen] : changed) {
    if (renderer) renderer->object.Send(isSeen ? Notice::OnSeen : Notice::OnUnseen);
  }
}

// ---- The order of drawing

static int64_t SortingRank(int32_t layer, int32_t order) { return (int64_t{SortingLayers::Rank(layer)} << 32) + order; }

// The nearest enabled group on an object or above it.
static SortingGroup* FindSortingGroup(const Transform* from) {
  for (; from; from = from->ParentPointer()) {
    for (auto& component : from->object.Components()) {
      if (component->IsEnabled() && component->Class().IsA(ClassTable<SortingGroup>::info))
        return static_cast<SortingGroup*>(component.get());
    }
  }
  return nullptr;
}

int Stage::MembersOf(SortingGroup* group) {
  if (!group) return 0;
  if (group->members < 0) {
    group->members = static_cast<int>(groups.size()) + 1;
    groups.push_back(group);
    if (lists.size() <= groups.size()) lists.emplace_back();
    int around = MembersOf(FindSortingGroup(group->transform.ParentPointer()));
    lists[around].push_back({SortingRank(group->SortingLayerID(), group->sortingOrder), group->transform.Position().z,
                             &group->order, &group->transform, nullptr, group->members});
  }
  return group->members;
}

void Stage::Sort(const std::vector<Renderer*>& some, std::vector<Renderer*>& result) {
  if (lists.empty()) lists.emplace_back();
  for (auto* renderer : some) {
    lists[MembersOf(FindSortingGroup(&renderer->transform))].push_back(
        {SortingRank(renderer->layer, renderer->sortingOrder), renderer->transform.Position().z, &renderer->order,
         &renderer->transform, renderer, 0});
  }
  Append(0, result);
  for (auto* group : groups) group->members = -1;
  groups.clear();
}

void Stage::Append(int members, std::vector<Renderer*>& result) {
  Items& items = lists[members];
  auto sortUnlessSorted = [](auto begin, auto end, auto isBehind) {
    if (!std::is_sorted(begin, end, isBehind)) std::sort(begin, end, isBehind);
  };
  auto isBehind = [](const Item& a, const Item& b) { return a.rank != b.rank ? a.rank < b.rank : a.z > b.z; };
  sortUnlessSorted(items.begin(), items.end(), isBehind);
  // Only where all else is equal the place in the hierarchy has to be known.
  for (auto begin = items.begin(); begin != items.end();) {
    auto end = begin + 1;
    while (end != items.end() && !isBehind(*begin, *end)) ++end;
    if (end - begin > 1) {
      for (auto item = begin; item != end; ++item) item->place->Update(*item->transform);
      sortUnlessSorted(begin, end, [](const Item& a, const Item& b) { return *a.place < *b.place; });
    }
    begin = end;
  }
  for (const Item& item : items) {
    if (item.renderer)
      result.push_back(item.renderer);
    else
      Append(item.members, result);
  }
  items.clear();
}

// ---- One object against another

namespace {
struct DrawnLevel {
  int64_t rank;
  float z;
  const Transform* transform;
};
}

// Its groups from the outermost in, and last what it shows itself.
static std::vector<DrawnLevel> FindDrawnLevels(const SceneObject& object) {
  std::vector<DrawnLevel> levels;
  auto renderer = object.GetComponent<Renderer>();
  if (!renderer && !object.GetComponent<SortingGroup>()) renderer = object.GetComponentBelow<Renderer>();
  if (renderer) {
    levels.push_back({SortingRank(renderer->SortingLayerID(), renderer->sortingOrder), renderer->transform.Position().z,
                      &renderer->transform});
  }
  const Transform* from = renderer ? &renderer->transform : &object.transform;
  while (auto* group = FindSortingGroup(from)) {
    levels.push_back(
        {SortingRank(group->SortingLayerID(), group->sortingOrder), group->transform.Position().z, &group->transform});
    from = group->transform.ParentPointer();
  }
  std::reverse(levels.begin(), levels.end());
  return levels;
}

int CompareDrawn(const SceneObject& object, const SceneObject& other) {
  auto mine = FindDrawnLevels(object), theirs = FindDrawnLevels(other);
  for (size_t i = 0; i < std::min(mine.size(), theirs.size()); ++i) {
    auto &a = mine[i], &b = theirs[i];
    if (a.transform == b.transform) continue;
    if (a.rank != b.rank) return a.rank > b.rank ? 1 : -1;
    if (a.z != b.z) return a.z < b.z ? 1 : -1;
    HierarchyPlace first, second;
    first.Update(*a.transform);
    second.Update(*b.transform);
    return second < first ? 1 : -1;
  }
  return 0;
}

}
