/*
 * Checks sound from the reading of files to the mixed output, using tones whose loudness can be
 * worked out beforehand. MakeWav and MakeOgg build files in memory from the same sine, so that
 * decoded samples and mixed peaks have known values. The Sounds fixture puts a scene with a
 * listener and a sound card in memory in place of the real ones; a test starts sources there and
 * lets time pass with Step, which moves the clock, hands the sources' state on and then renders.
 * TearDown has to undo both replacements, as they are shared by the whole process.
 */
#include <gtest/gtest.h>
#include <vorbis/vorbisenc.h>

#include <cstring>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/objects/scene.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/heard.h"
#include "engine/sound/output.h"
#include "engine/sound/recording.h"
#include "engine/sound/samples.h"

namespace Tillory {

// Makes a wave of 441 Hz exactly 100 samples long and a frame of 1/30 s exactly 1470, so the tests
// can count in whole numbers.
static constexpr int frequency = 44100;

// A tone of 441 Hz, the same on all channels.
static std::vector<float> MakeSine(int count, int channels, float peak) {
  std::vector<float> samples;
  for (int i = 0; i < count; ++i) {
    // The remainder keeps every wave identical, however long the tone, and sample 25 of each hits
    // the peak itself. Channels are interleaved.
    for (int c = 0; c < channels; ++c) samples.push_back(peak * std::sin(2 * pi * static_cast<float>(i % 100) / 100));
  }
  return samples;
}

static std::vector<uint8_t> MakeWav(int count, int channels = 1, float peak = 0.5f) {
  std::vector<uint8_t> bytes;
  // The type of the argument decides how many bytes are written, hence the casts below. Bytes go
  // out in memory order, which is what WAV wants on a little-endian machine.
  auto add = [&](auto value) {
    bytes.insert(bytes.end(), reinterpret_cast<uint8_t*>(&value), reinterpret_cast<uint8_t*>(&value + 1));
  };
  auto tag = [&](const char* text) { bytes.insert(bytes.end(), text, text + 4); };
  uint32_t size = count * channels * 2;
  // 36 bytes lie between this size field and the samples: 4 for WAVE, 24 for the format and 8 for
  // the head of the data.
  tag("RIFF"), add(uint32_t(36 + size)), tag("WAVE");
  tag("fmt "), add(uint32_t(16)), add(uint16_t(1)), add(uint16_t(channels)), add(uint32_t(frequency));
  add(uint32_t(frequency * channels * 2)), add(uint16_t(channels * 2)), add(uint16_t(16));
  tag("data"), add(size);
  for (float sample : MakeSine(count, channels, peak)) add(static_cast<int16_t>(sample * 32767));
  return bytes;
}

static std::vector<uint8_t> MakeOgg(int count, int channels) {
  std::vector<uint8_t> bytes;
  vorbis_info info;
  vorbis_comment comment;
  vorbis_dsp_state state;
  vorbis_block block;
  ogg_stream_state stream;
  ogg_page page;
  ogg_packet packets[3];
  auto write = [&] {
    bytes.insert(bytes.end(), page.header, page.header + page.header_len);
    bytes.insert(bytes.end(), page.body, page.body + page.body_len);
  };
  vorbis_info_init(&info);
  vorbis_encode_init_vbr(&info, channels, frequency, 0.4f);
  vorbis_comment_init(&comment);
  vorbis_analysis_init(&state, &info);
  vorbis_block_init(&state, &block);
  ogg_stream_init(&stream, 1);
  vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
  // The three header packets are flushed to pages of their own, because Vorbis wants the audio to
  // begin on a fresh page.
  for (auto& packet : packets) ogg_stream_packetin(&stream, &packet);
  while (ogg_stream_flush(&stream, &page)) write();
  float** buffer = vorbis_analysis_buffer(&state, count);
  auto samples = MakeSine(count, channels, 0.5f);
  // From interleaved to one row for each channel: in stereo, sample 5 goes to channel 1, place 2.
  for (size_t i = 0; i < samples.size(); ++i) buffer[i % channels][i / channels] = samples[i];
  vorbis_analysis_wrote(&state, count);
  // A count of zero marks the end of the stream; without it the encoder would hold back the last
  // blocks.
  vorbis_analysis_wrote(&state, 0);
  while (vorbis_analysis_blockout(&state, &block) == 1) {
    vorbis_analysis(&block, nullptr);
    vorbis_bitrate_addblock(&block);
    while (vorbis_bitrate_flushpacket(&state, packets)) {
      ogg_stream_packetin(&stream, packets);
      while (ogg_stream_pageout(&stream, &page)) write();
    }
  }
  // Cleared in reverse order: the block and the state refer to info, so info goes last.
  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  return bytes;
}

// Looks at one channel of interleaved samples; with the defaults it takes them all together.
// Without samples the peak is 0.
static float Peak(std::span<const float> samples, size_t channel = 0, size_t channels = 1) {
  float peak = 0;
  for (size_t i = channel; i < samples.size(); i += channels) peak = std::max(peak, std::abs(samples[i]));
  return peak;
}

TEST(SoundFile, GivesFormatAndSamples) {
  for (int channels : {1, 2}) {
    for (auto& bytes : {MakeWav(22050, channels), MakeOgg(22050, channels)}) {
      auto file = SoundFile::Open(bytes);
      ASSERT_TRUE(file);
      EXPECT_EQ(file->Format().channels, channels);
      EXPECT_EQ(file->Format().frequency, frequency);
      EXPECT_EQ(file->Format().count, 22050);
      auto samples = file->Samples();
      ASSERT_EQ(samples.size(), 22050 * channels);
      auto expected = MakeSine(22050, channels, 0.5f);
      // Taken from well inside the tone, away from its ends. The tolerance is there for Ogg, which
      // doesn't give back the exact samples.
      for (size_t i = 5000; i < 5200; ++i) EXPECT_NEAR(samples[i], expected[i], 0.05f);
    }
  }
}

TEST(SoundFile, RefusesDamageAsAWhole) {
  // Damage may show at opening or not before decoding; either counts as a refusal, but a shortened
  // sound doesn't.
  auto isRefused = [](std::vector<uint8_t> bytes) {
    auto file = SoundFile::Open(std::move(bytes));
    return !file || file->Samples().empty();
  };
  for (auto& whole : {MakeWav(3000), MakeOgg(3000, 2)}) {
    ASSERT_FALSE(isRefused(whole));
    for (size_t length = 0; length < whole.size(); length += 7) {
      EXPECT_TRUE(isRefused({whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(length)})) << length;
    }
    // Whatever stands in the first bytes, nothing breaks.
    for (size_t i = 0; i < 200; ++i) {
      // The result is ignored on purpose, since some of these changes leave a readable file. The
      // test is that each call returns.
      for (uint8_t value : {0, 0x7f, 0xff}) {
        auto changed = whole;
        changed[i] = value;
        isRefused(changed);
      }
    }
  }
  auto ogg = MakeOgg(3000, 2);
  // The length stays right and one bit is wrong, so the checksum of the Ogg page has to reveal it.
  ogg[ogg.size() - 100] ^= 1;
  EXPECT_TRUE(isRefused(ogg));
}

// A scene with an ear at its origin, and a card of four voices that can be listened to.
class Sounds : public testing::Test {
 protected:
  void SetUp() override {
    Scene::SetCurrent(&scene);
    auto output = SoundOutput::OpenMemory(frequency, 4);
    // SetSoundOutput takes the ownership, so this pointer holds only until the output is replaced.
    card = output.get();
    SetSoundOutput(std::move(output));
    ear = SceneObject::Create("Ear").AddComponent<AudioListener>();
  }
  void TearDown() override {
    Scene::SetCurrent(before);
    SetSoundOutput(nullptr);
    std::filesystem::remove(path);
  }

  // Each call writes over the same file. Tests that keep two clips at once give both the same
  // contents.
  std::unique_ptr<AudioClip> MakeClip(double seconds, int channels = 1, float peak = 0.5f) {
    auto bytes = MakeWav(static_cast<int>(seconds * frequency), channels, peak);
    std::ofstream(path, std::ios::binary).write(reinterpret_cast<char*>(bytes.data()), std::ssize(bytes));
    return AudioClip::Load(path);
  }
  AudioSource& MakeSource(AudioClip& clip) {
    AudioSource& source = SceneObject::Create("Bell").AddComponent<AudioSource>();
    source.SetClip(clip);
    return source;
  }
  // Returns what was heard.
  std::vector<float> Step(int frames) {
    // Only the last frame is returned, 1470 samples for each of two channels. The earlier ones are
    // rendered and dropped, so that the card keeps up with the clock.
    std::vector<float> heard;
    for (int i = 0; i < frames; ++i) {
      Clock::Advance(1 / 30.0);
      AdvanceSound();
      if (card) heard = card->Render(frequency / 30);
    }
    return heard;
  }

  Scene* before = &Scene::Current();
  Scene scene{"Test"};
  SoundOutput* card = nullptr;
  Ref<AudioListener> ear;
  std::string path = testing::TempDir() + "/sound" + std::to_string(getpid()) + ".wav";
};

TEST_F(Sounds, EndOnTheGamesClockWithAndWithoutACard) {
  auto clip = MakeClip(1);
  // A clip of one second at pitch 1 lasts 30 frames, and the check in the 30th already finds it
  // ended, so 29 are counted. At pitch 4 ten frames make 4/3 s, which the loop wraps to 1/3. Pitch
  // 0 gets nowhere and so never ends.
  struct {
    float pitch;
    bool loop;
    int frames;       // that it still sounds
    float timeAfter;  // ten frames
  } cases[] = {{1, false, 29, 1 / 3.f},
               {2, false, 14, 2 / 3.f},
               {0.5f, false, 59, 1 / 6.f},
               {0, false, 999, 0},
               {4, true, 999, 1 / 3.f}};
  for (bool hasCard : {true, false}) {
    // Replacing the output destroys the card, so the pointer to it has to go as well.
    if (!hasCard) SetSoundOutput(nullptr), card = nullptr;
    for (auto& [pitch, loop, frames, timeAfter] : cases) {
      SCOPED_TRACE(testing::Message() << "pitch " << pitch << " card " << hasCard);
      AudioSource& source = MakeSource(*clip);
      source.pitch = pitch;
      source.loop = loop;
      source.Play();
      int sounded = 0;
      for (; sounded < 999; ++sounded) {
        // What the game sees during the next frame.
        Clock::Advance(1 / 30.0);
        if (sounded == 9) EXPECT_NEAR(source.Time(), timeAfter, 0.001f);
        if (!source.IsPlaying()) break;
        AdvanceSound();
      }
      EXPECT_EQ(sounded, frames);
      EXPECT_EQ(source.Time(), source.IsPlaying() ? source.Time() : 0);
      DestroyNow(&source.object);
    }
  }
}

// Two quick changes of room: nobody waits for the music of the first one, and it is a lot of memory.
TEST_F(Sounds, MusicThatNobodyWaitedForIsGivenBack) {
  for (bool isClipLeft : {false, true}) {
    SCOPED_TRACE(isClipLeft);
    const auto bytes = MakeWav(31 * frequency);
    auto music = std::make_shared<const SoundFile>(SoundFile::Open(bytes).value());
    std::weak_ptr<const SoundFile> held = music;
    const long others = isClipLeft ? 1 : 0;
    // From here the card holds the music, too. Unless isClipLeft, the next line makes the card its
    // last owner.
    card->Play(std::vector{Tone{.source = 1, .file = music}});
    if (!isClipLeft) music = nullptr;
    // Each new list lacks source 1, so the card may drop the music, but it gets up to 200 tries of
    // 20 ms to do so.
    for (int tries = 0; tries < 200 && held.use_count() > others; ++tries) {
      std::this_thread::sleep_for(std::chrono::milliseconds(20));
      auto tap = std::make_shared<const SoundFile>(SoundFile::Open(MakeWav(100)).value());
      card->Play(std::vector{Tone{.source = 2, .play = tries, .file = tap}});
    }
    EXPECT_EQ(held.use_count(), others);
  }
}

TEST_F(Sounds, ObeyTheirSource) {
  auto clip = MakeClip(2), other = MakeClip(2);
  AudioSource& source = MakeSource(*clip);
  source.Play();
  Step(15);
  source.Pause();
  EXPECT_FALSE(source.IsPlaying());
  Step(15);
  EXPECT_NEAR(source.Time(), 0.5f, 0.001f);
  source.Resume();
  Step(15);
  EXPECT_NEAR(source.Time(), 1, 0.001f);
  EXPECT_EQ(source.TimeSamples(), frequency);
  source.Play();
  EXPECT_EQ(source.Time(), 0);

  // Setting the same clip again changes nothing; another one stops the source, and Resume can't
  // bring it back.
  source.SetClip(*clip);
  EXPECT_TRUE(source.IsPlaying());
  source.SetClip(*other);
  EXPECT_FALSE(source.IsPlaying());
  source.Resume();
  EXPECT_FALSE(source.IsPlaying());

  // True if the source is silent while its object is off, even when told to play, and starts by
  // itself once the object is on. That last part depends on playOnAwake.
  auto playsWhenOn = [&] {
    source.Play();
    source.object.SetActive(false);
    bool wasPlaying = source.IsPlaying();
    source.Play();
    wasPlaying |= source.IsPlaying();
    source.object.SetActive(true);
    return !wasPlaying && source.IsPlaying();
  };
  EXPECT_TRUE(playsWhenOn());
  source.playOnAwake = false;
  EXPECT_FALSE(playsWhenOn());
  source.SetEnabled(false);
  source.Play();
  EXPECT_FALSE(source.IsPlaying());
  source.SetEnabled(true);
  source.Play();
  // Destroys the clip under a playing source. The source has to notice, and the Step below has to
  // get along without it.
  other = nullptr;
  EXPECT_FALSE(source.IsPlaying());
  Step(1);
}

TEST_F(Sounds, AreAsLoudAndAsFarAsideAsTheyStand) {
  struct {
    const char* name;
    void (*set)(AudioSource& source);
    float left, right;  // as shares of the recording
  } cases[] = {
      {"flat",
       [](auto& s) {
         // Without spatialBlend the distance doesn't matter.
         s.transform.SetPosition({100, 0});
       },
       1, 1},
      {"half volume", [](auto& s) { s.volume = 0.5f; }, 0.5f, 0.5f},
      {"mute", [](auto& s) { s.mute = true; }, 0, 0},
      {"pan", [](auto& s) { s.panStereo = -1; }, 1.68f, 0},
      {"inside the minimum",
       [](auto& s) {
         s.spatialBlend = 1, s.minDistance = 5, s.transform.SetPosition({0, 4});
       },
       1, 1},
      {"logarithmic",
       [](auto& s) {
         // Beyond the minimum distance loudness falls as minimum / distance, here 1 / 4.
         s.spatialBlend = 1, s.transform.SetPosition({0, 4});
       },
       0.25f, 0.25f},
      {"logarithmic, far",
       [](auto& s) {
         // The distance is held at the maximum: 1 / 10, not 1 / 99.
         s.spatialBlend = 1, s.maxDistance = 10, s.transform.SetPosition({0, 99});
       },
       0.1f, 0.1f},
      {"half blend",
       [](auto& s) {
         // Half flat and half logarithmic: 0.5 * 1 + 0.5 * 0.25 = 0.625.
         s.spatialBlend = 0.5f, s.transform.SetPosition({0, 4});
       },
       0.625f, 0.625f},
      {"linear, however deep",
       [](auto& s) {
         // (30 - 25) / (30 - 10) = 0.25. The depth of 100 is left out of the distance; with it the
         // source would be silent.
         s.spatialBlend = 1, s.rolloffMode = RolloffMode::Linear, s.minDistance = 10, s.maxDistance = 30;
         s.transform.SetPosition({0, 25, 100});
       },
       0.25f, 0.25f},
      {"linear, aside",
       [](auto& s) {
         // Halfway to the maximum gives 0.5; the second factors are the shares of left and right
         // for a source at the right.
         s.spatialBlend = 1, s.rolloffMode = RolloffMode::Linear, s.minDistance = 0, s.maxDistance = 20;
         s.transform.SetPosition({10, 0});
       },
       0.5f * 0.359f, 0.5f * 1.546f},
      {"spread out",
       [](auto& s) {
         s.spatialBlend = 1, s.rolloffMode = RolloffMode::Linear, s.minDistance = 0, s.maxDistance = 20, s.spread = 180;
         s.transform.SetPosition({10, 0});
       },
       0.5f, 0.5f},
      {"custom",
       [](auto& s) {
         // Without a curve of its own the loudness falls in a straight line: 1 - 5 / 20 = 0.75.
         s.spatialBlend = 1, s.rolloffMode = RolloffMode::Custom, s.maxDistance = 20;
         s.transform.SetPosition({0, 5});
       },
       0.75f, 0.75f},
      {"custom, given",
       [](auto& s) {
         // Keys run over the share of the maximum distance. 5 / 20 = 0.25 lies midway between the
         // first two, so the result is midway between 1 and 0.2.
         s.spatialBlend = 1, s.rolloffMode = RolloffMode::Custom, s.maxDistance = 20;
         s.customRolloff = {{0, 1}, {0.5f, 0.2f}, {1, 0}};
         s.transform.SetPosition({0, 5});
       },
       0.6f, 0.6f},
  };
  for (int channels : {1, 2}) {
    auto clip = MakeClip(1, channels, 0.25f);
    for (auto& [name, set, left, right] : cases) {
      SCOPED_TRACE(testing::Message() << name << ", channels " << channels);
      AudioSource& source = MakeSource(*clip);
      set(source);
      source.Play();
      auto heard = Step(6);
      EXPECT_NEAR(Peak(heard, 0, 2) / 0.25f, left, 0.02f);
      EXPECT_NEAR(Peak(heard, 1, 2) / 0.25f, right, 0.02f);
      DestroyNow(&source.object);
      Step(1);
    }
  }
}

TEST_F(Sounds, ShareTheVoicesByLoudness) {
  auto clip = MakeClip(1.5, 1, 0.1f);
  std::vector<AudioSource*> sources;
  for (float volume : {0.f, 0.1f, 0.2f, 0.3f, 0.4f, 0.5f}) {
    sources.push_back(&MakeSource(*clip));
    sources.back()->volume = volume;
    sources.back()->Play();
    // The offsets are multiples of 4000 samples, 40 whole waves, so the tones add up peak on peak,
    // yet no two sources are at the same place in the clip.
    sources.back()->SetTimeSamples(static_cast<int>(sources.size()) * 4000);  // in step, but begun one by one
  }
  // The four loudest get the voices: (0.2 + 0.3 + 0.4 + 0.5) * 0.1 = 0.14.
  EXPECT_NEAR(Peak(Step(3)), 0.14f, 0.005f);
  EXPECT_EQ(card->VoicesInUse(), 4);
  sources[5]->Stop();
  // A silent source takes no voice, so 0.1 moves up beside 0.2 and 0.3, which makes 0.06 with one
  // voice left over. The source itself plays on unheard.
  sources[4]->volume = 0;
  EXPECT_NEAR(Peak(Step(5)), 0.06f, 0.005f);
  EXPECT_EQ(card->VoicesInUse(), 3);
  for (AudioSource* source : sources) EXPECT_EQ(source->IsPlaying(), source != sources[5]);
  Step(45);
  EXPECT_EQ(card->VoicesInUse(), 0);
}

// Six plants that grow with one tap, or a car that two components let honk.
TEST_F(Sounds, ThatAreEqualAndBeginTogetherAreNoLouderThanTheLoudest) {
  auto clip = MakeClip(1, 1, 0.1f), other = MakeClip(1, 1, 0.1f);
  auto play = [&](AudioClip& clip, float volume) {
    AudioSource& source = MakeSource(clip);
    source.volume = volume;
    source.Play();
  };
  // Ten frames are 147 whole waves of the tone.
  for (float volume : {0.6f, 1.f, 0.6f, 0.f}) play(*clip, volume);
  // Four at once count as the loudest, 1 * 0.1; added up they would give 0.22. The one begun ten
  // frames later counts on its own and makes it 0.2.
  EXPECT_NEAR(Peak(Step(10)), 0.1f, 0.005f);
  play(*clip, 1);
  EXPECT_NEAR(Peak(Step(10)), 0.2f, 0.005f);
  play(*other, 1);
  Step(1);
  play(*other, 1);
  EXPECT_LT(Peak(Step(3)), 0.305f);
}

TEST_F(Sounds, GiveWayWithoutABreakAndComeBackGently) {
  auto clip = MakeClip(2);
  AudioSource& source = MakeSource(*clip);
  source.Play();
  Step(3);
  // The sources in the list have to give way: they fade within a few frames, and a new Play
  // meanwhile stays silent until an empty list lets them back.
  Outplay({source});
  EXPECT_GT(Peak(Step(1)), 0.2f);
  EXPECT_EQ(Peak(Step(5)), 0);
  source.Play();
  EXPECT_EQ(Peak(Step(1)), 0) << "nor does it begin aloud";
  Outplay({});
  EXPECT_LT(Peak(Step(3)), 0.2f);
  EXPECT_NEAR(Peak(Step(15)), 0.5f, 0.01f);
}

TEST_F(Sounds, ThatAreCutOffDontClick) {
  auto clip = MakeClip(2);
  AudioSource& source = MakeSource(*clip);
  source.spatialBlend = 1;
  for (bool isLeftBehind : {false, true}) {
    source.Play();
    auto heard = Step(3);
    isLeftBehind ? ear->transform.SetPosition({9999, 0, 0}) : source.Stop();
    // Step returns only its last frame, so the frames are fetched one at a time to leave no gap
    // between them.
    for (int i = 0; i < 3; ++i) std::ranges::copy(Step(1), std::back_inserter(heard));
    EXPECT_EQ(heard.back(), 0);
    float jump = 0;
    // Two back is the same channel's previous sample. The tone itself moves by at most 0.5 * 2 *
    // pi / 100 = 0.031, while a hard cut could jump by up to 0.5.
    for (size_t i = 2; i < heard.size(); ++i) jump = std::max(jump, std::abs(heard[i] - heard[i - 2]));
    EXPECT_LT(jump, 0.05f);  // 0.03 in its waves
  }
}

TEST_F(Sounds, RestWhileTheAppDoes) {
  auto clip = MakeClip(1);
  AudioSource& source = MakeSource(*clip);
  source.Play();
  Step(10);
  PauseSound(true);
  Step(100);
  PauseSound(false);
  Clock::SetScale(0);
  // A time scale of 0 doesn't hold the sound, but PauseSound does: 10 frames before and 10 here
  // make 2/3 s, and the 100 between don't count.
  Step(10);
  Clock::SetScale(1);
  EXPECT_NEAR(source.Time(), 2 / 3.f, 0.001f);
}

TEST_F(Sounds, AreReportedWhenTheyStart) {
  // Static, because the observer captures nothing and can't reach a local variable otherwise. It
  // outlives the test, so it is cleared first.
  static std::string heard;
  heard.clear();
  auto* former =
      ObserveSound([](const AudioSource& source) { heard += source.object.name + " " + source.Clip()->name; });
  auto clip = MakeClip(1);
  AudioSource& source = MakeSource(*clip);
  clip->name = "ring";
  source.Play();
  source.Pause();
  source.Resume();
  ObserveSound(former);
  EXPECT_EQ(heard, "Bell ring");
}

TEST_F(Sounds, ThatAreLongComeInWhenTheyAreReady) {
  auto clip = MakeClip(20);
  AudioSource& source = MakeSource(*clip);
  source.Play();
  float peak = 0;
  // Naps give the loading real time. Even 500 frames are under 17 s, so the clip of 20 s can't end
  // before it is heard.
  for (int i = 0; i < 500 && peak < 0.4f; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    peak = Peak(Step(1));
  }
  EXPECT_GE(peak, 0.4f);
}

TEST_F(Sounds, AreWrittenAsATabletPlaysThem) {
  const std::string written = path + ".heard";
  auto clip = MakeClip(1);
  {
    // The block ends the recording before the file is read. Of the 25 frames the first 5 are
    // passed with false and leave nothing in the file.
    SoundRecording recording(written);
    MakeSource(*clip).Play();
    for (int frame = 0; frame < 25; ++frame) {
      Clock::Advance(1 / 30.0);
      AdvanceSound();
      recording.Hear(1 / 30.0, frame >= 5);
    }
  }
  // 20 frames of 1470 samples in two channels are 58800 floats after the header.
  constexpr size_t header = 46, count = 20 * (frequency / 30) * 2;
  std::ifstream file(written, std::ios::binary);
  std::string bytes{std::istreambuf_iterator<char>(file), {}};
  std::filesystem::remove(written);
  ASSERT_EQ(bytes.size(), header + count * sizeof(float));
  std::vector<float> samples(count);
  std::memcpy(samples.data(), &bytes[header], count * sizeof(float));
  EXPECT_NEAR(Peak(samples), 0.5f, 0.02f);
}

TEST_F(Sounds, ThatCannotBeReadAreSilent) {
  EXPECT_EQ(AudioClip::Load("/no/such.wav"), nullptr);
  auto clip = New<AudioClip>();
  // Unlike Load, this leaves a clip whose file can't be read. Playing it has to end after one step
  // instead of waiting for samples.
  clip->SetFile("/no/such.ogg");
  AudioSource& source = MakeSource(*clip);
  source.Play();
  Step(1);
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_EQ(clip->Length(), 0);
}

}
