/*
 * Checks state machines that are written as text, baked with a prefab and then driven by events,
 * by method calls and by passing frames. MachineTest writes the prefab, and Play adds the
 * machine's text, places the lamp and keeps hold of its machine and glow. From there the tests
 * cover the order of transitions, variables, actions, listeners, saving to text and the errors of
 * baking. MachineRoom at the end taps the finished machines of the gallery instead.
 */
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"
#include "engine/machines/event_proxies.h"
#include "engine/sound/audio_source.h"
#include "tests/fixtures/baked_content.h"
#include "tests/fixtures/played_room.h"
#include "tests/props/gallery_guide.h"
#include "tests/props/motion_props.h"

namespace Tillory::Test {

// A lamp with a glow, and a machine that each test writes for it.
class MachineTest : public BakedContent {
 protected:
  MachineTest() {
    // The plan is only named here; Play writes the text that belongs to it. Glow starts switched
    // off, so a test can see a machine switch it on.
    Write("prefabs/lamp.prefab", R"(StateMachine plan=lamp
Egg
Ringer
SpriteRenderer sprite=dark
- Glow  off
)");
    WritePicture("dark");
    WritePicture("bright");
  }

  // The text has to be written before the lamp is placed, since the prefab needs its plan. The
  // machine hasn't entered a state when this returns: that takes a frame or an event.
  void Play(std::string_view text) {
    Write("machines/lamp.machine", text);
    lamp = Place("lamp");
    machine = lamp->GetComponent<StateMachine>();
    glow = lamp->transform.Find("Glow")->object;
  }

  Ref<SceneObject> lamp, glow;
  Ref<StateMachine> machine;
};

TEST_F(MachineTest, EventsLeadFromStateToState) {
  Play(R"(
int taps
SceneObject glow=Glow
- Off
    SwitchObject object=glow active=false
    to On on Tap
- On
    SwitchObject object=glow
    add taps=1
    to Off on Tap when taps=1
    to Broken on Tap
- Broken  next Off
    WaitSeconds seconds=0.1
- any
    to Off on Reset
)");
  EXPECT_EQ(machine->State(), "") << "others may still fill its variables";
  machine->Send("Tap");
  EXPECT_EQ(machine->State(), "On") << "an event is handled at once, also before the first frame";
  EXPECT_TRUE(glow->IsActive());
  machine->Send("Slap");
  EXPECT_EQ(machine->State(), "On");
  // Transitions are tried from the top. With taps at 1 the first one fits and leads to Off; the
  // next time round taps is 2, so the same event falls through to Broken.
  machine->Send("Tap");
  EXPECT_EQ(machine->State(), "Off");
  EXPECT_FALSE(glow->IsActive());
  machine->Send("Tap");
  machine->Send("Tap");
  EXPECT_EQ(machine->State(), "Broken");
  EXPECT_EQ(machine->GetInt("taps"), 2);
  // The wait of 0.1 seconds holds for two frames and is over in the third.
  Wait(2);
  EXPECT_EQ(machine->State(), "Broken");
  Wait(1);
  EXPECT_EQ(machine->State(), "Off") << "its wait is over";

  machine->SetState("On");
  // Neither an unknown name nor an empty one moves the machine.
  machine->SetState("Of");
  machine->SetState("");
  EXPECT_EQ(machine->State(), "On");
  machine->Send("Reset");
  EXPECT_EQ(machine->State(), "Off");

  machine->SetState("On");
  machine->SetEnabled(false);
  machine->Send("Tap");
  EXPECT_EQ(machine->State(), "");
  machine->SetEnabled(true);
  EXPECT_EQ(machine->State(), "Off") << "it begins anew";
  // On was entered four times, twice by Tap and twice by SetState, and each entry added one.
  EXPECT_EQ(machine->GetInt("taps"), 4) << "but forgets nothing";
}

TEST_F(MachineTest, AnActionMayEndItsOwnState) {
  Play(R"(
int steps
- Idle
    to Hasty on Go
    to Round on Turn
- Hasty
    add steps=1
    SendEvent event=Away
    add steps=10
    to Idle on Away
- Round  next Around
- Around  next Round
    to Idle on Away
)");
  machine->Send("Go");
  EXPECT_EQ(machine->State(), "Idle");
  // The event is handled inside the action that sends it, so the machine is in Idle before the
  // second add is reached: 1, not 11.
  EXPECT_EQ(machine->GetInt("steps"), 1) << "what comes behind the change is left out";
  logged.clear();
  // Neither state has anything to wait for, so each leads straight on to the other. The machine
  // has to notice this, say so and return instead of hanging.
  machine->Send("Turn");
  EXPECT_EQ(logged, "lamp(Clone)/StateMachine goes from state to state for ever\n");
}

TEST_F(MachineTest, RemembersValuesOfEveryKind) {
  // This prefab takes everything from lamp and changes one variable, so 5 below must come from the
  // prefab and not from the 3 in the plan. Its name must be there before Play fills in the plan.
  Write("prefabs/other.prefab", "like lamp\nStateMachine variables=[{name=weight value={number=5}}]\n");
  Play(R"(
bool isOn=true
int height weight=3
float share=0.5
text word="good day"
Vector2 flat=(1 2)
Vector3 deep=(1 2 3)
Color paint=#FF0000
SceneObject glow=Glow
Egg egg=self
Sprite look=bright
Sprite[] looks=[dark bright]
int[] numbers=[4 5 6]
- Only
)");
  EXPECT_TRUE(machine->GetBool("isOn"));
  EXPECT_EQ(machine->GetInt("weight"), 3);
  EXPECT_EQ(machine->GetFloat("share"), 0.5f);
  EXPECT_EQ(machine->GetText("word"), "good day");
  EXPECT_EQ(machine->GetVector2("flat"), (Vector2{1, 2}));
  EXPECT_EQ(machine->GetVector3("deep"), Vector3(1, 2, 3));
  EXPECT_EQ(machine->GetColor("paint"), (Color{1, 0, 0}));
  EXPECT_EQ(machine->GetSceneObject("glow"), glow);
  EXPECT_EQ(machine->GetObject<Egg>("egg"), lamp->GetComponent<Egg>());
  EXPECT_EQ(machine->GetObject<Sprite>("look")->name, "bright");
  EXPECT_EQ(machine->GetArray("looks")->at(0).object.As<Sprite>()->name, "dark");
  EXPECT_EQ(machine->GetArray("numbers")->size(), 3u);
  EXPECT_EQ(machine->Variables().size(), 13u);

  // Asking for the wrong kind gives an empty value and converts nothing: 0.5 isn't read as a
  // number without a fraction.
  EXPECT_EQ(machine->GetInt("share"), 0) << "another kind";
  EXPECT_FALSE(machine->GetObject("gone"));
  EXPECT_EQ(machine->GetArray("gone"), nullptr);
  machine->SetInt("gone", 1);
  machine->SetInt("weight", 7);
  // The variable is declared as Egg, so an object of another class is turned away and the old one
  // kept.
  machine->SetObject("egg", machine);
  EXPECT_EQ(machine->GetInt("weight"), 7);
  EXPECT_TRUE(machine->GetObject<Egg>("egg")) << "a machine is no egg";

  auto other = Resources::Load<StateMachine>("other");
  EXPECT_EQ(other->GetInt("weight"), 5) << "also of one that was never active";
  other->SetInt("height", 2);
  SceneObject& copy = Copy(other->object);
  EXPECT_EQ(copy.GetComponent<StateMachine>()->GetInt("height"), 2);
  // References to objects inside the prefab are turned to the copy's own children; otherwise two
  // lamps would switch one glow.
  EXPECT_EQ(copy.GetComponent<StateMachine>()->GetSceneObject("glow"), copy.transform.Find("Glow")->object);
}

TEST_F(MachineTest, ActionsChangeWhatIsSeenAndHeard) {
  Write("hums.sounds", "hum .1 sin 880 fade l .003 .1 .09 gain -n -9\n");
  Write("animators/lamp.animator", "- Default\n- swing\n    Glow angle 0=0 0.2=9\n");
  // Replaces the prefab of the fixture, adding an Animator for PlayAnimation.
  Write("prefabs/lamp.prefab", R"(StateMachine plan=lamp
Egg
Ringer
SpriteRenderer sprite=dark
Animator runtimeAnimatorController=lamp
- Glow
)");
  // The list counts from 0, so index 1 is \"bright\". The transition on Never gives the random
  // event a taker, without which baking fails, and its condition is false because word is \"hey\".
  Play(R"(
int taken number=1
Sprite[] looks=[dark bright]
Sprite look
text word=hey
Color found paint=#00FF00
- Only  next Second
    TakeElement list=looks index=number to=look
    ShowSprite variable=look
    CallMethod method=Say argument=word
    WriteSetting member=Egg.shell from=paint
    ReadSetting member=SpriteRenderer.color to=found
    CopyVariable from=number to=taken
    SendRandomEvent events=[Never]
    PlaySound clip=hums/hum volume=0.5
    PlayAnimation state=swing wait=true
    to Only on Never when word=no
- Second
)");
  Wait(1);
  EXPECT_EQ(lamp->GetComponent<SpriteRenderer>()->sprite->name, "bright");
  EXPECT_EQ(lamp->GetComponent<Ringer>()->heard, "hey ");
  EXPECT_EQ(lamp->GetComponent<Egg>()->shell, (Color{0, 1, 0}));
  EXPECT_EQ(machine->GetColor("found"), Color());
  EXPECT_EQ(machine->GetInt("taken"), 1);
  auto sound = lamp->GetComponent<AudioSource>();
  EXPECT_TRUE(sound->IsPlaying());
  EXPECT_EQ(sound->volume, 0.5f);
  // The swing lasts 0.2 seconds, and wait=true keeps the state until it is over. After six frames
  // in all it is still Only; the next three leave time to move on.
  Wait(5);
  EXPECT_EQ(machine->State(), "Only");
  Wait(3);
  EXPECT_EQ(machine->State(), "Second");
}

TEST_F(MachineTest, ActionsHearEventsByNameAndAnswerQuestions) {
  Play(R"(
Egg egg=self
int cracks
- Watching
    WatchEgg egg=egg cracks=cracks event=Cracked
    to Done on Cracked
- Done
)");
  Wait(1);
  auto egg = lamp->GetComponent<Egg>();
  EXPECT_TRUE(egg->mayHatch.Ask({-1, 0}));
  EXPECT_FALSE(egg->mayHatch.Ask({1, 0}));
  // The egg's event is turned into the variable first and then into Cracked, so the new state can
  // already read the 3.
  egg->OnCracked(*egg, 3);
  EXPECT_EQ(machine->State(), "Done");
  EXPECT_EQ(machine->GetInt("cracks"), 3);
  // Leaving the state must take back both the listener and the answer, or a machine that has moved
  // on would still react to the egg.
  EXPECT_FALSE(egg->OnCracked.HasListeners());
  EXPECT_FALSE(egg->mayHatch.HasListeners());
}

TEST_F(MachineTest, ComesBackFromItsText) {
  Play(R"(
int taps
text word
SceneObject glow=Glow
int[] numbers=[1 2]
- Off
    to On on Tap
- On
)");
  machine->Send("Tap");
  machine->name = "lamp";
  machine->SetInt("taps", 7);
  machine->SetText("word", "f\u00FCr \"alle\"");
  machine->GetArray("numbers")->push_back({.number = 9});
  const std::string text = machine->ToText();

  SceneObject& empty = SceneObject::Create("Empty");
  auto& other = empty.AddComponent<StateMachine>();
  Wait(1);
  EXPECT_EQ(other.State(), "");
  // FromText brings back the plan and the values but starts in the first state. The state that was
  // current is returned, and the caller has to set it.
  const std::string state = other.FromText(text);
  EXPECT_EQ(other.State(), "Off");
  other.SetState(state);
  EXPECT_EQ(other.State(), "On");
  EXPECT_EQ(other.name, "lamp");
  EXPECT_EQ(other.GetInt("taps"), 7);
  EXPECT_EQ(other.GetText("word"), "f\u00FCr \"alle\"");
  ASSERT_EQ(other.GetArray("numbers")->size(), 3u);
  EXPECT_EQ(other.GetArray("numbers")->at(2).number, 9);
  EXPECT_FALSE(other.GetSceneObject("glow")) << "objects are not in the text";

  // Half a text is refused with an exception, and the values from the last good reading stay.
  EXPECT_ANY_THROW(other.FromText(text.substr(0, text.size() / 2)));
  EXPECT_EQ(other.GetInt("taps"), 7) << "what can't be read changes nothing";
}

TEST_F(MachineTest, ProxiesForwardWhatTheirObjectHears) {
  Play(R"(
int frames
- Off
    to On on OnTriggerBegan
- On
    add frames=1
    to On on OnLateFrame
)");
  auto& trigger = lamp->AddComponent<StateMachineTriggerStart2D>();
  trigger.SetEnabled(false);
  // The proxy is disabled, so the notice stops there. Once it is enabled the same notice leads to
  // On; with no targets given it reaches the machine on its own object.
  lamp->Send(Notice::OnTriggerBegan, *machine);
  EXPECT_NE(machine->State(), "On");
  trigger.SetEnabled(true);
  lamp->Send(Notice::OnTriggerBegan, *machine);
  EXPECT_EQ(machine->State(), "On");
  SceneObject::Create("Far").AddComponent<StateMachineLateFrame>().TargetFSMs = {machine};
  Wait(3);
  // One from the first entry and one for each of three frames: a transition to the state the
  // machine is in enters it again. This proxy sits on another object and finds the machine through
  // TargetFSMs.
  EXPECT_EQ(machine->GetInt("frames"), 4);
}

TEST_F(MachineTest, IsCheckedWhenItIsBaked) {
  // Pairs of a machine and the exact report that baking it gives, with file and line. A name close
  // to a known one is offered along with it. The last two can only be found once the machine meets
  // its prefab, so they name the prefab.
  const std::pair<const char*, const char*> cases[] = {
      {"int a\n", "lamp.machine:1: a machine needs a state\n"},
      {"int a=1.5\n- A\n", "lamp.machine:1: \"1.5\" should be a number without a fraction\n"},
      {"int a\nbool a\n- A\n", "lamp.machine:2: a is there already\n"},
      {"- A\n    to B on X\n", "lamp.machine:2: no state is called B; is it \"A\"?\n"},
      {"int taps\n- A\n    to A when tabs=1\n", "lamp.machine:3: no variable is called tabs; is it \"taps\"?\n"},
      {"int taps\n- A\n    add tabs=1\n", "lamp.machine:3: no variable is called tabs; is it \"taps\"?\n"},
      {"- A\n    SwitchObject object=glow\n", "lamp.machine:2: no variable is called glow\n"},
      {"- A\n    SwitchObjekt\n", "lamp.machine:2: no action is called SwitchObjekt; is it \"SwitchObject\"?\n"},
      {"- A\n    WaitSeconds secs=1\n", "lamp.machine:2: WaitSeconds has no member secs\n"},
      {"- A\n    SendRandomEvent events=[Tap]\n", "lamp.machine:2: nothing comes of Tap\n"},
      {"Sprite look=brigt\n- A\n", "lamp.machine:1: no picture is called brigt; is it \"bright\"?\n"},
      {"SceneObject a=Glov\n- A\n", "lamp.prefab:1: lamp needs Glov, which is not there\n"},
      {"Animator a=Glow\n- A\n", "lamp.prefab:1: lamp needs a Animator on Glow\n"},
  };
  for (auto [text, error] : cases) {
    // Each text replaces the one before it, so a report belongs to a single case.
    Write("machines/lamp.machine", text);
    EXPECT_EQ(Bake(), error) << text;
  }
}

// The machines of the gallery, run by a finger.
class MachineRoom : public PlayedRoom {
 protected:
  // Shows the part of the gallery that holds the machines and lets one frame pass, so that they
  // have begun before the first tap.
  MachineRoom() : PlayedRoom(1600, 900, "gallery") {
    Get<GalleryGuide>("Guide").Show(*FindNamed("Machines"));
    Wait(1);
  }
};

TEST_F(MachineRoom, TapsRunThem) {
  auto& toaster = Get<StateMachine>("Machines/Toaster");
  Tap(At(-6.3f, 4.3f));
  EXPECT_EQ(toaster.State(), "Down");
  Wait(45);
  EXPECT_EQ(toaster.State(), "Up");
  EXPECT_EQ(Get<WorldText>("Machines/Toaster/Count").text, "1");

  auto& light = *FindNamed("Machines/Lamp/Light");
  // The light comes on three times, and the seventh tap leaves it dark. Only the tap at the other
  // place brings it back.
  for (bool isOn : {true, false, true, false, true, false, false}) {
    Tap(At(0, 7.5f));
    EXPECT_EQ(light.IsActive(), isOn);
  }
  Tap(At(0, 4.6f));
  EXPECT_TRUE(light.IsActive()) << "mended";

  auto &duck = Get<StateMachine>("Machines/Duck"), &teddy = Get<StateMachine>("Machines/Teddy");
  Tap(At(4.4f, 1.6f));
  // The states are joined, duck first. One tap sets only the duck dancing; the teddy takes its
  // turn when the duck is still again.
  EXPECT_EQ(duck.State() + teddy.State(), "DancingWaiting");
  Wait(15);
  EXPECT_EQ(duck.State() + teddy.State(), "StillDancing");
}

}
