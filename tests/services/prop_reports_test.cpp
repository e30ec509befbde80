/*
 * Plays through the props of several apps as a child would and compares the "room" events that
 * come of it with a table. Each row is one tap, carry or wait, and the rows of an app form one
 * continuous story, since what a row leaves behind is what the next one finds. The story is played
 * twice in the same test, the second time after a restart and a pause. In both rounds the watchers
 * in the scene are counted and their members checked first; then Play acts out the rows, with a
 * fresh Reports for each.
 */
#include <nlohmann/json.hpp>
#include <sstream>

#include "core/toys/draggable.h"
#include "engine/json.h"
#include "services/reports/room_events.h"
#include "tests/fixtures/played_app.h"
#include "tests/fixtures/reports.h"

namespace Tillory::Test {

// What a child does, and what is reported of it. "A|B" is A before the restart and B after it.
struct UseOfProp {
  // The place is used as it stands in both rounds: a "|" is not split here, unlike in the next
  // three texts. Neighbouring rows with the same place are played without going there again.
  std::string where;     // a room, or a thing there
  std::string first;     // is tapped; without it the child only waits
  std::string second;    // or carried to this, or to that x on the floor
  // Values are parted by spaces, so none can hold a space itself. "oven oven" expects two events
  // from one use, "" expects none, and "|birthcurtain" expects none before the restart and one
  // after it.
  std::string reported;  // the values of all events
  // Rows may leave this out, which makes it 0. Play adds 1.2 seconds of its own, so a tap with 5
  // here is watched for 6.2 seconds.
  float seconds = 0;     // how long the first is held there, or watched after the tap
};

struct ReportingApp {
  std::string name;
  // Counts the watchers whose class name begins with FB_Rooms, not the rows below: pet-store has 1
  // prop and 2 uses.
  int props;
  std::vector<UseOfProp> uses;
};

class ReportedProps : public PlayedApp, public testing::WithParamInterface<ReportingApp> {
 protected:
  ReportedProps() : PlayedApp(GetParam().name) {}

  // The form of second chooses the deed: "" taps first, a number such as "-9" carries it to that x
  // with 0.6 as the other coordinate, and other text such as "SirenPlace" names the thing it is
  // carried to. The test for "" must come first, since an empty text has no character outside the
  // number set either and would reach stof, which throws on it.
  void Play(const std::string& first, const std::string& second, float seconds) {
    if (second.empty()) {
      // With both texts empty nothing is touched and only time passes, so such a row checks what
      // the props report by themselves.
      if (!first.empty()) Tap(first);
      Wait(seconds);
    } else if (second.find_first_not_of("-.0123456789") == std::string::npos) {
      Hold(first, At(std::stof(second), 0.6f), seconds);
    } else {
      Hold(first, second, seconds);
    }
    // Runs after each kind of use and before the caller reads its Reports, so an event that comes
    // up to 1.2 seconds late still counts for the use that caused it and does not slip into the
    // next row.
    Wait(1.2f);
  }
};

TEST_P(ReportedProps, AreFoundAfterEachStartAndTellOfTheirUse) {
  // False must come first: now() takes the left side of a "|" in this round, and the right side
  // once the app has been restarted.
  for (bool isRestarted : {false, true}) {
    if (isRestarted) Restart(), Pause();  // a pause loads, too: nothing may be heard twice
    // Lets some frames run after the start or restart before the members are read; those still
    // null by then count as not found.
    Wait(0.2f);
    // Starts from 0 in both rounds, so watchers doubled or lost by the restart make the count
    // below differ.
    int props = 0;
    for (auto& watcher : Scene::Current().FindAll<FB::FB_RoomsEventBase>()) {
      // The s decides: FB_RoomsShoppingCart passes, while a name such as FB_RoomDraggableEvent
      // would be skipped, neither counted nor checked.
      if (!watcher->Class().ShortName().starts_with("FB_Rooms")) continue;  // what a room tells itself
      ++props;
      auto members = ToJson(watcher->Class(), watcher.Get());
      // Takes the member out of the JSON only, not out of the watcher. Without this the null check
      // below would ask a clickable of the cart as well.
      if (watcher->Class().ShortName() == "FB_RoomsShoppingCart") members.erase("clickable");  // it is carried
      for (auto& [member, value] : members.items())
        EXPECT_FALSE(value.is_null()) << watcher->Class().ShortName() << " finds no " << member;
    }
    EXPECT_EQ(props, GetParam().props);

    // Picks the side of "A|B" for this round: "11|9" gives "11" at first and "9" after the
    // restart. Text without a bar is the same in both. Only the first bar parts the text, and a
    // side may be empty: "|LowerHatch/Door" gives "" and then "LowerHatch/Door".
    auto now = [isRestarted](const std::string& text) {
      size_t bar = text.find('|');
      if (bar == std::string::npos) return text;
      return isRestarted ? text.substr(bar + 1) : text.substr(0, bar);
    };
    // Empty again in each round, so the first row goes to its place even when the last round ended
    // there.
    std::string where;
    for (auto& use : GetParam().uses) {
      std::string first = now(use.first), second = now(use.second), reported;
      SCOPED_TRACE(Text(first, " ", second, isRestarted ? " after the restart" : ""));
      // exchange stores the new place and hands back the old one, so Go runs only when the place
      // changes. The seven Garage rows of police make one visit; a place that came up again later
      // in a table would be visited anew.
      if (std::exchange(where, use.where) != use.where) {
        // Travel comes before the Reports below because entering a room is itself a "room" event,
        // such as "Kitchen _inside", and would spoil the comparison.
        Go(use.where);
        Wait(1);  // some begin when they are seen
      }
      // Turns the values into the text that Of returns: in Garage "smallSiren" becomes "Garage
      // smallSiren; ", and in PizzaRoom "oven oven" becomes "PizzaRoom oven; PizzaRoom oven; ".
      // Without a value the expected text stays empty, which demands silence.
      std::istringstream values(now(use.reported));
      // Room() is asked rather than taken from the table, because where may name a thing inside a
      // room, as WindsurfBoard does. It is read before Play, so a use is expected to report the
      // room it starts in.
      for (std::string value; values >> value;) reported += Text(Room(), " ", value, "; ");
      Reports reports;
      Play(first, second, use.seconds);
      // Compares the whole text, so an extra, missing or reordered event fails, as does one from a
      // wrong room. The remaining rows are still played after a failure.
      EXPECT_EQ(reports.Of("room"), reported);
    }
  }
}

// Rows lean on those before them, so adding, moving or removing one can change what later ones
// find. BigPinata/Body is tapped four times and reports on the fourth; smallSiren is carried off
// to 4 before doubleSiren goes to the same SirenPlace. A row with "" is a check too: the tap or
// the taking away must report nothing. The story must also be playable again after its own end, as
// the second round follows the first; names such as "Pizza1|Pizza2" give each round a thing of its
// own.
INSTANTIATE_TEST_SUITE_P(
    Apps, ReportedProps,
    testing::Values(
        ReportingApp{"police",
                     9,
                     {{"Garage", "smallSiren", "SirenPlace", "smallSiren"},
                      {"Garage", "smallSiren", "4", ""},
                      {"Garage", "doubleSiren", "SirenPlace", "doubleSiren"},
                      {"Garage", "doubleSiren", "4", ""},
                      {"Garage", "Jack", "Places/Left", "jack"},
                      {"Garage", "Jack/Base", "", ""},
                      {"Garage", "Jack", "2.3", ""},
                      {"DogYard", "StartKnob", "", "carousel"},
                      {"DogYard", "Sergeant", "Rider", "petcourse"},
                      {"DogYard", "", "", "", 5},
                      {"Office", "PrintKnob", "", "printer", 7},
                      {"Office", "CH_PoliceDetective", "MugshotStool/Seat", "mugshotstool"},
                      {"Office", "", "", "", 2},
                      {"Office", "CH_PoliceDetective", "-9", ""},
                      {"Office", "Hand", "", "aquarium"},
                      {"Office", "Hand", "", ""},
                      {"GroundFloorRoom", "105_others_keys_2", "SecondCell/Bars/Lock", ""},
                      {"GroundFloorRoom", "SecondCell/Bars/Door", "", ""},
                      {"GroundFloorRoom", "Brick1", "EscapeWall/Place1", ""},
                      {"GroundFloorRoom", "EscapeWall/Bricks", "", "escapewall", 3},
                      {"GroundFloorRoom", "SecondCell/Bars/Door", "", ""},
                      {"GroundFloorRoom", "105_others_keys_2", "KeyRack/Hook2", ""},
                      {"BasementRoom", "LooseBrick1", "12", ""},
                      {"BasementRoom", "LooseBrick2", "9.4", ""},
                      {"BasementRoom", "ManholeLever", "", "manholelever", 4},
                      {"BasementRoom", "ManholeLever", "", "", 4}}},
        ReportingApp{"beach",
                     3,
                     {{"TennisTable", "PoppyRacket", "6.5", ""},
                      {"TennisTable", "PoppyRacket", "CH_BeachLifeguard", "tennistable"},
                      {"TennisTable", "PoppyRacket", "6.5", ""},
                      {"Perch", "fishing_rod_pier", "2.8", ""},
                      {"Perch", "fishing_rod_pier", "CH_BeachFrogBoy", "perch"},
                      {"WindsurfBoard", "WindsurfBoard", "-14|-17", "windsurfboard"}}},
        ReportingApp{"bakery",
                     9,
                     {{"PartyRoom", "BigPinata/Body", "", ""},
                      {"PartyRoom", "BigPinata/Body", "", ""},
                      {"PartyRoom", "BigPinata/Body", "", ""},
                      {"PartyRoom", "BigPinata/Body", "", "bigpinata"},
                      {"PartyRoom", "Flat3", "HeliumTank/Nozzle", "heliumtank"},
                      {"PartyRoom", "", "", "", 5},
                      {"PartyRoom", "PartyCamera", "", "partycamera"},
                      {"Flat", "WallBed", "", "wallbed"},
                      {"Flat", "WallBed", "", ""},
                      {"Shop", "Juicer/Lever", "", "", 3},
                      {"Shop", "ShopCup1|ShopCup2", "Juicer/Hollow", ""},
                      {"Shop", "Juicer/Lever", "", "juicer", 3},
                      {"Shop", "Juicer/Lever", "", "", 3},
                      {"Shop", "ShopCup1|ShopCup2", "-9", ""},
                      {"Kitchen", "|LowerHatch/Door", "", ""},
                      {"Kitchen", "LowerHatch/Start", "", "foodlift", 5},
                      {"Kitchen", "LowerHatch/Start", "", "", 5},
                      {"Kitchen", "UpperHatch/Start", "", "", 5},
                      {"Kitchen", "BakingEgg1|BakingEgg2", "Mould1|Mould2", ""},
                      {"Kitchen", "FlourBrown|FlourOrange", "Mould1|Mould2", ""},
                      {"Kitchen", "BakingMilk", "Mould1|Mould2", "", 2},
                      {"Kitchen", "Mould1|Mould2", "BigMachine/Funnel", "", 2.5f},
                      {"Kitchen", "BigMachine/BakeKnob", "", ""},
                      {"Kitchen", "Confirm", "", ""},
                      {"Kitchen", "BigMachine/BakeKnob", "", "bigmachine", 3},
                      {"Kitchen", "BigMachine/Hatch", "", ""},
                      {"Kitchen", "RoseRoundCake1|RoseRoundCake2", "CakePlace", "turntable"},
                      {"Kitchen", "BigMachine/Hatch", "", ""},
                      {"PizzaRoom", "CheeseMill", "", ""},
                      {"PizzaRoom", "OvenDoor", "", ""},
                      {"PizzaRoom", "Pizza1|Pizza2", "Oven/Hearth", ""},
                      {"PizzaRoom", "Pizza1|Pizza2", "-4", ""},
                      {"PizzaRoom", "Pizza1|Pizza2", "Oven/Hearth", ""},
                      {"PizzaRoom", "OvenDoor", "", "oven oven", 5},
                      {"PizzaRoom", "OvenDoor", "", ""},
                      {"PizzaRoom", "Pizza1|Pizza2", "-4", ""},
                      {"PizzaRoom", "OvenDoor", "", ""}}},
        ReportingApp{
            "mall",
            8,
            {{"Hall", "Trolley", "", ""},
             {"Hall", "Trolley", "11|9", "trolley"},
             {"FoodCourt", "BluePopper/Button", "", "", 1},
             {"FoodCourt", "PopcornBox1|PopcornBox2", "BluePopper/Hollow", ""},
             {"FoodCourt", "BluePopper/Button", "", "bluepopper", 6},
             {"FoodCourt", "BluePopper/Button", "", ""},
             {"FoodCourt", "PopcornBox1|PopcornBox2", "-9", ""},
             {"FoodCourt", "orange", "Blender/Jug", ""},
             {"FoodCourt", "Blender", "", "", 3},
             {"FoodCourt", "JuiceCup1|JuiceCup2", "Blender/Stand", ""},
             {"FoodCourt", "Blender", "", "blender", 3},
             {"FoodCourt", "Blender", "", ""},
             {"FoodCourt", "JuiceCup1|JuiceCup2", "0", ""},
             {"FoodCourt", "CottonCandyMachine", "", ""},
             {"FoodCourt", "88_food_cotton1|88_food_cotton2", "CottonCandyMachine/Bowl", "cottoncandymachine", 1.2f},
             {"FoodCourt", "CottonCandyMachine", "", ""},
             {"FoodCourt", "Cones", "IceCreamMachine/Hollow", "cones"},
             {"FoodCourt", "IceCreamMachine", "", "icecreammachine", 3},
             {"FoodCourt", "Cone1|Cone2", "-11", ""},
             {"BabyShop", "SwingKnob", "", "swing"},
             {"BabyShop", "SwingKnob", "", ""},
             {"BabyShop", "HangingFish", "Carousel/Arm2/Hook", ""},
             {"BabyShop", "HangingBee", "Carousel/Arm5/Hook", "carousel"},
             {"BabyShop", "HangingBee", "-2", ""}}},
        ReportingApp{
            "pet-store", 1, {{"Shop", "ToyMachine", "", "toymachine", 2}, {"Shop", "Surprise1|Surprise2", "-2", ""}}},
        ReportingApp{"fire-station",
                     1,
                     {{"Helipad", "Panel/TakeOff", "", ""},
                      {"Helipad", "Panel/TailRotor", "", ""},
                      {"Helipad", "Panel/TopRotor", "", ""},
                      {"Helipad", "Panel/TakeOff", "", "helicopter", 9}}},
        ReportingApp{"street",
                     1,
                     {{"Flat", "LeftKnob", "", ""},
                      {"Flat", "LeftKnob", "", ""},
                      {"Flat", "raw-prawns", "Pan", ""},
                      {"Flat", "RightKnob", "", "stove", 5},
                      {"Flat", "RightKnob", "", ""},
                      {"Flat", "teapot", "3", ""},
                      {"Flat", "Pan", "LeftHob", ""},
                      {"Flat", "LeftKnob", "", "stove", 5},
                      {"Flat", "LeftKnob", "", ""},
                      {"Flat", "Pan", "RightHob", ""},
                      {"Flat", "teapot", "LeftHob", ""}}},
        ReportingApp{"spa",
                     6,
                     {{"Sauna", "196_others_saunaSpoon", "Stones", "stove"},
                      {"Lounge", "SmoothieBanana", "Jug/Hollow", ""},
                      {"Lounge", "SmoothieMaker", "", "smoothiemaker", 4},
                      {"Treatment", "CH_SpaMasseuse", "MassageSeat", "massagechair"},
                      {"Treatment", "CH_SpaMasseuse", "PedicureSeat", "pedicure"},
                      {"Treatment", "CH_SpaMasseuse", "ManicureSeat", ""},
                      {"Treatment", "PolishSky", "PolishStand", "manicuretable"},
                      {"Treatment", "", "", "", 5},
                      {"Treatment", "CH_SpaMasseuse", "0", ""},
                      {"Treatment", "CH_SpaMasseuse", "ManicureSeat", "manicuretable"},
                      {"Treatment", "", "", "", 5},
                      {"Treatment", "CH_SpaMasseuse", "0", ""},
                      {"Treatment", "PolishSky", "2", ""},
                      {"Bath", "Whirlpool", "", "whirlpool"},
                      {"Bath", "Whirlpool", "", ""}}},
        ReportingApp{"beauty-contest",
                     1,
                     {{"Salon", "HairMachine/Down", "", ""},
                      {"Salon", "CH_ContestHairdresser", "HairMachine/Chair/Seat", ""},
                      {"Salon", "HairMachine/Down", "", "hairmachine"},
                      {"Salon", "HairMachine/Down", "", "hairmachine"},
                      {"Salon", "CH_ContestHairdresser", "0", ""}}},
        ReportingApp{"fashion-show",
                     3,
                     {{"PhotoStudio", "BackdropRope", "", "backdroprope"},
                      {"Catwalk", "green", "DiscPlayer", "discplayer"},
                      {"Catwalk", "green", "-15", ""},
                      {"Salon", "HairConditioner/Hood", "", ""},
                      {"Salon", "CH_FashionHairdresser", "HairConditioner/Chair/Seat", ""},
                      {"Salon", "HairConditioner/Hood", "", "hood"},
                      {"Salon", "HairConditioner/Hood", "", ""},
                      {"Salon", "CH_FashionHairdresser", "-12", ""}}},
        ReportingApp{"hospital",
                     10,
                     {{"Maternity", "CH_HospitalLulu", "BabyScale/Pan", "babyscale"},
                      {"Maternity", "Incubator/Button", "", ""},
                      {"Maternity", "Incubator/Button", "", ""},
                      {"Maternity", "CH_HospitalLulu", "Incubator/Seat", ""},
                      {"Maternity", "Incubator/Button", "", "incubator"},
                      {"Maternity", "Incubator/Button", "", "incubator"},
                      {"Maternity", "CH_HospitalLulu", "NewbornBasket|5", ""},
                      {"Maternity", "BirthCurtain", "", "|birthcurtain", 6},
                      {"Maternity", "BirthCurtain", "", ""},
                      {"XRay", "XrayMachine/Carriage/Head", "-2", "xraymachine"},
                      {"XRay", "XrayMachine/Carriage/Head", "", ""},
                      {"XRay", "Front/Power", "", ""},
                      {"XRay", "Front/Power", "", ""},
                      {"XRay", "CH_HospitalFinn", "Scanner/Bed", ""},
                      {"XRay", "XrayMachine/Carriage/Head", "2", ""},
                      {"XRay", "Front/Power", "", "scanner"},
                      {"XRay", "Front/Power", "", ""},
                      {"XRay", "CH_HospitalFinn", "XrayBed/Place", ""},
                      {"XRay", "HandFilm", "6", ""},
                      {"XRay", "FootFilm", "7", ""},
                      {"XRay", "PuppyFilm", "9", ""},
                      {"XRay", "LightBox/Switch/Button", "", ""},
                      {"XRay", "LightBox/Switch/Button", "", ""},
                      {"XRay", "HandFilm", "LightBox/Films", ""},
                      {"XRay", "LightBox/Switch/Button", "", "lightbox"},
                      {"XRay", "LightBox/Switch/Button", "", ""},
                      {"XRay", "ArmForm", "", ""},
                      {"XRay", "Jug", "", "", 1},
                      {"XRay", "ArmForm", "", ""},
                      {"XRay", "Sack", "", "", 3},
                      {"XRay", "ArmForm", "", "plaster"},
                      {"XRay", "LegForm", "", "plaster"},
                      {"XRay", "LegForm", "", "plaster", 2},
                      {"XRay", "ArmForm", "", ""},
                      {"XRay", "Plaster/Bin", "", ""},
                      {"XRay", "Plaster/Bin", "", ""},
                      {"Lobby", "HeliumTank", "", "heliumtank", 5},
                      {"Ward", "CH_HospitalAda", "Couch/Seats", ""},
                      {"Ward", "HeartProbe", "CH_HospitalAda/Sprites/Outfit", "probes"},
                      {"Ward", "HeartProbe", "CH_HospitalAda/Sprites/Hat", ""},
                      {"Ward", "LensProbe", "CH_HospitalAda/Sprites/Hat", "probes"},
                      {"Ward", "BellyProbe", "CH_HospitalAda/Sprites/Outfit", "probes"},
                      {"Ward", "BellyProbe", "8", ""},
                      {"Ward", "Hook/Mask", "MaskBed/Place/Mouth", "mask"},
                      {"Ward", "Hook/Mask", "-13", "mask"}}},
        ReportingApp{"home",
                     8,
                     {{"Playground", "CH_Friend2", "Swing/Ropes/Seat", "swing"},
                      {"Playground", "CH_Friend2", "Trampoline", "trampoline"},
                      {"Playground", "CH_Friend2", "8", ""},
                      {"Helicopter", "Helicopter", "-3|-2", "helicopter"},
                      {"Helicopter", "Helicopter", "CH_Friend2", ""},
                      {"Garden", "Hole1/Spot|Hole2/Spot", "", ""},
                      {"Garden", "DaisyBag|PoppyBag", "Hole1|Hole2", "seeds", 3},
                      {"Dressing", "HeartSticker|StarSticker", "CH_Aunt/Sprites/Mask", "stickers"},
                      {"Bathroom", "CH_Cousin", "Bath/Seats", "bath"},
                      {"Bathroom", "CH_Cousin", "8", ""},
                      {"LivingRoom", "Dog", "SofaBed/Seats", ""},
                      {"LivingRoom", "Dog", "8", ""},
                      {"LivingRoom", "CH_Grandma", "SofaBed/Seats", "sofabed"},
                      {"LivingRoom", "CH_Grandma", "0", ""},
                      {"Laundry", "WornPyjamas", "WashingMachine", ""},
                      {"Laundry", "WashingMachine", "", ""},
                      {"Laundry", "WashingMachine/Porthole", "", ""},
                      {"Laundry", "WashingMachine", "", "washingmachine"},
                      {"Laundry", "WashingMachine", "", ""},
                      {"Laundry", "WashingMachine/Porthole", "", ""}}}),
    [](auto& info) {
      std::string name = info.param.name;
      // googletest wants test names of letters, digits and underscores, with no two alike, so
      // "pet-store" becomes "pet_store". Only this copy changes; the parameter keeps the dash that
      // PlayedApp is given.
      std::ranges::replace(name, '-', '_');
      return name;
    });

}
