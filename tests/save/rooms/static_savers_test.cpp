#include "save/rooms/static_savers.h"

#include "core/pool/identifier.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/behaviours/taps/click_object_animation_saver.h"
#include "save/rooms/state_machine_saver.h"
#include "save/sharing.h"
#include "tests/fixtures/baked_content.h"
#include "tests/fixtures/hex.h"
#include "tests/props/saved_props.h"

namespace Tillory::Test {

using namespace Custom;

class StaticSavers : public BakedContent {
 protected:
  StaticSavers() {
    Write("prefabs/lamp.prefab", "StateMachine plan=lamp\n");
    Write("machines/lamp.machine",
          "int count\ntext word\ntext other\nfloat heat\nVector2 place\nColor color\n"
          "- Off\n    to On on Tap\n- On\n    to Off on Tap\n");
    lamp = Place("lamp");
    TYSharing::Instance().staticSaves.LoadData({});
  }
  ~StaticSavers() override { TYSharing::Instance().staticSaves.LoadData({}); }

  template <class T>
  static T& Add(SceneObject& object, int32_t id) {
    object.SetActive(false);
    auto& saver = static_cast<T&>(object.AddComponent(ClassTable<T>::info));
    saver.ID = id;
    return saver;
  }
  static std::string Save() { return TYSharing::Instance().staticSaves.SaveData(); }
  static void Load(const std::string& data) { TYSharing::Instance().staticSaves.LoadData(data); }

  Ref<SceneObject> lamp;
};

TEST_F(StaticSavers, BringBackPlacesAndWhoIsShown) {
  SceneObject& shelf = SceneObject::Create("Shelf");
  for (int i = 4; i < 7; ++i)
    SceneObject::Create(std::to_string(i), &shelf.transform).AddComponent<TYIdentifier>().ID = i;
  Add<TransformSaver>(shelf, 1);
  Add<ChildrensActiveSaver>(shelf, 2);
  shelf.SetActive(true);
  shelf.transform.SetLocalPosition({1, 2, 0});
  shelf.transform.SetLocalScale({2, 2, 2});
  shelf.transform.SetLocalAngle(90);
  shelf.transform.Child(1).object.SetActive(false);
  std::string saved = Save();
  EXPECT_NE(
      saved.find(R"({"localPosition":{"x":1,"y":2,"z":0},"localScale":{"x":2,"y":2,"z":2},"localRotation":{"x":0)"),
      std::string::npos);
  EXPECT_NE(saved.find(R"({"ID":5,"activeSelf":false})"), std::string::npos);

  shelf.transform.SetLocalPosition({});
  shelf.transform.SetLocalScale({1, 1, 1});
  shelf.transform.SetLocalAngle(0);
  shelf.transform.Child(1).object.SetActive(true);
  shelf.transform.Child(2).object.SetActive(false);
  Load(saved);
  EXPECT_EQ(shelf.transform.LocalPosition(), (Vector3{1, 2, 0}));
  EXPECT_EQ(shelf.transform.LocalScale(), (Vector3{2, 2, 2}));
  EXPECT_NEAR(shelf.transform.LocalAngle(), 90, 0.001);
  EXPECT_FALSE(shelf.transform.Child(1).object.IsActiveSelf());
  EXPECT_TRUE(shelf.transform.Child(2).object.IsActiveSelf());
}

TEST_F(StaticSavers, BringBackSettingsButNoReferences) {
  auto& settings = lamp->AddComponent<RememberingLamp>();
  Add<TYComponentSaver>(*lamp, 1).component = settings;
  lamp->SetActive(true);
  settings.watts = 40;
  settings.word = "für";
  settings.shade = lamp;
  settings.numbers = {1, 2};
  std::string saved = Save();
  EXPECT_EQ(saved.substr(8), R"({"watts":40,"word":"f\u00fcr"})");
  settings.watts = 0;
  settings.word = "";
  Load(saved);
  EXPECT_EQ(settings.watts, 40);
  EXPECT_EQ(settings.word, "für");
  EXPECT_EQ(settings.shade, lamp);
}

TEST_F(StaticSavers, BringBackAnimations) {
  auto& animation = lamp->AddComponent<Extensions::TYEClickObjectAnimation>();
  for (int i = 0; i < 5; ++i) animation.objects.push_back(SceneObject::Create("Frame", &lamp->transform));
  animation.index = 3;
  animation.frameSpeed = 0.5f;
  animation.circularPlay = true;
  Add<ClickObjectAnimationSaver>(*lamp, 7);
  lamp->SetActive(true);
  std::string saved = Save();
  EXPECT_EQ(Hex(saved),
            WithoutSpaces("07000000 28000000 0000003F 00000000 01000000 00000000 00000000 00000000 00000000 "
                          "03000000 00000000 00000000"));
  animation.index = 0;
  Load(saved);
  EXPECT_EQ(animation.index, 3);
  EXPECT_TRUE(animation.objects[3]->IsActive());
  EXPECT_FALSE(animation.objects[0]->IsActive());
}

TEST_F(StaticSavers, LetAnimationsGoOn) {
  auto& animation = lamp->AddComponent<Extensions::TYEClickObjectAnimation>();
  for (int i = 0; i < 3; ++i) animation.objects.push_back(SceneObject::Create("Frame", &lamp->transform));
  Add<ClickObjectAnimationSaver>(*lamp, 7);
  lamp->SetActive(true);
  animation.PlayAnimation();
  std::string saved = Save();
  animation.StopAnimation();
  Load(saved);
  EXPECT_FALSE(animation.isInOriginalState());
  for (int frame = 0; frame < 20; ++frame) RunFrame(1 / 30.0);
  EXPECT_TRUE(animation.objects[2]->IsActive());
  EXPECT_FALSE(animation.isPlaying);
}

TEST_F(StaticSavers, BringBackWhatMachinesRemember) {
  auto fill = [](StateMachineSaver& saver) {
    saver.saveState = saver.saveInt = saver.saveString = saver.saveColor = true;
  };
  fill(Add<StateMachineSaver>(*lamp, 1));
  lamp->SetActive(true);
  auto machine = lamp->GetComponent<StateMachine>();
  machine->Send("Tap");
  machine->SetInt("count", 3);
  machine->SetText("word", "a");
  machine->SetText("other", "불");
  machine->SetFloat("heat", 5);
  machine->SetColor("color", {1, 0.5f, 0, 1});
  std::string saved = Save();
  EXPECT_EQ(saved.substr(8), R"({"state":"On","integers":[{"name":"count","value":3}],"boleans":[],"floats":[],)"
                             R"("strings":[{"name":"word","value":"a"},{"name":"other","value":"\ubd88"}],)"
                             R"("vector3s":[],"vector2s":[],"colors":[{"name":"color","value":)"
                             R"({"r":1,"g":0.5,"b":0,"a":1}}]})");

  // The app starts again: what was saved is there before the saver.
  DestroyNow(lamp);
  Load(saved);
  SceneObject& next = Copy(*Resources::Load<SceneObject>("lamp"));
  fill(Add<StateMachineSaver>(next, 1));
  next.SetActive(true);
  machine = next.GetComponent<StateMachine>();
  EXPECT_EQ(machine->State(), "On");
  EXPECT_EQ(machine->GetInt("count"), 3);
  EXPECT_EQ(machine->GetText("other"), "불");
  EXPECT_EQ(machine->GetFloat("heat"), 0);
  EXPECT_EQ(machine->GetColor("color").g, 0.5f);
  Wait(2);
  EXPECT_EQ(machine->State(), "On");
}

TEST_F(StaticSavers, NeedANumberOfTheirOwn) {
  SceneObject& second = SceneObject::Create("Second");
  Add<TransformSaver>(*lamp, 5);
  Add<TransformSaver>(second, 5);
  lamp->SetActive(true);
  second.SetActive(true);
  EXPECT_NE(logged.find("already contains this id 5"), std::string::npos);
  lamp->transform.SetLocalPosition({7, 0, 0});
  DestroyNow(&second);
  EXPECT_NE(Save().find(R"("x":7)"), std::string::npos) << "the first one still counts";
  Add<TransformSaver>(SceneObject::Create("Third"), 0).object.SetActive(true);
  EXPECT_NE(logged.find("  ID==0"), std::string::npos);
}

}
