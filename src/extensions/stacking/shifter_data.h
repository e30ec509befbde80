#pragma once
#include "core/sockets/socket_tag.h"
#include "core/start/manager.h"

namespace Tillory::Extensions {

class TYEDraggableShifter;

// All shifters, and who sits where in them. A shifter is a set of places, its modules, that each socket of one tag
// offers to the toys that name it (TYEDraggableShifter): five crayons in a cup, four clips in the hair.
//
// There is one for all apps, managers/shifters. Toys save their indices and travel with them: add only at the ends.
class TYEShifterDataHolder : public ManagerSingleton<TYEShifterDataHolder> {
 public:
  struct Shifter;
  struct ShifterSocketData {
    TYTagsDefinitions::SensitiveType tag;
    bool discard = false;
  };
  struct ShifterModule {
    Vector2 position;  // from the socket
    float rotation = 0;
    float scale = 1;
    FlipDirection flip = FlipDirection::None;
    std::vector<ShifterSocketData> disableSockets;  // only stored

    void Apply(TYEDraggableShifter& item, const Shifter& shifter, const Ref<TYSocket>& socket) const;
    void Update(TYEDraggableShifter& item, const Ref<TYSocket>& socket) const;  // only its place and pose
  };
  struct Shifter {
    enum class OrderingStyle : int32_t { Nearest, Sequential, Random };

    int32_t uniqueID = 0;
    std::string name;
    OrderingStyle orderingStyle = OrderingStyle::Nearest;
    bool keepInSocket = true;  // or else its toys sit beside the socket, which stays free for others
    TYTagsDefinitions::SensitiveType socketTag;
    std::vector<ShifterModule> modules;
  };
  struct [[not_saved]] ShifterReference {
    int32_t module = -1, shifter = -1;
    Ref<TYEDraggableShifter> draggableShifter;
    Ref<TYSocket> socket;
  };

  int32_t maxID = 0;  // only stored
  std::vector<Shifter> shifters;

  bool IsValidShifter(int index) const { return index >= 0 && index < std::ssize(shifters); }
  bool GetIfValidShifterAndNode(int shifter, int module) const;
  int GetIndexByID(int id) const;  // or -1
  const Shifter* GetShifterByName(std::string_view name) const;

  // Shifters and modules go by their indices; -1 is none.
  bool IsShifterFull(const TYSocket& socket, int shifter) const;
  bool IsEmptyNode(const TYSocket& socket, int shifter, int module) const;
  int GetNearestEmptyNode(const TYSocket& socket, int shifter, const TYDraggableObject& draggable) const;
  int GetSequentialEmptyNode(TYSocket& socket, int shifter);
  int GetRandomEmptyNode(const TYSocket& socket, int shifter) const;
  void SequentialReorder(TYSocket& socket, int shifter);  // closes the gaps

  std::optional<ShifterReference> AddDraggableShifterToList(TYEDraggableShifter& item, TYSocket& socket, int shifter);
  void UpdateDraggableShifter(TYEDraggableShifter& item);
  void RemoveDraggableShifterFromEntireList(TYEDraggableShifter& item);

  // From a save to the next load toys lie beside their sockets, so that those don't take them back as they do others.
  void RemoveDraggableShifterBeforeSave(TYEDraggableShifter& item);
  void AddDraggableShifterToListAfterLoad(TYEDraggableShifter& item, const Ref<TYSocket>& socket, int shifter,
                                          int module);
  void OnBeforeSave() { inited = false; }
  void OnAfterLoad();

  void HandleAwake() override;
  void HandleDisable() override;

 private:
  std::vector<int> EmptyNodes(const TYSocket& socket, int shifter) const;
  const ShifterModule& ModuleAt(int shifter, int module) const;

  std::vector<ShifterReference> list;
  bool inited = false;  // since the last load
};

}
