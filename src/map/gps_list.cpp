#include "map/gps_list.h"

#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "engine/machines/state_machine.h"
#include "map/gps_map.h"
#include "map/gps_map_game.h"
#include "map/gps_map_slider.h"

namespace Tillory::Custom {

// In the list's own units; at its scale that is one unit of the world.
static constexpr float listEntryStep = 0.64f;

void GPSList::OnCreated() {
  listClickable = GetComponentAbove<StateMachine>();
  slider = GetComponentAbove<GPSMapSlider>();
  Core::TYCameraManager::Instance()->onRoomChanged.Add(*this, &GPSList::RoomChanged);
  if (!childs.empty() || !Needs(slider, "a slider above it")) return;
  TakeEntriesOfBuildings();
  childs = GetComponentsBelow<SpriteRenderer>(true);
  defaultPositions.clear();
  for (auto& entry : childs) defaultPositions.push_back(EntryOf(*entry).LocalPosition());
  defaultSliderSize = slider->contentSize;
}

void GPSList::TakeEntriesOfBuildings() {
  auto map = GetComponentAbove<GPSMap>();
  if (!map) return;
  auto buildings = map->GetComponentsBelow<GPSMapGame>(true);
  std::erase_if(buildings, [&](auto& building) {
    return !building->ListEntry() || building->ListEntry()->transform.IsBelow(transform);
  });
  slider->contentSize.y += static_cast<float>(buildings.size());
  float y = static_cast<float>(buildings.size() + 1) * listEntryStep / 2;
  for (auto& building : buildings) {
    Transform& entry = building->ListEntry()->transform;
    entry.SetParent(&transform, false);
    entry.SetLocalPosition({0, y -= listEntryStep, 0});
    auto picture = entry.GetComponentBelow<SpriteRenderer>(true);
    if (!picture || !building->availGame) continue;
    // A tower and a shed both fill their place, wherever their pivots are.
    picture->sprite = building->availGame;
    const Rect& box = picture->sprite->Box();
    float scale = listEntryStep * std::min(1.4f / box.width, 0.9f / box.height);
    picture->transform.SetLocalScale({scale, scale, 1});
    picture->transform.SetLocalPosition(Vector3(box.Center() * -scale));
  }
}

void GPSList::RoomChanged(Core::TYGeneralGameManager::RoomInformations& Info) {
  if (Info.RoomName != GPSMap::roomName && listClickable) listClickable->Send("Close");
}

void GPSList::UpdateSize(int hiddenCount) {
  if (!slider || defaultPositions.size() != childs.size()) return;
  // Those that show close ranks, or the last ones would lie beyond the end of the shortened list.
  auto entries = childs;
  std::ranges::stable_partition(entries, [&](auto& entry) { return entry && EntryOf(*entry).object.IsActiveSelf(); });
  Vector3 shift{0, listEntryStep / 2 * static_cast<float>(hiddenCount), 0};
  for (size_t i = 0; i < entries.size(); ++i) {
    if (entries[i]) EntryOf(*entries[i]).SetLocalPosition(defaultPositions[i] - shift);
  }
  slider->contentSize = {defaultSliderSize.x, defaultSliderSize.y - static_cast<float>(hiddenCount)};
  // It begins at its top, or stands in the middle when all of it is in view.
  Bounds window = slider->Bounds();
  slider->TryToMove({window.center.x, window.center.y - std::max(0.f, slider->contentSize.y - window.size.y) / 2});
}

Transform& GPSList::EntryOf(SpriteRenderer& picture) const {
  Transform* entry = &picture.transform;
  while (entry != &transform && entry->ParentPointer() && entry->ParentPointer() != &transform)
    entry = entry->ParentPointer();
  return *entry;
}

void GPSScreenEdge::OnFrame() {
  Vector3 place = transform.LocalPosition();
  place.x = side * Core::TYCameraManager::Instance()->HalfCameraWidth();
  if (place != transform.LocalPosition()) transform.SetLocalPosition(place);
}

}
