#include "core/reports/error_mail.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <thread>

#include "core/reports/logging.h"
#include "core/start/game_manager.h"
#include "engine/services/device.h"
#include "tests/fixtures/time_fixture.h"

namespace Tillory::Test {

// A mail server that offers a login, but no encryption, and keeps what it is told.
class OpenMailServer {
 public:
  OpenMailServer() {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    if (bind(door, reinterpret_cast<sockaddr*>(&address), size) == 0 && listen(door, 9) == 0 &&
        getsockname(door, reinterpret_cast<sockaddr*>(&address), &size) == 0)
      port = ntohs(address.sin_port);
    thread = std::thread([this] {
      for (int guest; (guest = accept(door, nullptr, nullptr)) >= 0; close(guest), ++guests) Serve(guest);
    });
  }
  ~OpenMailServer() { Close(); }
  void Close() {
    shutdown(door, SHUT_RDWR);
    if (thread.joinable()) thread.join();
    close(std::exchange(door, -1));
  }

  int port = 0;
  std::atomic<int> guests = 0;
  std::string heard;  // to be read when it is closed

 private:
  void Serve(int guest) {
    auto say = [&](std::string_view text) { return send(guest, text.data(), text.size(), MSG_NOSIGNAL) > 0; };
    say("220 open\r\n");
    char text[512];
    for (ssize_t size; (size = read(guest, text, sizeof text)) > 0;) {
      std::string_view command(text, static_cast<size_t>(size));
      heard += command;
      if (command.starts_with("EHLO")) {
        say("250-open\r\n250 AUTH PLAIN LOGIN\r\n");
      } else if (command.starts_with("QUIT")) {
        say("221 bye\r\n");
        return;
      } else {
        say("250 yes\r\n");
      }
    }
  }

  int door = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  std::thread thread;
};

class ErrorMailTest : public TimeTest {
 protected:
  ErrorMailTest() {
    setenv("TILLORY_MAIL_PASSWORD", "sesame", 1);
    Set("mail-host", "127.0.0.1");
    Set("mail-port", std::to_string(server.port));
    Set("mail-account", "game");
    Set("mail-from", "game@example.org");
    Set("mail-to", "maker@example.org");
    Set("network", "local");
    Set("memory", "1000");
    SceneObject::Create("Game").AddComponent<TYGameManager>();
  }
  ~ErrorMailTest() override {
    unsetenv("TILLORY_MAIL_PASSWORD");
    for (auto& name : settings) Device::Set(name, "");
  }
  void Set(const std::string& name, const std::string& value) {
    Device::Set(name, value);
    settings.push_back(name);
  }
  bool WaitForGuests(int count) {
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (server.guests < count && std::chrono::steady_clock::now() < end)
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    return server.guests >= count;
  }

  std::vector<std::string> settings;
  OpenMailServer server;
};

TEST_F(ErrorMailTest, EachErrorIsMailedOnceAndNoPasswordIsToldInTheOpen) {
  Ref<Logger> logger = Logger::Instance();
  LogError("The kettle fell");
  LogError("The kettle fell");
  LogWarning("The kettle is hot");
  LogInfo("The kettle is warm");
  logger->LogReceived("Nobody knows where", "", LogLevel::Error);
  TYCDebugLogDisplayer::flagWriter = false;
  TYCDebugLogDisplayer::OwnPrinterError("Nobody is told");
  TYCDebugLogDisplayer::flagWriter = true;
  Device::Set("network", "mobile");
  LogError("The pan fell");
  Device::Set("network", "local");
  ASSERT_TRUE(WaitForGuests(1));
  LogError("The pan fell");  // and now it can be told
  ASSERT_TRUE(WaitForGuests(2));
  Device::Set("mail-host", "");
  LogError("The lid fell");
  Device::Set("mail-host", "127.0.0.1");
  LogError("The lid fell again");
  ASSERT_TRUE(WaitForGuests(3));
  server.Close();
  EXPECT_EQ(server.guests, 3);
  EXPECT_NE(server.heard.find("EHLO"), std::string::npos);
  for (const char* secret : {"AUTH", "sesame", "c2VzYW1l", "MAIL", "kettle"})
    EXPECT_EQ(server.heard.find(secret), std::string::npos) << server.heard;
}

TEST_F(ErrorMailTest, ASecondOneDoesNotHearItself) {
  ASSERT_TRUE(Logger::Instance());
  static int heard;
  heard = 0;
  auto before = ObserveLog([](LogLevel, std::string_view) { ++heard; });
  Ref<SceneObject> second = SceneObject::Create("Second");
  second->AddComponent<Logger>();
  LogError("The kettle fell");
  DestroyNow(second);
  LogError("The pan fell");
  ObserveLog(before);
  EXPECT_EQ(heard, 2);
}

TEST_F(ErrorMailTest, TellsWhereItIsCalled) {
  static std::string heard;
  auto before = ObserveLog([](LogLevel, std::string_view text) { heard = text; });
  Logger::StatusLog();
  ObserveLog(before);
  EXPECT_TRUE(
      heard.starts_with("Status == Type:Tillory::Test::ErrorMailTest_TellsWhereItIsCalled_Test"
                        " Method:TestBody Line:"))
      << heard;
}

}
