#include <cstdio>
#include <cstring>
#include <exception>

#include "engine/main_loop.h"
#include "engine/options.h"

int main(int count, char** arguments) {
  if (count == 2 && std::strcmp(arguments[1], "--help") == 0) {
    std::fputs(Tillory::Options::usage, stdout);
    return 0;
  }
  try {
    return Tillory::Play(Tillory::Options::Parse({arguments + 1, arguments + count}));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
