#pragma once
#include <map>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "tools/bake/content_files.h"
#include "tools/bake/content_objects.h"
#include "tools/bake/pictures.h"

// Apps while they are baked.
namespace Tillory {

// The path of each object's number, and where the object is written.
using ObjectIds = std::vector<std::tuple<std::string, const std::string*, int>>;

// Pictures, and settings that show some, with the rooms that refer to them.
using ShownAssets = std::map<const ContentEntry*, std::set<std::string>>;
using ShownBySettings = std::map<const ContentEntry*, ShownAssets>;

struct ContentScene {
  std::string path;  // "home/Main"
  const TextLine* line;
  std::string baked;
  ShownAssets shown;
  ObjectIds objectIds;
  std::vector<SceneText> texts;
  std::vector<std::string> rooms;
  CarriedClasses carried;
};

struct ContentApp {
  std::string name, title, package;
  std::string host, id;  // of an extension: the app that runs it, and what that calls it
  static constexpr int last = 100;
  int order = last;
  const TextFile* file;
  bool isForTests = false;
  std::vector<ContentScene> scenes;

  bool IsExtension() const { return !host.empty(); }
};

// What was made of each app's folder the last time. It holds while this program, the folder's texts and the shared ones
// are the same, and no file has come or gone in either.
class EarlierApps {
 public:
  EarlierApps(std::string out, const ContentFiles& files, std::vector<ContentApp>& apps, ShownBySettings& shown);

  // Fills in the scenes and entries of the apps that haven't changed.
  void Recall();
  bool IsRecalled(std::string_view path) const;
  bool IsEmpty() const { return recalled.empty(); }
  // After a bake without faults.
  void Remember() const;

 private:
  struct Folder {
    std::vector<ContentScene*> scenes;
    std::vector<ContentEntry*> entries;
  };
  std::string FileOf(std::string_view folder) const;
  uint64_t KeyOf(std::string_view folder) const;

  std::string out;
  const ContentFiles& files;
  std::vector<ContentApp>& apps;
  ShownBySettings& shownBySettings;
  std::map<std::string_view, Folder> folders;
  std::set<std::string_view> recalled;
};

// All pictures, with what their lists say of them, in groups of those that are seen together.
std::vector<PictureSource> GroupPictures(const ContentFiles& files, const std::vector<ContentApp>& apps,
                                         const ShownBySettings& shownBySettings, Faults& faults);

}
