#pragma once
#include <deque>
#include <list>
#include <map>
#include <string>
#include <vector>

#include "tools/bake/content_objects.h"

namespace Tillory {

// The rooms of a scene, and what they needn't say because it follows from their names, walls and doors:
//  - which room it is, how wide, what of it is saved, where the back key leads, and that "tunes/kitchen" is its music;
//  - of a gift or a report, in which room it lies, and of the gifts of days, that the daily window gives them;
//  - of a door "ToKitchen": that it leads into the Kitchen, to where its other side is in view, that both sides open
//    together, and the picture signs/kitchen on it.
// What a room says itself holds. The values must live until the scene is baked.
class RoomPlan {
 public:
  RoomPlan(ContentNodes& roots, Faults& faults);

  const std::vector<std::string>& Names() const { return names; }

 private:
  struct Room;
  struct Door {
    ContentNode* node;
    ContentComponent* navigator;
    Room* room;
    Room* to;
    std::string number;  // of the second pair of doors between two rooms: "2"
    const Door* otherSide = nullptr;
  };
  struct Room {
    std::string name;
    ContentNode* root;
    ContentComponent* component;
    float left = 0, right = 0;  // from its middle
    std::vector<Door> doors;
    bool isLedTo = false;
  };

  void Measure(Room& room);
  void CompleteFamilyRooms();
  void GiveMusic(Room& room);
  void Place();
  void LookThrough(Room& room, ContentNode& node);
  void Join(Door& door);
  void LeadBack();
  void ShowDayGifts(ContentNode& node);
  void Give(ContentNode& owner, ContentComponent& component, std::string_view member, TextValue value,
            const TextFile* from = nullptr);
  Room* Find(std::string_view name);

  Faults& faults;
  std::list<Room> rooms;
  std::vector<std::string> names;
  std::vector<ContentNode*> dayGifts;
  std::deque<TextValue> values;
};

}
