#pragma once
#include "engine/content/asset.h"
#include "engine/engine.h"

namespace Tillory::Core {

// The tags that decide where a thing may go, by category. Components carry their tags themselves; this list is for
// whoever furnishes rooms.
class TYTagsDefinitions : public Asset {
 public:
  // What a character can sit and lie on, hold and wear.
  enum class DefaultSocketTags : int32_t {
    CharSitArea,
    CharStandArea,
    CharSleepAreaLeft,
    CharSleepAreaRight,
    CharLeftHand,
    CharRightHand,
    CharShoes,
    CharHat,
    CharOutfit,
    CharNeck,
    CharMask,
    CharGlasses,
    CharWig,
    CharAccessory,
    CharGloveRight,
    CharGloveLeft
  };
  enum class DefaultHoverTags : int32_t { Character, CharMouth };

  // A tag: its category, one backslash and its name, "Default\CharWig". Equal is what is spelled alike.
  struct SensitiveType {
    std::string name;

    bool operator==(const SensitiveType&) const = default;
    bool IsEqual(DefaultSocketTags tag) const { return name == Path(tag); }
    bool IsEqual(DefaultHoverTags tag) const { return name == Path(tag); }
    void ToDefault(DefaultSocketTags tag) { name = Path(tag); }
    void ToDefault(DefaultHoverTags tag) { name = Path(tag); }
    operator const std::string&() const { return name; }
    const std::string& ToString() const { return name; }
  };

  struct TagCategory {
    enum class Type : int32_t { Socket, Hover };

    bool editable = true;
    std::string name;
    std::vector<SensitiveType> socketTypes;  // here by their bare names
    Type type = Type::Socket;
  };

  static constexpr std::string_view defaultSocketName = "Default", defaultHoverName = "DefaultHover";

  std::vector<TagCategory> categories;

  static std::string Path(DefaultSocketTags tag);
  static std::string Path(DefaultHoverTags tag);
  std::vector<TagCategory> GetDefault() const;  // those of the two default categories that are missing
  void UpdateDefault();                         // adds them, unless "Default" is there already

 private:
  bool HasCategory(std::string_view name) const;
};

}
