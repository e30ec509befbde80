/*
 * Plays the corner buttons, the popup they unfold, the guarded reset and the joystick through
 * touches and waiting. Most of the checks rest on time: a popup shuts when it is left alone, the
 * reset wants a long press, and a wrong answer locks the gate for a while. The waits therefore lie
 * just below or above a limit, and changing one can move a check to the wrong side of it. Whether
 * something is open is mostly judged by CanTouch, as a player would notice it.
 */
#include "core/interface/button_list_popup.h"
#include "core/interface/joystick.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/files.h"
#include "engine/input/touches.h"
#include "save/sharing.h"
#include "services/frame/parental_gate.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class CornerButtons : public Home {
 protected:
  static TYButtonListPopup& Kinds() { return Get<TYButtonListPopup>("Kinds"); }
  void Unfold() {
    Go("Street");
    Tap("CharactersButton");
    Wait(1.5f);
  }
};

TEST_F(CornerButtons, ComeAndGoWithTheTitle) {
  // Asks in a fixed order and puts a space after each name, so the result can be compared as one
  // string.
  auto shown = [] {
    std::string names;
    for (auto* button : {"CharactersButton", "HomeButton", "SettingsButton"}) {
      if (CanTouch(button)) names += Text(button, " ");
    }
    return names;
  };
  EXPECT_EQ(shown(), "SettingsButton ");
  Go("Street");
  EXPECT_EQ(shown(), "CharactersButton HomeButton ");
  Tap("HomeButton");
  EXPECT_EQ(Room(), "MainMenu");
  EXPECT_EQ(shown(), "SettingsButton ");
}

TEST_F(CornerButtons, TheWayToTheTitleSaves) {
  Go("Street");
  Put("toys/duck", At(0, 1), "Visitor");
  Wait(1);
  Tap("HomeButton");
  // A crash comes without the Pause other tests use before a restart, so a visitor that is still
  // there was saved on the way to the title.
  Crash();
  EXPECT_NO_THROW(Thing("Visitor"));
}

TEST_F(CornerButtons, APopupTakesTouchesOnlyWhileItIsOpen) {
  Go("Street");
  EXPECT_FALSE(CanTouch("Men"));
  // Three ways to shut it: a second tap on its button, 31 seconds without a touch, and the app
  // going to the background. Each round unfolds it afresh.
  for (auto close : std::initializer_list<std::function<void()>>{[&] { Tap("CharactersButton"), Wait(2); },
                                                                 [&] { Wait(31); }, [&] { Pause(); }}) {
    Unfold();
    for (auto& button : Kinds().elements) EXPECT_NEAR(button->preferredWidth, Kinds().buttonsMaxSize, 0.01f);
    EXPECT_TRUE(CanTouch("Men"));
    close();
    EXPECT_FALSE(Kinds().IsVisible() || Kinds().Animating() || CanTouch("Men"));
  }
}

TEST_F(CornerButtons, AllOfAPopupCanBeTouchedOnAnUnfoldedPhoneToo) {
  Go("Street");
  Screen::SetSize(2152, 2076, 370);
  Unfold();
  for (auto& button : Kinds().elements) EXPECT_TRUE(CanTouch(button)) << button->object.name;
}

TEST_F(CornerButtons, APopupStaysOpenWhileItIsUsed) {
  Unfold();
  Wait(20);
  Tap("Girls");
  // The tap came after 20 seconds, and 49 seconds after unfolding the popup is still open, so the
  // tap began the count again. Two more seconds make 31 since the tap, and it is shut.
  Wait(29);
  EXPECT_TRUE(Kinds().IsVisible());
  Wait(2);
  EXPECT_FALSE(Kinds().IsVisible());
}

TEST_F(CornerButtons, AnOpenPopupKeepsAnotherShutAndAnEmptyOneOpensAgain) {
  Unfold();
  auto& empty = SceneObject::Create("Empty").AddComponent<TYButtonListPopup>();
  // In the first round Kinds is still open and keeps this one shut. HideInstant at the end of that
  // round clears the way, and the third round shows that it opens again after a Hide.
  empty.mustBeClosed = {Kinds()};
  for (bool opens : {false, true, true}) {
    WaitFrames(1);
    empty.Show();
    WaitFrames(1);
    EXPECT_EQ(empty.IsVisible(), opens);
    empty.Hide();
    EXPECT_FALSE(empty.IsVisible() || empty.Animating());
    Kinds().HideInstant();
  }
}

TEST_F(CornerButtons, TheResetWantsAFingerThatStaysForFiveSecondsAndAGrownUp) {
  Go("Street");
  Put("toys/duck", At(0, 1), "Visitor");
  Pause();
  Tap("HomeButton");
  // Opens the settings only when the reset button can't be touched yet, since they may still be
  // open from the hold before.
  auto hold = [&](float seconds) {
    if (!CanTouch(Thing("ResetButton"))) Tap("SettingsButton"), Wait(1);
    Press("ResetButton", seconds);
    Wait(1);
  };
  hold(4.8f);
  EXPECT_NO_THROW(Thing("Visitor"));
  // Looks the button up anew at each call, because another question may have its right answer on
  // another button. A button of the wanted kind must exist, as the result of the search is
  // dereferenced.
  auto answer = [](bool isRight) -> SceneObject& {
    auto& buttons = Get<Vessant::UIMathBoard>("Gate").txtBtnAnswers;
    return (*std::ranges::find_if(buttons, [&](auto& button) { return button->isCorrect == isRight; }))->object;
  };
  // Five right answers in a row are needed, so a wrong one is tried as the first and as the fifth.
  for (int rightBefore : {0, 4}) {
    hold(5.2f);
    for (int i = 0; i < rightBefore; ++i) Tap(answer(true)), Wait(1);
    Tap(answer(false));
    // The second try ends at least 45 seconds after the wrong answer (3 + 6.2 + 30 + 6.2) and
    // still finds the gate shut. After 20 seconds more the next round can answer again.
    for (float seconds : {3.f, 30.f}) {
      Wait(seconds);
      EXPECT_FALSE(CanTouch(answer(true))) << "it is no riddle to be guessed";
      hold(5.2f);
      EXPECT_FALSE(CanTouch(answer(true))) << "nor to be tried again at once";
    }
    EXPECT_NO_THROW(Thing("Visitor"));
    Wait(20);
  }
  std::string street = TYSharing::MyGameDirectory() + "/Street.roominfo";
  auto saved = Files::Read(street);
  ASSERT_TRUE(saved);
  hold(5.2f);
  for (int i = 0; i < 5; ++i) {
    EXPECT_NO_THROW(Thing("Visitor"));
    Tap(answer(true));
    Wait(1);
  }
  Wait(2);
  EXPECT_ANY_THROW(Thing("Visitor"));
  EXPECT_EQ(Files::Read(street + ".old"), saved) << "whoever misses them";
}

TEST_F(CornerButtons, AJoystickTellsTheSquareOfItsDeflectionWhileItIsHeld) {
  SceneObject& base = SceneObject::Create("Stick", &Thing("OverlayCanvas").transform);
  base.AddComponent<Image>();
  auto& stick = base.AddComponent<TYJoystick>();
  stick.joystick = SceneObject::Create("StickKnob", &base.transform).AddComponent<RectTransform>();
  stick.radius = 0.8f;
  // Static because the listener is a plain function pointer and can't capture a local.
  static Vector2 told;
  stick.dragged.Add(+[](Vector3 output) { told = output; });
  WaitFrames(2);
  auto pixel = [&](Vector2 offset) { return Camera::Main()->WorldToScreen(Position(base) + offset); };
  Touches::Down(1, pixel({}));
  WaitFrames(1);
  // With a radius of 0.8, a finger 0.4 off the centre is deflected by 0.5, which squared tells
  // 0.25. A finger 3 below is held to the full deflection of 1, and the square keeps its sign: -1.
  for (auto [finger, output] : {std::pair<Vector2, Vector2>{{0.4f, 0}, {0.25f, 0}}, {{0, -3}, {0, -1}}}) {
    Touches::Move(1, pixel(finger));
    Wait(1);
    EXPECT_LT(Distance(told, output), 0.01f);
  }
  Touches::Up(1);
  // Cleared after the release, so an output other than zero in the next two seconds would show.
  told = {};
  Wait(2);
  EXPECT_EQ(told, Vector2());
  EXPECT_LT(Distance(Position(stick.joystick), Position(base)), 0.01f);
}

}
