/*
 * Serves settings from a map in memory that is filled from the database on opening. A change
 * updates the map and notes its key; Commit later writes the noted keys in one transaction. Commit
 * is built to be called every frame and does nothing unless a change or a retry is due.
 */
#include "platform/settings_store.h"

#include <stdexcept>
#include <utility>

#include "engine/log.h"
#include "platform/database.h"

namespace {

// On a full disk an attempt in every frame would make the game stutter.
constexpr int kFramesBetweenAttempts = 60;

}  // namespace

SettingsStore::SettingsStore(const std::filesystem::path& file) {
  try {
    Open(file);
  } catch (const DatabaseError& error) {
    if (!error.isDamaged) {
      throw std::runtime_error(
          fmt::format("cannot use {} ({}). Is the disk full?", file.string(), error.what()));
    }
    LogWarning("[Settings] The settings file is damaged and has been set aside: {}", error.what());
    // The damaged database is closed before its file is renamed and a fresh one is opened under
    // the old name. A failure in that second Open is not caught here.
    database.reset();
    std::filesystem::rename(file, file.string() + ".damaged");
    Open(file);
  }
}

SettingsStore::~SettingsStore() {
  // Forces a last attempt for keys left by a failed commit, without waiting for the retry count.
  isCommitDue = !unwritten.empty();
  Commit();
}

void SettingsStore::Open(const std::filesystem::path& file) {
  database = std::make_unique<Database>(file);
  database->Run("CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
  for (Database::Row& row : database->Run("SELECT key, value FROM settings")) {
    Value& value = values[std::get<std::string>(row[0])];
    if (const auto* whole = std::get_if<std::int64_t>(&row[1])) {
      value = static_cast<int>(*whole);
    } else if (const auto* real = std::get_if<double>(&row[1])) {
      value = static_cast<float>(*real);
    } else {
      value = std::move(std::get<std::string>(row[1]));
    }
  }
}

// A value of another type counts as absent, so GetInt on a stored float answers the fallback
// although HasKey is true.
template <class T>
const T* SettingsStore::Find(std::string_view key) const {
  const auto entry = values.find(key);
  return entry == values.end() ? nullptr : std::get_if<T>(&entry->second);
}

int SettingsStore::GetInt(std::string_view key, int fallback) const {
  const int* value = Find<int>(key);
  return value ? *value : fallback;
}

float SettingsStore::GetFloat(std::string_view key, float fallback) const {
  const float* value = Find<float>(key);
  return value ? *value : fallback;
}

std::string SettingsStore::GetString(std::string_view key, std::string_view fallback) const {
  const std::string* value = Find<std::string>(key);
  return value ? *value : std::string(fallback);
}

bool SettingsStore::HasKey(std::string_view key) const { return values.contains(key); }

void SettingsStore::SetInt(std::string_view key, int value) { Set(key, value); }

void SettingsStore::SetFloat(std::string_view key, float value) { Set(key, value); }

void SettingsStore::SetString(std::string_view key, std::string_view value) {
  const std::string* stored = Find<std::string>(key);
  if (!stored || *stored != value) Set(key, std::string(value));
}

// Values of different types are unequal, so replacing the int 1 with the float 1 is a change too.
// An equal value returns early and causes no write.
void SettingsStore::Set(std::string_view key, Value value) {
  const auto entry = values.find(key);
  if (entry == values.end()) {
    values.emplace(key, std::move(value));
  } else if (entry->second != value) {
    entry->second = std::move(value);
  } else {
    return;
  }
  unwritten.emplace(key);
  isCommitDue = true;
}

void SettingsStore::DeleteKey(std::string_view key) {
  const auto entry = values.find(key);
  if (entry == values.end()) return;
  // Must come before the erase: DeleteAll passes a view of the entry's own key, which dies with
  // the entry.
  unwritten.emplace(key);
  values.erase(entry);
  isCommitDue = true;
}

// Goes through DeleteKey so that each key is noted and its row is removed at the next commit.
void SettingsStore::DeleteAll() {
  while (!values.empty()) DeleteKey(values.begin()->first);
}

void SettingsStore::Commit() {
  // Counts calls only after a failure, so the 60th call tries again. A new change makes an attempt
  // due at once.
  const bool isRetryDue = hasCommitFailed && ++framesSinceFailure >= kFramesBetweenAttempts;
  if (!std::exchange(isCommitDue, false) && !isRetryDue) return;
  framesSinceFailure = 0;
  try {
    Database::Transaction transaction(*database);
    for (const std::string& key : unwritten) Write(key);
    transaction.Commit();
    // Cleared only after the commit has succeeded, so a failure keeps the keys for the next
    // attempt.
    unwritten.clear();
    hasCommitFailed = false;
  } catch (const std::exception& error) {
    // Only the first failure in a row is logged; a success rearms the message.
    if (!std::exchange(hasCommitFailed, true))
      LogError("[Settings] Could not save: {}", error.what());
  }
}

// Looks the value up now, so several changes to one key store just the latest, and a key missing
// from the map means its row must go.
void SettingsStore::Write(const std::string& key) {
  const auto entry = values.find(key);
  if (entry == values.end()) {
    database->Run("DELETE FROM settings WHERE key = ?", {key});
    return;
  }
  const auto stored =
      std::visit([](const auto& value) { return Database::Value(value); }, entry->second);
  database->Run("INSERT OR REPLACE INTO settings VALUES (?, ?)", {key, stored});
}
