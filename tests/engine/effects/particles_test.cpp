/*
 * Checks how particle systems play, emit, move and are drawn, along with the curves and gradients
 * that steer them. Tests of a live system take one from a shared builder, change its settings, run
 * frames of 1/30 second and then count particles or read their places. Others read the settings
 * from prefab text or tap things in the gallery. The current scene is shared state, so the fixture
 * puts its own in and brings the old one back. The expected counts follow from the builder's rate
 * and lifetime, so changing those shifts the results of many tests.
 */
#include "engine/drawing/camera.h"
#include "engine/drawing/draw.h"
#include "engine/drawing/screen.h"
#include "engine/effects/mesh.h"
#include "engine/effects/particle_renderer.h"
#include "engine/effects/particle_system.h"
#include "tests/fixtures/baked_content.h"
#include "tests/fixtures/played_room.h"
#include "tests/props/gallery_guide.h"

namespace Tillory::Test {

namespace {

// A scene of its own; its systems begin only when they are told to.
struct Particles : testing::Test {
  Scene* before = &Scene::Current();
  Scene scene{"Particles"};

  Particles() { Scene::SetCurrent(&scene); }
  // Destroying a root takes it out of the list, so the first one is destroyed again and again
  // until none is left. The old scene comes back only then.
  ~Particles() override {
    while (!scene.Roots().empty()) DestroyNow(&scene.Roots()[0]->object);
    Scene::SetCurrent(before);
  }

  // 10 a second for one second, each for half a second, upwards.
  static ParticleSystem& System(Transform* parent = nullptr) {
    // Built inactive so that nothing starts on default settings; SetActive at the end wakes it
    // with all of these in place.
    auto& object = SceneObject::CreateInactive("System", parent);
    auto& system = object.AddComponent<ParticleSystem>();
    system.main.loop = false;
    system.main.startLifetime = 0.5f;
    system.main.playOnAwake = false;
    system.emission.rateOverTime = 10;
    system.shape.enabled = false;
    object.transform.SetLocalEulerAngles({-90, 0, 0});
    object.SetActive(true);
    return system;
  }
  static void Wait(float seconds) {
    // Whole frames only, rounded to the nearest: 0.1 s is 3 frames, 0.4 s is 12.
    for (long frames = std::lround(seconds * 30); frames > 0; --frames) RunFrame(1 / 30.0);
  }
};

void ExpectNear(const Vector3& a, const Vector3& b, float tolerance = 0.02f) {
  EXPECT_LT(Distance(a, b), tolerance) << a.x << " " << a.y << " " << a.z << " in place of " << b.x << " " << b.y << " "
                                       << b.z;
}

}

TEST_F(Particles, OneShotPlaysUntilItsLastParticleIsGone) {
  auto& system = System();
  EXPECT_FALSE(system.IsPlaying());
  system.Play();
  Wait(0.1f);
  EXPECT_EQ(system.ParticleCount(), 1) << "the first one comes at once";
  // About 0.97 s have passed. Of the ten born at 0, 0.1 and so on to 0.9 s, those from 0.5 s on
  // are still alive: five.
  Wait(0.85f);
  EXPECT_EQ(system.ParticleCount(), 5);
  system.Play();  // it plays: nothing changes
  // Emission is over after one second, but the particle born at 0.9 s lives to 1.4 s, and until
  // then the system counts as playing.
  Wait(0.35f);
  EXPECT_GT(system.ParticleCount(), 0);
  EXPECT_TRUE(system.IsPlaying());
  Wait(0.3f);
  EXPECT_EQ(system.ParticleCount(), 0);
  EXPECT_FALSE(system.IsPlaying());
  system.Play();
  Wait(0.1f);
  EXPECT_EQ(system.ParticleCount(), 1);
}

TEST_F(Particles, StopLetsThemDieOutAndPauseHoldsThem) {
  auto& system = System();
  system.main.loop = true;
  system.Play();
  Wait(0.4f);
  system.Stop();
  EXPECT_FALSE(system.IsPlaying());
  EXPECT_EQ(system.ParticleCount(), 4);
  system.Play();  // a new round; the older ones live on
  Wait(0.1f);
  EXPECT_EQ(system.ParticleCount(), 5);

  system.Pause();
  auto held = system.Particles()[0].position;
  Wait(1);
  ASSERT_EQ(system.ParticleCount(), 5);
  ExpectNear(system.Particles()[0].position, held);
  system.Play();
  Wait(0.1f);
  EXPECT_GT(Distance(system.Particles().back().position, held), 0.01f);

  system.Pause();
  system.Clear();
  EXPECT_EQ(system.ParticleCount(), 0);
  Wait(0.5f);
  EXPECT_EQ(system.ParticleCount(), 0);
  system.Play();
  Wait(0.1f);
  EXPECT_EQ(system.ParticleCount(), 1);
}

TEST_F(Particles, ClearedBurstsAreShownAgain) {
  auto& system = System();
  system.emission.rateOverTime = 0;
  system.emission.bursts = {{0, 7}};
  for (int times = 0; times < 2; ++times) {
    // Pause and Clear together bring the system back to its start. If the second Play went on from
    // 0.2 s, the burst at 0 would be past and the count 0, not 7.
    system.Play();
    Wait(0.2f);
    EXPECT_EQ(system.ParticleCount(), 7);
    system.Pause();
    system.Clear();
  }
}

TEST_F(Particles, EmitNeedsNeitherPlayNorEmission) {
  auto& system = System();
  system.emission.enabled = false;
  system.Emit(3);
  EXPECT_EQ(system.ParticleCount(), 3);
  EXPECT_FALSE(system.IsPlaying());
  Wait(0.4f);
  EXPECT_EQ(system.ParticleCount(), 3);
  Wait(0.2f);
  EXPECT_EQ(system.ParticleCount(), 0) << "they live out their time";

  system.main.loop = true;
  system.Play();
  Wait(0.5f);
  EXPECT_EQ(system.ParticleCount(), 0);
  EXPECT_TRUE(system.IsPlaying());
  system.emission.enabled = true;
  // Three from 0.3 s at 10 a second: the half second with emission off is not made up for.
  Wait(0.3f);
  EXPECT_EQ(system.ParticleCount(), 3);
  system.Pause();
  system.Clear();
  system.Emit(1);
  Wait(0.6f);
  EXPECT_EQ(system.ParticleCount(), 0) << "also after a pause";
  system.main.maxParticles = 4;
  system.Emit(100);
  EXPECT_EQ(system.ParticleCount(), 4);
}

TEST_F(Particles, TheObjectTakesThemWithIt) {
  auto& system = System();
  system.Play();
  system.Emit(5);
  system.object.SetActive(false);
  EXPECT_EQ(system.ParticleCount(), 0);
  // On an inactive object both calls do nothing, and the Play is not remembered: once active
  // again, the system stands still.
  system.Emit(5);
  system.Play();
  EXPECT_EQ(system.ParticleCount(), 0);
  system.object.SetActive(true);
  EXPECT_FALSE(system.IsPlaying());
  system.object.SetActive(false);
  system.main.playOnAwake = true;
  system.object.SetActive(true);
  EXPECT_TRUE(system.IsPlaying());
}

TEST_F(Particles, PlayAndStopReachThoseBelow) {
  auto &above = System(), &below = System(&above.transform);
  above.Play();
  EXPECT_TRUE(below.IsPlaying());
  // With false a call concerns this system alone. Without it IsPlaying also answers for those
  // below, so a parent that has stopped still counts as playing.
  above.Stop(false);
  EXPECT_TRUE(above.IsPlaying()) << "the one below does";
  EXPECT_FALSE(above.IsPlaying(false));
  above.Stop();
  EXPECT_FALSE(above.IsPlaying());
  above.Play(false);
  EXPECT_FALSE(below.IsPlaying());
}

TEST_F(Particles, AnglesSayWhereTheyGo) {
  // Particles leave along the forward axis as turned by the angles; the turn about z runs round
  // that axis and changes nothing. In {320, -90, 270}, 320 is -40 and tilts up by 40 degrees, and
  // -90 about y faces left, so one unit ends at (-cos 40, sin 40) = (-0.766, 0.643). A scale of 2
  // doubles the way in both spaces.
  struct Case {
    Vector3 angles, scale;
    ParticleSpace space;
    Vector3 after;  // a second at one unit a second
  } cases[] = {
      {{90, 0, 0}, {1, 1, 1}, ParticleSpace::World, {0, -1}},
      {{-90, 0, 0}, {1, 1, 1}, ParticleSpace::World, {0, 1}},
      {{0, 90, 90}, {1, 1, 1}, ParticleSpace::World, {1, 0}},
      {{0, 90, 90}, {1, 1, 1}, ParticleSpace::Local, {1, 0}},
      {{320, -90, 270}, {1, 1, 1}, ParticleSpace::World, {-0.766f, 0.643f}},
      {{90, 0, 0}, {2, 2, 2}, ParticleSpace::World, {0, -2}},
      {{90, 0, 0}, {2, 2, 2}, ParticleSpace::Local, {0, -2}},
  };
  for (auto& each : cases) {
    SCOPED_TRACE(Text(each.angles.x, " ", each.angles.y, " ", each.angles.z));
    auto& system = System();
    system.main.startLifetime = 9;
    system.main.simulationSpace = each.space;
    system.transform.SetLocalEulerAngles(each.angles);
    system.transform.SetLocalScale(each.scale);
    auto& renderer = system.object.AddComponent<ParticleRenderer>();
    system.Emit(1);
    Wait(1);
    // The bounds are in world space whichever space the particles live in, so the same kind of
    // expected place fits both.
    ExpectNear(Vector2(renderer.Bounds().center), each.after);
  }
}

TEST_F(Particles, OnlyLocalOnesFollowTheirObject) {
  for (auto [space, x] : {std::pair{ParticleSpace::Local, 5.f}, {ParticleSpace::World, 0.f}}) {
    auto& system = System();
    system.main.simulationSpace = space;
    auto& renderer = system.object.AddComponent<ParticleRenderer>();
    system.Emit(1);
    system.transform.SetPosition({5, 0, 0});
    EXPECT_NEAR(renderer.Bounds().center.x, x, 0.01f);
  }
}

TEST_F(Particles, TheyFallRiseAndGrow) {
  auto& system = System();
  system.main.startSpeed = 0;
  system.main.startLifetime = 2;
  system.main.simulationSpace = ParticleSpace::World;
  system.main.gravityModifier = 0.5f;
  system.velocityOverLifetime.x = 1;
  system.sizeOverLifetime = AnimationCurve::Through({{0, 1}, {1, 3}});
  system.main.startSize = 0.4f;
  system.Emit(1);
  Wait(1);
  // One second at 1 unit sideways, and half g t squared at half gravity: 0.5 * 0.5 * 9.81 = 2.45
  // down. The wider tolerance leaves room for movement added up frame by frame.
  ExpectNear(system.Particles()[0].position, {1, -0.5f * 0.5f * 9.81f}, 0.1f);
  // One second is half the lifetime, where the curve from 1 to 3 gives 2; it multiplies startSize:
  // 0.4 * 2 = 0.8.
  EXPECT_NEAR(system.Particles()[0].size, 0.8f, 0.01f);
}

TEST_F(Particles, TouchedOnesCanBeTakenOut) {
  auto& system = System();
  system.main.startLifetime = 9;
  system.main.startSize = 0.5f;
  system.Emit(4);
  auto all = system.Particles();
  all.erase(all.begin() + 1);
  all[0].position = {7, 0, 0};
  system.SetParticles(all);
  Wait(0.1f);
  ASSERT_EQ(system.ParticleCount(), 3);
  EXPECT_NEAR(system.Particles()[0].position.x, 7, 0.1f);
  EXPECT_EQ(system.Particles()[0].size, 0.5f);
}

TEST_F(Particles, WhatBurstsLeavesSomethingBehind) {
  const Color red{1, 0, 0};
  auto& bubbles = System();
  bubbles.main.startColor = red;
  bubbles.main.simulationSpace = ParticleSpace::World;
  bubbles.transform.SetPosition({3, 0, 0});
  auto makeDrops = [&] {
    auto& drops = System(&bubbles.transform);
    drops.main.startSpeed = 0;
    drops.main.simulationSpace = ParticleSpace::World;
    drops.emission.rateOverTime = 0;
    drops.emission.bursts = {{0, 6}};
    return Ref(drops);
  };
  auto first = makeDrops(), second = makeDrops();
  bubbles.subEmitters.emitters = {{first}};
  // Play reaches the systems below but passes over those listed as sub-emitters. second is not
  // listed yet, so it starts.
  bubbles.Play();
  EXPECT_FALSE(first->IsPlaying()) << "it waits for a particle";
  EXPECT_TRUE(second->IsPlaying());
  // Both are stopped before a frame has run, so the counts below come from Emit alone.
  second->Stop();
  bubbles.Stop();

  bubbles.Emit(1);
  Wait(0.45f);
  EXPECT_EQ(first->ParticleCount(), 0);
  Wait(0.1f);
  ASSERT_EQ(first->ParticleCount(), 6);
  ExpectNear(first->Particles()[0].position, {3, 0.5f, 0}, 0.06f);
  // Listed without further values, a sub-emitter takes over the colour of the particle that died;
  // with the 0 below, the drops keep their own.
  EXPECT_EQ(first->Particles()[0].color, red);

  bubbles.subEmitters.emitters = {{second, ParticleSubEmitterType::Death, 0}};
  bubbles.Emit(2);
  Wait(0.6f);
  EXPECT_EQ(first->ParticleCount(), 0);
  // Two deaths with a burst of six each. first is no longer listed, and its old drops have lived
  // out their half second.
  ASSERT_EQ(second->ParticleCount(), 12);
  EXPECT_EQ(second->Particles()[0].color, Color());
}

TEST_F(Particles, ABirthEmitterFollows) {
  auto &rocket = System(), &trail = System(&rocket.transform);
  rocket.main.simulationSpace = trail.main.simulationSpace = ParticleSpace::World;
  rocket.main.startSpeed = 10;
  trail.main.startSpeed = 0;
  trail.main.startLifetime = 5;
  trail.emission.rateOverTime = 15;
  rocket.subEmitters.emitters = {{trail, ParticleSubEmitterType::Birth}};
  rocket.Emit(1);
  Wait(0.4f);
  // 15 a second for 0.4 s, and a lifetime of 5 s keeps them all. In world space each stays where
  // the rocket was when it came out, so early ones lie low and late ones high.
  ASSERT_EQ(trail.ParticleCount(), 6);
  EXPECT_LT(trail.Particles().front().position.y, 1);
  EXPECT_GT(trail.Particles().back().position.y, 2.5f);
}

TEST_F(Particles, TheConstantOfAPairIsItsUpperOne) {
  MinMaxCurve pair(1, 3);
  pair.SetConstant(5);
  EXPECT_EQ(pair.At(0, 0), 1);
  EXPECT_EQ(pair.At(0, 1), 5);
  // The upper end becomes 10 and the lower one keeps its proportion: 1 * 10 / 5 = 2.
  pair.SetMultiplier(10);
  EXPECT_EQ(pair.At(0, 0), 2);
}

TEST(Curves, GoOnBeyondTheirKeysAsTheyAreTold) {
  AnimationCurve curve = AnimationCurve::Through({{1, 0}, {2, 10}, {3, 0}});
  curve.preWrapMode = WrapMode::PingPong;
  // The keys run from 1 to 3, a length of 2. With Loop, 4 becomes 4 - 2 = 2, value 10; with
  // PingPong, 4 is mirrored at 3 and becomes 2 as well. Times before the first key go by
  // preWrapMode, whatever stands in after: 0 is mirrored at 1 and becomes 2, and -1 becomes 3,
  // value 0.
  struct Case {
    WrapMode after;
    float time, value;
  } cases[] = {{WrapMode::Once, 2, 10},     {WrapMode::Once, 2.5f, 5}, {WrapMode::Once, 9, 0},
               {WrapMode::Loop, 4, 10},     {WrapMode::Loop, 4.5f, 5}, {WrapMode::Once, 0, 10},
               {WrapMode::PingPong, 4, 10}, {WrapMode::Once, -1, 0}};
  for (auto& each : cases) {
    curve.postWrapMode = each.after;
    EXPECT_NEAR(curve.At(each.time), each.value, 0.001f) << each.time;
  }
  // An infinite slope holds its value.
  curve.keys[0].outTangent = INFINITY;
  EXPECT_EQ(curve.At(1.9f), 0);
  EXPECT_EQ(AnimationCurve().At(1), 0);
}

TEST(Curves, WhatFadesKeepsItsColour) {
  Gradient fade{{{{1, 0, 0, 1}, 0}, {{0, 0, 0, 0}, 1}}, {}, GradientMode::Blend};
  // Without alpha keys the colours are weighted by their own alpha, so the clear black darkens
  // nothing: full red at half alpha.
  EXPECT_EQ(fade.At(0.5f), Color(1, 0, 0, 0.5f));
  fade.alphaKeys = {{1, 0}, {0, 0.5f}};
  // Alpha now has its own keys and is 0 here, and the colours are blended evenly: half red.
  EXPECT_EQ(fade.At(0.5f), Color(0.5f, 0, 0, 0));
  fade.mode = GradientMode::Fixed;
  // Fixed takes the next key after the time: the colour from the key at 1, the alpha from the one
  // at 0.5.
  EXPECT_EQ(fade.At(0.2f), Color(0, 0, 0, 0));
}

class WrittenParticles : public BakedContent {};

TEST_F(WrittenParticles, ValuesMayBeShort) {
  WritePicture("spark");
  // A single number is a constant, (1 3) a range, {time=value} a curve, and two values in square
  // brackets are the ends of a choice.
  Write("prefabs/spark.prefab",
        "ParticleSystem sizeOverLifetime={0=0 0.5=1 1=0} colorOverLifetime={0=white 1=clear}\n"
        "    main={startSpeed=2 startLifetime=(1 3) startColor=[#FF0000 #00FF00] playOnAwake=false}\n"
        "    velocityOverLifetime={x=[{0=0 1=-1} {0=0 1=1}]}\n"
        "ParticleRenderer sprites=[spark]\n");
  auto system = Place("spark").GetComponent<ParticleSystem>();
  EXPECT_EQ(system->main.startSpeed.At(0, 0.5f), 2);
  EXPECT_EQ(system->main.startLifetime.At(0, 0.5f), 2);
  // The two colours are picked from, not mixed: 0.1 gives the whole first one, 0.9 the whole
  // second.
  EXPECT_EQ(system->main.startColor.At(0, 0.1f), Color(1, 0, 0));
  EXPECT_EQ(system->main.startColor.At(0, 0.9f), Color(0, 1, 0));
  EXPECT_EQ(system->sizeOverLifetime.At(0.5f, 0), 1);
  EXPECT_NEAR(system->colorOverLifetime.At(0.5f, 0).a, 0.5f, 0.01f);
  EXPECT_NEAR(system->velocityOverLifetime.x.At(1, 0), -1, 0.01f);
  EXPECT_NEAR(system->velocityOverLifetime.x.At(1, 1), 1, 0.01f);
}

TEST_F(WrittenParticles, FaultsAreFound) {
  Write("prefabs/a.prefab", "ParticleSystem sizeOverLifetime={0=0 0.5=much}\n");
  Write("prefabs/b.prefab", "ParticleSystem sizeOverLifetime={1=0 0.5=1}\n");
  Write("prefabs/c.prefab", "ParticleSystem main={startSpeed=fast}\n");
  // One bake reports the faults of all three files. In b.prefab 0.5 follows 1, but the times of a
  // curve must go up.
  EXPECT_EQ(Bake(),
            "a.prefab:1: a curve has numbers only\n"
            "b.prefab:1: the time 0.5 comes too late\n"
            "c.prefab:1: \"fast\" should be a number\n");
}

// The effects that all apps share, each on its own thing.
class ParticlesOfGallery : public PlayedRoom {
 protected:
  ParticlesOfGallery() : PlayedRoom(1600, 900, "gallery") {
    Get<GalleryGuide>("Guide").Show(*FindNamed("Particles"));
    Wait(2);
  }
};

TEST_F(ParticlesOfGallery, EachTapShowsThemOnceMore) {
  struct Case {
    const char* thing;
    bool isStream;  // goes on until the next tap
  } cases[] = {{"Drum", false},          {"Basin", false},
               {"Logs", true},           {"Toybox", false},
               {"Car", false},           {"Tree", false},
               {"Plank1/Cup", true},     {"Plank1/Cake", false},
               {"Plank2/Duck", true},    {"Plank2/Xylophone", false},
               {"Plank3/Toaster", true}, {"Plank3/Teddy", false}};
  for (auto& each : cases) {
    SCOPED_TRACE(each.thing);
    auto& thing = *FindNamed(Text("Particles/", each.thing));
    auto effect = thing.GetComponentBelow<ParticleSystem>();
    ASSERT_TRUE(effect);
    EXPECT_EQ(effect->ParticleCount(), 0);
    // The view has x = 40 in its middle, at pixel 800, and y = 0 at its lower edge, with 90 pixels
    // to a unit. A thing at (42, 1) is tapped at (980, 117), a little above its origin.
    Vector2 finger{800 + 90 * (thing.transform.Position().x - 40), 90 * (thing.transform.Position().y + 0.3f)};
    Tap(finger);
    Wait(15);
    EXPECT_GT(effect->ParticleCount(), 0);
    // The second tap ends a stream, but makes the other effects give new particles, so their last
    // one is young.
    Tap(finger);
    Wait(5);
    if (each.isStream)
      EXPECT_FALSE(effect->IsPlaying());
    else
      EXPECT_LT(effect->Particles().back().age, 0.25f) << "quick fingers get more of it";
    Wait(150);
    EXPECT_EQ(effect->ParticleCount(), 0);
    EXPECT_FALSE(effect->IsPlaying());
  }
}

TEST_F(Particles, AreDrawnInTheirColours) {
  Screen::SetSize(80, 40, 160);
  auto& camera = SceneObject::Create("Camera").AddComponent<Camera>();
  camera.size = 2;
  camera.transform.SetPosition({0, 0, -10});
  auto& system = System();
  system.main.startSpeed = 0;
  system.main.startSize = 2;
  system.main.startColor = Color{1, 0.5f, 0};
  system.colorOverLifetime = Color{1, 1, 1, 0.5f};
  system.object.AddComponent<ParticleRenderer>();
  system.Emit(1);
  DrawFrame();
  // A camera size of 2 shows 4 units over 40 pixels, so the particle of size 2 covers 20 pixels
  // about the middle, and x = 5 lies outside it.
  Color32 seen = Screen::Read(40, 20, 1, 1)[0], beside = Screen::Read(5, 20, 1, 1)[0];
  // startColor times colorOverLifetime, laid over black at half alpha: 255 * 0.5 is about 128, and
  // 255 * 0.5 * 0.5 about 64.
  EXPECT_NEAR(seen.r, 128, 2);
  EXPECT_NEAR(seen.g, 64, 2);
  EXPECT_EQ(beside.r, 0);
}

}
