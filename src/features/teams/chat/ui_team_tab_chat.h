// The first page of the members' home: the team's messages, a line to write in, and the button that
// asks the team for a life. The player's own message shows when the server has passed it back. One
// that was lost with its line returns to the field.
#pragma once

#include <string>
#include <vector>

#include "engine/record.h"
#include "features/teams/home/ui_team_tab_base.h"
#include "net/server_wait.h"

class ChatLog;
class TeamSummary;
class TextField;
struct TeamChatMessage;

class UITeamTabChat final : public UITeamTabBase {
 public:
  void Reset() override;
  // Joins the team's room and loads its history.
  void SetChatInit();
  void StopListening();
  // Drops what was being written. Answers whether anything was.
  bool CloseKeyboard();

 private:
  struct SentText {
    std::string text;
    double sentAt = 0;
    bool isLost = false;
  };

  Widget BuildPage() override;
  Widget BuildButtons();
  Widget BuildKeyboard();
  Widget BuildTestRow();

  Routine SetChat();
  Routine JoinRoom();
  bool Emit(const char* event, const Json& more);
  void ResInitalChat(const std::string& payload);
  void ResNewChat(const Json& record);

  void ClickChatBtn();
  void OpenKeyboard(const std::string& text);
  void FinishTyping();
  void StopTyping();
  bool TryChatEmit(const std::string& text);
  void HearMyText(const TeamChatMessage& message);
  void PutBackLostText();

  void ClickAskLifeBtn();
  void ReqAskLife();
  void ConfirmIfMyRequest(const TeamChatMessage& message);
  void ConfirmRequest();
  void FollowCoolDown();
  void UpdateAskLifeTimer(int seconds);
  void AskWhoHasHelped();
  void ShowHelpers(const std::string& payload);
  void ResetCoolTime();

  Ref<TeamSummary> header;
  Ref<ChatLog> log;
  Ref<Node> awayNote, buttons, btnAskLifeOn, btnAskLifeOff, keyboardRow;
  Ref<Text> txtAskLifeCoolTime;
  Ref<TextField> keyboard;
  Ref<TextField> inputField;  // Only in development.
  std::string _br_uid, _team_id;
  std::vector<SentText> unheardTexts;  // Their echoes have not come back.
  double historyAskedAt = 0;
  bool bPressed = false;
  bool tryAskLife = false;     // A request has gone out, and its echo has not come back.
  bool isUnconfirmed = false;  // It has come back, and the game server has not answered.
  ServerWait joining;
};
