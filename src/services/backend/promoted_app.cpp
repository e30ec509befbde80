/*
 * Keeps a promoted app as a small record on disk and brings it back. One list of keys and members
 * serves both directions, so a key added there is written and read alike. The record and its
 * picture share a name made from the prefix and the element's id, which gives each id its own
 * pair. SetData takes over another app in memory only; SaveData has to follow for LoadData to find
 * it.
 */
#include "services/backend/promoted_app.h"

#include "engine/files.h"
#include "services/backend/parse_manager.h"

namespace Tillory::Vessant {

static constexpr size_t largestPromotionRecord = 64 << 10;

static std::string PromotionFile(const std::string& uniqueID, std::string_view ending) {
  return Text(ParseManager::GetLocalDataPath(), "/", CrossPromoGameItem::filePrefix, uniqueID, ending);
}

static std::optional<std::string> ReadPromotionRecord(const std::string& uniqueID) {
  return Files::Read(PromotionFile(uniqueID, ".json"), largestPromotionRecord);
}

// Every member with its key, in the order of the file.
template <class Item, class Visit>
static void VisitPromotionKeys(Item& item, Visit visit) {
  // Item is const while saving and not const while loading, so the same list hands out members to
  // read or to fill.
  auto& promotion = item.crossMarketingData;
  visit("KEY_CM_GAME_ID", promotion.gameID);
  visit("KEY_LOCAL_ICON_URL", promotion.localIconURL);
  visit("KEY_SERVER_ICON_URL", promotion.serverIconURL);
  visit("KEY_CM_DATE_UPDATE", promotion.dateUpdate);
  visit("KEY_BANNER_PRIORITY_COLUMN", promotion.bannerPriorityColumn);
  visit("KEY_SERVER_BIG_BANNER_URL", promotion.serverBigBannerURL);
  visit("KEY_LOCAL_BIG_BANNER_URL", promotion.localBigBannerURL);
  visit("KEY_SERVER_SMALL_BANNER_URL", promotion.serverSmallBannerURL);
  visit("KEY_LOCAL_SMALL_BANNER_URL", promotion.localSmallBannerURL);
  visit("KEY_CM_UPDATED_AT", promotion.updatedAt);
  auto& app = item.gamesIDData;
  visit("KEY_GID_GAME_ID", app.gameID);
  visit("KEY_URL_SCHEME", app.schemeURL);
  visit("KEY_APP_ID", app.appID);
  visit("KEY_TYPE_UPDATE", app.typeUpdate);
  visit("KEY_VERSION_UPDATE", app.versionUpdate);
  visit("KEY_STORE_URL", app.storeURL);
  visit("KEY_BUNDLE_ID", app.bundleID);
  visit("KEY_INTERSTITIAL_LIST", app.interstitialList);
  visit("KEY_GID_UPDATED_AT", app.updatedAt);
}

CrossPromoGameItem::CrossPromoGameItem(const Save& saveObj) {
  // The member's type picks the getter at compile time. A member of a fourth type would still
  // compile, but silently keep its default.
  VisitPromotionKeys(*this, [&]<class T>(const char* key, T& member) {
    if constexpr (std::is_same_v<T, int32_t>) member = Utils::GetInt(saveObj, key, 0);
    if constexpr (std::is_same_v<T, float>) member = Utils::GetFloat(saveObj, key, 0);
    if constexpr (std::is_same_v<T, std::string>) member = Utils::GetString(saveObj, key, "");
  });
}

// A newer row in either of the two tables makes another edition. Whether the app is installed
// doesn't count.
bool CrossPromoGameItem::IsSameEdition(const CrossPromoGameItem& other) const {
  return crossMarketingData.gameID == other.crossMarketingData.gameID &&
         crossMarketingData.updatedAt == other.crossMarketingData.updatedAt &&
         gamesIDData.updatedAt == other.gamesIDData.updatedAt;
}

void CrossPromoGameItem::SetData(const CrossPromoGameItem& cm, const std::string& uniqueID) {
  LogInfo("CROSS PROMO - SET DATA");
  // Must be read before the assignment below overwrites it.
  bool isInstalled = gamesIDData.isInstalled;
  *this = cm;
  gamesIDData.isInstalled = isInstalled;
  auto& paths = crossMarketingData;
  // All three name the one picture of this element: the id "icon1" gives the data path followed by
  // "/brlg_icon1.png".
  paths.localIconURL = paths.localBigBannerURL = paths.localSmallBannerURL = PicturePath(uniqueID);
  LogInfo("CROSS PROMO - END SET DATA");
}

void CrossPromoGameItem::SaveData(const std::string& uniqueID) const {
  LogInfo("CROSS PROMO - SAVE DATA");
  Save record;
  VisitPromotionKeys(*this, [&](std::string_view key, const auto& member) {
    // An empty list leaves its key out, and the constructor then falls back to the same empty
    // string.
    if (key != "KEY_INTERSTITIAL_LIST" || !gamesIDData.interstitialList.empty())
      Utils::Set(record, std::string(key), member);
  });
  // Stands outside the shared list, so LoadData has to read it by itself.
  Utils::Set(record, "KEY_IS_INSTALLED", gamesIDData.isInstalled);
  // Or else the record of the app before it would go with the new picture.
  std::string path = PromotionFile(uniqueID, ".json");
  if (!Utils::Serialize_New(path, record)) Files::Remove(path);
}

bool CrossPromoGameItem::LoadData(const std::string& uniqueID) {
  // A missing file counts as empty text, so it ends in the same check as a damaged record, before
  // any member changes.
  auto record = Utils::Deserialize_New(ReadPromotionRecord(uniqueID).value_or(""));
  if (!record) return false;
  *this = CrossPromoGameItem(*record);
  // Has to come after the assignment, which has just reset the flag to false.
  gamesIDData.isInstalled = Utils::GetBool(*record, "KEY_IS_INSTALLED", false);
  return true;
}

// True as soon as the file can be read. LoadData may still fail on what is in it.
bool CrossPromoGameItem::ExistSaveData(const std::string& uniqueID) {
  return ReadPromotionRecord(uniqueID).has_value();
}

std::string CrossPromoGameItem::PicturePath(const std::string& uniqueID) { return PromotionFile(uniqueID, ".png"); }

}
