#include "save/travel/family_lock.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstring>
#include <set>
#include <thread>

#include "core/start/game_manager.h"
#include "engine/files.h"

namespace Tillory::Core {

// The first byte of the file is locked. The system lets go of it when an app ends, however it ends.
FamilyLock::FamilyLock(double patience, double pause) {
  using namespace std::chrono;
  if (!holders) {
    std::string path = TYGameManager::SharedFolder() + "/LockFile.lock";
    auto openFile = [&] {
      errno = ENOSPC;
      if (Files::mayDo && !Files::mayDo(Files::Step::Create, path)) return -1;
      return open(path.c_str(), O_RDWR | O_CREAT | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC, 0600);
    };
    file = openFile();
    // A link stands in its place, a folder, or the file of another user.
    if (file < 0 && std::set{ELOOP, EISDIR, EACCES, EPERM, ENXIO}.contains(errno) && Files::SetAside(path))
      file = openFile();
    if (file < 0) {
      // Where nothing can be written there is still a house to be shown, and nobody who could change it meanwhile.
      if (!std::set{EROFS, ENOSPC, EDQUOT, EACCES, EPERM}.contains(errno)) return;
      LogWarning("Can't write ", path, ": ", std::strerror(errno));
      ++holders;
      isHeld = true;
      return;
    }
    struct flock firstByte {};
    firstByte.l_type = F_WRLCK;
    firstByte.l_whence = SEEK_SET;
    firstByte.l_len = 1;
    auto end = steady_clock::now() + duration<double>(patience);
    while (fcntl(file, F_OFD_SETLK, &firstByte) != 0) {
      if (errno != EAGAIN && errno != EACCES && errno != EINTR) {
        // No app can lock anything there: none has to wait for another.
        LogWarning("Can't lock ", path, ": ", std::strerror(errno));
        break;
      }
      if (steady_clock::now() >= end) {
        close(file);
        isTaken = true;
        return;
      }
      std::this_thread::sleep_for(duration<double>(pause));
    }
    [[maybe_unused]] ssize_t written = pwrite(file, "\xFF", 1, 0);  // it is the lock that counts
  }
  ++holders;
  isHeld = true;
}

FamilyLock::~FamilyLock() {
  if (isHeld && --holders == 0 && file >= 0) close(file);
}

}
