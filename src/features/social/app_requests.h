// Friends as the social network lists them, and the requests that the game sends to them.
#pragma once

#include <string>
#include <vector>

#include "core/game_constant.h"
#include "engine/callback.h"
#include "engine/record.h"
#include "net/server_wait.h"

struct FB_Friends_Pictrue_Data {
  bool is_silhouette = false;
  std::string url;
  RECORD_FIELDS(is_silhouette, url)
};

struct FB_Friends_Picture {
  FB_Friends_Pictrue_Data data;
  RECORD_FIELDS(data)
};

struct FB_Friends_Data {
  std::string name;
  std::string id;
  std::string first_name;
  FB_Friends_Picture picture;
  RECORD_FIELDS(name, id, first_name, picture)
};

struct FB_Friends {
  std::vector<FB_Friends_Data> data;
  RECORD_FIELDS(data)
};

struct AppRequestKind {
  // Opens the network's request dialog. Without `friends` the player picks them there.
  void SendTo(std::vector<std::string> friends, Callback<bool> onSent = {}) const;

  const char* sendType;
  const char* titleKey;
  const char* messageKey;
};

namespace AppRequests {

inline constexpr AppRequestKind kAskForLife{GameConstant::FB_SENDTYPE_REQUEST_LIFE,
                                            "Popup_Title_Message_Box_Life_Reques_Api_Script",
                                            "Popup_Description_Message_Box_Life_Reques_Api_Script"};
inline constexpr AppRequestKind kSendLife{GameConstant::FB_SENDTYPE_SEND_LIFE,
                                          "Popup_Title_Life_Send_Api_Script",
                                          "Popup_Description_Message_Box_Life_Send_Api_Script"};
inline constexpr AppRequestKind kAnswerRequest{
    GameConstant::FB_SENDTYPE_SEND_LIFE, "Popup_Title_Message_Box_Life_Send_Api_Script",
    "Popup_Description_Message_Box_Life_Send_Api_Script"};
inline constexpr AppRequestKind kReturnGift{
    GameConstant::FB_SENDTYPE_SEND_LIFE, "Popup_Title_Message_Box_Life_Respond_Api_Script",
    "Popup_Description_Message_Box_Life_Respond_Api_Script"};
inline constexpr AppRequestKind kInvite{GameConstant::FB_SENDTYPE_INVITE,
                                        "Popup_Title_Message_Box_Invite_Friends_Api_Script",
                                        "Popup_Description_Message_Box_Invite_Friends_Api_Script"};

// The wait for the list that was asked for last. A dialog that closes before it comes ends it.
ServerWait& WaitForFriends();

}  // namespace AppRequests
