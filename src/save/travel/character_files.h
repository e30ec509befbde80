#pragma once
#include <functional>
#include <memory>

#include "save/stream/writer.h"
#include "save/travel/share_item.h"

namespace Tillory::Core {

class TempFileHolder;

// Somebody as they travel.
struct Traveller {
  TYShareItem::ShareInformation infos;                 // of nobody, when the record is damaged
  std::vector<TYShareItem::ShareInformation> luggage;  // what they wear and hold, and who is on their arm
  std::string name;
  std::string drawerGroup;  // empty unless they are alone, and only wear something
  std::string record;
};
using Travellers = std::vector<std::shared_ptr<const Traveller>>;

// The people who belong to one app now, for all others to read: their records, and an index beside them. All of this is
// for holders of the family's lock.
struct CharacterFile {
  FastSerializer::SerializationWriter data, index;

  CharacterFile();
  void Add(const TYShareItem::ShareInformation& infos, std::string_view record);

  static std::string PathOf(const std::string& game);
  static std::vector<std::string> AllPaths();
  // None when the file can't be read to its end, or is of another version.
  static std::optional<Travellers> Read(const std::string& path);
  // For whoever must not take long. This app's come first.
  static void ForEach(const std::function<void(const std::string& path, Travellers& found)>& use);
  static void Write(const std::string& path, const Travellers& travellers, TempFileHolder& files);
  // Also those whom others carry. True when there were any.
  static bool TakeOut(Travellers& travellers, const std::vector<TYShareItem::ShareInformation>& people);
};

// Whatever other apps have written, it must not hold up everybody's start. A real family has a tenth of that.
inline constexpr size_t mostCharacters = 2000, largestCharacters = 64 << 20;
// Only the first ones, when all together are larger than that.
std::vector<std::string> UpTo(size_t most, std::vector<std::string> paths);
std::vector<std::string> FilesEndingIn(const std::string& folder, const char* extension);  // sorted

// Takes somebody out of the record of a room, or of who may carry them. True when they were there. A damaged record
// brings nobody back.
bool CutOutOfRecord(std::string& record, const TYShareItem::ShareInformation& who);

}
