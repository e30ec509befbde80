/*
 * Finds and saves rows of tables, either in JSON files in the device's storage or on a server
 * through curl. Find and Save fill a Work and hand it to Courier. Begin does the whole job for the
 * folder, or prepares the connection whose answer End then reads. What is thrown on the way
 * becomes the error text of the request. Its readers show nothing until isDone is set, then
 * ReadRow turns a row of JSON into a record.
 */
#include "engine/services/backend.h"

#include <curl/curl.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <random>
#include <thread>

#include "engine/files.h"
#include "engine/services/courier.h"
#include "engine/services/device.h"
#include "engine/services/network.h"
#include "engine/time/calendar.h"

namespace Tillory {

// Make, Find and Save fill it before Courier takes it. From then on its fields belong to the
// errand until isDone is set, so nothing may be changed from outside after the handing over.
struct TableRequest::Work : Errand {
  std::string folder, table;
  std::string place;                 // as the setting has it
  std::vector<std::string> headers;  // they hold the key: never into the log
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
  static bool IsTable(const Json& rows) {
    return rows.is_array() && std::all_of(rows.begin(), rows.end(), [](auto& row) { return row.is_object(); });
  }
  Json ReadTable(const std::string& table) const {
    std::string path = Path(table);
    // A table without a file is an empty one, which lets the first SaveRow create it. A file that
    // holds anything but an array of objects throws instead, so that saving can't overwrite it.
    if (!std::filesystem::exists(path)) return Json::array();
    Json rows = ParseJson(Files::Read(path, Files::largestList).value_or(""));
    if (!IsTable(rows)) throw std::runtime_error("The table " + table + " is damaged");
    return rows;
  }

  // Kinds aren't mixed: the text "7" doesn't equal the number 7. A boolean is compared with
  // whether the number is other than zero, so true equals 1 and false equals 0. A missing column
  // is null and equals nothing.
  static bool Equals(const Json& json, const Value& value) {
    if (value.GetKind() == Value::Kind::Text) return json.is_string() && json == value.Text();
    if (json.is_boolean()) return value.IsNumber() && json.get<bool>() == (value.Number() != 0);
    return json.is_number() && value.IsNumber() && json.get<double>() == value.Number();
  }
  static Json ColumnOf(const Json& row, const std::string& name) { return row.value(name, Json()); }

  // The order matters: the rows are filtered, sorted, then cut to the limit, so the lowest ones
  // stay, and references are looked up only for those. A limit of zero or less leaves no row.
  void FindRows() {
    for (Json& row : ReadTable(table)) {
      if (query.column.empty() || Equals(ColumnOf(row, query.column), query.equals)) rows.push_back(std::move(row));
    }
    if (!query.ascending.empty()) {
      // Rows without the column come first, as null sorts below every other kind of JSON value.
      // Equal ones keep their order in the file.
      std::stable_sort(rows.begin(), rows.end(), [&](const Json& a, const Json& b) {
        return ColumnOf(a, query.ascending) < ColumnOf(b, query.ascending);
      });
    }
    while (static_cast<int64_t>(rows.size()) > std::max(query.limit, 0)) rows.erase(rows.size() - 1);
    for (Json& row : rows) {
      for (auto& [name, value] : row.items()) {
        if (!value.is_object()) continue;
        bool isIncluded = std::find(query.include.begin(), query.include.end(), name) != query.include.end();
        // A reference that wasn't asked for becomes null, which ReadTableColumns skips.
        value = isIncluded ? FindReferenced(value) : Json();
      }
    }
  }
  // {"table": "games_id", "id": "7"}
  Json FindReferenced(const Json& reference) const {
    // References within the found row are set to null, so including goes one level deep and can't
    // run in circles. An id that isn't in the table gives null too.
    for (Json& row : ReadTable(reference.value("table", ""))) {
      if (row.value("id", "") != reference.value("id", "")) continue;
      for (auto& [name, value] : row.items()) {
        if (value.is_object()) value = nullptr;
      }
      return row;
    }
    return nullptr;
  }

  // The table is read only once the lock is held, and written before it is let go. Otherwise rows
  // that another app saves in between would be lost.
  void SaveRow() {
    std::filesystem::create_directories(folder);
    // Another app of the family may be at it.
    int door = open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    // Closing the file also gives up the lock. This stands before the waiting, so that the file is
    // closed too when that throws.
    std::unique_ptr<int, void (*)(int*)> lock(&door, [](int* door) { close(*door); });
    // A hundred waits of 10 ms make about one second, then the request fails rather than hang.
    for (int tries = 0; door >= 0 && flock(door, LOCK_EX | LOCK_NB) != 0; ++tries) {
      if (tries == 100) throw std::runtime_error("Another app holds the tables");
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    Json all = ReadTable(table);
    std::string id = saved.value("id", "");
    auto old = all.end();
    if (id.empty()) {
      std::random_device random;
      // The new id goes into saved, and with it into rows, where the app can read it.
      saved["id"] = std::to_string(random()) + std::to_string(random());
    } else {
      old = std::find_if(all.begin(), all.end(), [&](const Json& row) { return row.value("id", "") == id; });
    }
    // An id that the table doesn't have is no error: the row is added under it.
    if (old == all.end()) {
      all.push_back(saved);
    } else {
      old->update(saved);  // columns that the app doesn't know stay
    }
    if (!Files::Replace(Path(table), all.dump(1))) throw std::runtime_error("The table " + table + " can't be written");
    // This is the row as it was sent, without the columns that only the file knows.
    rows.push_back(saved);
  }

  // ---- On a server

  std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> sentHeaders{nullptr, curl_slist_free_all};
  std::string answer;

  // Whole numbers get no decimal point, and 0.1 stays "0.1" where 17 digits would show its
  // rounding error.
  static std::string Digits(double number) {
    char text[32];
    std::snprintf(text, sizeof text, "%.15g", number);
    return text;
  }
  // Looking for 3 in the column level with a limit of 10 gives "?column=level&equals=3&limit=10".
  // INT32_MAX stands for no limit and isn't sent. Each included column gets an "include" of its
  // own.
  std::string Parameters(void* connection) const {
    std::string text;
    auto add = [&](std::string_view name, const std::string& value) {
      std::unique_ptr<char, decltype(&curl_free)> coded(
          curl_easy_escape(connection, value.c_str(), static_cast<int>(value.size())), curl_free);
      text += Text(text.empty() ? "?" : "&", name, "=", coded ? coded.get() : "");
    };
    if (!query.column.empty()) {
      add("column", query.column);
      add("equals", query.equals.IsNumber() ? Digits(query.equals.Number()) : std::string(query.equals.Text()));
    }
    if (!query.ascending.empty()) add("ascending", query.ascending);
    if (query.limit != INT32_MAX) add("limit", Text(query.limit));
    for (const std::string& column : query.include) add("include", column);
    return text;
  }

  // Only prepares the transfer. Curl keeps bare pointers to the header list and to answer, so both
  // are members that live as long as the Work.
  void AskServer(void* connection) {
    if (!Network::IsSafe(place)) throw std::runtime_error("The tables can't be reached");
    if (Network::IsOnDevice(place)) curl_easy_setopt(connection, CURLOPT_PROXY, "");
    for (const std::string& header : headers) {
      if (Files::HasControlCharacter(header)) throw std::runtime_error("The id or the key of the tables is damaged");
      sentHeaders.reset(curl_slist_append(sentHeaders.release(), header.c_str()));
    }
    std::string address = Text(place, place.ends_with('/') ? "" : "/", table, Parameters(connection));
    curl_easy_setopt(connection, CURLOPT_URL, address.c_str());
    curl_easy_setopt(connection, CURLOPT_HTTPHEADER, sentHeaders.get());
    // Curl copies this text, so the temporary may go. Setting it also turns the request into a
    // POST.
    if (!saved.is_null()) curl_easy_setopt(connection, CURLOPT_COPYPOSTFIELDS, saved.dump().c_str());
    curl_easy_setopt(connection, CURLOPT_TIMEOUT, 30L);
    curl_easy_setopt(connection, CURLOPT_WRITEDATA, &answer);
    curl_easy_setopt(
        connection, CURLOPT_WRITEFUNCTION, +[](char* from, size_t, size_t count, std::string* answer) -> size_t {
          // Taking fewer bytes than were offered makes curl break off the transfer, and End then
          // gets an error result.
          if (answer->size() + count > Files::largestList) return 0;
          answer->append(from, count);
          return count;
        });
  }

  void ReadAnswer(void* connection, CURLcode result) {
    if (result != CURLE_OK) throw std::runtime_error(curl_easy_strerror(result));
    long status = 0;
    curl_easy_getinfo(connection, CURLINFO_RESPONSE_CODE, &status);
    if (status < 200 || status >= 300) throw std::runtime_error(Text("The server answered with ", status));
    rows = ParseJson(answer);
    // Saving is answered with a single row. Wrapped in an array, it passes the same check and is
    // read like found ones.
    if (!saved.is_null()) rows = Json::array({rows});
    if (!IsTable(rows)) throw std::runtime_error("The server's answer is damaged");
  }

  // ---- Either

  // True when the step goes on with the connection.
  template <class Step>
  bool Try(Step step) {
    // isDone must be set last: whoever sees it true reads rows and error without any other lock.
    // After a failure no half-read rows are left.
    try {
      if (step()) return true;
    } catch (const std::exception& problem) {
      rows = Json::array();
      error = problem.what();
    }
    isDone = true;
    return false;
  }
  bool Begin(void* connection) override {
    return Try([&] {
      if (place != "folder") return AskServer(connection), true;
      // The folder needs no connection, so the request is done when Begin returns.
      saved.is_null() ? FindRows() : SaveRow();
      return false;
    });
  }
  bool End(void* connection, int result) override {
    return Try([&] { return ReadAnswer(connection, static_cast<CURLcode>(result)), false; });
  }

  // The settings and the key are copied here, so the errand itself never asks Device.
  static std::shared_ptr<Work> Make(const ClassInfo& type) {
    auto work = std::make_shared<Work>();
    work->folder = Device::Storage() + "/tables";
    work->table = type.ShortName();
    work->place = Device::Setting("tables");
    const char* key = std::getenv("TILLORY_TABLES_KEY");
    // One without a value isn't sent.
    work->headers = {"Content-Type: application/json", "X-Application-Id: " + Device::Setting("tables-app"),
                     Text("X-Client-Key: ", key ? key : "")};
    return work;
  }
};

bool TableRequest::IsDone() const { return work->isDone; }
const std::string& TableRequest::Error() const {
  static const std::string none;
  return IsDone() ? work->error : none;
}
size_t TableRequest::Count() const { return IsDone() ? work->rows.size() : 0; }

// Columns that the app doesn't know are skipped, also in the rows that came along.
static void ReadTableColumns(const ClassInfo& type, void* row, const Json& columns) {
  for (const FieldInfo* field : type.allFields) {
    auto found = columns.find(field->name);
    if (found == columns.end() || found->is_null()) continue;
    // Caught for each field, so one unreadable column doesn't cost the rest of the row.
    try {
      FieldAccess access(*field, row);
      const TypeInfo& column = *field->type;
      if (column.kind == TypeKind::OptionalRecord && found->is_object()) {
        // The optional record must have its one item before the columns can be read into it.
        column.resize(access.Get(), 1);
        ReadTableColumns(*column.element->target, column.item(access.Get(), 0), *found);
      } else {
        FromJson(column, access.Get(), *found);
      }
      access.Store();
    } catch (const std::exception& error) {
      LogWarning("The column ", field->name, " of the table ", type.ShortName(), " can't be read: ", error.what());
    }
  }
}

// The index must be below Count(), which is zero until the request is done.
void TableRequest::ReadRow(size_t index, const ClassInfo& type, void* row) const {
  ReadTableColumns(type, row, work->rows[index]);
}

bool FamilyTables::AreNamed() { return !Device::Setting("tables").empty(); }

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
    // A record within the row is saved only as a reference, such as {"table": "games_id", "id":
    // "7"}. Changes to its own columns need a Save of their own.
    value = {{"table", field->type->element->target->ShortName()}, {"id", value.value("id", "")}};
  }
  Courier::Take(request.work);
  return request;
}

}
