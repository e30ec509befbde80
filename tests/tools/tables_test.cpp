/*
 * Compares the tables made from class headers with what the headers declare, calls methods by name
 * through them, and runs the generator itself on small headers. The first two tests read the
 * tables of the Wagon prop that are built into the program. The last two go through ReadHeader,
 * which writes a header to a temporary folder, starts the Python script on it and returns what it
 * prints.
 */
#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "engine/objects/scene.h"
#include "tests/fixtures/checkout.h"
#include "tests/props/table_props.h"

namespace Tillory::Test {

// Keeps the order of the entries, so the expectations below also fail when members merely change
// places.
template <class Names>
static std::string Joined(const Names& entries) {
  std::string all;
  for (auto& entry : entries) all += (all.empty() ? "" : " ") + std::string(entry.name);
  return all;
}

TEST(Tables, HoldWhatTheHeaderSays) {
  const ClassInfo& wagon = ClassInfo::Of<Wagon>();
  EXPECT_EQ(wagon.name, "Tillory.Test.Wagon");
  EXPECT_EQ(wagon.priority, -5);
  EXPECT_EQ(Joined(wagon.fields), "a b c stops gear cargo dust tickets OnMoved next operator length place");
  EXPECT_EQ(Joined(wagon.methods), "Length SetLength Turn Brake CancelCalls Weigh Shift Keep");
  std::string unsaved;
  for (auto& field : wagon.fields) {
    if (!field.saved) unsaved += Text(field.name, " ");
  }
  EXPECT_EQ(unsaved, "dust next operator ") << "members of a class that isn't saved aren't either";

  const EnumInfo& gear = *wagon.FindField("gear")->type->enumeration;
  EXPECT_EQ(gear.name, "Tillory.Test.Wagon+Gear");
  EXPECT_EQ(gear.Find("Fast")->value, 8);
  const ClassInfo& cargo = *wagon.FindField("cargo")->type->target;
  // Has to stop the test on a mismatch, since the next line reads the third entry.
  ASSERT_EQ(cargo.allFields.size(), 3u);
  EXPECT_EQ(cargo.allFields[2]->name, "weight") << "its own first, then its base's";
}

TEST(Tables, CallsFindTheirMethod) {
  Scene scene("Test");
  // The scene lives only as long as this test, so the one before is put back at the end. The
  // checks between are EXPECTs, which don't leave the test early as an ASSERT would.
  Scene* before = &Scene::Current();
  Scene::SetCurrent(&scene);
  auto& wagon = SceneObject::Create("Wagon").AddComponent<Wagon>();
  struct Case {
    const char* method;
    Value argument;
    float a, length;
    Wagon::Gear gear;
  };
  // One wagon goes through all the rows, so each row also expects what earlier ones left: the 45
  // from the second Turn stays in a to the end, and the length of 0 after CancelCalls still holds
  // after Shift. Their order matters.
  for (auto& [method, argument, a, length, gear] : {
           Case{"Turn", {}, 10, 2, Wagon::Gear::Slow},
           Case{"Turn", 45, 45, 2, Wagon::Gear::Slow},
           Case{"Brake", {}, 45, 0.5f, Wagon::Gear::Slow},
           Case{"Brake", 3, 45, 3, Wagon::Gear::Slow},
           Case{"SetLength", 1, 45, 1, Wagon::Gear::Slow},
           Case{"CancelCalls", 1, 45, 0, Wagon::Gear::Slow},
           Case{"Shift", Wagon::Gear::Fast, 45, 0, Wagon::Gear::Fast},
       }) {
    SCOPED_TRACE(method);
    EXPECT_TRUE(Call(wagon, method, argument));
    EXPECT_EQ(wagon.a, a);
    EXPECT_EQ(wagon.Length(), length);
    EXPECT_EQ(wagon.gear, gear);
  }
  // An unknown method is answered with false, but an argument that doesn't fit a known one throws.
  EXPECT_FALSE(Call(wagon, "Honk", 1));
  EXPECT_THROW(Call(wagon, "Turn", "left"), std::exception);
  Scene::SetCurrent(before);
}

// What the generator says of a header.
static std::string ReadHeader(const std::filesystem::path& folder, std::string_view text) {
  std::filesystem::create_directories(folder);
  // The stream is a temporary that closes at the end of the statement, so the text is written
  // before the time is set and the script starts.
  std::ofstream(folder / "prop.h") << text;
  std::filesystem::last_write_time(folder / "prop.h", {});  // the second time nothing has changed
  std::ofstream(folder / "headers.txt") << "prop.h\n";
  auto script = Checkout() / "tools/tables.py";
  // Errors are sent into the same pipe as normal output, as popen reads only the latter.
  std::string command = Text("python3 ", script.string(), " ", folder.string(), " ", folder.string(), " 2>&1");
  std::unique_ptr<FILE, int (*)(FILE*)> pipe(popen(command.c_str(), "r"), pclose);
  // Holds at most 2000 bytes; a longer report would be cut there, and an exact comparison with it
  // would fail.
  std::string said(2000, '\0');
  said.resize(fread(said.data(), 1, said.size(), pipe.get()));
  return said;
}

TEST(Tables, RefuseWhatWouldGetLost) {
  auto folder = std::filesystem::path(testing::TempDir()) / "tillory-tables";
  std::string said = ReadHeader(folder, R"(namespace Tillory {
class Object { public: int weight; };
class Fine : public Object { public: int size; };
class Same : public Object { public: int weight; };
class Hash : public Object { public: int Aa; int BB; };
class Mark : public Object { public: [[key("weight")]] int heavy; };
class Toy : public Object { virtual void OnCreated(); void OnFrame(); };
class Ball : public Toy { void OnCreated() override; void OnFrame(); };
class Drum : public Object { void OnStart(); void OnTapped(); };
})");
  std::filesystem::remove_all(folder);
  EXPECT_EQ(said,
            "prop.h:4: error: weight: prop.h:2 has a member weight of the same name\n"
            "prop.h:5: error: BB: prop.h:5 has a member Aa of the same number, so one needs another name\n"
            "prop.h:6: error: weight: prop.h:2 has a member weight of the same name\n"
            "prop.h:8: error: OnFrame: that of Toy would no longer be called: make it virtual, override it, and call "
            "it from here\n"
            "prop.h:9: error: nobody calls OnStart; is it OnStarted?\n");
}

TEST(Tables, RememberHeadersAsTheyWereRead) {
  auto folder = std::filesystem::path(testing::TempDir()) / "tillory-templates";
  // The folder stays between the runs, so the second meets the same header with the same time. It
  // has to be as silent as the first, also about a base that is a template.
  for (int run : {1, 2}) {
    SCOPED_TRACE(run);
    EXPECT_EQ(ReadHeader(folder, R"(namespace Tillory {
class Object {};
template <class T> class Shared : public Object { public: int weight; };
class Prop : public Shared<int> {};
})"),
              "");
  }
  std::filesystem::remove_all(folder);
}

}
