/*
 * Owns assets made while the game runs, in one map keyed by their address; the map is never
 * destroyed, so it outlasts other static objects.
 */
#include "engine/drawing/made_assets.h"

#include <unordered_map>

namespace Tillory {

static auto& AllMadeAssets() {
  static auto* all = std::make_unique<std::unordered_map<const Object*, std::unique_ptr<Asset>>>().release();
  return *all;
}

void MadeAssets::Add(std::unique_ptr<Asset> asset) {
  const Object* key = asset.get();
  AllMadeAssets()[key] = std::move(asset);
}

void MadeAssets::Release(const Object* asset) { AllMadeAssets().erase(asset); }

size_t MadeAssets::Count() { return AllMadeAssets().size(); }

}
