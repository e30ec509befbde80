/*
 * Turns recipes and tunes into OGG files by running sox, and makes again only what has changed.
 * ReadSounds yields the sources; BakeSounds works on them in parallel, and for each it looks first
 * at the list of what the folder holds, then in the cache, and only then calls MakeSound. What
 * comes out must pass FindSoundFault before it is written and its hash noted. The list is saved at
 * the end, even after errors, so that finished sounds need not be made again.
 */
#include "tools/bake/sounds.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>
#include <tuple>

#include "tools/bake/sound_check.h"
#include "tools/bake/tunes.h"

extern char** environ;

namespace Tillory {

namespace {

// Raise it when sounds come out differently.
constexpr int soundBaking = 3, tuneBaking = 2;

// None of these takes the name of a file.
constexpr std::string_view soundEffects =
    " allpass band bandpass bandreject bass bend chorus contrast delay echo echos equalizer fade flanger gain highpass "
    "lowpass norm overdrive pad phaser pitch remix repeat reverb reverse silence speed synth tempo treble tremolo trim "
    "vol ";
// Words are looked up with a blank on both sides, so each needs one before and after it, also
// where one literal runs on into the next.
constexpr std::string_view soundWaves =
    " pl pluck sin sine tri triangle saw sawtooth square trapezium exp noise whitenoise pinknoise brownnoise create "
    "mix "
    "amod fmod ";

// What begins with a letter could be an effect that reads or writes files; all else is a number or a switch.
bool IsSoundWord(const std::string& word) {
  auto isIn = [&](std::string_view words) { return words.find(" " + word + " ") != words.npos; };
  bool isNote =
      word.size() > 1 && word[0] >= 'A' && word[0] <= 'G' && std::isdigit(static_cast<unsigned char>(word.back()));
  // Numbers and switches such as "-14", ".004" and "-n" pass here; a slash rules a word out.
  if (!std::isalpha(static_cast<unsigned char>(word[0])))
    return std::strchr("0123456789+-.", word[0]) && word.find('/') == word.npos;
  return word.size() == 1 || isNote || isIn(soundEffects) || isIn(soundWaves);
}

// Without a shell. Throws what it complains about.
void RunSox(std::vector<std::string> words) {
  // These point into `words`, which must stay unchanged until sox is started. The null marks the
  // end of the list.
  std::vector<char*> arguments;
  for (auto& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);

  // Several of these run at once. Without O_CLOEXEC another sox could inherit the writing end, and
  // the reading below would wait for that one too. The copy made as number 2 stays open in the
  // child.
  int complaints[2];
  if (pipe2(complaints, O_CLOEXEC) != 0) throw std::runtime_error("cannot start sox");
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  posix_spawn_file_actions_addopen(&actions, 0, "/dev/null", O_RDONLY, 0);
  posix_spawn_file_actions_adddup2(&actions, complaints[1], 2);
  pid_t process = 0;
  // Returns the error number itself instead of setting errno.
  int failure = posix_spawnp(&process, "sox", &actions, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  // As long as this end is open here, the reading below never comes to an end.
  close(complaints[1]);
  std::string text;
  char part[512];
  // Read to the end before waiting: a sox that is stuck on a full pipe would never exit.
  for (ssize_t size; (size = read(complaints[0], part, sizeof part)) > 0;) text.append(part, size);
  close(complaints[0]);
  if (failure != 0) throw std::runtime_error(std::string("cannot start sox: ") + std::strerror(failure));
  int status = 0;
  waitpid(process, &status, 0);
  if (status == 0) return;
  text = text.substr(0, text.find('\n'));
  throw std::runtime_error(text.empty() ? "sox failed" : text);
}

}

// The tune is read here only for its faults. The source keeps the text, and MakeTune reads it
// again. Faults are gathered apart because `errors` may already hold those of other files.
static std::vector<SoundSource> ReadTuneFile(const std::string& file, const std::string& path,
                                             std::vector<BakingError>& errors) {
  SoundSource source{file, 1, path, ReadWholeFile(file), true};
  std::vector<BakingError> faults;
  ReadTune(file, source.recipe, faults);
  errors.insert(errors.end(), faults.begin(), faults.end());
  if (!faults.empty()) return {};
  return {source};
}

std::vector<SoundSource> ReadSounds(const std::string& file, const std::string& path,
                                    std::vector<BakingError>& errors) {
  if (file.ends_with(".tune")) return ReadTuneFile(file, path, errors);
  std::vector<SoundSource> sources;
  std::ifstream lines(file);
  if (!lines) errors.push_back({file, 0, "cannot read the sounds"});
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    // Without a "#", find gives npos and the whole line stays.
    std::istringstream words(line.substr(0, line.find('#')));
    std::string name, recipe;
    if (!(words >> name)) continue;
    // "tap  .1 pl E5" gives the name "tap" and the recipe ".1 pl E5". A name alone leaves the
    // recipe empty, which MakeFromRecipe reports.
    std::getline(words >> std::ws, recipe);
    // The name becomes part of a path on disk, so slashes and dots are refused. Only this line is
    // left out; the rest are still read.
    if (name.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-_") != name.npos)
      errors.push_back({file, number, "the name of a sound is made of letters, digits and -"});
    else
      sources.push_back({file, number, path + "/" + name, recipe});
  }
  return sources;
}

static std::string MakeTune(const SoundSource& source, const std::string& unfinished) {
  std::vector<BakingError> errors;
  std::vector<float> samples = PlayTune(ReadTune(source.file, source.recipe, errors));
  const std::string notes = unfinished + ".raw";
  WriteIfChanged(notes, {reinterpret_cast<const char*>(samples.data()), samples.size() * sizeof(float)});
  // Raw samples have no header, so sox must be told their type, rate and channels. -R makes its
  // random numbers the same in each run.
  RunSox({"sox", "-R", "-V1", "-t", "f32", "-r", std::to_string(Tune::frequency), "-c", "1", notes, unfinished});
  std::filesystem::remove(notes);
  return ReadWholeFile(unfinished);
}

static std::string MakeFromRecipe(const SoundSource& source, const std::string& unfinished) {
  // "-n" stands for no input file: "synth" makes the sound. The recipe's own words follow it, so
  // its length lies at `firstWord`.
  std::vector<std::string> words{"sox", "-R", "-V1", "-r", "44100", "-n", "-c", "1", unfinished, "synth"};
  const size_t firstWord = words.size();
  std::istringstream recipe(source.recipe);
  for (std::string word; recipe >> word; words.push_back(word)) {
    if (!IsSoundWord(word)) throw std::runtime_error("\"" + word + "\" is no part of a sound");
  }
  // Without a length it would never end.
  if (words.size() == firstWord || !(std::atof(words[firstWord].c_str()) > 0))
    throw std::runtime_error("a sound begins with its length in seconds");
  RunSox(std::move(words));
  return ReadWholeFile(unfinished);
}

// The unfinished file goes whether sox succeeds or fails; removing one that was never written is
// no error.
std::string MakeSound(const SoundSource& source, const std::string& unfinished) {
  try {
    std::string made = source.isTune ? MakeTune(source, unfinished) : MakeFromRecipe(source, unfinished);
    std::filesystem::remove(unfinished);
    return made;
  } catch (...) {
    std::filesystem::remove(unfinished);
    throw;
  }
}

std::vector<BakingError> BakeSounds(const std::string& folder, const std::vector<SoundSource>& sources,
                                    const BakeCache& cache) {
  std::vector<BakingError> errors;
  // Guards both `errors` and `held`. `fail` locks it itself, so it must not be called while the
  // lock is held.
  std::mutex adding;
  auto fail = [&](const SoundSource& source, std::string text) {
    std::lock_guard lock(adding);
    errors.push_back({source.file, source.line, std::move(text)});
  };

  // What the folder holds, and the hash of what it was made from.
  std::map<std::string, uint64_t> held;
  std::string listPath = folder + "/sounds.from", path;
  std::ifstream list(listPath);
  // Each line is a hash in hex, a blank and a path. Without a list nothing counts as held, and
  // every sound is fetched or made anew.
  for (uint64_t key; list >> std::hex >> key && std::getline(list >> std::ws, path);) held[path] = key;
  list.close();

  std::set<std::string> wanted;
  for (auto& source : sources) {
    // Two sources with one path would write the same file at the same time, so nothing is baked
    // until that is put right.
    if (!wanted.insert(source.path).second) fail(source, "there are two sounds " + source.path);
  }
  if (!errors.empty()) return errors;

  ForEachInParallel(sources.size(), [&](size_t i) {
    auto& source = sources[i];
    // The unfinished name also ends in .ogg, because sox chooses the format by the ending.
    std::string sound = folder + "/" + source.path + ".ogg", unfinished = folder + "/" + source.path + ".part.ogg";
    // The baking number is part of the hash: raising soundBaking makes all recipes new but leaves
    // the tunes alone. The path is not, so equal recipes share one place in the cache.
    uint64_t key = ContentHash(source.isTune ? Text("tune ", tuneBaking, " ", source.recipe)
                                             : Text("sound ", soundBaking, " ", source.recipe));
    {
      std::lock_guard lock(adding);
      auto before = held.find(source.path);
      if (before != held.end() && before->second == key && std::filesystem::exists(sound)) return;
    }
    std::string made = cache.Find(key);
    if (made.empty()) {
      std::filesystem::create_directories(std::filesystem::path(sound).parent_path());
      try {
        made = MakeSound(source, unfinished);
      } catch (const std::runtime_error& complaint) {
        return fail(source, complaint.what());
      }
      // Kept before it is checked: a sound with a fault is judged again next time without running
      // sox.
      cache.Keep(key, made);
    }
    auto opened = SoundFile::Open({made.begin(), made.end()});
    std::string fault = opened ? FindSoundFault(*opened) : "is no sound";
    // The new hash is not noted, so the fault is reported again at the next baking.
    if (!fault.empty()) return fail(source, source.path + " " + fault);
    WriteIfChanged(sound, made);
    std::lock_guard lock(adding);
    held[source.path] = key;
  });

  // After an error the sounds no longer wanted stay in the list as well as in the folder, so a
  // later baking can still remove them.
  if (errors.empty()) {
    for (auto& [name, key] : held) {
      if (!wanted.contains(name)) std::filesystem::remove(folder + "/" + name + ".ogg");
    }
    std::erase_if(held, [&](auto& sound) { return !wanted.contains(sound.first); });
  }
  std::ostringstream newList;
  for (auto& [name, key] : held) newList << std::hex << key << ' ' << name << '\n';
  WriteIfChanged(listPath, newList.str());
  // The parallel work adds errors in no fixed order.
  std::ranges::sort(errors, {}, [](auto& each) { return std::tie(each.file, each.line); });
  return errors;
}

}
