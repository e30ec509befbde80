// Taps every thing in every room, or in those of one app, or in one room, and measures what a tablet would play: how
// much louder each answer is than the room's music. Answers that a child would miss are listed, and those that would
// make one jump.
#include "bench/started.h"
#include "core/driving/finger.h"
#include "core/driving/places.h"
#include "core/rewards/day_reward.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/output.h"
#include "engine/sound/samples.h"
#include "extensions/rewards/hearts.h"
#include "tools/bake/loudness.h"

using namespace Tillory;

// Renders the sound of the game into memory, step by step, and compares the loudest moment of each
// tap with that of the room's music. For each room it first hears the music alone, then mutes it
// and taps one thing after another, letting through what begins to sound after that. Mix keeps the
// recorded sound, while the mute flags, the sound observer and the list of begun clips are shared
// by all taps. They have to be set back before each tap, or one answer would count for the next.
static constexpr int frequency = 44100;
static constexpr double wanted = 3;         // decibels over the music
// Compared with the loudness of the answer itself, not with its distance from the music.
static constexpr double frightening = -12;  // decibels; an answer by itself has -21 at most

struct Mix {
  std::unique_ptr<SoundOutput> opened = SoundOutput::OpenMemory(frequency, 64, true);
  // Taken before the constructor gives the pointer away, as members are set up in the order in
  // which they stand here. It can be used as long as the new owner keeps the output.
  SoundOutput& output = *opened;
  std::vector<float> left, right;

  Mix() { SetSoundOutput(std::move(opened)); }
  // Each step of the game is followed by the sound of a thirtieth of a second, 1470 samples a
  // side, so picture and sound keep pace. Left and right come by turns and are stored apart.
  void Hear(int frames) {
    for (; frames > 0; --frames) {
      Step();
      std::vector<float> both = output.Render(frequency / 30);
      for (size_t i = 0; i < both.size(); i += 2) left.push_back(both[i]), right.push_back(both[i + 1]);
    }
  }
  // Of the loudest moment since the last time.
  double Loudest() {
    // Also the answer if nothing was recorded.
    double most = -120;
    // The exchange empties the recording, so a call whose result is dropped serves to forget what
    // was heard so far.
    auto lefts = LoudnessOverTime(std::exchange(left, {}), frequency);
    auto rights = LoudnessOverTime(std::exchange(right, {}), frequency);
    // Decibels cannot be averaged, so both sides become powers first. With one side at -20 and the
    // other at -120, the result is about -23.
    for (size_t i = 0; i < lefts.size(); ++i)
      most = std::max(most, 10 * std::log10((std::pow(10, lefts[i] / 10) + std::pow(10, rights[i] / 10)) / 2));
    return most;
  }
};

// What began to sound since the last tap. All else is silent meanwhile.
static std::string begun;

// The music of a room sits on the same object as the room itself.
static bool IsMusic(const AudioSource& source) { return bool(source.GetComponent<TYRoom>()); }

// Counts the distance sideways alone. A source with no spatial blend is heard everywhere, so it is
// never far away.
static bool IsFarAway(const AudioSource& source) {
  float distance = std::abs(source.transform.Position().x - Camera::Main()->transform.Position().x);
  return source.spatialBlend > 0 && distance > source.maxDistance;
}

// Sets the sources that exist now, then leaves an observer for those that begin later. For answers
// all are muted at first, and the observer opens each one as it begins; what was running before
// the tap therefore stays silent and is not taken for an answer.
static void HearOnly(bool music) {
  for (auto& source : Scene::Current().FindAll<AudioSource>(true)) source->mute = !IsMusic(*source);
  for (auto& room : TYRoom::rooms) room->SetMute(!music);
  if (music) {  // also when a machine of another room is ready
    ObserveSound([](const AudioSource& source) { const_cast<AudioSource&>(source).mute = !IsMusic(source); });
    return;
  }
  ObserveSound([](const AudioSource& source) {
    if (IsMusic(source) || IsFarAway(source)) return;
    const_cast<AudioSource&>(source).mute = false;
    if (begun.find(source.Clip()->name) == begun.npos) begun += (begun.empty() ? "" : " ") + source.Clip()->name;
  });
}

// The distance to the music stays 0 until all things of the room have been tapped.
struct Answer {
  std::string thing, sounds;
  double loudness, over;  // the music
};

static void MeasureRoom(const std::string& app, const TYGeneralGameManager::RoomInformations& room, Mix& mix) {
  GoToNamed(room.RoomName);
  HearOnly(true);
  Step();
  mix.Loudest();  // forgets the last room
  // Fifteen seconds of music, whose loudest moment is what all answers of this room are held
  // against.
  mix.Hear(15 * 30);
  const double music = mix.Loudest();

  std::vector<Ref<SceneObject>> things;
  auto add = [&](auto& thing) {
    float x = thing->transform.Position().x;
    // Objects of other rooms are in the same scene, so the place decides what belongs to this one.
    if (x < room.leftLimit || x > room.rightLimit || thing->template GetComponent<Extensions::TYEHeart>()) return;
    Ref<SceneObject> object = thing->object;
    // An object that is both a toy and a knob is tapped once.
    if (std::ranges::find(things, object) == things.end()) things.push_back(object);
  };
  for (auto& toy : Scene::Current().FindAll<TYDraggableObject>()) add(toy);
  for (auto& knob : Scene::Current().FindAll<TYClickableObject>()) add(knob);

  std::vector<Answer> answers;
  std::vector<std::string> silent;
  for (auto& thing : things) {
    // A thing may have gone through an earlier tap, or lie where the finger cannot get at it.
    if (!thing || !DrivenFinger::Reach(*thing)) continue;
    const std::string name = thing->name;
    // Needed before every tap, because the observer has opened the sources that the last one
    // started.
    HearOnly(false);
    mix.Hear(2);
    // Drops the sound and the names of the two frames since muting, so that both begin with the
    // tap.
    mix.Loudest(), begun.clear();
    auto finger = DrivenFinger::Tap(*thing);
    do mix.Hear(1);
    while (finger.Step());
    // Two seconds more, for answers that come late or last longer than the touch.
    mix.Hear(60);
    // For a silent thing the recording is left as it is; the next call of Loudest before a tap or
    // a room clears it.
    begun.empty() ? silent.push_back(name) : answers.push_back({name, begun, mix.Loudest()});
    // The tap may have led into another room, where the remaining things could not be reached.
    if (CurrentRoomName() != room.RoomName) GoToNamed(room.RoomName);
  }
  ObserveSound(nullptr);

  for (Answer& answer : answers) answer.over = answer.loudness - music;
  std::ranges::sort(answers, {}, &Answer::over);
  // The counts overlap: an answer at -1 is both below 3 and below 0.
  auto below = [&](double over) {
    return std::ranges::count_if(answers, [&](auto& each) { return each.over < over; });
  };
  // The median relies on the sorting above; with an even number of answers it is the upper of the
  // middle two.
  std::printf("%-28s%8.1f%8zu%8.1f%8td%8td%8zu\n", Text(app, " ", room.RoomName).c_str(), music, answers.size(),
              answers.empty() ? 0 : answers[answers.size() / 2].over, below(wanted), below(0), silent.size());
  for (auto& answer : answers) {
    if (answer.over < wanted)
      std::printf("    %+6.1f  %s: %s\n", answer.over, answer.thing.c_str(), answer.sounds.c_str());
  }
  for (auto& answer : answers) {
    if (answer.loudness > frightening)
      std::printf("    too loud, %.1f  %s: %s\n", answer.loudness, answer.thing.c_str(), answer.sounds.c_str());
  }
  if (!silent.empty()) std::printf("     silent ");
  for (auto& name : silent) std::printf(" %s", name.c_str());
  if (!silent.empty()) std::printf("\n");
  std::fflush(stdout);
}

int main(int count, char** arguments) {
  if (!Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked")) return 1;
  const std::string app = count > 1 ? arguments[1] : "", onlyRoom = count > 2 ? arguments[2] : "";
  const std::string folder = std::filesystem::current_path() / Text("bench-answers-", getpid());
  bool hasWorked = true;
  std::printf("%-28s%8s%8s%8s%8s%8s%8s\n", "decibels", "music", "answers", "median", "below 3", "below 0", "silent");
  for (auto& each : Apps::All()) {
    if (app.empty() ? !each.package.starts_with("brightlane.") : each.name != app) continue;
    // The call comes first and its result is added after, so one app that fails does not keep the
    // others from being measured.
    hasWorked &= RunApart(each, [&] {
      Start(each, folder);
      Step();
      if (auto window = Scene::Current().FindFirst<TYDayReward>()) window->CancelCalls();  // it would lie over all
      Mix mix;
      for (auto room : std::vector(TYGeneralGameManager::Instance()->rooms)) {
        if (onlyRoom.empty() || room.RoomName == onlyRoom) MeasureRoom(each.name, room, mix);
      }
    });
    // Removed after each app, so that the next one does not find its saves.
    std::filesystem::remove_all(folder);
  }
  return hasWorked ? 0 : 1;
}
