// Small values that pass between the game-server client and its callers.
#pragma once

#include <array>
#include <string>

#include "engine/record.h"

enum class NETWORK_ERROR_CODE {
  SUCCESS,
  ERROR,
  EMPTY_RESPONSE,
  JSON_PARSING_FAILED,
  RESULT_FAILED,
  NETWORK_NOT_REACHABLE,
};

// What a failure callback is told. Callers report it; the player is told the same for each.
inline constexpr int kFailureTimedOut = 1;
inline constexpr int kFailureOther = -1;
inline constexpr int kFailureUnreadable = -2;

// The newest version of the game, and what to tell a player who has an older one.
struct ForceUpdate {
  int version = 0;
  int force = 0;
  std::string title;
  std::string message;
  std::string link;
};

// Why a level ended.
enum class ResultReason { Cleared, OutOfMoves, NoMoreMatches, Quit };

struct LevelResult {
  bool isSuccess = false;
  int score = 0;
  int level = 0;
  int moves = 0;  // left over
  int addMove = 0;
  std::array<int, 5> itemsUsed{};  // in the order of ItemId::kInGameItems
  ResultReason resultReason = ResultReason::Cleared;
};

// The server's verdict on a new profile name.
struct UserChangeName {
  static constexpr int kAccepted = 200;
  static constexpr int kRefusedWord = 300;

  int code = 0;
  bool is_ban = false;
  std::string input_word;
  std::string clean_word;
  RECORD_FIELDS(code, is_ban, input_word, clean_word)
};

// All that is read of the country lookup's answer by those who do not ask for its status.
struct LocationData {
  std::string countryCode;
  RECORD_FIELDS(countryCode)
};
