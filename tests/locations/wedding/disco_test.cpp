#include "core/rooms/room.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_source.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class WeddingDisco : public PlayedApp {
 protected:
  WeddingDisco() : PlayedApp("wedding") {}

  static constexpr const char *turntable = "DjDesk/Turntable", *place = "Podium/Singer";

  // Whoever is heard, besides the band.
  static std::string Voices() {
    std::string heard;
    for (auto& source : Thing(turntable).GetComponentsBelow<AudioSource>(true)) {
      auto clip = source->Clip();
      if (clip && source->IsPlaying() && source->volume > 0 && clip->name.find('-') != std::string::npos &&
          !clip->name.starts_with("land"))
        heard += (heard.empty() ? "" : " ") + clip->name;
    }
    return heard;
  }
  static bool RoomIsSilent() { return Thing("Podium").GetComponentAbove<TYRoom>()->Mute(); }
};

TEST_F(WeddingDisco, EachGuestSingsInAnotherVoice) {
  using enum CharacterBodyType;
  using enum CharacterGender;
  Go("Party");
  Carry("124_others_disk_red", turntable);
  EXPECT_EQ(Voices(), "");
  struct Guest {
    CharacterBodyType type;
    CharacterGender gender;
    const char *name, *voice;
  };
  for (auto& guest : {Guest{Adult, Male, "Uncle", "moon-man"}, Guest{Adult, Female, "Aunt", "moon-woman"},
                      Guest{Teenager, Female, "Cousin", "moon-girl"}, Guest{Child, Male, "Nephew", "moon-boy"},
                      Guest{Baby, Female, "CH_BabyBoy", "moon-boy"}, Guest{Baby, Male, "CH_Tiny", "moon-girl"}}) {
    SCOPED_TRACE(guest.name);
    PutPerson(guest.type, guest.gender, At(7, 0.6f), guest.name);
    Wait(0.2f);
    Carry(guest.name, place);
    Wait(0.5f);
    EXPECT_EQ(Voices(), guest.voice);
    EXPECT_EQ(Music(), Text("moon ", guest.voice)) << "they sing to the music";
    Carry(guest.name, At(18.6f, 0.6f));
    EXPECT_EQ(Voices(), "");
  }
}

TEST_F(WeddingDisco, TheShowGoesOnAfterARestartAndEndsWithItsDisc) {
  Go("Party");
  Carry("CH_WeddingSingingGrandma", place);
  Carry("123_others_disk_yellow", turntable);
  Carry("125_others_disk_blue", turntable);  // the first one makes room
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    if (restarts) Restart();
    Wait(1);
    EXPECT_EQ(Voices(), "star-woman");
    EXPECT_TRUE(RoomIsSilent());
    EXPECT_TRUE(Thing("Beams").IsActive() && Thing("LitParquet").IsActive());
  }
  Carry("125_others_disk_blue", At(12, 0.6f));
  EXPECT_EQ(Voices(), "");
  EXPECT_FALSE(RoomIsSilent());
  for (auto* light : {"Beams", "LitParquet", "BallLights", "FloorLights"}) EXPECT_FALSE(Thing(light).IsActive());
}

TEST_F(WeddingDisco, NoLightFlashesHoweverFastTheSongIs) {
  Go("Parquet");
  Carry("125_others_disk_blue", turntable);
  Restart();
  Go("Parquet");
  struct Light {
    float alpha = 0;
    bool rises = false;
    int frame = -100;  // in which it last began to rise
  };
  std::map<std::string, Light> lights;
  int swells = 0;
  for (int frame = 0; frame < 300; ++frame, WaitFrames(1)) {
    for (auto* group : {"BallLights", "FloorLights"}) {
      for (auto& picture : Thing(group).GetComponentsBelow<SpriteRenderer>()) {
        Light& light = lights[picture->object.Path()];
        const bool rises = picture->color.a > light.alpha;
        if (rises && !light.rises) {
          EXPECT_GE(frame - light.frame, 21) << picture->object.name;
          light.frame = frame;
          ++swells;
        }
        light.rises = rises;
        light.alpha = picture->color.a;
      }
    }
  }
  EXPECT_GT(swells, 100);
}

}
