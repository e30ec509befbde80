#include "engine/services/backend.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <random>

#include "engine/files.h"
#include "engine/services/courier.h"
#include "engine/services/device.h"
#include "engine/time/calendar.h"

namespace Tillory {

struct TableRequest::Work : Errand {
  std::string folder, table;
  bool isReachable;
  TableQuery query;
  Json saved;  // the row to save, if any
  Json rows = Json::array();
  std::string error;
  std::atomic<bool> isDone = false;

  // Nothing of it may lead out of the folder.
  std::string Path(const std::string& table) const {
    if (table.find_first_of("./") != table.npos) throw std::runtime_error("There is no table " + table);
    return folder + "/" + table + ".json";
  }
  Json ReadTable(const std::string& table) const {
    std::string path = Path(table);
    if (!std::filesystem::exists(path)) return Json::array();
    Json rows = Json::parse(Files::Read(path).value_or(""), nullptr, false);
    bool isTable = rows.is_array() && std::all_of(rows.begin(), rows.end(), [](auto& row) { return row.is_object(); });
    if (!isTable) throw std::runtime_error("The table " + table + " is damaged");
    return rows;
  }

  static bool Equals(const Json& json, const Value& value) {
    if (value.GetKind() == Value::Kind::Text) return json.is_string() && json == value.Text();
    if (json.is_boolean()) return value.IsNumber() && json.get<bool>() == (value.Number() != 0);
    return json.is_number() && value.IsNumber() && json.get<double>() == value.Number();
  }
  static Json ColumnOf(const Json& row, const std::string& name) { return row.value(name, Json()); }

  void FindRows() {
    for (Json& row : ReadTable(table)) {
      if (query.column.empty() || Equals(ColumnOf(row, query.column), query.equals)) rows.push_back(std::move(row));
    }
    if (!query.ascending.empty()) {
      std::stable_sort(rows.begin(), rows.end(), [&](const Json& a, const Json& b) {
        return ColumnOf(a, query.ascending) < ColumnOf(b, query.ascending);
      });
    }
    while (static_cast<int64_t>(rows.size()) > std::max(query.limit, 0)) rows.erase(rows.size() - 1);
    for (Json& row : rows) {
      for (auto& [name, value] : row.items()) {
        if (!value.is_object()) continue;
        bool isIncluded = std::find(query.include.begin(), query.include.end(), name) != query.include.end();
        value = isIncluded ? FindReferenced(value) : Json();
      }
    }
  }
  // {"table": "games_id", "id": "7"}
  Json FindReferenced(const Json& reference) const {
    for (Json& row : ReadTable(reference.value("table", ""))) {
      if (row.value("id", "") != reference.value("id", "")) continue;
      for (auto& [name, value] : row.items()) {
        if (value.is_object()) value = nullptr;
      }
      return row;
    }
    return nullptr;
  }

  void SaveRow() {
    std::filesystem::create_directories(folder);
    // Another app of the family may be at it.
    int door = open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (door >= 0) flock(door, LOCK_EX);
    std::unique_ptr<int, void (*)(int*)> lock(&door, [](int* door) { close(*door); });
    Json all = ReadTable(table);
    std::string id = saved.value("id", "");
    auto place = all.end();
    if (id.empty()) {
      std::random_device random;
      saved["id"] = std::to_string(random()) + std::to_string(random());
    } else {
      place = std::find_if(all.begin(), all.end(), [&](const Json& row) { return row.value("id", "") == id; });
    }
    if (place == all.end()) {
      all.push_back(saved);
    } else {
      place->update(saved);  // columns that the app doesn't know stay
    }
    if (!Files::Replace(Path(table), all.dump(1))) throw std::runtime_error("The table " + table + " can't be written");
    rows.push_back(saved);
  }

  bool Begin(void*) override {
    try {
      if (!isReachable) throw std::runtime_error("The tables can't be reached");
      saved.is_null() ? FindRows() : SaveRow();
    } catch (const std::exception& problem) {
      rows = Json::array();
      error = problem.what();
    }
    isDone = true;
    return false;
  }
  bool End(void*, int) override { return false; }

  static std::shared_ptr<Work> Make(const ClassInfo& type) {
    auto work = std::make_shared<Work>();
    work->folder = Device::Storage() + "/tables";
    work->table = type.ShortName();
    work->isReachable = Device::Setting("tables") != "down";
    return work;
  }
};

bool TableRequest::IsDone() const { return work->isDone; }
const std::string& TableRequest::Error() const {
  static const std::string none;
  return IsDone() ? work->error : none;
}
size_t TableRequest::Count() const { return IsDone() ? work->rows.size() : 0; }

void TableRequest::ReadRow(size_t index, const ClassInfo& type, void* row) const {
  const Json& columns = work->rows[index];
  for (const FieldInfo* field : type.allFields) {
    auto found = columns.find(field->name);
    if (found == columns.end() || found->is_null()) continue;
    try {
      FieldAccess access(*field, row);
      FromJson(*field->type, access.Get(), *found);
      access.Store();
    } catch (const std::exception& error) {
      LogWarning("The column ", field->name, " of the table ", work->table, " can't be read: ", error.what());
    }
  }
}

TableRequest FamilyTables::Find(const ClassInfo& type, TableQuery query) {
  TableRequest request;
  request.work = TableRequest::Work::Make(type);
  request.work->query = std::move(query);
  Courier::Take(request.work);
  return request;
}

TableRequest FamilyTables::Save(const ClassInfo& type, TableRow* row) {
  row->updatedAt = Calendar::Now();
  TableRequest request;
  request.work = TableRequest::Work::Make(type);
  Json& saved = request.work->saved = ToJson(type, row);
  for (const FieldInfo* field : type.allFields) {
    Json& value = saved[field->name];
    if (field->type->kind != TypeKind::OptionalRecord || !value.is_object()) continue;
    value = {{"table", field->type->element->target->ShortName()}, {"id", value.value("id", "")}};
  }
  Courier::Take(request.work);
  return request;
}

}
