#include "engine/services/mail.h"

#include <curl/curl.h>

#include <cstdlib>

#include "engine/services/courier.h"
#include "engine/services/device.h"

namespace Tillory {

// Everything that is needed to send one, so that the courier reads no settings.
struct Letter : Errand {
  std::string server, account, password, from, to;
  std::string content;
  size_t sent = 0;
  curl_slist* recipients = nullptr;

  ~Letter() override { curl_slist_free_all(recipients); }

  bool Begin(void* connection) override {
    recipients = curl_slist_append(nullptr, to.c_str());
    curl_easy_setopt(connection, CURLOPT_URL, server.c_str());
    curl_easy_setopt(connection, CURLOPT_PROTOCOLS_STR, "smtp");
    // Or else it ends before the login. The certificate is checked unless told otherwise.
    curl_easy_setopt(connection, CURLOPT_USE_SSL, CURLUSESSL_ALL);
    curl_easy_setopt(connection, CURLOPT_USERNAME, account.c_str());
    curl_easy_setopt(connection, CURLOPT_PASSWORD, password.c_str());
    curl_easy_setopt(connection, CURLOPT_MAIL_FROM, from.c_str());
    curl_easy_setopt(connection, CURLOPT_MAIL_RCPT, recipients);
    curl_easy_setopt(connection, CURLOPT_UPLOAD, 1L);
    curl_easy_setopt(connection, CURLOPT_READDATA, this);
    curl_easy_setopt(
        connection, CURLOPT_READFUNCTION, +[](char* to, size_t size, size_t count, void* self) -> size_t {
          auto& letter = *static_cast<Letter*>(self);
          size_t length = letter.content.copy(to, size * count, letter.sent);
          letter.sent += length;
          return length;
        });
    curl_easy_setopt(connection, CURLOPT_TIMEOUT, 60L);
    return true;
  }
  bool End(void*, int) override { return false; }
};

static std::string OneLine(std::string text) {
  std::erase_if(text, [](char c) { return c == '\r' || c == '\n'; });
  return text;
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
  std::string port = Device::Setting("mail-port");
  auto letter = std::make_shared<Letter>();
  letter->server = "smtp://" + Device::Setting("mail-host") + ":" + (port.empty() ? "26" : port);
  letter->account = Device::Setting("mail-account");
  letter->password = MailPassword();
  letter->from = OneLine(Device::Setting("mail-from"));
  letter->to = OneLine(Device::Setting("mail-to"));
  letter->content = "From: " + letter->from + "\r\nTo: " + letter->to + "\r\nSubject: " + OneLine(mail.subject) +
                    "\r\nMIME-Version: 1.0\r\nContent-Type: text/plain; charset=utf-8\r\n\r\n";
  for (char c : mail.text) {
    if (c == '\n') letter->content += '\r';
    if (c != '\r') letter->content += c;
  }
  Courier::Take(std::move(letter));
}

}
