#pragma once
#include "engine/services/backend.h"

// The rows of the family's tables. Names are those of the tables and their columns; dates are seconds since 1970.
namespace Tillory::Vessant {

// An app that was started on a device.
struct games : TableRow {
  std::string user_id;
  int64_t time_stamp = 0;
  int32_t game_id = 0;
  std::string time_zone, os_version, os;
};

// An app as the stores know it. Number 1 is the home.
struct games_id : TableRow {
  int32_t game_id = 0;
  std::string url_scheme;
  std::string AppIDiOS, AppIDAndroid, AppIDAmazon, AppIDAmazon_paid;
  std::string ios_url, android_url, amazon_url, amazon_url_paid;
  std::string game_bundle, amazon_bundle, amazon_bundle_paid;
  float version_update = 0, version_update_android = 0, version_update_amazon = 0, version_update_amazon_paid = 0;
  int32_t update_type = 0, update_type_android = 0, update_type_amazon = 0, update_type_amazon_paid = 0;
  std::string update_message, update_image, yes_button, no_button;
  std::vector<std::string> Interstitials_iOS, Interstitials_android, Interstitials_amazon, Interstitials_amazon_paid;
};

// The pictures that show an app, and its place among the others.
struct PromotionRow : TableRow {
  int32_t game_id = 0;
  std::string image, image_android;              // the icon
  std::string url, url_android;                  // the small banner
  std::string top_image_ios, top_image_android;  // the big one
  int64_t date_update_ios = 0, date_update_android = 0, date_update_amazon = 0;
  int32_t iOS_banner_priority = 0, android_banner_priority = 0, amazon_banner_priority = 0;
};

struct cross_marketing : PromotionRow {
  Optional<Vessant::games_id> games_id;
  // Whether this app may show the others.
  bool visibility_iOS = false, visibility_android = false, visibility_amazon = false;
};

struct brightlane_translation : TableRow {
  std::string english, german, spanish, russian, korean, japanese, chinese_simplified, chinese_traditional;
};

// A building of the map.
struct brightlane_map : TableRow {
  std::string game_name;
  bool is_published = false;
  Optional<brightlane_translation> translation;
  Optional<Vessant::games_id> games_id;
  Optional<Vessant::cross_marketing> cross_marketing;
};

// ---- Tables of the family that the game neither reads nor writes

struct fish : TableRow {
  int32_t fish_id = 0;
  std::string name;
  bool OnPlank = false, Unlocked = false;
};

struct fishtank : TableRow {
  std::string user_id;
  std::vector<fish> fishlist;
};

struct games_id_test : games_id {};

struct cross_marketing_test : PromotionRow {
  Optional<Vessant::games_id_test> games_id_test;
};

}
