/*
 * Plays small animator files on a bell and compares what the clapper, the pictures and the called
 * methods show after a number of frames. A frame of Wait lasts 1/30 second, and the first one
 * after Play shows the state at its beginning, so Wait(n) leads to (n - 1) / 30 seconds. Tests
 * write bell.animator, place the bell, then change states or parameters and wait. Mistakes are
 * compared by their whole message, from the log or from a bake.
 */
#include "engine/drawing/sprite_renderer.h"
#include "engine/interface/image.h"
#include "tests/fixtures/baked_content.h"
#include "tests/props/motion_props.h"

namespace Tillory::Test {

// A bell with a clapper and a face, and an animator that each test writes for it.
class AnimatorTest : public BakedContent {
 protected:
  AnimatorTest() {
    // The clapper's z of 3 lets a test see that an animated position leaves the depth alone.
    Write("prefabs/bell.prefab", R"(Animator runtimeAnimatorController=bell
Ringer
- Clapper  at 1 2 3
    SpriteRenderer sprite=calm
)");
    WritePicture("calm");
    WritePicture("loud");
  }

  void Play(std::string_view text) {
    Write("bell.animator", text);
    bell = Place("bell");
    animator = bell->GetComponent<Animator>();
    clapper = bell->transform.Find("Clapper");
  }
  // Empties the list as it reads it, so an answer holds just what was called since the last one.
  std::string Heard() { return std::exchange(bell->GetComponent<Ringer>()->heard, {}); }
  // Brings the angle into -180 to 180: 359.99 becomes -0.01, which is near 0, and 330 becomes -30.
  float Angle() { return std::remainder(clapper->LocalAngle(), 360.f); }

  Ref<SceneObject> bell;
  Ref<Animator> animator;
  Ref<Transform> clapper;
};

// Up to 0.2 seconds ring turns 150 degrees a second, 5 a frame, and then 300 a second back. It
// lasts 0.4, until its last key. Default says nothing of the angle.
constexpr std::string_view ringing = R"(
- Default
- ring  next Default
    Clapper angle 0=0 0.2=30 0.4=-30
    at 0 Ding
    at 0.4 Say "over"
- still
    Clapper angle 0=5 0.2=10
)";

TEST_F(AnimatorTest, PlaysAStateFromItsBeginningToWhatFollows) {
  Play(ringing);
  Wait(1);
  EXPECT_TRUE(animator->IsIn("Default"));
  animator->Play("ring");
  EXPECT_EQ(animator->State(), "ring") << "callers read it in the same call";
  EXPECT_FLOAT_EQ(animator->Length(), 0.4f);
  EXPECT_EQ(animator->NormalizedTime(), 0);
  Wait(1);
  EXPECT_NEAR(Angle(), 0, 0.01f);
  EXPECT_EQ(Heard(), "ding ");
  Wait(3);
  EXPECT_NEAR(Angle(), 15, 0.01f);
  animator->Play("ring");
  Wait(3);
  EXPECT_NEAR(Angle(), 30, 0.01f) << "what is played goes on";
  // 0.75 of 0.4 seconds is 0.3, halfway from 30 to -30. The Ding at 0 lies behind and isn't
  // called; the word at 0.4 comes three frames later.
  animator->Play("ring", 0.75f);
  Wait(1);
  EXPECT_NEAR(Angle(), 0, 0.01f);
  EXPECT_NEAR(animator->NormalizedTime(), 0.75f, 0.001f);
  Wait(2);
  EXPECT_EQ(Heard(), "");
  Wait(1);
  EXPECT_EQ(Heard(), "over ");
  EXPECT_TRUE(animator->IsIn("Default"));
  EXPECT_NEAR(Angle(), 0, 0.01f) << "it returns to rest";

  animator->Play("still");
  // 30 frames are 1 second, five times the 0.2 that still lasts; the angle stays at its last key.
  Wait(31);
  EXPECT_NEAR(animator->NormalizedTime(), 5, 0.001f) << "it grows when nothing repeats";
  EXPECT_NEAR(Angle(), 10, 0.01f);
  logged.clear();
  animator->Play("rign");
  EXPECT_EQ(logged, "bell(Clone)/Animator: no state is called rign\n");
  EXPECT_TRUE(animator->IsIn("still"));
}

TEST_F(AnimatorTest, ChangesAllThatASpriteShows) {
  Play(R"(
- Default
    Clapper active 0=true
    Clapper shown 0=true
    Clapper scale 0=1
- show  speed 2
    Clapper sprite 0=calm 0.2=loud
    Clapper color 0=white 0.4=#FF000000
    Clapper position 0=(1 2) 0.4=(3 2)
    Clapper scale stepped 0=(1 1) 0.2=(2 1) 0.4=0
    Clapper order 0=1 0.2=7
    Clapper shown 0=true 0.3=false
    Clapper active 0=true 0.4=false
- again  back show
)");
  auto picture = clapper->GetComponent<SpriteRenderer>();
  animator->Play("show");
  Wait(1);
  EXPECT_EQ(picture->sprite->name, "calm");
  EXPECT_EQ(picture->sortingOrder, 1);
  // At speed 2 three frames are 0.2 seconds of the state: halfway for colour and position, and
  // just at the second key of sprite, scale and order.
  Wait(3);
  EXPECT_EQ(picture->sprite->name, "loud");
  EXPECT_EQ(picture->color, (Color{1, 0.5f, 0.5f, 0.5f}));
  EXPECT_NEAR(clapper->LocalPosition().x, 2, 0.001f);
  EXPECT_EQ(clapper->LocalPosition().z, 3) << "what lies in front stays there";
  EXPECT_EQ(clapper->LocalScale(), Vector3(2, 1, 1));
  EXPECT_EQ(picture->sortingOrder, 7);
  EXPECT_TRUE(picture->IsEnabled());
  // Now at 0.4. A scale given as one number sets x and y, and z remains 1.
  Wait(3);
  EXPECT_FALSE(picture->IsEnabled());
  EXPECT_FALSE(clapper->object.IsActive());
  EXPECT_EQ(clapper->LocalScale(), Vector3(0, 0, 1));

  // Backwards, a quarter of the way is 0.3 seconds of show: x is 1 + 2 * 0.75 = 2.5, and the
  // stepped scale holds the key of 0.2 rather than a value between.
  animator->Play("again", 0.25f);
  Wait(1);
  EXPECT_NEAR(clapper->LocalPosition().x, 2.5f, 0.001f);
  EXPECT_EQ(clapper->LocalScale(), Vector3(2, 1, 1));
  animator->Play("Default");
  Wait(1);
  EXPECT_EQ(picture->sprite->name, "calm");
  EXPECT_EQ(picture->color, Color());
  EXPECT_EQ(clapper->LocalPosition(), Vector3(1, 2, 3));
  // Default names no order; 1 is what show begins with.
  EXPECT_EQ(picture->sortingOrder, 1);
}

TEST_F(AnimatorTest, ChangesElementsOfTheInterface) {
  Write("prefabs/bell.prefab", "Animator runtimeAnimatorController=bell\n- Badge\n    Image sprite=calm\n");
  Write("bell.animator", "- Default\n    Badge color 0=white 0.2=#FF0000\n    Badge sprite 0=calm 0.2=loud\n");
  auto badge = Place("bell").transform.Find("Badge")->GetComponent<Image>();
  // The first state plays without a call of Play; 7 frames bring it to its last keys at 0.2.
  Wait(7);
  EXPECT_EQ(badge->color, (Color{1, 0, 0}));
  EXPECT_EQ(badge->sprite->name, "loud");
}

TEST_F(AnimatorTest, CallsEachMarkedMethodOnceARound) {
  Play(R"(
- Default  loop  lasts 0.3
    at 0 Ding
    at 0.1 Turn 90
    at 0.25 Say "90"
    at 0.25 Snore
- end
    at 0.1 Vanish
    at 0.1 Ding
)");
  Wait(1);
  EXPECT_EQ(Heard(), "ding ");
  Wait(8);
  EXPECT_EQ(Heard(), "90 90 ");
  Wait(9);
  EXPECT_EQ(Heard(), "ding 90 90 ");
  // From 17 / 30 = 0.567 this frame leads to 0.877, more than a round of 0.3. It passes 0.6, 0.7
  // and 0.85, where the three words are due.
  RunFrame(0.31);
  EXPECT_EQ(Heard(), "ding 90 90 ") << "a long frame leaves none out";
  animator->fireEvents = false;
  Wait(30);
  EXPECT_EQ(Heard(), "");
  animator->fireEvents = true;
  animator->speed = std::numeric_limits<float>::infinity();
  Wait(2);
  animator->speed = 1;
  // Vanish and Ding are both due at 0.1, in the order written, and after Vanish nothing more may
  // be called.
  animator->Play("end", 0);
  Heard();
  Wait(5);
  EXPECT_EQ(Heard(), "") << "a call may end it all";
}

TEST_F(AnimatorTest, StandsStillAndGoesOn) {
  Play(ringing);
  animator->Play("ring");
  Wait(4);
  auto expectRest = [&](const char* why, auto stop, auto goOn) {
    SCOPED_TRACE(why);
    float angle = Angle();
    stop();
    Wait(5);
    EXPECT_EQ(Angle(), angle);
    EXPECT_TRUE(animator->IsIn("ring"));
    goOn();
    Wait(1);
    EXPECT_NEAR(Angle(), angle + 5, 0.01f);
  };
  expectRest(
      "speed", [&] { animator->speed = 0; }, [&] { animator->speed = 1; });
  expectRest(
      "switch", [&] { animator->SetEnabled(false); }, [&] { animator->SetEnabled(true); });
  // The runs before have reached 25 of 30 degrees. Starting again at 0.04 seconds, angle 6, leaves
  // room on the way up for what follows: 11, 16 and 21.
  animator->Play("ring", 0.1f);
  Wait(1);
  expectRest(
      "playback", [&] { animator->SetPlaybackMode(true); }, [&] { animator->SetPlaybackMode(false); });
  expectRest(
      "time", [&] { Clock::SetScale(0); }, [&] { Clock::SetScale(1); });

  animator->updateMode = AnimatorUpdateMode::UnscaledTime;
  Clock::SetScale(0);
  Wait(1);
  EXPECT_NEAR(Angle(), 21, 0.01f);
  Clock::SetScale(1);
}

TEST_F(AnimatorTest, BeginsAnewWithItsObject) {
  Play(ringing);
  animator->Play("ring");
  animator->SetBool("open", true);
  Wait(4);
  bell->SetActive(false);
  logged.clear();
  animator->Play("still");
  EXPECT_EQ(logged, "bell(Clone)/Animator: can't play still while it is inactive\n");
  bell->SetActive(true);
  EXPECT_TRUE(animator->IsIn("Default"));
  EXPECT_FALSE(animator->GetBool("open"));
  Wait(1);
  EXPECT_NEAR(Angle(), 0, 0.01f);

  bell->SetActive(false);
  bell->SetActive(true);
  animator->Play("still");
  Wait(1);
  EXPECT_NEAR(Angle(), 5, 0.01f) << "it can be played in the call that activated it";

  // The order matters: the animator is off before its object goes, and comes on after it.
  animator->SetEnabled(false);
  bell->SetActive(false);
  Wait(1);
  bell->SetActive(true);
  animator->SetEnabled(true);
  EXPECT_TRUE(animator->IsIn("Default")) << "also one that was switched off before";
}

TEST_F(AnimatorTest, GoesWhereItsParametersSay) {
  Play(R"(
- Default
    to Open when open=true
    to Third when num=3
    to Spawn on Spawn
- Open
    to Default when open=false
- Third
    to Default when num=0
- Spawn  next Default
    Clapper angle 0=0 0.1=9
)");
  animator->SetBool("open", true);
  Wait(1);
  EXPECT_TRUE(animator->IsIn("Open"));
  animator->SetTrigger("Spawn");
  Wait(3);
  EXPECT_TRUE(animator->IsIn("Open")) << "a trigger waits for the state that asks for it";
  // Two steps in two frames: closing leads back to Default, and there the waiting trigger leads on
  // to Spawn.
  animator->SetBool("open", false);
  Wait(2);
  EXPECT_TRUE(animator->IsIn("Spawn"));
  Wait(9);
  EXPECT_TRUE(animator->IsIn("Default")) << "it is used up";
  animator->SetTrigger("Spawn");
  animator->ResetTrigger("Spawn");
  animator->SetInteger("num", 2);
  Wait(2);
  EXPECT_TRUE(animator->IsIn("Default"));
  animator->SetInteger("num", 3);
  Wait(1);
  EXPECT_TRUE(animator->IsIn("Third"));
}

TEST_F(AnimatorTest, TellsBehavioursOfTheirState) {
  Write("course.asset", "StateDiary");
  Play("- Default\n- ride  next Default  lasts 0.1\n    behaviour course\n");
  auto course = Resources::Load<StateDiary>("course");
  Wait(1);
  animator->Play("ride");
  Wait(6);
  // 0.1 seconds are three frames: the state is entered at 0, a plus is noted at 1/30 and at 2/30,
  // and the third frame leaves it.
  EXPECT_EQ(course->heard, "into ride ++ on to Default ");
}

TEST_F(AnimatorTest, IsCheckedWhenItIsBaked) {
  // Texts with the whole message expected: the line and, for a misspelt state or picture, a likely
  // name. The last one is told at the prefab's line, as names of children are held against the
  // prefab that uses the animator.
  const std::pair<const char*, const char*> cases[] = {
      {"", "bell.animator:1: an animator needs a state\n"},
      {"- a\n- a\n", "bell.animator:2: a state is called a already\n"},
      {"- open\n- b next opne\n", "bell.animator:2: no state is called opne; is it \"open\"?\n"},
      {"- a\n    to b on c\n", "bell.animator:2: no state is called b; is it \"a\"?\n"},
      {"- a loop next a\n", "bell.animator:1: a state that begins again has no next one\n"},
      {"- a lasts 1\n    Clapper angle 0=0 2=1\n", "bell.animator:1: this state has something to do until 2\n"},
      {"- a\n    Clapper angle 0=0 0.5=1 0.4=2\n", "bell.animator:2: the seconds must grow from one to the next\n"},
      {"- a\n    Clapper angle 0=0 1=high\n", "bell.animator:2: \"high\" should be a number\n"},
      {"- a\n    Clapper sprite 0=calm 1=lout\n", "bell.animator:2: no picture is called lout; is it \"loud\"?\n"},
      {"- a\n- b\n    Clapper active 0=true\n",
       "bell.animator:3: Clapper active is always the same: say in another state what it is there\n"},
      {"- a\n    Claper angle 0=0 1=2\n", "bell.prefab:1: bell changes Claper, which is not there\n"},
  };
  for (auto [text, error] : cases) {
    Write("bell.animator", text);
    EXPECT_EQ(Bake(), error) << text;
  }
}

}
