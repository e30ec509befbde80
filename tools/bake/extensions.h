#pragma once
#include "tools/bake/content_apps.h"

namespace Tillory {

// The list of assets that Resources reads: those of an extension's folder, or with none those of no extension.
void PutEntries(const ContentFiles& files, std::string_view extensionFolder, ByteWriter& index);

// Further games of an app. Each is written like an app of its own, and baked into two bundles.
class ExtensionBaker {
 public:
  ExtensionBaker(std::string out, ContentFiles& files, const std::vector<ContentApp>& apps, Faults& faults)
      : out(std::move(out)), files(files), apps(apps), faults(faults) {}

  // When all apps are read.
  void Check();
  // Bakes the extensions' own, and takes them out of the lists.
  void BakeOwn(std::vector<PictureSource>& pictures, std::vector<SoundSource>& sounds, const BakeCache& cache);
  // The bundles of an app's extensions, and their digests. Returns what the app calls their scenes.
  std::vector<std::string> Write(const ContentApp& host) const;

 private:
  // Pages and sounds wait there for the next bake, outside of what the game gets.
  std::string WorkFolder(const ContentApp& extension) const { return out + "-extensions/" + extension.name; }
  std::string PackData(const ContentApp& extension) const;

  std::string out;
  ContentFiles& files;
  const std::vector<ContentApp>& apps;
  Faults& faults;
};

}
