/*
 * Plays a short film whose four pictures have one colour each, so that a pixel tells which picture
 * is shown. Videos sets up the clip, a camera, a player and an ear that counts ends and keeps
 * errors; the tests run frames of a thirtieth of a second and look at the player's time, its sound
 * and the screen. FilmFile builds a film with the same colours as a string, which the last test
 * saves and opens, first whole and then cut or altered.
 */
#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/drawing/camera.h"
#include "engine/drawing/image_files.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_source.h"
#include "engine/video/video_player.h"
#include "tests/fixtures/time_fixture.h"
#include "tests/props/video_props.h"

namespace Tillory::Test {

static const Color32 filmColors[] = {{255, 0, 0}, {0, 0, 255}, {0, 255, 0}, {255, 255, 255}};

class Videos : public TimeTest {
 protected:
  // The members below are made before this body runs, so clip, player and ear can be used here.
  // The ear listens before a test plays anything, and so misses no end.
  Videos() {
    Screen::SetSize(160, 100, 160);
    Make<Camera>().transform.SetPosition({0, 0, -10});
    clip->name = "colours";
    clip->picturesPerSecond = 10;
    for (Color32 color : filmColors) {
      clip->pictures.push_back(Texture::Create(8, 8));
      clip->pictures.back()->SetPixels(std::vector<Color32>(64, color));
    }
    player.SetClip(*clip);
    ear.Listen(player);
  }
  ~Videos() override { Screen::SetSize(1280, 720, 160); }

  // What lies in the middle of the screen.
  static Color32 Seen() { return Screen::Read(80, 50, 1, 1)[0]; }
  static testing::AssertionResult Shows(Color32 seen, int picture) {
    Color32 color = filmColors[picture];
    if (std::abs(seen.r - color.r) + std::abs(seen.g - color.g) + std::abs(seen.b - color.b) < 12) {
      return testing::AssertionSuccess();
    }
    return testing::AssertionFailure() << +seen.r << " " << +seen.g << " " << +seen.b;
  }

  std::unique_ptr<VideoClip> clip = New<VideoClip>();
  VideoPlayer& player = Make<VideoPlayer>();
  FilmEar& ear = Make<FilmEar>();
};

TEST_F(Videos, PlayAtTheirOwnPace) {
  EXPECT_FALSE(player.IsPrepared());
  player.Play();
  EXPECT_TRUE(player.IsPlaying());
  EXPECT_FLOAT_EQ(player.Length(), 0.4f);
  // The film runs on real time: with the game clock halted, 6 frames still make 0.2 seconds.
  Clock::SetScale(0);
  Run(6);
  EXPECT_NEAR(player.Time(), 0.2f, 1e-4f);
  player.Pause();
  Run(3);
  EXPECT_NEAR(player.Time(), 0.2f, 1e-4f);
  player.Play();
  // The pause has not counted: 6 + 5 frames are just short of the 12 that 0.4 seconds take.
  Run(5);
  EXPECT_EQ(ear.ends, 0);
  Run(3);
  EXPECT_EQ(ear.ends, 1);
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_FLOAT_EQ(player.Time(), 0.4f);
  player.loop = true;
  player.Play();
  EXPECT_EQ(player.Time(), 0) << "from the beginning";
  // 30 frames are one second: two rounds of 0.4 and 0.2 of a third. The two ends add to the one
  // before.
  Run(30);
  EXPECT_EQ(ear.ends, 3);
  EXPECT_NEAR(player.Time(), 0.2f, 0.01f);
  player.SetClip(nullptr);
  EXPECT_FALSE(player.IsPlaying());
  player.Play();
  EXPECT_FALSE(player.IsPlaying()) << "nothing to play";
}

TEST_F(Videos, ATuneOfTwoLengthsGoesOnWhileTheFilmBeginsAnew) {
  constexpr uint32_t count = 6400;  // samples, 8000 a second
  // Eleven words of four bytes make the 44 that are copied below. 6400 samples at 8000 a second
  // last 0.8 seconds, twice the film.
  const uint32_t head[] = {0x46464952, 36 + 2 * count, 0x45564157,     0x20746d66, 16,       1 + (1 << 16),
                           8000,       16000,          2 + (16 << 16), 0x61746164, 2 * count};
  auto tune = AudioClip::Read(std::string(reinterpret_cast<const char*>(head), 44) + std::string(2 * count, 0), "tune");
  ASSERT_TRUE(tune);
  clip->sound = *tune;
  auto& source = Make<AudioSource>();
  player.audioSource = source;
  player.loop = true;
  player.Play();
  for (float heard : {0.6f, 0.2f}) {  // in the film's second round, and in its third
    // After 18 frames the film is at 0.6 - 0.4 and the sound at 0.6; 12 more bring both to 0.2, as
    // the sound begins again after 0.8. A sound restarted with the film would read 0.2 the first
    // time.
    Run(heard > 0.5f ? 18 : 12);
    EXPECT_NEAR(player.Time(), 0.2f, 0.01f);
    EXPECT_NEAR(source.Time(), heard, 0.05f);
  }
  player.Stop();
}

TEST_F(Videos, AreShownOnRenderersTexturesAndTheWholeScreen) {
  auto own = Texture::Create(4, 4);
  own->SetPixels(std::vector<Color32>(16, filmColors[3]));
  auto& screen = Make<SpriteRenderer>();
  screen.sprite = Sprite::Create(own, {0, 0, 4, 4}, {0.5f, 0.5f}, 2);
  player.targetRenderer = screen;
  Run(1);
  EXPECT_TRUE(Shows(Seen(), 3));
  player.Play();
  Run(1);
  EXPECT_TRUE(Shows(Seen(), 0));
  Run(3);
  EXPECT_TRUE(Shows(Seen(), 1));
  EXPECT_EQ(Screen::Read(10, 50, 1, 1)[0], Color32(0, 0, 0));
  player.output = VideoOutput::Camera;
  Run(3);
  EXPECT_TRUE(Shows(Seen(), 2));
  EXPECT_TRUE(Shows(Screen::Read(1, 1, 1, 1)[0], 2));
  player.SetTime(0.1f);
  player.Pause();
  player.output = VideoOutput::Texture;
  player.targetTexture = Texture::Create(30, 20);
  Run(1);
  EXPECT_TRUE(Shows(Seen(), 3)) << "its own picture again";
  EXPECT_EQ(player.targetTexture->Pixels(29, 19, 1, 1)[0], filmColors[1]);
  // Blackens rows 0 to 9 of 20. The clip's own picture has to keep its colour, so the target must
  // hold a copy of it.
  player.targetTexture->Paint({{0, 0}, {1, 0}, {1, 0.5f}, {0, 0.5f}}, {0, 0, 0});
  EXPECT_EQ(player.targetTexture->Pixel(3, 3), Color32(0, 0, 0));
  EXPECT_EQ(player.targetTexture->Pixel(3, 13), filmColors[1]);
  EXPECT_EQ(clip->pictures[1]->Pixel(3, 3), filmColors[1]);
  player.Stop();
  EXPECT_EQ(player.Time(), 0);
}

// Writes a film as a camera does.
static std::string FilmFile(int channels) {
  auto number = [](size_t value, int size = 4) {
    std::string bytes;
    for (int i = 0; i < size; ++i) bytes += static_cast<char>(value >> i * 8);
    return bytes;
  };
  auto chunk = [&](std::string name, std::string content) {
    // The size leaves out the padding byte that brings odd content to an even length.
    return name + number(content.size()) + content + std::string(content.size() % 2, '\0');
  };
  auto stream = [&](std::string kind, size_t scale, size_t rate, std::string format) {
    return chunk(
        "LIST", "strl" +
                    chunk("strh", kind + std::string(12, '\0') + number(scale) + number(rate) + std::string(20, '\0')) +
                    chunk("strf", format));
  };
  std::string header = chunk("avih", std::string(56, '\0')) + stream("vidsMJPG", 1, 5, std::string(40, '\0'));
  size_t frame = static_cast<size_t>(channels) * 2;
  if (channels > 0) {
    header += stream(std::string("auds\0\0\0\0", 8), frame, 8000 * frame,
                     number(1, 2) + number(static_cast<size_t>(channels), 2) + number(8000) + number(8000 * frame) +
                         number(frame, 2) + number(16, 2));
  }
  std::string pictures = "movi";
  for (Color32 color : filmColors) {
    pictures += chunk("00dc", EncodeJpg(16, 8, std::vector<Color32>(128, color), 90));
    // 1600 samples at 8000 a second last 0.2 seconds, as long as one picture at 5 a second. They
    // lie in a nested list, so a reader has to go down into it.
    if (channels > 0) pictures += chunk("LIST", "rec " + chunk("01wb", std::string(1600 * frame, '\1')));
  }
  // The index holds no usable entries, so the film must be readable without it.
  return chunk("RIFF", "AVI " + chunk("LIST", "hdrl" + header) + chunk("LIST", pictures) + chunk("idx1", "nothing"));
}

TEST_F(Videos, ComeFromFilesToo) {
  std::string path = testing::TempDir() + "film.avi";
  auto open = [&](const std::string& file) {
    // The stream is a temporary that closes at the end of this statement, so the file is whole
    // before the player gets its address.
    std::ofstream(path, std::ios::binary) << file;
    ear.error.clear();
    player.SetAddress("");
    player.SetAddress("file://" + path);
    player.Play();
    // The film is not ready at once: up to 500 rounds of a millisecond and a frame wait until it
    // is prepared or reports an error.
    for (int i = 0; i < 500 && !player.IsPrepared() && ear.error.empty(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Run(1);
    }
    return player.IsPrepared();
  };
  auto& source = Make<AudioSource>();
  player.audioSource = source;
  player.output = VideoOutput::Camera;
  for (int channels : {0, 1, 2}) {
    ASSERT_TRUE(open(FilmFile(channels))) << ear.error;
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_FLOAT_EQ(player.Length(), 0.8f);
    EXPECT_EQ(source.IsPlaying(), channels > 0);
    if (channels > 0) EXPECT_NEAR(source.Clip()->Length(), 0.8f, 0.01f);
    player.SetTime(0.3f);
    Run(1);
    EXPECT_TRUE(Shows(Seen(), 1));
  }
  std::string film = FilmFile(1);
  // Cuts after 0, 4, 8 and 12 bytes, then every 97 more: no beginning of a film may pass for the
  // whole.
  for (size_t length = 0; length < film.size(); length += length < 12 ? 4 : 97) {
    EXPECT_FALSE(open(film.substr(0, length))) << length;
    EXPECT_FALSE(ear.error.empty()) << length;
  }
  for (const char* mark : {"MJPG", "vids", "AVI ", "RIFF"}) {
    std::string other = film;
    // Four letters replace four, so the sizes in the file still fit and only the name is wrong.
    other.replace(other.find(mark), 4, "none");
    EXPECT_FALSE(open(other)) << mark;
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_FALSE(ear.error.empty());
  }
  std::filesystem::remove(path);
  player.SetAddress("file://" + path + "x");
  player.Play();
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  Run(2);
  EXPECT_FALSE(ear.error.empty());
}

}
