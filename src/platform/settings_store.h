// The device's key-value memory: switches, once-only flags, clocks and the offline queue.
//
// Values live in memory, so reading and writing cost nothing worth avoiding. Commit() writes what
// has changed in one transaction: after a crash the file holds all of a frame's changes or none.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <variant>

class Database;

class SettingsStore {
 public:
  // A file that cannot be read is set aside and the store starts empty.
  explicit SettingsStore(const std::filesystem::path& file);
  ~SettingsStore();

  // A key that is absent, or holds a value of another type, reads as the fallback.
  int GetInt(std::string_view key, int fallback = 0) const;
  float GetFloat(std::string_view key, float fallback = 0) const;
  std::string GetString(std::string_view key, std::string_view fallback = {}) const;
  bool HasKey(std::string_view key) const;

  void SetInt(std::string_view key, int value);
  void SetFloat(std::string_view key, float value);
  void SetString(std::string_view key, std::string_view value);
  void DeleteKey(std::string_view key);
  void DeleteAll();

  // The application calls this at the end of every frame. Changes that could not be written are
  // kept, and tried again with the next change, every second or so, and when the store closes.
  void Commit();
  bool HasCommitFailed() const { return hasCommitFailed; }

 private:
  using Value = std::variant<int, float, std::string>;

  template <class T>
  const T* Find(std::string_view key) const;
  void Set(std::string_view key, Value value);
  void Open(const std::filesystem::path& file);
  void Write(const std::string& key);

  std::unique_ptr<Database> database;
  std::map<std::string, Value, std::less<>> values;
  std::set<std::string, std::less<>> unwritten;
  bool isCommitDue = false;
  bool hasCommitFailed = false;
  int framesSinceFailure = 0;
};
