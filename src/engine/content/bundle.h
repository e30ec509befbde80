#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace Tillory {

// Baked files in one, for an extension: a further game that an app can run. An extension has two bundles, its scenes
// and its data. What they hold can call any method, so only those are opened whose digests were baked into the app.
class Bundle {
 public:
  static constexpr std::string_view sceneFile = "scene", dataFile = "data", manifestEnding = ".manifest";
  // In the app's baked folder, with one below it for each extension's id.
  static constexpr std::string_view carriedFolder = "AssetBundles";
  // Beside that: the digest of each "ID/FILE".
  static constexpr std::string_view digestsFile = "digests";

  // Whether these are the very bytes that were baked as that file of the played app's extension.
  static bool IsGenuine(std::string_view id, std::string_view file, std::string_view bytes);
  // None unless they are. As long as anybody holds it, Resources has its assets and Scenes its scenes.
  static std::shared_ptr<const Bundle> Open(std::string_view id, std::string_view file, std::string_view bytes);
  // The one that is open, or else the one that the app carries with it, if it does.
  static std::shared_ptr<const Bundle> Find(std::string_view id, std::string_view file);
  ~Bundle();

  // One of its files; empty when it has no such.
  std::string_view File(std::string_view name) const;
  // What Scenes calls the scene that the extension begins with; empty for its data.
  std::string_view FirstScene() const { return firstScene; }

  // ---- For the baker

  using Contents = std::map<std::string, std::string, std::less<>>;
  static std::string Pack(const Contents& files, std::string_view firstScene = "");
  static std::string Digest(std::string_view bytes);    // SHA-256, in hexadecimal
  static std::string Manifest(std::string_view bytes);  // their length and digest
  static bool IsPlainName(std::string_view name);       // as an id must be: letters, digits, "-" and "_"

 private:
  Contents files;
  std::string firstScene;
};

}
