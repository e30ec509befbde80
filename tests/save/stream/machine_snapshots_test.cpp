/*
 * Sends a lamp with a state machine through the save stream and compares what comes back, then
 * hands the machine's serializer damaged records that it must refuse. The fixture writes small
 * prefabs and a machine, places the lamp, and Restore turns it into a second lamp beside the
 * first. References inside the lamp must then lead into the new one, while those to things outside
 * must still lead to the same things.
 */
#include "core/pool/identifier.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/machines/event_proxies.h"
#include "engine/machines/state_machine.h"
#include "save/sharing.h"
#include "save/stream/hierarchy.h"
#include "save/stream/saved_references.h"
#include "tests/fixtures/baked_content.h"

namespace Tillory::Test {

using namespace FastSerializer;

// A lamp that knows its glow, its shelf, what it is made from, and a switch in another room.
class SavedMachines : public BakedContent {
 protected:
  // Place comes last because it needs the prefabs, the machine and the pictures that are written
  // before it.
  SavedMachines() {
    Write("prefabs/lamp.prefab", "StateMachine plan=lamp\nSpriteRenderer sprite=dark\n- Glow\n    SpriteRenderer\n");
    Write("prefabs/spark.prefab", "SpriteRenderer sprite=bright\n");
    // The variables glow, light and parts name Glow, the child in the prefab above, so their
    // values lie inside the saved tree. The variable spark and the two with R_ start empty and are
    // filled by the test.
    Write("machines/lamp.machine", R"(
int taps
text word
SceneObject glow=Glow
SceneObject spark
SceneObject R_switch
SpriteRenderer light=Glow
SpriteRenderer R_light
Sprite look=bright
SceneObject[] parts=[Glow self]
Sprite[] looks=[dark bright]
int[] numbers=[1 2]
- Off
    to On on Tap
- On
    to Off on Tap
)");
    WritePicture("dark");
    WritePicture("bright");
    lamp = Place("lamp");
    machine = lamp->GetComponent<StateMachine>();
  }
  // The dictionary is reached by static calls and outlives the fixture, so entries left in it
  // would still be there for the next test.
  ~SavedMachines() override { ComponentDictionary::Clear(); }

  // Saves the lamp and brings it back as another one.
  Ref<StateMachine> Restore() {
    SerializationWriter writer;
    SceneObjectWrapperSerializer::Serialize(writer, *lamp);
    SceneObject& restored = SceneObjectWrapperSerializer(writer.Bytes()).PasteData();
    TYSharing::Instance().onAfterLoad();
    return restored.GetComponent<StateMachine>();
  }

  Ref<SceneObject> lamp;
  Ref<StateMachine> machine;
};

TEST_F(SavedMachines, GoOnWhereTheyWere) {
  SceneObject& other = SceneObject::Create("Switch");
  // The switch lies outside the lamp and has a number of its own. Both R_ variables must lead back
  // to this very object and its renderer, not to copies.
  other.AddComponent<TYIdentifier>().ID = 57;
  other.AddComponent<SpriteRenderer>();
  auto spark = Resources::Load<SceneObject>("spark");
  machine->SetInt("taps", 7);
  machine->SetText("word", "불 \"für alle\"");
  machine->SetSceneObject("spark", spark);
  machine->SetSceneObject("R_switch", other);
  machine->SetObject("R_light", *other.GetComponent<SpriteRenderer>());
  // An empty third element: it has to come back as an empty place and not be dropped, so the
  // restored list must have size 3.
  machine->GetArray("parts")->push_back({});
  machine->GetArray("numbers")->push_back({.number = 9});
  // Off goes to On. A machine that merely started afresh would be in Off, so the check for On
  // shows that the state itself was saved.
  machine->Send("Tap");

  auto restored = Restore();
  EXPECT_EQ(restored->State(), "On");
  EXPECT_EQ(restored->GetInt("taps"), 7);
  EXPECT_EQ(restored->GetText("word"), "불 \"für alle\"");
  SceneObject& glow = restored->transform.Child(0).object;
  EXPECT_EQ(restored->GetSceneObject("glow"), glow);
  EXPECT_EQ(restored->GetObject("light"), *glow.GetComponent<SpriteRenderer>());
  EXPECT_EQ(restored->GetSceneObject("spark"), spark);
  EXPECT_EQ(restored->GetSceneObject("R_switch"), other);
  EXPECT_EQ(restored->GetObject("R_light"), *other.GetComponent<SpriteRenderer>());
  EXPECT_EQ(restored->GetObject("look"), machine->GetObject("look"));
  auto& parts = *restored->GetArray("parts");
  ASSERT_EQ(parts.size(), 3u);
  EXPECT_EQ(parts[0].object, glow);
  EXPECT_EQ(parts[1].object, restored->object);
  EXPECT_FALSE(parts[2].object);
  EXPECT_EQ(restored->GetArray("looks")->at(1).object, machine->GetArray("looks")->at(1).object);
  EXPECT_EQ(restored->GetArray("numbers")->at(2).number, 9);
  restored->Send("Tap");
  EXPECT_EQ(restored->State(), "Off");
}

// Other apps write these files, too.
TEST_F(SavedMachines, AreRefusedWhenTheyAreDamaged) {
  auto& serializer = *ReflectionExtensions::GetSerializer(ClassTable<StateMachine>::info);
  // Builds a record by hand: field 0 is the length, field 1 the packed bytes. Reading with nullptr
  // needs no machine. An exception other than DamagedSave isn't caught here and fails the test.
  auto isRefused = [&](int32_t length, std::vector<uint8_t> packed) {
    SerializationWriter writer;
    writer.StartObject();
    writer.SetInt(0, length);
    writer.SetByteArray(1, packed);
    writer.EndObject();
    SerializationReader reader(writer.Bytes());
    try {
      serializer.DeserializeUnnamedObject(reader, nullptr);
      return false;
    } catch (const DamagedSave&) {
      return true;
    }
  };
  // The length counts what follows the leading 1, so 2 fits '{' and '}'. Further down, 3 is one
  // more than there is, and '{' twice has the right length but never closes.
  EXPECT_FALSE(isRefused(2, {1, '{', '}'}));
  EXPECT_FALSE(isRefused(5, {})) << "it keeps what it has";
  EXPECT_TRUE(isRefused(3, {1, '{', '}'}));
  EXPECT_TRUE(isRefused(2, {1, '{', '{'}));
  EXPECT_TRUE(isRefused(2000000000, {1, '{', '}'}));
  EXPECT_TRUE(isRefused(-1, {1, '{', '}'}));
}

TEST_F(SavedMachines, ProxiesKeepWhomTheyTell) {
  auto& frames = lamp->AddComponent<StateMachineLateFrame>();
  // Three kinds of target: the lamp's own machine, which must become the restored one, an empty
  // place, which must stay, and a copy of the machine, which is expected back as null.
  frames.TargetFSMs = {machine, nullptr, Copy(*machine)};
  lamp->AddComponent<StateMachineTriggerStart2D>().SetEnabled(false);
  auto restored = Restore();
  EXPECT_EQ(restored->GetComponent<StateMachineLateFrame>()->TargetFSMs,
            (std::vector<Ref<StateMachine>>{restored, nullptr, nullptr}));
  EXPECT_FALSE(restored->GetComponent<StateMachineTriggerStart2D>()->IsEnabled());
}

}
