/*
 * Reads the content folders into entries that are known by their path without the file's ending,
 * and answers what a name in one of the files means. ReadFolder runs for each folder first, then
 * NumberEntries, which needs every path and completes the marks that tell whether an app has
 * changed. After that Find, Hint and CheckTag only look things up, and Find notes under a lock
 * which apps name another's things. What is wrong goes to Faults, or is thrown as a ContentFault
 * that Faults::Attempt turns into an error.
 */
#include "tools/bake/content_files.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>

#include "core/toys/tags.h"
#include "engine/content/names.h"
#include "engine/content/text_asset.h"
#include "tools/bake/animator_text.h"
#include "tools/bake/cache.h"
#include "tools/bake/content_objects.h"
#include "tools/bake/machine_text.h"

namespace Tillory {

void Faults::Add(const std::string& file, int line, std::string text) {
  std::lock_guard lock(adding);
  errors.push_back({file, line, std::move(text)});
}

void Faults::Add(std::vector<BakingError> more) {
  std::lock_guard lock(adding);
  errors.insert(errors.end(), more.begin(), more.end());
}

// Sorting brings equal errors side by side, which unique needs, and makes the order independent of
// the threads that found them. It takes no lock, so the threads have to be done by now. The list
// is empty afterwards.
std::vector<BakingError> Faults::Take() {
  auto key = [](const BakingError& error) { return std::tie(error.file, error.line, error.text); };
  std::sort(errors.begin(), errors.end(), [&](auto& a, auto& b) { return key(a) < key(b); });
  auto isSame = [&](auto& a, auto& b) { return key(a) == key(b); };
  errors.erase(std::unique(errors.begin(), errors.end(), isSame), errors.end());
  return std::exchange(errors, {});
}

// Defined here because the header only declares ContentNode, and the unique_ptr to it needs the
// whole type to destroy it.
ContentEntry::ContentEntry() = default;
ContentEntry::~ContentEntry() = default;

std::string ClassHint(std::string_view name) {
  std::vector<std::string_view> known;
  for (const ClassInfo* type : ClassInfo::All()) {
    // Classes that can't be made are no use in content, so they aren't suggested.
    if (type->make) known.push_back(type->ShortName());
  }
  return DidYouMean(name, known);
}

ContentFiles::ContentFiles(Faults& faults) : faults(faults) {
  for (auto& category : New<Core::TYTagsDefinitions>()->GetDefault()) {
    // Built-in tags lie under the empty app folder, as shared ones do, so every file may use them.
    // A category Food with a tag Cup gives "Food\Cup".
    for (auto& tag : category.socketTypes) tags.emplace("", Text(category.name, '\\', tag.name));
  }
}

// Keeps the slash at the end: "apps/home/Main" gives "apps/home/". A path without a slash gives an
// empty folder.
static std::string FolderOfText(const TextFile& file) { return file.path.substr(0, file.path.rfind('/') + 1); }

void ContentFiles::ReadFolder(const std::string& folder, bool isForTests) {
  // AddEntry, ReadText and AddSettings take the flag from here, and it stays set after the return.
  // Settings that come from a folder's lines have to be added before a folder of the other sort is
  // read.
  isReadingTests = isForTests;
  namespace fs = std::filesystem;
  std::vector<std::string> files;
  for (auto& file : fs::recursive_directory_iterator(folder)) {
    std::string name = file.path().filename();
    bool isHidden = name.starts_with('.') || name.ends_with('~');
    if (file.is_regular_file() && !isHidden) files.push_back(file.path().generic_string());
  }
  // The file system lists files in no certain order. The marks are chained hashes and the entries
  // are baked in this order, so without sorting they could differ from run to run.
  std::sort(files.begin(), files.end());
  // Skips the folder and one slash, whether or not the folder was given with it. With "content"
  // the start is 8, and "content/apps/home/Main.room" becomes "apps/home/Main".
  const size_t start = folder.size() + !folder.ends_with('/');
  for (auto& file : files) {
    std::string kind = fs::path(file).extension();
    std::string path = file.substr(start, file.size() - start - kind.size());
    if (kind == ".svg") {
      AddEntry(path, AssetKind::Picture, file);
    } else if (kind == ".sounds" || kind == ".tune") {
      std::vector<BakingError> errors;
      // One file can hold several sounds, and each becomes an entry with its own line. The entry
      // is made first, since the sound is moved away after it.
      for (auto& sound : ReadSounds(file, path, errors)) {
        AddEntry(sound.path, AssetKind::Sound, file, sound.line);
        sounds.push_back(std::move(sound));
      }
      faults.Add(std::move(errors));
    } else if (kind == ".app" || kind == ".room" || kind == ".prefab" || kind == ".asset" || kind == ".animator" ||
               kind == ".machine" || kind == ".list") {
      ReadText(file, path, kind);
    } else if (kind == ".json") {
      ReadJson(file, path);
    } else if (kind != ".md") {
      faults.Add(file, 1, Text("the game reads no ", kind, " files; content/README.md says which it does"));
    }
  }
}

ContentEntry& ContentFiles::AddEntry(const std::string& path, AssetKind kind, const std::string& file, int line) {
  // Each entry is allocated by itself, so pointers to it stay good while the list grows.
  auto& entry = *entries.emplace_back(std::make_unique<ContentEntry>());
  entry.path = path;
  entry.kind = kind;
  entry.file = file;
  entry.line = line;
  entry.isForTests = isReadingTests;
  // The first entry keeps the path and the second is reported. As endings are cut off, a picture
  // and a prefab of the same name in one folder clash too.
  auto [known, isNew] = byPath.emplace(path, &entry);
  if (!isNew) {
    faults.Add(file, line, Text(path, " is there already: ", known->second->file, ":", known->second->line));
  }
  return entry;
}

static const ClassInfo& FindSettingsClass(const TextFile& file) {
  // Only the outermost lines count here: there has to be a single one, and it holds nothing but
  // the class name.
  if (file.lines.size() != 1 || file.lines[0].words.size() != 1) {
    throw ContentFault(1, "settings are a class name and its members, indented or in the same line");
  }
  const TextLine& line = file.lines[0];
  const ClassInfo* type = ClassInfo::Find(line.Word(0));
  if (!type || type->kind != ClassInfo::AssetClass || !type->make) {
    throw ContentFault(line.line, Text("no settings are of class ", line.Word(0), ClassHint(line.Word(0))));
  }
  return *type;
}

void ContentFiles::ReadText(const std::string& file, const std::string& path, std::string_view kind) {
  const std::string text = ReadWholeFile(file);
  std::vector<BakingError> errors;
  // The mark's key and the entries point into the parsed text, so it is kept in texts for as long
  // as the ContentFiles.
  TextFile& parsed = *texts.emplace_back(std::make_unique<TextFile>(ParseText(file, path, text, errors)));
  faults.Add(std::move(errors));
  parsed.isForTests = isReadingTests;
  uint64_t& mark = marks[AppFolderOf(parsed.path)];
  // The file's name and its text both go in, on top of the files before it, so a renamed file
  // changes the mark as well. Lists and app files count too, as this comes before they return.
  mark = ContentHash(text, ContentHash(file, mark));
  if (kind == ".list") return ReadList(parsed);
  // Nothing refers to an app file by name, so it gets no entry; its text is only kept in texts.
  if (kind == ".app") return;
  // These two have to come before FindSettingsClass, which checks the parsed text as they leave
  // it.
  if (kind == ".animator") ReadAnimator(parsed, faults);
  if (kind == ".machine") ReadMachine(parsed, faults);
  const bool isObject = kind == ".prefab" || kind == ".room";
  ContentEntry& entry = AddEntry(path, isObject ? AssetKind::Prefab : AssetKind::Settings, file);
  entry.text = &parsed;
  entry.isRoom = kind == ".room";
  // After a fault the entry stays, without a type, so names that refer to it are still found and
  // don't cause more errors.
  if (!isObject) faults.Attempt(parsed, 1, [&] { entry.type = &FindSettingsClass(parsed); });
}

void ContentFiles::AddSettings(const std::string& path, const TextFile& from, const TextLine& line) {
  if (byPath.contains(path)) return;
  const TextFile& text =
      *texts.emplace_back(std::make_unique<TextFile>(TextFile{from.file, path, {line}, isReadingTests}));
  ContentEntry& entry = AddEntry(path, AssetKind::Settings, from.file, line.line);
  entry.text = &text;
  faults.Attempt(text, line.line, [&] { entry.type = &FindSettingsClass(text); });
}

// Baked as settings whose only member is the text.
void ContentFiles::ReadJson(const std::string& file, const std::string& path) {
  const std::string text = ReadWholeFile(file);
  try {
    // Parsed only to find mistakes; the text itself is what gets baked.
    static_cast<void>(nlohmann::json::parse(text));
  } catch (const nlohmann::json::parse_error& error) {
    auto end = text.begin() + static_cast<std::ptrdiff_t>(std::min(error.byte, text.size()));
    faults.Add(file, 1 + static_cast<int>(std::count(text.begin(), end, '\n')), error.what());
  }
  // The entry has no text, so EarlierApps doesn't keep it and it is baked in each run. That is why
  // the JSON's contents needn't go into a mark.
  ContentEntry& entry = AddEntry(path, AssetKind::Settings, file);
  entry.type = &ClassInfo::Of<TextAsset>();
  auto fields = entry.type->allFields;
  auto place = std::ranges::find(fields, "text", &FieldInfo::name) - fields.begin();
  ByteWriter writer;
  writer.Put(uint16_t{1});
  // The member is written as its place among all fields of the class, not by name.
  writer.Put(static_cast<uint16_t>(place));
  writer.PutText(text);
  writer.Put(uint16_t{0});
  entry.baked = std::move(writer.bytes);
}

// Facts about many files in one place.
void ContentFiles::ReadList(const TextFile& file) {
  std::string_view name = file.Name();
  // Lines of family.list are let through but not used here. A list with an unknown name gets one
  // fault, and its lines are passed over.
  if (name != "tags" && name != "moved" && name != "pictures" && name != "family") {
    faults.Add(file.file, 1, "the lists are called family.list, tags.list, moved.list and pictures.list");
  }
  for (const TextLine& line : file.lines) {
    if (name == "tags") {
      // A line can hold several tags. They count for the app in whose folder the list lies, or for
      // all files if it lies in none.
      for (auto& word : line.words) tags.emplace(AppFolderOf(file.path), word.text);
    } else if (name == "pictures") {
      // From the list's folder on, which may be spelled out.
      std::string folder = FolderOfText(file), path(line.Word(0));
      // In pictures/pictures.list, "people" becomes "pictures/people", and "pictures/people"
      // stays. The added slash lets the bare "pictures" count as spelled out too. A "." means the
      // list's own folder, and the slash at its end is dropped again.
      if (!(path + "/").starts_with(folder)) path = folder + path;
      if (line.Word(0) == ".") path = folder;
      if (path.ends_with('/')) path.pop_back();
      // The rule points at the line, so the parsed lists may not change from here on.
      pictureRules.push_back({path, &file, &line});
    } else if (name == "moved" && line.words.size() == 2) {
      moved[line.words[0].text] = line.words[1].text;
    } else if (name == "moved") {
      faults.Add(file.file, line.line, "this should read: new/path old/path");
    }
  }
}

void ContentFiles::CheckNumber(int32_t number, const std::string& what, const std::string& file, int line,
                               std::unordered_map<int32_t, std::string>& known) {
  // The caller keeps known and passes the same map for all numbers that have to differ from one
  // another. The first to have a number keeps it.
  auto [other, isNew] = known.emplace(number, what);
  if (!isNew) {
    faults.Add(file, line, Text(what, " has the same number as ", other->second, ": one needs another name"));
  } else if (number == 0 || number == -1) {
    faults.Add(file, line, Text(what, " has the number ", number, ", which means none: it needs another name"));
  }
}

void ContentFiles::NumberEntries() {
  std::unordered_map<int32_t, std::string> known;
  for (auto& entry : entries) {
    auto old = moved.find(entry->path);
    // The number comes from the path, so a moved entry would get another one. A line
    // "rooms/Kitchen rooms/Cook" in moved.list lets it keep the number of "rooms/Cook".
    entry->number = NameHash(old == moved.end() ? entry->path : old->second);
    CheckNumber(entry->number, entry->path, entry->file, entry->line, known);
    uint64_t& mark = marks[AppFolderOf(entry->path)];
    // Brings in pictures, sounds and JSON, whose contents are in no mark, by path and file. The
    // number is mixed in as well, so a changed moved.list shows in the mark of the folder where
    // the entry lies. MarkOf gives its final value only after this.
    mark = ContentHash(entry->path, ContentHash(entry->file, mark + static_cast<uint32_t>(entry->number)));
  }
  for (auto& text : texts) {
    for (const TextLine& line : text->lines) {
      // Checked only now, because the new path may lie in a folder that was read after the list.
      if (!text->file.ends_with("/moved.list") || byPath.contains(std::string(line.Word(0)))) continue;
      faults.Add(text->file, line.line, Text("nothing lies at ", line.Word(0)));
    }
  }
}

// Gathers every entry the name could stand for; Find accepts only a single one. What lies in the
// asking file's app hides what is shared.
std::vector<const ContentEntry*> ContentFiles::Meanings(std::string_view name, const TextFile& asking,
                                                        const Fits& fits) const {
  std::vector<const ContentEntry*> found;
  const ContentEntry* itself = nullptr;
  auto add = [&](const std::string& path, std::optional<AssetKind> kind) {
    auto known = byPath.find(path);
    if (known == byPath.end()) return;
    const ContentEntry* entry = known->second;
    if ((kind && entry->kind != kind) || !fits(*entry) || std::ranges::count(found, entry)) return;
    if (entry->text == &asking) {
      // A file that names its own name usually means another one, such as the shared prefab it
      // builds on. So it is set aside and only counts if nothing else is found.
      itself = entry;
    } else {
      found.push_back(entry);
    }
  };
  for (std::string_view appFolder : {AppFolderOf(asking.path), std::string_view()}) {
    for (AssetKind kind : {AssetKind::Picture, AssetKind::Sound, AssetKind::Settings, AssetKind::Prefab}) {
      for (const std::string& path : PathsOfName(name, kind, appFolder)) add(path, kind);
    }
    if (!found.empty()) break;
  }
  // What most things begin with is the same everywhere: "like tap" beside a bathroom's tap, too.
  bool isBase = found.size() == 1 && name.find('/') == name.npos && found[0]->path == Text("prefabs/", name);
  if (!isBase) add(FolderOfText(asking).append(name), std::nullopt);
  if (found.empty() && itself) found.push_back(itself);
  return found;
}

// Tries ever longer ends of the path until one means this entry alone: for "apps/home/prefabs/tap"
// first "tap", then "prefabs/tap", and so on. If even the full path is ambiguous, it comes back
// with a slash in front.
std::string ContentFiles::ShortestName(const ContentEntry& entry, const TextFile& asking, const Fits& fits) const {
  const std::string whole = "/" + entry.path;
  for (size_t slash = whole.size(); slash > 0;) {
    slash = whole.rfind('/', slash - 1);
    std::string name = whole.substr(slash + 1);
    if (Meanings(name, asking, fits) == std::vector{&entry}) return name;
  }
  return whole;
}

// Returns null for a name that means nothing, so that the caller can word the error, with Hint for
// example. The other mistakes are thrown as a ContentFault.
const ContentEntry* ContentFiles::Find(std::string_view name, const TextFile& asking, int line,
                                       const Fits& fits) const {
  auto found = Meanings(name, asking, fits);
  if (found.empty()) return nullptr;
  if (found.size() > 1) {
    std::string names;
    for (auto* entry : found) names += Text(names.empty() ? "\"" : " or \"", ShortestName(*entry, asking, fits), "\"");
    throw ContentFault(line, Text(name, " can mean two things: write ", names));
  }
  if (found[0]->isForTests && !asking.isForTests) {
    throw ContentFault(line, Text(found[0]->file, " is only for tests, and the game is built without it"));
  }
  const std::string_view own = AppFolderOf(asking.path), other = AppFolderOf(found[0]->path);
  if (!other.empty() && other != own) {
    if (own.empty()) {
      throw ContentFault(line, Text(found[0]->path, " is one app's own: what shared files name lies outside apps/"));
    }
    // extensionFolders is filled from outside and has to be complete before the first Find.
    if (extensionFolders.contains(other)) {
      throw ContentFault(line, Text(found[0]->path, " is an extension's own: it is there only while that is played"));
    }
    // Several threads look up names at once. The note makes EarlierApps store 0 as the app's key,
    // so the app is baked again next time.
    std::lock_guard lock(noting);
    namingOthers.insert(own);
  }
  return found[0];
}

std::string ContentFiles::Hint(std::string_view name, const TextFile& asking, const Fits& fits) const {
  // Those whose path ends like the name; else those of the most similar name, wherever they lie.
  const std::string ending = Text("/", name);
  const std::string_view last = name.substr(name.rfind('/') + 1);
  std::vector<const ContentEntry*> closest;
  size_t least = SIZE_MAX;
  for (auto& entry : entries) {
    if (!fits(*entry)) continue;
    size_t slips = NameDistance(last, entry->Name());
    // Longer names may have more slips: 2 for a name of 4 letters, 3 for one of 7.
    if (slips > 1 + last.size() / 3) continue;
    std::string_view app = AppFolderOf(entry->path);
    bool isForeign = !app.empty() && app != AppFolderOf(asking.path);
    // One slip weighs more than the other two together. The right name in another app, with the
    // same ending, gets 2, while a name with one slip in the own app gets 4 + 1 = 5.
    size_t distance = 4 * slips + 2 * isForeign + !entry->path.ends_with(ending);
    // A closer entry throws out those gathered so far; equally close ones are added, up to four.
    if (distance < least) closest.clear();
    least = std::min(least, distance);
    if (distance == least && closest.size() < 4) closest.push_back(entry.get());
  }
  std::string hint;
  for (auto* entry : closest) {
    hint += Text(hint.empty() ? "; is it \"" : " or \"", ShortestName(*entry, asking, fits), "\"");
  }
  return hint.empty() ? "" : hint + "?";
}

uint64_t ContentFiles::MarkOf(std::string_view appFolder) const {
  auto found = marks.find(appFolder);
  // A folder in which nothing was read has the mark 0.
  return found == marks.end() ? 0 : found->second;
}

std::vector<const ContentEntry*> ContentFiles::PicturesAt(const std::string& path) const {
  std::vector<const ContentEntry*> found;
  // The paths are sorted, so those that begin alike follow one another from here on.
  for (auto at = byPath.lower_bound(path); at != byPath.end() && at->first.starts_with(path); ++at) {
    // "pictures/people-old" also begins with "pictures/people" but isn't in it, so the next
    // character has to be a slash. It sorts before "pictures/people/", so it is skipped and
    // doesn't end the loop. An empty path takes in every picture.
    bool isInside = path.empty() || at->first.size() == path.size() || at->first[path.size()] == '/';
    if (isInside && at->second->kind == AssetKind::Picture) found.push_back(at->second);
  }
  return found;
}

void ContentFiles::CheckTag(const std::string& tag, const TextFile& asking, int line) const {
  const std::string_view own = AppFolderOf(asking.path);
  if (tags.contains({"", tag}) || tags.contains({own, tag})) return;
  std::vector<std::string_view> known;
  for (auto& [app, each] : tags) {
    if (app.empty() || app == own) known.push_back(each);
    // The shared tags and the app's own were ruled out above, so a match here belongs to another
    // app, and the error can say which. Only tags that the file may use are suggested.
    if (each == tag) throw ContentFault(line, Text("the tag ", tag, " is declared for ", app, " alone"));
  }
  throw ContentFault(line, Text("no tags.list has the tag ", tag, DidYouMean(tag, known)));
}

}
