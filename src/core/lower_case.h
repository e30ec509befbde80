#pragma once
#include <string>

namespace Tillory {

// For names and tags: only A to Z change.
inline std::string ToLower(std::string text) {
  for (char& letter : text) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return text;
}

}
