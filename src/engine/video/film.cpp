/*
 * Turns either a clip's ready drawings or the bytes of an AVI file into a film that hands out
 * pictures by index. For a file, ReadAll checks the outer header, ReadChunks walks the nested
 * chunks, and ReadChunk notes where the pictures lie and gathers the sound. Pictures stay
 * compressed in the kept bytes until Picture asks for one, and they share a single texture. When a
 * check fails, the caller gets null rather than half a film.
 */
#include "engine/video/film.h"

#include <cstring>

#include "engine/log.h"

namespace Tillory {

namespace {
class DrawnFilm : public Film {
 public:
  int Count() const override { return static_cast<int>(pictures.size()); }
  Ref<Texture> Picture(int index) override { return pictures[static_cast<size_t>(index)]; }

  std::vector<Ref<Texture>> pictures;
};

// Each picture is a JPG file within the whole.
class FilmedFilm : public Film {
 public:
  ~FilmedFilm() override { Texture::Release(texture); }
  int Count() const override { return static_cast<int>(pictures.size()); }
  // The index must lie from 0 to Count() - 1. Asking for the same one again costs no second
  // decoding.
  Ref<Texture> Picture(int index) override {
    auto [start, size] = pictures[static_cast<size_t>(index)];
    // An empty one stands for the one before.
    if (size > 0 && std::exchange(decoded, index) != index) texture->Decode(std::string_view(file).substr(start, size));
    return texture;
  }
  bool ReadAll();

  // Must not change once it is read, since the pictures are kept as offsets into it.
  std::string file;

 private:
  struct Part {
    size_t start, size;
  };
  // Gives 0 when the number would reach past the end of the file. At most four bytes fit.
  uint32_t Number(size_t at, int bytes = 4) const {
    uint32_t number = 0;
    if (at + static_cast<size_t>(bytes) <= file.size()) std::memcpy(&number, &file[at], static_cast<size_t>(bytes));
    return number;
  }
  bool ReadChunks(size_t at, size_t end, int depth);
  bool ReadChunk(std::string_view name, Part part);

  std::vector<Part> pictures;
  std::string stream;  // what the header speaks of: "vids" or "auds"
  // Streams are numbered in the order of their headers; -1 means that none was found yet.
  int streams = 0, pictureStream = -1, soundStream = -1;
  std::string soundFormat, samples;
  // Owns what the sound refers to, so the film must outlast its playing.
  std::unique_ptr<AudioClip> ownSound;
  Ref<Texture> texture = Texture::Create(1, 1);
  int decoded = 0;  // the picture that it has
};

// Chunks have a name of four letters and a size; lists hold further ones.
bool FilmedFilm::ReadChunks(size_t at, size_t end, int depth) {
  while (at + 8 <= end) {
    std::string_view name = std::string_view(file).substr(at, 4);
    Part part{at + 8, Number(at + 4)};
    // The loop's condition has made sure that the eight header bytes fit, so this subtraction
    // can't wrap.
    if (part.size > end - part.start) return false;
    // The first four bytes of a list are its type and are skipped. The depth limit bounds the
    // recursion: a list nested deeper goes to ReadChunk, which passes over it.
    if (name == "LIST" && part.size >= 4 && depth < 5) {
      if (!ReadChunks(part.start + 4, part.start + part.size, depth + 1)) return false;
    } else if (!ReadChunk(name, part)) {
      return false;
    }
    // Chunks begin at even distances: after one of 5 bytes comes a filler byte, so the next begins
    // 6 after its start.
    at = part.start + part.size + part.size % 2;
  }
  return true;
}

bool FilmedFilm::ReadChunk(std::string_view name, Part part) {
  if (name == "strh") {
    stream = file.substr(part.start, 4);
    if (stream == "vids" && pictureStream < 0) {
      if (std::string_view(file).substr(part.start + 4, 4) != "MJPG") return false;
      pictureStream = streams;
      // A rate of 30000 with a scale of 1001 gives 29.97 pictures a second. A scale of 0 gives 0,
      // which ReadAll refuses.
      uint32_t scale = Number(part.start + 20), rate = Number(part.start + 24);
      picturesPerSecond = scale > 0 ? static_cast<float>(rate) / static_cast<float>(scale) : 0;
    } else if (stream == "auds" && soundStream < 0) {
      soundStream = streams;
    }
    // Headers of streams that aren't used count too, because the data chunks name their stream by
    // this number.
    ++streams;
  } else if (name == "strf" && stream == "auds" && soundFormat.empty()) {
    soundFormat = file.substr(part.start, part.size);
  } else if (name.size() == 4 && std::isdigit(static_cast<unsigned char>(name[0])) &&
             std::isdigit(static_cast<unsigned char>(name[1]))) {
    // "01wb" holds samples of stream 1.
    int number = (name[0] - '0') * 10 + name[1] - '0';
    if (number == pictureStream && name.substr(2) == "dc") pictures.push_back(part);
    if (number == soundStream && name.substr(2) == "wb") samples.append(file, part.start, part.size);
  }
  return true;
}

bool FilmedFilm::ReadAll() {
  if (file.size() < 12 || !file.starts_with("RIFF") || file.compare(8, 4, "AVI ") != 0 || Number(4) > file.size() - 8)
    return false;
  // The stored size leaves out the first 8 bytes, hence the sum. Whatever follows that end is not
  // read.
  if (!ReadChunks(12, Number(4) + 8, 0) || pictures.empty()) return false;
  if (!(picturesPerSecond >= 0.1f && picturesPerSecond <= 240)) return false;
  for (Part part : pictures) {
    std::string_view picture = std::string_view(file).substr(part.start, part.size);
    bool isWhole = picture.starts_with("\xff\xd8") && picture.rfind("\xff\xd9") != picture.npos;
    if (part.size > 0 && !isWhole) return false;
  }
  // Leaves the texture with picture 0, which is what the initial value of decoded says.
  if (!texture->Decode(std::string_view(file).substr(pictures[0].start, pictures[0].size))) return false;
  if (soundStream < 0) return true;
  // Lowest byte first: 258 becomes 2, 1, 0, 0.
  auto size = [](size_t number) {
    char bytes[4];
    for (int i = 0; i < 4; ++i) bytes[i] = static_cast<char>(number >> i * 8);
    return std::string(bytes, 4);
  };
  // The format and the joined samples are wrapped as a WAV file in memory, so that AudioClip can
  // read them like any other.
  std::string wave = "WAVEfmt " + size(soundFormat.size()) + soundFormat + "data" + size(samples.size()) + samples;
  ownSound = AudioClip::Read("RIFF" + size(wave.size()) + wave, "film");
  sound = ownSound.get();
  samples.clear();
  return ownSound != nullptr;
}
}

// The rate must be above zero because Length divides by it.
std::unique_ptr<Film> Film::Of(const VideoClip& clip) {
  bool isWhole = !clip.pictures.empty() && clip.picturesPerSecond > 0;
  for (auto& picture : clip.pictures) isWhole = isWhole && picture;
  if (!isWhole) return nullptr;
  auto film = std::make_unique<DrawnFilm>();
  film->pictures = clip.pictures;
  film->picturesPerSecond = clip.picturesPerSecond;
  film->sound = clip.sound;
  return film;
}

std::unique_ptr<Film> Film::Read(std::string file) {
  auto film = std::make_unique<FilmedFilm>();
  film->file = std::move(file);
  return film->ReadAll() ? std::move(film) : nullptr;
}

}
