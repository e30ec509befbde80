#pragma once
#include "services/frame/save_record.h"

namespace Tillory::Vessant {

// Another app of the family, as the selected store has it. Each icon and banner keeps the one that it shows in a file
// beside its picture; both are named after the element.
struct CrossPromoGameItem {
  struct CrossMarketing {
    int32_t gameID = 0;
    // The local paths are written for other readers. Nothing is ever read from them or written to them.
    std::string localIconURL, serverIconURL;
    std::string dateUpdate, bannerPriorityColumn;
    std::string serverBigBannerURL, localBigBannerURL;
    std::string serverSmallBannerURL, localSmallBannerURL;
    std::string updatedAt;
  };
  struct GamesID {
    int32_t gameID = 0;
    std::string schemeURL, appID;
    int32_t typeUpdate = 0;
    float versionUpdate = 0;
    std::string storeURL, bundleID, interstitialList, updatedAt;
    bool isInstalled = false;  // the device has a row for it in the table "games"
  };

  CrossMarketing crossMarketingData;
  GamesID gamesIDData;

  CrossPromoGameItem() = default;
  explicit CrossPromoGameItem(const Save& saveObj);  // as not installed

  // The same app, and nothing of it has changed.
  bool IsSameEdition(const CrossPromoGameItem& other) const;

  void SetData(const CrossPromoGameItem& cm, const std::string& uniqueID);  // all but isInstalled
  void SaveData(const std::string& uniqueID) const;
  bool LoadData(const std::string& uniqueID);  // false, and no change, when the record is missing or damaged
  static bool ExistSaveData(const std::string& uniqueID);
  static std::string PicturePath(const std::string& uniqueID);

  static constexpr std::string_view filePrefix = "brlg_";  // a reset of the game spares these
};

}
