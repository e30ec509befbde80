/*
 * Turns the text of a tune into samples that can be played round and round. TuneReader goes
 * through it line by line and keeps pace, voices and parts until a form line turns them into notes
 * with start, length and pitch. Mix renders the notes through Instruments, wraps what rings past
 * the end to the beginning and adds the echoes of Walls; PlayTune then brings the whole to one
 * loudness. A form line plays at once with what has been read so far, so pace, voices and parts
 * must stand above it.
 */
#include "tools/bake/tunes.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <optional>
#include <set>
#include <sstream>

#include "tools/bake/check.h"
#include "tools/bake/instruments.h"
#include "tools/bake/loudness.h"

namespace Tillory {

// ---- Reading

namespace {

using Words = std::vector<std::string>;
using Bars = std::vector<Words>;

// The number lets a fault found while playing point to where the notes are written, not to the
// form.
struct Line {
  int number = 0;  // in the file
  Bars bars;
};

struct Voice {
  std::string name;
  // A place in Instruments::Names().
  size_t instrument = 0;
  float loudness = 1;
  int lowest = 55;  // from where its chords are built: G3
  Line plays;       // wherever there are chords and no line of its own
};

struct Part {
  std::string name;
  std::vector<std::string> chords;  // of each bar; "C,G" changes in the middle
  std::map<size_t, Line> lines;     // by voice
  // The longest of its chords and lines; shorter ones start over until it is filled.
  size_t bars = 0;
};

// "C,G" gives two parts and "C,,G" three, the middle one empty. Nothing follows a separator at the
// end, and an empty text has no parts.
Words Split(const std::string& text, char at) {
  Words parts;
  std::istringstream rest(text);
  for (std::string part; std::getline(rest, part, at);) parts.push_back(part);
  return parts;
}

class TuneReader {
 public:
  TuneReader(const std::string& file, std::vector<BakingError>& errors) : file(file), errors(errors) {}

  Tune Read(const std::string& text) {
    std::istringstream lines(text);
    int number = 0;
    for (std::string content; std::getline(lines, content);) {
      line = ++number;
      std::istringstream words(content.substr(0, content.find('#')));
      std::string first;
      if (!(words >> first)) continue;
      // Each line is tried by itself, so a fault costs only that line and the following ones are
      // still checked.
      try {
        ReadLine(first, {std::istream_iterator<std::string>(words), {}});
      } catch (const ContentFault& fault) {
        errors.push_back({file, fault.line, fault.text});
      }
    }
    // Said only when nothing else is wrong, since an earlier fault may be the reason that there
    // are no notes.
    if (errors.empty() && tune.notes.empty()) errors.push_back({file, line, "a tune ends with its form"});
    return std::move(tune);
  }

 private:
  [[noreturn]] void Fail(std::string text) const { throw ContentFault(line, std::move(text)); }

  // Written as !(number > 0) so that something that is not a number fails too.
  double Number(const std::string& word) const {
    double number = 0;
    if (!ReadNumber(word, number) || !(number > 0)) Fail("\"" + word + "\" is no number above 0");
    return number;
  }

  void ReadLine(const std::string& first, const Words& words) {
    if (first == "tune") return ReadPace(words);
    if (first == "voice") return ReadVoice(words);
    if (first == "form") return ReadForm(words);
    if (first == "part") {
      if (words.size() != 1) Fail("a part has a name, and its lines follow");
      if (std::ranges::find(parts, words[0], &Part::name) != parts.end())
        Fail("there are two parts \"" + words[0] + "\"");
      parts.push_back({words[0]});
      return;
    }
    // What begins with none of the fixed words is a line of notes, and its first word names the
    // voice.
    if (parts.empty()) Fail("a line of notes belongs to a part");
    if (first == "chords") {
      // Each chord word fills a bar of its own, with or without "|" between them: "C G | A" is
      // three bars.
      for (auto& bar : ReadBars(words, false)) {
        for (auto& chord : bar) parts.back().chords.push_back(chord);
      }
      // Called only for its fault: an unknown chord is reported here, even if no voice ever plays
      // it.
      for (auto& chord : parts.back().chords) {
        for (auto& name : Split(chord, ',')) ChordTone(name, 1);
      }
      parts.back().bars = std::max(parts.back().bars, parts.back().chords.size());
      return;
    }
    Bars bars = ReadBars(words, true);
    parts.back().bars = std::max(parts.back().bars, bars.size());
    // A second line for the same voice in a part replaces the first.
    parts.back().lines[FindVoice(first)] = {line, std::move(bars)};
  }

  void ReadPace(const Words& words) {
    if (words.size() % 2 != 0) Fail("\"" + words.back() + "\" has no number");
    for (size_t i = 0; i + 1 < words.size(); i += 2) {
      if (words[i] == "key") {
        // The key is taken the shorter way from C: "G" is 7 half tones up and becomes -5, while
        // "F" stays 5.
        key = Pitch(words[i + 1] + "4") - Pitch("C4");
        if (key > 6) key -= 12;
        continue;
      }
      double number = Number(words[i + 1]);
      if (words[i] == "beat") {
        beat = number;
        if (beat < 0.1 || beat > 4) Fail("a beat lasts 0.1 to 4 seconds");
      } else if (words[i] == "bar") {
        // The fraction is dropped, so 0.5 becomes 0 and is refused.
        beats = static_cast<size_t>(number);
        if (beats < 1) Fail("a bar has at least one beat");
      } else if (words[i] == "swing") {
        swing = std::min(number, 0.9);
      } else if (words[i] == "room") {
        tune.room = static_cast<float>(std::min(number, 1.));
      } else {
        Fail("a tune has a beat, a bar, a key, a swing and a room, but no \"" + words[i] + "\"");
      }
    }
  }

  void ReadVoice(const Words& words) {
    if (words.size() < 2) Fail("a voice has a name and an instrument");
    if (std::ranges::find(voices, words[0], &Voice::name) != voices.end())
      Fail("there are two voices \"" + words[0] + "\"");
    Voice voice{words[0]};
    const Words names = Instruments::Names();
    auto instrument = std::ranges::find(names, words[1]);
    if (instrument == names.end()) Fail("nobody plays the " + words[1] + DidYouMean(words[1], names));
    voice.instrument = instrument - names.begin();
    for (size_t i = 2; i < words.size(); ++i) {
      // Takes the rest of the line, so loudness and "from" must come before it. Its bars are
      // checked against the beats known by now, so the bar's length must be set above.
      if (words[i] == "plays") {
        voice.plays = {line, ReadBars({words.begin() + static_cast<std::ptrdiff_t>(i) + 1, words.end()}, true)};
        break;
      }
      if (words[i] == "from" && i + 1 < words.size()) {
        voice.lowest = Pitch(words[++i]);
      } else {
        voice.loudness = static_cast<float>(Number(words[i]));
      }
    }
    voices.push_back(std::move(voice));
  }

  Bars ReadBars(const Words& words, bool ofNotes) const {
    Bars bars(1);
    // "|" opens the next bar. One at the end of a line of notes leaves an empty bar, which has too
    // few beats and is refused.
    for (auto& word : words) word == "|" ? static_cast<void>(bars.emplace_back()) : bars.back().push_back(word);
    for (auto& bar : bars) {
      if (ofNotes && bar.size() != beats) Fail(Text("a bar has ", beats, " beats, not ", bar.size()));
    }
    return bars;
  }

  size_t FindVoice(const std::string& name) const {
    auto voice = std::ranges::find(voices, name, &Voice::name);
    if (voice == voices.end()) Fail("there is no voice \"" + name + "\"");
    return voice - voices.begin();
  }

  const Part& FindPart(const std::string& name) const {
    auto part = std::ranges::find(parts, name, &Part::name);
    if (part == parts.end()) Fail("there is no part \"" + name + "\"");
    return *part;
  }

  // "A4", "C#5"
  int Pitch(const std::string& word) const {
    // Half tones above C, listed from A to G.
    constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};
    const bool isSharp = word.size() == 3 && word[1] == '#';
    const char octave = word.empty() ? 0 : word.back();
    if (word.size() != 2u + isSharp || word[0] < 'A' || word[0] > 'G' || octave < '1' || octave > '7')
      Fail("\"" + word + "\" is no note");
    // "A4" is 12 * 5 + 9 = 69 and "C#5" is 12 * 6 + 0 + 1 = 73, as MIDI counts them.
    return 12 * (octave - '0' + 1) + steps[word[0] - 'A'] + isSharp;
  }

  // How far above the chord's root its tone lies. With the five notes C D E G A alone not every chord has a third.
  int ChordTone(const std::string& chord, int tone) const {
    static const std::map<std::string, std::array<int, 3>> chords{
        {"C", {0, 4, 7}}, {"A", {0, 3, 7}}, {"G", {0, 2, 7}}, {"D", {0, 5, 7}}, {"E", {0, 3, 10}}, {"F", {0, 4, 7}}};
    auto found = chords.find(chord);
    if (found == chords.end()) Fail("there is no chord \"" + chord + "\": they are C, D, E, F, G and A");
    if (tone < 1 || tone > 15 || tone % 7 == 0 || tone % 7 % 2 == 0) Fail("a chord has the tones 1 3 5 8 10 12 15");
    // Tone 10 of "C": 10 % 7 / 2 = 1 picks the 4, and 10 / 7 = 1 adds an octave, which makes 16.
    // The check above leaves only places 0 to 2.
    return found->second[tone % 7 / 2] + 12 * (tone / 7);
  }

  int ReadNote(const std::string& word, const Voice& voice, const std::string& chord) const {
    // "x" is a beat without a pitch of its own: it gets a fixed 69, which the key doesn't move.
    if (!std::isdigit(static_cast<unsigned char>(word[0]))) return word == "x" ? 69 : Pitch(word) + key;
    if (chord.empty()) Fail("\"" + word + "\" is a tone of a chord, but its part has no chords");
    const int root = Pitch(chord + "1") + key;
    // Lifts the root by whole octaves until it reaches the voice's lowest note. With 55 and no
    // key, G1 = 31 rises by 35 / 12 * 12 = 24 to 55, and C1 = 24 by 36 to 60; tone 3 of that C is
    // 64.
    return root + (voice.lowest - root + 11) / 12 * 12 + ChordTone(chord, std::atoi(word.c_str()));
  }

  // Where a beat's part lies when every other one comes late.
  double Swung(double place) const {
    double whole = std::floor(place), rest = place - whole;
    // Stretches the first half of a beat to `swing` and squeezes the second into what is left. At
    // 0.6, place 1.5 moves to 1.6 and 1.25 to 1.3; at 0.5 nothing moves.
    return whole + (rest < 0.5 ? rest * 2 * swing : swing + (rest - 0.5) * 2 * (1 - swing));
  }

  void PlayLine(const Part& part, const Voice& voice, const Line& played, double start) {
    // Fail reports this line from here on; ReadForm sets its own again afterwards.
    line = played.number;
    const Bars& bars = played.bars;
    std::optional<size_t> last;  // blown notes go on until the next one
    // Notes are added with length 0, as their end is known only when the next one begins. All from
    // `last` to the end of the list belong to the latest stroke and end together.
    auto endLast = [&](double now) {
      for (; last && *last < tune.notes.size(); ++*last) tune.notes[*last].length = now - tune.notes[*last].start;
      last.reset();
    };
    for (size_t bar = 0; bar < part.bars; ++bar) {
      const Words& words = bars[bar % bars.size()];
      // Without chords one empty name stands in, so that ReadNote can complain about a chord tone.
      const Words chords = part.chords.empty() ? Words{""} : Split(part.chords[bar % part.chords.size()], ',');
      for (size_t i = 0; i < words.size(); ++i) {
        const Words pieces = Split(words[i], ',');
        for (size_t j = 0; j < pieces.size(); ++j) {
          // "." lets the last note sound on, while "-" further down ends it and starts none.
          if (pieces[j] == "." || pieces[j].empty()) continue;
          // "A4,C5" on beat 1 puts its notes at 1 and 1.5, before the swing.
          const double place = static_cast<double>(i) + static_cast<double>(j) / static_cast<double>(pieces.size());
          const double now = start + (static_cast<double>(bar * beats) + Swung(place)) * beat;
          endLast(now);
          if (pieces[j] == "-") continue;
          // The first beat of a bar is the strongest, then the other beats, then what falls
          // between them.
          const float accent = i + j == 0 ? 1 : j == 0 ? 0.88f : 0.78f;
          // Four bars are a breath: it swells and sinks.
          const double phrase = (static_cast<double>(bar % 4 * beats) + place) / static_cast<double>(4 * beats);
          // From 0.8 at the start of four bars to 1 at the beginning of the third, and back.
          const auto swell = static_cast<float>(0.8 + 0.2 * std::sin(std::numbers::pi * phrase));
          last = tune.notes.size();
          for (auto& note : Split(pieces[j], '+')) {
            // With "C,G" over four beats, beats 0 and 1 take C, 2 and 3 take G; over three beats
            // only the last takes G.
            const std::string& chord = chords[i * chords.size() / words.size()];
            tune.notes.push_back(
                {now, 0, ReadNote(note, voice, chord), voice.loudness * accent * swell, voice.instrument, voice.name});
          }
        }
      }
    }
    // Nothing is held beyond the part, even if the next one begins with a rest.
    endLast(start + static_cast<double>(part.bars * beats) * beat);
  }

  // "ask answer ask+echo answer-steps"
  void ReadForm(const Words& words) {
    for (auto& word : words) {
      const int formLine = line;
      // "ask+echo-steps" plays both parts without the voice "steps": what follows a "-" is silent
      // in all the parts of that word.
      const Words withoutVoices = Split(word, '-');
      std::set<size_t> silent;
      for (size_t i = 1; i < withoutVoices.size(); ++i) silent.insert(FindVoice(withoutVoices[i]));
      double length = 0;
      for (auto& name : Split(withoutVoices[0], '+')) {
        const Part& part = FindPart(name);
        // Parts joined by "+" start together, and the longest decides when the next word begins.
        length = std::max(length, static_cast<double>(part.bars * beats) * beat);
        for (size_t i = 0; i < voices.size(); ++i) {
          if (silent.contains(i)) continue;
          // A voice's own line in the part goes before what it plays wherever there are chords.
          auto own = part.lines.find(i);
          if (own != part.lines.end()) {
            PlayLine(part, voices[i], own->second, tune.seconds);
          } else if (!part.chords.empty() && !voices[i].plays.bars.empty()) {
            PlayLine(part, voices[i], voices[i].plays, tune.seconds);
          }
        }
        line = formLine;
      }
      tune.seconds += length;
    }
  }

  const std::string& file;
  std::vector<BakingError>& errors;
  int line = 0;
  int key = 0;  // half tones above C, in which all is written
  double beat = 0.5, swing = 0.5;
  size_t beats = 4;
  std::vector<Voice> voices;
  std::vector<Part> parts;
  Tune tune;
};

// ---- Playing

// A small room with wooden walls.
class Walls {
 public:
  Walls() {
    for (size_t i = 0; i < 4; ++i) echoes[i].resize(delays[i]);
    for (size_t i = 0; i < 2; ++i) blurs[i].resize(blurDelays[i]);
  }
  float operator()(float sound) {
    float back = 0;
    for (size_t i = 0; i < 4; ++i) {
      // The oldest sound in the ring, read before the new one takes its place.
      float& echo = echoes[i][places[i]];
      back += echo;
      dull[i] += 0.45f * (echo - dull[i]);  // wood swallows the high ones
      // Less than the whole comes back, so the echoes die away.
      echo = sound + dull[i] * 0.78f;
      places[i] = (places[i] + 1) % delays[i];
    }
    back /= 4;
    // Each of these smears the echoes in time while letting all pitches through equally: an
    // all-pass filter with a gain of 0.5.
    for (size_t i = 0; i < 2; ++i) {
      float& held = blurs[i][blurPlaces[i]];
      const float out = held - back * 0.5f;
      held = back + out * 0.5f;
      back = out;
      blurPlaces[i] = (blurPlaces[i] + 1) % blurDelays[i];
    }
    return back;
  }

 private:
  // In samples. They are all primes, so the echoes seldom fall together and no single pitch rings
  // out.
  static constexpr size_t delays[] = {683, 757, 821, 911}, blurDelays[] = {113, 281};
  std::vector<float> echoes[4], blurs[2];
  size_t places[4] = {}, blurPlaces[2] = {};
  float dull[4] = {};
};

}

Tune ReadTune(const std::string& file, const std::string& text, std::vector<BakingError>& errors) {
  return TuneReader(file, errors).Read(text);
}

static std::vector<float> Mix(const Tune& tune) {
  constexpr int frequency = Tune::frequency;
  std::vector<float> mix(static_cast<size_t>(tune.seconds * frequency));
  // By instrument, pitch and length in milliseconds, so that a note that returns is rendered only
  // once.
  std::map<std::tuple<size_t, int, long>, std::vector<float>> played;
  std::map<size_t, float> even;  // makes all instruments as loud as each other
  double strum = 0;              // a hand plays the notes of a chord one after the other
  const Tune::Note* last = nullptr;
  for (auto& note : tune.notes) {
    // Notes of one voice with the same start follow each other by 12 ms: three of them lie at 0,
    // 0.012 and 0.024 s.
    strum = last && last->start == note.start && last->voice == note.voice ? strum + 0.012 : 0;
    last = &note;
    if (!even.contains(note.instrument)) {
      double loudness = Loudness(Instruments::Play(note.instrument, 72, 0.5, frequency), frequency);
      // Undoes the loudness of a test note: one measured at -20 dB gets a gain of 10.
      even[note.instrument] = static_cast<float>(std::pow(10, -loudness / 20));
    }
    const float gain = note.loudness * even[note.instrument];
    auto& samples = played[{note.instrument, note.pitch, std::lround(note.length * 1000)}];
    if (samples.empty()) samples = Instruments::Play(note.instrument, note.pitch, note.length, frequency);
    const auto start = static_cast<size_t>((note.start + strum) * frequency);
    // What rings past the end is added at the beginning, where it is heard when the tune starts
    // over.
    for (size_t i = 0; i < samples.size(); ++i) mix[(start + i) % mix.size()] += samples[i] * gain;
  }

  // The first time round only fills the room.
  Walls walls;
  Biquad noRumble(Biquad::HighPass, 140, 0.7, frequency);
  std::vector<float> heard(mix.size());
  float soft = 0;  // without what is above 4,000 Hz
  // The second round overwrites the first but keeps the state of walls and filters, so the
  // beginning holds the echoes of the end and the seam is not heard.
  for (int round = 0; round < 2; ++round) {
    for (size_t i = 0; i < mix.size(); ++i) {
      soft += 0.7f * (mix[i] - soft);
      heard[i] = static_cast<float>(noRumble(soft + tune.room * walls(soft)));
    }
  }
  return heard;
}

std::vector<float> PlayTune(const Tune& tune) {
  std::vector<float> heard = Mix(tune);
  // Half way between its average and its loudest moment: a lullaby has more silence than a polka.
  const std::vector<double> loudness = LoudnessOverTime(heard, Tune::frequency);
  double power = 0;
  // Averages power, not decibels, so quiet moments pull it down less.
  for (double moment : loudness) power += std::pow(10, moment / 10) / static_cast<double>(loudness.size());
  // With a loudest moment of -20 dB and an average of -28, the tune counts as -24 and is turned
  // down by 12 dB, to about a quarter.
  const double heardAt = (std::ranges::max(loudness) + 10 * std::log10(power)) / 2;
  constexpr double musicLoudness = -36;
  for (float& sample : heard) sample *= static_cast<float>(std::pow(10, (musicLoudness - heardAt) / 20));
  return heard;
}

// Mixes each voice alone, with the same length and room, and gives its loudness relative to
// "song", or to the first voice heard if there is none: "song 0, steps -8". A tune without notes
// gives an empty text.
std::string CompareVoices(const Tune& tune) {
  std::vector<std::pair<std::string, double>> voices;
  for (auto& note : tune.notes) {
    if (std::ranges::find(voices, note.voice, &std::pair<std::string, double>::first) != voices.end()) continue;
    Tune alone = tune;
    std::erase_if(alone.notes, [&](auto& other) { return other.voice != note.voice; });
    voices.emplace_back(note.voice, Loudness(Mix(alone), Tune::frequency));
  }
  const auto song = std::ranges::find(voices, "song", &std::pair<std::string, double>::first);
  const double melody = voices.empty() ? 0 : song == voices.end() ? voices[0].second : song->second;
  std::string text;
  for (auto& [name, loudness] : voices)
    text += Text(text.empty() ? "" : ", ", name, " ", std::lround(loudness - melody));
  return text;
}

}
