#include "engine/services/courier.h"

#include <curl/curl.h>

#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace Tillory {

static bool hasCourierLeft = false;  // at exit, where somebody may still hold a request

namespace {
class CourierThread {
 public:
  CourierThread() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    connections = curl_multi_init();
    thread = std::thread([this] { Work(); });
  }
  ~CourierThread() {
    hasCourierLeft = isLeaving = true;
    WakeUp();
    thread.join();
    curl_multi_cleanup(connections);
  }

  void Take(std::shared_ptr<Errand> errand) {
    {
      std::lock_guard guard(lock);
      taken.push_back(std::move(errand));
    }
    WakeUp();
  }
  void WakeUp() { curl_multi_wakeup(connections); }

 private:
  struct Running {
    CURL* connection;
    std::shared_ptr<Errand> errand;
  };

  void Work() {
    while (!isLeaving) {
      BeginTaken();
      int busy = 0;
      curl_multi_perform(connections, &busy);
      int left = 0;
      while (CURLMsg* message = curl_multi_info_read(connections, &left)) {
        if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
      }
      for (size_t i = running.size(); i-- > 0;) {
        if (running[i].errand->isUnwanted) Forget(i);
      }
      curl_multi_poll(connections, nullptr, 0, 1000, nullptr);
    }
    while (!running.empty()) Forget(running.size() - 1);
  }

  void BeginTaken() {
    std::vector<std::shared_ptr<Errand>> fresh;
    {
      std::lock_guard guard(lock);
      fresh.swap(taken);
    }
    for (auto& errand : fresh) {
      CURL* connection = errand->isUnwanted ? nullptr : curl_easy_init();
      if (!connection) continue;
      curl_easy_setopt(connection, CURLOPT_NOSIGNAL, 1L);
      curl_easy_setopt(connection, CURLOPT_QUICK_EXIT, 1L);  // a name server that is silent doesn't hold up the end
      if (errand->Begin(connection)) {
        curl_multi_add_handle(connections, connection);
        running.push_back({connection, std::move(errand)});
      } else {
        curl_easy_cleanup(connection);
      }
    }
  }

  void End(CURL* connection, CURLcode result) {
    for (size_t i = 0; i < running.size(); ++i) {
      if (running[i].connection != connection) continue;
      curl_multi_remove_handle(connections, connection);
      if (running[i].errand->End(connection, result)) {
        curl_multi_add_handle(connections, connection);
      } else {
        Forget(i);
      }
      return;
    }
  }

  void Forget(size_t place) {
    curl_multi_remove_handle(connections, running[place].connection);
    curl_easy_cleanup(running[place].connection);
    running.erase(running.begin() + static_cast<std::ptrdiff_t>(place));
  }

  CURLM* connections;
  std::vector<Running> running;  // the thread's own
  std::mutex lock;
  std::vector<std::shared_ptr<Errand>> taken;
  std::atomic<bool> isLeaving = false;
  std::thread thread;
};
}

static CourierThread& GetCourier() {
  static CourierThread thread;
  return thread;
}

void Courier::Take(std::shared_ptr<Errand> errand) {
  if (!hasCourierLeft) GetCourier().Take(std::move(errand));
}

void Courier::Drop(Errand& errand) {
  errand.isUnwanted = true;
  if (!hasCourierLeft) GetCourier().WakeUp();
}

}
