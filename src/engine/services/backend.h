#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/json.h"

namespace Tillory {

// A row of a table that the family's apps share. What derives from it is named like its table and has its columns as
// members; a row of another table is a member `Optional<other_table>`. Some component must have a member of that type,
// or its columns aren't known.
struct TableRow {
  std::string id;         // given when it is first saved
  int64_t updatedAt = 0;  // seconds since 1970
};

// All rows, unless something is said.
struct TableQuery {
  std::string column;  // rows in which it equals this
  Value equals;
  std::string ascending;  // sorted by this column
  int limit = INT32_MAX;
  std::vector<std::string> include;  // columns whose rows come along
};

// Is done in the background:
//   TableRequest request = FamilyTables::Find<games>({.column = "user_id", .equals = name});
//   co_await request;
//   for (auto& game : request.Rows<games>()) ...
class TableRequest {
 public:
  bool IsDone() const;
  bool HasFailed() const { return !Error().empty(); }
  const std::string& Error() const;
  // What was found, in order, or the row as it was saved.
  template <class Row>
  std::vector<Row> Rows() const {
    std::vector<Row> rows(Count());
    for (size_t i = 0; i < rows.size(); ++i) ReadRow(i, ClassTable<Row>::info, &rows[i]);
    return rows;
  }

 private:
  friend struct FamilyTables;
  struct Work;
  size_t Count() const;
  void ReadRow(size_t index, const ClassInfo& type, void* row) const;

  std::shared_ptr<Work> work;
};

// The device's setting "tables" says where they are: "folder" for JSON files in the folder "tables" of its storage, or
// the address of a server (docs/makers.md). With anything else, such as "down", every request fails.
struct FamilyTables {
  static bool AreNamed();

  template <class Row>
  static TableRequest Find(TableQuery query = {}) {
    return Find(ClassTable<Row>::info, std::move(query));
  }
  template <class Row>
  static TableRequest Save(Row row) {
    return Save(ClassTable<Row>::info, &row);
  }

 private:
  static TableRequest Find(const ClassInfo& type, TableQuery query);
  static TableRequest Save(const ClassInfo& type, TableRow* row);
};

}
