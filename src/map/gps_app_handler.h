#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Tillory::Custom {

// Which apps of the family are on the device, and the way into them.
struct GPSAppHandler {
  // Asks the device anew.
  static void GetInstalledApplications();
  // By its exact name, among those that were there when the device was asked last.
  static bool CheckIfGameIsInstalled(std::string_view package);
  // Saves the game and starts that app. False, and the game goes on, when either fails.
  static bool OpenApplication(std::string_view package);

 private:
  static inline std::vector<std::string> _installedApplications;
};

}
