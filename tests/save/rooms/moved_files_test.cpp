/*
 * Checks that a group of files moves from one save to the next as a whole, whatever interrupts it.
 * The fixture writes one number into three files through TempFileHolder, and its Load first
 * finishes a move that was left half done, then tells which save the files are of. The tests stop
 * or fail a save at each step, kill the process that saves, or put odd lines into Moving.txt, the
 * list of moves. At the end, ActionQueue is checked for its order and for how it passes on a
 * failure.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/wait.h>

#include <chrono>
#include <random>
#include <stdexcept>
#include <thread>

#include "save/rooms/temporary_files.h"
#include "save/rooms/worker.h"
#include "tests/fixtures/disk.h"

namespace Tillory::Test {

// Files that belong together, as those of a house do: each save writes its number into all of them.
class MovedFilesTest : public testing::Test {
 protected:
  // The folder has its value before this body runs, as member initializers come first. The process
  // number in it keeps runs side by side apart.
  MovedFilesTest() { Begin(); }
  ~MovedFilesTest() override { std::filesystem::remove_all(folder); }

  // Starts from an empty folder with a complete save 0, so that a failed first save has an old one
  // to fall back on.
  void Begin() {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "/home");
    std::filesystem::create_directories(folder + "/farm");
    Save(0);
  }
  // False when it fails.
  bool Save(int number) {
    try {
      // An earlier save may have stopped in the middle of its moves. These have to be finished
      // before new files are added, or the two saves could mix.
      TempFileHolder::FinishMove(folder);
      TempFileHolder files(folder);
      for (auto* name : names) {
        // New contents go to a path of their own, so a return here leaves the old files untouched.
        // Only Move puts them in place.
        if (!Files::Write(files.AddFile(folder + name), std::to_string(number))) return false;
      }
      files.Move();
      return true;
    } catch (const std::exception&) {
      return false;
    }
  }
  // The save that all files are of, or -1 when they are of different ones.
  int Load() {
    EXPECT_TRUE(TempFileHolder::FinishMove(folder));
    std::set<std::string> found;
    // A set keeps equal texts once: 2, 2 and 2 give one entry and so 2, while 2, 3 and 2 give two
    // entries and so -1, which is below any finished save.
    for (auto* name : names) found.insert(Files::Read(folder + name).value_or("none"));
    return found.size() == 1 && !found.begin()->empty() ? std::atoi(found.begin()->c_str()) : -1;
  }

  static constexpr const char* names[] = {"/home/Bedroom", "/home/Kitchen", "/farm/Stable"};
  // In memory, where a sync takes no time.
  const std::string folder = Text("/dev/shm/tillory-files-", getpid());
};

TEST_F(MovedFilesTest, APowerCutLeavesAllOfOneSave) {
  for (auto aftermath : Disk::aftermaths) {
    bool wasCut = true;
    for (int step = 1; wasCut; ++step) {
      SCOPED_TRACE(Text("step ", step, ", aftermath ", static_cast<int>(aftermath)));
      Begin();
      int finished = 0;
      {
        Disk disk(folder);
        disk.failing = step;
        disk.isLast = true;
        for (int number = 1; number <= 3; ++number) {
          Save(number);
          if (!disk.IsDark()) finished = number;
        }
        // Asked before the restart, which ends the dark. When three saves got by without a cut,
        // all their steps have been tried, and the next aftermath follows.
        wasCut = disk.IsDark();
        disk.Restart(aftermath);
      }
      int found = Load();
      ASSERT_GE(found, finished);
      ASSERT_LE(found, finished + 1);
    }
  }
}

TEST_F(MovedFilesTest, AFailureLeavesTheOldOnesAndTheNextSaveWorks) {
  bool hasFailed = true;
  for (int step = 1; hasFailed; ++step) {
    SCOPED_TRACE(step);
    Begin();
    Disk disk(folder);
    disk.failing = step;
    bool isSaved = Save(1);
    // Counted before Load and the second save take steps of their own, which would make it look as
    // if the failure had been reached.
    hasFailed = disk.steps >= step;
    disk.failing = 0;
    // The result has to be exact: a save that returned false must not be completed later by the
    // FinishMove in Load.
    ASSERT_EQ(Load(), isSaved ? 1 : 0);
    ASSERT_TRUE(Save(2));
    ASSERT_EQ(Load(), 2);
    TempFileHolder::DeleteLeftovers(folder);
    // Bedroom and Kitchen are the two; a third entry would be a temporary file.
    ASSERT_EQ(std::distance(std::filesystem::directory_iterator(folder + "/home"), {}), 2) << "nothing is left over";
  }
}

TEST_F(MovedFilesTest, AProcessMayBeKilledAtAnyMoment) {
  auto& finished = *static_cast<std::atomic<int>*>(
      mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  auto begin = std::chrono::steady_clock::now();
  ASSERT_TRUE(Save(1) && Save(2));
  auto twoSaves = std::chrono::duration_cast<std::chrono::microseconds>(std::chrono::steady_clock::now() - begin);
  std::minstd_rand random(1);
  int number = 2;
  for (int i = 0; i < 200; ++i) {
    finished = number;
    pid_t process = fork();
    if (process == 0) {
      for (int next = number + 1;; ++next) {
        // Only a save that returned true is noted, so the parent may find this number or the one
        // after it.
        if (Save(next)) finished = next;
      }
    }
    // However busy the machine is, it saves again and again when it is killed.
    for (int waits = 0; finished == number && waits < 300'000; ++waits) usleep(100);
    // Kills within the time of about four saves, so that the moment may fall into writing, moving
    // or the gap between.
    std::this_thread::sleep_for(std::chrono::microseconds(random() % (2 * twoSaves.count())));
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
    ASSERT_GT(finished, number) << "its first save never ended";
    number = Load();
    ASSERT_GE(number, finished) << i;
    ASSERT_LE(number, finished + 1) << i;
  }
  munmap(&finished, sizeof finished);
}

// Any app with access to the folder can write the list of what is to be moved.
TEST_F(MovedFilesTest, OnlyWhatASaveHasLeftIsMoved) {
  std::string outside = folder + "-outside";
  Files::Write(outside + ".aaaaaaaa.new", "x");
  Files::Write(folder + "/home/letter.new", "x");
  // The first nine characters are "/dev/shm/", so the first line leads out of the folder by a
  // relative path and the second by an absolute one. Then come a name without the eight letters
  // before its ending, an empty line and a file that doesn't exist. None may be moved, and the
  // list still has to go.
  Files::Write(folder + "/Moving.txt", "../" + outside.substr(9) + ".aaaaaaaa.new\n" + outside +
                                           ".aaaaaaaa.new\nhome/letter.new\n\nhome/None.aaaaaaaa.new\n");
  EXPECT_EQ(Load(), 0);
  EXPECT_FALSE(std::filesystem::exists(outside));
  EXPECT_FALSE(std::filesystem::exists(folder + "/home/letter"));
  EXPECT_FALSE(std::filesystem::exists(folder + "/Moving.txt"));
  std::filesystem::remove(outside + ".aaaaaaaa.new");
}

TEST_F(MovedFilesTest, ALineThatCanNeverBeCarriedOutIsSkipped) {
  std::filesystem::create_directory(folder + "/farm.aaaaaaaa.new");
  std::filesystem::create_symlink("loop", folder + "/loop");
  Files::Write(folder + "/home.aaaaaaaa.new", "x");
  int number = 0;
  // Each fails in its own way: a file used as a folder, a name over the limit of 255 bytes, the
  // same as a folder, a link to itself, a folder onto one that isn't empty, and a file onto a
  // folder.
  for (std::string line : {std::string("home/Bedroom/Bed"), std::string(300, 'x'), std::string(300, 'x') + "/Bed",
                           std::string("loop/Bed"), std::string("farm"), std::string("home")}) {
    SCOPED_TRACE(line);
    std::string list = line + ".aaaaaaaa.new\n";
    ++number;
    for (auto* name : names) {
      Files::Write(folder + name + ".bbbbbbbb.new", std::to_string(number));
      // The slash is dropped because the list holds paths relative to the folder. These lines come
      // after the bad one, so they are moved only if it is passed over.
      list += Text(name + 1, ".bbbbbbbb.new\n");
    }
    Files::Write(folder + "/Moving.txt", list);
    EXPECT_EQ(Load(), number);
    EXPECT_FALSE(std::filesystem::exists(folder + "/Moving.txt"));
  }
}

TEST_F(MovedFilesTest, AListThatIsNoFileIsSetAside) {
  for (int number = 1; number <= 2; ++number) {  // the second finds the first in its way
    // A list that is still there would be a file where the folder is to go.
    ASSERT_TRUE(TempFileHolder::FinishMove(folder));
    std::filesystem::create_directories(folder + "/Moving.txt/inside");
    EXPECT_TRUE(Save(number));
    EXPECT_EQ(Load(), number);
  }
  EXPECT_TRUE(std::filesystem::exists(folder + "/Moving.txt.damaged/inside"));
}

// Neither holds the lock, and a third one tidies up meanwhile.
TEST_F(MovedFilesTest, TwoMayReplaceOneFileAtOnce) {
  // Static, so that the lambda can use it without a capture.
  static std::string path;
  path = folder + "/home/Save.json";
  Files::mayDo = [](Files::Step step, const std::string&) {
    if (step != Files::Step::Rename) return true;
    // Cleared first, or the Replace inside would call this hook again at its own rename.
    Files::mayDo = nullptr;
    EXPECT_TRUE(Files::Replace(path, "second"));
    TempFileHolder::DeleteLeftovers(Files::FolderOf(path));
    return true;
  };
  // The second is written and the folder tidied just before this one's rename. Its new file has to
  // survive that, and as its rename comes last, "first" is what stays.
  EXPECT_TRUE(Files::Replace(path, "first"));
  EXPECT_EQ(Files::Read(path), "first");

  std::string givenUp = Files::FreshName(path, Files::replacingEnding);
  Files::Write(givenUp, "third");
  // Two hours of age mark the file as given up, while the fresh one above was spared.
  std::filesystem::last_write_time(givenUp, std::filesystem::last_write_time(givenUp) - std::chrono::hours(2));
  TempFileHolder::DeleteLeftovers(folder);
  EXPECT_FALSE(std::filesystem::exists(givenUp));
}

TEST(ActionQueueTest, JobsRunInOrderUntilOneFails) {
  std::string done;
  auto write = [&](char letter) {
    // The letter is copied, as the job runs after this call has returned; done is shared and read
    // only after a Join.
    return [&done, letter] {
      std::this_thread::sleep_for(std::chrono::microseconds(100));
      done += letter;
    };
  };
  ActionQueue queue;
  queue.Join();
  for (char letter : std::string("abcdef")) queue.Add(write(letter));
  queue.Join();
  EXPECT_EQ(done, "abcdef");
  queue.Add([] { throw std::runtime_error("the disk is full"); });
  queue.Add(write('g'));
  // Join passes on what the job threw. The job for g was added after it and is dropped, so the
  // text stays as it was.
  EXPECT_THROW(queue.Join(), std::runtime_error);
  EXPECT_TRUE(queue.IsDone());
  EXPECT_EQ(done, "abcdef");
}

}
