#pragma once
#include <cstdio>
#include <string>
#include <string_view>

namespace Tillory::Test {

inline std::string Hex(std::string_view bytes) {
  std::string text;
  char two[4];
  for (unsigned char byte : bytes) {
    std::snprintf(two, sizeof two, "%02X", byte);
    text += two;
  }
  return text;
}

inline std::string WithoutSpaces(std::string text) {
  std::erase(text, ' ');
  return text;
}

}
