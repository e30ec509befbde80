#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/engine.h"

namespace Tillory::Core {

class TYRoom;

// On all that is saved of a room: grows whenever a thing has come into it or left. Of two rooms the one in which
// something has changed last has the greater number.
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

  const Room* Find(std::string_view room) const;  // nullptr when nothing is saved of it
  std::unordered_map<int32_t, int> CountThings() const;
};

}
