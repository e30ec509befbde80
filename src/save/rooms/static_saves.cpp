#include "save/rooms/static_saves.h"

#include <algorithm>

#include "engine/objects/boundary.h"
#include "save/stream/reader.h"
#include "save/stream/writer.h"

namespace Tillory::Core {

bool StaticSaves::AddListener(int32_t id, IStaticSaveTarget& target) {
  if (std::ranges::find(listeners, id, &Listener::id) != listeners.end()) return false;
  listeners.push_back({id, &target});
  HandOver(listeners.back());
  return true;
}

void StaticSaves::RemoveListener(int32_t id, const IStaticSaveTarget& target) {
  std::erase_if(listeners, [&](const Listener& each) { return each.id == id && each.target == &target; });
}

// Whoever is given its block may create or destroy others.
void StaticSaves::HandOver(Listener listener) {
  auto block = blocks.find(listener.id);
  if (block == blocks.end()) return;
  Guard(nullptr, [&, data = block->second] { listener.target->SetData(data); });
}

std::string StaticSaves::SaveData() {
  for (size_t i = 0; i < listeners.size(); ++i) {
    Guard(nullptr, [&, listener = listeners[i]] { blocks[listener.id] = listener.target->GetData(); });
  }
  FastSerializer::SerializationWriter writer;
  for (auto& [id, data] : blocks) {
    writer.Write(id);
    writer.Write(static_cast<int32_t>(data.size()));
    writer.WriteBytes(data);
  }
  return writer.Take();
}

bool StaticSaves::LoadData(std::string_view data) {
  blocks.clear();
  FastSerializer::SerializationReader reader(data);
  bool isWhole = true;
  try {
    while (reader.Left() > 0) {
      int32_t id = reader.ReadInt();
      blocks[id] = reader.ReadBytes(static_cast<size_t>(reader.ReadCount(1)));
    }
  } catch (const FastSerializer::DamagedSave&) {
    LogInfo("Unexpected end of file ", blocks.size());
    isWhole = false;
  }
  for (size_t i = 0; i < listeners.size(); ++i) HandOver(listeners[i]);
  return isWhole;
}

}
