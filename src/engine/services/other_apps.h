#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Tillory {

// What lies outside of the app: others on the device, the store, the web. They are opened only while somebody plays in
// a window, and programs only when the device's settings name them; otherwise the device notes what it was asked for.
struct OtherApps {
  // The names of all packages, in the device's order: its setting "installed", or else the family's own.
  static std::vector<std::string> Installed();
  // Before the save that goes with a launch: if that app is open in a window of its own, it saves first and rests, as
  // it would long have on a phone. False when it can't be launched.
  static bool PrepareLaunch(std::string_view package);
  // Starts the app of exactly this name, or brings it to the front; this one's window then closes after the frame.
  // False when there is no such other app, or it doesn't start. The setting "app-PACKAGE" names the program, with what
  // it is told; the family's own need none.
  static bool Launch(std::string_view package);
  // The setting "store" is what comes before the id in the address of an app's page.
  static bool OpenStorePage(std::string_view id);
  // A page of the web, http or https. The setting "browser" names the program. Both are false without their settings,
  // and when the program doesn't start.
  static bool OpenLink(std::string_view address);
};

}
