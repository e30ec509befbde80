/*
 * Looks through the rooms of the game's apps for faults, and proves on planted ones that this
 * works. Search gives the findings of a room, and their keys are held against a list of known ones
 * in the checkout: a new one fails the test, unless the run is there to write the list anew. The
 * environment chooses the mode, the checks and the seed. The second half plants its faults in one
 * room, case by case, and expects exactly the keys that the check in question should give.
 */
#include "tests/fixtures/sweeps.h"

#include <fstream>

#include "core/pool/identifier.h"
#include "core/rooms/room_navigator.h"
#include "core/touch/clickable.h"
#include "engine/content/resources.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_renderer.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/sockets/cyclic_spawner.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/all_rooms.h"
#include "tests/fixtures/checkout.h"
#include "tests/props/hum.h"
#include "tests/props/view_props.h"

namespace Tillory::Test {

// A variable that is set but empty counts as set: it gives an empty string, not the usual value.
static std::string SweepSetting(const char* name, const char* usual) {
  return std::getenv(name) ? std::getenv(name) : usual;
}

// Each day another sample has its turn.
static int SampleOfToday() { return static_cast<int>(std::time(nullptr) / 86400); }

// An app without a folder under content/apps in this checkout gets no tests at all, rather than
// failing ones. GoogleTest calls this while it registers the tests, before a fixture exists.
static std::vector<AppRoom> RoomsOfTheGame() {
  auto all = AllRooms();
  std::erase_if(all, [](auto& each) { return !std::filesystem::exists(Checkout() / "content/apps" / each.app); });
  return all;
}

class Swept : public Sweeps, public testing::WithParamInterface<AppRoom> {
 protected:
  Swept() : Sweeps(GetParam().app) {}

  // What is still to be mended there, as it was found last: a key, and after " # " what is wrong.
  std::map<std::string, std::string> ReadKnown() const {
    std::map<std::string, std::string> known;
    // Without a file the stream fails at once, the loop never runs and nothing is known, so a room
    // with no faults needs no file.
    std::ifstream lines(list);
    for (std::string line; std::getline(lines, line);) {
      // The first " # " parts the line, so a key must not hold one, but the text may. "missed
      // Pantry/Things/Duck # too thin" gives the key "missed Pantry/Things/Duck" and the text "too
      // thin". Lines without the mark are skipped.
      if (size_t end = line.find(" # "); end != line.npos) known[line.substr(0, end)] = line.substr(end + 3);
    }
    return known;
  }
  // checks is a row of names parted by blanks; an empty one means them all. The key's first word
  // is looked up with a blank on both sides: "left Pantry/Things/Chest" gives " left ", which is
  // in " twice left ". Without the blanks it would also be found inside a longer name.
  static bool IsOneOf(const std::string& key, const std::string& checks) {
    return checks.empty() || (" " + checks + " ").find(" " + key.substr(0, key.find(' ') + 1)) != std::string::npos;
  }
  void WriteKnown(const std::vector<Finding>& findings, const std::string& checks) const {
    auto known = ReadKnown();
    // Only entries of the checks that ran are replaced. With SWEEP_ONLY=left, what is known from
    // other checks stays in the list, for nobody looked for it this time.
    std::erase_if(known, [&](auto& each) { return IsOneOf(each.first, checks); });
    for (auto& finding : findings) known[finding.Key()] = finding.text;
    std::filesystem::remove(list);
    if (known.empty()) return;
    std::filesystem::create_directories(list.parent_path());
    std::ofstream out(list);
    for (auto& [key, text] : known) out << key << " # " << text << "\n";
  }
  // A picture of the room with numbers, and beside it what they mean.
  std::string Draw(const std::vector<Finding>& findings) {
    auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "sweeps";
    std::filesystem::create_directories(folder);
    auto picture = folder / (GetParam().app + "-" + GetParam().room + ".png");
    std::ofstream(picture, std::ios::binary) << Show(GetParam().room, findings);
    std::ofstream text(std::filesystem::path(picture).replace_extension(".txt"));
    for (size_t i = 0; i < findings.size(); ++i)
      text << i + 1 << "  " << findings[i].Key() << ": " << findings[i].text << "\n";
    return picture;
  }

  const std::filesystem::path list = Checkout() / "tests/apps/known" / GetParam().app / (GetParam().room + ".list");
};

// With SWEEPS at "sample", the usual value, the search gets 4 turns and only what is new fails.
// "list" stores what it finds and fails nothing. Any other value leaves the turns as they are, and
// also fails for known entries that were not found again.
TEST_P(Swept, HoldsNoNewSurprise) {
  std::string mode = SweepSetting("SWEEPS", "sample"), seed = SweepSetting("SWEEP_SEED", "");
  Extent extent{.checks = SweepSetting("SWEEP_ONLY", ""), .known = {}};
  // The seed is printed with each failure, so a sample can be repeated on a later day with
  // SWEEP_SEED. Text that doesn't begin with a number makes std::stoi throw.
  extent.seed = seed.empty() ? SampleOfToday() : std::stoi(seed);
  auto known = ReadKnown();
  bool isSample = mode == "sample";
  if (isSample) {
    extent.turns = 4;
    // In the other modes extent.known stays empty, for they depend on finding the known ones
    // again: list mode writes only what was found, and the last loop takes a missing key for a
    // mended one.
    for (auto& [key, text] : known) extent.known.insert(key);
  }

  auto found = Search(GetParam().room, extent);
  std::string picture = found.empty() ? "" : Draw(found);
  if (mode == "list") return WriteKnown(found, extent.checks);
  std::string test = testing::UnitTest::GetInstance()->current_test_info()->name();
  for (size_t i = 0; i < found.size(); ++i) {
    // Erasing both asks whether the finding is known and strikes it off, so after the loop known
    // holds just what was not found again.
    if (known.erase(found[i].Key()) > 0) continue;
    ADD_FAILURE() << found[i].Key() << "\n  " << found[i].text << "\n  Number " << i + 1 << " in " << picture
                  << "\n  Again: SWEEPS=" << mode << " SWEEP_SEED=" << extent.seed << " ./test --gtest_filter='*"
                  << test << "'\n  If it is older than your change, or meant to be so: tests/apps/known/README.md";
  }
  // A sample takes few turns, so what it didn't find may well be there still.
  if (isSample) return;
  for (auto& [key, text] : known) {
    // Known faults of checks that SWEEP_ONLY left out were not looked for, so they can't count as
    // mended.
    if (IsOneOf(key, extent.checks))
      ADD_FAILURE() << key << "\n  is fine again: SWEEPS=list ./test --gtest_filter='*" << test
                    << "' takes it off the list";
  }
}

INSTANTIATE_TEST_SUITE_P(Rooms, Swept, testing::ValuesIn(RoomsOfTheGame()), [](auto& info) {
  // GoogleTest wants letters, digits and underscores in these names, and each name just once. Two
  // rooms that differ only in a dash and an underscore would clash.
  std::string name = info.param.app + "_" + info.param.room;
  std::ranges::replace(name, '-', '_');
  return name;
});

// ---- That they find what they are there for

class SweptCottage : public Sweeps {
 protected:
  SweptCottage() : Sweeps("cottage") {}

  // The test sets plant before it calls Search. The check is needed because calling an empty
  // std::function throws.
  void Furnish() override {
    if (plant) plant();
  }
  // A picture that nothing touches, before all else.
  static void HangUp(std::string_view picture, Vector2 place, std::string_view name) {
    SceneObject& curtain = SceneObject::Create(name, &Thing("Pantry/Things").transform);
    curtain.transform.SetPosition(place);
    auto& renderer = curtain.AddComponent<SpriteRenderer>();
    renderer.sprite = Resources::Load<Sprite>(picture);
    renderer.SetSortingLayerName("S_INTERACTIVE");
    renderer.sortingOrder = 30000;
  }

  // Its lid goes up in a tenth of a second, and what lies in it comes out in so many.
  static void PutChest(float seconds) {
    SceneObject& chest = Put("books/knob", At(0, 3), "Chest");
    // Both animations sit on the same chest. With 0.1 they take equally long and the check "twice"
    // finds nothing; with 0.5 the second lags behind, and the chest is named.
    for (float each : {0.1f, seconds}) {
      auto& frames = chest.AddComponent<Extensions::TYEClickObjectAnimation>();
      frames.frameSpeed = each;
      for (auto* picture : {"toys/teddy", "testroom/wall"}) {
        SceneObject& frame = SceneObject::Create(picture, &chest.transform);
        frame.AddComponent<SpriteRenderer>().sprite = Resources::Load<Sprite>(picture);
        // objects is empty only for the first picture, so that one starts active and the other
        // doesn't. This must come before push_back, or both would start inactive.
        frame.SetActive(frames.objects.empty());
        frames.objects.push_back(frame);
      }
    }
  }

  // Its own sound reaches so far.
  static void PutBell(float reach) {
    auto& bell = Put("books/knob", At(0, 3), "Bell");
    auto& speaker = bell.AddComponent<AudioSource>();
    // The speaker is to play only when the listener added below is called. Of the reaches tried,
    // 25 passes the check "unheard" and 1 does not.
    speaker.playOnAwake = false;
    speaker.SetClip(Resources::Load<AudioClip>("hands/tap"));
    speaker.spatialBlend = 1;
    speaker.rolloffMode = RolloffMode::Linear;
    speaker.minDistance = 0;
    speaker.maxDistance = reach;
    bell.GetComponent<TYClickableObject>()->OnPointerDown.Add(speaker, &AudioSource::Play);
  }

  std::function<void()> plant;
};

TEST_F(SweptCottage, EachFaultIsNamed) {
  // A check, the keys it should give, and what is put into the room. No keys means that nothing
  // may be found, so a check that names harmless things fails too. As one check runs at a time,
  // the same bare Bell serves "silent", "knob" and "beside" with different answers.
  const std::tuple<const char*, const char*, std::function<void()>> cases[] = {
      {"missed", "", [] { Put("toys/duck", At(0, 1)); }},
      {"missed", "missed Pantry/Things/Duck",
       [] {
         Put("toys/duck", At(0, 1), "Duck").GetComponent<BoxCollider>()->SetSize({0.2f, 1});
         // Beside something small, a finger that misses the duck means that.
         auto hole = Put("books/knob", At(0, 1.5f), "Hole").GetComponent<TYClickableObject>();
         hole->actAsBackground = true;
         hole->SetSortingOrder(-30000);
       }},
      {"missed", "missed Pantry/Things/Duck",
       [] {
         Put("toys/duck", At(0, 1), "Duck").GetComponent<BoxCollider>()->SetOffset({2, 0});
       }},
      {"unseen", "", [] {}},
      {"unseen", "unseen Pantry/Things/Curtain", [] { HangUp("testroom/wall", At(0, 1.5f), "Curtain"); }},
      {"behind", "", [] { Put("toys/duck", At(0, 1)); }},
      {"behind", "behind Pantry/Things/Curtain",
       [] {
         HangUp("testroom/wall", At(0, 1.5f), "Curtain");
         // Somebody is set down behind what can be touched.
         Put("books/knob", At(0, 1.2f), "Wardrobe").GetComponent<BoxCollider>()->SetSize({2, 3});
       }},
      {"piled", "", [] { Put("toys/ball-box", At(0, 1.5f), "Balls"); }},
      {"piled", "piled Pantry/Things/Balls",
       [] { Put("toys/ball-box", At(0, 1.5f), "Balls"), HangUp("testroom/wall", At(0, 1), "Curtain"); }},
      {"crowded", "", [] { Put("seat", At(3, 1.5f), "Seat"); }},
      {"crowded", "crowded Pantry", [] { HangUp("testroom/wall", At(0, 2.3f), "Curtain"); }},
      {"misplaced", "", [] { Put("toys/duck", At(0, 1), "Duck"); }},
      {"misplaced", "misplaced Pantry/Things/Duck", [] { Put("toys/duck", At(0, 6), "Duck"); }},  // on no shelf
      {"silent", "silent Pantry/Things/Bell", [] { Put("books/knob", At(0, 3), "Bell"); }},
      {"silent", "",
       [] {
         auto bell = Put("books/knob", At(0, 3), "Bell").GetComponent<TYClickableObject>();
         bell->pointerDownSound = Resources::Load<AudioClip>("hands/tap");
         bell->pointerDownSoundvolume = 1;
       }},
      {"silent", "", [] { Put("people/woman", At(0, 1), "Ann"); }},
      {"silent", "silent Pantry/Things/Ann",
       [] {
         auto& looks =
             Put("people/woman", At(0, 1), "Ann").GetComponent<Extensions::TYECharacterController>()->visualData;
         // One renderer now serves open and closed eyes alike, so closing them shows nothing. The
         // unchanged Ann above passes the same check.
         looks.eyesCloseRenderer = looks.eyesOpenRenderer;
       }},
      {"pressed", "pressed Pantry/Things/Bell",
       [] {
         auto bell = Put("books/knob", At(0, 3), "Bell").GetComponent<TYClickableObject>();
         bell->pointerDownSound = Resources::Load<AudioClip>("hands/tap");
         bell->actAsBackground = true;
       }},
      {"swiped", "swiped Pantry/Things/Gate",
       [] {
         auto gate = Put("house/door", At(0, 2), "Gate").GetComponent<TYRoomNavigator>();
         gate->goToRoom.RoomName = TYGeneralGameManager::Instance()->rooms.front().RoomName;
         gate->delay = 0;
       }},
      {"twice", "", [] { PutChest(0.1f); }},
      {"twice", "twice Pantry/Things/Chest", [] { PutChest(0.5f); }},
      {"twice", "twice Pantry/Things/Chest",
       [] {
         PutChest(0.1f);
         auto& hum = Thing("Chest").AddComponent<Hum>();
         hum.sound = Resources::Load<AudioClip>("home/water");
         hum.deafSeconds = 0.5f;
       }},
      {"left", "", [] { PutChest(0.5f); }},
      {"left", "left Pantry/Things/Chest",
       [] {
         PutChest(0.1f);
         Thing("Chest").AddComponent<Hum>().sound = Resources::Load<AudioClip>("home/water");
       }},
      {"knob", "knob Pantry/Things/Bell", [] { Put("books/knob", At(0, 3), "Bell"); }},
      {"unheard", "", [] { PutBell(25); }},
      {"unheard", "unheard Pantry/Things/Bell", [] { PutBell(1); }},
      {"hidden", "", [] { Put("effects/steam", At(0, 3), "Steam"); }},
      {"hidden", "hidden Pantry/Things/Steam",
       [] {
         Put("effects/steam", At(0, 3), "Steam").GetComponent<ParticleRenderer>()->sortingOrder = 0;
         HangUp("testroom/wall", At(0, 4), "Curtain");
       }},
      {"dry", "dry Pantry/Things/Jar", [] { Put("sweeps/jar", At(0, 4), "Jar"); }},
      {"dry", "", [] { Put("sweeps/jar", At(0, 4), "Jar").AddComponent<Custom::TYCMallCyclicSpawner>(); }},
      {"returned", "", [] { Put("toys/duck", At(0, 1)); }},
      {"returned", "returned Pantry/Things/Duck",
       [] {
         Thing(Text(Put("toys/duck", At(0, 1), "Duck").Path(), "/Sprites")).transform.SetLocalScale({0.5f, 0.5f, 1});
       }},
      {"cornered", "cornered Pantry", [] {}},  // it is 18 wide
      {"cornered", "cornered Pantrycornered Pantry/Things/Heart",
       [] {
         // Two keys are expected, run together: the room's own, which is there even with nothing
         // planted, and the heart's.
         Put("rewards/heart", At(0, 8), "Heart");
         Put("books/knob", At(0, 8)).transform.SetParent(&Camera::Main()->transform);  // as a corner button
       }},
      {"beside", "", [] { Put("books/knob", At(0, 3), "Bell"); }},
      {"beside", "beside Pantry/Things/Bell",
       [] {
         auto& bell = Put("books/knob", At(0, 3), "Bell");
         bell.GetComponent<TYClickableObject>()->OnPointerDown.Add(bell.AddComponent<SkyGame>(), &SkyGame::Play);
       }},
      {"deed", "", [] { Put("toys/duck", At(-2, 1)), Put("furniture/toybox", At(3, 1)); }},
      {"deed", "deed Pantry/Things/Duck",
       [] {
         Put("toys/duck", At(-2, 1), "Duck");
         auto& box = Put("furniture/toybox", At(3, 1));
         // The box is spoilt in two ways, with Opening switched off and Inside only 0.1 high, yet
         // the key names the duck and not the box.
         box.transform.Find("Opening")->object.SetActive(false);
         box.transform.Find("Inside")->GetComponent<BoxCollider>()->SetSize({2, 0.1f});
       }},
      {"changed", "", [] { HangUp("testroom/wall", At(0, 6), "Curtain"); }},
      {"changed", "changed Pantry/Things/Curtain",
       [] { HangUp("testroom/wall", At(0, 6), "Curtain"), Thing("Curtain").SetDoNotSave(neverSaved); }},
  };
  for (auto& [check, expected, fault] : cases) {
    SCOPED_TRACE(Text(check, " ", expected));
    plant = fault;
    std::string found;
    // Keys are joined with nothing between them, so the comparison also catches an extra finding,
    // a missing one or a changed order.
    for (auto& finding : Search("Pantry", {.checks = check, .known = {}})) found += finding.Key();
    EXPECT_EQ(found, expected);
  }
}

}
