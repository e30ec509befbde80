#include <fstream>

#include "tests/fixtures/all_rooms.h"
#include "tests/fixtures/checkout.h"
#include "tests/fixtures/sweeps.h"

namespace Tillory::Test {

static std::string SweepSetting(const char* name, const char* usual) {
  return std::getenv(name) ? std::getenv(name) : usual;
}

// Each day another sample has its turn.
static int SampleOfToday() { return static_cast<int>(std::time(nullptr) / 86400); }

static std::vector<AppRoom> RoomsOfTheGame() {
  auto all = AllRooms();
  std::erase_if(all, [](auto& each) { return !std::filesystem::exists(Checkout() / "content/apps" / each.app); });
  return all;
}

class Swept : public Sweeps, public testing::WithParamInterface<AppRoom> {
 protected:
  Swept() : Sweeps(GetParam().app) {}

  // What is still to be mended there, as it was found last: a key, and after " # " what is wrong.
  std::set<std::string> ReadKnown() const {
    std::set<std::string> known;
    std::ifstream lines(list);
    for (std::string line; std::getline(lines, line);) {
      if (!line.starts_with('#')) known.insert(line.substr(0, line.find(" # ")));
    }
    return known;
  }
  void WriteKnown(const std::vector<Finding>& findings) const {
    std::filesystem::remove(list);
    if (findings.empty()) return;
    std::filesystem::create_directories(list.parent_path());
    std::ofstream out(list);
    out << "# Work to do: what a child stumbles over in this room. ../README.md tells more.\n";
    for (auto& finding : findings) out << finding.Key() << " # " << finding.text << "\n";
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

TEST_P(Swept, HoldsNoNewSurprise) {
  std::string mode = SweepSetting("SWEEPS", "sample"), seed = SweepSetting("SWEEP_SEED", "");
  bool isSample = mode == "sample";
  Extent extent{.only = SweepSetting("SWEEP_ONLY", ""), .known = {}};
  extent.seed = seed.empty() ? SampleOfToday() : std::stoi(seed);
  auto known = ReadKnown();
  if (isSample) extent.turns = std::stoi(SweepSetting("SWEEP_TURNS", "4")), extent.known = known;

  auto found = Search(GetParam().room, extent);
  std::string picture = found.empty() ? "" : Draw(found);
  if (mode == "list") return WriteKnown(found);
  std::string again = Text("SWEEPS=", mode, " SWEEP_SEED=", extent.seed);
  for (size_t i = 0; i < found.size(); ++i) {
    if (known.erase(found[i].Key()) == 0)
      ADD_FAILURE() << found[i].Key() << "\n  " << found[i].text << "\n  Number " << i + 1 << " in " << picture
                    << "\n  Again: " << again << " ./test --gtest_filter='*"
                    << testing::UnitTest::GetInstance()->current_test_info()->name()
                    << "'\n  More about it: tests/apps/known/README.md";
  }
  if (isSample) return;
  for (auto& key : known) {
    if (extent.only.empty() || key.starts_with(extent.only + " "))
      ADD_FAILURE() << key << "\n  is fine again: SWEEPS=list ./test --gtest_filter='*"
                    << testing::UnitTest::GetInstance()->current_test_info()->name() << "' takes it off the list";
  }
}

INSTANTIATE_TEST_SUITE_P(Rooms, Swept, testing::ValuesIn(RoomsOfTheGame()), [](auto& info) {
  std::string name = info.param.app + "_" + info.param.room;
  std::ranges::replace(name, '-', '_');
  return name;
});

}
