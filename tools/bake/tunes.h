#pragma once
#include <string>
#include <vector>

#include "tools/bake/work.h"

namespace Tillory {

// A room's music, written as notes; content/README.md tells how. It goes round without a seam: what rings at its end
// rings on into its beginning.
struct Tune {
  static constexpr int frequency = 22050;  // its notes have little above 4,000 Hz

  struct Note {
    double start = 0, length = 0;  // seconds
    int pitch = 0;                 // half tones; 69 is A4
    float loudness = 1;
    size_t instrument = 0;
    std::string voice;
  };
  std::vector<Note> notes;
  double seconds = 0;
  float room = 0.15f;  // how much of it comes back from the walls
};

// With errors the tune is of no use.
Tune ReadTune(const std::string& file, const std::string& text, std::vector<BakingError>& errors);

// As loud as music in a room is to be heard.
std::vector<float> PlayTune(const Tune& tune);

// How many decibels louder each voice is than the song: "song 0, steps -9, friend -8".
std::string CompareVoices(const Tune& tune);

}
