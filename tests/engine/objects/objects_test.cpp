/*
 * Drives scene objects through their whole life: made, switched, moved, copied, called by name,
 * referenced, destroyed. Diary components write each notice they get into one shared list of
 * lines, and Diary::Take() hands that list over as one text and empties it, so each check sees
 * just what happened since the previous one. Notices tied to frames come only when a test runs the
 * matching pass by hand. Destruction has two stages, DestroyNow and later FreeDestroyed, and
 * several tests work on objects that are between the two.
 */
#include <gtest/gtest.h>

#include <numeric>

#include "engine/frame.h"
#include "engine/objects/destruction.h"
#include "engine/objects/passes.h"
#include "engine/objects/scene.h"
#include "tests/props/object_props.h"

namespace Tillory::Test {

// An empty scene for each test.
class Objects : public testing::Test {
 protected:
  void SetUp() override {
    // New objects land in the current scene, so the test's own scene has to be in place before
    // anything is made.
    Scene::SetCurrent(&scene);
    // The lines are shared by all diaries, so whatever an earlier test left must be thrown away
    // here.
    Diary::Take();
  }
  void TearDown() override { Scene::SetCurrent(before); }

  // Makes the object inactive, so a test can add children and set up diaries before any notice
  // goes out. Nothing is heard of it until it and its parents are switched on.
  SceneObject& Make(const char* name, SceneObject* parent = nullptr) {
    SceneObject& made = SceneObject::CreateInactive(name, parent ? &parent->transform : nullptr);
    made.AddComponent<Diary>();
    return made;
  }
  // Does something in the middle of one of its notices.
  template <class Act>
  static void When(SceneObject& object, std::string_view notice, Act) {
    Diary& diary = *object.GetComponent<Diary>();
    diary.awaited = notice;
    // The act is built anew from its type instead of being captured, so it has to be a lambda
    // without captures. A test that must pass in something that varies needs a static variable for
    // it.
    diary.OnAwaited.Add([](Diary& self) { Act()(self); });
  }

 private:
  // Read while the fixture is constructed, before SetUp puts the test's scene in its place.
  Scene* before = &Scene::Current();
  Scene scene{"Test"};
};

TEST_F(Objects, HearOfTheirLifeInOrder) {
  SceneObject& room = Make("Room");
  SceneObject& lamp = Make("Lamp", &room);
  SceneObject& bulb = Make("Bulb", &lamp);
  // These switches are merely remembered while Room is off; the notices follow when Room comes on.
  lamp.SetActive(true);
  bulb.SetActive(true);
  EXPECT_EQ(Diary::Take(), "") << "nothing is created before it is active in the hierarchy";

  room.SetActive(true);
  EXPECT_EQ(Diary::Take(), "Room created, Room enabled, Lamp created, Lamp enabled, Bulb created, Bulb enabled");
  // A component that is disabled when the start pass runs doesn't lose its start: Lamp gets it
  // from the RunStart further down, after it is enabled again.
  lamp.GetComponent<Diary>()->SetEnabled(false);
  Passes::RunStart();
  Passes::RunFrame();
  EXPECT_EQ(Diary::Take(), "Lamp disabled, Room started, Bulb started, Room frame, Bulb frame");

  // Lamp's diary is already disabled, so Bulb alone reports. Enabling that diary while its object
  // is off is silent too.
  lamp.SetActive(false);
  lamp.GetComponent<Diary>()->SetEnabled(true);
  EXPECT_EQ(Diary::Take(), "Bulb disabled");
  // Room and Bulb have had their start, so Lamp is the only one left for the start pass.
  lamp.SetActive(true);
  Passes::RunStart();
  Passes::RunFrame();
  EXPECT_EQ(Diary::Take(), "Lamp enabled, Bulb enabled, Lamp started, Room frame, Lamp frame, Bulb frame");

  // The whole tree is disabled first and destroyed afterwards, parents before children in both
  // rounds.
  DestroyNow(&room);
  EXPECT_EQ(Diary::Take(),
            "Room disabled, Lamp disabled, Bulb disabled, Room destroyed, Lamp destroyed, Bulb destroyed");
}

// A save is told to whoever has started, whether or not it is switched on at that moment. Late is
// never activated, so it doesn't appear at all.
TEST_F(Objects, HearOfASaveOnceTheyHaveStarted) {
  SceneObject& lamp = Make("Lamp");
  SceneObject& bell = Make("Bell");
  Make("Late");
  // Bell is switched on before Lamp although Lamp is older; that tells order of age from order of
  // activation when the save comes.
  bell.SetActive(true);
  lamp.SetActive(true);
  // Both are enabled, but no start pass has run yet, so this save adds no line.
  Passes::RunBeforeSave();
  EXPECT_EQ(Diary::Take(), "Bell created, Bell enabled, Lamp created, Lamp enabled");
  Passes::RunStart();
  bell.SetActive(false);
  lamp.GetComponent<Diary>()->SetEnabled(false);
  Diary::Take();
  Passes::RunBeforeSave();
  EXPECT_EQ(Diary::Take(), "Lamp saved, Bell saved") << "the oldest first";
  // Switching Bell off and on must not enter it in the list of savers a second time.
  bell.SetActive(true);
  Passes::RunStart();
  DestroyNow(&lamp);
  Diary::Take();
  Passes::RunBeforeSave();
  EXPECT_EQ(Diary::Take(), "Bell saved") << "once, however often it was switched on";
}

TEST_F(Objects, DontCareWhatWasInTheirMemory) {
  for (int i = 0; i < 100; ++i) {
    // With the terminating zero the string asks for as many bytes as a SceneObject has. Filled
    // with running values and given back, that block is a likely place for the next object.
    std::string dirt(sizeof(SceneObject) - 1, ' ');
    std::iota(dirt.begin(), dirt.end(), 'a');
    dirt.clear();
    // Clearing alone keeps the buffer; this gives it back to the heap, so that Create may get it.
    dirt.shrink_to_fit();
    auto& thing = SceneObject::Create("Thing");
    // A transform is a component as well, and its own transform member has to refer to itself
    // whatever the memory held before.
    ASSERT_EQ(&thing.transform.transform, &thing.transform);
  }
}

// Activate switches on all the given objects before it sends the first notice, so a creation
// notice can already find the objects whose turn comes later.
TEST_F(Objects, FindAllThatIsActiveWhenTheyWakeUp) {
  SceneObject& room = Make("Room");
  SceneObject& lamp = Make("Lamp", &room);
  Make("Bulb", &lamp);
  lamp.SetActive(true);
  SceneObject& garden = Make("Garden");
  When(room, "created", [](Diary& self) {
    // Two diaries are found, Room's and Lamp's, since Bulb was never switched on. Garden is found
    // although its own creation notice is still to come.
    Diary::lines.push_back(Text(self.GetComponentsBelow<Diary>().size(), SceneObject::Find("Garden") ? " garden" : ""));
  });
  SceneObject::Activate({&room, &garden});
  EXPECT_EQ(Diary::Take(),
            "Room created, 2 garden, Room enabled, Lamp created, Lamp enabled, Garden created, Garden enabled");
}

// Enabling, disabling or switching inside a creation notice has its effect after that notice has
// finished; the word "end" marks where the handler returned. Destruction is the exception: its
// notice arrives inside the handler, before "end".
TEST_F(Objects, HearOneNoticeAfterTheOther) {
  struct Case {
    const char* notice;
    void (*act)(Diary&);
    const char* lines;
  };
  // Switching off and on again within the creation notice leaves no trace: the lamp is enabled
  // once, afterwards.
  constexpr const char* usual = "Lamp created, end, Lamp enabled, Lamp disabled, Lamp destroyed";
  for (auto& [notice, act, lines] : std::initializer_list<Case>{
           {"created", [](Diary& self) { self.SetEnabled(true); }, usual},
           {"created", [](Diary& self) { self.object.SetActive(false), self.object.SetActive(true); }, usual},
           {"created", [](Diary& self) { self.SetEnabled(false); }, "Lamp created, end, Lamp destroyed"},
           {"created", [](Diary& self) { DestroyNow(&self); }, "Lamp created, Lamp destroyed, end"},
           {"created", [](Diary& self) { DestroyNow(&self.object); }, "Lamp created, Lamp destroyed, end"},
           {"disabled", [](Diary& self) { self.object.SetActive(true); },
            "Lamp created, Lamp enabled, Lamp disabled, end, Lamp destroyed"},
           {"destroyed", [](Diary& self) { DestroyNow(&self), DestroyNow(&self.object), self.SetEnabled(true); },
            "Lamp created, Lamp enabled, Lamp disabled, Lamp destroyed, end"}}) {
    SCOPED_TRACE(lines);
    // The handler given to When can't capture anything, so the act of the current case reaches it
    // through this static pointer.
    static void (*now)(Diary&);
    now = act;
    SceneObject& lamp = Make("Lamp");
    When(lamp, notice, [](Diary& self) {
      now(self);
      Diary::lines.push_back("end");
    });
    lamp.SetActive(true);
    // Where the handler has already destroyed the lamp, this second call adds no line.
    DestroyNow(&lamp);
    EXPECT_EQ(Diary::Take(), lines);
  }
}

// Lamp's last notice destroys the rest of its tree while Lamp itself is being destroyed. Each of
// the three must still get one "disabled" and one "destroyed".
TEST_F(Objects, HearTheirLastWordsOnceWhoeverElseIsDestroyed) {
  SceneObject& room = Make("Room");
  SceneObject& lamp = Make("Lamp", &room);
  Make("Bulb", &lamp).SetActive(true);
  lamp.SetActive(true);
  room.SetActive(true);
  Diary::Take();
  When(lamp, "destroyed", [](Diary& self) {
    // Lamp's own diary belongs to this tree too, so it is destroyed again from inside its own
    // notice, which must change nothing.
    for (auto& diary : self.transform.Root().GetComponentsBelow<Diary>(true)) DestroyNow(diary);
    DestroyNow(&self.transform.Root().object);
  });
  // Lamp and Bulb are disabled first. Then Lamp's notice reaches up to Room, which is disabled and
  // destroyed, and Bulb, already disabled, gets just its last notice.
  DestroyNow(&lamp);
  EXPECT_EQ(Diary::Take(),
            "Lamp disabled, Bulb disabled, Lamp destroyed, Room disabled, Room destroyed, Bulb destroyed");
  EXPECT_TRUE(Scene::Current().Roots().empty());
  // Freeing is a separate step, so it is run here with objects that were destroyed from inside one
  // another.
  FreeDestroyed();
}

// A destroyed object stays in memory until FreeDestroyed. Until then, whatever would tie it into
// the hierarchy throws, while plain setters do no harm.
TEST_F(Objects, TakeNoPartOnceTheyAreDestroyed) {
  SceneObject& shelf = SceneObject::Create("Shelf");
  SceneObject& cup = SceneObject::Create("Cup", &shelf.transform);
  SceneObject& ball = SceneObject::Create("Ball");
  DestroyNow(&cup);
  // Its own methods may still be running.
  EXPECT_THROW(cup.transform.SetParent(&shelf.transform), NoneReference);
  EXPECT_THROW(ball.transform.SetParent(&cup.transform), NoneReference);
  EXPECT_THROW(SceneObject::Create("Tea", &cup.transform), NoneReference);
  EXPECT_THROW(Copy(ball, &cup.transform), NoneReference);
  EXPECT_THROW(cup.transform.SetLastSibling(), NoneReference);
  // These two must not throw, and the object stays inactive all the same.
  cup.SetActive(true);
  cup.transform.SetPosition({1, 2, 3});
  EXPECT_FALSE(cup.IsActive());
  FreeDestroyed();
  // None of the refused calls may have left a child behind.
  EXPECT_EQ(shelf.transform.ChildCount(), 0);
}

// The loop runs over the children as they were when it began, so leaving, joining and dying are
// all allowed inside it.
TEST_F(Objects, ChildrenMayGoWhileALoopMeetsThem) {
  SceneObject& box = SceneObject::Create("Box");
  for (const char* name : {"A", "B", "C", "D"}) SceneObject::Create(name, &box.transform);
  std::string met;
  for (Transform* child : box.transform.Children()) {
    met += child->object.name;
    // The length is odd after A and after C, so these two leave the box while B and D stay.
    if (met.size() % 2) child->SetParent(nullptr);
    // Each copy joins the box during the loop and must not be met, or the text would grow beyond
    // "ABCD".
    Copy(child->object, &box.transform);
  }
  EXPECT_EQ(met, "ABCD");
  // Six are left: B, D and four copies. Each is destroyed while the loop stands on it.
  for (Transform* child : box.transform.Children()) DestroyNow(&child->object);
  EXPECT_EQ(box.transform.ChildCount(), 0);
}

TEST_F(Objects, MaySwitchOffAndDestroyOthersWhileTheyWakeUp) {
  SceneObject& room = Make("Room");
  SceneObject& first = Make("First", &room);
  SceneObject& second = Make("Second", &room);
  SceneObject& third = Make("Third", &room);
  for (SceneObject* each : {&first, &second, &third}) each->SetActive(true);
  // First does both in its creation notice, before the turn of its siblings, so neither Second nor
  // Third hears anything from this activation.
  first.GetComponent<Diary>()->switchOff = second;
  first.GetComponent<Diary>()->destroy = third;
  room.SetActive(true);
  EXPECT_EQ(Diary::Take(), "Room created, Room enabled, First created, First enabled");
  // Second was merely switched off, so its creation notice was put off, not lost.
  second.SetActive(true);
  EXPECT_EQ(Diary::Take(), "Second created, Second enabled");
}

TEST_F(Objects, SwitchedOffInItsOwnCreationGetsNoMore) {
  SceneObject& lamp = Make("Lamp");
  // A second diary on the same object. The first one switches the lamp off in its creation notice,
  // so this one isn't created at all.
  lamp.AddComponent<Diary>();
  lamp.GetComponent<Diary>()->switchOff = lamp;
  lamp.SetActive(true);
  EXPECT_EQ(Diary::Take(), "Lamp created");
  EXPECT_FALSE(lamp.IsActive());
}

TEST_F(Objects, CanBeCreatedEarlyAndAreNotCreatedAgain) {
  SceneObject& pooled = Make("Pooled");
  // Gives the creation notice while the object is still inactive. A last notice is owed only to
  // those that had this one, which is why Never is silent below.
  pooled.GetComponent<Diary>()->CreateEarly();
  EXPECT_EQ(Diary::Take(), "Pooled created");
  SceneObject& never = Make("Never");
  DestroyNow(&never);
  EXPECT_EQ(Diary::Take(), "") << "no last words without a first";
  DestroyNow(&pooled);
  EXPECT_EQ(Diary::Take(), "Pooled destroyed");
}

// The manager is the youngest, yet its component comes first in both passes; the two plain diaries
// follow by age.
TEST_F(Objects, PassesFollowPriorityThenAge) {
  for (const char* name : {"A", "B"}) Make(name).SetActive(true);
  SceneObject& manager = SceneObject::Create("Manager");
  manager.AddComponent<EarlyDiary>();
  Diary::Take();
  Passes::RunStart();
  Passes::RunFrame();
  EXPECT_EQ(Diary::Take(), "Manager started, A started, B started, Manager frame, A frame, B frame");
}

TEST_F(Objects, ReferencesReadAsNoneOnceTheirObjectIsGone) {
  SceneObject& box = SceneObject::Create("Box");
  Ref<Trunk> trunk = box.AddComponent<Trunk>();
  // The same component found through another type; a reference of that type has to go dead
  // together with the first.
  Ref<Sayer> sayer = box.GetComponent<Sayer>();
  int32_t id = trunk.InstanceId();
  EXPECT_EQ(sayer->Say(), 1);
  // This only marks the box. References stay good until DestroyMarked carries the destruction out.
  Destroy(&box);
  EXPECT_TRUE(trunk) << "whole until the end of the frame";
  DestroyMarked();
  EXPECT_FALSE(trunk);
  EXPECT_FALSE(sayer);
  EXPECT_EQ(trunk, nullptr);
  EXPECT_EQ(trunk, Ref<Trunk>());
  // The id outlives the object, so a dead reference can still be told from one that was never set.
  EXPECT_EQ(trunk.InstanceId(), id);
  EXPECT_THROW(trunk->count = 1, NoneReference);
  // Once the memory is free, a new Trunk may get the same place. Its id must still differ, or the
  // old reference would come back to life.
  FreeDestroyed();
  EXPECT_NE(SceneObject::Create("Next").AddComponent<Trunk>().InstanceId(), id);
  EXPECT_FALSE(trunk) << "a new object never answers for an old one";
}

// References that point into the copied tree are turned to the copied parts, at any depth: plain
// fields, lists and fields of nested values. References to things outside stay as they are, and
// listeners are not taken along.
TEST_F(Objects, CopiesPointIntoThemselvesAndStartFresh) {
  SceneObject& outside = SceneObject::Create("Outside");
  SceneObject& box = SceneObject::Create("Box");
  SceneObject& lid = SceneObject::Create("Lid", &box.transform);
  Trunk& trunk = box.AddComponent<Trunk>();
  Trunk& second = lid.AddComponent<Trunk>();
  trunk.twin = second;
  trunk.handle = outside;
  // One place inside the tree and one outside, so that the same list shows both rules.
  trunk.places = {lid.transform, outside.transform};
  trunk.charms = {{7, lid}};
  trunk.secret = Charm{8, outside};
  trunk.marks = {true, false};
  trunk.mood = Mood::Merry;
  trunk.SetTwice(6);
  trunk.OnOpened.Add(trunk, &Trunk::HandleOpened);
  lid.SetActive(false);
  box.transform.SetPosition({3, 4, 5});

  SceneObject& copy = Copy(box);
  EXPECT_EQ(copy.name, "Box(Clone)");
  EXPECT_EQ(copy.transform.Position(), (Vector3{3, 4, 5}));
  Trunk& twin = *copy.GetComponent<Trunk>();
  Transform& copiedLid = copy.transform.Child(0);
  EXPECT_FALSE(copiedLid.object.IsActiveSelf());
  EXPECT_EQ(twin.twin, copiedLid.object.GetComponent<Trunk>());
  EXPECT_EQ(twin.handle, outside);
  EXPECT_EQ(twin.places, (std::vector<Ref<Transform>>{copiedLid, outside.transform}));
  EXPECT_EQ(twin.charms[0].giver, copiedLid.object);
  EXPECT_EQ(twin.secret->giver, outside);
  EXPECT_TRUE(twin.marks[0]);
  EXPECT_EQ(twin.mood, Mood::Merry);
  EXPECT_EQ(twin.Twice(), 6);
  EXPECT_FALSE(twin.OnOpened.HasListeners());
  // The copy has lists of its own, so emptying one leaves the original's alone.
  twin.charms.clear();
  EXPECT_EQ(trunk.charms.size(), 1u);

  // The target lies inside the tree being copied. The tree has to be taken as it was before the
  // copy joined it, or the copying would meet its own result.
  SceneObject& inner = Copy(box, &lid.transform);
  EXPECT_EQ(inner.transform.Parent(), lid.transform);
  EXPECT_EQ(inner.transform.Child(0).ChildCount(), 0) << "a copy inside its original doesn't hold itself";
}

// Call returns false if there is no such method or an argument is missing, and throws if an
// argument can't be turned into what the method takes. Surplus arguments are ignored.
TEST_F(Objects, MethodsAreCalledByName) {
  Trunk& trunk = SceneObject::Create("Box").AddComponent<Trunk>();
  EXPECT_TRUE(Call(trunk, "Add", 4));
  EXPECT_EQ(trunk.count, 5);
  // The count starts at 1 and is 5 by now; the double is turned into a whole number and makes it
  // 7.
  EXPECT_TRUE(Call(trunk, "Add", 2.0));
  EXPECT_EQ(trunk.count, 7);
  EXPECT_TRUE(Call(trunk, "Rename", "chest"));
  EXPECT_EQ(trunk.label, "chest");
  EXPECT_TRUE(Call(trunk, "Follow", trunk));
  EXPECT_EQ(trunk.twin, trunk);
  EXPECT_FALSE(Call(trunk, "Add")) << "its argument is missing";
  EXPECT_FALSE(Call(trunk, "Fly"));
  EXPECT_THROW(Call(trunk, "Add", "four"), std::exception);
  EXPECT_THROW(Call(trunk, "Follow", trunk.transform), std::exception) << "another class than it takes";
  EXPECT_TRUE(Call(trunk, "Shut", "surplus"));
  EXPECT_EQ(trunk.count, 0);
}

// Each call puts its number behind the digits in heard, so the value tells how often and in which
// order a listener was called.
TEST_F(Objects, EventsRunTheListAsItStood) {
  SceneObject& box = SceneObject::Create("Box");
  Trunk& a = box.AddComponent<Trunk>();
  Trunk& b = box.AddComponent<Trunk>();
  Event<int> event;
  event.Add(a, &Trunk::HandleOpened);
  event.Add(b, &Trunk::HandleOpened);
  event.Add(a, &Trunk::HandleOpened);
  event(1);
  EXPECT_EQ(a.heard, 11) << "adding twice calls twice";
  // Takes away one of the two entries of a, so the next call adds a single 2 to its 11.
  event.Remove(a, &Trunk::HandleOpened);
  event.Remove(b, &Trunk::Say);  // never added
  event(2);
  EXPECT_EQ(a.heard, 112);
  EXPECT_EQ(b.heard, 12);
  // Nobody removes the dead listener by hand: the event passes over it, and with b gone as well it
  // counts as having none.
  DestroyNow(&a);
  event(3);
  EXPECT_EQ(b.heard, 123);
  DestroyNow(&b);
  EXPECT_FALSE(event.HasListeners());
}

// Changing the parent keeps place, angle and scale in the world and works out new local values,
// even under a parent that is mirrored and turned.
TEST_F(Objects, TransformsStayWhereTheyAreInTheWorld) {
  SceneObject& mirror = SceneObject::Create("Mirror");
  SceneObject& arm = SceneObject::Create("Arm");
  mirror.transform.SetPosition({10, 0, 0});
  mirror.transform.SetLocalScale({-2, 2, 1});
  mirror.transform.SetAngle(90);
  arm.transform.SetPosition({1, 2, 3});
  // Angles are read back between 0 and 360, so -60 becomes 300.
  arm.transform.SetAngle(-60);
  EXPECT_EQ(arm.transform.EulerAngles().x, 0);
  EXPECT_NEAR(arm.transform.Angle(), 300, 1e-3);

  arm.transform.SetParent(&mirror.transform);
  EXPECT_NEAR(Distance(arm.transform.Position(), {1, 2, 3}), 0, 1e-4);
  EXPECT_NEAR(arm.transform.Angle(), 300, 1e-3) << "a mirrored parent turns nobody around";
  EXPECT_NEAR(Distance(arm.transform.Scale(), {1, 1, 1}), 0, 1e-5);
  // A world scale of 1 under a parent scale of -2 makes 1 / -2.
  EXPECT_NEAR(arm.transform.LocalScale().x, -0.5, 1e-5);
  EXPECT_NEAR(Distance(arm.transform.ToLocal(arm.transform.ToWorld({1, 2, 3})), {1, 2, 3}), 0, 1e-4);

  mirror.transform.SetPosition({11, 0, 0});
  EXPECT_NEAR(arm.transform.Position().x, 2, 1e-4) << "current within the same call";

  SceneObject& hidden = SceneObject::Create("Hidden");
  // With a scale of 0 on x, no local x can be worked out from a world position.
  hidden.transform.SetLocalScale({0, 1, 1});
  arm.transform.SetParent(nullptr);
  // Without a parent, local and world are the same; this sets the values that the collapsed parent
  // must keep.
  arm.transform.SetLocalPosition({5, 6, 7});
  arm.transform.SetParent(&hidden.transform);
  EXPECT_EQ(arm.transform.LocalPosition(), (Vector3{5, 6, 7})) << "a collapsed axis keeps the old local value";
  EXPECT_EQ(arm.transform.Position().x, 0);
  arm.transform.SetPosition({1, 1, 1});
  EXPECT_EQ(arm.transform.LocalPosition().x, 0);
  // Not a number must not get into a transform; x still reads 0, as it did before.
  arm.transform.SetLocalPosition({NAN, 0, 0});
  EXPECT_EQ(arm.transform.LocalPosition().x, 0);
}

TEST_F(Objects, AnglesActZThenXThenY) {
  for (Vector3 angles : {Vector3{90, 0, 0}, {0, 90, 90}, {320, 270, 270}, {10, 20, 30}, {0, 0, 359}}) {
    Quaternion turn = Quaternion::Euler(angles);
    Vector3 back = turn.EulerAngles();
    // Compares what the turns do to a point, not the angles, because different triples of angles
    // can describe the same turn.
    EXPECT_NEAR(Distance(Quaternion::Euler(back) * Vector3{1, 2, 3}, turn * Vector3{1, 2, 3}), 0, 1e-3)
        << angles.x << " " << angles.y << " " << angles.z;
  }
  EXPECT_NEAR((Quaternion::Euler({90, 0, 0}) * Vector3{0, 0, 1}).y, -1, 1e-5) << "x = 90 points forward down";
  EXPECT_NEAR((Quaternion::Euler({0, 90, 0}) * Vector3{0, 0, 1}).x, 1, 1e-5) << "y = 90 points forward right";
}

// Only the ball is watched, so each list holds at most one entry, whoever up the tree has moved.
TEST_F(Objects, MovedOnesAreListedForWhoeverWatches) {
  SceneObject& room = SceneObject::Create("Room");
  SceneObject& shelf = SceneObject::Create("Shelf", &room.transform);
  SceneObject& ball = SceneObject::Create("Ball", &shelf.transform);
  std::vector<Ref<Transform>> moved;
  ball.transform.Watch(Transform::Watcher::Physics);
  auto take = [&] {
    Transform::TakeMoved(Transform::Watcher::Physics, moved);
    for (auto& each : moved) each->Flat();
    return moved.size();
  };
  EXPECT_EQ(take(), 1u) << "a new one has moved";
  EXPECT_EQ(take(), 0u);
  // Two moves of a grandparent between two looks still give one entry.
  room.transform.SetPosition({1, 0, 0});
  room.transform.SetPosition({2, 0, 0});
  EXPECT_EQ(take(), 1u);
  // A change of layer is listed like a move, and so is a change of parent that leaves the world
  // position alone.
  ball.SetLayer(4);
  EXPECT_EQ(take(), 1u);
  ball.transform.SetParent(nullptr);
  EXPECT_EQ(take(), 1u);
  // The shelf is no longer above the ball, so its moves don't concern it.
  shelf.transform.SetPosition({9, 9, 9});
  EXPECT_EQ(take(), 0u);
}

}
