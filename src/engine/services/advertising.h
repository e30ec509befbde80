#pragma once
#include <string>

#include "engine/content/asset.h"
#include "engine/objects/event.h"
#include "engine/objects/routine.h"

namespace Tillory {

// One kind of advertisement, and what its network tells of it, always on the main thread.
struct Advertisements {
  Event<> OnReady, OnNoOffers, OnOpened, OnStarted, OnEnded, OnClosed, OnClicked;
  Event<> OnRewarded;       // up to two seconds after it was closed, if it was seen to its end
  Event<bool> OnAvailable;  // from now on there is one, or none
  Event<const std::string&> OnLoadFailed, OnShowFailed;
};

// A network that shows advertisements between rooms, and videos that earn a reward. There is none on a desk: what
// stands here shows nothing and does what the device's settings say, "ads-children" or "ads-mediation": any of
//   interstitial rewarded      what it has
//   cancel                     videos are closed before their end
//   early                      the reward is told before the closing
//   broken                     it fails to show what it has
//   offline                    it can't be reached at the start
//   seconds=5                  how long one is open; 1 unless it is said
class AdNetwork : public Asset {
 public:
  static AdNetwork& Children();
  static AdNetwork& Mediation();  // loads its videos by itself

  enum Kind { Interstitial, Rewarded };

  Event<> OnInitialized;
  Event<const std::string&> OnInitializeFailed;
  [[not_saved]] Advertisements interstitial, rewarded;

  void Initialize(std::string_view key = {});
  void Load(Kind kind);
  bool Has(Kind kind) const { return loaded[kind]; }
  bool Offers(Kind kind) const;  // at all, though maybe not now
  // Whether there was one to show.
  bool Show(Kind kind);

 private:
  Routine Start();
  void LoadVideoUnasked();
  Routine Fetch(int kind);
  Routine Play(int kind);
  Advertisements& Of(int kind) { return kind == Interstitial ? interstitial : rewarded; }
  bool Says(std::string_view word) const;

  bool loaded[2] = {};
  bool isOpen = false;
};

}
