/*
 * Leads the player from the start to one of two notices: OnRequestCompleted when saving is
 * allowed, OnDisableSave when the game goes on without it. StartUp looks at the phone's present
 * state and either acts on it at once or shows the question. From there GrantAccess turns to the
 * phone, whose reply comes back through EventProcessor's queue, while DisableSavePopUp leads to
 * ChooseYes or ChooseNo. A plain refusal shows the question again, so this goes round until the
 * permission is granted or the player gives up saving.
 */
#include "core/start/permissions.h"

#include "core/reports/event_processor.h"
#include "core/start/game_information.h"
#include "engine/content/scenes.h"
#include "engine/services/device.h"
#include "engine/services/permission.h"
#include "engine/services/preferences.h"

namespace Tillory::Services::Permissions {

static std::string_view NameOf(Permission permission) {
  return EnumTable<Permission>::info.NameOf(static_cast<int64_t>(permission));
}

// 2 is written when the permission is granted, but also when the player merely returns to the
// question, so it doesn't prove that saving is allowed.
static void SetDisableSave(int32_t value) {
  Preferences::SetInt("DisableSave", value);
  Preferences::Save();
}

std::string PermissionHandler::GetPermissionString(Permission permission) {
  // The enumerators must be spelled as Android spells them, for their names are appended: CAMERA
  // gives "android.permission.CAMERA".
  return Text("android.permission.", NameOf(permission));
}

bool PermissionHandler::IsNotPermissionBlocked() {
  return !AndroidPermissionsManager::IsPermissionBlocked(GetPermissionString(Permission::WRITE_EXTERNAL_STORAGE));
}

// ---- Whether it was asked for under this build

std::string PermissionHandler::AskedKey(Permission permission) const {
  return Text(ASKED_PERMISSION, NameOf(permission));
}
static int32_t BuildDay() {
  auto build = RuntimeGameInformations::Instance();
  // The standard counts days of the year from 0. With the 1 added, 1 January is 1 and 1 February
  // is 32, which leaves 0 for a missing build record.
  return build ? build->BuildDate().tm_yday + 1 : 0;
}

bool PermissionHandler::CheckIfPermissionIsBlocked(Permission permission) const {
  // Has tells a stored 0, from a start without build information, apart from a key that was never
  // written.
  return Preferences::GetInt(AskedKey(permission)) == BuildDay() && Preferences::Has(AskedKey(permission)) &&
         AndroidPermissionsManager::IsPermissionBlocked(GetPermissionString(_currentlyRequestedPermission));
}

void PermissionHandler::SavePrefsForAskedPermission() {
  Preferences::SetInt(AskedKey(_currentlyRequestedPermission), BuildDay());
  Preferences::Save();
}

// ---- From the start to an answer

Routine PermissionHandler::OnStarted() {
  if (!transform.ParentPointer()) Scenes::Keep(object);
  // Until then all who wait for the outcome have said so.
  co_await EndOfFrame();
  co_await EndOfFrame();
  StartUp();
}

void PermissionHandler::StartUp() {
  _currentlyRequestedPermission = Permission::WRITE_EXTERNAL_STORAGE;
  LogInfo("######## PERMISSION STARTUP");
  // The grant is looked at first, so a permission given in the phone's settings wins over an
  // earlier block.
  if (AndroidPermissionsManager::IsPermissionGranted(GetPermissionString(_currentlyRequestedPermission))) {
    LogInfo("######## PERMISSION PERMISSION GRANTED");
    OnAllow();
  } else if (CheckIfPermissionIsBlocked(_currentlyRequestedPermission)) {
    LogInfo("######## PERMISSION PERMISSION BLOCKED");
    OnDenyAndNeverAskAgain();
  } else {
    LogInfo("######## PERMISSION PERMISSION REQUEST");
    Ask("permission_popup_msg_2");
  }
}

void PermissionHandler::Ask(const std::string& message, const std::string& okText) {
  PermissionUi->ShowPopup(false, message, okText, true, "permission_popup_btn_cancel",
                          {*this, &PermissionHandler::GrantAccess}, {{*this, &PermissionHandler::DisableSavePopUp}},
                          false);
}

void PermissionHandler::GrantAccess() {
  // The phone answers on a thread of its own.
  AndroidPermissionsManager::RequestPermission(
      GetPermissionString(_currentlyRequestedPermission),
      {[](std::string_view) { EventProcessor::QueueEvent([] { instance->OnAllow(); }); },
       [](std::string_view) { EventProcessor::QueueEvent([] { instance->OnDeny(); }); },
       [](std::string_view) { EventProcessor::QueueEvent([] { instance->OnDenyAndNeverAskAgain(); }); }});
}

void PermissionHandler::OnAllow() {
  SavePrefsForAskedPermission();
  // With the permission granted from the start no popup has been needed, so there may be none
  // here. The ways that show one need PermissionUi set.
  if (PermissionUi) PermissionUi->Hide();
  // Written before the notice goes out, so that its listeners already read the new value.
  SetDisableSave(2);
  LogInfo("OnRequest completed called");
  OnRequestCompleted(true);
}

void PermissionHandler::OnDeny() {
  SavePrefsForAskedPermission();
  Ask("permission_popup_msg_1");
}

// Raises no notice itself: the preference is 1 already, but the game goes on only when the popup's
// button calls ChooseYes.
void PermissionHandler::OnDenyAndNeverAskAgain() {
  SavePrefsForAskedPermission();
  SetDisableSave(1);
  PermissionUi->ShowPopup(true, "permission_popup_msg_0", "", false, "permission_popup_btn_cancel",
                          {*this, &PermissionHandler::ChooseYes}, {}, false);
}

// "Really without saving?" Its first button says no.
void PermissionHandler::DisableSavePopUp() {
  PermissionUi->ShowPopup(false, "permission_save", "permission_no", true, "permission_yes",
                          {*this, &PermissionHandler::ChooseNo}, {{*this, &PermissionHandler::ChooseYes}}, true);
}

// Reached from two popups, the one after a lasting refusal and the one that asks whether to play
// without saving.
void PermissionHandler::ChooseYes() {
  SetDisableSave(1);
  PermissionUi->Hide();
  OnDisableSave();
}

void PermissionHandler::ChooseNo() {
  SetDisableSave(2);
  OnAllow2();
}

// Grants nothing, in spite of its name: it puts the question again, and only GrantAccess turns to
// the phone.
void PermissionHandler::OnAllow2() { Ask("permission_popup_msg_2", "permission_popup_btn_ok"); }

// ---- The phone's own settings

void PermissionHandler::OpenSettings() {
  _settingsOpened = Device::OpenAppSettings();
  if (!_settingsOpened) LogError("The settings page of the app can't be opened");
}

void PermissionHandler::OnAppFocus(bool focused) {
  if (!focused || !_settingsOpened) return;
  LogInfo("#####  Settings was opened True");
  // Cleared before the new start, so that later returns to the app don't put the question again.
  _settingsOpened = false;
  instance->StartUp();
}

}
