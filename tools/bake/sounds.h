#pragma once
#include <string>
#include <vector>

#include "tools/bake/cache.h"
#include "tools/bake/work.h"

namespace Tillory {

// A sound to bake: one line of a .sounds file, which reads "tap  .1 pl E5 lowpass 2200 fade .004 .1 .06 gain -n -14":
// the name, then what sox makes it of after "synth". It lies below its file: sounds/hands/tap.
struct SoundSource {
  std::string file;
  int line = 0;
  std::string path;  // in content/, without an ending
  std::string recipe;
  bool isTune = false;  // the recipe is the text of a .tune file
};

// The recipes of one file, .sounds or .tune, whose own path in content/ is given. "#" begins a comment.
std::vector<SoundSource> ReadSounds(const std::string& file, const std::string& path, std::vector<BakingError>& errors);

// An OGG file. Works in one of the given name, which is gone afterwards. Throws std::runtime_error when the recipe is
// wrong.
std::string MakeSound(const SoundSource& source, const std::string& unfinished);

// Makes PATH.ogg in the folder for each sound, unless it is there and its recipe is the same as the last time. Sounds
// that are no longer named are removed. With any error nothing is removed.
std::vector<BakingError> BakeSounds(const std::string& folder, const std::vector<SoundSource>& sources,
                                    const BakeCache& cache = {});

}
