#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

namespace Tillory::Test {

// Each run has a folder of its own for testing::TempDir(), so that several can go on at once.
class TemporaryFiles : public testing::Environment {
  void SetUp() override {
    std::filesystem::create_directories(folder);
    setenv("TMPDIR", folder.c_str(), 1);
  }
  void TearDown() override {
    unsetenv("TMPDIR");
    std::filesystem::remove_all(folder);
  }
  std::string folder = testing::TempDir() + "tillory-tests-" + std::to_string(getpid());
};
[[maybe_unused]] static const auto* temporaryFiles = testing::AddGlobalTestEnvironment(new TemporaryFiles);

}
