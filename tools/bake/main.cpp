#include <cstdio>
#include <exception>

#include "tools/bake/content.h"

// bake OUT FOLDER...: checks and bakes what lies in the folders.
int main(int count, char** arguments) {
  if (count < 3) {
    std::fprintf(stderr, "bake OUT FOLDER...\n");
    return 1;
  }
  try {
    auto errors = Tillory::BakeContent(arguments[1], {arguments + 2, arguments + count});
    for (auto& error : errors) {
      std::fprintf(stderr, "%s:%d: error: %s\n", error.file.c_str(), error.line, error.text.c_str());
    }
    return errors.empty() ? 0 : 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
