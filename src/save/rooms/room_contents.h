#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/engine.h"

namespace Tillory::FastSerializer {
class SceneObjectWrapperSerializer;
}

namespace Tillory::Core {

class TYRoom;

// On all that is saved of a room: grows whenever a thing has come into it or left.
class TYRoomVersion : public Behaviour {
 public:
  int32_t number = 0;
};

// What each of this app's rooms held when it was saved last, in a file that takes its place together with theirs. So a
// room's file from an earlier save, out of a backup for one, shows: it holds what has left since, and that lies in
// another room, too.
class [[not_saved]] RoomContents : public Object {
 public:
  struct Room {
    std::string name;
    int32_t version = 0;
    std::vector<int32_t> things;  // their numbers; copies share that of their original
  };
  std::vector<Room> rooms;

  static std::string Path();
  static std::unique_ptr<RoomContents> Read();  // empty when there is none, or none that can be read
  std::string Text() const;

  // Before the room is written.
  void Update(TYRoom& room);

  // Whether something is saved of a room.
  bool Knows(std::string_view room) const;
  // Of a record from an earlier save: the same without what has left since. None when it is as new as this.
  std::optional<std::string> WithoutWhatLeft(std::string_view room, std::string_view content,
                                             const FastSerializer::SceneObjectWrapperSerializer& record) const;
};

}
