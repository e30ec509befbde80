#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Tillory {

// What the phone or tablet says of itself. A computer on a desk says how it is; lines in the file "device" of the data
// folder, such as "memory 1024", make it answer like another device. Other services have settings there too: network,
// permission, language, web, mail-..., installed, app-..., browser, store, tables, ads-...; their headers tell.
struct Device {
  // The folder that stands for the device's storage, and the app that runs.
  static void Open(std::string storage, std::string package);
  static const std::string& Storage();
  static const std::string& PackageName();
  // The app's own folder, STORAGE/Android/data/PACKAGE/files. Apps see those of one another.
  static std::string DataFolder(std::string_view package = PackageName());

  static int MemorySize();          // "memory": whole megabytes
  static int FreeSpace();           // "free": the same, where the saves lie
  static std::string SystemText();  // "system"
  static std::string AppVersion();  // "version"

  // The page where the player may change what the app is allowed. False when the device has none.
  static bool OpenAppSettings();

  // Takes over the language that the system prefers of those that the game has, unless the file says one. Only the window
  // asks for it: what is played by a script is the same everywhere.
  static void SpeakAsTheSystem();

  // What the file says, or was told since; empty when it says nothing.
  static std::string Setting(std::string_view name);
  static void Set(std::string_view name, std::string_view value);

  // What the device was asked to do and can't, or is not to do here: "link https://example.org".
  static const std::vector<std::string>& Asked();
  static void Note(std::string_view what, std::string_view which);
};

}
