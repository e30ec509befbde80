/*
 * Saves what was baked from each app's folder to a file of its own and takes it back in a later
 * run when its key still fits, and sorts the pictures into groups of those that are seen together.
 * Recall has to run first, because it also builds the table of folders that Remember writes from.
 * A folder that isn't recalled has to be baked anew before Remember. GroupPictures then reads the
 * assets that scenes and settings show, whether they were recalled or just baked, so it needs them
 * complete.
 */
#include "tools/bake/content_apps.h"

#include <filesystem>

#include "engine/content/names.h"

namespace Tillory {

EarlierApps::EarlierApps(std::string out, const ContentFiles& files, std::vector<ContentApp>& apps,
                         ShownBySettings& shown)
    : out(std::move(out)), files(files), apps(apps), shownBySettings(shown) {}

std::string EarlierApps::FileOf(std::string_view folder) const { return Text(out, "/", folder, "app.from"); }

// Another program may have other classes, layers or rules. 0 when it can't be told.
uint64_t EarlierApps::KeyOf(std::string_view folder) const {
  std::error_code error;
  auto linked = std::filesystem::last_write_time("/proc/self/exe", error).time_since_epoch().count();
  // The mark of the shared files is part of every key, so a change to one shared text has all the
  // app folders baked again, while a change in one app's folder leaves the keys of the others as
  // they are.
  return error ? 0 : ContentHash(Text(linked, " ", RegistryMark(), " ", files.MarkOf(""), " ", files.MarkOf(folder)));
}

// Keeps pointers to the scenes and entries for Remember, so no scene may be added to an app after
// this. Scenes need to come with empty rooms, as the recalled ones are appended.
void EarlierApps::Recall() {
  for (auto& app : apps) {
    for (auto& scene : app.scenes) folders[AppFolderOf(app.file->path)].scenes.push_back(&scene);
  }
  for (auto& entry : files.entries) {
    // Rooms are left out because they are baked as parts of scenes. Pictures, sounds and JSON have
    // no text here.
    if (entry->text && !entry->isRoom) folders[AppFolderOf(entry->path)].entries.push_back(entry.get());
  }
  // Shared files belong to no app and are not kept: they are baked in each run.
  folders.erase("");

  for (auto& [name, folder] : folders) {
    const std::string file = ReadWholeFile(FileOf(name));
    ByteReader reader(file);
    // Key and mark stand before the body. The key tells whether the sources are the same, the mark
    // whether the body is whole; a key of 0 fits nothing, so such a folder is baked again.
    auto key = reader.Take<uint64_t>(), mark = reader.Take<uint64_t>();
    if (reader.IsBroken() || key == 0 || key != KeyOf(name) || mark != MarkOf(reader.TakeBytes(reader.Left())))
      continue;
    // Checking the mark used up the reader, so a new one starts behind the two numbers, 16 bytes
    // in.
    reader = ByteReader(std::string_view(file).substr(sizeof key + sizeof mark));
    // Reads what put in Remember writes, in the same order. The body names neither scenes nor
    // entries, so a change to one of the two has to be made in the other.
    auto take = [&](std::string& baked, CarriedClasses& carried, ShownAssets& shown) {
      baked = reader.TakeText();
      for (uint32_t classes = reader.TakeCount(); classes > 0; --classes) carried.insert(reader.Take<uint16_t>());
      for (uint32_t assets = reader.TakeCount(); assets > 0; --assets) {
        // Assets are stored by path, as pointers don't outlast a run. At throws for an unknown
        // path, but the key covers the paths in this folder and the shared ones.
        auto& rooms = shown[files.At(std::string(reader.TakeText()))];
        for (uint32_t count = reader.TakeCount(); count > 0; --count) rooms.emplace(reader.TakeText());
      }
    };
    for (auto* scene : folder.scenes) {
      take(scene->baked, scene->carried, scene->shown);
      for (uint32_t count = reader.TakeCount(); count > 0; --count) scene->rooms.emplace_back(reader.TakeText());
    }
    for (auto* entry : folder.entries) take(entry->baked, entry->carried, shownBySettings[entry]);
    recalled.insert(name);
  }
}

bool EarlierApps::IsRecalled(std::string_view path) const { return recalled.contains(AppFolderOf(path)); }

void EarlierApps::Remember() const {
  for (auto& [name, folder] : folders) {
    if (recalled.contains(name)) continue;
    ByteWriter body, file;
    auto put = [&](const std::string& baked, const CarriedClasses& carried, const ShownAssets& shown) {
      body.PutText(baked);
      body.Put(static_cast<uint32_t>(carried.size()));
      for (uint16_t number : carried) body.Put(number);
      body.Put(static_cast<uint32_t>(shown.size()));
      for (auto& [asset, rooms] : shown) {
        body.PutText(asset->path);
        body.Put(static_cast<uint32_t>(rooms.size()));
        for (auto& room : rooms) body.PutText(room);
      }
    };
    for (auto* scene : folder.scenes) {
      put(scene->baked, scene->carried, scene->shown);
      body.Put(static_cast<uint32_t>(scene->rooms.size()));
      for (auto& room : scene->rooms) body.PutText(room);
    }
    for (auto* entry : folder.entries) put(entry->baked, entry->carried, shownBySettings[entry]);
    // The key says nothing of other apps' folders. An app that names something there gets 0, or a
    // change over there would go unnoticed.
    file.Put(files.NamesOtherApps(name) ? uint64_t{0} : KeyOf(name));
    // The body is written apart from the file, since its mark has to be known before it and stand
    // in front of it.
    file.Put(MarkOf(body.bytes));
    WriteIfChanged(FileOf(name), file.bytes + body.bytes);
  }
}

// "people  travels", ".  travels with food", "clothes  travels by app", "rewards  with interface", ".  half",
// "board  border 20 20 20 20"
static void ApplyPictureRule(PictureSource& source, const PictureRule& rule, const std::string& shownBy,
                             Faults& faults) {
  const TextLine& line = *rule.line;
  std::string_view what = line.Word(1);
  double left, bottom, right, top;
  if (what == "travels" && line.words.size() == 2) {
    source.picture.textureName = source.picture.name;
    // With all of the innermost folder that is said to travel: a face is drawn at once, however it is sorted.
    std::string folder = rule.path == source.picture.path ? rule.path.substr(0, rule.path.rfind('/')) : rule.path;
    // Of several such rules the longest folder wins: "pictures/people/faces travels" with 29
    // characters beats "pictures/people travels" with 23, in whichever order the lines come.
    source.group = std::max(source.group, folder + " travels", [](auto& a, auto& b) { return a.size() < b.size(); });
  } else if (what == "travels" && line.words.size() == 4 && line.Word(2) == "with") {
    source.picture.textureName = source.picture.name;
    // The same text that a plain "travels" gives for that folder, so both end up in one group.
    source.group = Text("pictures/", line.Word(3), " travels");
  } else if (what == "travels" && line.words.size() == 4 && line.Word(2) == "by" && line.Word(3) == "app") {
    source.picture.textureName = source.picture.name;
    source.group = rule.path + " travels";
    // A picture that only "home/Main/Kitchen" shows gets " by home". One that several scenes show
    // has an empty shownBy and stays in the group without an app.
    if (!shownBy.empty()) source.group += Text(" by ", shownBy.substr(0, shownBy.find('/')));
  } else if (what == "with" && line.words.size() == 3) {
    // Without "travels" the picture keeps its own texture name and only changes its group.
    source.group = Text("pictures/", line.Word(2));
  } else if (what == "half" && line.words.size() == 2) {
    source.scale = 0.5f;
  } else if (what == "border" && line.words.size() == 6 && ReadNumber(line.Word(2), left) &&
             ReadNumber(line.Word(3), bottom) && ReadNumber(line.Word(4), right) && ReadNumber(line.Word(5), top)) {
    source.picture.border = {static_cast<float>(left), static_cast<float>(bottom), static_cast<float>(right),
                             static_cast<float>(top)};
  } else {
    faults.Add(rule.file->file, line.line,
               "a picture \"travels\", lies \"with\" a folder, is baked at \"half\" size or has a \"border 1 2 3 4\"");
  }
}

// The room that alone shows a picture, or else the scene; empty where several scenes do.
static std::map<const ContentEntry*, std::string> FindWhoShows(const std::vector<ContentApp>& apps,
                                                               const ShownBySettings& shownBySettings) {
  std::map<const ContentEntry*, std::string> groups;
  for (auto& app : apps) {
    for (auto& scene : app.scenes) {
      // A copy, because the pictures that settings show are added to it while scene.shown is being
      // walked.
      ShownAssets shown = scene.shown;
      for (auto& [asset, rooms] : scene.shown) {
        auto settings = shownBySettings.find(asset);
        if (settings == shownBySettings.end()) continue;
        for (auto& [picture, none] : settings->second) shown[picture].insert(rooms.begin(), rooms.end());
      }
      for (auto& [picture, rooms] : shown) {
        // What a test app shows doesn't count for the game's pictures, so tests don't change how
        // those are grouped.
        if (app.isForTests && !picture->isForTests) continue;
        auto [known, isNew] =
            groups.emplace(picture, rooms.size() > 1 ? scene.path : scene.path + "/" + *rooms.begin());
        // The emptied entry stays in the map, so a third scene finds it as well and can't claim
        // the picture.
        if (!isNew) known->second.clear();
      }
    }
  }
  return groups;
}

std::vector<PictureSource> GroupPictures(const ContentFiles& files, const std::vector<ContentApp>& apps,
                                         const ShownBySettings& shownBySettings, Faults& faults) {
  std::map<const ContentEntry*, std::vector<const PictureRule*>> rules;
  for (const PictureRule& rule : files.pictureRules) {
    auto pictures = files.PicturesAt(rule.path);
    if (pictures.empty()) faults.Add(rule.file->file, rule.line->line, Text("no picture lies at ", rule.path));
    for (auto* picture : pictures) rules[picture].push_back(&rule);
  }
  auto whoShows = FindWhoShows(apps, shownBySettings);

  std::vector<PictureSource> sources;
  for (auto& entry : files.entries) {
    if (entry->kind != AssetKind::Picture) continue;
    PictureSource& source = sources.emplace_back();
    source.file = entry->file;
    source.picture.path = entry->path;
    source.picture.number = entry->number;
    source.picture.name = entry->Name();
    source.picture.textureName = "SpriteAt-" + source.picture.name;
    // Rules apply in the order in which they were read, so a later one can replace the group of an
    // earlier one. The two fallbacks below only fill a group that no rule has set: first the room
    // or scene that alone shows the picture, then its folder.
    for (auto* rule : rules[entry.get()]) ApplyPictureRule(source, *rule, whoShows[entry.get()], faults);
    if (source.group.empty()) source.group = whoShows[entry.get()];
    if (source.group.empty()) source.group = entry->path.substr(0, entry->path.rfind('/'));
    // Comes last, so that a test picture doesn't share a group with the game's, whichever way the
    // group was found.
    if (entry->isForTests) source.group += " for tests";
  }
  return sources;
}

}
