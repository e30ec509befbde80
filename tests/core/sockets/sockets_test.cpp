/*
 * Moves toys by finger or by direct calls into sockets, spots and hover regions, then checks where
 * they end up and what the listeners heard. The helpers build objects switched off, so that tags
 * and limits are in place before SetActive(true) starts them. A SocketDiary notes a socket's
 * events in order; Take hands the notes over and empties them, so it is also called just to drop
 * earlier ones. Tests that build a socket for each case destroy it and wait a frame, so that it
 * can't catch the toys of the next.
 */
#include "core/sockets/hovering.h"
#include "core/sockets/hovering_detect.h"
#include "core/sockets/sensitive_target.h"
#include "core/sockets/socket.h"
#include "core/sockets/socket_filter.h"
#include "core/sound/sound_manager.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "tests/fixtures/played_room.h"
#include "tests/props/relay_props.h"

namespace Tillory::Test {

// Toys, and places that take them, in the free air of the test room.
class SocketTest : public PlayedRoom {
 protected:
  // Sockets stand at the hook unless a test says otherwise, and toys wait aside, too far away to
  // touch them.
  static constexpr Vector2 hook{3, 7}, aside{0, 8};

  // The object comes back switched off. Whoever calls this adds the rest and then switches it on.
  SceneObject& Make(std::string_view name, Vector2 place, Vector2 size, Transform* parent = nullptr) {
    SceneObject& made = SceneObject::CreateInactive(name, parent);
    made.SetLayer(Layers::Find("L_INTERACTIVE"));
    made.transform.SetPosition(place);
    auto& collider = made.AddComponent<BoxCollider>();
    collider.SetTrigger(true);
    collider.SetSize(size);
    return made;
  }
  TYDraggableObject& MakeToy(std::string_view name, Vector2 place = aside, Vector2 size = {1, 1},
                             Transform* parent = nullptr) {
    SceneObject& made = Make(name, place, size, parent);
    auto& foot = made.AddComponent<BoxCollider>();
    // The foot is a strip of 0.2 along the lower edge: for a toy 1 high its middle is at -0.4, and
    // it spans -0.5 to -0.3.
    foot.SetSize({size.x, 0.2f});
    foot.SetOffset({0, 0.1f - size.y / 2});
    made.AddComponent<RigidBody>().SetType(BodyType::Kinematic);
    made.AddComponent<TYPhysics>().placementLayers = Layers::Mask({"L_FLOOR", "L_SHELF"});
    // Numbers go up with each toy, so two toys of a test never share an identifier.
    made.AddComponent<TYIdentifier>().ID = ++lastId;
    auto& toy = made.AddComponent<TYDraggableObject>();
    toy.socketTags = {{.socketTag = {"Toys\\Hook"}}};
    toy.hoverTags = {{{"Toys\\Mouth"}}};
    made.SetActive(true);
    return toy;
  }
  // Switch its object on when it is set up.
  TYSocket& MakeSocket(Vector2 place = hook, Vector2 size = {1, 1}) {
    auto& socket = Make("Hook", place, size).AddComponent<TYSocket>();
    socket.socketTag.name = "Toys\\Hook";
    // The diary belongs to the socket made last. A test with several sockets has to make the one
    // it listens to at the end.
    diary = socket.object.AddComponent<SocketDiary>();
    return socket;
  }
  template <class T>
  T& MakeSpot(ISensitive& region, Vector2 place, SensitiveTarget kinds = SensitiveTarget::Socket) {
    SceneObject& made = SceneObject::CreateInactive("Spot", &region.transform);
    // The place is measured from the region, not from the room.
    made.transform.SetLocalPosition(place);
    auto& spot = made.AddComponent<T>();
    spot.targets = kinds;
    made.SetActive(true);
    return spot;
  }
  // Each name is followed by a space, also the last one, and the order is that of the socket's
  // list.
  static std::string Names(TYSocket& socket) {
    std::string names;
    for (auto& toy : socket.DraggablesList()) names += toy->object.name + " ";
    return names;
  }

  Ref<SocketDiary> diary;
  int lastId = 900;
};

// Compares the place within the parent, not in the room. It makes two statements and uses the
// object twice, so it doesn't fit behind an if without braces.
#define EXPECT_AT(object, x, y)                       \
  EXPECT_NEAR((object).LocalPositionX(), (x), 0.01f); \
  EXPECT_NEAR((object).LocalPositionY(), (y), 0.01f)

TEST_F(SocketTest, AFingerHangsAToyOnAHookAndTakesItOffAgain) {
  auto& socket = MakeSocket();
  socket.GoToAnchorX = socket.GoToAnchorY = true;
  socket.SetActive(true);
  auto& kite = MakeToy("Kite");
  // The toy's own tag says how it hangs: with both anchors on, its offset and angle replace the
  // place where it was dropped.
  kite.socketTags[0].offset = {0.2f, -0.3f};
  kite.socketTags[0].rotate = 30;
  auto& other = MakeToy("Other", {0, 6});

  // Frame by frame, since each one over it is heard.
  Down(0, At(aside.x, aside.y)), Move(0, At(1.5f, 7.5f)), Move(0, At(hook.x, hook.y)), Wait(3), Up(0);
  // The toy is received while it still counts as over the socket, so exit and drop come after
  // that.
  EXPECT_EQ(diary->Take(), "enter-Kite before-Kite received-Kite exit-Kite drop-Kite ");
  EXPECT_EQ(kite.transform.ParentPointer(), &socket.transform);
  EXPECT_AT(kite, 0.2f, -0.3f);
  EXPECT_NEAR(kite.LocalRotation(), 30, 0.01f);
  EXPECT_TRUE(kite.HaveASocketParent());

  // There is room for one, and what has no tag for it isn't noticed at all.
  Carry(other, hook + Vector2{0, 0.4f});
  // The kite fills the hook, so the other toy is turned away and the kite keeps its place.
  EXPECT_EQ(Names(socket), "Kite ");
  EXPECT_FALSE(other.HaveASocketParent());
  other.SetActive(false);
  diary->Take();

  Carry(kite, aside);
  // More may follow as the finger carries the kite away, so only the beginning is compared.
  EXPECT_TRUE(diary->Take().starts_with("removed-Kite "));
  EXPECT_EQ(socket.Count(), 0);
  // The 30 degrees from the tag are gone once the toy is off the hook.
  EXPECT_EQ(kite.LocalRotation(), 0);
  EXPECT_FALSE(kite.HaveASocketParent());
}

TEST_F(SocketTest, AToyTakesItsPlaceAgainAsItsTagSays) {
  auto& socket = MakeSocket();
  socket.GoToAnchorX = true;
  socket.SetActive(true);
  auto& kite = MakeToy("Kite");
  kite.socketTags[0] = {.socketTag = socket.socketTag, .offset = {0.2f, -0.3f}, .rotate = 30};
  socket.Receive(kite);
  // Only x goes to the anchor at first, so y must stay what it was on arrival.
  float y = kite.LocalPositionY();
  auto place = [&](bool disableDragCollider) {
    // The kite is moved off its place and turned back, so that the call below has something to put
    // right.
    kite.SetLocalPositionX(5);
    kite.SetLocalRotation(0);
    TYUtilities::SocketTagTransform(socket, kite, disableDragCollider);
  };
  place(false);
  EXPECT_AT(kite, 0.2f, y);
  EXPECT_NEAR(kite.LocalRotation(), 30, 0.01f);
  EXPECT_TRUE(kite.Physics()->DraggableCollider()->IsEnabled());

  // Now y counts from the foot: -0.3 from the tag and 0.5 for half the toy's height make 0.2.
  socket.GoToAnchorY = socket.CalcFromBase = true;  // its foot is half a unit below its middle
  place(true);
  EXPECT_AT(kite, 0.2f, 0.2f);
  EXPECT_FALSE(kite.Physics()->DraggableCollider()->IsEnabled());
}

TEST_F(SocketTest, WhoMayEnter) {
  // Three toys are offered to the same socket one after another, and held lists those that are in
  // it at the end. The set-up runs while the socket is still off.
  struct Case {
    const char* what;
    void (*setUp)(TYSocket& socket);
    const char* held;
  };
  for (Case test : {
           Case{"one by default", [](TYSocket&) {}, "A "},
           {"no limit", [](TYSocket& socket) { socket.maxAcceptedItems = -1; }, "A B C "},
           {"the last one makes room", [](TYSocket& socket) { socket.DiscardLastItem = true; }, "C "},
           {"none at all", [](TYSocket& socket) { socket.maxAcceptedItems = 0; }, ""},
           {"a listener refuses",
            [](TYSocket& socket) { socket.GetComponent<SocketDiary>()->answer = SocketDiary::Answer::Refuse; }, ""},
           {"only smaller ones, and these are just as wide",
            [](TYSocket& socket) { socket.RemoveIfDraggableIsBigger = true; }, ""},
           {"smaller ones, however small it is drawn",
            [](TYSocket& socket) {
              socket.RemoveIfDraggableIsBigger = true;
              socket.GetComponent<BoxCollider>()->SetSize({1.1f, 1.1f});
              // Drawn at half its size the socket is only 0.55 wide. It still takes a toy that is
              // 1 wide, so the sizes are compared before scaling.
              socket.SetScale({0.5f, 0.5f});
            },
            "A "},
           {"with their middle inside",
            [](TYSocket& socket) {
              socket.RemoveIfDraggableIsBigger = socket.RecieveIfMiddleInside = true;
              // The socket reaches 1 to each side and these toys are dropped 1.1 away: they
              // overlap it, but their middle is outside.
              socket.GetComponent<BoxCollider>()->SetSize({2, 2});
            },
            ""},
       }) {
    SCOPED_TRACE(test.what);
    auto& socket = MakeSocket();
    test.setUp(socket);
    socket.SetActive(true);
    std::vector<Ref<TYDraggableObject>> toys;
    for (const char* name : {"A", "B", "C"}) {
      auto& toy = MakeToy(name, socket.RecieveIfMiddleInside ? hook + Vector2{1.1f, 0} : hook);
      toys.push_back(toy);
      // The tilt shows whether Receive has touched the toy: one that is taken is set upright, one
      // that is refused keeps its 12 degrees.
      toy.SetLocalRotation(12);
      bool isTaken = socket.Receive(toy);
      // The returned value, the toy's own answer and its parent in the tree must agree.
      EXPECT_EQ(isTaken, toy.HaveASocketParent());
      EXPECT_EQ(isTaken, toy.transform.ParentPointer() == &socket.transform);
      EXPECT_NEAR(toy.LocalRotation(), isTaken ? 0 : 12, 0.01f);
      // The second Receive runs only for a toy that was taken, since && stops at false.
      EXPECT_FALSE(isTaken && socket.Receive(toy)) << "it is there already";
    }
    EXPECT_EQ(Names(socket), test.held);
    for (auto& toy : toys) Destroy(&toy->object);
    Destroy(&socket.object);
    Wait(1);
  }
}

TEST_F(SocketTest, WhatIsPushedOutFalls) {
  auto& socket = MakeSocket();
  socket.DiscardLastItem = true;
  socket.SetActive(true);
  auto &old = MakeToy("Old", hook), &fresh = MakeToy("New", hook);
  socket.Receive(old);
  diary->Take();
  EXPECT_TRUE(socket.Receive(fresh));
  // The old toy is completely out before the new one is announced, so a listener never hears of
  // two at once.
  EXPECT_EQ(diary->Take(), "before-discard-Old removed-Old discarded-Old before-New received-New ");
  Wait(60);
  // It hung at 7, and within 60 frames it has fallen by more than 1.
  EXPECT_LT(old.WorldPositionY(), 6);
  EXPECT_AT(fresh, 0, 0);

  // One that was never here falls too.
  auto& stranger = MakeToy("Stranger", aside);
  socket.Discard(stranger);
  // There is no removed note, because the stranger was never in the socket.
  EXPECT_EQ(diary->Take(), "before-discard-Stranger discarded-Stranger ");
  Wait(60);
  EXPECT_LT(stranger.WorldPositionY(), 7);
}

TEST_F(SocketTest, WhereTheySit) {
  // The place is the one expected within the socket, not in the room.
  struct Case {
    const char* what;
    void (*setUp)(TYSocket& socket);
    Vector2 place;
  };
  // The toy is 1 x 1, dropped 0.8 to the right of the middle of a socket that is 2 wide, and 0.3 above it.
  for (Case test : {
           Case{"where they were dropped", [](TYSocket&) {}, {0.8f, 0.3f}},
           {"at the anchor", [](TYSocket& socket) { socket.GoToAnchorX = socket.GoToAnchorY = true; }, {0.1f, 0.2f}},
           {"at its height", [](TYSocket& socket) { socket.GoToAnchorY = true; }, {0.8f, 0.2f}},
           {"on their foot",
            [](TYSocket& socket) { socket.GoToAnchorX = socket.GoToAnchorY = socket.CalcFromBase = true; },
            {0.1f, 0.7f}},
           {"pushed inside", [](TYSocket& socket) { socket.MakeShureIsInsideCollider = true; }, {0.5f, 0.3f}},
           {"in the middle of what is too narrow",
            [](TYSocket& socket) {
              socket.MakeShureIsInsideCollider = true;
              // A toy 1 wide can't fit into 0.5, so x falls back to the tag's 0.1. There is height
              // enough, and y stays 0.3. In the case before, the socket's edge is at 1 and half
              // the toy is 0.5, so x is pushed from 0.8 to 0.5.
              socket.GetComponent<BoxCollider>()->SetSize({0.5f, 2});
            },
            {0.1f, 0.3f}},
           {"where a listener wants them",
            [](TYSocket& socket) {
              // The listener gets the last word on the place: it lifts the 0.3 by 5.
              socket.OvverideDraggableLocalPosition.Add(*socket.GetComponent<SocketDiary>(), &SocketDiary::Lift);
            },
            {0.8f, 5.3f}},
       }) {
    SCOPED_TRACE(test.what);
    auto& socket = MakeSocket(hook, {2, 2});
    test.setUp(socket);
    socket.SetActive(true);
    auto& toy = MakeToy("Toy", hook + Vector2{0.8f, 0.3f});
    // The offset matters where an anchor is used. On the foot it becomes 0.2 + 0.5 = 0.7 in
    // height.
    toy.socketTags[0].offset = {0.1f, 0.2f};
    EXPECT_TRUE(socket.Receive(toy));
    EXPECT_AT(toy, test.place.x, test.place.y);
    // The toy is a child of the socket by now and goes with it.
    Destroy(&socket.object);
    Wait(1);
  }
}

TEST_F(SocketTest, AToyGlidesIn) {
  auto& socket = MakeSocket();
  socket.GoToAnchorX = socket.GoToAnchorY = socket.UpAnimation = true;
  socket.SetActive(true);
  auto& toy = MakeToy("Toy", hook - Vector2{1, 0});
  // 350 degrees are reached by turning back by 10, not forward by 350.
  toy.socketTags[0].rotate = 350;
  EXPECT_TRUE(socket.Receive(toy));
  Wait(29);
  // The toy first goes up to a point 2 above its place and comes down from there.
  EXPECT_NEAR(toy.LocalPositionY(), 2, 0.1f);
  EXPECT_NEAR(toy.LocalPositionX(), 0, 0.1f);
  Wait(16);
  // After 45 frames it is halfway down, and halfway between 360 and 350 degrees.
  EXPECT_NEAR(toy.LocalPositionY(), 1, 0.1f);
  EXPECT_NEAR(toy.LocalRotation(), 355, 1);
  EXPECT_FALSE(toy.Physics()->DraggableCollider()->IsEnabled()) << "nobody can catch it on the way";
  // Receive has long returned true, but listeners hear of the arrival only when the glide is over.
  EXPECT_EQ(diary->Take(), "before-Toy ");
  Wait(20);
  EXPECT_EQ(diary->Take(), "received-Toy ");
  EXPECT_AT(toy, 0, 0);
  EXPECT_NEAR(toy.LocalRotation(), 350, 0.01f);
  EXPECT_TRUE(toy.Physics()->DraggableCollider()->IsEnabled());
}

// Two hats on one head within a second.
TEST_F(SocketTest, AGlideEndsWhenTheToyIsTakenOut) {
  // Four ways to take a toy out while it is still gliding. Each must stop the glide, or it would
  // go on pulling a toy that belongs elsewhere.
  enum Way { PushedOut, Removed, ForceRemoved, TakenByAnother };
  for (Way way : {PushedOut, Removed, ForceRemoved, TakenByAnother}) {
    SCOPED_TRACE(way);
    // The other socket is made first so that the diary is that of the socket below.
    auto& other = MakeSocket({1, 7});
    other.SetActive(true);
    auto& socket = MakeSocket();
    socket.DiscardLastItem = socket.MoveAnimation = socket.GoToAnchorX = true;
    socket.SetActive(true);
    auto &first = MakeToy("First", hook - Vector2{0.8f, 0}), &second = MakeToy("Second", hook);
    socket.Receive(first);
    // Ten frames are too few for the glide to end.
    Wait(10);
    if (way == PushedOut) socket.Receive(second);
    if (way == Removed) socket.Remove(first);
    if (way == ForceRemoved) socket.ForceRemove(first);
    if (way == TakenByAnother) {
      // The first socket has to let go before the other one receives the toy.
      socket.RemoveOnBeforeRecieveObject(first);
      other.Receive(first);
    }
    // The glide had switched this collider off, and whoever ends it early must switch it on again.
    EXPECT_TRUE(first.Physics()->DraggableCollider()->IsEnabled());
    float x = first.WorldPositionX();
    Wait(40);
    // A toy that falls changes its height only. A change in x would mean that the glide still
    // runs.
    EXPECT_NEAR(first.WorldPositionX(), x, 0.01f);
    EXPECT_EQ(diary->Take().find("received-First"), std::string::npos);
    // The second toy is offered in one of the four ways only, and there it takes the place.
    EXPECT_EQ(second.HaveASocketParent(), way == PushedOut);
    for (Component* each : std::initializer_list<Component*>{&other, &socket, &first, &second}) Destroy(&each->object);
    Wait(1);
  }
}

TEST_F(SocketTest, AToyThatIsGoneEndsItsGlideSilently) {
  auto& socket = MakeSocket();
  socket.MoveAnimation = true;
  socket.SetActive(true);
  auto& toy = MakeToy("Toy", hook);
  socket.Receive(toy);
  Wait(5);
  Destroy(&toy.object);
  Wait(40);
  // No received note follows for a toy that was destroyed on its way.
  EXPECT_EQ(diary->Take(), "before-Toy ");
  // The socket has room for one, so this works only if the destroyed toy is no longer counted.
  EXPECT_TRUE(socket.Receive(MakeToy("Next", hook))) << "it takes no room";
}

TEST_F(SocketTest, WhatLiesInItFromTheBeginningBelongsToIt) {
  auto& socket = MakeSocket();
  socket.maxAcceptedItems = -1;
  socket.GoToAnchorX = true;
  auto& spot = MakeSpot<TYTaggedSensitiveTarget>(socket, {0.5f, 0});
  // One toy hangs below a spot, two levels down, and the other directly below the socket. Both
  // belong to it.
  auto &below = MakeToy("Below", hook + Vector2{0.8f, 0}, {1, 1}, &spot.transform), &tagless = MakeToy("Tagless", hook);
  // Nobody could drop a toy without tags here, but one that is there from the beginning is kept.
  tagless.socketTags.clear();
  tagless.transform.SetParent(&socket.transform);
  socket.SetActive(true);
  // Before it has started it finds them when somebody wants one.
  EXPECT_TRUE(socket.Remove(below));
  EXPECT_EQ(Names(socket), "Tagless ");
  EXPECT_AT(tagless, 0, 0);
  EXPECT_FALSE(socket.IsPlayingSoundThisReceive());
  Wait(1);
  // The call to Remove came first, yet both toys are announced before it, as the socket had to
  // take them in to know them. Its start a frame later must not announce them again.
  EXPECT_EQ(diary->Take(), "before-Below received-Below before-Tagless received-Tagless removed-Below ");
}

TEST_F(SocketTest, ListenersThatPutThingsBackOrSendThemOn) {
  auto& socket = MakeSocket();
  socket.maxAcceptedItems = 3;
  socket.ignoreWhenFull = true;
  socket.SetActive(true);
  Wait(1);
  auto collider = socket.Collider();
  auto &a = MakeToy("A", hook), &b = MakeToy("B", hook);
  socket.Receive(a);
  EXPECT_FALSE(collider->IsEnabled()) << "after the first one, full or not";
  socket.Receive(b);
  diary->answer = SocketDiary::Answer::PutBack;
  // The listener puts each toy back while the socket is still going through them. The call must
  // come to an end all the same, with both toys inside and in their old order.
  socket.RemoveAll();
  EXPECT_EQ(Names(socket), "A B ");
  socket.DiscardAll();
  Wait(30);
  EXPECT_EQ(Names(socket), "A B ");
  // A discarded toy would have begun to fall. One that was put back must not.
  EXPECT_NEAR(a.WorldPositionY(), hook.y, 0.01f);

  diary->answer = SocketDiary::Answer::None;
  socket.DiscardAll();
  EXPECT_EQ(socket.Count(), 0);
  EXPECT_TRUE(collider->IsEnabled());
  diary->answer = SocketDiary::Answer::SendOn;
  // The listener passes the toy on while it is being received. Whatever Receive does afterwards
  // must not leave the empty socket shut.
  socket.Receive(a);
  EXPECT_EQ(socket.Count(), 0);
  EXPECT_TRUE(collider->IsEnabled()) << "it can take the next one";
}

TEST_F(SocketTest, ForceRemoveKeepsTheSizeAndTellsNobody) {
  auto& socket = MakeSocket();
  socket.SetActive(true);
  // Both ways take the toy out and return true, but Remove also sets the size back to 1 and tells
  // the listeners.
  for (bool isForced : {true, false}) {
    auto& toy = MakeToy("Toy", hook);
    socket.Receive(toy);
    toy.SetScale({0.5f, 0.5f});
    diary->Take();
    EXPECT_TRUE(isForced ? socket.ForceRemove(toy) : socket.Remove(toy));
    EXPECT_EQ(toy.Scale().x, isForced ? 0.5f : 1);
    EXPECT_EQ(diary->Take(), isForced ? "" : "removed-Toy ");
    // Neither way leaves the toy in the list, so a further Remove finds nothing.
    EXPECT_FALSE(socket.Remove(toy));
  }
}

TEST_F(SocketTest, PeopleOnABenchMoveApart) {
  auto& bench = MakeSocket({0, 7}, {3, 1});
  bench.socketTag.ToDefault(TYTagsDefinitions::DefaultSocketTags::CharSitArea);
  bench.maxAcceptedItems = -1;
  // Three seats on a bench 3 wide are 1 wide each, with their middles at -1, 0 and 1.
  bench.objectsSplits = 3;
  bench.SetActive(true);
  auto sit = [&](float x) -> TYDraggableObject& {
    auto& person = MakeToy("Person", {x, 7});
    person.socketTags = {{.socketTag = bench.socketTag}};
    bench.Receive(person);
    return person;
  };
  auto &left = sit(-1.1f), &right = sit(0.9f);
  // From 0.2 to 0.9 it is only 0.7, and a person is 1 wide.
  EXPECT_FALSE(sit(0.2f).HaveASocketParent()) << "too close to the one on the right";
  // Sorting moves the two from -1.1 and 0.9 to the middles of their seats, which leaves the seat
  // between them free. The move takes some frames.
  bench.SortCharacters();
  Wait(20);
  EXPECT_NEAR(left.WorldPositionX(), -1, 0.001f);
  EXPECT_NEAR(right.WorldPositionX(), 1, 0.001f);
  auto& middle = sit(0);
  EXPECT_TRUE(middle.HaveASocketParent());
  EXPECT_FALSE(sit(4).HaveASocketParent()) << "all seats are taken";

  // Whoever glides in while they move is there at once.
  bench.Remove(middle);
  bench.SortCharacters();
  bench.MoveAnimation = true;
  diary->Take();
  bench.Receive(middle);
  // Without the sorting that still runs, MoveAnimation would hold back the received note until the
  // glide had ended.
  EXPECT_EQ(diary->Take(), "before-Person received-Person ");
  EXPECT_TRUE(middle.Physics()->DraggableCollider()->IsEnabled());
}

TEST_F(SocketTest, WhichSoundItMakes) {
  auto& sounds = *TYSoundManager::Instance();
  auto own = Resources::Load<AudioClip>("hands/tap");
  auto& socket = MakeSocket();
  socket.recieveVolume = 0.6f;
  socket.SetActive(true);
  auto& toy = MakeToy("Toy", hook);
  toy.dropPitch = 1.5f;
  auto drop = sounds.GetDropData(toy.dropSound);
  ASSERT_TRUE(drop && own);
  // Nothing has been played yet, so the socket has no controller at all.
  socket.Receive(toy, {.playSound = false});
  EXPECT_FALSE(socket.AudioController());
  // With no clip given, the toy's drop sound is played at the toy's pitch and the socket's volume.
  socket.PlayReceiveSound(toy, {});
  EXPECT_EQ(socket.AudioController()->Source()->Clip(), drop->clip);
  EXPECT_NEAR(socket.AudioController()->Pitch(), 1.5f, 0.01f);
  EXPECT_NEAR(socket.AudioController()->Volume(), 0.6f, 0.01f);
  toy.dropSoundVolume = 0.4f;
  // A clip of its own is played at normal pitch, whatever the toy says. The toy's volume of 0.4,
  // now that it is set, goes before the socket's 0.6.
  socket.PlayReceiveSound(toy, {.enterClip = own});
  EXPECT_EQ(socket.AudioController()->Source()->Clip(), own);
  EXPECT_NEAR(socket.AudioController()->Pitch(), 1, 0.01f);
  EXPECT_NEAR(socket.AudioController()->Volume(), 0.4f, 0.01f);
}

// ---- Spots inside a place

TEST_F(SocketTest, ToysGoToTheSpotThatAcceptsThem) {
  // The socket is 4 wide and its spots lie 1.5 to the left and right of its middle.
  auto& socket = MakeSocket(hook, {4, 1});
  socket.maxAcceptedItems = -1;
  socket.GoToAnchorX = socket.GoToAnchorY = true;
  auto &left = MakeSpot<TYTaggedSensitiveTarget>(socket, {-1.5f, 0}),
       &right = MakeSpot<TYTaggedSensitiveTarget>(socket, {1.5f, 0});
  left.tagName = right.tagName = socket.socketTag;
  // The socket has no limit itself. It is the right spot that lets its last toy go for a new one.
  right.discardLast = true;
  socket.SetActive(true);
  auto &a = MakeToy("A"), &b = MakeToy("B", {-5, 5.5f}), &c = MakeToy("C", {-7, 5});
  auto& worn = MakeToy("Worn", aside + Vector2{0, 1.2f});
  // Toy A carries a socket of its own with a toy in it, to show below that what A holds isn't
  // thrown out with it.
  auto& head = Make("Head", {}, {1, 1}, &a.transform).AddComponent<TYSocket>();
  head.socketTag = socket.socketTag;
  head.SetActive(true);
  head.Receive(worn);

  Carry(b, hook);  // between the spots
  EXPECT_FALSE(b.HaveASocketParent());
  Carry(a, hook + Vector2{1.5f, 0});
  // The parent is the spot and not the socket, though the toy counts as held by a socket.
  EXPECT_EQ(a.transform.ParentPointer(), &right.transform);
  Carry(c, hook + Vector2{-1.5f, 0});
  EXPECT_EQ(c.transform.ParentPointer(), &left.transform);
  EXPECT_TRUE(a.HaveASocketParent()) << "it makes room for those that come to the same spot only";
  diary->Take();
  Carry(b, hook + Vector2{1.5f, 0.6f});
  EXPECT_EQ(b.transform.ParentPointer(), &right.transform);
  // Only A had to go. The toy that it wears is still in its own socket.
  EXPECT_FALSE(a.HaveASocketParent());
  EXPECT_TRUE(worn.HaveASocketParent());
  EXPECT_EQ(worn.transform.ParentPointer(), &head.transform);
}

TEST_F(SocketTest, HowFarASpotReaches) {
  struct Case {
    const char* what;
    SweepType sweep;
    float radius;
    Vector2 toy, finger;
    bool isReached;
  };
  auto& socket = MakeSocket();
  auto& spot = MakeSpot<TYTaggedSensitiveTarget>(socket, {});
  spot.tagName = socket.socketTag;
  // The point that must be reached lies 1 above the hook, which is why the places in the table are
  // near {0, 1}.
  spot.yOffset = 1;
  socket.SetActive(true);
  auto& toy = MakeToy("Toy");
  auto& physics = *toy.Physics();
  physics.boxSize = {1, 1};
  // The box of its own lies 2 to the right of the toy. With the toy at {-2.8, 1.8} its nearest
  // corner is at {-0.3, 1.3}, about 0.42 from the point; at {-3.1, 2.1} it is about 0.85 away.
  physics.boxOffset = {2, 0};
  const Vector2 far{5, 5};
  // A radius of 0 sets no limit. Otherwise the distance must be less than the radius: 0.4 is near
  // enough and 0.5 isn't. With PhysicsCast it counts from the toy's edge, so a middle at 0.99 is
  // 0.49 away.
  for (Case test : {
           Case{"everywhere", SweepType::RaycastFromPivot, 0, far, far, true},
           {"its place", SweepType::RaycastFromPivot, 0.5f, {0.4f, 1}, far, true},
           {"not quite", SweepType::RaycastFromPivot, 0.5f, {0.5f, 1}, far, false},
           {"the finger", SweepType::RaycastFromMouse, 0.5f, far, {0, 1.4f}, true},
           {"not the finger", SweepType::RaycastFromMouse, 0.5f, {0, 1}, far, false},
           {"its edge", SweepType::PhysicsCast, 0.5f, {0.99f, 1}, far, true},
           {"beside its edge", SweepType::PhysicsCast, 0.5f, {1.01f, 1}, far, false},
           {"a box of its own", SweepType::UseCustom, 0.5f, {-2.8f, 1.8f}, far, true},
           {"past its corner", SweepType::UseCustom, 0.5f, {-3.1f, 2.1f}, far, false},
       }) {
    SCOPED_TRACE(test.what);
    physics.sweepType = test.sweep;
    spot.radius = test.radius;
    toy.SetWorldPosition(hook + test.toy);
    EXPECT_EQ(spot.ValidateDraggable(toy, hook + test.finger), test.isReached);
  }
  // With radius 0 distance can't be the reason, so it is the disabled spot that refuses.
  spot.radius = 0;
  spot.SetEnabled(false);
  EXPECT_FALSE(spot.ValidateDraggable(toy, hook));
}

TEST_F(SocketTest, WhomASpotAccepts) {
  auto& socket = MakeSocket();
  auto& named = MakeSpot<TYSimpleSensitiveTarget>(socket, {}, SensitiveTarget::None);
  auto& tagged = MakeSpot<TYTaggedSensitiveTarget>(socket, {});
  // No limit on distance, so that only the identifier and the tags decide.
  named.radius = tagged.radius = 0;
  socket.SetActive(true);
  auto& toy = MakeToy("Toy", hook);
  named.ID.ObjectID = toy.IdentifierID();
  EXPECT_TRUE(named.ValidateDraggable(toy, hook));
  EXPECT_FALSE(named.ValidateDraggable(MakeToy("Other", hook), hook));
  EXPECT_FALSE(socket.GetTarget(toy)) << "a spot of no kind serves nobody";
  // The socket asks whether to ignore a toy. It does while no spot serves the toy, and stops as
  // soon as one does.
  EXPECT_TRUE(socket.draggableIgnoreInterogations.Ask(toy, hook));
  named.targets = static_cast<SensitiveTarget>(3);
  EXPECT_EQ(socket.GetTarget(toy), named);
  EXPECT_FALSE(socket.draggableIgnoreInterogations.Ask(toy, hook));

  tagged.tagName.name = "Toys\\Mouth";  // which it carries for hover regions
  // The kind of the spot decides which tags of the toy are compared: the hook tag for sockets, the
  // mouth tag for hover regions. The same spot accepts the toy once it is a hover spot.
  EXPECT_FALSE(tagged.ValidateDraggable(toy, hook));
  tagged.targets = SensitiveTarget::Hover;
  EXPECT_TRUE(tagged.ValidateDraggable(toy, hook));
}

// ---- Hover regions, and what lies in front

TEST_F(SocketTest, AHoverRegionHearsOfAToyAndNeverTakesIt) {
  auto& mouth = Make("Mouth", hook, {1, 1}).AddComponent<TYHovering>();
  mouth.hoverTag.name = "Toys\\Mouth";
  mouth.SetActive(true);
  auto &food = MakeToy("Food"), &stone = MakeToy("Stone", aside - Vector2{0, 2});
  stone.hoverTags.clear();
  Listen(mouth);
  // A toy without a hover tag isn't noticed, even right over the region.
  Carry(stone, hook);
  EXPECT_EQ(Heard(), "");
  stone.SetActive(false);
  Down(0, At(aside.x, aside.y)), Move(0, At(1.5f, 7.5f)), Move(0, At(hook.x, hook.y)), Wait(3), Up(0);
  // One hold is told for each frame of waiting. On release the region hears that the toy leaves
  // before it hears of the drop.
  EXPECT_EQ(Heard(),
            "OnDraggableEnterRegion OnDraggableHoldHover OnDraggableHoldHover OnDraggableHoldHover "
            "OnDraggableLeaveRegion OnDraggableDropOverRegion ");
  EXPECT_FALSE(food.transform.IsBelow(mouth.transform));
  // The time over the region is forgotten when the toy has left.
  EXPECT_EQ(mouth.GetHoverTime(food), 0);
}

TEST_F(SocketTest, WhichPlaceGetsTheToy) {
  auto& toy = MakeToy("Toy", hook);
  SceneObject& table = SceneObject::Create("Table");
  auto& socket = MakeSocket();
  socket.SetActive(true);
  auto& mouth = Make("Mouth", hook, {1, 1}).AddComponent<TYHovering>();
  mouth.SetActive(true);
  // Asks with the two places in both orders, since the answer must not depend on which is listed
  // first.
  auto chosen = [&] {
    auto one = ISensitive::GetSensitive(toy, hook, {socket, mouth});
    EXPECT_EQ(one, ISensitive::GetSensitive(toy, hook, {mouth, socket}));
    return one ? one->object.name : "none";
  };
  mouth.hoverTag.name = "Toys\\Mouth";
  for (int order : {-1, 1}) {
    SCOPED_TRACE(order);
    // The socket stays at order 0, so the mouth is first behind it and then in front.
    mouth.SetSortingOrder(order);
    mouth.transform.SetParent(nullptr);
    EXPECT_EQ(chosen(), order > 0 ? "Mouth" : "Hook") << "neighbours that both want it";
    // Now only the mouth wants the toy, and as a neighbour it gets it even from behind.
    socket.socketTag.name = "Toys\\Shoe";
    EXPECT_EQ(chosen(), "Mouth") << "neighbours, and only one wants it";
    // Below the table the mouth is no longer a neighbour of the socket. Then what lies in front is
    // chosen even if it doesn't want the toy, and hides the place behind it.
    mouth.transform.SetParent(&table.transform);
    EXPECT_EQ(chosen(), order > 0 ? "Mouth" : "Hook") << "strangers";
    // Both must want the toy again when the next round starts.
    socket.socketTag.name = "Toys\\Hook";
  }
  socket.SetEnabled(false);
  mouth.SetEnabled(false);
  EXPECT_EQ(chosen(), "none");
}

TEST_F(SocketTest, APlaceForPeopleOrPetsHidesNoneForThings) {
  auto& toy = MakeToy("Toy", hook);
  auto &basket = MakeSocket(), &seat = MakeSocket();
  for (auto* socket : {&basket, &seat}) socket->SetActive(true);
  // The seat gets another parent than the basket and lies in front, so it would normally hide it.
  seat.transform.SetParent(&SceneObject::Create("Board").transform);
  seat.SetSortingOrder(1);
  // The toy fits none of the three tags. A seat for people or pets lets the basket behind it
  // through, while one for shoes is chosen and hides it.
  for (auto [tag, chosen] :
       {std::pair{"Default\\CharStandArea", &basket}, {"Pets\\PetSit_Cat", &basket}, {"Toys\\Shoe", &seat}}) {
    seat.socketTag.name = tag;
    EXPECT_EQ(ISensitive::GetSensitive(toy, hook, {seat, basket}), *chosen) << tag;
    EXPECT_EQ(ISensitive::GetSensitive(toy, hook, {basket, seat}), *chosen) << tag;
  }
}

TEST_F(SocketTest, OfTwoHooksTheNearerOneIsMeantUnlessItIsTaken) {
  auto &left = MakeSocket(), &right = MakeSocket();
  // The hooks are 0.4 apart and overlap, so the border between them is at 0.2.
  right.SetWorldPosition(hook + Vector2{0.4f, 0});
  for (auto* socket : {&left, &right}) socket->SetActive(true);
  auto& toy = MakeToy("Toy", hook);
  auto chosen = [&](float x) {
    toy.SetWorldPosition(hook + Vector2{x, 0});
    auto one = ISensitive::GetSensitive(toy, hook, {left, right});
    EXPECT_EQ(one, ISensitive::GetSensitive(toy, hook, {right, left}));
    return one;
  };
  EXPECT_EQ(chosen(0.1f), left);
  EXPECT_EQ(chosen(0.3f), right);
  // A hook takes one toy. Once the right one is full, the left one is chosen although it is
  // farther away.
  ASSERT_TRUE(right.Receive(MakeToy("Other", hook)));
  EXPECT_EQ(chosen(0.3f), left);
}

TEST_F(SocketTest, ASocketCanNoticeOnlyListedToys) {
  auto& socket = MakeSocket();
  auto& filter = socket.object.AddComponent<TYObjectsSocket>();
  socket.SetActive(true);
  auto &listed = MakeToy("Listed", hook), &other = MakeToy("Other", hook);
  auto sees = [&](TYDraggableObject& toy) { return !!ISensitive::GetSensitive(toy, hook, {socket}); };
  // An empty list lets no toy through. With entries, one that matches is enough.
  EXPECT_FALSE(sees(listed));
  filter.IDList = {{7}, {listed.IdentifierID()}};
  EXPECT_TRUE(sees(listed));
  EXPECT_FALSE(sees(other));
}

TEST_F(SocketTest, ASpoonFeelsWithItsTip) {
  auto& mouth = Make("Mouth", hook, {1, 1}).AddComponent<TYHovering>();
  mouth.hoverTag.name = "Toys\\Mouth";
  mouth.SetActive(true);
  auto& spoon = MakeToy("Spoon");
  SceneObject& tip = SceneObject::Create("Tip", &spoon.transform);
  // The tip is 2 to the left of the spoon, so the spoon must be held 2 to the right of the mouth
  // for the tip to be in it.
  tip.transform.SetLocalPosition({-2, 0});
  auto& feeler = spoon.object.AddComponent<TYHoverDetect>();
  feeler.targetPoint = tip.transform;
  feeler.castRadius = 0.1f;
  spoon.tapDelay = 0;
  Listen(feeler);
  Down(0, At(aside.x, aside.y));
  Move(0, At(hook.x, hook.y));
  EXPECT_EQ(Heard(), "") << "the spoon is there, its tip is not";
  Move(0, At(hook.x + 2, hook.y));
  // An exit is told ahead of the enter, though the tip was over nothing before.
  EXPECT_EQ(Heard(), "OnOverHoverExit OnOverHoverEnter ");
  Wait(3);
  EXPECT_EQ(Heard(), "OnOverHoverHold OnOverHoverHold OnOverHoverHold ");
  // Three frames make a tenth of a second.
  EXPECT_NEAR(feeler.HoverTime(), 0.1f, 0.001f);
  // The lid lies under the finger, 2 away from the mouth and the tip.
  auto& lid = Make("Lid", {hook.x + 2, hook.y}, {1, 1}).AddComponent<TYClickableObject>();
  lid.SetActive(true);
  lid.SetSortingOrder(5);
  Wait(1);
  EXPECT_EQ(Heard(), "OnOverHoverExit ") << "hidden by what lies in front under the finger";
  Up(0);
}

// ---- Relays

TEST_F(SocketTest, AToyTellsItsProps) {
  auto& toy = MakeToy("Toy");
  // Two diaries on one toy show that each hears everything and that one can go without the other.
  auto &diary = toy.object.AddComponent<TouchDiary>(), &second = toy.object.AddComponent<TouchDiary>();
  auto& socket = MakeSocket();
  auto& hovering = Make("Mouth", hook, {1, 1}).AddComponent<TYHovering>();
  // Raises the toy's events by hand, in a fixed order and with any sender, so the notes can be
  // compared as one string. The socket and the region serve as arguments only.
  auto raiseAll = [&](Sender sender) {
    toy.OnPointerDown(sender, {}), toy.OnPointerHold(sender, {}), toy.OnPointerDrag(sender, {});
    toy.OnPointerUp(sender, {}), toy.OnTapped(sender, {4, 0});
    toy.OnOverSocketEnter(sender, socket), toy.OnOverSocketHold(sender, socket), toy.OnOverSocketDrag(sender, socket);
    toy.OnOverSocketExit(sender, socket), toy.OnOverSocketUp(sender, socket);
    toy.OnBeforeSocketReceieve(sender, socket), toy.OnOverSocketRecieve(sender, socket);
    toy.OnRemovedFromSocket(sender, socket);
    toy.OnOverHoverEnter(sender, hovering), toy.OnOverHoverHold(sender, hovering);
    toy.OnOverHoverDrag(sender, hovering), toy.OnOverHoverExit(sender, hovering), toy.OnOverHoverUp(sender, hovering);
    toy.OnAir(sender), toy.OnGroundDroped(sender, {}), toy.OnGroundPlaced(sender, *socket.Collider());
  };
  constexpr std::string_view all =
      "down hold drag up tapped at 4 socket-enter socket-hold socket-drag socket-exit socket-up before-receive "
      "received removed hover-enter hover-hold hover-drag hover-exit hover-up air dropped placed ";
  raiseAll(toy);
  EXPECT_EQ(diary.Take(), all);
  raiseAll(hovering);  // somebody passes on what another toy went through
  EXPECT_EQ(diary.Take(), all);

  diary.SetEnabled(false);
  second.Take();
  raiseAll(toy);
  EXPECT_EQ(diary.Take(), "");
  // A disabled diary ignores a forced call as well, unless the last argument is true, so one exit
  // is noted and not two.
  diary.ForceOnOverSocketExit(toy, socket, false);
  diary.ForceOnOverSocketExit(toy, socket, true);
  EXPECT_EQ(diary.Take(), "socket-exit ");
  // Destroying one diary must take away its own listeners and leave those of the second.
  DestroyNow(&diary);
  second.Take();
  raiseAll(toy);
  EXPECT_EQ(second.Take(), all);
  DestroyNow(&second);
  EXPECT_FALSE(toy.OnTapped.HasListeners()) << "a toy that nobody taps is picked up at once";
}

TEST_F(SocketTest, AButtonTellsItsPropsOfFingersOnly) {
  auto& lamp = Get<TYClickableObject>("Lamp");
  auto& diary = lamp.object.AddComponent<TouchDiary>();
  EXPECT_EQ(diary.Clickable(), lamp);
  // The lamp can be clicked but not dragged, so this half of the relay stays empty.
  EXPECT_FALSE(diary.Draggable());
  Down(0, At(7, 2));
  Move(0, At(7.1f, 2));
  Up(0);
  // The small move is told as a drag, ahead of the hold, and after it no tap is noted.
  EXPECT_EQ(diary.Take(), "down drag hold up ");
}

}
