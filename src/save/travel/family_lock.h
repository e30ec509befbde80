#pragma once

namespace Tillory::Core {

// The apps of the family take turns with the files that they share. Who holds the lock may take it again.
class FamilyLock {
 public:
  // Waits so many seconds for another app to finish, asking again and again.
  explicit FamilyLock(double patience, double pause = 0.005);
  ~FamilyLock();
  FamilyLock(const FamilyLock&) = delete;

  explicit operator bool() const { return isHeld; }
  bool IsTaken() const { return isTaken; }  // by another app: it may be free later

 private:
  static inline int file = -1, holders = 0;
  bool isHeld = false, isTaken = false;
};

}
