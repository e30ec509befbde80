#pragma once
#include <string>

namespace Tillory {

struct Mail {
  std::string subject, text;

  // Whether the device's settings name a server, an account and the addresses: mail-host, mail-port (26 unless it is
  // set), mail-account, mail-from and mail-to. The password comes from the environment alone: TILLORY_MAIL_PASSWORD.
  static bool IsSetUp();
  // In the background; nobody hears how it went. Nothing is said to a server that can't prove who it is over an
  // encrypted connection.
  static void Send(Mail mail);
};

}
