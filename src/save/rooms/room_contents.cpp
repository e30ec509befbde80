#include "save/rooms/room_contents.h"

#include <algorithm>
#include <unordered_map>

#include "core/pool/identifier.h"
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
  std::ranges::sort(things);
  auto known = std::ranges::find(rooms, room.RoomTag.RoomName, &Room::name);
  if (known == rooms.end()) known = rooms.insert(known, {room.RoomTag.RoomName});
  if (known->version == version->number && known->things == things) return;
  // Any of the two files may be the older one.
  version->number = known->version = std::max(known->version, version->number) + 1;
  known->things = std::move(things);
}

bool RoomContents::Knows(std::string_view room) const {
  return std::ranges::find(rooms, room, &Room::name) != rooms.end();
}

std::optional<std::string> RoomContents::WithoutWhatLeft(
    std::string_view room, std::string_view content, const FastSerializer::SceneObjectWrapperSerializer& record) const {
  auto known = std::ranges::find(rooms, room, &Room::name);
  if (known == rooms.end()) return {};
  SceneObject& stand = SceneObject::CreateInactive("Stranger");
  auto& version = stand.AddComponent<TYRoomVersion>();
  auto& identifier = stand.AddComponent<TYIdentifier>();
  record.ReadRoot(version);
  std::optional<std::string> left;
  if (version.number < known->version) {
    std::unordered_map<int32_t, int> places;
    for (int32_t thing : known->things) ++places[thing];
    left = record.Without(identifier, [&] { return places[identifier.ID]-- <= 0; });
    if (!left) left = content;
  }
  DestroyNow(&stand);
  return left;
}

}
