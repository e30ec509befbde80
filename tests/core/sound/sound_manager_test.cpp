/*
 * Checks how a sound manager hands out, reuses and releases its players, and how a single player
 * handles delays, fades, depth and setting ranges. Most cases share a fixture that writes short
 * silent clips to disk, wakes the manager by hand and then advances time in frames, looking at the
 * players between steps. The frame counts work out at 30 a second, so a one-second clip is over by
 * frame 35. The last case uses a played room instead and listens for what the manager announces.
 */
#include "core/sound/sound_manager.h"

#include <filesystem>
#include <fstream>

#include "core/rooms/camera_bounds.h"
#include "core/rooms/camera_manager.h"
#include "core/start/game_manager.h"
#include "engine/services/device.h"
#include "tests/fixtures/played_room.h"
#include "tests/fixtures/time_fixture.h"

namespace Tillory::Test {

// A game that plays sounds and does nothing else.
class SoundManagerTest : public TimeTest {
 protected:
  SoundManagerTest() {
    Device::Set("memory", "1000");  // such a device saves nothing
    sounds->HandleAwake();
    game.AddComponent<TYGameManager>();
    game.SetActive(true);
    listener.AddComponent<AudioListener>();
    listener.transform.SetPosition({0, 5, -100});
  }
  ~SoundManagerTest() override {
    // The setting is made through a static call rather than on the fixture, so it is put back here
    // for whatever runs next.
    Device::Set("memory", "");
    for (auto& path : files) std::filesystem::remove(path);
  }

  // Silence of a second, or so.
  std::unique_ptr<AudioClip> Clip(const std::string& name, double seconds = 1) {
    std::string path = testing::TempDir() + name + ".wav";
    // Bytes of sample data at 1000 samples a second and two bytes each: one second gives 2000, and
    // the length field in the header becomes 2036.
    auto size = static_cast<uint32_t>(seconds * 1000) * 2;
    // Eleven 32-bit words form the 44-byte WAV header. Some words pack two 16-bit fields, low half
    // first, so the layout relies on a little-endian machine.
    uint32_t header[] = {0x46464952, 36 + size, 0x45564157, 0x20746D66, 16,  0x00010001,
                         1000,       2000,      0x00100002, 0x61746164, size};
    // The stream is a temporary, so it is flushed and closed at the end of this statement, before
    // the clip is loaded from the same path.
    std::ofstream(path, std::ios::binary).write(reinterpret_cast<char*>(header), sizeof header)
        << std::string(size, '\0');
    files.push_back(path);
    return AudioClip::Load(path);
  }

  SceneObject& game = SceneObject::CreateInactive("Game");
  SceneObject& listener = SceneObject::Create("Ear");
  std::unique_ptr<TYSoundManager> sounds = New<TYSoundManager>();
  // Must stay declared above knock: members are initialised in order, and making knock already
  // appends to this list.
  std::vector<std::string> files;
  std::unique_ptr<AudioClip> knock = Clip("knock");
};

TEST_F(SoundManagerTest, BusyPlayersAreNotHandedOut) {
  auto first = sounds->Play(*knock), second = sounds->Play(*knock);
  auto waiting = sounds->Play(*knock, {.delay = 2});
  EXPECT_NE(first, second);
  EXPECT_EQ(first->object.name, "sound_knock");
  EXPECT_EQ(second->PlayID(), first->PlayID() + 1);
  // Past the one-second clips but short of the two-second delay, so two players are free while the
  // third is still waiting.
  Run(35);
  EXPECT_FALSE(first->IsPlaying());
  EXPECT_FALSE(waiting->IsPlaying());
  EXPECT_EQ(sounds->AllocForCustomUse(*knock, true), first);  // free again, and now the caller's own
  EXPECT_EQ(sounds->Play(*knock), second);
  // None of the three earlier players will do: first is reserved, second has just started and
  // waiting has its delay to run. A new one is needed.
  auto fourth = sounds->Play(*knock);
  EXPECT_NE(fourth, first);
  EXPECT_NE(fourth, waiting);
  // Frame 65 in all: the delayed sound began around frame 60, and the clips started at frame 35
  // have run their 30 frames.
  Run(30);
  EXPECT_TRUE(waiting->IsPlaying());
  // A destroyed player must drop out of the search, so the next free one is fourth.
  DestroyNow(&second->object);
  EXPECT_EQ(sounds->Play(*knock), fourth);
}

TEST_F(SoundManagerTest, APropsOwnSoundIsItsAloneAndGoesWithIt) {
  SceneObject &left = SceneObject::Create("Left"), &right = SceneObject::Create("Right");
  Ref<AudioClip> clip = *knock, none;
  OwnSound one{left.transform, clip, {.loop = true}}, other{right.transform, clip, {.loop = true}};
  OwnSound silent{left.transform, none};
  one.Play(), other.Play(), silent.Play();
  EXPECT_FALSE(silent.IsPlaying());
  Ref<TYAudioController> player = one.Controller();
  EXPECT_EQ(player->transform.Parent(), left.transform);
  other.Stop();
  // Even when stopped, a prop's player is not lent to anyone else.
  EXPECT_NE(sounds->Play(*knock), other.Controller());
  Run(60);
  EXPECT_TRUE(one.IsPlaying());
  DestroyNow(&left);
  // The player is a child of the prop's transform, so it is destroyed with the prop and the
  // reference turns empty.
  EXPECT_FALSE(player);
}

TEST_F(SoundManagerTest, PlaysAreKnownByTheirNumber) {
  auto controller = sounds->Play(*knock);
  int32_t id = controller->PlayID();
  EXPECT_TRUE(sounds->IsControllerWithIDPlaying(*knock, id));
  EXPECT_FALSE(sounds->IsControllerWithIDPlaying(*knock, id + 1));
  sounds->StopControllerWithIDPlaying(*knock, id);
  EXPECT_FALSE(controller->IsPlaying());
  EXPECT_FALSE(sounds->IsControllerWithIDPlaying(nullptr, id));
  EXPECT_FALSE(sounds->Play(nullptr));
}

TEST_F(SoundManagerTest, SoundsComeFromTheirTarget) {
  SceneObject& target = SceneObject::Create("Dog");
  target.transform.SetPosition({7, 2, 3});
  auto played = sounds->Play(*knock, {.is3D = true, .target = target.transform, .distance = 4});
  auto own = sounds->AllocForCustomUse(*knock, true, true, target.transform);
  // Only x and y come from the target. The depth is the listener's -100, not the target's 3.
  EXPECT_EQ(played->WorldPosition3(), (Vector3{7, 2, -100}));
  EXPECT_EQ(own->WorldPosition3(), (Vector3{7, 2, -100}));
  EXPECT_EQ(played->Distance(), 4);
  EXPECT_EQ(played->MaxDistance(), 30);
  EXPECT_EQ(played->Spread(), 90);
  EXPECT_EQ(own->MaxDistance(), 25);
  EXPECT_EQ(own->Spread(), 0);
  Run(35);
  // The finished player is used again for a plain sound, and nothing of its earlier use may
  // remain: it is no longer 3D and has left the target for the game object.
  EXPECT_EQ(sounds->Play(*knock), played);
  EXPECT_FALSE(played->Is3D());
  EXPECT_EQ(played->Parent(), game.transform);
}

TEST_F(SoundManagerTest, SoundsOfAKindHaveTheirOwnVolume) {
  auto tick = Clip("tick");
  sounds->dropSounds = {{GeneralDropSoundClipsType::Wood, *knock, 0.3f}};
  sounds->consumingSounds = {{"Bite", *knock, 0.4f}, {"Drink", *tick, 0.6f}};
  // The name appears twice on purpose: the first entry is the one expected to sound.
  sounds->giftSounds = {{"WinGift", *tick, 0.7f}, {"WinGift", *knock}};
  EXPECT_FLOAT_EQ(sounds->Play(GeneralDropSoundClipsType::Wood)->Volume(), 0.3f);
  // A negative volume counts as not given, so the 0.3 of the list applies, while 0.5 in the next
  // line overrides it.
  EXPECT_FLOAT_EQ(sounds->Play(GeneralDropSoundClipsType::Wood, {.volume = -1})->Volume(), 0.3f);
  EXPECT_FLOAT_EQ(sounds->Play(GeneralDropSoundClipsType::Wood, {.volume = 0.5f})->Volume(), 0.5f);
  EXPECT_FALSE(sounds->Play(GeneralDropSoundClipsType::Glass));
  EXPECT_FLOAT_EQ(sounds->Play(GeneralConsumingSound::Drink)->Volume(), 0.6f);
  EXPECT_FALSE(sounds->Play(GeneralConsumingSound::Custom));

  // Static, so that the observer can use it without a capture; it therefore keeps its text between
  // runs and is cleared first.
  static std::string heard;
  heard.clear();
  auto before = ObserveSound([](const AudioSource& source) { heard += Text(source.Clip()->name, " ", source.volume); });
  sounds->PlayGiftSound("wingift");
  sounds->PlayGiftSound("WinGift");
  ObserveSound(before);
  // Two calls but one sound: the name has to match in case as well.
  EXPECT_EQ(heard, "tick 0.7");
}

TEST_F(SoundManagerTest, FadesLeaveTheVolumeAsItWas) {
  struct Case {
    const char* what;
    // What is done to the sound in the middle of its fade. The lambdas in the table capture
    // nothing, so they convert to this plain pointer.
    void (*halfway)(TYAudioController& sound);
    bool soundsOn, soundsInTheEnd;
    float volume;
  };
  for (auto& [what, halfway, soundsOn, soundsInTheEnd, volume] :
       std::initializer_list<Case>{{"undisturbed", [](auto&) {}, true, false, 0.8f},
                                   {"begun again", [](auto& sound) { sound.FadeOut(2); }, true, false, 0.8f},
                                   {"stopped", [](auto& sound) { sound.Stop(); }, false, false, 0.8f},
                                   {"hidden", [](auto& sound) { sound.SetActive(false); }, false, false, 0.8f},
                                   {"brought back", [](auto& sound) { sound.FadeIn(1); }, true, true, 1}}) {
    SCOPED_TRACE(what);
    auto sound = sounds->Play(*knock, {.volume = 0.8f, .loop = true});
    // The 2 is the time for a fall from full volume, so the volume drops by 0.5 a second. From 0.8
    // it reaches 0.4 after 24 frames and zero after 48.
    sound->FadeOut(2);
    Run(24);
    EXPECT_NEAR(sound->Volume(), 0.4f, 0.02f);
    halfway(*sound);
    // Frame 45, just before the fade ends; the next six frames take it past 48. Beginning the fade
    // again halfway does not lengthen it, since it goes on from 0.4 at the same rate.
    Run(21);
    EXPECT_EQ(sound->IsPlaying(), soundsOn);
    Run(6);
    EXPECT_EQ(sound->IsPlaying(), soundsInTheEnd);
    // A fade that ends or is cut short gives back the 0.8 from before it, whereas fading in climbs
    // to full volume.
    EXPECT_FLOAT_EQ(sound->Volume(), volume);
    sound->Stop();
  }
}

TEST_F(SoundManagerTest, WhatIsStoppedBeforeItFadesStaysSilent) {
  for (bool isStopped : {false, true}) {
    SCOPED_TRACE(isStopped);
    auto sound = sounds->Play(*knock, {.loop = true});
    // One second of waiting, then a one-second fade from full volume: still audible at frame 36,
    // silent by frame 60. Stopping during the wait must not let the routine bring the sound back.
    sound->StartRoutine(sound->FadeOutWithDelay(1, 1));
    if (isStopped) sound->Stop();
    Run(36);
    EXPECT_EQ(sound->IsPlaying(), !isStopped);
    Run(24);
    EXPECT_FALSE(sound->IsPlaying());
  }
}

TEST_F(SoundManagerTest, SoundsStayAsDeepAsTheCamera) {
  listener.AddComponent<TYCameraBounds>();
  auto gone = sounds->Play(*knock), locked = sounds->AllocForCustomUse(*knock, true);
  gone->SetLockZToCamera(true);
  locked->SetLockZToCamera(true);
  // Destroyed while still locked to the camera, so the late update has to cope with a player that
  // no longer exists.
  DestroyNow(&gone->object);
  locked->SetWorldPosition({3, 4});
  sounds->HandleLateUpdate();
  EXPECT_EQ(locked->WorldPosition3(), (Vector3{3, 4, -100}));
  locked->SetLockZToCamera(false);
  // With the lock off, the late update must leave this depth alone instead of pulling it back to
  // -100.
  locked->SetWorldPositionZ(0);
  sounds->HandleLateUpdate();
  EXPECT_EQ(locked->WorldPositionZ(), 0);
}

TEST_F(SoundManagerTest, DelaysCanBeCancelled) {
  auto sound = sounds->Get(*knock);
  sound->SetActive(false);
  sound->Play(0.5f);
  // Playing wakes an inactive player at once, even though the sound itself waits for 15 frames.
  EXPECT_TRUE(sound->Active());
  Run(10);
  EXPECT_FALSE(sound->IsPlaying());
  Run(10);
  EXPECT_TRUE(sound->IsPlaying());
  sound->Stop();
  sound->Play(0.5f);
  Run(10);
  // Stopped at frame 10 of 15: the pending start is dropped too, so nothing is heard 20 frames
  // later.
  sound->Stop();
  Run(20);
  EXPECT_FALSE(sound->IsPlaying());
  sound->DestroyWhenFinished = true;
  sound->Play();
  // The clip lasts 30 frames, so the player still exists at 28 and has destroyed itself by 33.
  Run(28);
  EXPECT_TRUE(sound);
  Run(5);
  EXPECT_FALSE(sound);
}

TEST_F(SoundManagerTest, SettingsStayInTheirRanges) {
  auto sound = sounds->Get(*knock);
  // Takes a setter and its getter as member pointers. The cases run in order on one sound, so a
  // value set by one check is still there for the next.
  auto check = [&](auto set, auto get, std::initializer_list<std::pair<float, float>> cases) {
    for (auto [value, expected] : cases) {
      (*sound.*set)(value);
      EXPECT_FLOAT_EQ((*sound.*get)(), expected) << value;
    }
  };
  check(&TYAudioController::SetVolume, &TYAudioController::Volume, {{1.7f, 1}, {-0.2f, 0}, {0.4f, 0.4f}});
  // Values outside the range fall back to a default instead of the nearest limit: -5 becomes 500
  // here, and a distance of 500 becomes 1 below.
  check(&TYAudioController::SetMaxDistance, &TYAudioController::MaxDistance,
        {{0, 500}, {-5, 500}, {500, 500}, {499.9f, 499.9f}});
  check(&TYAudioController::SetDistance, &TYAudioController::Distance, {{0, 1}, {500, 1}, {20, 20}});
  // Given as a fraction of a full circle and read back in degrees: 0.25 gives 90. Above 1 it
  // resets to 0.
  check(&TYAudioController::SetSpread, &TYAudioController::Spread, {{0.25f, 90}, {1, 360}, {1.5f, 0}, {0, 0}});
  for (auto [mode, expected] : {std::pair{1, 1}, {2, 2}, {3, 0}}) {
    sound->SetRolloff(mode);
    EXPECT_EQ(sound->Rolloff(), expected);
  }
  sound->SetLoop(true);
  EXPECT_FALSE(sound->CanBeUsed());
  // Looping takes the player out of circulation, and ending the loop does not return it; that has
  // to be asked for explicitly.
  sound->SetLoop(false);
  EXPECT_FALSE(sound->CanBeUsed());
  sound->SetCanBeUsed(true);
  EXPECT_TRUE(sound->CanBeUsed());
}

using JingleTest = PlayedRoom;

TEST_F(JingleTest, TheMenusMusicBeginsWhenTheJingleEnds) {
  auto& sounds = *TYSoundManager::Instance();
  auto& camera = *TYCameraManager::Instance();
  // The jingle's length in frames, rounded down.
  int frames = static_cast<int>(sounds.thisIsBrightLane->Length() * 30);
  sounds.HandleStart();  // in the room where the game is played
  Listen(camera);
  Wait(frames);
  EXPECT_EQ(Heard(), "");
  camera.GoToRoom("Menu", 0.5f);
  // Reading also empties the record, so this discards what the change of room itself announced.
  Heard();
  sounds.HandleStart();
  Wait(frames - 5);
  EXPECT_EQ(Heard(), "");
  // The announcement falls within these last five frames, as the jingle runs out, and the long
  // wait after it shows that it is not repeated.
  Wait(5);
  EXPECT_EQ(Heard(), "onRoomChanged ");
  Wait(2 * frames);
  EXPECT_EQ(Heard(), "");
}

}
