/*
 * Taps small props in the home location and checks what a tap changes and what a save brings back.
 * The fixture puts a prop in the street; each test adds one behaviour to it, fills the behaviour's
 * public fields, waits, taps, and reads the animator state, sprites, tunes or colliders. Every
 * test also calls Restart() and from then on looks things up by name instead of using the
 * reference it took before.
 */
#include "extensions/behaviours/taps/tap_cycles.h"

#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/content/resources.h"
#include "engine/physics/collider.h"
#include "extensions/food/bottle.h"
#include "extensions/toys/disc_players.h"
#include "locations/home/media_props.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;
using namespace Extensions;

// Each test makes its own prop, in the middle of the street. Its animator has the states "default" and "rock".
class TapCycles : public Home {
 protected:
  TapCycles() {
    Go("Street");
    SceneObject& prop = Put("machine", At(0, 4), "Prop");
    prop.GetComponent<BoxCollider>()->SetSize({2, 2});
    SceneObject::Create("Chair", &prop.transform);
    prop.AddComponent<Animator>().runtimeAnimatorController = Resources::Load<AnimatorController>("rocking-chair");
    Get<TYSocket>("Prop/Hollow").RemoveIfDraggableIsBigger = false;
  }

  template <class T>
  static T& Add() {
    // The component exists before its fields are filled, so each test lets some time pass before
    // its first tap.
    return Thing("Prop").AddComponent<T>();
  }
  static Ref<AudioClip> AnyClip() { return Get<TYClickableObject>("AppleTree/Trunk").pointerDownSound; }
  static std::string Playing() { return Get<Animator>("Prop").State(); }
  // Counts tunes and not just whether something sounds, because clips can play on top of each
  // other.
  static auto Tunes() {
    return std::ranges::count_if(Thing("Prop").GetComponentsBelow<TYAudioController>(),
                                 [](auto& tune) { return tune->IsPlaying(); });
  }
  // Hands the toy straight to the prop's socket, without a finger. A failed ASSERT here leaves
  // this helper but not the calling test.
  void Insert(SceneObject& toy) {
    WaitFrames(2);
    TYSocketTag any;
    ASSERT_TRUE(Get<TYSocket>("Prop").Receive(toy.GetComponent<TYDraggableObject>(), {.tagData = &any}));
    Wait(0.5f);
    toy.GetComponent<BoxCollider>()->SetEnabled(false);  // out of the finger's way
  }
};

TEST_F(TapCycles, AMusicBoxAddsTunesUntilItRestsAndPlaysOnAfterARestart) {
  auto& box = Add<TYCHomeOnClickAnim>();
  box.animStateNames = {"rock", "rock", ""};
  box.audios = {AnyClip(), AnyClip()};
  box.disableTime = 1;
  // Three states and two clips: the first tap starts one tune, the second adds another, the third
  // stops both, and the fourth begins the round again.
  for (auto [state, tunes] : {std::pair{"rock", 1}, {"rock", 2}, {"default", 0}, {"rock", 1}}) {
    // Just over disableTime, so the first tap of each pass counts. Were the second to count too,
    // the state would be one step ahead.
    Wait(1.1f);
    Tap("Prop"), Tap("Prop");  // the second comes too soon
    EXPECT_EQ(Playing(), state);
    EXPECT_EQ(Tunes(), tunes);
  }
  box.SetBoxCollider();
  EXPECT_FALSE(CanTouch("Prop"));
  Restart();
  EXPECT_EQ(Playing(), "rock");
  EXPECT_EQ(Tunes(), 1);
  EXPECT_TRUE(CanTouch("Prop"));
}

TEST_F(TapCycles, APortraitBeginsWithItsSecondFaceAndNoSaveHoldsItsFlippedColliders) {
  Add<TYCHomeClickAnimator>().state = {"default", "rock"};
  WaitFrames(2);
  // The list starts with "default", yet the first tap shows "rock": a tap steps on before it
  // shows, and the third wraps round.
  for (const char* state : {"rock", "default", "rock"}) {
    Tap("Prop");
    EXPECT_EQ(Playing(), state);
  }
  // An odd number of flips leaves the prop out of reach, so the check after the restart means
  // something.
  for (bool canTouch : {false, true, false}) {
    Get<TYCHomeClickAnimator>("Prop").SetCollider();
    EXPECT_EQ(CanTouch("Prop"), canTouch);
  }
  Restart();
  EXPECT_TRUE(CanTouch("Prop"));
}

TEST_F(TapCycles, FairyLightsStayAsTheyWereSwitched) {
  auto& lights = Add<TYCHomeOnClickSpriteOn>();
  lights.spriteRenderers = {Get<SpriteRenderer>("Prop")};
  lights.setBackDelay = 0.5f;
  WaitFrames(2);
  EXPECT_FALSE(Get<SpriteRenderer>("Prop").IsEnabled());
  Tap("Prop");
  // Outlasts setBackDelay, so the restart comes after that delay has run out.
  Wait(1);
  Restart();
  EXPECT_TRUE(Get<SpriteRenderer>("Prop").IsEnabled());
}

TEST_F(TapCycles, SocketsSwitchAfterEachDelayAtASaveAndByThemselvesOnlyInAFreshRoom) {
  auto& folding = Add<TYCHomeOnClickSockets>();
  folding.sockets = {Thing("Prop/Hollow")};
  folding.onClickSetDelays = {0.5f, 2};
  folding.disableOnStart = true;
  auto isOut = [] { return Thing("Prop/Hollow").IsActive(); };
  WaitFrames(3);
  EXPECT_FALSE(isOut());
  Tap("Prop");
  // Just past the first delay of 0.5 seconds.
  Wait(0.6f);
  EXPECT_TRUE(isOut());
  Tap("Prop");
  // Half of the second delay of 2 seconds. The socket has not switched yet and the prop is locked,
  // so the restart falls in the middle of the wait.
  Wait(1);
  EXPECT_TRUE(isOut());
  EXPECT_FALSE(CanTouch("Prop"));
  Restart();
  EXPECT_FALSE(isOut());
  EXPECT_TRUE(CanTouch("Prop"));
}

TEST_F(TapCycles, AFillersLightSaysWhetherThereIsSomethingToFillAndIsOutAfterARestart) {
  auto& light = Add<TYCHomeMachineLight>();
  light.spriteRenderer = Get<SpriteRenderer>("Prop");
  light.checkSocket = Get<TYSocket>("Prop");
  light.buttons = {Get<SpriteRenderer>("ToGarden/Closed/Sign").sprite,
                   Get<SpriteRenderer>("ToStreet/Closed/Sign").sprite};
  // Waits until the last answer has gone out, requires an empty sprite, and only then taps for a
  // new one.
  auto answer = [&] {
    Wait(1.1f);
    EXPECT_FALSE(light.spriteRenderer->sprite);
    Tap("Prop");
    return Picture("Prop");
  };
  EXPECT_EQ(answer(), "street");
  Insert(Put("bottle", At(3, 1), "Flask"));
  // A bottle at 0.9 has room left and gives the first picture; a full one gives the second, just
  // as the empty socket did.
  for (auto [level, picture] : {std::pair{0.9f, "garden"}, {1.f, "street"}}) {
    Get<TYEBottle>("Flask").scale = level;
    EXPECT_EQ(answer(), picture);
  }
  // The last answer ended with a tap, so the light is still showing when the app restarts.
  Restart();
  EXPECT_FALSE(Get<TYCHomeMachineLight>("Prop").isBlocked);
  EXPECT_FALSE(Get<SpriteRenderer>("Prop").sprite);
}

TEST_F(TapCycles, ALanternPlaysItsDiscUntilATapAndAfterARestartFromATapOn) {
  auto& lantern = Add<TYCHomeVideoPlayer1>();
  // The one prop serves as socket, player and screen at once.
  lantern.socket.SetTarget(Get<TYSocket>("Prop"));
  lantern.videoPlayer = Get<Animator>("Prop");
  lantern.screenClickable = Get<TYClickableObject>("Prop");
  lantern.title = {"default", "rock"};
  auto shows = [] { return Playing() == "rock" && Get<SpriteRenderer>("Prop").IsEnabled(); };
  WaitFrames(2);
  Tap("Prop");
  EXPECT_FALSE(shows());
  Insert(Put("film/disc-moon", At(3, 1)));
  // The second pass ends with a tap made while the film was off, so the restart follows a tap that
  // switches it on.
  for (bool isShowing : {true, false}) {
    EXPECT_EQ(shows(), isShowing);
    Tap("Prop");
  }
  Restart();
  EXPECT_FALSE(Get<SpriteRenderer>("Prop").IsEnabled());
  Tap("Prop");
  EXPECT_TRUE(shows());
  // Taking the disc away has to end the film without a tap.
  Get<TYSocket>("Prop").DiscardAll();
  EXPECT_FALSE(shows());
}

}
