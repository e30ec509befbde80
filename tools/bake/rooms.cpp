/*
 * Adds to the content of a scene what its rooms leave unsaid. The constructor of RoomPlan does the
 * work in passes over one list of rooms: it collects and measures them, sets their places, walks
 * their nodes to gather doors and day gifts, and only then pairs the doors, which LeadBack follows
 * for the back key. The passes hand on what they find through the Room and Door records, and Give
 * writes each result into a component, where Said finds it like something written by hand.
 */
#include "tools/bake/rooms.h"

#include <algorithm>

#include "core/rewards/day_reward.h"
#include "core/rewards/gifts.h"
#include "core/rooms/main_menu.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "services/reports/room_events.h"

namespace Tillory {

using Core::TYRoom;
using Core::TYRoomNavigator;

// Between two rooms that nobody has placed, neither is heard in the other. Cars wait beside the first after the title.
constexpr float gapBetweenRooms = 24, gapForCars = 12;
constexpr float widestRoom = 52;

template <class T>
static ContentComponent* Get(ContentNode& node) {
  auto found = std::ranges::find_if(node.components, [](auto& each) { return each.type->IsA(ClassInfo::Of<T>()); });
  return found == node.components.end() ? nullptr : &*found;
}

// What the content says of a member, or of one in that record; nullptr when it says nothing.
static const TextValue* Said(const ContentComponent& component, std::string_view member, std::string_view field = {}) {
  // The last mention wins, which is why Give puts its own in front. A field is sought in every
  // mention: a RoomTag that says only leftLimit doesn't hide a RoomName said before it.
  const TextValue* said = nullptr;
  for (auto& each : component.members) {
    if (component.type->allFields[each.place]->name != member) continue;
    if (field.empty()) said = each.value;
    for (auto& [name, value] : each.value->fields) {
      if (name == field) said = &value;
    }
  }
  return said;
}

static float SaidNumber(const TextValue* value, float otherwise) {
  double number = otherwise;
  if (value) ReadNumber(value->text, number);
  return static_cast<float>(number);
}

static std::string PathOf(const ContentNode& node) {
  return node.parent ? PathOf(*node.parent) + "/" + node.name : node.name;
}

// "LivingRoom" as files are called: "living-room".
static std::string FileName(std::string_view name) {
  std::string file;
  for (char c : name) {
    const bool isUpper = std::isupper(static_cast<unsigned char>(c));
    if (isUpper && !file.empty()) file += '-';
    file += static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
  }
  return file;
}

static TextValue RoomValue(int line, const std::string& name) {
  return RecordValue(line, {{"RoomName", WordValue(line, name)}});
}

RoomPlan::RoomPlan(ContentNodes& roots, Faults& faults) : faults(faults) {
  for (auto& root : roots) {
    ContentComponent* component = Get<TYRoom>(*root);
    if (!component) continue;
    const TextValue* name = Said(*component, "RoomTag", "RoomName");
    // Doors keep pointers to rooms, so these stand in a list, whose elements don't move. The names
    // follow in the same order, since LookThrough takes names[1] for the second room.
    rooms.push_back({name ? name->text : root->name, root.get(), component});
    names.push_back(rooms.back().name);
  }
  for (Room& room : rooms) Measure(room);
  if (Find("GPS")) CompleteFamilyRooms();
  Place();
  for (Room& room : rooms) LookThrough(room, *room.root);
  // A separate loop, because a door is paired with one in another room: all doors must be
  // gathered, and their vectors must no longer grow once otherSide points into them.
  for (Room& room : rooms) {
    for (Door& door : room.doors) Join(door);
  }
  LeadBack();
  for (auto& root : roots) ShowDayGifts(*root);
}

// The component keeps a pointer to the value, which lives in a deque because adding at its end
// never moves the others. Inserting does move the members, so a SetMember pointer into this
// component is stale afterwards. `from` names the file that the value belongs to when it isn't the
// owner's.
void RoomPlan::Give(ContentNode& owner, ContentComponent& component, std::string_view member, TextValue value,
                    const TextFile* from) {
  const uint16_t place = FindMember(*component.type, member, owner.line);
  // First, so that a record still changes what it names.
  component.members.insert(component.members.begin(),
                           {place, &values.emplace_back(std::move(value)), from ? from : owner.file, nullptr, &owner});
}

RoomPlan::Room* RoomPlan::Find(std::string_view name) {
  auto found = std::ranges::find(rooms, name, &Room::name);
  return found == rooms.end() ? nullptr : &*found;
}

// Of the picture of its walls.
static const TextValue* FindWidth(ContentNode& node) {
  if (ContentNode* wall = node.Find("Walls/Wall")) {
    ContentComponent* picture = Get<SpriteRenderer>(*wall);
    const TextValue* size = picture ? Said(*picture, "size") : nullptr;
    if (size && size->items.size() == 2) return &size->items[0];
  }
  for (auto& child : node.children) {
    if (const TextValue* width = FindWidth(*child)) return width;
  }
  return nullptr;
}

void RoomPlan::Measure(Room& room) {
  ContentNode& root = *room.root;
  const TextValue *left = Said(*room.component, "RoomTag", "leftLimit"),
                  *right = Said(*room.component, "RoomTag", "rightLimit"), *width = nullptr;
  if (!left || !right) width = FindWidth(root);
  if (!width && (!left || !right)) {
    // The fault doesn't end the work: the room goes on with a width of 18, so that the later
    // passes have limits to reckon with and can report their own faults.
    faults.Add(root.file->file, root.line,
               Text(room.name, " has no walls, which say how wide it is: \"- Walls  house/room-45\""));
  }
  // A wall 20 wide gives -10 to 10; with leftLimit said as -5 it is -5 to 10.
  const float half = SaidNumber(width, 18) / 2;
  room.left = SaidNumber(left, -half);
  room.right = SaidNumber(right, half);
  Give(root, *room.component, "RoomTag",
       RecordValue(root.line, {{"RoomName", WordValue(root.line, room.name)},
                               {"leftLimit", WordValue(root.line, Text(room.left))},
                               {"rightLimit", WordValue(root.line, Text(room.right))}}));
  if (!Said(*room.component, "SaveHierarchy") && root.Find("Things")) {
    Give(root, *room.component, "SaveHierarchy", WordValue(root.line, "Things"));
  }
}

// Apps with the town's map have all that a child expects; those of the tests may be quiet, and forget.
void RoomPlan::CompleteFamilyRooms() {
  auto refuse = [&](const Room& room, std::string why) {
    faults.Add(room.root->file->file, room.root->line, room.name + std::move(why));
  };
  for (Room& room : rooms) {
    const bool isFirst = &room == &rooms.front(), isTitle = Get<Core::RoomMainMenu>(*room.root);
    if (isFirst != isTitle) refuse(room, isTitle ? " is the title: it comes first" : " comes before the title");
    if (!isTitle && !Said(*room.component, "SaveHierarchy")) refuse(room, " has no Things: nothing of it is saved");
    if (room.right - room.left > widestRoom) refuse(room, Text(" is wider than ", widestRoom));
    GiveMusic(room);
  }
}

void RoomPlan::GiveMusic(Room& room) {
  if (Said(*room.component, "backgroundAudioInterpolation")) return;
  const int line = room.root->line;
  const std::string name = "tunes/" + (Get<Core::RoomMainMenu>(*room.root) ? "title" : FileName(room.name));
  Give(*room.root, *room.component, "backgroundAudioInterpolation",
       RecordValue(line, {{"soundData", ListValue(line, {RecordValue(line, {{"clip", WordValue(line, name)}})})}}));
}

// Those that stand where the first one does move to the right, to where there is room.
void RoomPlan::Place() {
  // A positive gap demands a distance, and a negative one forgives a touch: rooms from -9 to 9
  // that stand at 0 and 18 share an edge, and with -0.01 they don't overlap.
  auto overlaps = [](const Room& a, const Room& b, float gap) {
    float ax = a.root->baked.position[0], bx = b.root->baked.position[0];
    return ax + a.left < bx + b.right + gap && bx + b.left < ax + a.right + gap;
  };
  std::vector<const Room*> placed, waiting;
  for (Room& room : rooms) {
    const float& x = room.root->baked.position[0];
    auto isInTheWay = [&](auto* other) { return overlaps(room, *other, -0.01f); };
    auto other = std::ranges::find_if(placed, isInTheWay);
    // A room at 0 counts as not yet placed and may wait. One with its own position that lies upon
    // an earlier one is a fault, and stays where it is.
    if (x != 0 && other != placed.end()) {
      faults.Add(room.root->file->file, room.root->line, Text(room.name, " lies upon ", (*other)->name));
    }
    (x == 0 && other != placed.end() ? waiting : placed).push_back(&room);
  }
  for (const Room* room : waiting) {
    float& x = room->root->baked.position[0];
    auto isInTheWay = [&](auto* other) { return overlaps(*room, *other, gapBetweenRooms - 0.01f); };
    // Each step puts the room behind the one in its way and looks at all again, since it may now
    // meet another. It only moves to the right, so this ends; the 0.01 in the test keeps rounding
    // from finding the same room again. Behind a room at 0 with the right limit 9, one with the
    // left limit -10 gets x = 9 + 24 + 10 = 43.
    for (auto other = placed.end(); (other = std::ranges::find_if(placed, isInTheWay)) != placed.end();) {
      x = (*other)->root->baked.position[0] + (*other)->right + gapBetweenRooms - room->left;
    }
    placed.push_back(room);
  }
  if (!Find("GPS") || rooms.size() < 2) return;
  const Room& arrival = *std::next(rooms.begin());
  for (const Room& room : rooms) {
    if (&room == &arrival || !overlaps(room, arrival, gapForCars - 0.01f)) continue;
    faults.Add(
        room.root->file->file, room.root->line,
        Text(room.name, " is too near to ", arrival.name, ": cars wait within ", gapForCars, " units of its ends"));
  }
}

void RoomPlan::LookThrough(Room& room, ContentNode& node) {
  if (ContentComponent* navigator = Get<TYRoomNavigator>(node)) {
    const TextValue* said = Said(*navigator, "goToRoom", "RoomName");
    const bool isNamed = node.name.size() > 2 && node.name.starts_with("To") && std::isupper(node.name[2]);
    std::string_view name = said ? std::string_view(said->text) : isNamed ? std::string_view(node.name).substr(2) : "";
    Room* to = Find(name);
    std::string number;
    if (!to && !said) {
      // Only when no room has the whole name: "ToKitchen2" leads to a room Kitchen2 if there is
      // one, and otherwise to Kitchen as door "2".
      const size_t end = name.find_last_not_of("0123456789") + 1;
      number = name.substr(end);
      to = Find(name = name.substr(0, end));
    }
    if (!said && !isNamed && Get<Core::RoomMainMenu>(*room.root) && rooms.size() > 1) {
      Give(node, *navigator, "goToRoom", RoomValue(node.line, names[1]));  // the title's button
      to = Find(names[1]);
    }
    if (to) to->isLedTo = true;
    if (to && isNamed) {
      room.doors.push_back({&node, navigator, &room, to, number});
    } else if (isNamed && !said) {
      faults.Add(node.file->file, node.line,
                 Text("a door is called To and its room, and no room is called ", name, DidYouMean(name, names)));
    }
  }
  for (ContentComponent* gift : {Get<Core::TYGiftItem>(node), Get<Core::TYDayGiftItem>(node)}) {
    // Gathered in the order of the rooms, and in a room parents before children; ShowDayGifts
    // keeps that order unless the app lists its own.
    if (gift && gift->type->IsA(ClassInfo::Of<Core::TYDayGiftItem>())) dayGifts.push_back(&node);
    if (gift && !Said(*gift, "RoomTag")) Give(node, *gift, "RoomTag", RoomValue(node.line, room.name));
  }
  for (ContentComponent& report : node.components) {
    if (!report.type->IsA(ClassInfo::Of<FB::FB_RoomsEventBase>()) || Said(report, "parameterName")) continue;
    Give(node, report, "parameterName", RoomValue(node.line, room.name));
  }
  for (auto& child : node.children) LookThrough(room, *child);
}

void RoomPlan::Join(Door& door) {
  ContentNode& node = *door.node;
  auto refuse = [&](std::string why) { faults.Add(node.file->file, node.line, std::move(why)); };
  auto isTwin = [&](const Door& other) { return other.to == door.to && other.number == door.number; };
  if (std::ranges::count_if(door.room->doors, isTwin) > 1) {
    return refuse(Text("two doors of ", door.room->name, " lead to ", door.to->name, ": call the second one To",
                       door.to->name, "2, and its other side To", door.room->name, "2"));
  }
  for (Door& other : door.to->doors) {
    // ToKitchen2 in the Hall belongs to ToHall2 in the Kitchen; without the number, two pairs of
    // doors could be joined crosswise.
    if (other.to == door.room && other.number == door.number) door.otherSide = &other;
  }
  if (!door.otherSide) {
    return refuse(Text(door.to->name, " has no door back: To", door.room->name, door.number));
  }

  const int line = node.line;
  if (!Said(*door.navigator, "goToRoom")) Give(node, *door.navigator, "goToRoom", RoomValue(line, door.to->name));
  if (!Said(*door.navigator, "startLocation")) {
    float x = 0;
    // Stops below the root, whose position is the room's place in the scene, while the limits
    // count from the room's middle.
    for (const ContentNode* at = door.otherSide->node; at->parent; at = at->parent) x += at->baked.position[0];
    // A share of the room's width: in a room from -10 to 10, a door at 5 gives 15 / 20 = 0.75.
    const float location = Clamp01((x - door.to->left) / (door.to->right - door.to->left));
    Give(node, *door.navigator, "startLocation", WordValue(line, Text(location)));
  }
  ContentComponent *leaf = Get<Extensions::TYEClickObjectAnimation>(node),
                   *otherLeaf = Get<Extensions::TYEClickObjectAnimation>(*door.otherSide->node);
  if (leaf && otherLeaf && !Said(*leaf, "twins")) {
    const std::string path = PathOf(*door.otherSide->node) + "/TYEClickObjectAnimation";
    Give(node, *leaf, "twins", ListValue(line, {RecordValue(line, {{"target", WordValue(line, path)}})}));
  }
  ContentNode* sign = node.Find("Sign") ? node.Find("Sign") : node.Find("Closed/Sign");
  ContentComponent* picture = sign ? Get<SpriteRenderer>(*sign) : nullptr;
  if (picture && !Said(*picture, "sprite")) {
    // The line is the door's, so the file must be too, even if the sign belongs to another.
    Give(*sign, *picture, "sprite", WordValue(line, "signs/" + FileName(door.to->name)), node.file);
  }
}

// What an object shows first.
static const SetMember* FindPicture(const ContentNode& node) {
  for (auto& component : node.components) {
    if (!component.type->IsA(ClassInfo::Of<SpriteRenderer>())) continue;
    for (auto& member : component.members) {
      if (component.type->allFields[member.place]->name == "sprite") return &member;
    }
  }
  for (auto& child : node.children) {
    const SetMember* picture = child->baked.isActive ? FindPicture(*child) : nullptr;
    if (picture) return picture;
  }
  return nullptr;
}

// Its days without hearts give them in the order of their rooms, or as the app says, and show their pictures.
void RoomPlan::ShowDayGifts(ContentNode& node) {
  for (auto& child : node.children) ShowDayGifts(*child);
  ContentComponent* week = Get<Core::TYDayReward>(node);
  if (!week) return;
  if (const TextValue* items = Said(*week, "items")) {
    // A gift that isn't listed gets the place behind the last item and so comes after the listed
    // ones; among such gifts the stable sort keeps the order of the rooms. With the items b, a the
    // gifts a, b, c become b, a, c. The path is expected in the first field of an item.
    auto place = [&](const ContentNode* gift) {
      auto isOf = [&](auto& item) { return !item.fields.empty() && item.fields[0].value.text == PathOf(*gift); };
      return std::ranges::find_if(items->items, isOf) - items->items.begin();
    };
    std::ranges::stable_sort(dayGifts, {}, place);
  } else {
    std::vector<TextValue> all;
    for (ContentNode* gift : dayGifts) {
      all.push_back(RecordValue(gift->line, {{"target", WordValue(gift->line, PathOf(*gift))}}));
    }
    Give(node, *week, "items", ListValue(node.line, std::move(all)));
  }
  ContentNode* days = node.Find("Days");
  if (!days) return;
  auto gift = dayGifts.begin();
  for (auto& day : days->children) {
    ContentNode* cell = day->Find("Prize");
    ContentComponent* image = cell ? Get<Image>(*cell) : nullptr;
    // A day with its own picture uses up no gift: if the second of three days has one, the first
    // two gifts go to days one and three.
    if (!image || Said(*image, "sprite") || gift == dayGifts.end()) continue;
    // Moves on even when the gift has no picture, so that the days after it stay in step.
    if (const SetMember* picture = FindPicture(**gift++)) {
      Give(*cell, *image, "sprite", *picture->value, picture->file);
    }
  }
}

// The back key leads towards the room after the title, and from there to the title.
void RoomPlan::LeadBack() {
  if (rooms.size() < 2) return;
  for (Room& room : rooms) {
    if (rooms.front().name != "MainMenu" || &room == &rooms.front() || room.isLedTo) continue;
    if (Said(*room.component, "PreviousRoom")) continue;
    faults.Add(room.root->file->file, room.root->line, Text("no door leads to ", room.name));
  }
  // Serves as the queue and as the memory of a search in breadth: a room leads back to the one
  // from which it was first reached, so by the fewest doors. If the Hall has doors to Kitchen and
  // Attic, and the Kitchen one to the Cellar, then the Cellar leads to the Kitchen, and Kitchen
  // and Attic lead to the Hall.
  std::vector<Room*> reached{&*std::next(rooms.begin())};
  auto lead = [](RoomPlan& plan, Room& from, const Room& to) {
    if (Said(*from.component, "PreviousRoom")) return;
    plan.Give(*from.root, *from.component, "PreviousRoom", RoomValue(from.root->line, to.name));
  };
  if (Get<Core::RoomMainMenu>(*rooms.front().root) || !reached[0]->doors.empty())
    lead(*this, *reached[0], rooms.front());
  // By index, because the vector grows inside the loop and iterators into it would not survive.
  for (size_t i = 0; i < reached.size(); ++i) {
    for (Door& door : reached[i]->doors) {
      if (door.to == &rooms.front() || std::ranges::count(reached, door.to)) continue;
      lead(*this, *door.to, *reached[i]);
      reached.push_back(door.to);
    }
  }
}

}
