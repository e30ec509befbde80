#pragma once
#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "core/start/game_manager.h"
#include "engine/files.h"
#include "engine/json.h"
#include "save/rooms/temporary_files.h"

namespace Tillory::FastSerializer {

// A folder in which the apps of the family lay out media files for each other, and the list of what is there:
//   SharedMedia<&SpritesList::sprites, &SpriteData::texturePath> media{"SharedTextures", "SpriteList.json"};
template <auto records, auto path>
class SharedMedia {
  template <class List, class Record>
  static List ListOf(std::vector<Record> List::*);
  template <class List, class Record>
  static Record RecordOf(std::vector<Record> List::*);

 public:
  using List = decltype(ListOf(records));
  using Record = decltype(RecordOf(records));

  SharedMedia(const char* folder, const char* file) : folderName(folder), listName(file) {}

  // True when this is another folder than before.
  bool Load(bool isSaving) {
    this->isSaving = isSaving;
    std::string before = std::exchange(folder, Core::TYGameManager::SharedFolder() + "/" + folderName);
    list = New<List>();
    places.clear();
    seen.clear();
    tried.clear();
    bytesLeft = mostBytes;
    hasChanged = false;
    if (auto text = Files::Read(folder + "/" + listName, Files::largestList)) Read(*text);
    for (size_t i = 0; i < Records().size(); ++i) places.emplace(Records()[i].hash, i);
    return folder != before;
  }

  bool IsSaving() const { return isSaving; }
  void Save(Core::TempFileHolder& files) {
    isSaving = false;
    if (!std::exchange(hasChanged, false)) return;
    if (!Files::Write(files.AddFile(folder + "/" + listName), WriteRecord(list->Class(), list.get())))
      LogError("Can't write ", folder, "/", listName);
  }

  const Record* Find(uint32_t hash) const {  // nullptr when it isn't on the list
    auto found = places.find(hash);
    return found == places.end() ? nullptr : &Records()[found->second];
  }

  // Somebody may have deleted its file: each save looks once.
  bool IsThere(uint32_t hash) {
    const Record* record = Find(hash);
    if (!record || seen.contains(hash)) return record;
    std::error_code ignored;
    return is_regular_file(std::filesystem::symlink_status(PathOf(*record), ignored)) && seen.insert(hash).second;
  }

  // Any app can write into the list, and its folder may have moved since: only the name of a file counts.
  std::string PathOf(const Record& record) const {
    const std::string& listed = record.*path;
    return folder + "/" + listed.substr(listed.find_last_of("/\\") + 1);
  }

  // What is of use is kept by who asked: each load tries each file once, and not more of them than it has time for.
  std::optional<std::string> ReadFile(const Record& record) {
    if (!tried.insert(record.hash).second) return {};
    auto file = Files::Read(PathOf(record), bytesLeft);
    if (!file) LogWarning("Can't read ", PathOf(record));
    bytesLeft -= file.value_or("").size();
    return file;
  }

  // Writes a file and puts it on the list. Nothing points to it before the list is saved.
  void Add(Record record, const std::string& name, std::string_view file) {
    record.*path = folder + "/" + name;
    Put(std::move(record), Files::Write(record.*path, file));
  }
  // The same along with the other files of a save, which costs much less.
  void Add(Record record, const std::string& name, std::string_view file, Core::TempFileHolder& files) {
    record.*path = folder + "/" + name;
    Put(std::move(record), Files::WriteUnsynced(files.AddFile(record.*path), file));
  }

 private:
  void Put(Record&& record, bool isWritten) {
    if (!isWritten) return LogError("Can't write ", record.*path);
    auto [place, isNew] = places.emplace(record.hash, Records().size());
    if (isNew) Records().emplace_back();
    Records()[place->second] = std::move(record);
    hasChanged = true;
  }

  // One entry that can't be read costs only itself.
  void Read(const std::string& text) {
    // A start must not wait for longer lists: that is some 20,000 entries.
    if (std::count(text.begin(), text.end(), ',') > 100'000) return LogError("Too long: ", folder, "/", listName);
    const Json json = ParseJson(text);
    auto all = json.find(list->Class().fields[0].name);
    if (!json.is_object() || all == json.end()) return LogError("Damaged: ", folder, "/", listName);
    for (const Json& entry : *all) {
      Record record;
      if (ReadRecord(record, entry.dump(-1, ' ', false, Json::error_handler_t::replace))) Records().push_back(record);
    }
  }

  std::vector<Record>& Records() const { return (*list).*records; }

  static constexpr size_t mostBytes = 128 << 20;  // thirty times what four apps have together

  const char *folderName, *listName;
  std::string folder;
  std::unique_ptr<List> list = New<List>();
  std::unordered_map<uint32_t, size_t> places;
  std::unordered_set<uint32_t> seen;   // whose files are there
  std::unordered_set<uint32_t> tried;  // whose files were read
  size_t bytesLeft = mostBytes;
  bool hasChanged = false, isSaving = false;
};

}
