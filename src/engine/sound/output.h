#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Tillory {

class SoundFile;

// One source that sounds in this frame, and how.
struct Tone {
  int32_t source = 0;  // who sounds
  int32_t play = 0;    // another number makes it begin anew
  std::shared_ptr<const SoundFile> file;
  double position = 0;                 // seconds
  float gain = 1, pan = 0, pitch = 1;  // pan: -1 left to 1 right
  bool loop = false;
};

// The sound card. It knows nothing of the game's sources: in each frame it is told what sounds and follows suit,
// so that it can come, go or lack voices without anybody noticing but the ear.
class SoundOutput {
 public:
  // Without a usable card the output stays silent, and says so once.
  static std::unique_ptr<SoundOutput> OpenCard();
  // Mixes into memory: Render() hands out what the card would have played. A patient one holds the game up until a
  // long sound is decoded, so that the same play always sounds the same.
  static std::unique_ptr<SoundOutput> OpenMemory(int frequency, int voices = 64, bool isPatient = false);
  ~SoundOutput();

  // All that sounds now. The loudest ones get the voices.
  void Play(std::span<const Tone> tones);
  // While the app is in the background.
  void Suspend(bool suspended);
  // Left and right by turns.
  std::vector<float> Render(int count);
  int VoicesInUse() const;

 private:
  struct Device;
  explicit SoundOutput(std::unique_ptr<Device> device);
  std::unique_ptr<Device> device;
};

}
