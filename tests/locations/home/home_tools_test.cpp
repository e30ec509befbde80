#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/content/resources.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/detect_socket_positions.h"
#include "extensions/behaviours/sockets/spawn_listeners.h"
#include "extensions/behaviours/taps/on_click_object.h"
#include "extensions/behaviours/taps/on_click_particle.h"
#include "extensions/behaviours/taps/tap_answers.h"
#include "extensions/stacking/stackable.h"
#include "locations/home/bed.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;
using namespace Extensions;

// Each test makes its own prop, in the middle of the street.
class HomeTools : public Home {
 protected:
  HomeTools() { Go("Street"); }

  static SceneObject& Make(std::string_view prefab) {
    SceneObject& prop = Put(prefab, At(0, 4), "Prop");
    prop.GetComponent<BoxCollider>()->SetSize({2, 2});
    return prop;
  }
  static Ref<AudioClip> AnyClip() { return Get<TYClickableObject>("AppleTree/Trunk").pointerDownSound; }
  // Of its sounds that run, by their place among them.
  static std::string Audible() {
    std::string heard;
    for (auto& sound : Thing("Prop").GetComponentsBelow<TYAudioController>()) {
      heard += sound->IsPlaying() && sound->Volume() > 0 ? '1' : '0';
    }
    return heard;
  }
};

TEST_F(HomeTools, ARadioKeepsItsStationThroughAnyNumberOfStarts) {
  auto& radio = Make("tap").AddComponent<TYCHomeOnClickAudios>();
  radio.audios = {AnyClip(), nullptr, AnyClip()};
  radio.playOnStart = false;
  WaitFrames(2);
  for (const char* heard : {"10", "00", "01"}) {
    Tap("Prop");
    EXPECT_EQ(Audible(), heard);
  }
  Restart(), Restart();
  EXPECT_EQ(Audible(), "00");
  for (const char* heard : {"01", "10"}) {
    Tap("Prop");
    EXPECT_EQ(Audible(), heard);
  }
}

TEST_F(HomeTools, ABellCannotBeTouchedWhileItSoundsButAfterARestart) {
  Make("tap").AddComponent<TYCHomeOnClickAudio>().sound = AnyClip();
  WaitFrames(2);
  Tap("Prop");
  EXPECT_FALSE(CanTouch("Prop"));
  Wait(1);
  Tap("Prop");
  Restart();
  EXPECT_TRUE(CanTouch("Prop"));
}

TEST_F(HomeTools, AGroupIsAsItWasLeftAndItsBubblesPop) {
  SceneObject& prop = Make("tap");
  auto& group = prop.AddComponent<TYCHomeOnClickObject>();
  SceneObject& nozzle = SceneObject::CreateInactive("Nozzle", &prop.transform);
  nozzle.transform.SetLocalPosition({3, 0, 0});
  nozzle.AddComponent<TYEInstantiateParticleSystem>().particleTemplate =
      Resources::Load<SceneObject>("effects/own/bubbles");
  nozzle.SetActive(true);
  group.sceneobjects = {nozzle, SceneObject::Create("Glow", &prop.transform)};
  group.soundController = prop.AddComponent<TYCHomeSoundController>();
  group.soundController->sound = AnyClip();
  group.soundController->loopSound = true;
  WaitFrames(2);
  for (bool isOn : {true, false, true}) {
    Tap("Prop");
    Restart();
    Wait(1);
    EXPECT_EQ(Thing("Prop/Glow").IsActive(), isOn);
    EXPECT_EQ(Get<ParticleSystem>("Prop/Nozzle").ParticleCount() > 0, isOn);
    EXPECT_EQ(Audible() == "1", isOn);
  }

  auto& bubbles = Get<ParticleSystem>("Prop/Nozzle");
  auto& popper = bubbles.object.AddComponent<TYCHomeOnClickParticle>();
  bubbles.main.simulationSpace = ParticleSpace::Local;
  Tap("Prop"), Tap("Prop"), Tap("Prop");  // off, but they pop for one more round
  auto pops = [&] {
    bubbles.SetParticles({{.position = {0, 1, 0}}, {.position = {0.2f, 1, 0}}, {.position = {0, 2, 0}}});
    TYCameraManager::Instance()->onPointerDown(Position(bubbles) + Vector2{0, 1});
    return 3 - bubbles.ParticleCount();
  };
  EXPECT_EQ(pops(), 2);
  EXPECT_EQ(popper.NumOfChilds(), 3);
  Wait(2.5f);
  EXPECT_EQ(popper.NumOfChilds(), 1);
  EXPECT_EQ(pops(), 0);
}

TEST_F(HomeTools, ToysKeepTheirPlacesInASocketUntilAFlush) {
  SceneObject& prop = Make("socket");
  auto& socket = Get<TYSocket>(prop);
  socket.socketTag.name = "Toys\\Box";
  socket.maxAcceptedItems = -1;
  socket.GoToAnchorX = false;
  auto& places = prop.AddComponent<TYCHomeDetectSocketPositions>();
  for (auto [name, x] : {std::pair{"West", -0.6f}, {"East", 0.6f}}) {
    Transform& place = SceneObject::Create(name, &prop.transform).transform;
    place.SetLocalPosition({x, 0, 0});
    places.positions.push_back({.transformObject = place, .maxObjects = 1, .flipX = x > 0});
  }
  auto& bed = prop.AddComponent<TYCHomeBed>();
  bed.blanket = SceneObject::CreateInactive("Cover", &prop.transform);
  Put("tap", At(-4, 4), "Flush").AddComponent<TYCHomeClickTrash>().socket = socket;
  Get<BoxCollider>("Flush").SetSize({1, 1});
  for (auto [name, x] : {std::pair{"One", -2.f}, {"Two", 0.f}, {"Three", 2.f}}) Put("toys/duck", At(x, 0.6f), name);
  for (const char* name : {"One", "Two"}) Carry(name, At(0.4f, 4));
  EXPECT_TRUE(Thing("Prop/Cover").IsActive());
  Carry("Three", At(0.4f, 4));
  Wait(1);
  EXPECT_FALSE(Thing("Prop/Cover").IsActive());
  for (int start = 0; start < 2; ++start) {
    EXPECT_TRUE(IsIn("One", "Prop/East") && IsIn("Two", "Prop/West"));
    EXPECT_EQ(Get<TYSocket>("Prop").Count(), 2);
    EXPECT_LT(Thing("One").transform.LocalScale().x, 0);
    Restart();
  }
  Tap("Flush");
  EXPECT_EQ(Get<TYSocket>("Prop").Count(), 0);
}

TEST_F(HomeTools, WhatIsSpawnedRaisesAFlagAndWaitsForItsFirstPressAlsoAfterARestart) {
  SceneObject& prop = Make("tap");
  auto& spawner = Get<TYConstantSpawner>(Put("garden/apple-tree", At(-5, 2), "Tree"));
  prop.AddComponent<TYCHomeSpawnedStackable>().spawners = {spawner};
  auto& flag = prop.AddComponent<TYCHomeOnSpawnRotation>();
  flag.newRotation = 90;
  flag.mySpawner = spawner;
  flag.resetterCliclable = Get<TYClickableObject>(prop);
  auto& plate = Get<TYDraggableObject>(Put("toys/block-star", At(3, 0.6f), "Fresh"));
  Wait(1);
  EXPECT_NEAR(flag.WorldRotation(), 90, 0.01f);
  Tap(prop);
  EXPECT_NEAR(flag.WorldRotation(), 0, 0.01f);
  plate.SetActive(false);
  plate.object.AddComponent<TYEStackable>().ID = "Block";
  plate.SetActive(true);
  spawner.OnDraggableSpawned(spawner, plate);
  Restart();
  EXPECT_FALSE(Get<TYEStackable>("Fresh").canStackOnTopOfThis);
  Carry("Fresh", At(4, 0.6f));
  EXPECT_TRUE(Get<TYEStackable>("Fresh").canStackOnTopOfThis);
  EXPECT_TRUE(Get<TYCHomeSpawnedStackable>("Prop").draggables.empty());
}

}
