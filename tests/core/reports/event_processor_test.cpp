#include "core/reports/event_processor.h"

#include <stdexcept>
#include <thread>

#include "tests/fixtures/time_fixture.h"

namespace Tillory::Test {

using EventProcessorTest = TimeTest;

TEST_F(EventProcessorTest, RunsEachActionOnceInOrder) {
  std::string done;
  auto write = [&done](char letter) { return [&done, letter] { done += letter; }; };
  std::thread([&] {
    EventProcessor::QueueEvent(write('a'));
    EventProcessor::QueueEvent([&] {
      EventProcessor::QueueEvent(write('d'));
      done += 'b';
      throw std::runtime_error("as the test wants it");
    });
  }).join();
  EventProcessor::QueueEvent(write('c'));
  Run(1);
  EXPECT_EQ(done, "");  // the scene has no processor yet
  auto& processor = Make<EventProcessor>();
  EXPECT_EQ(EventProcessor::instance, processor);
  Run(1);
  EXPECT_EQ(done, "abc");
  Run(2);
  EXPECT_EQ(done, "abcd");
}

TEST_F(EventProcessorTest, TheRunnerGoesOnUntilNothingIsLeft) {
  std::string done;
  Make<ActionRunner>();
  ActionRunner::ExecuteOnMainThread([&] {
    ActionRunner::ExecuteOnMainThread([&] { done += 'b'; });
    done += 'a';
  });
  Run(1);
  EXPECT_EQ(done, "ab");
}

}
