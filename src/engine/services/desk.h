#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Tillory {

// What a phone does by itself and a desk doesn't: each app is open once, and goes to the background before another
// comes to the front. An app in a window holds a lock in its folder. Others ask it for something by putting a file
// beside that, and it takes the file away when it has done so.
class Desk {
 public:
  enum class Wish { Rest, ComeForward };

  // ---- This app, for as long as it has its window

  Desk();
  ~Desk();
  Desk(const Desk&) = delete;

  bool IsSecond() const { return isSecond; }  // another process has this app open
  bool IsAsked(Wish wish) const;
  void Answer(Wish wish) const;

  // ---- Other apps. Each call waits for the answer, and is false when none comes.

  static bool IsOpen(std::string_view package);
  // It saves, as at a pause. One that isn't open has nothing to do.
  static bool LetRest(std::string_view package);
  // Starts the program unless the app is open. A foreign one gives no answer: it must only not fail at once.
  static bool BringForward(std::string_view package, const std::vector<std::string>& program, bool isForeign = false);

  // The program gets its arguments one by one: no shell reads them. The number of its process; 0 when it didn't start.
  static int Start(std::vector<std::string> program);

 private:
  int lock = -1;
  bool isSecond = false;
};

}
