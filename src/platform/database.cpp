/*
 * Wraps one SQLite connection. Run does all the work for a statement, from preparing and binding
 * to collecting the rows and releasing it, and Check turns bad result codes into DatabaseError. A
 * Transaction has no connection of its own: whatever Run does between its constructor and Commit
 * belongs to it, and a second one cannot begin meanwhile.
 */
#include "platform/database.h"

#include <sqlite3.h>

#include <memory>
#include <utility>

namespace {

// How long a call waits for another connection's lock before it fails as busy.
constexpr int kBusyWaitMilliseconds = 500;

int Bind(sqlite3_stmt* statement, int place, const Database::Value& value) {
  if (const auto* whole = std::get_if<std::int64_t>(&value)) {
    return sqlite3_bind_int64(statement, place, *whole);
  }
  if (const auto* real = std::get_if<double>(&value)) {
    return sqlite3_bind_double(statement, place, *real);
  }
  const auto& text = std::get<std::string>(value);
  // SQLITE_STATIC means that no copy is made, so the text must outlive the statement; Run's
  // `values` do.
  return sqlite3_bind_text64(statement, place, text.data(), text.size(), SQLITE_STATIC,
                             SQLITE_UTF8);
}

Database::Value ReadColumn(sqlite3_stmt* statement, int column) {
  switch (sqlite3_column_type(statement, column)) {
    case SQLITE_INTEGER:
      return std::int64_t{sqlite3_column_int64(statement, column)};
    case SQLITE_FLOAT:
      return sqlite3_column_double(statement, column);
    default:
      // Serves text, blobs and NULL. The pointer is null for NULL and for an empty blob; otherwise
      // the byte count keeps zero bytes inside the value.
      const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
      return bytes ? std::string(bytes, sqlite3_column_bytes(statement, column)) : std::string();
  }
}

}  // namespace

void Database::Open(const std::filesystem::path& file) {
  Close();
  try {
    // SQLite usually gives a handle even when opening fails. Check reads the message from it, and
    // the handler below must close it.
    Check(sqlite3_open(file.c_str(), &handle));
    sqlite3_busy_timeout(handle, kBusyWaitMilliseconds);
    // With a write-ahead log a commit survives a crash without making the frame wait for the disk.
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA synchronous = NORMAL");
  } catch (...) {
    Close();
    throw;
  }
}

// Clearing the handle makes a second Close harmless, since sqlite3_close accepts null.
void Database::Close() { sqlite3_close(std::exchange(handle, nullptr)); }

std::vector<Database::Row> Database::Run(const char* sql, std::initializer_list<Value> values) {
  if (!handle) throw DatabaseError("the database is closed", false);
  sqlite3_stmt* statement = nullptr;
  // Prepares only the first statement in the text; anything after it is ignored.
  Check(sqlite3_prepare_v2(handle, sql, -1, &statement, nullptr));
  // Releases the statement even when a Check below throws.
  const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> finalizer(statement,
                                                                             sqlite3_finalize);
  int place = 0;
  // SQLite counts places from 1, hence the increment before use.
  for (const Value& value : values) Check(Bind(statement, ++place, value));

  std::vector<Row> rows;
  int result = SQLITE_OK;
  while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
    Row& row = rows.emplace_back();
    for (int column = 0; column < sqlite3_column_count(statement); ++column) {
      row.push_back(ReadColumn(statement, column));
    }
  }
  // The loop ends on SQLITE_DONE or on an error; an error throws, and the rows gathered so far are
  // lost.
  Check(result);
  return rows;
}

void Database::Check(int result) const {
  if (result == SQLITE_OK || result == SQLITE_DONE) return;
  throw DatabaseError(sqlite3_errmsg(handle), result == SQLITE_CORRUPT || result == SQLITE_NOTADB);
}

Database::Transaction::Transaction(Database& database) : database(database) {
  // Takes the write lock now, so a busy database shows here and not halfway through the work.
  database.Run("BEGIN IMMEDIATE");
}

Database::Transaction::~Transaction() {
  // Not through Run, which could throw out of a destructor. The result is ignored.
  if (!isCommitted) sqlite3_exec(database.handle, "ROLLBACK", nullptr, nullptr, nullptr);
}

void Database::Transaction::Commit() {
  database.Run("COMMIT");
  // Set only after COMMIT has succeeded, so a failed one is still rolled back.
  isCommitted = true;
}
