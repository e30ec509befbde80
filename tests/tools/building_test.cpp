/*
 * Runs the build's Python scripts as programs of their own on small source trees in a temporary
 * folder. Run keeps what a script printed and returns its exit code, so tests check both the
 * verdict and the message. Several tests change a file and run the script again, to see that it
 * tells the change from what stayed the same.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <fstream>
#include <set>

#include "engine/log.h"
#include "tests/fixtures/checkout.h"

namespace Tillory::Test {

// The build's own scripts, in a folder of files that the test writes.
class BuildScripts : public testing::Test {
 protected:
  BuildScripts() { std::filesystem::create_directories(folder); }
  ~BuildScripts() override { std::filesystem::remove_all(folder); }

  void Write(const std::string& name, std::string_view text) {
    std::filesystem::create_directories((folder / name).parent_path());
    std::ofstream(folder / name) << text;
  }
  std::string Read(const std::string& name) {
    std::stringstream text;
    text << std::ifstream(folder / name).rdbuf();
    return text.str();
  }
  int Run(std::string_view script, std::string_view settings = "") {
    // The settings stand before python3, so the shell passes them on as environment variables.
    // Paths in the output are relative to the folder because of the cd, and errors land in the
    // same file as the rest. With -B Python writes no bytecode into the checkout.
    std::string command = Text("cd ", folder.string(), " && ", settings, " python3 -B ", Checkout().string(), "/tools/",
                               script, " >said 2>&1");
    int status = std::system(command.c_str());
    said = Read("said");
    return WEXITSTATUS(status);
  }
  bool Says(std::string_view text) const { return said.find(text) != std::string::npos; }

  const std::filesystem::path folder = testing::TempDir() + "building";
  std::string said;
};

TEST_F(BuildScripts, IncludesMayNotRunUpwardNorToAnotherLocation) {
  Write("src/core/a.h", "#include \"engine/b.h\"\n#include \"save/c.h\"\n");
  Write("src/locations/farm/cow.cpp", "#include \"map/d.h\"\n#include \"locations/farm/e.h\"\n");
  EXPECT_EQ(Run("includes.py src"), 0) << said;
  Write("src/save/rooms/f.cpp", "#include <vector>\n#include \"extensions/g.h\"\n");
  EXPECT_EQ(Run("includes.py src"), 1);
  EXPECT_TRUE(Says("src/save/rooms/f.cpp:2: error")) << said;
  Write("src/locations/farm/pig.h", "#include \"locations/mall/h.h\"\n");
  EXPECT_EQ(Run("includes.py src"), 1);
  // The exit code was 1 already because f.cpp still has its fault, so only this line proves that
  // pig.h was found.
  EXPECT_TRUE(Says("src/locations/farm/pig.h:1: error")) << said;
}

TEST_F(BuildScripts, AChangedFileMustCompileAlone) {
  std::string batch = (folder / "build/batches/farm.cpp").string();
  Write("src/cow.cpp", "#include <vector>\nstd::vector<int> cows;\n");
  Write("src/pig.cpp", "int pigs;\n");
  Write("build/batches/farm.cpp", "#include \"src/cow.cpp\"\n#include \"src/pig.cpp\"\n");
  // Names the same major version of clang that this test is compiled with. The batch is the only
  // thing that ninja knows, not the two files in it.
  Write("build/build.ninja",
        Text("rule compile\n  command = clang++-", __clang_major__, " -MD -c $in\nbuild farm.o: compile ", batch, "\n"));
  EXPECT_EQ(Run("alone.py ."), 0) << said;
  // Within the batch this would still compile, since cow.cpp in front of it includes vector. Alone
  // it can't.
  Write("src/pig.cpp", "std::vector<int> pigs;\n");
  // The second run sees no new change but has to fail again: a file that failed may not count as
  // checked.
  for (int run = 0; run < 2; ++run) {
    EXPECT_EQ(Run("alone.py ."), 1);
    EXPECT_TRUE(Says("src/pig.cpp: error")) << said;
    EXPECT_FALSE(Says("cow")) << said;
  }
  Write("src/pig.cpp", "#include <vector>\nstd::vector<int> pigs;\n");
  EXPECT_EQ(Run("alone.py ."), 0) << said;
}

TEST_F(BuildScripts, ClassDefinedTwiceStopsTheBuild) {
  Write("a.h", "namespace Tillory {\nclass Object {};\nclass Lamp : public Object {};\n}");
  Write("b.h", "namespace Tillory {\nclass Lamp : public Object {};\n}");
  Write("headers.txt", "a.h\nb.h\n");
  EXPECT_EQ(Run("tables.py . ."), 1);
  EXPECT_EQ(said, "b.h:2: error: Tillory::Lamp is defined in a.h:3 too\n");
}

TEST_F(BuildScripts, NewSourceChangesOneBatch) {
  std::string sources;
  for (int i = 0; i < 40; ++i) sources += Text(i % 2 ? "farm" : "mall", "=prop", i, ".cpp;");
  auto batch = [&](const std::string& list) {
    Write("list", list);
    EXPECT_EQ(Run("batches.py out 8 <list"), 0) << said;
    std::set<std::string> batches;
    // Collects what the batches hold and not their names, so a batch is the same only if its
    // content is.
    for (auto& file : std::filesystem::directory_iterator(folder / "out")) batches.insert(Read(file.path()));
    return batches;
  };
  auto before = batch(sources), after = batch("farm=a.cpp;" + sources);
  // 40 sources in batches of 8 need at least 5.
  EXPECT_GE(before.size(), 5u);
  // What remains are the batches that the new source changed.
  std::erase_if(after, [&](auto& same) { return before.contains(same); });
  EXPECT_EQ(after.size(), 1u);
}

TEST_F(BuildScripts, CrashOrEndlessTestHidesNoOtherResult) {
  // A script plays the test program: asked for a list it names five tests, otherwise it runs those
  // in its second argument, split at colons. Crash kills the whole process before the others had
  // their turn, and Hang sleeps far longer than the two seconds allowed.
  Write("tests", R"script(#!/bin/bash
[[ $* == *list_tests* ]] && exec printf 'Toys.\n  Crash\n  Roll\n  Hang\n  Break\n  Bounce\n'
for name in $(tr : ' ' <<<"${2#*=}"); do
  echo "[ RUN      ] $name"
  case $name in
    *Crash) kill -KILL $$ ;;
    *Hang) sleep 100 ;;
    *Break) echo "[  FAILED  ] $name (0 ms)" ;;
    *) echo "[       OK ] $name (0 ms)" ;;
  esac
done
)script");
  std::filesystem::permissions(folder / "tests", std::filesystem::perms::owner_all);
  EXPECT_EQ(Run("run_tests.py ./tests", "TEST_SECONDS=2 TEST_SHARE=1"), 1);
  EXPECT_TRUE(Says("Failed: Toys.Break\nFailed: Toys.Crash\nFailed: Toys.Hang\n2 passed, 3 failed\n")) << said;
}

}
