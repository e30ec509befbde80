#include "engine/services/desk.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/services/device.h"

extern char** environ;

namespace Tillory {

using namespace std::chrono_literals;

static constexpr std::chrono::milliseconds deskPatience = 15s, patienceWithForeigners = 500ms;

static std::string WindowLockOf(std::string_view package) { return Device::DataFolder(package) + "/window.lock"; }

static std::string FileOfWish(std::string_view package, Desk::Wish wish) {
  return Device::DataFolder(package) + (wish == Desk::Wish::Rest ? "/window.rest" : "/window.forward");
}

static struct flock WholeFileLock() {
  struct flock all {};
  all.l_type = F_WRLCK;
  all.l_whence = SEEK_SET;
  return all;
}

// ---- This app

// The system lets go of the lock when the app ends, however it ends.
Desk::Desk() {
  lock =
      open(WindowLockOf(Device::PackageName()).c_str(), O_RDWR | O_CREAT | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC, 0600);
  struct flock all = WholeFileLock();
  isSecond = lock >= 0 && fcntl(lock, F_OFD_SETLK, &all) != 0 && (errno == EAGAIN || errno == EACCES);
  if (!isSecond) Answer(Wish::Rest);  // that was meant for an earlier window
}

Desk::~Desk() {
  if (lock >= 0) close(lock);
}

bool Desk::IsAsked(Wish wish) const { return access(FileOfWish(Device::PackageName(), wish).c_str(), F_OK) == 0; }
void Desk::Answer(Wish wish) const { Files::Remove(FileOfWish(Device::PackageName(), wish)); }

// ---- Other apps

bool Desk::IsOpen(std::string_view package) {
  int file = open(WindowLockOf(package).c_str(), O_RDWR | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC);
  if (file < 0) return false;
  struct flock all = WholeFileLock();
  bool isHeld = fcntl(file, F_OFD_GETLK, &all) == 0 && all.l_type != F_UNLCK;
  close(file);
  return isHeld;
}

// True when the app has answered while it was worth waiting. Otherwise the wish is taken back.
template <class Question>
static bool AskApp(std::string_view package, Desk::Wish wish, Question isWorthWaiting) {
  std::string path = FileOfWish(package, wish);
  std::error_code ignored;  // shows again when the file is written
  std::filesystem::create_directories(Device::DataFolder(package), ignored);
  if (!Files::WriteUnsynced(path, "")) return false;
  auto end = std::chrono::steady_clock::now() + deskPatience;
  auto isAnswered = [&] { return access(path.c_str(), F_OK) != 0; };
  while (!isAnswered() && std::chrono::steady_clock::now() < end && isWorthWaiting()) std::this_thread::sleep_for(10ms);
  if (isAnswered()) return true;
  Files::Remove(path);
  return false;
}

bool Desk::LetRest(std::string_view package) {
  auto isOpen = [&] { return IsOpen(package); };
  return !isOpen() || AskApp(package, Wish::Rest, isOpen) || !isOpen();
}

bool Desk::BringForward(std::string_view package, const std::vector<std::string>& program, bool isForeign) {
  pid_t process = 0;
  bool hasEnded = false, hasFailed = false;
  std::chrono::steady_clock::time_point begin;
  bool isAnswered = AskApp(package, Wish::ComeForward, [&] {
    if (!process) {
      if (IsOpen(package)) return true;  // asked each time: it may be about to end
      begin = std::chrono::steady_clock::now();
      process = Start(program);
      return process != 0;
    }
    int status = 0;
    hasEnded = waitpid(process, &status, WNOHANG) == process;
    hasFailed = hasEnded && status != 0;
    return !hasEnded && !(isForeign && std::chrono::steady_clock::now() > begin + patienceWithForeigners);
  });
  if (isAnswered || (isForeign && process && !hasFailed)) return true;
  if (process && !hasEnded) kill(process, SIGKILL);  // or it would open after all, beside this one
  LogWarning(package, " doesn't come to the front");
  return false;
}

int Desk::Start(std::vector<std::string> program) {
  if (program.empty()) return 0;
  std::vector<char*> arguments;
  for (std::string& word : program) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  posix_spawnattr_t attributes;
  posix_spawnattr_init(&attributes);
  posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);  // it stays when this one ends
  pid_t process = 0;
  int error = posix_spawnp(&process, arguments[0], nullptr, &attributes, arguments.data(), environ);
  posix_spawnattr_destroy(&attributes);
  if (error) LogWarning("Can't start ", program[0]);
  return error ? 0 : process;
}

}
