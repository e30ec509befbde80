#pragma once
#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/content/baked.h"
#include "tools/bake/check.h"
#include "tools/bake/sounds.h"
#include "tools/bake/text.h"

namespace Tillory {

struct ContentNode;

// What is wrong, from all threads.
class Faults {
 public:
  void Add(const std::string& file, int line, std::string text);
  void Add(std::vector<BakingError> more);
  // Goes on after a fault, so that one run names them all.
  template <class Work>
  void Attempt(const TextFile& file, int line, Work work) {
    try {
      work();
    } catch (const ContentFault& fault) {
      Add(file.file, fault.line ? fault.line : line, fault.text);
    }
  }
  bool IsEmpty() const { return errors.empty(); }
  // In order, each once.
  std::vector<BakingError> Take();

 private:
  std::vector<BakingError> errors;
  std::mutex adding;
};

// The numbers of the classes that are found on what can be carried, people too, and on all below it.
using CarriedClasses = std::set<uint16_t>;

// Something that others refer to by name.
struct ContentEntry {
  ContentEntry();
  ~ContentEntry();
  std::string_view Name() const { return std::string_view(path).substr(path.rfind('/') + 1); }

  std::string path, file;
  int line = 1;
  int32_t number = 0;
  AssetKind kind = AssetKind::Settings;
  const TextFile* text = nullptr;   // of prefabs, rooms and settings; JSON has none
  const ClassInfo* type = nullptr;  // of settings
  bool isRoom = false;              // a part of scenes, never a template
  bool isForTests = false;
  std::string baked;
  CarriedClasses carried;

  // A prefab by itself, made for the first who refers to it.
  mutable std::atomic<bool> isUsed = false;
  mutable std::once_flag building;
  mutable std::unique_ptr<ContentNode> built;
};

// A line of a pictures.list.
struct PictureRule {
  std::string path;  // of a picture or a folder, in content/
  const TextFile* file;
  const TextLine* line;
};

// All files of the content folders, and what they are called.
class ContentFiles {
 public:
  explicit ContentFiles(Faults& faults);

  // The game is built without what is for tests, so nothing of it can name that.
  void ReadFolder(const std::string& folder, bool isForTests);
  // A line that stands for a file of settings; a file of that path comes before it.
  void AddSettings(const std::string& path, const TextFile& from, const TextLine& line);
  // When all folders are read: gives every entry the number that it keeps for ever.
  void NumberEntries();
  // A number must be the only one, and neither 0 nor -1.
  void CheckNumber(int32_t number, const std::string& what, const std::string& file, int line,
                   std::unordered_map<int32_t, std::string>& known);

  // What a name in a file means, among the entries that fit: the app's own, else the shared one of that path, else the
  // one beside the file. A fault where it could mean two.
  using Fits = std::function<bool(const ContentEntry&)>;
  const ContentEntry* Find(std::string_view name, const TextFile& asking, int line, const Fits& fits) const;
  // "; is it ...?" for a name that means nothing.
  std::string Hint(std::string_view name, const TextFile& asking, const Fits& fits) const;
  const ContentEntry* At(const std::string& path) const { return byPath.at(path); }
  // The pictures at or below a path.
  std::vector<const ContentEntry*> PicturesAt(const std::string& path) const;
  // A fault unless a tags.list has it: a shared one, or one of the file's own app.
  void CheckTag(const std::string& tag, const TextFile& asking, int line) const;

  // Changes with the texts in an app's folder, or the shared ones, and with the paths of all else there.
  uint64_t MarkOf(std::string_view appFolder) const;
  // Whether a name in that folder was found in another app's.
  bool NamesOtherApps(std::string_view appFolder) const { return namingOthers.contains(appFolder); }

  std::vector<std::unique_ptr<ContentEntry>> entries;
  std::vector<std::unique_ptr<TextFile>> texts;
  std::vector<SoundSource> sounds;
  std::vector<PictureRule> pictureRules;
  std::set<std::string_view> extensionFolders;

 private:
  ContentEntry& AddEntry(const std::string& path, AssetKind kind, const std::string& file, int line = 1);
  void ReadText(const std::string& file, const std::string& path, std::string_view kind);
  void ReadList(const TextFile& file);
  void ReadJson(const std::string& file, const std::string& path);
  std::vector<const ContentEntry*> Meanings(std::string_view name, const TextFile& asking, const Fits& fits) const;
  std::string ShortestName(const ContentEntry& entry, const TextFile& asking, const Fits& fits) const;

  Faults& faults;
  bool isReadingTests = false;
  std::map<std::string, const ContentEntry*> byPath;
  std::set<std::pair<std::string_view, std::string>> tags;  // the folder of its app, and the tag
  std::map<std::string_view, uint64_t> marks;               // by the folders of apps
  mutable std::set<std::string_view> namingOthers;
  mutable std::mutex noting;
  std::map<std::string, std::string> moved;  // from moved.list: new path, old path
};

// ", is it ...?" for the name of a class that content can use.
std::string ClassHint(std::string_view name);

}
