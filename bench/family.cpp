// What it costs an app that all others of the family have been played, too: "bench/run family [APP...]". Each figure is
// the median of ten runs, alone and with the family in turn. Times are those of the processor, since others may use it;
// a star marks what is over its limit.
#include <cstdio>
#include <ctime>
#include <optional>

#include "bench/started.h"
#include "core/toys/person.h"
#include "save/travel/visitors.h"

using namespace Tillory;

// Runs each app ten times on a folder of its own and ten times on one in which the whole family
// has played, and prints the medians side by side. Measure starts the app and fills these figures
// within RunApart; they travel to the main program through a small text file, are gathered by
// place and column, and end in Print. Both folders are filled before the first measured run, so
// that each start finds saves.
struct Costs {
  double start = 0, pause = 0, frame = 0, megabytes = 0, people = 0;
};
static constexpr int runs = 10, pauses = 3, frames = 300;
// The first two are allowances on top of the figure alone, the third is an absolute limit.
static constexpr double startLimit = 0.2, pauseLimit = 0.1, megabytesLimit = 300;

template <class F>
static double ProcessorSeconds(F work) {
  std::clock_t begin = std::clock();
  work();
  return static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC;
}

static Costs Measure(const AppInfo& app, const std::string& folder) {
  Costs costs;
  costs.start = ProcessorSeconds([&] { Start(app, folder); });
  // Lets the work that follows a start run out before memory and people are counted.
  for (int frame = 0; frame < 60; ++frame) Step();
  costs.megabytes = ResidentMegabytes();
  costs.people = static_cast<double>(Scene::Current().FindAll<IPerson>().size() + AwaitedVisitor::All().size());
  // Seconds for 300 frames become milliseconds for one: 1.5 seconds give 5.
  costs.frame = ProcessorSeconds([] {
                  for (int frame = 0; frame < frames; ++frame) Step();
                }) /
                frames * 1000;
  // The 45 frames after each return are part of the figure, so work that is put off until then
  // counts as well.
  costs.pause = ProcessorSeconds([] {
                  for (int pause = 0; pause < pauses; ++pause) {
                    App::Pause(true);
                    App::Pause(false);
                    for (int frame = 0; frame < 45; ++frame) Step();
                  }
                }) /
                pauses;
  return costs;
}

static void Print(double alone, double together, double limit, int decimals) {
  // The star depends on the second figure; the one alone merely serves to work out the limit.
  std::printf("%9.*f%9.*f%c", decimals, alone, decimals, together, together > limit ? '*' : ' ');
}

int main(int count, char** arguments) {
  std::string baked = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked";
  if (!Resources::Open(baked)) return 1;
  const std::string folder = std::filesystem::current_path() / Text("bench-family-", getpid());  // on a disk
  std::vector<std::string> named(arguments + 1, arguments + count);
  if (named.empty()) named = {"home", "spa", "preschool"};

  bool hasWorked = PlayAll(folder + "/together");
  std::printf("%-16s%18s %18s %18s %18s %18s\n%-16s", "", "start, s", "pause, s", "still frame, ms", "MB", "people",
              "");
  for (int column = 0; column < 5; ++column) std::printf("%9s%9s ", "alone", "with all");
  for (auto& name : named) {
    const AppInfo* app = Apps::Find(name);
    if (!app) return std::printf("\nThere is no app %s.\n", name.c_str()), 1;
    const std::string places[] = {folder + "/" + name, folder + "/together"};
    // Not measured: it leaves the saves of the app alone, as the shared folder has them already.
    hasWorked &= RunApart(*app, [&] {
      Start(*app, places[0]);
      App::Quit();
    });
    std::vector<double> all[2][5];
    for (int run = 0; run < runs; ++run) {
      // The places take turns within each run, so a slow spell of the machine strikes both alike.
      for (int place = 0; place < 2; ++place) {
        const std::string told = folder + "/costs";
        hasWorked &= RunApart(*app, [&] {
          Costs costs = Measure(*app, places[place]);
          // The order is that of the columns printed below, and the reader takes the numbers by
          // position, so all three must change together.
          std::ofstream(told) << costs.start << " " << costs.pause << " " << costs.frame << " " << costs.megabytes
                              << " " << costs.people;
        });
        std::ifstream costs(told);
        for (auto& column : all[place]) costs >> column.emplace_back();
      }
    }
    auto median = [&](int place, int column) {
      auto& values = all[place][column];
      std::ranges::sort(values);
      // The sixth of ten sorted values, the upper of the middle two.
      return values[values.size() / 2];
    };
    std::printf("\n%-16s", name.c_str());
    for (int column = 0; column < 5; ++column) {
      double alone = median(0, column);
      // Infinity stands for a column without a limit. An app that starts in 0.5 seconds alone gets
      // its star above 0.7.
      const double limits[] = {alone + startLimit, alone + pauseLimit, INFINITY, megabytesLimit, INFINITY};
      Print(alone, median(1, column), limits[column], column < 2 ? 3 : column == 2 ? 2 : 0);
    }
    std::fflush(stdout);
  }
  std::printf("\n");
  std::filesystem::remove_all(folder);
  return hasWorked ? 0 : 1;
}
