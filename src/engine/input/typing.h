#pragma once
#include <string>

namespace Tillory {

// What comes from the keyboard while somebody wants text.
struct Typing {
  static void Begin();  // phones show their keyboard
  static void End();
  // Since the last time. "\b" is the key that takes a letter away, "\n" the one that ends a line.
  static std::string Take();
  // From the window.
  static void Add(std::string_view text);
};

}
