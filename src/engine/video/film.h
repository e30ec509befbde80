#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/texture.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {

// A short film of the game's own: drawings one after the other, and what is heard meanwhile.
//   VideoClip picturesPerSecond=8 pictures=[film-1 film-2 film-3 film-2] sound=song
class VideoClip : public Asset {
 public:
  float picturesPerSecond = 10;
  std::vector<Ref<Texture>> pictures;
  Ref<AudioClip> sound;
};

// What a player shows, wherever it comes from.
class Film {
 public:
  virtual ~Film() = default;
  // Nothing when a picture is missing.
  static std::unique_ptr<Film> Of(const VideoClip& clip);
  // A file of JPG pictures and plain samples, as cameras write it (AVI). Nothing when it is damaged, or another kind.
  static std::unique_ptr<Film> Read(std::string file);

  virtual int Count() const = 0;
  // Good until the next one is asked for.
  virtual Ref<Texture> Picture(int index) = 0;
  float Length() const { return static_cast<float>(Count()) / picturesPerSecond; }

  float picturesPerSecond = 10;
  Ref<AudioClip> sound;
};

}
