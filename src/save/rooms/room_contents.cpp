/*
 * Keeps a list of the things in each room, with a version that rises when they change, and reads
 * and writes it as one record. Update compares a room with its entry and writes a new version to
 * both, so that a room's file can later be compared with the list.
 */
#include "save/rooms/room_contents.h"

#include <algorithm>

#include "core/rooms/room.h"
#include "engine/files.h"
#include "engine/json.h"
#include "save/sharing.h"
#include "save/stream/hierarchy.h"

namespace Tillory::Core {

std::string RoomContents::Path() { return TYSharing::MyGameDirectory() + "/Rooms.json"; }

std::unique_ptr<RoomContents> RoomContents::Read() {
  auto contents = New<RoomContents>();
  auto text = Files::ReadOwn(Path(), Files::largestList);
  if (text && !ReadRecord(contents->Class(), contents.get(), *text)) LogWarning("Damaged: ", Path());
  return contents;
}

std::string RoomContents::Text() const { return WriteRecord(Class(), const_cast<RoomContents*>(this)); }

void RoomContents::Update(TYRoom& room) {
  auto version = room.SaveHierarchy->GetComponent<TYRoomVersion>();
  if (!version) version = room.SaveHierarchy->AddComponent<TYRoomVersion>();
  auto things = FastSerializer::SceneObjectWrapperSerializer::NumbersBelow(*room.SaveHierarchy);
  // Sorted, so that the same things in another order count as no change.
  std::ranges::sort(things);
  auto known = std::ranges::find(rooms, room.RoomTag.RoomName, &Room::name);
  if (known == rooms.end()) known = rooms.insert(known, {room.RoomTag.RoomName});
  if (known->version == version->number && known->things == things) return;
  // Any of the files may be the older one.
  int32_t latest = std::max(version->number, std::ranges::max_element(rooms, {}, &Room::version)->version);
  // With 4 in the room and 6 as the highest on the list, both become 7; the cap keeps a full
  // counter from overflowing.
  version->number = known->version = std::min(latest, INT32_MAX - 1) + 1;
  known->things = std::move(things);
}

// The pointer lasts only until the list of rooms changes, and Update may add to it.
auto RoomContents::Find(std::string_view room) const -> const Room* {
  auto known = std::ranges::find(rooms, room, &Room::name);
  return known == rooms.end() ? nullptr : &*known;
}

// A number found twice in one room and once in another counts 3.
std::unordered_map<int32_t, int> RoomContents::CountThings() const {
  std::unordered_map<int32_t, int> counts;
  for (auto& room : rooms) {
    for (int32_t thing : room.things) ++counts[thing];
  }
  return counts;
}

}
