/*
 * Fixtures for the services: rows that hold an optional row of another table, a component with a
 * list of them, and a listener that turns the events of an ad network into words. Listen hooks the
 * same handlers to interstitial and rewarded ads, so the text tells the order of events but not
 * which kind sent them.
 */
#pragma once
#include "engine/engine.h"
#include "engine/services/advertising.h"
#include "engine/services/backend.h"

namespace Tillory::Test {

struct stores : TableRow {
  std::string address;
};
struct promoted : TableRow {
  int32_t number = 0;
  std::string title;
  float priority = 0;
  bool isShown = false;
  Optional<stores> store;
};

class Promotions : public Component {
 public:
  std::vector<promoted> apps;
};

// Writes down what a network tells.
class AdEar : public Component {
 public:
  // Grows by one word and a blank per event, such as "ready opened closed "; nothing here clears
  // it.
  std::string heard;

  void Listen(AdNetwork& network) {
    network.OnInitialized.Add(*this, &AdEar::Initialized);
    for (auto* ads : {&network.interstitial, &network.rewarded}) {
      ads->OnReady.Add(*this, &AdEar::Ready);
      ads->OnOpened.Add(*this, &AdEar::Opened);
      ads->OnClosed.Add(*this, &AdEar::Closed);
      ads->OnRewarded.Add(*this, &AdEar::Rewarded);
      ads->OnNoOffers.Add(*this, &AdEar::None);
      ads->OnShowFailed.Add(*this, &AdEar::Failed);
    }
  }

 private:
  void Initialized() { heard += "initialized "; }
  void Ready() { heard += "ready "; }
  void Opened() { heard += "opened "; }
  void Closed() { heard += "closed "; }
  void Rewarded() { heard += "rewarded "; }
  void None() { heard += "none "; }
  void Failed(const std::string&) { heard += "failed "; }
};

}
