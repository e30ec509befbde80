/*
 * Picks from a row the column that belongs to the selected store. Each list of four has the same
 * order: iOS, Android, paid Amazon, Amazon, and the store's number is the index into it. A list in
 * another order would compile and give one store the values of another. Where stores share a
 * column, the list repeats it.
 */
#include "services/backend/store_columns.h"

#include "engine/log.h"
#include "engine/services/device.h"
#include "engine/time/calendar.h"

namespace Tillory::Vessant {

// One of four, in the order of the stores.
template <class T>
static T OfSelectedStore(std::initializer_list<T> values, T fallback = {}) {
  // A negative number turns into a huge one here, so the single comparison below catches it too.
  auto store = static_cast<size_t>(General::SelectedStore);
  // Returned by value, since the list and its copies are gone once the caller's expression ends.
  if (store < values.size()) return values.begin()[store];
  LogInfo("### SelectedStore is incorrect!!");
  return fallback;
}

// The first store has no ending, and an unknown one gets the same empty text.
std::string General::GetPlatform() { return OfSelectedStore<std::string>({"", "_android", "_amazon_paid", "_amazon"}); }
std::string General::GetPriority() {
  return OfSelectedStore<std::string>(
      {"iOS_banner_priority", "android_banner_priority", "amazon_banner_priority_paid", "amazon_banner_priority"});
}
std::string General::GetOS() { return OfSelectedStore<std::string>({"ios", "android", "android", "android"}); }
// For an unknown store the system's name is empty, and then its version is left empty as well.
std::string General::GetOSVersion() { return GetOS().empty() ? "" : Device::SystemText(); }

std::string General::GetAppID(const games_id& row) {
  return OfSelectedStore({row.AppIDiOS, row.AppIDAndroid, row.AppIDAmazon_paid, row.AppIDAmazon});
}
std::string General::GetStoreUrl(const games_id& row) {
  return OfSelectedStore({row.ios_url, row.android_url, row.amazon_url_paid, row.amazon_url});
}
std::string General::GetBundle(const games_id& row) {
  return OfSelectedStore({row.game_bundle, row.game_bundle, row.amazon_bundle_paid, row.amazon_bundle});
}
float General::GetVersionUpdate(const games_id& row) {
  // The fallback of -1 tells an unknown store from a row whose column still holds its initial 0.
  return OfSelectedStore(
      {row.version_update, row.version_update_android, row.version_update_amazon_paid, row.version_update_amazon},
      -1.0f);
}
int32_t General::GetUpdateType(const games_id& row) {
  return OfSelectedStore(
      {row.update_type, row.update_type_android, row.update_type_amazon_paid, row.update_type_amazon}, -1);
}
std::vector<std::string> General::GetInterstitialList(const games_id& row) {
  return OfSelectedStore(
      {row.Interstitials_iOS, row.Interstitials_android, row.Interstitials_amazon_paid, row.Interstitials_amazon});
}

std::string General::GetIconURL(const cross_marketing& row) {
  return OfSelectedStore({row.image, row.image_android, row.image_android, row.image_android});
}
std::string General::GetTopImageURL(const cross_marketing& row) {
  return OfSelectedStore({row.top_image_ios, row.top_image_android, row.top_image_android, row.top_image_android});
}
std::string General::GetBannerURL(const cross_marketing& row) {
  return OfSelectedStore({row.url, row.url_android, row.url_android, row.url_android});
}
// Both Amazon stores share one date. With an unknown store the row counts as updated just now.
int64_t General::GetDateUpdate(const cross_marketing& row) {
  return OfSelectedStore({row.date_update_ios, row.date_update_android, row.date_update_amazon, row.date_update_amazon},
                         Calendar::Now());
}
// An unknown store gets false, the default of the type.
bool General::GetVisibility(const cross_marketing& row) {
  return OfSelectedStore({row.visibility_iOS, row.visibility_android, row.visibility_amazon, row.visibility_amazon});
}

}
