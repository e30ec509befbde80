#pragma once
#include "core/interface/overlays.h"

namespace Tillory::Services::Permissions {

// As the phone calls them.
enum class Permission : int32_t {
  ACCESS_COARSE_LOCATION,
  ACCESS_FINE_LOCATION,
  ADD_VOICEMAIL,
  BODY_SENSORS,
  CALL_PHONE,
  CAMERA,
  GET_ACCOUNTS,
  PROCESS_OUTGOING_CALLS,
  READ_CALENDAR,
  READ_CALL_LOG,
  READ_CONTACTS,
  READ_EXTERNAL_STORAGE,
  READ_PHONE_STATE,
  READ_SMS,
  RECEIVE_MMS,
  RECEIVE_SMS,
  RECEIVE_WAP_PUSH,
  RECORD_AUDIO,
  SEND_SMS,
  USE_SIP,
  WRITE_CALENDAR,
  WRITE_CALL_LOG,
  WRITE_CONTACTS,
  WRITE_EXTERNAL_STORAGE
};

// Asks the player whether the game may save, before it begins: the saves lie where all apps of the family see them.
// Either it is allowed then, or the player has chosen to play without saving. The preference "DisableSave" remembers
// which: 1 is without.
class PermissionHandler : public Behaviour {
 public:
  static constexpr std::string_view ASKED_PERMISSION = "ASKED_PERMISSION_";
  static Ref<PermissionHandler> Instance() { return instance; }

  Ref<IPermissionPopup> PermissionUi;
  Permission _currentlyRequestedPermission = Permission::WRITE_EXTERNAL_STORAGE;
  Event<bool> OnRequestCompleted;  // it is allowed
  Event<> OnDisableSave;           // it isn't, and the game begins all the same

  static std::string GetPermissionString(Permission permission);
  static bool IsNotPermissionBlocked();
  // A new build asks again.
  bool CheckIfPermissionIsBlocked(Permission permission) const;
  void SavePrefsForAskedPermission();

  void StartUp();
  void CheckPermissionAgain() { StartUp(); }
  void OpenSettings();

  // ---- What the phone answered
  void OnAllow();
  void OnDeny();
  void OnDenyAndNeverAskAgain();

  // ---- What the player pressed
  void GrantAccess();
  void DisableSavePopUp();
  void ChooseYes();
  void ChooseNo();
  void OnAllow2();

 private:
  void OnCreated() { instance = *this; }
  Routine OnStarted();
  void OnAppFocus(bool focused);
  void Ask(const std::string& message, const std::string& okText = "");
  std::string AskedKey(Permission permission) const;

  bool _settingsOpened = false;
  static inline Ref<PermissionHandler> instance;
};

}
