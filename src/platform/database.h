// The little of SQLite that the settings store and the stand-in server need. Values are always
// bound, never pasted into the statement. Every failure throws a DatabaseError.
#pragma once

#include <cstdint>
#include <filesystem>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;

struct DatabaseError : std::runtime_error {
  DatabaseError(const std::string& message, bool isDamaged)
      : std::runtime_error(message), isDamaged(isDamaged) {}

  // The file itself is bad, as opposed to busy, full or out of reach.
  bool isDamaged;
};

class Database {
 public:
  using Value = std::variant<std::int64_t, double, std::string>;
  using Row = std::vector<Value>;

  // Rolls back unless Commit() is reached.
  class Transaction {
   public:
    explicit Transaction(Database& database);
    Transaction(const Transaction&) = delete;
    Transaction& operator=(const Transaction&) = delete;
    ~Transaction();

    void Commit();

   private:
    Database& database;
    bool isCommitted = false;
  };

  // Until Open() has succeeded, Run() throws.
  Database() = default;
  explicit Database(const std::filesystem::path& file) { Open(file); }
  Database(const Database&) = delete;
  Database& operator=(const Database&) = delete;
  ~Database() { Close(); }

  void Open(const std::filesystem::path& file);
  void Close();

  // Runs one statement with its `?` places filled in order. NULL reads as empty text.
  std::vector<Row> Run(const char* sql, std::initializer_list<Value> values = {});

 private:
  void Check(int result) const;

  sqlite3* handle = nullptr;
};
