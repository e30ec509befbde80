#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Tillory::Core {

// Saves a block of bytes under a number of its own, apart from the rooms.
class IStaticSaveTarget {
 public:
  virtual ~IStaticSaveTarget() = default;
  virtual std::string GetData() = 0;
  virtual void SetData(std::string_view data) = 0;
};

// Those that live now, and what was saved by all that ever did: who comes late, or not at all this time, still has its
// block. None of them can spoil another's.
class StaticSaves {
 public:
  // Hands over what was saved under that number. False when it is taken.
  bool AddListener(int32_t id, IStaticSaveTarget& target);
  void RemoveListener(int32_t id, const IStaticSaveTarget& target);  // nothing happens if the number is another's

  std::string SaveData();
  // False when the data is damaged: what comes before the damage is loaded.
  bool LoadData(std::string_view data);

 private:
  struct Listener {
    int32_t id;
    IStaticSaveTarget* target;
  };
  void HandOver(Listener listener);

  std::vector<Listener> listeners;
  std::map<int32_t, std::string> blocks;
};

}
