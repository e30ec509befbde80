/*
 * Bakes the extensions of apps apart from the apps themselves, and packs each into a scene bundle
 * and a data bundle in its host's folder. Check must come first, because it fills
 * extensionFolders, by which PutEntries tells whose an asset is. BakeOwn then leaves pictures and
 * sounds in a work folder, and Write packs what it finds there through PackData.
 */
#include "tools/bake/extensions.h"

#include <filesystem>

#include "engine/content/bundle.h"
#include "engine/content/names.h"

namespace Tillory {

namespace fs = std::filesystem;

// Any folder that isn't an extension's counts as "", so asking with "" lists all that belongs to
// no extension. Rooms are left out. The number of entries comes first, then the fields of each in
// a fixed order, which the reader must share.
void PutEntries(const ContentFiles& files, std::string_view extensionFolder, ByteWriter& index) {
  std::vector<const ContentEntry*> listed;
  for (auto& entry : files.entries) {
    std::string_view folder = AppFolderOf(entry->path);
    if (!files.extensionFolders.contains(folder)) folder = "";
    if (!entry->isRoom && folder == extensionFolder) listed.push_back(entry.get());
  }
  index.Put(static_cast<uint32_t>(listed.size()));
  for (auto* entry : listed) {
    index.PutText(entry->path);
    index.Put(entry->number);
    index.Put(entry->kind);
    index.Put(static_cast<uint16_t>(entry->type ? entry->type->first : 0));
    index.PutText(entry->baked);
  }
}

void ExtensionBaker::Check() {
  for (auto& extension : apps) {
    if (!extension.IsExtension()) continue;
    // Only notes the fault and goes on, so one bake can tell all that is wrong with an extension.
    auto refuse = [&](std::string why) { faults.Add(extension.file->file, 1, std::move(why)); };
    const std::string_view folder = AppFolderOf(extension.file->path);
    // The id becomes a folder's name and the front of each scene's name.
    if (!Bundle::IsPlainName(extension.id)) refuse("an extension's id has only letters, digits, \"-\" and \"_\"");
    if (!extension.package.empty()) refuse("an extension has no package of its own");
    auto isHost = [&](auto& app) { return app.name == extension.host && !app.IsExtension(); };
    if (std::ranges::none_of(apps, isHost)) refuse("no app is called " + extension.host);
    for (auto& other : apps) {
      if (&other == &extension) continue;
      // Two extensions of one host with the same id would write into the same folder. Under
      // different hosts an id may come twice.
      if (other.host == extension.host && other.id == extension.id) refuse(other.name + " has this id too");
      // Assets are shared out by folder alone, so two apps in one folder couldn't be told apart.
      if (AppFolderOf(other.file->path) == folder) refuse(other.name + " lies in this folder too");
    }
    if (folder.empty()) {
      refuse("an extension has a folder of its own in apps/");
    } else {
      files.extensionFolders.insert(folder);
    }
  }
}

void ExtensionBaker::BakeOwn(std::vector<PictureSource>& pictures, std::vector<SoundSource>& sounds,
                             const BakeCache& cache) {
  for (auto& extension : apps) {
    if (!extension.IsExtension()) continue;
    // Moves the extension's own to the end, keeping the order of both parts, then cuts them off.
    // What is left in the lists after the last extension belongs to no extension.
    auto takeOwn = [&](auto& all, auto pathOf) {
      auto isOthers = [&](auto& each) { return AppFolderOf(pathOf(each)) != AppFolderOf(extension.file->path); };
      auto first = std::stable_partition(all.begin(), all.end(), isOthers);
      std::vector own(first, all.end());
      all.erase(first, all.end());
      return own;
    };
    const std::string work = WorkFolder(extension);
    auto ownPictures = takeOwn(
        pictures, [](auto& source) -> auto& { return source.picture.path; });
    // PackData takes whatever lies in the work folder, so pages of an earlier bake must go when no
    // picture is left.
    if (ownPictures.empty()) fs::remove_all(work + "/pictures");
    if (!ownPictures.empty()) faults.Add(BakePictures(work + "/pictures", std::move(ownPictures), cache));
    fs::create_directories(work);
    faults.Add(BakeSounds(work,
                          takeOwn(
                              sounds, [](auto& source) -> auto& { return source.path; }),
                          cache));
  }
}

// Needs the work folder to exist, which BakeOwn sees to. Files are named by their path inside it,
// with "/" between folders; those ending in ".from" stay behind.
std::string ExtensionBaker::PackData(const ContentApp& extension) const {
  Bundle::Contents contents;
  ByteWriter index;
  index.PutText(AppFolderOf(extension.file->path));
  PutEntries(files, AppFolderOf(extension.file->path), index);
  contents["index"] = std::move(index.bytes);
  const std::string work = WorkFolder(extension);
  for (auto& file : fs::recursive_directory_iterator(work)) {
    if (!file.is_regular_file() || file.path().extension() == ".from") continue;
    contents[file.path().lexically_relative(work).generic_string()] = ReadWholeFile(file.path());
  }
  return Bundle::Pack(contents);
}

std::vector<std::string> ExtensionBaker::Write(const ContentApp& host) const {
  const std::string carried = Text(out, "/", host.name, "/", Bundle::carriedFolder);
  std::vector<std::string> names;
  std::set<fs::path> folders;
  std::string digests;
  for (auto& extension : apps) {
    if (extension.host != host.name) continue;
    const std::string folder = *folders.insert(carried + "/" + extension.id).first;
    // Where this extension's scenes begin in names, which holds those of all the host's
    // extensions. So names[first] is its own first scene.
    const size_t first = names.size();
    Bundle::Contents scenes;
    for (auto& scene : extension.scenes)
      scenes[names.emplace_back(Text(extension.id, "/", scene.line->Word(1)))] = scene.baked;
    for (auto& [file, bytes] : {std::pair{Bundle::sceneFile, Bundle::Pack(scenes, names[first])},
                                std::pair{Bundle::dataFile, PackData(extension)}}) {
      WriteIfChanged(Text(folder, "/", file), bytes);
      WriteIfChanged(Text(folder, "/", file, Bundle::manifestEnding), Bundle::Manifest(bytes));
      digests += Text(Bundle::Digest(bytes), "  ", extension.id, "/", file, "\n");
    }
  }

  const std::string digestsPath = Text(out, "/", host.name, "/", Bundle::digestsFile);
  // No digests means that this host has no extensions, and an old list must not stay.
  if (digests.empty()) fs::remove(digestsPath);
  if (!digests.empty()) WriteIfChanged(digestsPath, digests);
  std::error_code none;
  // Folders of extensions that are gone are removed. The list is read to its end first, since
  // removing entries while walking through them is unreliable. With the error code, a missing
  // folder counts as an empty one.
  for (auto& folder : std::vector<fs::path>(fs::directory_iterator(carried, none), {})) {
    if (!folders.contains(folder)) fs::remove_all(folder);
  }
  return names;
}

}
