/*
 * Stands in for an advertisement network by acting out what the device's settings say. Initialize,
 * Load and Show each start a routine that first waits for NextFrame, and the outcome is told
 * through events. Fetch sets the loaded flag of a kind, Show uses it up, and for Mediation() each
 * showing ends by fetching the next video.
 */
#include "engine/services/advertising.h"

#include <cstdlib>

#include "engine/objects/registry.h"
#include "engine/services/device.h"
#include "engine/time/clock.h"
#include "engine/time/timed.h"

namespace Tillory {

static AdNetwork& OpenAdNetwork(const char* name) {
  AdNetwork& network = *New<AdNetwork>().release();
  network.name = name;
  return network;
}

AdNetwork& AdNetwork::Children() {
  static AdNetwork& network = OpenAdNetwork("children");
  return network;
}
AdNetwork& AdNetwork::Mediation() {
  static AdNetwork& network = OpenAdNetwork("mediation");
  return network;
}

// The spaces around both texts let whole words match only, also the first and the last one of the
// setting.
bool AdNetwork::Says(std::string_view word) const {
  return Text(" ", Device::Setting(Text("ads-", name)), " ").find(Text(" ", word, " ")) != std::string::npos;
}

bool AdNetwork::Offers(Kind kind) const { return Says(kind == Interstitial ? "interstitial" : "rewarded"); }

// An advertisement goes on while the game stands still.
static auto RealSeconds(double seconds) {
  return Until([end = Clock::RealNow() + seconds] { return Clock::RealNow() >= end; });
}

void AdNetwork::Initialize(std::string_view) { Timed::Start(Start()); }

Routine AdNetwork::Start() {
  co_await NextFrame();
  if (Says("offline")) {
    OnInitializeFailed("It can't be reached");
  } else {
    OnInitialized();
  }
  LoadVideoUnasked();
}

void AdNetwork::LoadVideoUnasked() {
  if (this == &Mediation()) Load(Rewarded);
}

void AdNetwork::Load(Kind kind) { Timed::Start(Fetch(kind)); }

Routine AdNetwork::Fetch(int kind) {
  co_await NextFrame();
  bool isThere = Offers(static_cast<Kind>(kind)) && !Says("offline");
  // OnAvailable is told only when the flag changes, the events below after every load.
  bool isNew = std::exchange(loaded[kind], isThere) != isThere;
  if (isNew) Of(kind).OnAvailable(isThere);
  if (isThere) {
    Of(kind).OnReady();
  } else if (Says("offline")) {
    Of(kind).OnLoadFailed("It can't be reached");
  } else {
    Of(kind).OnNoOffers();
  }
}

bool AdNetwork::Show(Kind kind) {
  if (!loaded[kind] || isOpen) return false;
  // Used up even if the showing fails, so another Fetch must come before the next Show.
  loaded[kind] = false;
  isOpen = true;
  Device::Note("advertisement", name);
  Timed::Start(Play(kind));
  return true;
}

Routine AdNetwork::Play(int kind) {
  Advertisements& ads = Of(kind);
  co_await NextFrame();
  if (Says("broken")) {
    isOpen = false;
    ads.OnShowFailed("It can't be shown");
    LoadVideoUnasked();
    co_return;
  }
  ads.OnOpened();
  ads.OnStarted();
  std::string setting = Device::Setting(Text("ads-", name));
  size_t seconds = setting.find("seconds=");
  // Eight is the length of "seconds=", and atof stops at the next space: "seconds=5 early" gives
  // 5.
  co_await RealSeconds(seconds == setting.npos ? 1 : std::atof(setting.c_str() + seconds + 8));
  bool isEarned = kind == Rewarded && !Says("cancel");
  if (isEarned) ads.OnEnded();
  if (isEarned && Says("early")) ads.OnRewarded();
  // Cleared before OnClosed, so that a listener can already show another one.
  isOpen = false;
  ads.OnClosed();
  ads.OnAvailable(false);
  LoadVideoUnasked();
  if (!isEarned || Says("early")) co_return;
  co_await RealSeconds(0.5);
  ads.OnRewarded();
}

}
