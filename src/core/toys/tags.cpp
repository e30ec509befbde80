/*
 * Builds tag paths from enum values and supplies the two default categories. GetDefault only lists
 * what is missing; UpdateDefault moves that list into categories.
 */
#include "core/toys/tags.h"

namespace Tillory::Core {

// Read by enum value, so the order has to match DefaultSocketTags: CharWig is 12, finds the
// thirteenth name and gives "Default\CharWig".
static constexpr std::string_view socketTagNames[] = {
    "CharSitArea", "CharStandArea", "CharSleepAreaLeft", "CharSleepAreaRight", "CharLeftHand", "CharRightHand",
    "CharShoes",   "CharHat",       "CharOutfit",        "CharNeck",           "CharMask",     "CharGlasses",
    "CharWig",     "CharAccessory", "CharGloveRight",    "CharGloveLeft"};
static constexpr std::string_view hoverTagNames[] = {"Character", "CharMouth"};

std::string TYTagsDefinitions::Path(DefaultSocketTags tag) {
  return Text(defaultSocketName, '\\', socketTagNames[static_cast<size_t>(tag)]);
}
std::string TYTagsDefinitions::Path(DefaultHoverTags tag) {
  return Text(defaultHoverName, '\\', hoverTagNames[static_cast<size_t>(tag)]);
}

bool TYTagsDefinitions::HasCategory(std::string_view name) const {
  return std::ranges::any_of(categories, [&](auto& category) { return category.name == name; });
}

std::vector<TYTagsDefinitions::TagCategory> TYTagsDefinitions::GetDefault() const {
  std::vector<TagCategory> missing;
  auto add = [&](std::string_view name, TagCategory::Type type, std::span<const std::string_view> tags) {
    // A category of that name counts as present, whatever tags it holds.
    if (HasCategory(name)) return;
    TagCategory& category = missing.emplace_back(false, std::string(name));
    category.type = type;
    for (std::string_view tag : tags) category.socketTypes.push_back({std::string(tag)});
  };
  add(defaultSocketName, TagCategory::Type::Socket, socketTagNames);
  add(defaultHoverName, TagCategory::Type::Hover, hoverTagNames);
  return missing;
}

void TYTagsDefinitions::UpdateDefault() {
  if (HasCategory(defaultSocketName)) return;
  // If only DefaultHover is there, GetDefault returns just the other one, so nothing is doubled.
  for (auto& category : GetDefault()) categories.push_back(std::move(category));
}

}
