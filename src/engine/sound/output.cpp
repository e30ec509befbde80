/*
 * Plays the tones of each frame through OpenAL, on the default card or into memory. Play() gets
 * the whole list of what sounds, and the device compares it with its running voices by source and
 * play number: those that go on are updated, those no longer listed are let go, and the rest are
 * started. Voices come from a fixed pool made with the device, and voices that play the same file
 * share one decoded buffer. When the card is lost the device is dropped, and from then on the
 * calls do nothing.
 */
#include "engine/sound/output.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <future>
#include <unordered_map>

#include "engine/log.h"
#include "engine/sound/samples.h"

namespace Tillory {

// What reaches each ear of a sound in the middle, as the library mixes it. Made up for, so that a sound at full volume
// comes out as it was recorded.
static constexpr float middleGain = 0.5957f;

// A voice's name is either in voices or in freeVoices, so the two sizes together are the size of
// the pool, which Play() takes as its limit.
struct SoundOutput::Device {
  struct Voice {
    ALuint name;
    int32_t source;
    int32_t play;
    double seconds;  // of the whole sound
    bool isWide;     // a stereo sound that still has its own left and right
    // Frames in a row without a tone for it: at 1 it is muted, from 2 on it is stopped, unless it
    // rings out.
    int unwantedFrames;
  };
  struct Buffer {
    std::shared_ptr<const SoundFile> file;
    // Declared after the file and so destroyed before it: the future of a running thread waits in
    // its destructor, and the file must last until then.
    std::future<std::vector<int16_t>> samples;  // until they are handed to the card
    ALuint name = 0;
    int64_t wantedAt = 0;

    bool IsReady() const {
      // A deferred future answers neither ready nor timeout and counts as ready here: get() then
      // decodes on the caller's thread.
      return !samples.valid() || samples.wait_for(std::chrono::seconds(0)) != std::future_status::timeout;
    }
  };

  ALCdevice* device = nullptr;
  ALCcontext* context = nullptr;
  std::vector<Voice> voices;
  std::vector<ALuint> freeVoices;
  std::unordered_map<const SoundFile*, Buffer> buffers;
  // A member only to reuse its memory. The pointers lead into the span given to Play() and mean
  // nothing after it.
  std::vector<const Tone*> loudest;
  int64_t frame = 0;
  bool isPatient = false;

  Device(ALCdevice* device, const ALCint* attributes, int count)
      : device(device), context(alcCreateContext(device, attributes)) {
    // Leaves the pool empty, by which OpenCard() sees that the device is of no use.
    if (!context) return;
    alcMakeContextCurrent(context);
    alDistanceModel(AL_NONE);
    // About 1.68, which lifts the 0.5957 of a sound in the middle back to 1.
    alListenerf(AL_GAIN, 1 / middleGain);
    freeVoices.resize(count);
    alGenSources(count, freeVoices.data());
    if (alGetError() != AL_NO_ERROR) freeVoices.clear();
  }

  ~Device() {
    // Sources are deleted before buffers, since OpenAL refuses to delete a buffer that a source
    // still holds.
    for (const Voice& voice : voices) freeVoices.push_back(voice.name);
    if (context) {
      alDeleteSources(static_cast<ALsizei>(freeVoices.size()), freeVoices.data());
      for (auto& [file, buffer] : buffers) alDeleteBuffers(1, &buffer.name);
      alcMakeContextCurrent(nullptr);
      alcDestroyContext(context);
    }
    alcCloseDevice(device);
  }

  // The buffer keeps the file until this has ended.
  static std::vector<int16_t> Decode(const SoundFile* file) {
    std::vector<int16_t> samples;
    // Without the clamp, samples beyond 1 would overflow the cast. 0.5 becomes 16383.
    for (float sample : file->Samples()) samples.push_back(static_cast<int16_t>(std::clamp(sample, -1.f, 1.f) * 32767));
    return samples;
  }

  // 0 while a long sound is still being decoded.
  ALuint FindBuffer(const std::shared_ptr<const SoundFile>& file) {
    // The entry keeps the file alive, so its address can't become the key of another file. A new
    // entry has no file yet, which saves it from the sweep below.
    Buffer& buffer = buffers[file.get()];
    buffer.wantedAt = frame;
    if (buffer.name) return buffer.name;
    if (!buffer.file) {
      // What no clip holds any more makes room, and so does the music of other rooms, unless a voice still plays it.
      // Somebody may have left before it was ready.
      std::erase_if(buffers, [&](const auto& entry) {
        const Buffer& old = entry.second;
        // Erasing an entry whose thread still decodes would hold the game up until it is done.
        if (!old.file || old.wantedAt >= frame - 1 || !old.IsReady()) return false;
        bool isMusic = old.file->Format().Seconds() > 30;
        // A count of 1 means that only this entry holds the file. wantedAt isn't renewed while a
        // voice plays, so OpenAL decides: it won't delete a buffer in use, and the entry stays.
        return (old.file.use_count() == 1 || isMusic) && (alDeleteBuffers(1, &old.name), alGetError() == AL_NO_ERROR);
      });
      buffer.file = file;
      auto policy = file->Format().Seconds() > 2 && !isPatient ? std::launch::async : std::launch::deferred;
      buffer.samples = std::async(policy, Decode, file.get());
    }
    if (!buffer.IsReady()) return 0;
    // get() can be called once only; the name made below keeps later calls from coming here. A
    // damaged sound gets a name as well, so the warning isn't repeated in each frame.
    const std::vector<int16_t> samples = buffer.samples.get();
    if (samples.empty()) LogWarning("A sound is damaged and stays silent");
    alGenBuffers(1, &buffer.name);
    alBufferData(buffer.name, file->Format().channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof(int16_t)), file->Format().frequency);
    return buffer.name;
  }

  void Start(const Tone& tone) {
    ALuint buffer = FindBuffer(tone.file);
    // Nothing is remembered of a tone without a voice. If the next frame lists it again, it is
    // tried again and joins in at the position it has by then.
    if (!buffer || freeVoices.empty()) return;
    const SoundFormat& format = tone.file->Format();
    Voice voice{freeVoices.back(), tone.source, tone.play, format.Seconds(), format.channels == 2, 0};
    freeVoices.pop_back();
    alSourcei(voice.name, AL_BUFFER, static_cast<ALint>(buffer));
    alSourcei(voice.name, AL_SOURCE_RELATIVE, AL_TRUE);
    // With AL_AUTO_SOFT only mono sounds are placed in space; stereo keeps its channels.
    alSourcei(voice.name, AL_SOURCE_SPATIALIZE_SOFT, AL_AUTO_SOFT);
    alSourcef(voice.name, AL_SEC_OFFSET, static_cast<float>(tone.position));
    Set(voice, tone);
    alSourcePlay(voice.name);
    voices.push_back(voice);
  }

  void Set(Voice& voice, const Tone& tone) {
    float pan = std::clamp(tone.pan, -1.f, 1.f);
    // Once panned, a stereo sound stays placed in space for as long as this voice lasts, even when
    // the pan returns to 0.
    if (voice.isWide && pan != 0) {
      voice.isWide = false;
      alSourcei(voice.name, AL_SOURCE_SPATIALIZE_SOFT, AL_TRUE);
    }
    // A point on the half circle before the listener: pan 0.6 gives x 0.6 and z -0.8. The clamp
    // keeps the root real.
    alSource3f(voice.name, AL_POSITION, pan, 0, -std::sqrt(1 - pan * pan));
    // A wide sound isn't placed in space and loses nothing in the middle, so middleGain here
    // cancels the listener's gain.
    alSourcef(voice.name, AL_GAIN, std::min(tone.gain, 1.f) * (voice.isWide ? middleGain : 1));
    alSourcef(voice.name, AL_PITCH, tone.pitch);
    alSourcei(voice.name, AL_LOOPING, tone.loop);
  }

  // The card is a little behind the game, and what has ended there may still ring out here.
  bool RingsOut(const Voice& voice) const {
    ALint state, loops;
    ALfloat position;
    alGetSourcei(voice.name, AL_SOURCE_STATE, &state);
    alGetSourcei(voice.name, AL_LOOPING, &loops);
    alGetSourcef(voice.name, AL_SEC_OFFSET, &position);
    // Of a sound of 2 seconds, a voice at 1.95 may ring out and one at 1.5 may not.
    return state == AL_PLAYING && !loops && voice.seconds - position < 0.1;
  }

  void Play(std::span<const Tone> tones) {
    ++frame;
    size_t limit = voices.size() + freeVoices.size();
    loudest.clear();
    for (const Tone& tone : tones) {
      // Comparisons with NaN are false, so a NaN gain or pitch is left out too. A NaN pan would
      // slip through the clamp in Set().
      bool isHeard = tone.gain > 0.001f && tone.pitch > 0 && std::isfinite(tone.pan);
      if (isHeard && tone.file && tone.file->Format().count > 0) loudest.push_back(&tone);
    }
    if (loudest.size() > limit) {
      // Only splits the list at the limit; the order on either side doesn't matter.
      std::nth_element(loudest.begin(), loudest.begin() + limit, loudest.end(),
                       [](const Tone* a, const Tone* b) { return a->gain > b->gain; });
      loudest.resize(limit);
    }

    // All count up first and a match sets its voice back to 0, so what is above 0 afterwards
    // wasn't asked for.
    for (Voice& voice : voices) ++voice.unwantedFrames;
    std::erase_if(loudest, [&](const Tone* tone) {
      for (Voice& voice : voices) {
        if (voice.source != tone->source || voice.play != tone->play) continue;
        voice.unwantedFrames = 0;
        Set(voice, *tone);
        return true;
      }
      return false;
    });
    // Comes before the starts, so that freed voices can be used at once. A voice muted now is
    // still taken, and with a full pool the new tone waits a frame.
    std::erase_if(voices, [&](const Voice& voice) {
      if (voice.unwantedFrames == 0 || RingsOut(voice)) return false;
      if (voice.unwantedFrames == 1) {  // cut off in the middle of a wave it would click
        alSourcef(voice.name, AL_GAIN, 0);
        return false;
      }
      alSourceStop(voice.name);
      // As long as it is attached, FindBuffer() can't delete the buffer.
      alSourcei(voice.name, AL_BUFFER, 0);
      freeVoices.push_back(voice.name);
      return true;
    });
    for (const Tone* tone : loudest) Start(*tone);
  }
};

// Without a card the system's sound libraries fill the terminal with complaints; one line of our own is enough.
static ALCdevice* OpenDefaultDevice() {
  int terminal = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY);
  // Without a copy to come back to, nothing is diverted.
  if (terminal >= 0 && nowhere >= 0) dup2(nowhere, STDERR_FILENO);
  ALCdevice* device = alcOpenDevice(nullptr);
  if (terminal >= 0) dup2(terminal, STDERR_FILENO);
  close(terminal);
  close(nowhere);
  return device;
}

std::unique_ptr<SoundOutput> SoundOutput::OpenCard() {
  const ALCint attributes[] = {ALC_HRTF_SOFT, ALC_FALSE, 0};
  std::unique_ptr<Device> device;
  if (ALCdevice* card = OpenDefaultDevice()) device = std::make_unique<Device>(card, attributes, 64);
  // An empty pool stands for a failed context as well as for missing sources.
  if (!device || device->freeVoices.empty()) {
    LogInfo("No sound card: the game plays in silence");
    return nullptr;
  }
  return std::unique_ptr<SoundOutput>(new SoundOutput(std::move(device)));
}

std::unique_ptr<SoundOutput> SoundOutput::OpenMemory(int frequency, int voices, bool isPatient) {
  // Two channels of floats are what Render() makes room for.
  const ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                               ALC_STEREO_SOFT,
                               ALC_FORMAT_TYPE_SOFT,
                               ALC_FLOAT_SOFT,
                               ALC_FREQUENCY,
                               frequency,
                               ALC_HRTF_SOFT,
                               ALC_FALSE,
                               0};
  auto device = std::make_unique<Device>(alcLoopbackOpenDeviceSOFT(nullptr), attributes, voices);
  device->isPatient = isPatient;
  return std::unique_ptr<SoundOutput>(new SoundOutput(std::move(device)));
}

SoundOutput::SoundOutput(std::unique_ptr<Device> device) : device(std::move(device)) {}
// Here Device is complete, which unique_ptr needs to delete it.
SoundOutput::~SoundOutput() = default;

void SoundOutput::Play(std::span<const Tone> tones) {
  if (!device) return;
  // Begins as true, so that a query that writes nothing doesn't end the sound.
  ALCint isConnected = ALC_TRUE;
  alcGetIntegerv(device->device, ALC_CONNECTED, 1, &isConnected);
  if (isConnected) {
    device->Play(tones);
  } else {
    LogInfo("The sound card has gone: the game plays on in silence");
    device = nullptr;
  }
}

void SoundOutput::Suspend(bool suspended) {
  if (device) suspended ? alcDevicePauseSOFT(device->device) : alcDeviceResumeSOFT(device->device);
}

std::vector<float> SoundOutput::Render(int count) {
  // count is per channel. Without a device the zeros remain, which is silence.
  std::vector<float> samples(count * 2);
  if (device) alcRenderSamplesSOFT(device->device, samples.data(), count);
  return samples;
}

// Voices that are muted or ring out are counted too.
int SoundOutput::VoicesInUse() const { return device ? static_cast<int>(device->voices.size()) : 0; }

}
