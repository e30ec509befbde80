#pragma once
#include <fstream>
#include <string>

namespace Tillory {

class SoundOutput;

// What a tablet would play, as a WAV file whose samples go beyond 1 where it would distort. Takes the place of the
// card.
class SoundRecording {
 public:
  explicit SoundRecording(const std::string& path);
  ~SoundRecording();

  // What has come since the last time; unless it is kept, it is only heard out.
  void Hear(double seconds, bool isKept);

 private:
  void WriteHeader();

  std::ofstream file;
  SoundOutput* output;
  uint32_t bytes = 0;
};

}
