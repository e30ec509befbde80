#pragma once
#include <string>
#include <string_view>

namespace Tillory {

// Who hears how the player answered. Called on another thread than the main one.
struct AndroidPermissionCallback {
  using Answer = void (*)(std::string_view permission);
  Answer OnPermissionGranted, OnPermissionDenied, OnPermissionDeniedAndDontAskAgain;
};

// What the player allows the app, by names such as "android.permission.CAMERA". Off a phone all is allowed, unless the
// device's setting "permission" says "ask" (and be granted), "denied" or "blocked".
struct AndroidPermissionsManager {
  static bool IsPermissionGranted(std::string_view permission);
  static bool IsPermissionBlocked(std::string_view permission);  // asking again would not even show the question
  static void RequestPermission(std::string permission, AndroidPermissionCallback callback);
};

}
