#pragma once
#include <string>
#include <vector>

#include "engine/engine.h"

namespace Tillory::FastSerializer {
class SceneObjectWrapperSerializer;
}

namespace Tillory::Core {

// Rooms whose files have failed. Things were carried between them and the others.
struct LostRooms {
  // The file of a room that is there, and could not be read. What was carried out of it would be doubled, and what was
  // carried into it lost: nothing is saved until the scene has begun anew.
  static inline std::string unread;

  // What was carried into a room whose file is damaged or old is in none. Of the rooms that are about to be replaced by
  // what was saved, this keeps what is in no record.
  static void Keep(const std::vector<Ref<SceneObject>>& builtRooms,
                   const std::vector<const FastSerializer::SceneObjectWrapperSerializer*>& records);
  static bool AreThingsMissing();  // there are such
  // Somebody who is only here as they were built: a record of their own replaces them.
  static bool IsKept(const Component& person);
  // It goes back to its place once all are here, also those who travel.
  static void GiveBack();
  // What lies so far from all rooms that it would never even fall goes back to its place, too.
  static void FetchFromFarAway();
};

}
