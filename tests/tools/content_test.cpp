/*
 * Writes small trees of content, bakes them, and checks either the faults with their file and line
 * or the objects that come out when the result is opened. Write puts a file into the tree, Bake
 * returns the faults as one text, and Play bakes without fault, opens the first app and loads its
 * first scene. At then picks a component out of that scene by its path. Many tests write and bake
 * again in the same folder, so they also cover what a later bake keeps from an earlier one.
 */
#include "tools/bake/content.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <set>

#include "core/pool/identifier.h"
#include "core/start/game_information.h"
#include "engine/content/building.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/frame.h"
#include "engine/interface/image.h"
#include "engine/objects/destruction.h"
#include "tests/props/content_props.h"
#include "tests/props/object_props.h"

namespace Tillory::Test {

// A folder of content that each test writes for itself.
class ContentTest : public testing::Test {
 protected:
  ContentTest() {
    // A run that was broken off may have left its files here, and old baked files would change
    // what the next bake does.
    std::filesystem::remove_all(folder);
    // The smallest app that bakes. Its only object Den is filled by den.room, which tests then
    // write over; paths such as Den/Board begin there.
    Write("apps/den/den.app", "package tillory.den\nscene Main\n    - Den den\n");
    Write("apps/den/den.room", "");
  }
  ~ContentTest() override {
    // The app's scenes are closed first, then the scene from before the test is current again, and
    // the files go last.
    Scenes::Close();
    Scene::SetCurrent(before);
    std::filesystem::remove_all(folder);
  }

  void Write(const std::string& path, std::string_view text) {
    std::filesystem::path file = folder + "/content/" + path;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << text;
  }
  // All errors as "den.room:3: text".
  std::string Bake() {
    std::string all;
    for (auto& error : BakeContent(folder + "/baked", {folder + "/content"})) {
      // Only the file's name is kept, so expected texts don't depend on where the temporary folder
      // lies.
      all += Text(std::filesystem::path(error.file).filename().string(), ":", error.line, ": ", error.text, "\n");
    }
    return all;
  }
  // The asserts leave only this method when they fail, not the test that called it.
  void Play() {
    ASSERT_EQ(Bake(), "");
    ASSERT_TRUE(Resources::Open(folder + "/baked"));
    Scenes::Open(Apps::All().front());
    Scenes::Load(0);
    // Load merely asks for the scene; the change takes place here. Without this call At would find
    // nothing of the new scene.
    Scenes::ChangeIfAsked();
  }
  template <class T = Cupboard>
  static T& At(std::string_view path) {
    // Checks nothing: the path and the component have to exist, so tests for something missing
    // call FindPath themselves.
    return *SceneObject::FindPath(path)->GetComponent<T>();
  }

  std::string folder = testing::TempDir() + "tillory-content";
  Scene* before = &Scene::Current();
};

TEST_F(ContentTest, FillsMembersOfEveryKind) {
  Write("recipes/soup.asset", "Recipe minutes=2.5 steps=[cut \"stir well\"] dish=pot\n");
  Write("prefabs/pot.prefab", "Trunk label=pot\n");
  Write("apps/den/den.room", R"(# All kinds of values.
- Board  at 1 2 3  angle 90  scale 2  layer L_SHELF
    Cupboard isOpen=true count=-3 small=200 exact=0.1 label="a \"b\"" heat=Low+High
        flat=(1 2) place=(1 2 3) turn=90 paint=#FF000080 trim=#0000FF layers=L_SHELF+2  # a comment
        top={place=(5 6)} bottom={size=7} numbers=[1 2 3] flags=[true false] doubled=8
        slots=[{size=1 thing=Board}
               {size=2 thing=Cup}]
        thing=Cup spot=Cup next=Cup visitor=Cup recipe=recipes/soup others=[Cup self Board/Cupboard:2]
    Cupboard label=second enabled=false
- Cup  off
    Cupboard thing=pot
)");
  Play();
  Cupboard& board = At("Den/Board");
  SceneObject& cup = *SceneObject::FindPath("Den/Cup");
  EXPECT_EQ(board.transform.LocalPosition(), Vector3(1, 2, 3));
  EXPECT_NEAR(board.transform.Angle(), 90, 1e-3);
  // A single number scales x and y and leaves z at 1.
  EXPECT_EQ(board.transform.LocalScale(), Vector3(2, 2, 1));
  EXPECT_EQ(board.object.Layer(), 15);
  EXPECT_TRUE(board.isOpen);
  EXPECT_EQ(board.count, -3);
  EXPECT_EQ(board.small, 200);
  EXPECT_EQ(board.exact, 0.1);
  EXPECT_EQ(board.label, "a \"b\"");
  // Names joined by + are combined bit by bit.
  EXPECT_EQ(static_cast<int>(board.heat), 6);
  EXPECT_EQ(board.flat, (Vector2{1, 2}));
  EXPECT_EQ(board.place, Vector3(1, 2, 3));
  EXPECT_NEAR(board.turn.EulerAngles().z, 90, 1e-3);
  // The last two digits are the alpha: 0x80 is 128 of 255, about 0.5.
  EXPECT_NEAR(board.paint.a, 0.5f, 0.01f);
  EXPECT_EQ(board.trim, Color32(0, 0, 255));
  // A name and a plain number can be mixed: L_SHELF is layer 15, as checked above, and 2 is added
  // as it stands.
  EXPECT_EQ(board.layers.bits, 1 << 15 | 1 << 2);
  EXPECT_EQ(board.top.place, (Vector2{5, 6}));
  EXPECT_EQ(board.top.size, 3) << "what a record doesn't name stays as the class has it";
  EXPECT_EQ(board.bottom->size, 7);
  EXPECT_EQ(board.numbers, (std::vector{1, 2, 3}));
  EXPECT_TRUE(board.flags[0] && !board.flags[1]);
  EXPECT_EQ(board.Doubled(), 8);
  EXPECT_EQ(board.slots[0].thing, &board.object);
  EXPECT_EQ(board.slots[1].thing, &cup);
  EXPECT_EQ(board.thing, &cup);
  EXPECT_EQ(board.spot, &cup.transform);
  EXPECT_EQ(board.next, cup.GetComponent<Cupboard>());
  EXPECT_EQ(board.visitor.Target(), cup.GetComponent<Cupboard>().Target());
  ASSERT_EQ(board.others.size(), 3u);
  EXPECT_EQ(board.others[1], &board);
  // The number behind the colon counts from 1, so Cupboard:2 is the second one on Board.
  EXPECT_EQ(board.others[2]->label, "second");
  EXPECT_FALSE(board.others[2]->IsEnabled());
  // An object that is off is still found by its path, and references to it are filled.
  EXPECT_FALSE(cup.IsActive());

  EXPECT_EQ(board.recipe->name, "soup");
  EXPECT_EQ(board.recipe->number, NameHash("recipes/soup"));
  EXPECT_EQ(board.recipe->steps, (std::vector<std::string>{"cut", "stir well"}));
  Ref<SceneObject> pot = board.recipe->dish;
  // The recipe and the cup name the same prefab and get the same template, not a copy each.
  EXPECT_EQ(pot, cup.GetComponent<Cupboard>()->thing);
  EXPECT_TRUE(pot->IsActiveSelf() && !pot->IsActive()) << "a template is never active";
  EXPECT_EQ(Copy(*pot).GetComponent<Trunk>()->label, "pot");
  EXPECT_EQ(Resources::Load<Trunk>("pot")->label, "pot");
}

TEST_F(ContentTest, PrefabsNestAndAreChangedInPlace) {
  Write("prefabs/knob.prefab", "Trunk label=knob count=1 charms=[{value=1}]\n- Tip  at 0 1\n    Trunk twin=knob\n");
  // Changes the nested knob where it stands: count and the angle of Tip are set here, while label
  // and charms come from knob.
  Write("prefabs/door.prefab",
        "- Knob  knob  at 1 0\n    Trunk count=2\n    - Tip  angle 45\nCupboard spot=Knob/Tip\n");
  // The first Knob/Trunk line changes the Trunk that is there, the second one adds another. Bell
  // takes a knob and drops its child and its component.
  Write("apps/den/den.room", R"(
- Left  door
- Right  door  at 5 0
    Knob/Trunk label=right
    Knob/Trunk
    Cupboard top={size=9}
    - Knob  off
        - Tip  at 0 2
        - Star
    - Bell  knob
        without Tip Trunk
)");
  Play();
  for (auto [path, label, count] : {std::tuple{"Den/Left/Knob", "knob", 2}, {"Den/Right/Knob", "right", 2}}) {
    SCOPED_TRACE(path);
    EXPECT_EQ(At<Trunk>(path).label, label);
    EXPECT_EQ(At<Trunk>(path).count, count);
    EXPECT_EQ(At<Trunk>(path).charms.size(), 1u);
    EXPECT_EQ(At<Trunk>(std::string(path) + "/Tip").twin, &At<Trunk>(path)) << "references stay inside the copy";
  }
  // Right stands at 5 0, its Knob at 1 0, and the room moves Tip to 0 2, which makes 6 2. The
  // angle of 45 is still the one from the door.
  EXPECT_EQ(At("Den/Right").spot->Position(), Vector3(6, 2));
  EXPECT_NEAR(At("Den/Right").spot->Angle(), 45, 1e-3);
  EXPECT_EQ(At("Den/Right").top.size, 9);
  // The left door keeps the knob's own Tip at 0 1, so the change on the right didn't reach the
  // prefab: 1 0 and 0 1 make 1 1.
  EXPECT_EQ(At("Den/Left").spot->Position(), Vector3(1, 1));
  // Tip was there before and is changed; Star is new.
  EXPECT_EQ(SceneObject::FindPath("Den/Right/Knob")->transform.ChildCount(), 2);
  EXPECT_EQ(SceneObject::FindPath("Den/Right/Knob")->GetComponents<Trunk>().size(), 2u);
  // Only the transform is left.
  EXPECT_EQ(SceneObject::FindPath("Den/Right/Bell")->Components().size(), 1u);
  EXPECT_EQ(SceneObject::FindPath("Den/Right/Bell")->transform.ChildCount(), 0);
  // The number is made from the app, the scene and the path of objects, so a renamed object would
  // get another one.
  EXPECT_EQ(SceneObject::FindPath("Den/Left/Knob")->ContentId(), NameHash("den/Main/Den/Left/Knob"));
}

TEST_F(ContentTest, NamesTheLineOfEveryFault) {
  Write("prefabs/loop.prefab", "- Again loop\n");
  Write("prefabs/mirror.prefab", "like mirror\n");
  Write("prefabs/pot.prefab", "Trunk\n");
  Write("apps/hut/hut.app", "package tillory.den\nscene Main\n    - Den den\n");
  Write("moved.list", "recipes/new recipes/old\n");
  Write("apps/den/den.room", R"(- A  nothing
- A
- B  at 1
- C  layer L_SHELFF
    Cupbord
    Cupboard cuont=3
    Cupboard count=much small=300 heat=Hot paint=#12 OnOpened=3
    Cupboard thing=Nobody recipe=soup next=pot exact=1e39 others=[self/Cupboard:0]
      count=3
        Trunk
    Transform
    Cupboard count=(1 2
    - D
)");
  // One bake has to tell all of these faults: a fault in one line may not hide those behind it or
  // in other files.
  std::string errors = Bake();
  for (const char* expected : {
           "loop.prefab:1: this goes on for ever: prefabs/loop holds itself",
           "mirror.prefab:1: this goes on for ever: prefabs/mirror holds itself",
           "den.room:1: no prefab is called nothing",
           "den.room:2: A is here already: one needs another name",
           "den.room:3: a number is missing",
           "den.room:4: no layer is called L_SHELFF; is it \"L_SHELF\"?",
           "den.room:5: no component is called Cupbord; is it \"Cupboard\"?",
           "den.room:6: Cupboard has no member cuont; is it \"count\"?",
           "den.room:7: \"much\" should be a whole number from -2147483648 to 2147483647",
           "den.room:7: \"300\" should be a whole number from 0 to 255",
           "den.room:7: \"Hot\" should be one of Off, Low, High",
           "den.room:7: \"#12\" should be a colour such as #FF8800, #FF8800CC or white",
           "den.room:7: Cupboard has no member OnOpened",
           "den.room:8: nothing is called Nobody here",
           "den.room:8: no Recipe is called soup",
           "den.room:8: pot has no Cupboard",
           "den.room:8: \"1e39\" should be a number",
           "den.room:8: C has no Cupboard",
           "hut.app:1: den has this package too",
           "moved.list:1: nothing lies at recipes/new",
           "den.room:10: \"Trunk\" can't stand among members",
           "den.room:11: an object is placed by at, angle and scale",
           "den.room:12: this bracket is never closed: ) is missing",
       }) {
    EXPECT_NE(errors.find(expected), std::string::npos) << expected << "\nis missing in\n" << errors;
  }
  // With faults no index is written, so a half-baked folder can't be taken for a finished one.
  EXPECT_FALSE(std::filesystem::exists(folder + "/baked/index"));
}

TEST_F(ContentTest, NamesMeanTheAppsOwnThenTheSharedThenTheNeighbour) {
  for (const char* path : {"prefabs/tap", "prefabs/toys/duck", "prefabs/toys/ball", "prefabs/bath/soap",
                           "prefabs/a/tap", "apps/den/prefabs/toys/duck", "apps/hut/prefabs/toys/ball"}) {
    // Each prefab carries its own path as label, so the label shows which of several prefabs a
    // name led to.
    Write(Text(path, ".prefab"), Text("Trunk label=", path, "\n"));
  }
  // Lies beside tub but may not be what tub means by tap: the shared prefabs/tap comes first. Here
  // too "like tap" means the shared one and not the file itself.
  Write("prefabs/bath/tap.prefab", "like tap\nTrunk label=bath\n");
  Write("prefabs/bath/tub.prefab", "- Tap tap\n- Soap soap\n- Duck toys/duck\n");
  Write("apps/den/den.room", "- Tub bath/tub\n- toys/duck\n- toys/ball\n- Tap tap\n- Other /prefabs/toys/duck\n");
  Play();
  // The same name means two things here: toys/duck in the room is den's own, while inside the
  // shared tub it stays the shared one.
  for (auto [object, meant] : {std::pair{"Den/Tub/Tap", "prefabs/tap"},
                               {"Den/Tub/Soap", "prefabs/bath/soap"},
                               {"Den/Tub/Duck", "prefabs/toys/duck"},
                               {"Den/duck", "apps/den/prefabs/toys/duck"},
                               {"Den/ball", "prefabs/toys/ball"},
                               {"Den/Tap", "prefabs/tap"},
                               {"Den/Other", "prefabs/toys/duck"}}) {
    EXPECT_EQ(At<Trunk>(object).label, meant) << object;
  }
  for (auto [name, meant] : {std::pair{"tap", "prefabs/tap"},
                             {"toys/duck", "apps/den/prefabs/toys/duck"},
                             {"toys/ball", "prefabs/toys/ball"},
                             {"/prefabs/toys/duck", "prefabs/toys/duck"}}) {
    auto found = Resources::Load<Trunk>(name);
    ASSERT_TRUE(found) << name;
    EXPECT_EQ(found->label, meant);
    // The path leads back to the object: the shared duck is hidden behind den's own, so it needs
    // its full path with the slash in front.
    EXPECT_EQ(Resources::PathOf(found->object), name);
  }
  // Only a file in the same folder finds its neighbour by the bare name, and a call from code has
  // no such folder.
  EXPECT_FALSE(Resources::Load<Trunk>("soap"));
}

TEST_F(ContentTest, WrongNamesAndTagsAreToldTheRightOnes) {
  for (const char* path :
       {"prefabs/toys/duck", "prefabs/bath/toys/duck", "prefabs/bath/soap", "apps/den/prefabs/bed"}) {
    Write(Text(path, ".prefab"), "Trunk\n");
  }
  // Tags count where their list lies: those under prefabs hold for rooms too, those of an app for
  // that app alone.
  Write("prefabs/toys/tags.list", "Toys\\Box\n");
  Write("apps/hut/tags.list", "Hut\\Nail\n");
  Write("apps/den/tags.list", "Den\\Peg\n");
  struct Case {
    const char *file, *text, *fault;
  };
  const char *room = "apps/den/den.room", *shared = "prefabs/bath/tub.prefab";
  // An empty fault stands for a text that must bake without any error. The same name can be right
  // in a room and wrong in a shared prefab, so each case says which file it goes into.
  for (auto [file, text, fault] : std::initializer_list<Case>{
           {room, "- A soap", R"(no prefab is called soap; is it "bath/soap"?)"},
           {room, "- A bath/saop", R"(no prefab is called bath/saop; is it "bath/soap"?)"},
           {room, "Cupboard thing=soap", R"(nothing is called soap here; is it "bath/soap"?)"},
           {shared, "like toys/duck", R"(write "prefabs/toys/duck" or "bath/toys/duck")"},
           {shared, "like apps/den/prefabs/bed", "is one app's own"},
           {room, R"(TYSocket socketTag={name=Toys\Box})", ""},
           {room, R"(TYSocket socketTag={name=Den\Peg})", ""},
           {room, R"(TYSocket socketTag={name=Default\CharGloveLeft})", ""},
           {room, R"(TYHovering hoverTag={name=DefaultHover\CharMouth})", ""},
           {room, R"(TYHovering hoverTag={name=DefaultHover\Mouth})", R"(is it "DefaultHover\CharMouth"?)"},
           {room, R"(TYDraggableObject socketTags=[{socketTag={name=Toy\Box}}])", R"(is it "Toys\Box"?)"},
           {room, R"(TYSocket socketTag={name=Hut\Nail})", "is declared for apps/hut/ alone"},
           {shared, R"(TYSocket socketTag={name=Den\Peg})", "is declared for apps/den/ alone"},
           {"prefabs/bath/pictures.list", "soap travels", "no picture lies at prefabs/bath/soap"},
       }) {
    Write(file, text);
    std::string errors = Bake();
    EXPECT_TRUE(*fault ? errors.find(fault) != errors.npos : errors.empty()) << text << "\n" << errors;
    // Emptied again, or else its fault would turn up in the next case as well.
    Write(file, "");
  }
}

TEST_F(ContentTest, WhoForgetsADashOrHalfAPathIsToldWhatLiesBelow) {
  Write("prefabs/pot.prefab", "- Sprites\n    - Above\n        Cupboard\n");
  // A prefab with the same name as the object below, so the hint has to choose the object that was
  // meant.
  Write("prefabs/oven/above.prefab", "Cupboard\n");
  for (auto [line, fault] : {
           std::pair{"    Sprites", R"(no component is called Sprites; is it "- Sprites"?)"},
           {"    Cupboard thing=Above", R"(Above here; is it "Sprites/Above"?)"},
           {"    Cupboard next=Above/Cupboard", R"(Above/Cupboard here; is it "Sprites/Above/Cupboard"?)"},
           {"Cupboard thing=Above", R"(Above here; is it "Pot/Sprites/Above"?)"},
       }) {
    // Lines that are indented belong to Pot, the others to the room itself, whose hint therefore
    // needs the longer path beginning with Pot.
    Write("apps/den/den.room", Text("- Pot  pot\n", line, "\n"));
    std::string errors = Bake();
    // The hint has to be the last thing in the output, so a further fault behind it fails too.
    EXPECT_TRUE(errors.ends_with(Text(fault, "\n"))) << errors;
  }
}

TEST_F(ContentTest, WhatBelongsToOneLocationIsRefusedInAnother) {
  Write("prefabs/stand.prefab", "TYCMallReceivedRotation rotation=20\n");
  for (auto [app, fault] : {std::pair{"mall", ""}, {"pet-store", "belongs to src/locations/mall"}, {"hut", ""}}) {
    SCOPED_TRACE(app);
    Write(Text("apps/", app, "/", app, ".app"), Text("package tillory.", app, "\nscene Main\n    - Hall hall\n"));
    // The component is refused both where the room names it and where it comes in with a shared
    // prefab.
    for (auto text : {"TYCMallReceivedRotation rotation=20\n", "- Umbrellas  stand\n"}) {
      Write(Text("apps/", app, "/hall.room"), text);
      std::string errors = Bake();
      EXPECT_TRUE(*fault ? errors.find(fault) != errors.npos : errors.empty()) << text << errors;
    }
    // The app stays in the folder, so its room is emptied before the next app is baked along with
    // it.
    Write(Text("apps/", app, "/hall.room"), "");
  }
}

TEST_F(ContentTest, OnlyAppsThatChangedAreBakedAgain) {
  Write("apps/hut/hut.app", "package tillory.hut\nscene Main\n    - Hut hut\n");
  Write("apps/hut/hut.room", "like pot\n");
  Write("apps/den/den.room", "- Pot pot\n- Bed bed\n");
  Write("apps/den/prefabs/bed.prefab", "Trunk label=bed\n");
  Write("prefabs/pot.prefab", "Trunk label=old\n");
  Play();
  // The time of this file tells whether den was baked again.
  auto denWritten = [&] { return std::filesystem::last_write_time(folder + "/baked/apps/den/app.from"); };
  auto written = denWritten();
  // Only hut changes, so den's files must keep their time.
  Write("apps/hut/hut.room", "like pot\n- Lid\n");
  Play();
  EXPECT_EQ(denWritten(), written);
  // What was left alone in the second bake has to load as before.
  EXPECT_EQ(At<Trunk>("Den/Pot").label, "old");
  EXPECT_EQ(Resources::Load<Trunk>("bed")->label, "bed");

  // First the shared pot changes, then den gets a pot of its own. The second is a new file that no
  // earlier bake of den had read, yet it has to count as a change.
  for (const char* changed : {"prefabs/pot", "apps/den/prefabs/pot"}) {
    Write(Text(changed, ".prefab"), Text("Trunk label=", changed));
    Play();
    EXPECT_EQ(At<Trunk>("Den/Pot").label, changed);
  }
  // From here on den takes its content from hut's room, so a change there has to bake den again
  // although no file of den changed.
  Write("apps/den/den.room", "like apps/hut/hut\n");
  for (const char* label : {"one", "two"}) {
    Write("apps/hut/hut.room", Text("Trunk label=", label));
    Play();
    EXPECT_EQ(At<Trunk>("Den").label, label) << "what is borrowed from another app";
  }

  Write("apps/den/den.room", "Cupboard\nAudioSource clip=hums/low\n");
  Write("apps/den/sounds/hums.sounds", "low .1 sin 880 fade l .003 .1 .09 gain -n -9\n");
  Play();
  // A sound is called by its file and its own name, so the new file name turns hums/low into
  // a/low. The room didn't change but has to be looked at again.
  std::filesystem::rename(folder + "/content/apps/den/sounds/hums.sounds",
                          folder + "/content/apps/den/sounds/a.sounds");
  EXPECT_EQ(Bake(), "den.room:2: no sound is called hums/low; is it \"a/low\"?\n");
  // A deleted app takes its baked scenes with it. Play opens hut now, the only app left.
  std::filesystem::remove_all(folder + "/content/apps/den");
  Play();
  EXPECT_FALSE(std::filesystem::exists(folder + "/baked/den/Main.scene"));
}

TEST_F(ContentTest, PicturesLieWithThoseThatAreSeenWithThem) {
  int size = 1;
  for (const char* path : {"a/bed", "b/rug", "a/pot", "a/spare", "b/probe", "dolls/doll", "dolls/eyes/blue", "hats/cap",
                           "pins/pin", "jars/jar", "knobs/knob", "capes/red", "capes/grey", "capes/green"}) {
    Write(Text("pictures/", path, ".svg"),
          Text(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-20 -20 40 40"><circle r=")", ++size, "\"/></svg>"));
  }
  Write("pictures/dolls/pictures.list", ". travels\n");
  // Says which folders keep together beyond the rooms they are seen in: on their own, with another
  // folder, or split by app.
  Write("pictures/pictures.list", "hats travels\npins travels with hats\njars with knobs\ncapes travels by app\n");
  auto show = [](std::initializer_list<const char*> pictures) {
    std::string lines;
    for (const char* picture : pictures) lines += Text("SpriteRenderer sprite=", picture, "\n");
    return lines;
  };
  Write("apps/den/den.app", "package tillory.den\nscene Main\n    - Den den\n    - Kitchen kitchen\n");
  Write("apps/den/den.room", show({"a/bed", "b/rug", "dolls/doll", "hats/cap", "capes/red"}));
  Write("apps/den/kitchen.room", show({"a/pot", "dolls/eyes/blue", "capes/green"}));
  // Leads out of content into a tests folder beside it, which the bake gets as its second source.
  Write("../tests/apps/lab/lab.app", "package tillory.lab\nscene Main\n    - Lab lab\n");
  Write("../tests/apps/lab/lab.room", show({"a/bed", "a/spare", "b/probe"}));
  // The second round changes hut alone. The pages must come out the same although the use of
  // pictures by den and lab is known only from the first round.
  for (const char* change : {"# at first\n", "# when the other apps aren't baked again\n"}) {
    Write("apps/hut/hut.app", Text(change, "package tillory.hut\nscene Main\n    - Hut\n"));
    ASSERT_TRUE(BakeContent(folder + "/baked", {folder + "/content", folder + "/tests"}).empty());
    std::map<int, std::string> pages;
    // Gathers the names for each page number. Only the groups are compared afterwards, since the
    // numbers themselves don't matter.
    for (auto& picture : ReadPictures(folder + "/baked/pictures")) pages[picture.page] += picture.name + " ";
    std::set<std::string> together;
    for (auto& [page, names] : pages) together.insert(names);
    // bed and rug share a room of den, and being seen in lab as well doesn't part them. red and
    // green are seen in two rooms of den but travel by app, while grey is used by no app and lies
    // alone.
    EXPECT_EQ(together, (std::set<std::string>{"bed rug ", "pot ", "spare ", "probe ", "doll blue ", "cap pin ",
                                               "jar knob ", "green red ", "grey "}))
        << change;
  }
}

TEST_F(ContentTest, TheGameNamesNothingThatIsForTests) {
  Write("../tests/apps/lab/lab.app", "package tillory.lab\nscene Main\n    - Lab lab\n");
  Write("../tests/apps/lab/lab.room", "- Jar  jar\n");
  Write("../tests/prefabs/jar.prefab", "Trunk\n");
  // The second source holds what is for tests. The lab app there may use the jar, so this first
  // bake has no faults.
  auto bake = [&] { return BakeContent(folder + "/baked", {folder + "/content", folder + "/tests"}); };
  EXPECT_TRUE(bake().empty());
  Write("apps/den/den.room", "\n- Jar  jar\n");
  auto errors = bake();
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_EQ(errors[0].line, 2);
  EXPECT_TRUE(errors[0].text.ends_with("tests/prefabs/jar.prefab is only for tests, and the game is built without it"))
      << errors[0].text;
}

TEST_F(ContentTest, AnAppOfTheFamilyNeedsNeitherTitleNorNumberNorPackage) {
  // Stands in place of what the app's own file leaves out: tree-house gets its title from its
  // folder's name and its number from here.
  Write("family.list", "den 1\ntree-house 7\n");
  Write("apps/tree-house/tree-house.app", "scene Main\n    - Ladder\n");
  Write("apps/tree-house/RuntimeGameInformations.asset", "RuntimeGameInformations\n    backendGameVersion=3\n");
  Write("apps/hut/hut.app", "title Hovel\npackage tillory.hut\norder 3\nscene Main\n    - Hut\n");
  Play();
  std::string apps;
  for (auto& app : Apps::All()) apps += Text(app.title, " ", app.package, "; ");
  EXPECT_EQ(apps, "Den tillory.den; Hovel tillory.hut; Tree House brightlane.treehouse; ");
  auto build = Resources::Load<RuntimeGameInformations>("apps/tree-house/RuntimeGameInformations");
  EXPECT_EQ(build->gameName, "Tree House");
  // The 7 comes from the family list and the 3 from the asset, so filling in what is lacking
  // doesn't overwrite what is written there.
  EXPECT_EQ(build->backendGameID, 7);
  EXPECT_EQ(build->backendGameVersion, 3);
}

TEST_F(ContentTest, WhatIsToBeFoundAfterALoadHasAnIdentifier) {
  Write("apps/den/den.room", R"(- Left
    TYEClickObjectAnimation twins=[{target=Right/TYEClickObjectAnimation}]
- Right
    TYEClickObjectAnimation
- Gate
    FB_RoomClickableEvent clickableReference={target=Fence/Bell}
- Fence
    - Bell
        TYIdentifier ID=7
    - Post
)");
  Play();
  // Right had no identifier. It gets one because Left points to it, with the hash of its path as
  // the ID.
  EXPECT_EQ(At<Core::TYIdentifier>("Den/Right").ID, NameHash("den/Main/Den/Right"));
  // An ID that is written down stays; the hash is only for objects without one.
  EXPECT_EQ(At<Core::TYIdentifier>("Den/Fence/Bell").ID, 7);
  // Pointing to something is no reason for an identifier, nor is standing above or beside the one
  // that is pointed to.
  for (const char* other : {"Den/Left", "Den/Gate", "Den/Fence", "Den/Fence/Post"})
    EXPECT_FALSE(SceneObject::FindPath(other)->GetComponent<Core::TYIdentifier>()) << other;
}

TEST_F(ContentTest, WhatIsNeededIsSetWhereThingsStandOrAreCopied) {
  // Lacks its sound on purpose. That is a fault only where the bell is used as it is, so the first
  // room, which sets the sound on Door, bakes.
  Write("prefabs/bell.prefab", "TYCHomeOnClickAudio\n");
  Write("prefabs/chime.prefab", "like bell\nTYCHomeOnClickAudio sound=rings/low\n");
  Write("sounds/rings.sounds", "low .1 sin 880 fade l .003 .1 .09 gain -n -9\n");
  Write("apps/den/den.room", R"(- Chime chime
- Door bell
    TYCHomeOnClickAudio sound=rings/low
- Wall
    TYEOnClickParticleSystem ps=chime
)");
  EXPECT_EQ(Bake(), "");
  // Now the lack shows in three ways: a bell without a sound, a chime whose sound is taken away by
  // none, and a bell that ps points to. The last is told at the prefab itself, as no line of the
  // room could set it.
  Write("apps/den/den.room", R"(- Bell bell
- Chime chime
    TYCHomeOnClickAudio sound=none
- Wall
    TYEOnClickParticleSystem ps=bell
)");
  EXPECT_EQ(Bake(),
            "den.room:1: Bell lacks a setting: TYCHomeOnClickAudio sound=\n"
            "den.room:2: Chime lacks a setting: TYCHomeOnClickAudio sound=\n"
            "bell.prefab:1: bell lacks a setting: TYCHomeOnClickAudio sound=\n");
}

TEST_F(ContentTest, APictureGoesWhereItsObjectShowsOne) {
  for (const char* name : {"old", "new"}) {
    Write(Text("pictures/", name, ".svg"),
          R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-20 -20 40 40"><circle r="9"/></svg>)");
  }
  Write("prefabs/toy.prefab", "- Sprites\n    SpriteRenderer sprite=old\n");
  Write("prefabs/dog.prefab", "- Sprites\n    - Head\n        SpriteRenderer sprite=old\n");
  // Shows pictures in two places. The one on the button itself is to win over the one below.
  Write("prefabs/button.prefab", "Image sprite=old\n- Sprites\n    SpriteRenderer\n");
  // Three ways to the right place: Rug has the renderer itself, Bear only on its child Sprites,
  // and Stop has an Image of its own.
  Write(
      "apps/den/den.room",
      "- Rug picture new\n    SpriteRenderer flipX=true\n- Bear toy  at 1 2 picture new\n- Stop button picture new\n");
  Play();
  EXPECT_EQ(At<SpriteRenderer>("Den/Rug").sprite->name, "new");
  EXPECT_TRUE(At<SpriteRenderer>("Den/Rug").flipX);
  EXPECT_EQ(At<SpriteRenderer>("Den/Bear/Sprites").sprite->name, "new");
  EXPECT_EQ(At<Image>("Den/Stop").sprite->name, "new");
  Write("apps/den/den.room", "- Rex dog  picture new\n- Rug picture\n- Mat picture nwe\n");
  EXPECT_EQ(Bake(),
            "den.room:1: Rex has several pictures: name the one below it\n"
            "den.room:2: a picture is missing\n"
            "den.room:3: no picture is called nwe; is it \"new\"?\n");
}

TEST_F(ContentTest, NumbersSurviveAMove) {
  // The number is made from the old path, and what lies below follows: Leaf is counted as if it
  // still stood under Old.
  Write("apps/den/den.room", "- New  was den/Main/Den/Old\n    - Leaf\n");
  Write("recipes/new.asset", "Recipe\n");
  // The new path stands first and the old one second; the recipe keeps the number of the old one.
  Write("moved.list", "recipes/new recipes/old\n");
  Play();
  EXPECT_EQ(SceneObject::FindPath("Den/New/Leaf")->ContentId(), NameHash("den/Main/Den/Old/Leaf"));
  EXPECT_EQ(Resources::Load<Recipe>("recipes/new")->number, NameHash("recipes/old"));
  // "Aa" and "BB" have the same hash.
  Write("apps/den/den.room", "- Aa\n- BB\n");
  EXPECT_EQ(Bake(), "den.room:2: den/Main/Den/BB has the same number as den/Main/Den/Aa: one needs another name\n");
}

TEST_F(ContentTest, ScenesFollowEachOther) {
  Write("apps/den/den.app", R"(package tillory.den
scene First
    - Keeper
        Diary
    - Guest
        Diary
    - Shy  off
        Diary
scene Second
    - Host
        Diary
)");
  Diary::Take();
  Play();
  // Shy is off and writes nothing, neither here nor when its scene goes.
  EXPECT_EQ(Diary::Take(), "Keeper created, Keeper enabled, Guest created, Guest enabled");
  Scenes::Keep(*SceneObject::Find("Keeper"));
  auto load = Scenes::LoadInBackground("Second");
  // The load may get ready but not take over. However often the change is asked for, it stays at
  // 0.9 and the old scene doesn't notice.
  load->mayActivate = false;
  for (int i = 0; i < 3; ++i) Scenes::ChangeIfAsked();
  EXPECT_EQ(load->Progress(), 0.9f);
  EXPECT_EQ(Diary::Take(), "");
  load->mayActivate = true;
  Scenes::ChangeIfAsked();
  EXPECT_TRUE(load->IsDone());
  // The old scene goes completely before the new one is made. Keeper is missing from the lines
  // because Keep took it out of the scene that closes.
  EXPECT_EQ(Diary::Take(), "Guest disabled, Guest destroyed, Host created, Host enabled");
  EXPECT_TRUE(SceneObject::Find("Keeper"));
  EXPECT_EQ(Scenes::Index(), 1);
  // Neither the name nor the number exists. Both calls are ignored, and the scene that is open
  // stays.
  Scenes::Load("Nowhere");
  Scenes::Load(7);
  Scenes::ChangeIfAsked();
  EXPECT_EQ(Diary::Take(), "");
}

// Waits until the frame is at its end and writes that down, so the diary shows what came before
// and after it.
static Routine EndTheFrame(Diary&) {
  co_await EndOfFrame();
  Diary::lines.push_back("end");
}

TEST_F(ContentTest, ScenesChangeWhenTheFrameIsOver) {
  Write("apps/den/den.app", R"(package tillory.den
scene First
    - Guest
        Diary awaited=frame
scene Second
    - Host
        Diary
    - Friend
        Diary
)");
  Play();
  Diary::Take();
  // Asks for the next scene in the middle of a frame and then starts a routine on the object that
  // is about to go. The routine still has to finish first.
  At<Diary>("Guest").OnAwaited.Add([](Diary& self) {
    Scenes::Load("Second");
    self.StartRoutine(EndTheFrame(self));
  });
  RunFrame(0);
  // "end" stands before "Guest disabled": the scene changes only when the routines that wait for
  // the end of the frame have run.
  EXPECT_EQ(Diary::Take(),
            "Guest started, Guest frame, end, Guest disabled, Guest destroyed, Host created, Host enabled, Friend "
            "created, Friend enabled");
  // The new objects were created and enabled in the last frame, but they start only now, and all
  // of them before the first one gets its frame.
  RunFrame(0);
  EXPECT_EQ(Diary::Take(), "Host started, Friend started, Host frame, Friend frame");
}

TEST_F(ContentTest, ResourcesAreFoundByPathAndClass) {
  // The folder soupsomething begins with the letters of soups, so comparing only the start of the
  // path would wrongly find the fish too.
  for (const char* path : {"soups/pea", "soups/leek", "cakes/pea", "soupsomething/fish"}) {
    Write(Text(path, ".asset"), "Recipe minutes=3\n");
  }
  Write("soups/pot.prefab", "Trunk\n");
  Play();
  auto names = [](std::string_view folder) {
    std::string found;
    for (auto& recipe : Resources::LoadAll<Recipe>(folder)) found += recipe->name + " ";
    return found;
  };
  EXPECT_EQ(names("soups"), "leek pea ");
  // Sorted by the whole path and not by name: cakes/pea, soups/leek, soups/pea,
  // soupsomething/fish.
  EXPECT_EQ(names(""), "pea leek pea fish ");
  EXPECT_EQ(Resources::LoadAll<SceneObject>("soups").size(), 1u);
  // The end of a name isn't enough, although leek ends with it.
  EXPECT_FALSE(Resources::Load<Recipe>("eek"));
  EXPECT_FALSE(Resources::Load<Recipe>("soups/pot")) << "another class";

  Ref<Recipe> pea = Resources::Load<Recipe>("soups/pea");
  EXPECT_EQ(pea, Resources::Load<Recipe>("soups/pea"));
  // Changes the one loaded object that others get from Load as well, not a copy.
  pea->minutes = 9;
  Scenes::Load(0);
  Scenes::ChangeIfAsked();
  EXPECT_EQ(pea->minutes, 9) << "settings outlive scenes";
  // Release ends the object itself, so the reference is empty, and the next Load reads the baked
  // value 3 again.
  Resources::Release(pea);
  EXPECT_FALSE(pea);
  EXPECT_EQ(Resources::Load<Recipe>("soups/pea")->minutes, 3);

  DestroyNow(Resources::Load<SceneObject>("soups/pot"));
  // Makes sure that the destroyed template is really freed before it is asked for again.
  FreeDestroyed();
  EXPECT_TRUE(Resources::Load<Trunk>("soups/pot")) << "a template that was destroyed by mistake is made again";
}

TEST_F(ContentTest, RefusesDamagedFiles) {
  Write("apps/den/den.room", "- Cup\n    Cupboard label=cup numbers=[1 2 3]\n");
  Write("prefabs/pot.prefab", "Trunk charms=[{value=1 giver=self}]\n");
  Play();
  std::string path = folder + "/baked/den/Main.scene";
  std::ifstream stream(path, std::ios::binary);
  std::string whole{std::istreambuf_iterator<char>(stream), {}};
  // Cuts the file to nothing, to its first bytes, to half, and by a single byte at the end, so
  // that the reading breaks off at different places.
  for (size_t size : {size_t{0}, size_t{10}, whole.size() / 2, whole.size() - 1}) {
    std::ofstream(path, std::ios::binary) << whole.substr(0, size);
    Scenes::Load(0);
    Scenes::ChangeIfAsked();
    EXPECT_TRUE(SceneObject::FindPath("Den/Cup")) << "what is there stays when the next scene can't be read";
  }
  // One bit differs and the length is right, so only a check of the content itself can notice it.
  whole[whole.size() / 2] ^= 1;
  std::ofstream(path, std::ios::binary) << whole;
  Scenes::Load(0);
  Scenes::ChangeIfAsked();
  EXPECT_TRUE(SceneObject::FindPath("Den/Cup"));
}

}
