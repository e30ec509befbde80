/*
 * Starts the built program as a child process and checks how Desk launches it, finds it open,
 * calls it forward and lets it save. Test and child share a data folder, where the files they
 * leave show what happened.
 */
#include "engine/services/desk.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/log.h"
#include "engine/services/device.h"

namespace Tillory::Test {

// The real program, in a window that nobody sees.
class DeskTest : public testing::Test {
 protected:
  DeskTest() { Device::Open(folder, "tillory.caller"); }
  ~DeskTest() override {
    // The guard matters, since kill with 0 would signal the test's own process group. Waiting for
    // the child's end keeps it from writing into the folder while that is removed.
    if (process) kill(process, SIGKILL), waitpid(process, nullptr, 0);
    std::filesystem::remove_all(folder);
  }

  std::vector<std::string> Program(std::string app) const {
    std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "tillory";
    return {"env",
            "SDL_VIDEODRIVER=offscreen",
            "ALSOFT_DRIVERS=null",
            program,
            "--app",
            app,
            "--data",
            folder,
            "--size",
            "160x90@20"};
  }
  // A suffix is enough to match. Errors end the walk quietly, because the child may change the
  // folder meanwhile.
  bool Has(std::string_view file) const {
    std::error_code ignored;
    for (std::filesystem::recursive_directory_iterator at(folder, ignored), end; at != end; at.increment(ignored)) {
      if (at->path().string().ends_with(file)) return true;
    }
    return false;
  }
  // Waits up to about a minute. The question is asked once more after a success, so it has to hold
  // twice in a row.
  template <class Question>
  static bool Await(Question isSo) {
    for (int tries = 0; tries < 600 && !isSo(); ++tries) std::this_thread::sleep_for(std::chrono::milliseconds(100));
    return isSo();
  }

  const std::string folder = Text(testing::TempDir(), "tillory-desk", getpid());
  pid_t process = 0;
};

TEST_F(DeskTest, AProgramThatDoesNotComeIsNoLaunch) {
  using Words = std::vector<std::string>;
  for (auto& program : {Words{}, Words{"no-such-program"}, Words{"false"}, Words{"true"}, Program("no-such-app")})
    EXPECT_FALSE(Desk::BringForward("brightlane.mall", program)) << testing::PrintToString(program);
  EXPECT_FALSE(Has(".forward"));
  EXPECT_FALSE(Desk::BringForward("org.mail", {"false"}, true));
  EXPECT_TRUE(Desk::BringForward("org.mail", {"true"}, true)) << "a foreign one can't answer";
}

// The command given to BringForward here is one that fails, so success can only come from the
// program already running.
TEST_F(DeskTest, AnAppThatIsOpenSavesAndComesForwardButIsNotStartedAgain) {
  const std::string package = "tillory.startroom";
  EXPECT_TRUE(Desk::LetRest(package)) << "it isn't open";
  process = Desk::Start(Program("startroom"));
  ASSERT_TRUE(Await([&] { return Desk::IsOpen(package); }));
  // Until it has started it has nothing to save.
  ASSERT_TRUE(
      Await([&] { return Desk::BringForward(package, {"false"}) && Desk::LetRest(package) && Has(".roominfo"); }));

  int status = -1;
  waitpid(Desk::Start(Program("startroom")), &status, 0);
  EXPECT_EQ(status, 0) << "a second one only calls the first";
  EXPECT_TRUE(Desk::IsOpen(package));
  kill(process, SIGTERM);
  // Reaps the child before IsOpen is asked, and clears the member so that the destructor doesn't
  // signal an ended process.
  waitpid(std::exchange(process, 0), nullptr, 0);
  EXPECT_FALSE(Desk::IsOpen(package));
}

}
