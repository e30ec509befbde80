#pragma once
#include "core/start/general.h"
#include "services/backend/records.h"

namespace Tillory::Vessant {

// All that the frame says of the device and the build, and what the selected store reads in a row.
struct General : Tillory::General {
  static std::string GetPlatform();  // what the name of its column "show" ends with
  static std::string GetPriority();  // the column that it sorts by
  static std::string GetOS();
  static std::string GetOSVersion();

  static std::string GetAppID(const games_id& row);
  static std::string GetStoreUrl(const games_id& row);
  static std::string GetBundle(const games_id& row);
  static float GetVersionUpdate(const games_id& row);
  static int32_t GetUpdateType(const games_id& row);
  static std::vector<std::string> GetInterstitialList(const games_id& row);

  static std::string GetIconURL(const cross_marketing& row);
  static std::string GetTopImageURL(const cross_marketing& row);
  static std::string GetBannerURL(const cross_marketing& row);
  static int64_t GetDateUpdate(const cross_marketing& row);
  static bool GetVisibility(const cross_marketing& row);
};

}
