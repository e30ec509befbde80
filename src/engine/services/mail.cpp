#include "engine/services/mail.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <cstdlib>
#include <cstring>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/services/device.h"

namespace Tillory {

namespace {

// Everything that is needed to send one, so that the worker reads no settings.
struct Letter {
  std::string server, account, password, from, to;
  std::string content;
  size_t sent = 0;
};

std::string OneLine(std::string text) {
  std::erase_if(text, [](char c) { return c == '\r' || c == '\n'; });
  return text;
}

size_t ReadLetter(char* to, size_t size, size_t count, void* from) {
  auto& letter = *static_cast<Letter*>(from);
  size_t length = std::min(size * count, letter.content.size() - letter.sent);
  std::memcpy(to, letter.content.data() + letter.sent, length);
  letter.sent += length;
  return length;
}

class Postman {
 public:
  // What the library sets up must outlive the worker.
  Postman() { curl_global_init(CURL_GLOBAL_DEFAULT); }
  ~Postman() {
    {
      std::lock_guard guard(lock);
      isLeaving = true;
    }
    hasWork.notify_one();
    if (worker.joinable()) worker.join();
  }

  void Take(Letter letter) {
    std::lock_guard guard(lock);
    letters.push_back(std::move(letter));
    if (!worker.joinable()) worker = std::thread([this] { Work(); });
    hasWork.notify_one();
  }

 private:
  void Work() {
    std::unique_lock guard(lock);
    for (;;) {
      hasWork.wait(guard, [&] { return isLeaving || !letters.empty(); });
      if (isLeaving) return;
      Letter letter = std::move(letters.front());
      letters.pop_front();
      guard.unlock();
      Deliver(letter);
      guard.lock();
    }
  }

  void Deliver(Letter& letter) {
    CURL* connection = curl_easy_init();
    if (!connection) return;
    curl_slist* recipients = curl_slist_append(nullptr, letter.to.c_str());
    curl_easy_setopt(connection, CURLOPT_URL, letter.server.c_str());
    curl_easy_setopt(connection, CURLOPT_PROTOCOLS_STR, "smtp");
    // Or else it ends before the login. The certificate is checked unless told otherwise.
    curl_easy_setopt(connection, CURLOPT_USE_SSL, CURLUSESSL_ALL);
    curl_easy_setopt(connection, CURLOPT_USERNAME, letter.account.c_str());
    curl_easy_setopt(connection, CURLOPT_PASSWORD, letter.password.c_str());
    curl_easy_setopt(connection, CURLOPT_MAIL_FROM, letter.from.c_str());
    curl_easy_setopt(connection, CURLOPT_MAIL_RCPT, recipients);
    curl_easy_setopt(connection, CURLOPT_UPLOAD, 1L);
    curl_easy_setopt(connection, CURLOPT_READFUNCTION, ReadLetter);
    curl_easy_setopt(connection, CURLOPT_READDATA, &letter);
    curl_easy_setopt(connection, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(connection, CURLOPT_TIMEOUT, 60L);
    // The game doesn't wait for it when it ends.
    curl_easy_setopt(connection, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(connection, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(
        connection, CURLOPT_XFERINFOFUNCTION, +[](void* self, curl_off_t, curl_off_t, curl_off_t, curl_off_t) -> int {
          return static_cast<Postman*>(self)->isLeaving;
        });
    curl_easy_perform(connection);
    curl_slist_free_all(recipients);
    curl_easy_cleanup(connection);
  }

  std::mutex lock;
  std::condition_variable hasWork;
  std::deque<Letter> letters;
  std::atomic<bool> isLeaving = false;
  std::thread worker;
};

}

static std::string MailPassword() {
  const char* password = std::getenv("TILLORY_MAIL_PASSWORD");
  return password ? password : "";
}

bool Mail::IsSetUp() {
  auto isSet = [](const char* name) { return !Device::Setting(name).empty(); };
  return isSet("mail-host") && isSet("mail-account") && isSet("mail-from") && isSet("mail-to") &&
         !MailPassword().empty();
}

void Mail::Send(Mail mail) {
  if (!IsSetUp()) return;
  static Postman postman;
  std::string port = Device::Setting("mail-port");
  Letter letter{.server = "smtp://" + Device::Setting("mail-host") + ":" + (port.empty() ? "26" : port),
                .account = Device::Setting("mail-account"),
                .password = MailPassword(),
                .from = OneLine(Device::Setting("mail-from")),
                .to = OneLine(Device::Setting("mail-to"))};
  letter.content = "From: " + letter.from + "\r\nTo: " + letter.to + "\r\nSubject: " + OneLine(mail.subject) +
                   "\r\nMIME-Version: 1.0\r\nContent-Type: text/plain; charset=utf-8\r\n\r\n";
  for (char c : mail.text) {
    if (c == '\n') letter.content += '\r';
    if (c != '\r') letter.content += c;
  }
  postman.Take(std::move(letter));
}

}
