/*
 * Runs tweens on scene objects and compares position, angle, scale, colour and callbacks with
 * values worked out by hand. A frame lasts a thirtieth of a second, so the default time of one
 * second takes 30 frames. The tests start a tween, often from a table of cases, let Run pass the
 * frames, and then read the object or the Listener whose methods the settings name. StopAll
 * reaches the tweens of all objects, which is how a test clears away what it leaves running.
 */
#include "engine/drawing/sprite_renderer.h"
#include "engine/time/tween.h"
#include "tests/fixtures/time_fixture.h"

namespace Tillory::Test {

class Tweens : public TimeTest {
 protected:
  // Below a parent that is moved, turned and mirrored.
  SceneObject& MakeChild() {
    // World and local values differ here in place, direction and size, so a tween that took one
    // for the other would miss the expected numbers.
    SceneObject& parent = SceneObject::Create("Parent");
    parent.transform.SetPosition({10, 0, 0});
    parent.transform.SetAngle(90);
    parent.transform.SetLocalScale({-2, 2, 1});
    return SceneObject::Create("Child", &parent.transform);
  }
};

TEST_F(Tweens, MoveTurnAndScale) {
  using Start = void (*)(SceneObject&, const TweenSettings&);
  using Get = Vector3 (*)(SceneObject&);
  // The getters are kept as plain function pointers, since the body compares a case's getter with
  // them to pick the matching setter.
  Get world = [](SceneObject& object) { return object.transform.Position(); };
  Get local = [](SceneObject& object) { return object.transform.LocalPosition(); };
  Get angles = [](SceneObject& object) { return object.transform.EulerAngles(); };
  Get localAngles = [](SceneObject& object) { return object.transform.LocalEulerAngles(); };
  Get scale = [](SceneObject& object) { return object.transform.LocalScale(); };
  struct Case {
    const char* what;
    Start start;
    TweenSettings settings;
    Get get;
    Vector3 before, atOnce, half, end;
  };
  // A turn to an angle goes the short way: from 10 to 350 it is 20 degrees back, so half way it
  // stands at 0, and 730 is 10 again and moves nothing. RotateBy counts whole turns, so -0.5 from
  // 10 ends at -170, read as 190. ScaleBy adds: 1 by 2 gives 3. A coordinate that is not set keeps
  // its value, while a Vector2 as value also takes z to 0.
  for (auto& [what, start, settings, get, before, atOnce, half, end] : std::initializer_list<Case>{
           {"to", Tween::MoveTo, {.value = Vector3{4, 6, 0}}, world, {2, 2, 1}, {2, 2, 1}, {3, 4, 0.5f}, {4, 6, 0}},
           {"x to", Tween::MoveTo, {.x = 4}, world, {2, 2, 1}, {2, 2, 1}, {3, 2, 1}, {4, 2, 1}},
           {"local", Tween::MoveTo, {.y = 4, .islocal = true}, local, {2, 2, 1}, {2, 2, 1}, {2, 3, 1}, {2, 4, 1}},
           {"from", Tween::MoveFrom, {.x = 4}, world, {2, 2, 1}, {4, 2, 1}, {3, 2, 1}, {2, 2, 1}},
           // The child stands at 30 degrees in the world: its own right is there.
           {"by", Tween::MoveBy, {.x = 2}, world, {0, 0, 0}, {0, 0, 0}, {0.8660f, 0.5f, 0}, {1.7321f, 1, 0}},
           {"turn to", Tween::RotateTo, {.z = 350}, angles, {0, 0, 10}, {0, 0, 10}, {0, 0, 0}, {0, 0, 350}},
           {"far turn", Tween::RotateTo, {.z = 730}, angles, {0, 0, 10}, {0, 0, 10}, {0, 0, 10}, {0, 0, 10}},
           {"local turn", Tween::RotateTo, {.z = 90, .islocal = true}, localAngles, {}, {}, {0, 0, 45}, {0, 0, 90}},
           {"turn from", Tween::RotateFrom, {.z = 50}, angles, {0, 0, 10}, {0, 0, 50}, {0, 0, 30}, {0, 0, 10}},
           {"turns", Tween::RotateBy, {.z = -0.5f}, angles, {0, 0, 10}, {0, 0, 10}, {0, 0, 280}, {0, 0, 190}},
           {"degrees", Tween::RotateAdd, {.z = 720}, angles, {0, 0, 10}, {0, 0, 10}, {0, 0, 10}, {0, 0, 10}},
           {"scale", Tween::ScaleTo, {.value = Vector2{0, 0}}, scale, {1, 2, 1}, {1, 2, 1}, {0.5f, 1, 0.5f}, {}},
           {"scale by", Tween::ScaleBy, {.x = 2}, scale, {1, 1, 1}, {1, 1, 1}, {2, 1, 1}, {3, 1, 1}},
           {"scale from", Tween::ScaleFrom, {.x = 0, .y = 0}, scale, {2, 2, 1}, {0, 0, 1}, {1, 1, 1}, {2, 2, 1}},
           {"punch", Tween::PunchScale, {.x = 1}, scale, {1, 1, 1}, {1, 1, 1}, {0.9729f, 1, 1}, {1, 1, 1}}}) {
    SCOPED_TRACE(what);
    SceneObject& child = MakeChild();
    child.transform.SetAngle(30);
    if (get == world) child.transform.SetPosition(before);
    if (get == local) child.transform.SetLocalPosition(before);
    if (get == angles) child.transform.SetEulerAngles(before);
    if (get == localAngles) child.transform.SetLocalEulerAngles(before);
    if (get == scale) child.transform.SetLocalScale(before);
    // Components are compared as they are, so an angle must read as the case writes it: 280 does
    // not match -80.
    auto check = [&](const Vector3& expected) {
      Vector3 is = get(child);
      EXPECT_NEAR(Distance(is, expected), 0, 1e-3) << is.x << " " << is.y << " " << is.z;
    };
    // The cases are const, hence the copy. Linear easing puts half the way at half the time; the
    // punch keeps its own curve all the same and stands at 0.9729 instead of 1.5.
    TweenSettings all = settings;
    all.easetype = Ease::linear;
    start(child, all);
    // No frame has run yet: a tween from a value puts it on the object inside the starting call,
    // while the others leave the object as it was.
    check(atOnce);
    Run(15);
    check(half);
    Run(15);
    check(end);
    child.transform.SetPosition({7, 7, 7});
    Run(1);
    EXPECT_NEAR(child.transform.Position().x, 7, 1e-4) << "it is over";
  }
}

TEST_F(Tweens, TakeTheTimeThatTheyAreGiven) {
  struct Case {
    const char* what;
    TweenSettings settings;
    int frames;
  };
  // At speed 20, 10 units take 0.5 seconds or 15 frames. A delay of 0.2 goes before the 0.1 of the
  // move, 6 + 3 = 9 frames. A time of zero still needs one frame, as nothing completes inside the
  // starting call.
  for (auto& [what, settings, frames] : std::initializer_list<Case>{{"default", {}, 30},
                                                                    {"time", {.time = 0.1f}, 3},
                                                                    {"none", {.time = 0}, 1},
                                                                    {"speed", {.speed = 20}, 15},
                                                                    {"delay", {.time = 0.1f, .delay = 0.2f}, 9}}) {
    SCOPED_TRACE(what);
    Listener& listener = Make<Listener>();
    TweenSettings all = settings;
    all.x = 10;
    all.onstart = "HandleStart";
    all.oncomplete = "HandleComplete";
    all.oncompleteparams = 5;
    Tween::MoveTo(listener.object, all);
    EXPECT_EQ(listener.started, 0);
    Run(frames - 1);
    EXPECT_EQ(listener.completed, 0);
    Run(1);
    EXPECT_EQ(listener.completed, 5);
    EXPECT_EQ(listener.started, 1);
    EXPECT_EQ(listener.transform.Position().x, 10);
  }
}

TEST_F(Tweens, CallEveryComponentOfTheirTarget) {
  Listener& first = Make<Listener>();
  Listener& second = first.object.AddComponent<Listener>();
  SceneObject& moved = SceneObject::Create("Moved");
  Ref<SceneObject> gone = SceneObject::Create("Gone");
  second.SetEnabled(false);
  // The tween of one object reports to the components of another, and the disabled one hears it
  // too. 0.1 seconds make 3 updates, and the last 2 of the 5 frames add none.
  Tween::MoveTo(moved, {.x = 1, .time = 0.1f, .onupdate = "HandleUpdate", .onupdatetarget = first.object});
  // The target is destroyed before the first frame, so this completion finds nobody to call. It
  // must not disturb the updates counted below.
  Tween::RotateTo(moved, {.z = 1, .time = 0, .oncomplete = "HandleStart", .oncompletetarget = gone});
  Tween::ScaleTo(moved, {.x = 1, .time = 0, .oncomplete = "Unknown"});
  DestroyNow(gone);
  Run(5);
  EXPECT_EQ(first.updated, 3);
  EXPECT_EQ(second.updated, 3);

  // A value tween hands its current value to the method: from 2 to 4 in 6 frames, so 3 after 3
  // frames. The colour tween on the same object does not replace it.
  Tween::ValueTo(first.object, 2.f, 4.f, {.time = 0.2f, .easetype = Ease::linear, .onupdate = "HandleNumber"});
  Tween::ValueTo(first.object, Color{0, 0, 0, 1}, Color{1, 1, 1, 0}, {.time = 0, .onupdate = "HandleColor"});
  Run(3);
  EXPECT_NEAR(first.number, 3, 1e-5);
  EXPECT_EQ(first.color, (Color{1, 1, 1, 0}));
  Tween::StopAll();
}

TEST_F(Tweens, ColourAndFadeTheRenderersOfTheirObject) {
  struct Case {
    const char* what;
    void (*start)(SceneObject&, const TweenSettings&);
    TweenSettings settings;
    Color atOnce, half, end;
  };
  // Half transparent, so that a change of alpha shows too: half way to opaque green it is 0.75.
  constexpr Color red{1, 0, 0, 0.5f};
  for (auto& [what, start, settings, atOnce, half, end] : std::initializer_list<Case>{
           {"to", Tween::ColorTo, {.color = Color{0, 1, 0, 1}}, red, {0.5f, 0.5f, 0, 0.75f}, {0, 1, 0, 1}},
           {"from", Tween::ColorFrom, {.color = Color{0, 1, 0, 1}}, {0, 1, 0, 1}, {0.5f, 0.5f, 0, 0.75f}, red},
           {"fade", Tween::ColorTo, {.alpha = 0}, red, {1, 0, 0, 0.25f}, {1, 0, 0, 0}},
           {"fade in", Tween::ColorFrom, {.alpha = 0}, {1, 0, 0, 0}, {1, 0, 0, 0.25f}, red}}) {
    SCOPED_TRACE(what);
    SpriteRenderer& renderer = Make<SpriteRenderer>();
    renderer.color = red;
    TweenSettings all = settings;
    all.easetype = Ease::linear;
    start(renderer.object, all);
    EXPECT_EQ(renderer.color, atOnce);
    Run(15);
    EXPECT_EQ(renderer.color, half);
    Run(15);
    EXPECT_EQ(renderer.color, end);
  }
}

TEST_F(Tweens, OfOneKindAndFormReplaceEachOther) {
  struct Case {
    const char* what;
    void (*second)(SceneObject&, const TweenSettings&);
    TweenSettings settings;
    int completed;  // 1 by the first, 10 by the second
    Vector3 end;
  };
  // The first tween moves 0.1 a frame and stands at 1.5 when the second is called. It gives way
  // only when the second begins to run, a frame later, hence x = 1.6 for the other coordinate. A
  // delayed one begins after 15 more frames, when the first has completed, so both count: 1 + 10 =
  // 11. For the equal pair, 1 instead of 2 shows that just one completed.
  for (auto& [what, second, settings, completed, end] : std::initializer_list<Case>{
           {"equal", Tween::MoveTo, {.x = 3, .oncompleteparams = 1}, 1, {3, 0, 0}},
           {"other coordinate", Tween::MoveTo, {.y = 3, .oncompleteparams = 10}, 10, {1.6f, 3, 0}},
           {"other form", Tween::MoveBy, {.y = 3, .oncompleteparams = 10}, 11, {3, 3, 0}},
           {"other kind", Tween::ScaleTo, {.y = 3, .oncompleteparams = 10}, 11, {3, 0, 0}},
           {"delayed", Tween::MoveTo, {.x = 0, .delay = 0.5f, .oncompleteparams = 10}, 11, {0, 0, 0}}}) {
    SCOPED_TRACE(what);
    Listener& listener = Make<Listener>();
    TweenSettings all = settings;
    all.easetype = Ease::linear;
    all.oncomplete = "HandleComplete";
    Tween::MoveTo(listener.object,
                  {.x = 3, .easetype = Ease::linear, .oncomplete = "HandleComplete", .oncompleteparams = 1});
    Run(15);
    second(listener.object, all);
    Run(51);
    EXPECT_EQ(listener.completed, completed);
    Vector3 is = listener.transform.Position();
    EXPECT_NEAR(Distance(is, end), 0, 1e-4) << is.x << " " << is.y;
  }
}

TEST_F(Tweens, StartAgainFromTheirOwnCompletion) {
  Listener& listener = Make<Listener>();
  Tween::MoveTo(listener.object, {.x = 1, .time = 0.1f, .oncomplete = "MoveOn"});
  // 12 frames hold four rounds of 3, so no frame may be lost between a completion and the tween
  // that it starts.
  Run(12);
  EXPECT_EQ(listener.completed, 4);
  Ref<SceneObject> gone = listener.object;
  Tween::MoveTo(*gone, {.x = 1, .time = 0, .oncomplete = "Vanish"});
  Run(2);
  EXPECT_FALSE(gone);
}

TEST_F(Tweens, GoRoundUntilTheyAreStopped) {
  for (Loop loop : {Loop::loop, Loop::pingPong}) {
    Listener& listener = Make<Listener>();
    Tween::MoveTo(listener.object, {.x = 1,
                                    .time = 0.4f,
                                    .easetype = Ease::easeInQuad,
                                    .looptype = loop,
                                    .oncomplete = "HandleComplete",
                                    .oncompleteparams = 1});
    auto x = [&] { return listener.transform.Position().x; };
    Run(3);
    EXPECT_NEAR(x(), 0.0625f, 1e-4);
    Run(9);
    EXPECT_EQ(x(), 1);
    Run(3);
    // The ease squares the part of the time that has passed, 0.25 after 3 of 12 frames. On the way
    // back the time runs backwards through the same curve: 0.75 squared is 0.5625. A fresh curve
    // from the far end would give 1 - 0.0625.
    EXPECT_NEAR(x(), loop == Loop::loop ? 0.0625f : 0.5625f, 1e-4);
    Run(9);
    EXPECT_EQ(x(), loop == Loop::loop ? 1 : 0);
    EXPECT_EQ(listener.completed, 2);
    Tween::Stop(listener.object);
    Run(20);
    EXPECT_EQ(listener.completed, 2);
  }
}

TEST_F(Tweens, AreStoppedPausedAndResumed) {
  struct Case {
    const char* what;
    void (*act)(SceneObject& parent);
    std::array<float, 4> moved;  // parent's named and unnamed tween, the child's, another object's
  };
  // A number is 1 if the tween arrived and 0 if it never moved, as act comes before the first
  // frame. Stopping or pausing an object leaves its children's tweens alone unless childrenToo is
  // set, but making it inactive holds up the children too.
  for (auto& [what, act, moved] : std::initializer_list<Case>{
           {"nothing", [](SceneObject&) {}, {1, 1, 1, 1}},
           {"object", [](SceneObject& parent) { Tween::Stop(parent); }, {0, 0, 1, 1}},
           {"with children", [](SceneObject& parent) { Tween::Stop(parent, {.childrenToo = true}); }, {0, 0, 0, 1}},
           {"kind", [](SceneObject& parent) { Tween::Stop(parent, {.kind = TweenKind::Scale}); }, {1, 0, 1, 1}},
           {"name", [](SceneObject& parent) { Tween::Stop(parent, {.name = "slide"}); }, {0, 1, 1, 1}},
           {"name everywhere", [](SceneObject&) { Tween::StopAll({.name = "slide"}); }, {0, 1, 0, 0}},
           {"no name", [](SceneObject&) { Tween::StopAll({.name = ""}); }, {1, 1, 1, 1}},
           {"all", [](SceneObject&) { Tween::StopAll(); }, {0, 0, 0, 0}},
           {"paused", [](SceneObject& parent) { Tween::Pause(parent); }, {0, 0, 1, 1}},
           {"resumed", [](SceneObject& parent) { Tween::PauseAll(), Tween::Resume(parent); }, {1, 1, 0, 0}},
           {"inactive", [](SceneObject& parent) { parent.SetActive(false); }, {0, 0, 0, 1}}}) {
    SCOPED_TRACE(what);
    SceneObject& parent = SceneObject::Create("Parent");
    SceneObject& child = SceneObject::Create("Child", &parent.transform);
    SceneObject& other = SceneObject::Create("Other");
    Tween::ScaleTo(parent, {.x = 2, .time = 0.5f});
    for (SceneObject* each : {&parent, &child, &other}) {
      // Local, so that the parent's own move and scaling do not show in the child's number.
      Tween::MoveTo(*each, {.x = 1, .time = 0.5f, .islocal = true, .name = "slide"});
    }
    act(parent);
    Run(20);
    EXPECT_EQ(parent.transform.LocalPosition().x, moved[0]);
    EXPECT_EQ(parent.transform.LocalScale().x - 1, moved[1]);
    EXPECT_EQ(child.transform.LocalPosition().x, moved[2]);
    EXPECT_EQ(other.transform.LocalPosition().x, moved[3]);
    Tween::StopAll();
  }
}

TEST_F(Tweens, GoOnWhereTheyStoodStill) {
  Listener& listener = Make<Listener>();
  SceneObject& menu = SceneObject::Create("Menu");
  Tween::MoveTo(listener.object, {.x = 4, .time = 0.4f, .easetype = Ease::linear});
  Run(3);
  listener.object.SetActive(false);
  // These 10 frames do not count: 3 before and 3 after make 6 of 12, half of the way to 4.
  Run(10);
  listener.object.SetActive(true);
  Run(3);
  EXPECT_NEAR(listener.transform.Position().x, 2, 1e-4);
  Tween::MoveTo(menu, {.x = 4, .time = 0.4f, .easetype = Ease::linear, .ignoretimescale = true});
  // With the scale at 0 only the tween that ignores it goes on, for 6 of its 12 frames.
  Clock::SetScale(0);
  Run(6);
  EXPECT_NEAR(listener.transform.Position().x, 2, 1e-4);
  EXPECT_NEAR(menu.transform.Position().x, 2, 1e-4);
}

TEST_F(Tweens, ByAnAmountKeepWhatOthersChange) {
  SceneObject& object = SceneObject::Create("Object");
  Tween::MoveBy(object, {.y = 1, .time = 0.2f, .easetype = Ease::linear});
  Tween::ShakeRotation(object, {.z = 20, .time = 0.2f});
  float most = 0;
  for (int i = 0; i < 6; ++i) {
    // Something else pushes the object by 0.5 each frame. MoveBy may add only its own share, a
    // sixth a frame, so that both sums arrive: 6 * 0.5 = 3 and 1. Its direction must not follow
    // the shaking angle either.
    object.transform.SetPosition(object.transform.Position() + Vector3{0.5f, 0, 0});
    Run(1);
    // The remainder turns an angle such as 350 into -10, so that a small shake backwards is not
    // taken for a large one.
    most = std::max(most, std::abs(std::remainder(object.transform.Angle(), 360.f)));
  }
  EXPECT_NEAR(Distance(object.transform.Position(), {3, 1, 0}), 0, 1e-4);
  EXPECT_GT(most, 1);
  EXPECT_LE(most, 20);
  EXPECT_EQ(object.transform.Angle(), 0);
}

TEST(Eases, KeepTheirNumbersAndReachTheirEnds) {
  EXPECT_EQ(static_cast<int>(Ease::linear), 21);
  EXPECT_EQ(static_cast<int>(Ease::easeOutBack), 27);
  // The punch is left out, as it comes back to where it began instead of reaching 1. The tolerance
  // leaves room for a curve like 1 - 2^(-10t), which ends at 0.99902.
  for (int i = 0; i < static_cast<int>(Ease::punch); ++i) {
    auto ease = static_cast<Ease>(i);
    EXPECT_NEAR(ApplyEase(ease, 0), 0, 2e-3) << i;
    EXPECT_NEAR(ApplyEase(ease, 1), 1, 2e-3) << i;
  }
  EXPECT_NEAR(ApplyEase(Ease::easeInQuad, 0.5f), 0.25f, 1e-5);
  EXPECT_NEAR(ApplyEase(Ease::easeOutCubic, 0.5f), 0.875f, 1e-5);
  EXPECT_NEAR(ApplyEase(Ease::easeInOutSine, 0.25f), 0.14645f, 1e-4);
  EXPECT_NEAR(ApplyEase(Ease::easeOutExpo, 0.1f), 0.5f, 1e-4);
  EXPECT_NEAR(ApplyEase(Ease::easeOutBounce, 0.5f), 0.765625f, 1e-4);
  EXPECT_GT(ApplyEase(Ease::easeOutBack, 0.6f), 1.05f);
  EXPECT_GT(ApplyEase(Ease::easeOutElastic, 0.15f), 1.2f);
}

}
