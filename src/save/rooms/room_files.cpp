// What is saved of each room, one file each, and what is saved apart from them.
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <deque>
#include <functional>
#include <set>

#include "core/pool/identifier.h"
#include "core/rooms/room.h"
#include "core/toys/draggable.h"
#include "engine/files.h"
#include "engine/objects/boundary.h"
#include "save/doubles.h"
#include "save/rooms/lost_rooms.h"
#include "save/rooms/room_contents.h"
#include "save/rooms/room_links.h"
#include "save/rooms/temporary_files.h"
#include "save/rooms/worker.h"
#include "save/sharing.h"
#include "save/stream/hierarchy.h"
#include "save/stream/saved_references.h"
#include "save/travel/supplies.h"
#include "save/travel/travelling.h"

namespace Tillory::Core {

using FastSerializer::ComponentDictionary;
using FastSerializer::SceneObjectWrapperSerializer;
using FastSerializer::SerializationWriter;

static std::string FileOf(const TYRoom& room) {
  return TYSharing::MyGameDirectory() + "/" + room.RoomTag.RoomName + ".roominfo";
}
static bool IsThere(const std::string& path) { return access(path.c_str(), F_OK) == 0 || errno != ENOENT; }

// Two rooms of one name would save over one another.
static bool HasOwnName(const TYRoom& room) {
  return std::ranges::count_if(TYRoom::rooms, [&](auto& other) {
           return other && other->RoomTag.RoomName == room.RoomTag.RoomName;
         }) == 1;
}

bool TYSharing::IsSettled(const TYRoom& room) const {
  return std::ranges::find(settledRooms, &room, &Ref<TYRoom>::Get) != settledRooms.end();
}

// A room that shows how it was built, while there is more of it on the disk, must not be saved.
void TYSharing::SaveGameState(TempFileHolder& files, ActionQueue& queue) {
  // It takes its place before the rooms: whatever keeps one of them from following, it shows.
  std::string contentsFile = files.AddFile(RoomContents::Path());
  auto contents = RoomContents::Read();
  std::string before = contents->Text();
  for (auto& room : std::vector(TYRoom::rooms)) {
    if (!room || !room->SaveHierarchy || !HasOwnName(*room)) continue;
    std::string path = FileOf(*room);
    if (!IsSettled(*room) && IsThere(path)) continue;
    roomTravels = false;
    beforeRoomSave(*room);
    if (!shouldLoad.Ask(*room)) contents->Update(*room);
    SerializationWriter save;
    SceneObjectWrapperSerializer::Serialize(save, *room->SaveHierarchy, roomTravels);
    files.Write(path, std::move(save), queue);
    afterRoomSave(*room);
  }
  std::string text = contents->Text();
  if (text != before && !Files::WriteUnsynced(contentsFile, text))
    throw std::runtime_error("Can't write " + contentsFile);
}

// Other apps write the map's file, too. They bring nothing that it wasn't built of, but for who rides there.
static std::set<const ClassInfo*> sharedRoomsHave;
static bool MayComeIntoSharedRoom(const ClassInfo& type) { return sharedRoomsHave.contains(&type) || MayTravel(type); }

void TYSharing::LoadGameState() {
  if (!loadedFirstTime) Luggage::TakeStock();
  Doubles doubles;
  for (auto& room : TYRoom::rooms) {
    if (room && room->SaveHierarchy && !IsSettled(*room)) doubles.AddSuspects(*room->SaveHierarchy);
  }
  std::vector<Ref<TYRoom>> own, shared;
  for (auto& room : std::vector(TYRoom::rooms)) {
    if (!room) continue;
    if (!HasOwnName(*room)) {
      LogError("Another room is called ", room->RoomTag.RoomName, ", too: neither is saved", *room);
    } else if (shouldLoad.Ask(*room)) {
      shared.push_back(room);
    } else if (!IsSettled(*room)) {
      own.push_back(room);
    }
  }
  LoadRooms(own);
  // Other apps write these as well: a number that stands for a component means something else there.
  for (auto& room : shared) {
    if (room->SaveHierarchy && !IsSettled(*room)) {
      for (auto& part : room->SaveHierarchy->GetComponentsBelow<Component>(true))
        sharedRoomsHave.insert(&part->Class());
    }
    const bool wasThere = IsThere(FileOf(*room));
    LoadRooms({room});
    // A damaged one was put aside. Those of the other apps are alike, and whoever has one hands it out.
    if (wasThere && !IsThere(FileOf(*room))) LoadRooms({room});
  }
  doubles.Remove();
}

namespace {
struct SavedRoom {
  Ref<TYRoom> room;
  std::string content;
  std::optional<SceneObjectWrapperSerializer> record;  // of the content; none when the room stays as it was built
  SceneObjectWrapperSerializer::Components built;
  Ref<SceneObject> before;  // what a shared room had: it stays if the other one lacks something
  bool isShared = false;    // with other apps, which write it as well
  bool isSettled = false, isUnread = false;
  bool lacksThings = false;  // that were in the room when it was left
  int place = INT32_MAX;     // among what lies beside its things: that is drawn behind them, or in front
};
}

static bool PutAside(SavedRoom& save, std::string_view fault) {
  std::string path = FileOf(*save.room);
  LogError("Put aside the damaged ", path, ": ", fault);
  save.record.reset();
  save.lacksThings = true;
  return Files::SetAside(path);
}

// What stands in a room for good has numbers that no other room has.
static bool IsOfAnotherRoom(const SavedRoom& save) {
  std::set<int32_t> fixed;
  for (auto& identifier : save.room->SaveHierarchy->GetComponentsBelow<TYIdentifier>(true)) {
    if (identifier->ID != 0 && !identifier->GetComponentAbove<TYDraggableObject>()) fixed.insert(identifier->ID);
  }
  bool isKnown = fixed.empty();
  SceneObject& stand = SceneObject::CreateInactive("Stranger");
  auto& identifier = stand.AddComponent<TYIdentifier>();
  save.record->Without(identifier, [&] {
    isKnown |= fixed.contains(identifier.ID);
    return false;
  });
  DestroyNow(&stand);
  return !isKnown;
}

// Nothing of the room is touched before its file has proved to be sound.
static bool Read(SavedRoom& save, const RoomContents& contents) {
  const std::string &name = save.room->RoomTag.RoomName, path = FileOf(*save.room);
  bool wasThere = IsThere(path) || contents.Find(name);
  auto content = Files::ReadOwn(path);
  save.lacksThings = wasThere && !content;
  if (!content && errno != ENOENT) {
    LogError("Can't read ", path, ": the room is as it was built, and nothing is saved");
    return false;
  }
  if (!content || TYSharing::Instance().isOutdated.Ask(*save.room)) return true;
  LogInfo("Loading", path);
  save.content = std::move(*content);
  try {
    save.record.emplace(save.content, save.isShared ? &MayComeIntoSharedRoom : nullptr);
    if (!save.isShared && IsOfAnotherRoom(save)) throw FastSerializer::DamagedSave("it is another room's");
  } catch (const FastSerializer::DamagedSave& error) {
    return PutAside(save, error.what());
  }
  return true;
}

// Rooms from different saves hold some things twice, and others not at all. The one that has changed last keeps what it
// holds; the others lose what there are too many of.
static void TakeOutWhatLeft(std::deque<SavedRoom>& saves, const RoomContents& contents) {
  struct Aged {
    int change;  // since the list was written: -1 for a room that is older than that
    int32_t version;
    SavedRoom* save;
  };
  SceneObject& stand = SceneObject::CreateInactive("Stranger");
  auto& version = stand.AddComponent<TYRoomVersion>();
  auto& identifier = stand.AddComponent<TYIdentifier>();
  std::vector<Aged> rooms;
  for (auto& save : saves) {
    auto known = save.record ? contents.Find(save.room->RoomTag.RoomName) : nullptr;
    if (!known) continue;
    version.number = 0;  // saves from before there was a list have none
    save.record->ReadRoot(version);
    rooms.push_back({(version.number > known->version) - (version.number < known->version), version.number, &save});
  }
  if (std::ranges::any_of(rooms, &Aged::change)) {
    std::ranges::stable_sort(rooms, std::greater(), [](auto& room) { return std::pair(room.change, room.version); });
    auto places = contents.CountThings();
    for (auto& [change, number, save] : rooms) {
      // What isn't on the list is newer than that, or has left all rooms.
      auto left = save->record->Without(identifier, [&, isOld = change < 0] {
        auto place = places.find(identifier.ID);
        return place == places.end() ? isOld : place->second-- <= 0;
      });
      save->lacksThings = true;
      if (!left) continue;
      LogWarning("Older than the other rooms: ", FileOf(*save->room));
      save->record.emplace(save->content = std::move(*left));
    }
  }
  DestroyNow(&stand);
}

// They may refer to each other, so each step is done for all of them.
void TYSharing::LoadRooms(const std::vector<Ref<TYRoom>>& rooms) {
  std::deque<SavedRoom> saves;
  auto contents = RoomContents::Read();
  for (auto& room : rooms) {
    if (!room) continue;
    beforeRoomLoad(*room);
    SavedRoom& save = saves.emplace_back(room);
    save.isShared = shouldLoad.Ask(*room);
    Guard(room.Get(), [&] { save.isSettled = Read(save, *contents); });
    save.isUnread = !save.isSettled;
  }
  Guard(nullptr, [&] { TakeOutWhatLeft(saves, *contents); });
  auto forEach = [&](auto step) {
    for (auto& save : saves) {
      if (save.record && !Guard(save.room.Get(), [&] { step(save, save.room->SaveHierarchy); })) save.isSettled = false;
    }
  };
  auto roots = [&] {
    std::vector<Ref<SceneObject>> all;
    for (auto& save : saves) all.push_back(save.room->SaveHierarchy);
    return all;
  };
  std::optional<DistantReferences> distant;
  if (std::ranges::any_of(saves, &SavedRoom::lacksThings)) {
    std::vector<Ref<SceneObject>> built;
    std::vector<const SceneObjectWrapperSerializer*> records;
    forEach([&](SavedRoom& save, Ref<SceneObject>& root) {
      built.push_back(root);
      records.push_back(&*save.record);
    });
    Guard(nullptr, [&] { distant.emplace(roots()); });
    Guard(nullptr, [&] { LostRooms::Keep(built, records); });
  }
  std::vector<Ref<SceneObject>> replaced;
  forEach([&](SavedRoom& save, Ref<SceneObject>& root) {
    if (!save.isShared) replaced.push_back(root);
  });
  Guard(nullptr, [&] { Supplies::Keep(replaced); });
  forEach([](SavedRoom& save, Ref<SceneObject>& root) {
    if (!root) return;
    save.place = root->transform.SiblingIndex();
    save.isShared ? std::swap(save.before, root) : DestroyNow(root);
  });
  ComponentDictionary::Clear();
  forEach([](SavedRoom& save, Ref<SceneObject>& root) {
    root = SceneObject::CreateInactive("SaveHierarchy", &save.room->transform);
    root->transform.SetSiblingIndex(save.place);
    save.built = save.record->Build(*root);
  });
  forEach([](SavedRoom& save, Ref<SceneObject>&) { save.record->Fill(save.built); });
  if (distant) Guard(nullptr, [&] { distant->GiveBack(roots()); });
  forEach([](SavedRoom& save, Ref<SceneObject>& root) {
    if (!save.before) return;
    if (HasAllOf(*save.before, *root)) return DestroyNow(save.before);
    DestroyNow(root);
    root = save.before;
    save.isSettled = PutAside(save, "something is missing in it");
  });
  forEach([](SavedRoom& save, Ref<SceneObject>& root) { save.record->SwitchOn(*root); });
  ComponentDictionary::Clear();
  for (auto& save : saves) {
    if (save.isSettled && !IsSettled(*save.room)) settledRooms.push_back(save.room);
    if (save.isUnread && !IsSettled(*save.room)) LostRooms::unread = FileOf(*save.room);
  }
}

// ---- Apart from the rooms

static std::string StaticsFile() { return TYSharing::MyGameDirectory() + "/Other.data"; }

void TYSharing::SaveStatics(TempFileHolder& files, ActionQueue& queue) {
  if (!areStaticsSettled && IsThere(StaticsFile())) return;
  SerializationWriter save;
  save.WriteBytes(staticSaves.SaveData());
  if (save.Size() > 0) files.Write(StaticsFile(), std::move(save), queue);
}

void TYSharing::LoadStatics() {
  std::string path = StaticsFile();
  auto content = Files::ReadOwn(path);
  if (!content && errno != ENOENT) return LogError("Can't read ", path);
  if (content && !staticSaves.LoadData(*content) && !Files::SetAside(path)) return;
  areStaticsSettled = true;
}

}
